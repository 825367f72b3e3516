/*
 * Checks the price text by itself and then whole pages, which are reduced to the visible pieces of
 * text of each label. Working on these pieces keeps the tests independent of class names, sizes
 * and styles. Only the last test looks at the raw HTML, since it is about escaping.
 */
import {
  formatLabelPrice,
  type PriceLabelItem,
  type PriceLabelOptions,
  priceLabelsHtml,
} from './price-labels';
import { DEFAULT_THERMAL_LABEL_SETTINGS, type ThermalLabelSettings } from './print-settings';

test.each<[Parameters<typeof formatLabelPrice>, string]>([
  [[null], ''],
  [[''], ''],
  [['abc'], 'abc'],
  [['0'], '₺0,00'],
  [['1234.5', 'USD'], '$1.234,50'],
  [[12.5, 'XY'], '12,50 XY'],
])('the price %j', (price, text) => {
  // XY is no well-formed currency code, so `Intl` throws and the last row shows the fallback
  // spelling.
  expect(formatLabelPrice(...price)).toBe(text);
});

const item: PriceLabelItem = { name: 'Çay', price: '100.00', priceGross: '120.00' };

/** The labels of a page, each as its pieces of text. */
const labelsOf = (
  items: PriceLabelItem[],
  settings: Partial<ThermalLabelSettings> = {},
  options?: PriceLabelOptions,
) => {
  // The overrides are spread last, so a test names just the settings that it is about.
  const html = priceLabelsHtml(items, { ...DEFAULT_THERMAL_LABEL_SETTINGS, ...settings }, options);
  // The s flag lets the dot match line breaks too. Taking the body alone keeps the style sheet out
  // of the pieces.
  const body = /<body>(.*)<\/body>/s.exec(html)?.[1] ?? '';
  const sections = body.match(/<section class="label">.*?<\/section>/gs) ?? [];
  return sections.map((section) => section.split(/<[^>]*>/).filter((text) => text !== ''));
};

test('a label shows what the settings switch on, in its order', () => {
  const full = { ...item, code: 'C-1', barcode: '8690000000012', unitCode: 'AD' };
  const options = { companyName: 'Örnek A.Ş.', date: '01.06.2026' };
  expect(labelsOf([full], { showCompany: true, showCode: true, showDate: true }, options)).toEqual([
    ['Örnek A.Ş.', 'Çay', '₺120,00', '/ AD', 'KDV dahil', '8690000000012', 'C-1 · 01.06.2026'],
  ]);
  // Company, code and date are off by default, so switching off these three leaves a label that is
  // printed but empty.
  const off = { showName: false, showPrice: false, showBarcode: false };
  expect(labelsOf([full], off, options)).toEqual([[]]);
});

test('the other price stands in for a missing one', () => {
  expect(labelsOf([{ ...item, priceGross: null }])).toEqual([['Çay', '₺100,00', 'KDV dahil']]);
  expect(labelsOf([{ ...item, price: null }], { priceWithTax: false })).toEqual([
    ['Çay', '₺120,00', 'KDV hariç'],
  ]);
});

test('each item has its copies one after another', () => {
  // The name is the first piece because the company line is off.
  const names = labelsOf([item, { name: 'Kahve' }], { copies: 2 }).map(([name]) => name);
  expect(names).toEqual(['Çay', 'Çay', 'Kahve', 'Kahve']);
  expect(labelsOf([])).toEqual([]);
});

test('no text becomes markup', () => {
  const markup = '<b>"&\'';
  const hostile = { name: markup, code: markup, barcode: markup, unitCode: markup, price: markup };
  const settings = { ...DEFAULT_THERMAL_LABEL_SETTINGS, showCompany: true, showCode: true, showDate: true };
  const html = priceLabelsHtml([hostile], settings, { companyName: markup, date: markup });
  expect(html).not.toContain('<b>');
  // Seven of these are the company, name, price, unit, digits, code and date. The eighth comes
  // from what `barcodeSvg` returns.
  expect(html.match(/&lt;b&gt;&quot;&amp;&#39;/g)).toHaveLength(8);
});
