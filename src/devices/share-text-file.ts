/*
 * Writes a text to a temporary file, then shares what that write returns.
 */
import { writeTemporaryFile } from './files';
import { shareFile } from './share-file';

export async function shareTextFile(text: string, name: string, mimeType?: string): Promise<void> {
  await shareFile(await writeTemporaryFile(text, name), mimeType);
}
