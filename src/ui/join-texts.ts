/** One line of those texts that are there, as in "M-01 · Merkez · 3 depo". */
export const joinTexts = (...texts: readonly (string | number | false | null | undefined)[]) =>
  texts.filter((text) => text || text === 0).join(' · ');
