import { typeOfName } from './file-types';
import { downloadToDevice, downloadWithEnding, writeTemporaryFile } from './files';
import { offerFile } from './share-sheet';

export { shareText } from './share-sheet';

/** Offers a file of that name to other apps: one that is made of content at hand, or that lies at an address. */
export async function shareFile(
  name: string,
  content: string | ArrayBuffer | { url: string },
): Promise<void> {
  const uri =
    typeof content === 'object' && 'url' in content
      ? await downloadToDevice(content.url, name)
      : await writeTemporaryFile(content, name);
  await offerFile(uri, typeOfName(name));
}

/** Offers a file that lies at an address, under a name that doesn't tell its type, such as "Sözleşme". */
export async function shareDownload(name: string, address: string): Promise<void> {
  await offerFile(await downloadWithEnding(address, name));
}
