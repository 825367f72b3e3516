/*
 * Turns a list of product variants into one PDF of labels, with the chosen fields as a QR code,
 * text or both. The chosen size fixes how big a label is and how many share a page. Each label is
 * first drawn from its own lower left corner, and only then are the labels cut into pages and
 * shifted into place. An unknown variant ends the whole request with notFound, so no partial file
 * comes out.
 */
import { encode } from 'uqr';
import { createQrLabelsPdfRequestSchema, type ProductQrPayload, type QrLabelField } from '@/domain';
import { FileAnswer } from '../http';
import { pdf, textAt } from '../pdf';
import type { CompanyRecords } from '../records';
import { type MemberContext, post, requireMember } from '../route';
import { notFound } from '../store';

/**
 * PDF points in a millimetre, at 72 to the inch: 30 mm is about 85 points.
 */
const mm = 72 / 25.4;

/** A roll has one label to a page, a sheet three columns of eight. */
const layouts = {
  '30x20': { width: 30 * mm, height: 20 * mm, columns: 1, rows: 1 },
  '40x30': { width: 40 * mm, height: 30 * mm, columns: 1, rows: 1 },
  '50x30': { width: 50 * mm, height: 30 * mm, columns: 1, rows: 1 },
  A4: { width: 70 * mm, height: 37.125 * mm, columns: 3, rows: 8 },
};

const margin = 1.5 * mm;
const fontSize = 5;

/** What stands on the label of a variant, apart from the QR code. */
function textsOf({ products }: CompanyRecords, variantId: string, logo: string) {
  for (const { name, code, variants } of products.all()) {
    const variant = variants.find(({ id }) => id === variantId);
    if (variant) return { logo, name, code, variant: variant.sku, barcodeText: variant.barcodes[0]?.barcode };
  }
  throw notFound();
}

function drawQrCode(text: string, side: number): string[] {
  const { data, size } = encode(text, { border: 0 });
  const module = side / size;
  // PDF counts y upwards but the rows come from the top, so row 0 of 25 is drawn 24 modules above
  // the margin.
  return data.flatMap((row, y) =>
    row.flatMap((isDark, x) =>
      isDark ? `${margin + x * module} ${margin + (size - 1 - y) * module} ${module} ${module} re f` : [],
    ),
  );
}

function drawLabels({ records, company, body }: MemberContext) {
  const { items, size, fields } = body(createQrLabelsPdfRequestSchema);
  const { width, height, columns, rows } = layouts[size];
  const side = fields.includes('qr') ? Math.min(height - 2 * margin, width / 2) : 0;
  const textLeft = side + 2 * margin;
  // Cuts text to the room beside the code, taking a character as 0.6 of the font size wide. On
  // 30x20 the code takes 15 mm and text starts at 18 mm, which leaves 10.5 mm or 29.8 points: 9
  // characters of 3 points.
  const line = new RegExp(`.{1,${Math.floor((width - margin - textLeft) / (0.6 * fontSize))}}`, 'gu');

  const labels = items.map(({ productVariantId: id }) => {
    const payload: ProductQrPayload = { v: 1, t: 'pv', id };
    const texts: Partial<Record<QrLabelField, string>> = textsOf(records, id, company.name);
    // A field without text, such as 'qr' or a missing barcode, adds no line, so the next one moves
    // up.
    const lines = fields.flatMap((field) => texts[field]?.match(line) ?? []);
    return [
      ...(side > 0 ? drawQrCode(JSON.stringify(payload), side) : []),
      ...lines.map((text, index) =>
        textAt(textLeft, height - margin - fontSize * (1 + 1.3 * index), fontSize, text),
      ),
    ].join('\n');
  });

  const onPage = columns * rows;
  const pages = Array.from({ length: Math.ceil(labels.length / onPage) }, (_, page) => ({
    width: columns * width,
    height: rows * height,
    content: labels
      .slice(page * onPage, (page + 1) * onPage)
      .map((label, place) => {
        // Fills rows from the top left: on A4, place 4 is the second column of the second row. The
        // q and Q around a label keep its shift from adding to the next one's.
        const x = (place % columns) * width;
        const y = (rows - 1 - Math.floor(place / columns)) * height;
        return `q 1 0 0 1 ${x} ${y} cm\n${label}\nQ`;
      })
      .join('\n'),
  }));
  return new FileAnswer({ name: 'qr-etiketler.pdf', mimeType: 'application/pdf', bytes: pdf(pages) });
}

export const qrLabelRoutes = [post('products/qr-labels/pdf', requireMember('vehicle.qrPrint'), drawLabels)];
