/*
 * Prints a document as lines of text and answers with them as a PDF. The route picks the config of
 * a template or the default one, and print() puts together the heading, the table from cellsOf,
 * the sums from totalRows and the notes. Columns are aligned with spaces and widths count
 * characters, so the layout holds only in a font whose characters are equally wide.
 */
import { z } from 'zod';
import {
  amountInTurkishWords,
  calcTradeLine,
  DEFAULT_DOCUMENT_TEMPLATE_CONFIG,
  DOCUMENT_COLUMN_LABELS,
  type DocumentColumnKey,
  type DocumentTemplateConfig,
  TRADE_DOCUMENT_KIND_META,
} from '@/domain';
import { dottedDay } from '@/lib';
import { FileAnswer } from '../http';
import { textPdf } from '../pdf';
import type { CompanyRecords } from '../records';
import { get } from '../route';
import type { Stored } from '../store';
import { type TradeDocument, type TradeLine, totalsOf } from './documents';
import { documentFor, trader } from './permissions';

/**
 * Counted in characters. It belongs together with the font size: larger letters leave room for
 * fewer of them on a line.
 */
const lineWidth = 114;
const fontSize = 7.5;

/**
 * With a count of 0 up to six decimals are still shown, but no trailing zeros: 2.5 becomes 2,5 and
 * 3 stays 3. With 2 there are always two: 1234.5 becomes 1.234,50.
 */
const decimals = (count: number) => (value: number | string) =>
  Number(value).toLocaleString('tr-TR', { minimumFractionDigits: count, maximumFractionDigits: count || 6 });
const amount = decimals(2);
const plain = decimals(0);

/** How wide a column is; the name takes what the others leave. */
const widths: Record<DocumentColumnKey, number> = {
  no: 4,
  code: 11,
  name: 0,
  quantity: 8,
  unit: 7,
  unitPrice: 13,
  discountRate: 11,
  discountAmount: 12,
  taxRate: 10,
  taxAmount: 12,
  lineNet: 18,
  lineTotal: 14,
};
/**
 * These columns are aligned to the left, the others to the right so that digits stand below each
 * other.
 */
const isText = (key: DocumentColumnKey) => key === 'no' || key === 'code' || key === 'name';

function cellsOf({ products, units }: CompanyRecords, line: TradeLine, index: number) {
  const { discount, tax, net, total } = calcTradeLine(line);
  // Fills the cells of all columns, whether the template shows them or not; tableRow picks. The
  // unit price is multiplied by priceRate, and a missing rate counts as 1.
  const cells: Record<DocumentColumnKey, string> = {
    no: String(index + 1),
    code: products.find(line.productId ?? '')?.code ?? '',
    name: line.description,
    quantity: plain(line.quantity),
    unit: units.find(line.unitId ?? '')?.code ?? '',
    unitPrice: amount(Number(line.unitPrice) * Number(line.priceRate ?? 1)),
    discountRate: `%${plain(line.discountRate)}`,
    discountAmount: amount(discount),
    taxRate: `%${plain(line.taxRate)}`,
    taxAmount: amount(tax),
    lineNet: amount(net),
    lineTotal: amount(total),
  };
  return cells;
}

const row = (label: string, value: string) => `${label}: ${value}`.padStart(lineWidth);

function totalRows(document: TradeDocument, { totals: { rows, ...wording } }: DocumentTemplateConfig) {
  const { subtotal, discountTotal, taxTotal, withholdingTotal, taxBreakdown, grandTotal } =
    totalsOf(document);
  // A row that is switched off yields false and is filtered out at the end. Discount and
  // withholding also need an amount above zero, and withholding is printed as a negative. The
  // grand total has no switch.
  return [
    rows.subtotal && row('Ara toplam', amount(subtotal)),
    rows.discount && discountTotal > 0 && row('İskonto', amount(discountTotal)),
    ...(rows.taxBreakdown
      ? taxBreakdown.map(({ rate, tax }) => row(`KDV %${plain(rate)}`, amount(tax)))
      : []),
    rows.taxTotal && row('KDV', amount(taxTotal)),
    withholdingTotal > 0 && row(`Tevkifat (${document.withholdingRate})`, amount(-withholdingTotal)),
    row(wording.grandTotalLabel, `${amount(grandTotal)} ${document.currency}`),
    wording.amountInWords && amountInTurkishWords(grandTotal, document.currency),
  ].filter((line) => line !== false);
}

function print(
  records: CompanyRecords,
  sellerName: string,
  document: Stored<TradeDocument>,
  config: DocumentTemplateConfig,
) {
  const { kind, documentNumber, documentDate, dueDate, lines, notes } = document;
  const { printTitle, dueDateLabel } = TRADE_DOCUMENT_KIND_META[kind];
  const { code, name, taxOffice, taxIdentifier } = records.currentAccounts.get(document.currentAccountId);

  const keys = config.columns.map(({ key }) => key);
  // The name has width 0 and adds nothing here. With no, name, quantity, unit, unitPrice and
  // lineTotal the others take 46, which leaves 68 for the name.
  const taken = keys.reduce((sum, key) => sum + widths[key], 0);
  const tableRow = (cells: Record<DocumentColumnKey, string>) =>
    keys
      .map((key) => {
        const width = widths[key] || lineWidth - taken;
        // Cutting one character short of the width keeps a space between neighbours: a code of 15
        // characters prints its first 10 in a column of 11.
        const text = cells[key].slice(0, width - 1);
        return isText(key) ? text.padEnd(width) : text.padStart(width);
      })
      .join('');
  // An empty label falls back to the standard one.
  const renamed = Object.fromEntries(
    config.columns.map(({ key, label }) => [key, label || DOCUMENT_COLUMN_LABELS[key]]),
  );

  // The headings pass through tableRow like the lines, so they are cut and aligned the same way.
  // Notes are split because each entry of the array is one printed line.
  return textPdf(
    [
      sellerName,
      '',
      config.title || printTitle,
      `${documentNumber} · ${dottedDay(documentDate)}${dueDate ? ` · ${dueDateLabel}: ${dottedDay(dueDate)}` : ''}`,
      '',
      `Sayın ${name} (${code})`,
      [taxOffice, taxIdentifier].filter(Boolean).join(' · '),
      '',
      tableRow({ ...DOCUMENT_COLUMN_LABELS, ...renamed }),
      '-'.repeat(lineWidth),
      ...lines.map((line, index) => tableRow(cellsOf(records, line, index))),
      '-'.repeat(lineWidth),
      ...totalRows(document, config),
      '',
      ...(config.notes && notes ? notes.split('\n') : []),
    ],
    fontSize,
  );
}

export const documentPdfRoutes = [
  get('trade-documents/:id/pdf', trader('view'), (context) => {
    const document = documentFor(context, 'view');
    const { templateId } = context.query(z.object({ templateId: z.guid().optional() }));
    const config = templateId
      ? context.records.printTemplates.get(templateId).config
      : DEFAULT_DOCUMENT_TEMPLATE_CONFIG;
    return new FileAnswer({
      name: `${document.documentNumber}.pdf`,
      mimeType: 'application/pdf',
      bytes: print(context.records, context.company.name, document, config),
    });
  }),
];
