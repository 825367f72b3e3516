/*
 * Loads the file behind its address into a form.
 */
import type { FilePart } from './file-part';

export async function fileForm({ uri, name, mimeType }: FilePart): Promise<FormData> {
  const content = await (await fetch(uri)).blob();
  const form = new FormData();
  // Rewrapped, since the fetched blob's type may differ from mimeType.
  form.append('file', new Blob([content], { type: mimeType }), name);
  return form;
}
