/** The Turkish letters that the standard encoding lacks stand where Latin-5 has them. */
const turkish: Readonly<Record<string, number>> = { Ğ: 208, İ: 221, Ş: 222, ğ: 240, ı: 253, ş: 254 };
const glyphs = '208 /Gbreve 221 /Idotaccent /Scedilla 240 /gbreve 253 /dotlessi /scedilla';

const font = `<< /Type /Font /Subtype /Type1 /BaseFont /Courier
/Encoding << /Type /Encoding /BaseEncoding /WinAnsiEncoding /Differences [${glyphs}] >> >>`;

const linesOnPage = 62;

const encoded = (text: string) =>
  text.replace(/[\\()]/g, '\\$&').replace(/[^\n -~]/gu, (letter) => {
    const code = turkish[letter] ?? letter.codePointAt(0) ?? 0;
    return code < 256 ? `\\${code.toString(8).padStart(3, '0')}` : '?';
  });

/** Lengths are in points. The content is written in PDF's own operators, from the lower left corner. */
type PdfPage = { width: number; height: number; content: string };

/** A text in letters of one width, each of them 0.6 times as wide as it is high. */
export const textAt = (x: number, y: number, size: number, text: string) =>
  `BT /F ${size} Tf ${x} ${y} Td (${encoded(text)}) Tj ET`;

/** A document of plain lines, whose columns stand straight. */
export function textPdf(lines: readonly string[], size = 9): Uint8Array<ArrayBuffer> {
  const pageCount = Math.max(1, Math.ceil(lines.length / linesOnPage));
  const pages = Array.from({ length: pageCount }, (_, page) => {
    const written = lines
      .slice(page * linesOnPage, (page + 1) * linesOnPage)
      .map((line, index) => textAt(40, 778 - 12 * index, size, line));
    return { width: 595, height: 842, content: written.join('\n') };
  });
  return pdf(pages);
}

export function pdf(pages: readonly PdfPage[]): Uint8Array<ArrayBuffer> {
  // The catalogue, the list of pages and the font come first, then each page before its content.
  const firstPage = 4;
  const pageIds = pages.map((_, page) => firstPage + 2 * page);
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pageIds.map((id) => `${id} 0 R`).join(' ')}] >>`,
    font,
    ...pages.flatMap(({ width, height, content }, page) => [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${width} ${height}] /Resources << /Font << /F 3 0 R >> >> /Contents ${firstPage + 2 * page + 1} 0 R >>`,
      `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    ]),
  ];

  let text = '%PDF-1.7\n';
  const offsets = objects.map((object, index) => {
    const offset = text.length;
    text += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  const size = objects.length + 1;
  const end = `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${text.length}\n%%EOF`;
  return new TextEncoder().encode(`${text}xref\n0 ${size}\n0000000000 65535 f \n${offsets.join('')}${end}`);
}
