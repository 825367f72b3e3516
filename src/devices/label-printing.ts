import { priceLabelsHtml } from '@/domain';
import { type PrintDocument, printPages, sharePdf } from './print';

type Labels = Parameters<typeof priceLabelsHtml>;

/** A page for each label, of just its size. */
function documentOf(...labels: Labels): PrintDocument {
  const [, { labelWidthMm: width, labelHeightMm: height }] = labels;
  return { html: priceLabelsHtml(...labels), width, height };
}

/** Prints price labels on a printer of the user's choice. */
export const printLabels = (...labels: Labels) => printPages(documentOf(...labels));

/** Hands price labels to another app, such as the one that came with the printer. */
export const shareLabelsPdf = (...labels: Labels) =>
  sharePdf(documentOf(...labels), 'Etiketi yazıcı uygulamasına gönder');
