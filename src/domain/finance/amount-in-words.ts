/*
 * Spells a money amount in Turkish words. The amount is rounded, then split into whole units and
 * cents; both go through the same speller, which works in groups of three digits, and the currency
 * words follow each part.
 */
import { roundMoney } from './trade-totals';

const ones = ['', 'Bir', 'İki', 'Üç', 'Dört', 'Beş', 'Altı', 'Yedi', 'Sekiz', 'Dokuz'];
const tens = ['', 'On', 'Yirmi', 'Otuz', 'Kırk', 'Elli', 'Altmış', 'Yetmiş', 'Seksen', 'Doksan'];

/**
 * Largest first, because the words are joined in this order.
 */
const groups = [
  { size: 1e15, name: 'Katrilyon' },
  { size: 1e12, name: 'Trilyon' },
  { size: 1e9, name: 'Milyar' },
  { size: 1e6, name: 'Milyon' },
  { size: 1e3, name: 'Bin' },
  { size: 1, name: '' },
];

const currencyWords = new Map([
  ['TRY', { unit: 'TL', subunit: 'Kr' }],
  ['USD', { unit: 'Dolar', subunit: 'Sent' }],
  ['EUR', { unit: 'Euro', subunit: 'Sent' }],
]);

const join = (words: readonly (string | undefined)[]) => words.filter(Boolean).join(' ');

function spell(number: number): string {
  if (number === 0) return 'Sıfır';
  const words = groups.map(({ size, name }) => {
    // For 2,001,000 the groups from the millions down are 2, 1 and 0, which give "İki Milyon Bin".
    const group = Math.floor(number / size) % 1000;
    if (group === 0) return '';
    // A thousand is "Bin", while a million is "Bir Milyon".
    if (group === 1 && name === 'Bin') return name;
    const hundreds = Math.floor(group / 100);
    return join([
      hundreds > 1 ? ones[hundreds] : '',
      hundreds > 0 ? 'Yüz' : '',
      tens[Math.floor(group / 10) % 10],
      ones[group % 10],
      name,
    ]);
  });
  return join(words);
}

/** An amount as printed documents spell it: 1234.56 is "Bin İki Yüz Otuz Dört TL Elli Altı Kr". */
export function amountInTurkishWords(amount: number, currency = 'TRY'): string {
  const rounded = roundMoney(amount);
  const magnitude = Math.abs(rounded);
  const whole = Math.floor(magnitude);
  // Floating point leaves 1234.56 - 1234 just under 0.56, so cutting off instead of rounding would
  // give 55 cents.
  const cents = Math.round((magnitude - whole) * 100);
  const { unit, subunit } = currencyWords.get(currency) ?? { unit: currency, subunit: '' };
  return join([
    rounded < 0 ? 'Eksi' : '',
    spell(whole),
    unit,
    ...(cents === 0 ? [] : [spell(cents), subunit]),
  ]);
}
