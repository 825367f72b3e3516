/** A file on the device, as pickers and the camera give it. */
export type FilePart = { uri: string; name: string; mimeType: string };

/** React Native sends the file behind the address itself. */
export async function appendFile(form: FormData, { uri, name, mimeType }: FilePart): Promise<void> {
  const part: object = { uri, name, type: mimeType };
  form.append('file', part as Blob);
}
