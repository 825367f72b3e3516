import { showAlert } from '@/ui';
import { openFile } from './files.web';

function download(file: File): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.click();
  // The browser may still be reading it for a while.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}

/** Whether the user has closed the browser's own sheet. */
const isClosed = (error: unknown) => error instanceof DOMException && error.name === 'AbortError';

/** Offers the file to other apps where the browser can, and otherwise downloads it. */
export async function offerFile(uri: string, mimeType?: string): Promise<void> {
  const file = await openFile(uri, mimeType);
  if (!navigator.canShare?.({ files: [file] })) return download(file);
  await navigator.share({ files: [file] }).catch((error: unknown) => {
    // The browser shares only for a short while after a press, which a slow download outlasts.
    if (!isClosed(error)) download(file);
  });
}

/** Offers the text to other apps where the browser can, and otherwise puts it on the clipboard. */
export async function offerText(message: string): Promise<void> {
  if (!navigator.share) {
    await navigator.clipboard.writeText(message);
    showAlert('Panoya kopyalandı', 'Metni istediğiniz yere yapıştırabilirsiniz.');
    return;
  }
  await navigator.share({ text: message }).catch((error: unknown) => {
    if (!isClosed(error)) throw error;
  });
}
