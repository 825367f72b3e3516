/*
 * Follows cash entries through the app, from the form to the balance of the account. The tests
 * sign in first and look up accounts and parties, because their ids go into the address that is
 * opened. Balance checks compare with a reading taken before the action, so that an entry booked
 * twice or in the wrong account shows up.
 */
import { act, fireEvent } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient, finance, flushOutbox, getOutbox } from '@/data';
import { setConnected, startSignedIn } from '@/data/testing';
import { turkishDay } from '@/lib';

/**
 * Presses the first match, as several entries on a screen can have a button of the same name. The
 * async act lets the updates that follow the press finish.
 */
const press = async (name: string | RegExp) => {
  const [control] = await screen.findAllByRole('button', { name });
  await act(async () => fireEvent.press(control));
};

const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

const tills = async () => {
  // Goes by position: the first, second and fifth accounts, with two skipped. A changed order in
  // the test data would hand out the wrong ones.
  const [main, shop, , , euro] = (await finance.cash.summary().fetch()).accounts;
  if (!main || !shop || !euro) throw new Error('The company has fewer accounts than this test needs.');
  return { main, shop, euro };
};

/**
 * Counts on the first page starting with the newest entry.
 */
const latestOf = async ({ id }: { id: string }) =>
  (await finance.cash.transactions(id).fetchPage(1)).items[0];

/**
 * Takes the first hit of the search, so the text has to be distinct enough.
 */
const account = async (search: string) => {
  const [found] = (await finance.accounts(search).fetch()).items;
  if (!found) throw new Error(`There is no "${search}".`);
  return found;
};

test('an entry shows in its account at once, and goes again once it is reversed', async () => {
  await startSignedIn();
  const { main } = await tills();
  renderRouter('./src/app', { initialUrl: `/finance/cash/${main.id}` });
  await press('Ödeme / Gider');
  await screen.findByText('Paranın çıktığı hesap *');
  type('Açıklama', 'Raf boyası');
  // The first ends in the letter o instead of a zero; the second has three decimals, finer than a
  // kuruş.
  for (const refused of ['1.250,5o', '12,555']) {
    type('Tutar (KDV dahil)', refused);
    await press('Gider kaydet');
    await screen.findByText('Geçerli bir tutar girin.');
  }

  type('Tutar (KDV dahil)', '12,5');
  // At 20%, 12.50 / 1.20 gives 10.42 without tax, which leaves 2.08 as the tax.
  screen.getByText('KDV ₺2,08 · KDV hariç ₺10,42');
  await press('Gider kaydet');
  await screen.findByText('−₺12,50');
  expect(await latestOf(main)).toMatchObject({
    amount: '12.5',
    taxAmount: '2.08',
    description: 'Raf boyası',
  });

  await press(/diğer işlemler$/);
  await press('Ters kayıt');
  type('Neden', 'Yanlış kasa');
  await press('Ters kayıt yap');
  // The reversal is an entry of its own with the opposite sign.
  await screen.findByText('+₺12,50');
  screen.getByText('Ters kayıt yapıldı');
  // Minus 12.50 and plus 12.50 cancel out, so the balance must be the very same text as before.
  expect((await tills()).main.balance).toBe(main.balance);
});

test('a way to an entry shows that one first, and an opening balance that was taken back is entered anew', async () => {
  await startSignedIn();
  const { main } = await tills();
  const [opening] = (await finance.cash.transactions(main.id, { search: 'Açılış' }).fetchPage(1)).items;
  // The document number in the address picks the entry to be shown.
  renderRouter('./src/app', { initialUrl: `/finance/cash/${main.id}?entry=${opening?.documentNumber}` });
  await screen.findByText('+₺42.500,00');
  // With just the one entry listed there is nothing more to load.
  expect(screen.queryByRole('button', { name: 'Daha fazla' })).toBeNull();
  await press(/diğer işlemler$/);
  await press('Ters kayıt');
  // Taking back 42,500 would put the till below zero. The message warns of it but does not stop
  // the reversal.
  await screen.findByText(/Merkez Kasa bakiyesi .* eksiye düşer\./);
  type('Neden', 'Yanlış tutar');
  await press('Ters kayıt yap');

  await press(/Açılış bakiyesini yeniden gir$/);
  type('Tutar', '40.000');
  await press('Kaydet');
  await screen.findByText(/Açılış bakiyesi kaydedildi/);
  // 40,000 in place of 42,500 leaves the till 2,500 lower.
  expect(Number((await tills()).main.balance)).toBeCloseTo(Number(main.balance) - 2500, 2);
  // Once the balance is entered again, the offer to do so must be gone.
  expect(screen.queryByRole('button', { name: /yeniden gir$/ })).toBeNull();
  await press('Tüm hareketler');
  await screen.findByText('+₺40.000,00');
});

test('what the form no longer offers is not sent', async () => {
  await startSignedIn();
  const { main, shop } = await tills();
  // Neither id belongs to something the form offers, so both have to be dropped rather than sent
  // along.
  renderRouter('./src/app', { initialUrl: '/finance/cash/new?cashAccountId=closed&projectId=finished' });
  await press(/^Kategori: /);
  await press('Kira');
  // Kira was picked for an expense; changing to income has to clear it.
  await press('Gelir');
  await screen.findByText('Kategorisiz');
  type('Tutar (KDV dahil)', '100');
  type('Açıklama', 'Hurda satışı');
  await press('Gelir kaydet');
  await screen.findByText('Hesap seçin.');

  await press('Virman');
  await press(/^Çıkış hesabı: /);
  await press(/^Merkez Kasa/);
  await press(/^Giriş hesabı: /);
  // The money leaves a lira till, so the euro account is not offered as its destination.
  expect(screen.queryByText(/^Avro Hesabı/)).toBeNull();
  await press(/^Mağaza Kasası/);
  // Makes the destination till the source as well. A transfer cannot have one till on both sides,
  // so the destination is cleared and asked for again.
  await press(/^Çıkış hesabı: /);
  await press(/^Mağaza Kasası/);
  await press('Virman kaydet');
  await screen.findByText('Giriş hesabını seçin.');

  // The amount and description typed earlier are still there, and the shop till chosen for the
  // transfer now receives the income.
  await press('Gelir');
  await press('Gelir kaydet');
  const income = await latestOf(shop);
  expect(income).toMatchObject({ type: 'INCOME', description: 'Hurda satışı' });
  expect(income).not.toHaveProperty('categoryId');
  expect(income).not.toHaveProperty('projectId');
  // Neither the refused transfer nor the income may have touched the main till.
  expect((await tills()).main.balance).toBe(main.balance);
});

test('offline, only what the service will take is kept, and it arrives once', async () => {
  await startSignedIn();
  const { main, euro } = await tills();
  const { id, name } = await account('Nordheim');
  const before = Number(euro.balance);
  renderRouter('./src/app', { initialUrl: '/notifications' });
  const query = `type=COLLECTION&currentAccountId=${id}&currentAccountName=${name}&cashAccountId=${main.id}`;
  act(() => router.push(`/finance/cash/new?${query}`));
  await screen.findByText('Tahsilat yapılan cari *');
  // The till is in lira.
  await screen.findByText('Hesap seçin');

  act(() => setConnected(false));
  // JavaScript would read 1e3 as 1000, yet it is no amount a user may enter; 31 February does not
  // exist.
  type('Tutar (EUR)', '1e3');
  type('Tarih (YYYY-AA-GG)', '2026-02-31');
  await press('Tahsilat kaydet');
  await screen.findByText('Geçerli bir tutar girin.');
  screen.getByText('Tarihi YYYY-AA-GG biçiminde girin.');
  screen.getByText('Cari EUR cinsinden; EUR hesabı seçin.');
  type('Tutar (EUR)', '250,25');
  type('Tarih (YYYY-AA-GG)', turkishDay(new Date()));
  await press(/^Paranın girdiği hesap: /);
  await press(/^Avro Hesabı/);
  // The refused attempt must have left nothing waiting.
  expect(getOutbox()).toHaveLength(0);
  await press('Tahsilat kaydet');
  expect(getOutbox()).toMatchObject([{ label: `Tahsilat · ${name} · €250,25` }]);

  act(() => setConnected(true));
  // The inner void keeps the result of the flush from being returned to act.
  await act(async () => void (await flushOutbox()));
  expect(getOutbox()).toHaveLength(0);
  // Arriving twice would raise the balance by 500.50 instead of 250.25.
  expect(Number((await tills()).euro.balance)).toBeCloseTo(before + 250.25, 6);
});

test('a payment that has to be approved first is passed on, and its form is left', async () => {
  const { companies } = await startSignedIn();
  const { id = '', name = '' } = await account('Usta Hırdavat');
  const bank = (await finance.cash.summary().fetch()).accounts.find(({ name }) => name === 'Ticari Hesap');
  // Makes the bank account this company's default, so that the form opens with it chosen, as
  // checked further down.
  const workDefaults = { [companies[0]?.companyId ?? '']: { cashAccountId: bank?.id } };
  await apiClient.patch('settings/preferences', { workDefaults }, { skipTenantHeaders: true });
  renderRouter('./src/app', { initialUrl: '/finance/cash' });
  await screen.findByText('Yeni kayıt');
  const params = { type: 'PAYMENT', currentAccountId: id, currentAccountName: name, amount: '300000' };
  act(() => router.push({ pathname: '/finance/cash/new', params }));
  await screen.findByRole('button', { name: /^Paranın çıktığı hesap: Ticari Hesap/ });
  await press('Ödeme kaydet');
  // Being held for approval is reported as a success, so that the user does not enter the payment
  // again.
  await screen.findByText(/^Başarılı: Bu işlem onay gerektiriyor/);
  await screen.findByText('Yeni kayıt');
  // Compares the whole account, balance included: nothing has been paid out yet.
  expect((await finance.cash.summary().fetch({ fresh: true })).accounts).toContainEqual(bank);
});

test('a collection opened from an invoice settles it, until it is taken back', async () => {
  await startSignedIn();
  const [invoice] = (
    await apiClient.get<{ items: { id: string }[] }>('trade-documents', {
      query: { kind: 'SALES_INVOICE', status: 'POSTED', search: 'Defne Konutları' },
    })
  ).items;
  const document = await finance.trade.detail(invoice?.id ?? '').fetch();
  const { main } = await tills();
  // The form is opened with the invoice's full total as the amount.
  const params = {
    type: 'COLLECTION',
    cashAccountId: main.id,
    currentAccountId: document.currentAccountId,
    currentAccountName: document.currentAccountName,
    tradeDocumentId: document.id,
    documentNumber: document.documentNumber,
    amount: document.grandTotal,
  };
  renderRouter('./src/app', { initialUrl: `/finance/cash/new?${new URLSearchParams(params)}` });
  await screen.findByText(`Bilgi: ${document.documentNumber} faturasına bağlı tahsilat.`);
  // An entry tied to an invoice cannot be turned into a transfer.
  expect(screen.queryByText('Virman')).toBeNull();
  const choose = async (name: string) => {
    await press(/^Tahsilat yapılan cari: /);
    type('Cari ara', name);
    await press(new RegExp(`^${name}`));
  };
  // Another party is chosen first, to see that the invoice is not settled by somebody it does not
  // belong to.
  await choose('Ege Yapı Market');
  await press('Tahsilat kaydet');
  await screen.findByText(`${document.documentNumber} bu cariye ait değil.`);
  await choose(document.currentAccountName);
  // Books 100 for the same invoice behind the open form, so that what the form knows of it is out
  // of date.
  await apiClient.post('cash-transactions/counterparty', {
    type: 'COLLECTION',
    cashAccountId: main.id,
    currentAccountId: document.currentAccountId,
    tradeDocumentId: document.id,
    amount: '100',
    transactionDate: turkishDay(new Date()),
  });
  await press('Tahsilat kaydet');
  await screen.findByText(/Bu kayıt bu arada değişti/);
  // The first press was refused because of the change. This one books what is still open: the
  // total less the amount paid earlier and the 100.
  await press('Tahsilat kaydet');
  const paid = async () => (await finance.trade.detail(document.id).fetch()).paidAmount;
  expect(await paid()).toBe(document.grandTotal);

  act(() => router.push(`/finance/cash/${main.id}`));
  await press(/diğer işlemler$/);
  await press('Ters kayıt');
  type('Neden', 'Mükerrer');
  await press('Ters kayıt yap');
  await screen.findByText('Ters kayıt yapıldı');
  expect(await latestOf(main)).toMatchObject({ type: 'REVERSAL', tradeDocument: { id: document.id } });
  // Only the form's collection is taken back; the 100 stays paid. toFixed gives the two decimals
  // of the service's text.
  expect(await paid()).toBe((Number(document.paidAmount) + 100).toFixed(2));
});
