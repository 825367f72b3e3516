/*
 * Runs the payment plan screens through the app's router against a test service, from making a
 * plan to paying, postponing and cancelling it. Each test signs in first, since that also provides
 * the service, then finds its account or plan by name and works the screen as a user would.
 * Results are checked on the screen and, where money or status matters, by reading the account or
 * plan again. One test drives the useOpenInstallments hook directly.
 */
import { act, fireEvent, renderHook, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { Alert } from 'react-native';
import { startSignedIn } from '@/data/testing';
import { todayIso } from '@/ui';
import { press, type } from '@/ui/testing';
import { accounts } from './accounts-api';
import { paymentPlans } from './payment-plans-api';
import { readAccount } from './testing';
import { useOpenInstallments } from './use-open-installments';

/**
 * The argument is appended to the list's path: nothing opens the list, "/new?accountId=…" the form
 * and "/<id>" a single plan.
 */
const open = (page = '') =>
  renderRouter('./src/app', { initialUrl: `/current-accounts/payment-plans${page}` });

/**
 * Looks only through the first page of 100 plans and takes the first that matches. Without a match
 * it gives an empty string, so the test fails later, at the screen or request that uses the id.
 */
const planOf = async (account: string) => {
  const { items } = await paymentPlans.list({ pageSize: 100 }).fetchPage(1);
  return items.find(({ currentAccount }) => currentAccount.name === account)?.id ?? '';
};

test('a plan is made as its preview shows it, and paid off', async () => {
  await startSignedIn();
  const account = await readAccount('Ada Mimarlık');
  open(`/new?accountId=${account.id}`);
  await screen.findByRole('button', { name: 'Cari: Ada Mimarlık Ltd. Şti.' });
  expect(screen.getByRole('button', { name: 'Planı oluştur' })).toBeDisabled();
  type('Toplam tutar (TRY)', '1000');
  // A down payment equal to the total is refused too, as it would leave nothing to pay in
  // instalments.
  type('Peşinat', '1000');
  screen.getByText('Peşinat toplam tutardan az olmalıdır.');
  // Both amounts have three decimals, one more than a kuruş allows, hence the two messages
  // expected below.
  type('Toplam tutar (TRY)', '1.000,005');
  type('Peşinat', '333,335');
  await press('Planı oluştur');
  expect(await screen.findAllByText('Geçerli bir tutar girin.')).toHaveLength(2);
  type('Toplam tutar (TRY)', '1000');
  type('Peşinat', '100');
  type('Taksit sayısı', '3');
  type('Aylık vade farkı (%)', '2');
  type('İlk taksit vadesi', '2040-01-31');
  // 1000 less 100 down leaves 900. Two per cent a month over three months adds 900 × 0.02 × 3 =
  // 54, and 954 / 3 = 318. The second date is the 29th because February 2040 has no 31st.
  screen.getByText('2. 29.02.2040 — ₺318,00');
  await press('Planı oluştur');

  await screen.findByText('Ada Mimarlık Ltd. Şti. tahsilat planı · Tahsilat planı');
  screen.getByText(/^Peşinat · /);
  await press('Tahsilat al');
  // The sheet offers what is due first, here the down payment.
  expect(screen.getByLabelText('Tutar')).toHaveProp('value', '100,00');
  // The down payment and all three instalments at once: 100 + 954. The blank between the thousands
  // has to be accepted as well.
  type('Tutar', '1 054,00');
  await press('Kaydet');
  await screen.findByText('Tamamlandı');
  expect(screen.queryByRole('button', { name: /Tahsil|Ertele|iptal/ })).toBeNull();
  // The balance to compare with was read before the plan was made, so this also shows that making
  // a plan, surcharge included, doesn't move it.
  expect(Number((await accounts.get(account.id).fetch()).balance)).toBe(Number(account.balance) - 1054);
});

test('a payment that is refused or unanswered says so in its sheet, and the next one after leaving that is new', async () => {
  const { service } = await startSignedIn();
  const before = Number((await readAccount('Güneş Koleji')).balance);
  open(`/${await planOf('Güneş Koleji')}`);
  await press('Tahsilat al');
  // One kuruş more than the 60,000 that remain on the plan.
  type('Tutar', '60000,01');
  await press('Kaydet');
  await screen.findByText(/Tutar, planın kalan borcundan fazla olamaz\.$/);

  type('Tutar', '25000');
  // The service carries the payment out but its answer is lost, so the sheet can't know whether it
  // went through.
  service.fail({ outcome: 'drop-response', on: /^POST .*pay$/ });
  await press('Kaydet');
  await screen.findByText(/işlem yapılmış olabilir/);
  // The spy has to be in place before the sheet is closed, because the test answers the alert by
  // calling the handler of its second button.
  const alert = jest.spyOn(Alert, 'alert');
  await press('Kapat');
  await act(async () => alert.mock.lastCall?.[2]?.[1]?.onPress?.());
  expect(screen.queryByLabelText('Tutar')).toBeNull();
  // 60,000 − 25,000: the unanswered payment did count.
  screen.getByLabelText('Kalan: ₺35.000,00');

  // The same amount again has to be booked as a second payment and not taken for a repeat of the
  // first, so the balance falls by 50,000 in all.
  await press('Tahsilat al');
  type('Tutar', '25000');
  await press('Kaydet');
  await screen.findByText(/Ödeme işlendi\.$/);
  expect(screen.queryByLabelText('Tutar')).toBeNull();
  expect(Number((await readAccount('Güneş Koleji')).balance)).toBe(before - 50_000);
});

test('an instalment is put off, and the plan cancelled', async () => {
  await startSignedIn();
  const id = await planOf('Toros Orman Ürünleri');
  open(`/${id}`);
  await screen.findByText('₺30.000,00 gecikmiş');
  // The first button belongs to the overdue instalment; moving its date to 2040 is what makes the
  // overdue amount disappear.
  fireEvent.press(screen.getAllByRole('button', { name: 'Ertele' })[0]);
  type('Yeni vade', '2040-05-01');
  await press('Kaydet');
  await screen.findByText('1. taksit · 01.05.2040');
  expect(screen.queryByText('₺30.000,00 gecikmiş')).toBeNull();

  await press('Ödeme yap');
  await press('Kasa / banka: Merkez Kasa');
  await press('Ticari Hesap');
  await press('Kapat');
  // The sheet was closed and is opened anew for another instalment, yet still shows the account
  // chosen before.
  await press('2. taksit öde');
  await press('Kasa / banka: Ticari Hesap');
  await press('Merkez Kasa');
  type('Tutar', '9000000');
  await screen.findByText(/eksiye düşer\.$/);
  type('Tutar', '30000');
  await press('Kapat');

  await press('Planı iptal et');
  type('İptal nedeni', 'Peşin ödendi');
  await press('İptal et');
  // Reads the plan again until the cancellation has arrived, as the press doesn't wait for it.
  await waitFor(async () => expect((await paymentPlans.get(id).fetch()).status).toBe('CANCELLED'));
  expect(screen.queryByRole('button', { name: 'Ödeme yap' })).toBeNull();
});

test('a supplier gets a plan of payments, of which a large one waits for an approval and isn’t sent twice', async () => {
  await startSignedIn();
  const { id } = await readAccount('Toros Orman Ürünleri');
  // A month after 31 January 2027 would be 31 February. With 28 days in that month, the three days
  // over lead to 3 March.
  jest.setSystemTime(new Date('2027-01-31T09:00:00+03:00'));
  open(`/new?accountId=${id}`);
  await screen.findByRole('button', { name: 'Plan türü: Ödeme planı (tedarikçi)' });
  // The next month lacks the day.
  expect(screen.getByLabelText('İlk taksit vadesi')).toHaveProp('value', '2027-03-03');
  type('Toplam tutar (TRY)', '300000');
  type('Taksit sayısı', '1');
  await press('Planı oluştur');
  await press('Ödeme yap');
  await press('Kaydet');
  await screen.findByText('₺300.000,00 ödeme onay bekliyor; onaylanınca yapılır.');
  expect(screen.queryByLabelText('Tutar')).toBeNull();
  // A held payment leaves the remaining amount as it was, but the buttons for paying are gone, so
  // it can't be sent again.
  screen.getByLabelText('Kalan: ₺300.000,00');
  expect(screen.queryByRole('button', { name: /öde$|Ödeme yap/ })).toBeNull();
});

test('what waits for an approval is known from here where the service doesn’t tell', async () => {
  await startSignedIn();
  const plan = await paymentPlans.get(await planOf('Toros Orman Ürünleri')).fetch();
  // Three instalments with 100 open on each and no awaitedPayment, so that what is held can come
  // only from noteHeld.
  const installments = plan.installments.slice(0, 3).map((one, index) => ({
    ...one,
    id: `${index + 1}`,
    remaining: '100.00',
    awaitedPayment: undefined,
  }));
  const { result } = renderHook(() => useOpenInstallments({ ...plan, installments }));
  const payment = { cashAccountId: '', transactionDate: todayIso(), amount: '130' };
  // The named instalment takes 100 of the 130, and the 30 left over goes to the earliest open one:
  // 100 − 30 = 70.
  act(() => result.current.noteHeld({ ...payment, installmentId: '2' }));
  expect(result.current.installments.map(({ open }) => open)).toEqual(['70.00', '0.00', '100.00']);
  // Without a named instalment the 130 is spread from the start: 70 closes the first, the second
  // has nothing open, and 60 leaves 40 on the third, which is then the one due.
  act(() => result.current.noteHeld(payment));
  expect(result.current.installments.map(({ open }) => open)).toEqual(['0.00', '0.00', '40.00']);
  expect(result.current.due?.id).toBe('3');
});

test('the list goes on past its hundredth plan', async () => {
  const { service } = await startSignedIn();
  const { id: currentAccountId } = await readAccount('Ada Mimarlık');
  // The plans are made one after another; with the three already there they add up to the 103
  // expected below.
  for (let count = 0; count < 100; count += 1) {
    await paymentPlans.create({
      currentAccountId,
      direction: 'RECEIVABLE',
      title: 'Sipariş',
      principalAmount: '10',
      frequency: 'MONTHLY',
      installments: [{ dueDate: todayIso(), amount: '10' }],
    });
  }
  open();
  fireEvent(await screen.findByText('103 kayıt'), 'endReached');
  await waitFor(() =>
    expect(service.requests.at(-1)?.path).toMatch(/^current-account-payment-plans.*page=2/),
  );
});
