import { writeTemporaryFile } from './files';
import { shareFile } from './share-file';

/** Offers content, as a file of that name, to other apps. */
export async function shareContent(
  content: string | ArrayBuffer,
  name: string,
  mimeType: string,
): Promise<void> {
  await shareFile(await writeTemporaryFile(content, name), mimeType);
}
