import { typeOfName } from './file-types';
import { downloadToDevice, downloadWithEnding, writeTemporaryFile } from './files';
import { offerFile, offerText } from './share-sheet';

/** Android passes on no more than about half a million characters at once, whoever else is sending. */
const LONGEST_MESSAGE = 100_000;

/** Offers a text, such as an address, to other apps. A very long one goes as a file. */
export const shareText = (text: string): Promise<void> =>
  text.length > LONGEST_MESSAGE ? shareFile('liste.txt', text) : offerText(text);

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
