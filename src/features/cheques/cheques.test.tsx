/*
 * Runs the cheque screens through the router against a test service, from the list to the action
 * sheet and the report. Helpers read balances through the same API that the app uses, and the
 * tests compare them before and after an action. So they check what was booked as well as what is
 * shown.
 */
import { renderRouter, screen } from 'expo-router/testing-library';
import { finance } from '@/data';
import { startSignedIn } from '@/data/testing';
import { money } from '@/ui';
import { press, type } from '@/ui/testing';
import { cheques } from './cheques-api';

/**
 * Takes the first match and fails with a clear message if there is none. The second fetch is
 * needed for the full record.
 */
const findCheque = async (name: string) => {
  const { items } = await cheques.list({ search: name }).fetchPage(1);
  const [cheque] = items;
  if (!cheque) throw new Error(`There is no cheque of ${name}.`);
  return cheques.detail(cheque.id).fetch();
};
const open = (path: string) => renderRouter('./src/app', { initialUrl: `/finance/cheques${path}` });
const balanceOf = async (search: string) =>
  Number((await finance.accounts(search).fetch()).items[0]?.balance);
const tillBalance = async (name: string) =>
  Number((await finance.cash.summary().fetch()).accounts.find((one) => one.name === name)?.balance);

test('a cheque goes to the bank and is collected once, also after a lost answer', async () => {
  const { service } = await startSignedIn();
  // Read before anything is pressed, since the check at the end is relative to it.
  const before = await tillBalance('Ticari Hesap');
  const { received } = await cheques.summary().fetch();
  open('');
  await screen.findByLabelText(new RegExp(`^Portföyde: ${money(received.openTotal)}`));
  screen.getByLabelText(new RegExp(`^Vadesi geçmiş: ${money(received.overdueTotal)}`));
  await press(/Bosfor/);
  await press('Bankaya tahsile ver');
  await press('Onayla');
  // Confirming without an account has to be stopped in the sheet, with the wording for a deposit.
  await screen.findByText('Banka hesabını seçin.');
  await press(/^Tahsile verilen banka/);
  await screen.findByText(/^Ticari Hesap/);
  // The list has loaded by now, so the missing entry shows that a deposit offers banks only.
  expect(screen.queryByText(/^Merkez Kasa/)).toBeNull();
  await press(/^Ticari Hesap/);
  await press('Onayla');
  await screen.findByLabelText('Durum: Tahsilde (bankada)');

  await press('Tahsil et');
  screen.getByText(/Tutar seçilen hesaba girer\. Bu işlem geri alınamaz\./);
  screen.getByLabelText(/^Paranın girdiği hesap: Ticari Hesap/);
  // The answer to the collection is lost. If a repetition booked again, the balance would rise by
  // 170,000 instead of the 85,000 expected below.
  service.fail({ outcome: 'drop-response', on: /^POST cheque-notes/ });
  await press('Onayla');
  await screen.findByLabelText('Durum: Tahsil edildi');
  expect(await tillBalance('Ticari Hesap')).toBe(before + 85_000);
  expect(screen.queryByRole('button', { name: 'Tahsil et' })).toBeNull();
});

test('a refusal stays in the sheet, and what bounces is owed again by whoever gave it', async () => {
  await startSignedIn();
  const cheque = await findCheque('Gözde Ev Dünyası');
  // Both sides are read first: this paper was passed on, so its bounce changes the account that
  // gave it and the one that received it.
  const [customer, endorsee] = [await balanceOf('Gözde Ev'), await balanceOf('Toros Orman')];
  open(`/${cheque.id}`);
  await press('Karşılıksız');
  // Four characters, but two after trimming, so the reason is still too short.
  type('Neden', 'ab  ');
  await press('Onayla');
  await screen.findByText('Neden en az 3 karakter olmalıdır.');
  type('Neden', 'Hesap kapalı');
  await press('Onayla');
  await screen.findByLabelText('Durum: Karşılıksız');
  await screen.findByText('Hesap kapalı');
  expect(await balanceOf('Gözde Ev')).toBe(customer + 14_000);
  // The same 14,000 is owed again to the endorsee, which lowers that balance while the customer's
  // rises.
  expect(await balanceOf('Toros Orman')).toBe(endorsee - 14_000);
});

test('the report groups by what is chosen, with a total for each currency', async () => {
  await startSignedIn();
  open('/report');
  await screen.findByText(/Toplam: \d+ belge · ₺[\d.,]+ \/ 1 belge · /);
  await press(/^Filtreler/);
  await press(/^Yön/);
  await press('Verilen');
  await press(/^Gruplama/);
  await press('Banka');
  await screen.findByText('Banka belirtilmemiş · 1 belge');
  // A date typed only in part must leave the report as it is; the full date on the next lines then
  // empties it.
  type('Vade başlangıç', '2999-1');
  screen.getByText('Banka belirtilmemiş · 1 belge');
  type('Vade başlangıç', '2999-01-01');
  await screen.findByText('Kritere uyan çek/senet yok.');
  // An end before the start gives a message on the form.
  type('Vade bitiş', '2998-01-01');
  screen.getByText('Bitiş başlangıçtan önce olamaz.');
});
