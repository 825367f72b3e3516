import { showAlert } from '@/ui';

/** Offers the text to other apps where the browser can, and otherwise puts it on the clipboard. */
export async function shareText(message: string): Promise<void> {
  if (!navigator.share) {
    await navigator.clipboard.writeText(message);
    showAlert('Panoya kopyalandı', 'Metni istediğiniz yere yapıştırabilirsiniz.');
    return;
  }
  await navigator.share({ text: message }).catch((error: unknown) => {
    const closed = error instanceof DOMException && error.name === 'AbortError';
    if (!closed) throw error;
  });
}
