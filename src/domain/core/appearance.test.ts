/*
 * Checks the contrast rule for brand colours, the chart colour schema, the fallbacks for unknown
 * keys and the initials that replace a logo.
 */
import {
  chartColorVar,
  companyChartColorsSchema,
  companyInitials,
  contrastRatioWithWhite,
  DEFAULT_CHART_COLORS,
  fontFamilyOf,
  fontScaleFactor,
  updateBrandingRequestSchema,
} from './appearance';

// The two greys lie on either side of 4.5, the least contrast that a brand colour may have. The
// last row shows that the case of the hex digits makes no difference.
test.each([
  ['#FFFFFF', 1],
  ['#000000', 21],
  ['#767676', 4.54],
  ['#777777', 4.48],
  ['#16a34a', contrastRatioWithWhite('#16A34A')],
])('contrast of %s with white', (color, ratio) => {
  expect(contrastRatioWithWhite(color)).toBeCloseTo(ratio, 2);
});

test('a brand colour has to carry white text', () => {
  const messagesFor = (primaryColor: string | null) =>
    updateBrandingRequestSchema
      .safeParse({ logoFileId: null, primaryColor, documentFooter: null })
      .error?.issues.map(({ message }) => message);
  expect(messagesFor(null)).toBeUndefined();
  expect(messagesFor('#767676')).toBeUndefined();
  expect(messagesFor('#777777')).toEqual([
    'Bu renk üzerinde beyaz yazı okunamıyor; daha koyu bir renk seçin.',
  ]);
  // One message only: the failed pattern aborts, so the contrast is never worked out from a text
  // too short for three channels.
  expect(messagesFor('#FFF')).toEqual(['Renk #RRGGBB biçiminde olmalı.']);
});

test('chart colours need every role and may differ from the palette they name', () => {
  const { other, ...five } = DEFAULT_CHART_COLORS.colors;
  const accepts = (colors: object) =>
    companyChartColorsSchema.safeParse({ palette: 'canli', colors }).success;
  expect(accepts({ ...five, other: '#123456' })).toBe(true);
  expect(accepts(five)).toBe(false);
  // Cutting "#F59E0B" to four characters leaves "#F59", a short form that the schema refuses.
  expect(accepts({ ...five, other: other.slice(0, 4) })).toBe(false);
});

test('unknown keys fall back to the defaults', () => {
  expect(fontFamilyOf('mono').android).toBe('monospace');
  expect(fontFamilyOf('papyrus').key).toBe('system');
  expect([fontScaleFactor('xl'), fontScaleFactor('xxl')]).toEqual([1.22, 1]);
  expect(chartColorVar('income')).toBe('var(--kl-chart-income, #16A34A)');
});

// "Altaş" ends in the letters of a company form but stays, since only whole words are removed. A
// name made up of nothing else leaves no words, and gives "?".
test.each([
  ['Yeşil Yapı A.Ş.', 'YY'],
  ['Mavi A.Ş.', 'M'],
  ['Mavi AŞ', 'M'],
  ['Mavi Ltd. Şti.', 'M'],
  ['MAVİ LTD. ŞTİ.', 'M'],
  ['MAVİ LTD.ŞTİ.', 'M'],
  ['ilk adım ticaret', 'İA'],
  ['Altaş Gıda', 'AG'],
  ['Ltd. Şti.', '?'],
  ['', '?'],
  [undefined, '?'],
])('initials of "%s"', (name, initials) => {
  expect(companyInitials(name)).toBe(initials);
});
