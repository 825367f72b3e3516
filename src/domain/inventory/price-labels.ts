/*
 * Builds a self-contained HTML page of price labels for a thermal printer. The wanted settings are
 * first reduced to what fits the label's height, and that one result feeds both the style sheet
 * and the content of each label, so they agree on sizes. The price is then fitted to the width
 * label by label, starting from the reduced size. Item texts are escaped as they enter the markup.
 * The formatters cached by currency are the only state kept between calls.
 */
import { memoize } from '@/lib';
import type { DecimalString } from '../core/common';
import { schema } from '../core/common/schema';
import { z } from '../core/common/zod';
import { barcodeSvg, escapeHtml } from './barcodes';
import { printFont } from './print-catalog';
import type { ThermalLabelSettings } from './print-settings';

/** Asks for the prices of the product with a barcode. */
export const priceCheckQuerySchema = schema(() => z.object({ barcode: z.string().trim().min(1).max(64) }));
export type PriceCheckQuery = z.input<typeof priceCheckQuerySchema>;

type Price = DecimalString | number | null;

export type PriceLabelItem = {
  name: string;
  code?: string | null;
  barcode?: string | null;
  unitCode?: string | null;
  /** Without tax. */
  price?: Price;
  priceGross?: Price;
  /** Of both prices; the lira unless given. */
  currency?: string | null;
};

export type PriceLabelOptions = {
  companyName?: string;
  date?: string;
};

/**
 * Building an `Intl.NumberFormat` is costly, so each currency gets one that is reused. A malformed
 * code throws here, and `formatLabelPrice` catches it.
 */
const priceFormat = memoize(
  (currency: string) =>
    new Intl.NumberFormat('tr-TR', {
      style: 'currency',
      currency,
      minimumFractionDigits: 2,
      maximumFractionDigits: 2,
    }),
);

/** A price as labels show it. A text that is no number comes back as it is. */
export function formatLabelPrice(value: Price | undefined, currency?: string | null): string {
  // Number(null) and Number('') are both 0, so without this line a missing price would be printed
  // as ₺0,00. A real 0 goes on and is formatted.
  if (value === undefined || value === null || value === '') return '';
  const amount = Number(value);
  // The text comes back raw, so whoever puts it into markup must escape it.
  if (!Number.isFinite(amount)) return String(value);
  // An empty currency text also falls back to the lira, which ?? would not do.
  const code = currency || 'TRY';
  try {
    return priceFormat(code).format(amount);
  } catch {
    // For 12.5 and XY this gives "12,50 XY". Thousands are not grouped here, unlike in the
    // formatter's output.
    return `${amount.toFixed(2).replace('.', ',')} ${code}`;
  }
}

/**
 * The content is inserted as it is, so callers escape texts before they pass them.
 */
const block = (className: string, html: string) => `<div class="${className}">${html}</div>`;

/**
 * A price of 26 points gets a unit of 10, and no unit goes below 6.
 */
const unitFontSize = ({ priceFontSize }: ThermalLabelSettings) =>
  Math.max(6, Math.round(priceFontSize / 2.6));

/** In points: as set, or smaller where a long price would lose digits. A bold one is some 0.6 of its size wide. */
function fittingPriceSize(price: string, unit: string, settings: ThermalLabelSettings): number {
  // The 5 mm cover the label's side padding of 2 mm each and the 1 mm margin before the unit, as
  // set in the style sheet. A label 55 mm wide leaves 50 mm, or about 141.7 points.
  const width = ((settings.labelWidthMm - 5) * 72) / 25.4;
  const forPrice = width - unit.length * 0.6 * unitFontSize(settings);
  // With those 141.7 points and no unit, "₺1.234,50" has 9 characters and may take 141.7 / 5.4,
  // rounded down to 26 points. The price must not be empty, as its length is a divisor;
  // `labelContent` calls this only when there is one.
  return Math.min(settings.priceFontSize, Math.max(6, Math.floor(forPrice / (price.length * 0.6))));
}

const MM_PER_POINT = 25.4 / 72;

/** The settings with texts and barcode as large as set, or smaller where a low label would cut them off. */
function fittingHeight(settings: ThermalLabelSettings): ThermalLabelSettings {
  const { showCompany, showName, showPrice, showBarcode, nameFontSize, priceFontSize, barcodeHeightMm } =
    settings;
  // Goes by the settings and not by the items, so every label of a page gets the same sizes even
  // where an item has no code.
  const hasMeta = settings.showCode || settings.showDate;
  const mm = (isShown: boolean, points: number) => (isShown ? points * MM_PER_POINT : 0);
  // The name counts as two lines because the style sheet clamps it at two. The factors 1.15 and
  // 1.05 are the line heights given there and have to change together with them.
  const flexible =
    mm(showCompany, nameFontSize) +
    mm(showName, 2 * 1.15 * nameFontSize) +
    mm(showPrice, 1.05 * priceFontSize) +
    (showBarcode ? barcodeHeightMm : 0);
  // The small print, the gaps between the parts and the label's margins.
  const fixed = mm(showPrice, 9) + mm(showBarcode, 10) + mm(hasMeta, 10) + 5;
  // With 18 mm left for parts that want 24 mm, the scale is 0.75. Nothing grows beyond its set
  // size or shrinks below 0.3 of it. Where no flexible part is shown but room is left, the
  // division gives Infinity, which the inner minimum turns into 1.
  const scale = Math.max(0.3, Math.min(1, (settings.labelHeightMm - fixed) / flexible));
  // Rounds down to a tenth, so that rounding cannot push the parts over the height again.
  const scaled = (size: number) => Math.floor(size * scale * 10) / 10;
  return {
    ...settings,
    nameFontSize: scaled(nameFontSize),
    priceFontSize: scaled(priceFontSize),
    barcodeHeightMm: scaled(barcodeHeightMm),
  };
}

function labelContent(
  item: PriceLabelItem,
  settings: ThermalLabelSettings,
  options: PriceLabelOptions,
): string {
  // The order of the pushes is the order on the label, from top to bottom.
  const blocks: string[] = [];

  if (settings.showCompany && options.companyName) {
    blocks.push(block('company', escapeHtml(options.companyName)));
  }
  if (settings.showName) blocks.push(block('name', escapeHtml(item.name)));

  const price = formatLabelPrice(
    settings.priceWithTax ? (item.priceGross ?? item.price) : (item.price ?? item.priceGross),
    item.currency,
  );
  // An empty price also drops the tax line, which would mean nothing alone.
  if (settings.showPrice && price) {
    const unit = settings.showUnit && item.unitCode ? `/ ${item.unitCode}` : '';
    const size = fittingPriceSize(price, unit, settings);
    const unitHtml = unit && `<span class="unit">${escapeHtml(unit)}</span>`;
    // The size is set inline because it depends on the length of this price, while the style sheet
    // is shared by all labels.
    blocks.push(`<div class="price" style="font-size: ${size}pt">${escapeHtml(price)}${unitHtml}</div>`);
    blocks.push(block('tax', settings.priceWithTax ? 'KDV dahil' : 'KDV hariç'));
  }

  if (settings.showBarcode && item.barcode) {
    blocks.push(block('barcode', barcodeSvg(item.barcode, settings.textColor)));
    blocks.push(block('digits', escapeHtml(item.barcode)));
  }

  // A part that is switched off or missing is filtered out before joining, so no separator is left
  // dangling.
  const meta = [settings.showCode && item.code, settings.showDate && options.date].filter((text) => !!text);
  if (meta.length > 0) blocks.push(block('meta', escapeHtml(meta.join(' · '))));

  return blocks.join('');
}

/**
 * Expects the settings already reduced by `fittingHeight`. The page is exactly as large as one
 * label and has no margin, and each label breaks the page after it except the last, which would
 * otherwise feed out a blank one.
 */
function styleSheet(settings: ThermalLabelSettings): string {
  const { labelWidthMm: width, labelHeightMm: height, nameFontSize } = settings;
  return `
@page { size: ${width}mm ${height}mm; margin: 0; }
* { box-sizing: border-box; -webkit-print-color-adjust: exact; print-color-adjust: exact; }
html, body { margin: 0; padding: 0; background: #fff; }
body { font-family: ${printFont(settings.fontFamily).css}; color: ${settings.textColor}; }
.label {
  width: ${width}mm; height: ${height}mm; padding: 1.5mm 2mm; overflow: hidden;
  display: flex; flex-direction: column; align-items: center; justify-content: center; gap: 0.6mm;
  text-align: center; break-after: page;
}
.label:last-child { break-after: auto; }
.label > * { flex: none; max-width: 100%; }
.company { font-size: ${Math.max(6, nameFontSize - 2)}pt; opacity: 0.8; }
.name {
  font-size: ${nameFontSize}pt; font-weight: 600; line-height: 1.15; overflow-wrap: anywhere;
  display: -webkit-box; -webkit-box-orient: vertical; -webkit-line-clamp: 2; overflow: hidden;
}
.price { font-weight: 800; line-height: 1.05; white-space: nowrap; }
.unit { font-size: ${unitFontSize(settings)}pt; font-weight: 500; margin-left: 1mm; }
.tax { font-size: 6pt; opacity: 0.75; }
.barcode { width: 100%; height: ${settings.barcodeHeightMm}mm; }
.barcode svg { display: block; width: 100%; height: 100%; }
.digits { font: 7pt 'Courier New', monospace; letter-spacing: 0.5px; }
.meta { font-size: 6.5pt; opacity: 0.8; }
@media screen {
  body { background: #e8eaed; padding: 8px; }
  .label { background: #fff; margin: 0 auto 8px; outline: 1px solid #bdc1c6; }
}
`;
}

/**
 * A printable page with a label for each copy of each item. The settings go into its style
 * sheet as they are, so they must come from `sanitizeThermalSettings`.
 */
export function priceLabelsHtml(
  items: readonly PriceLabelItem[],
  wanted: ThermalLabelSettings,
  options: PriceLabelOptions = {},
): string {
  const settings = fittingHeight(wanted);
  // The content is built once per item and the finished section repeated, which keeps an item's
  // copies together. `repeat` throws on a negative count.
  const labels = items.map((item) =>
    `<section class="label">${labelContent(item, settings, options)}</section>`.repeat(settings.copies),
  );
  return (
    '<!DOCTYPE html><html lang="tr"><head><meta charset="utf-8"><title>Fiyat etiketi</title>' +
    `<style>${styleSheet(settings)}</style></head><body>${labels.join('')}</body></html>`
  );
}
