/*
 * Checks the wording and tones on both sides of each limit: late, due today, within a week and
 * further off.
 */
import { dueStatus, paymentReminderText } from './payment-reminder';

test('a due date warns for a week before it', () => {
  expect([3, 0, -7, -8].map(dueStatus)).toEqual([
    { label: '3 gün gecikti', tone: 'error' },
    { label: 'Bugün vadeli', tone: 'warning' },
    { label: '7 gün kaldı', tone: 'warning' },
    { label: '8 gün kaldı', tone: 'neutral' },
  ]);
});

test('a reminder says how late the payment is', () => {
  const invoice = {
    accountName: 'Ada Ltd.',
    documentNumber: 'FT-7',
    remaining: '1250.5',
    currency: 'TRY',
    dueDate: '2024-03-01',
    companyName: 'Örnek A.Ş.',
  };
  // The amount and date go in raw and come out in Turkish form: '1250.5' as ₺1.250,50 and
  // '2024-03-01' as 01.03.2024.
  expect(paymentReminderText({ ...invoice, daysOverdue: 4 })).toBe(
    [
      'Merhaba Ada Ltd.,',
      '01.03.2024 vadeli FT-7 numaralı faturanın ödemesi 4 gündür gecikmiş görünüyor.',
      'Kalan tutar: ₺1.250,50.',
      'Ödemeyi yaptıysanız bu mesajı dikkate almayınız. Bilginize sunar, iyi çalışmalar dileriz.',
      'Örnek A.Ş.',
    ].join('\n'),
  );
  // Of the lines, only the second depends on the days, so index 1 is all that is compared here.
  expect(
    [0, -2].map((daysOverdue) => paymentReminderText({ ...invoice, daysOverdue }).split('\n')[1]),
  ).toEqual([
    'FT-7 numaralı faturanın vadesi bugün (01.03.2024).',
    'FT-7 numaralı faturanın vadesi 01.03.2024.',
  ]);
});
