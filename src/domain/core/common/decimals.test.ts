/*
 * Checks quantity texts of up to three decimals: `undefined` means accepted, and a well-formed
 * zero gets a message of its own.
 */
import { positiveQuantityText } from './decimals';

test.each([
  [' 0.001 ', undefined],
  ['0.000', 'Miktar sıfırdan büyük olmalıdır.'],
  ['1.2345', 'Geçerli bir miktar girin.'],
  ['1,5', 'Geçerli bir miktar girin.'],
  ['-5', 'Geçerli bir miktar girin.'],
])('a quantity of up to three decimals: "%s"', (text, message) => {
  expect(positiveQuantityText(3).safeParse(text).error?.issues[0]?.message).toBe(message);
});
