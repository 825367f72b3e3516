import type { FilePart } from './file-part';

export async function appendFile(form: FormData, { uri, name, mimeType }: FilePart): Promise<void> {
  const content = await (await fetch(uri)).blob();
  form.append('file', new Blob([content], { type: mimeType }), name);
}
