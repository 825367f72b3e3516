import { openFile } from './files.web';

function download(file: File): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.click();
  // The browser may still be reading it for a while.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}

/** Offers the file to other apps where the browser can, and otherwise downloads it. */
export async function shareFile(uri: string, mimeType?: string): Promise<void> {
  const file = await openFile(uri, mimeType);
  if (!navigator.canShare?.({ files: [file] })) return download(file);
  await navigator.share({ files: [file] }).catch((error: unknown) => {
    const closed = error instanceof DOMException && error.name === 'AbortError';
    // The browser shares only for a short while after a press, which a slow download outlasts.
    if (!closed) download(file);
  });
}
