/** In photos, Android names the kind of a code by number. */
const upcA = ['upc_a', '512'];

/** Products are kept under EAN-13 numbers, of which a UPC-A code is one without its leading zero. */
export function expandUpcA(text: string, type: string | number): string {
  const code = text.trim();
  return upcA.includes(String(type)) && /^\d{12}$/.test(code) ? `0${code}` : code;
}
