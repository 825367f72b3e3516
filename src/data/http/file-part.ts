/** A file on the device, as pickers and the camera give it. */
export type FilePart = {
  uri: string;
  name: string;
  mimeType: string;
  /** In bytes, where the platform tells it. */
  size?: number;
};

/** A form with one file, which React Native reads itself from behind its address. */
export async function fileForm({ uri, name, mimeType }: FilePart): Promise<FormData> {
  // As browsers write it. React Native's own form encodes the whole name, and the service would keep it so.
  const fileName = name.replace(/["\r\n]/g, encodeURIComponent);
  const headers = {
    'content-disposition': `form-data; name="file"; filename="${fileName}"`,
    'content-type': mimeType,
  };
  return Object.assign(new FormData(), { getParts: () => [{ uri, headers }] });
}
