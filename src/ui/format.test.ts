/*
 * Pins the exact texts that the formatters give, for values they can format and for those they
 * pass through or replace with a dash.
 */
import {
  date,
  dateTime,
  formatMoney,
  isIsoDate,
  longMonth,
  money,
  monthLabel,
  percent,
  qty,
  todayIso,
} from './format';

// The calls run while the table is built, so a formatter that throws fails the whole file, not one
// row. 21:30 UTC is 00:30 on the next day in Istanbul.
test.each([
  [money(null), '—'],
  [money(''), '—'],
  [money(0), '₺0,00'],
  [money('-1234.565'), '-₺1.234,57'],
  [money(10, 'USD'), '$10,00'],
  [money('12,50'), '12,50'],
  [formatMoney('1234.5', 'X1'), '1.234,5 X1'],
  [qty('1000'), '1.000'],
  [qty(0.33333), '0,3333'],
  [qty('abc'), 'abc'],
  [qty('59.785600', 'KG'), '59,7856\u00a0kg'],
  [qty('13.8', 'M3'), '13,8\u00a0m³'],
  [qty(null, 'KG'), '—'],
  [percent('2.500'), '%2,5'],
  [percent(null), '—'],
  [date(undefined), '—'],
  [date('2024-01-15'), '15.01.2024'],
  [date('yakında'), 'yakında'],
  [dateTime('2024-01-15T21:30:00Z'), '16.01.2024 00:30'],
  [monthLabel('2024-01'), 'Oca 24'],
  [longMonth('01/2024'), '01/2024'],
])('shows %s', (shown, expected) => {
  expect(shown).toBe(expected);
});

test('today is the day on the device, whatever day it is in UTC', () => {
  // Months count from 0, so 2 is March. At UTC+3 this moment is still 1 March in UTC.
  expect(todayIso(new Date(2024, 2, 2, 0, 30))).toBe('2024-03-02');
});

test('a form takes days that the calendar has', () => {
  const texts = ['2024-02-29', '2023-02-29', '2024-13-01', '2024-1-5', ' 2024-01-05'];
  expect(texts.filter(isIsoDate)).toEqual(['2024-02-29']);
});
