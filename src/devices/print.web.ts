import type { PrintDocument } from './print';

/** Opens the browser's print dialog for a document in a hidden frame, which brings its own page size. */
export function printPages({ html }: PrintDocument): Promise<void> {
  const frame = document.createElement('iframe');
  frame.ariaHidden = 'true';
  // Some browsers print nothing of a frame that isn't displayed at all.
  frame.style.cssText = 'position: fixed; width: 0; height: 0; border: 0; visibility: hidden';
  frame.srcdoc = html;
  return new Promise<void>((resolve, reject) => {
    frame.onload = () => {
      try {
        frame.contentWindow?.addEventListener('afterprint', () => resolve());
        frame.contentWindow?.print();
      } catch (error) {
        reject(error);
      }
    };
    document.body.append(frame);
  }).finally(() => frame.remove());
}

/** The same dialog also saves as PDF. */
export const sharePdf = printPages;
