/** What printed pages and exported files can look like. */

export const PRINT_FORMATS = ['PRINT', 'PDF', 'XLSX', 'CSV', 'DOC', 'HTML'] as const;
/**
 * Derived from the list, so a new format does not compile until it has an entry in the table
 * below.
 */
export type PrintFormat = (typeof PRINT_FORMATS)[number];
/**
 * `extension` is null for PRINT alone, which opens the print dialog and yields no file, so code
 * that builds a file name must handle that case. The labels and hints are Turkish texts for the
 * user.
 */
export const PRINT_FORMAT_INFO: Record<
  PrintFormat,
  { label: string; extension: string | null; hint: string }
> = {
  PRINT: {
    label: 'Yazıcıya gönder',
    extension: null,
    hint: 'Sistem yazdırma penceresi açılır; yazıcı, kopya ve sayfa seçilir.',
  },
  PDF: { label: 'PDF dosyası', extension: 'pdf', hint: 'Sayfa düzeni korunur; e-posta ve arşiv için.' },
  XLSX: {
    label: 'Excel (.xlsx)',
    extension: 'xlsx',
    hint: 'Tablolar ayrı sayfalarda; yazı tipi ve renkler korunur.',
  },
  CSV: {
    label: 'CSV (noktalı virgül)',
    extension: 'csv',
    hint: 'Başka programlara aktarmak için düz metin tablo.',
  },
  DOC: { label: 'Word (.doc)', extension: 'doc', hint: 'Word ile açılır, düzenlenebilir.' },
  HTML: { label: 'Web sayfası (.html)', extension: 'html', hint: 'Tarayıcıda açılan tek dosya.' },
};

/** A thermal roll has no height. */
export const PRINT_PAPER_SIZES = {
  A4: { label: 'A4 (210 × 297 mm)', widthMm: 210, heightMm: 297 },
  A5: { label: 'A5 (148 × 210 mm)', widthMm: 148, heightMm: 210 },
  A3: { label: 'A3 (297 × 420 mm)', widthMm: 297, heightMm: 420 },
  LETTER: { label: 'Letter (216 × 279 mm)', widthMm: 216, heightMm: 279 },
  LEGAL: { label: 'Legal (216 × 356 mm)', widthMm: 216, heightMm: 356 },
  THERMAL_80: { label: 'Termal rulo 80 mm', widthMm: 80, heightMm: null },
  THERMAL_58: { label: 'Termal rulo 58 mm', widthMm: 58, heightMm: null },
} as const;
/**
 * The keys are the identifiers of the sizes, so renaming one changes the value that callers pass
 * and compare.
 */
export type PrintPaperSize = keyof typeof PRINT_PAPER_SIZES;

/**
 * The missing height is the only mark of a roll: A4 with 297 gives false, THERMAL_58 with null
 * gives true. A new size with a null height therefore counts as thermal without any change here,
 * and code that needs a page height should ask this first or handle null.
 */
export const isThermalPaper = (size: PrintPaperSize) => PRINT_PAPER_SIZES[size].heightMm === null;

/** `css` is the font stack of printed pages, `excel` the font's name in spreadsheets. */
export const PRINT_FONT_FAMILIES = [
  {
    key: 'system',
    label: 'Sistem yazı tipi',
    css: "system-ui, -apple-system, 'Segoe UI', Roboto, Arial, sans-serif",
    excel: 'Calibri',
  },
  { key: 'arial', label: 'Arial', css: 'Arial, Helvetica, sans-serif', excel: 'Arial' },
  {
    key: 'calibri',
    label: 'Calibri',
    css: "Calibri, Carlito, 'Segoe UI', Arial, sans-serif",
    excel: 'Calibri',
  },
  { key: 'segoe', label: 'Segoe UI', css: "'Segoe UI', Tahoma, Arial, sans-serif", excel: 'Segoe UI' },
  { key: 'roboto', label: 'Roboto', css: 'Roboto, Arial, sans-serif', excel: 'Roboto' },
  { key: 'verdana', label: 'Verdana', css: 'Verdana, Geneva, sans-serif', excel: 'Verdana' },
  { key: 'tahoma', label: 'Tahoma', css: 'Tahoma, Verdana, sans-serif', excel: 'Tahoma' },
  {
    key: 'trebuchet',
    label: 'Trebuchet MS',
    css: "'Trebuchet MS', Arial, sans-serif",
    excel: 'Trebuchet MS',
  },
  { key: 'georgia', label: 'Georgia', css: "Georgia, 'Times New Roman', serif", excel: 'Georgia' },
  {
    key: 'times',
    label: 'Times New Roman',
    css: "'Times New Roman', Times, serif",
    excel: 'Times New Roman',
  },
  { key: 'garamond', label: 'Garamond', css: "Garamond, 'EB Garamond', Georgia, serif", excel: 'Garamond' },
  {
    key: 'courier',
    label: 'Courier New (eş aralıklı)',
    css: "'Courier New', Courier, monospace",
    excel: 'Courier New',
  },
  {
    key: 'consolas',
    label: 'Consolas (eş aralıklı)',
    css: "Consolas, 'Lucida Console', monospace",
    excel: 'Consolas',
  },
] as const;
/**
 * A union of the literal entries above, so `key`, `css` and `excel` are known to the compiler as
 * exact texts and a new font joins the type by being listed.
 */
export type PrintFont = (typeof PRINT_FONT_FAMILIES)[number];
/**
 * Narrower than what `printFont` accepts: that takes any text, so a key that is not listed still
 * gives a usable font. It falls back to the first entry of the list, which is why the system font
 * has to stay at the top.
 */
export type PrintFontKey = PrintFont['key'];

/** The font of a key, or the system's where there is none. */
export const printFont = (key: string): PrintFont =>
  PRINT_FONT_FAMILIES.find((font) => font.key === key) ?? PRINT_FONT_FAMILIES[0];
