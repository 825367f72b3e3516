/*
 * Checks the Turkish spelling of amounts, from zero up to a quadrillion, with negative amounts and
 * a currency that has no words of its own.
 */
import { amountInTurkishWords } from './amount-in-words';

// Rounding comes first: 4.999 is spelled as 5, and -0.004 becomes zero and loses its "Eksi".
test.each([
  [0, 'TRY', 'Sıfır TL'],
  [0.5, 'TRY', 'Sıfır TL Elli Kr'],
  [100, 'TRY', 'Yüz TL'],
  [1000, 'TRY', 'Bin TL'],
  [1001, 'TRY', 'Bin Bir TL'],
  [101_000, 'TRY', 'Yüz Bir Bin TL'],
  [1_000_000, 'TRY', 'Bir Milyon TL'],
  [2_001_000, 'TRY', 'İki Milyon Bin TL'],
  [1234.56, 'TRY', 'Bin İki Yüz Otuz Dört TL Elli Altı Kr'],
  [-1234.56, 'TRY', 'Eksi Bin İki Yüz Otuz Dört TL Elli Altı Kr'],
  [12.5, 'USD', 'On İki Dolar Elli Sent'],
  [12.5, 'GBP', 'On İki GBP Elli'],
  [4.999, 'TRY', 'Beş TL'],
  [-0.004, 'TRY', 'Sıfır TL'],
  [1e15, 'TRY', 'Bir Katrilyon TL'],
])('%d %s', (amount, currency, words) => {
  expect(amountInTurkishWords(amount, currency)).toBe(words);
});
