/**
 * Letter case of Turkish text, where i pairs with İ and ı with I. The engines of phones and
 * browsers differ in how far they follow a locale, so the two pairs are mapped by hand.
 * Codes, IBANs and recipients are not Turkish text: they take plain casing.
 */
export const turkishUpperCase = (text: string) =>
  text.replaceAll('i', 'İ').replaceAll('ı', 'I').toUpperCase();

export const turkishLowerCase = (text: string) =>
  text.replaceAll('İ', 'i').replaceAll('I', 'ı').toLowerCase();

const turkishLetters = 'çğıöşüÇĞİÖŞÜ';
const plainOnes = 'cgiosuCGIOSU';

/** The text with plain letters in place of the Turkish ones, as codes have them. */
export const plainLetters = (text: string) =>
  text.replace(/[çğıöşüÇĞİÖŞÜ]/g, (letter) => plainOnes.charAt(turkishLetters.indexOf(letter)));
