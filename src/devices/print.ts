import { printAsync, printToFileAsync } from 'expo-print';
import { isAvailableAsync, shareAsync } from 'expo-sharing';

/** A document whose pages all have one size, in millimetres. */
export type PrintDocument = { html: string; width: number; height: number };

/**
 * Android cuts a size down to whole points, and a page that is even slightly shorter than its
 * content runs over onto another one.
 */
const inPoints = ({ html, width, height }: PrintDocument) => ({
  html,
  // Or the texts grow with those of the phone, and out of the page.
  textZoom: 100,
  width: Math.ceil((width * 72) / 25.4),
  height: Math.ceil((height * 72) / 25.4),
  // Android turns the paper upright unless it is told.
  orientation: width > height ? 'landscape' : 'portrait',
});

/** Opens the system's print dialog, where the user chooses the printer. */
export const printPages = (document: PrintDocument) => printAsync(inPoints(document));

/** Offers the document as a PDF to the phone's other apps, if it can. */
export async function sharePdf(document: PrintDocument, dialogTitle: string): Promise<void> {
  const { uri } = await printToFileAsync(inPoints(document));
  if (await isAvailableAsync()) await shareAsync(uri, { mimeType: 'application/pdf', dialogTitle });
}
