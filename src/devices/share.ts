import { downloadToDevice, downloadWithEnding, writeTemporaryFile } from './files';
import { offerFile } from './share-sheet';

export { shareText } from './share-sheet';

const mimeTypes: Record<string, string | undefined> = {
  csv: 'text/csv',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  pdf: 'application/pdf',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  xml: 'application/xml',
};

/** Offers a file of that name to other apps: one that is made of content at hand, or that lies at an address. */
export async function shareFile(
  name: string,
  content: string | ArrayBuffer | { url: string },
): Promise<void> {
  const uri =
    typeof content === 'object' && 'url' in content
      ? await downloadToDevice(content.url, name)
      : await writeTemporaryFile(content, name);
  const [extension = ''] = name.split('.').slice(-1);
  await offerFile(uri, mimeTypes[extension.toLowerCase()]);
}

/** Offers a file that lies at an address, under a name that doesn't tell its type, such as "Sözleşme". */
export async function shareDownload(name: string, address: string): Promise<void> {
  await offerFile(await downloadWithEnding(address, name));
}
