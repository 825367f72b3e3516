/** FNV-1a over the code units, and once more with offset and prime swapped: 64 bits in all. */
export function hash(text: string): string {
  const half = (offset: number, prime: number) => {
    let value = offset;
    for (let index = 0; index < text.length; index += 1) {
      value = Math.imul(value ^ text.charCodeAt(index), prime) >>> 0;
    }
    return value.toString(36);
  };
  return half(2_166_136_261, 16_777_619) + half(16_777_619, 2_166_136_261);
}
