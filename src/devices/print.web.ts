import type { PrintDocument } from './print';

/** Browsers don't all tell when they are done with a page, so its frame stays until the next one comes. */
let lastFrame: HTMLIFrameElement | undefined;

/** Opens the browser's print dialog for a document in a hidden frame, which brings its own page size. */
export async function printPages({ html }: PrintDocument): Promise<void> {
  lastFrame?.remove();
  const frame = document.createElement('iframe');
  lastFrame = frame;
  frame.ariaHidden = 'true';
  // Some browsers print nothing of a frame that isn't displayed at all.
  frame.style.cssText = 'position: fixed; width: 0; height: 0; border: 0; visibility: hidden';
  frame.srcdoc = html;
  await new Promise((loaded) => {
    frame.onload = loaded;
    document.body.append(frame);
  });
  frame.contentWindow?.print();
}

/** The same dialog also saves as PDF. */
export const sharePdf = printPages;
