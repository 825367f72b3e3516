/*
 * Checks the small helpers behind finance screens with fixed examples: date ranges, due dates,
 * month names, included tax, phone numbers and payment reminders. Each result depends on the
 * arguments alone, so the cases need no service and no rendering.
 */
import { taxFromGross } from '@/domain';
import { monthLabel, presetRange } from '@/ui';
import { dueStatus, paymentReminderText } from './payment-reminder';
import { normalizeTrPhone, whatsappUrl } from './whatsapp';

// Current periods end today, past ones on their last day. From 31 March, last month must be
// February with its 29 days in 2024, though February has no 31st.
test.each([
  ['this-month', '2024-08-15', '2024-08-01', '2024-08-15'],
  ['last-month', '2025-01-31', '2024-12-01', '2024-12-31'],
  ['last-month', '2024-03-31', '2024-02-01', '2024-02-29'],
  ['this-quarter', '2024-08-15', '2024-07-01', '2024-08-15'],
  ['this-year', '2024-08-15', '2024-01-01', '2024-08-15'],
  ['last-year', '2024-08-15', '2023-01-01', '2023-12-31'],
] as const)('%s on %s', (preset, today, dateFrom, dateTo) => {
  // Noon without a zone is local time. A date alone would be read as midnight UTC, which is still
  // the day before west of Greenwich.
  expect(presetRange(preset, new Date(`${today}T12:00`))).toEqual({ dateFrom, dateTo });
});

test('a due date warns for a week before it', () => {
  // Days overdue count upwards: 3 is late, 0 is today and -7 is a week ahead, the last day that
  // warns.
  expect([3, 0, -7, -8].map(dueStatus)).toEqual([
    { label: '3 gün gecikti', tone: 'error' },
    { label: 'Bugün vadeli', tone: 'warning' },
    { label: '7 gün kaldı', tone: 'warning' },
    { label: '8 gün kaldı', tone: 'neutral' },
  ]);
});

test('a month is named in Turkish', () => {
  expect(monthLabel('2024-01')).toBe('Oca 24');
});

test('the tax in an amount', () => {
  // 118 includes 18% on 100, hence 18. A negative amount gives 0, not -18.
  expect([taxFromGross(118, 18), taxFromGross(100, 0), taxFromGross(-118, 18)]).toEqual([18, 0, 0]);
});

test.each([
  ['0532 123 45 67', '905321234567'],
  ['532 123 45 67', '905321234567'],
  ['+90 (532) 123 45 67', '905321234567'],
  ['0090 532 123 45 67', '905321234567'],
  ['0212 123 45 67', '902121234567'],
  ['49 170 1234567', '491701234567'],
  ['212 123 45 67', null],
  ['1234567890123456', null],
  [null, null],
])('chat number of %s', (phone, digits) => {
  expect(normalizeTrPhone(phone)).toBe(digits);
});

test('a reminder says how late the payment is and opens as a chat', () => {
  const invoice = {
    accountName: 'Ada Ltd.',
    documentNumber: 'FT-7',
    remaining: '1250.5',
    currency: 'TRY',
    dueDate: '2024-03-01',
    companyName: 'Örnek A.Ş.',
  };
  expect(paymentReminderText({ ...invoice, daysOverdue: 4 })).toBe(
    [
      'Merhaba Ada Ltd.,',
      '01.03.2024 vadeli FT-7 numaralı faturanın ödemesi 4 gündür gecikmiş görünüyor.',
      'Kalan tutar: ₺1.250,50.',
      'Ödemeyi yaptıysanız bu mesajı dikkate almayınız. Bilginize sunar, iyi çalışmalar dileriz.',
      'Örnek A.Ş.',
    ].join('\n'),
  );
  // 212 is no usable number, so the link names no recipient. The & must be encoded, or it would
  // end the text parameter.
  expect(whatsappUrl('212', 'Ödeme & bilgi')).toMatch(/\/\?text=%C3%96deme%20%26%20bilgi$/);
});
