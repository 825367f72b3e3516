/*
 * Tests the accounting screens against a test service, by pressing and typing as a user would and
 * then reading the result from the screen or through accountingApi. The longer tests follow an
 * entry from draft to posted and cancelled, also when an answer is lost or a colleague steps in
 * between. Others cover the ledger and the chart of accounts, and the last ones check rounding,
 * signed balances and months without a screen. Calls to accountingApi within a test play the part
 * of another user or prepare records.
 */
import { router } from 'expo-router';
import { act, fireEvent, renderRouter, screen } from 'expo-router/testing-library';
import { startSignedIn } from '@/data/testing';
import { todayIso } from '@/ui';
import { press, type } from '@/ui/testing';
import { nameOf } from '@/ui/walk';
import { accountingApi, type JournalLine } from './accounting-api';
import { signedBalance } from './accounts';
import { entryTotals, linesFromEntry, newEntryLine, toLineRequest } from './entry-lines';
import { previousMonth } from './months';

const open = (path: string) => renderRouter('./src/app', { initialUrl: `/accounting/${path}` });

/**
 * Reads the accounts afresh at each call, as the sums are compared before and after a posting. The
 * function it returns looks up one account by its code in that one reading.
 */
const postedSums = async () => {
  const accounts = await accountingApi.accounts().fetch({ fresh: true });
  return (code: string) => accounts.find((account) => account.code === code);
};

/** Of the fields with one name, those of the entry itself come before those of its lines. */
const typeAt = (label: string, place: number, text: string) =>
  fireEvent.changeText(screen.getAllByLabelText(label)[place] ?? screen.root, text);

/**
 * The position counts from 1, as the lines are numbered on the screen, while the place in typeAt
 * counts from 0.
 */
async function chooseAccount(position: number, search: string, account: RegExp) {
  await press(new RegExp(`^${position}\\. satır hesap`));
  type(/içinde ara$/, search);
  await press(account);
}

// The amounts are chosen to differ by one kuruş at first, the smallest difference that must still
// stop a save.
test('an entry is drawn up until it balances, saved once, and posted as it is stored', async () => {
  const { service } = await startSignedIn({ email: 'muhasebe@ornek.test' });
  open('entries/new');
  await press('Kaydet');
  await screen.findAllByText(/Fiş açıklaması girin\./);
  screen.getByText('En az iki satır girin.');

  typeAt('Açıklama', 0, 'Kırtasiye gideri');
  await chooseAccount(1, '770', /^770 /);
  typeAt('Borç', 0, '1.250,50');
  await chooseAccount(2, '329', /^329 /);
  // This debit has to give way when the credit is typed into the same line. Otherwise the total
  // below would be 1.255,50 and not 1.250,50.
  type('Borç', '5');
  type('Alacak', '1.250,49');
  screen.getByLabelText('Toplam borç: ₺1.250,50');
  screen.getByLabelText('Fark: ₺0,01');
  await press('Kaydet');
  await screen.findAllByText(/Borç ve alacak eşit değil \(fark ₺0,01\)\./);
  type('Alacak', '1.250,50');
  screen.getByLabelText('Fark: Dengede');
  // The first save loses its answer, so the user presses again. The list must then hold exactly
  // one entry, since toMatchObject also compares the length of an array.
  service.fail({ outcome: 'drop-response', on: /^POST accounting\/entries/ });
  await press('Kaydet');
  await press('Kaydet');
  await screen.findByText(/Fiş kaydedildi\./);
  const { items } = await accountingApi.entries({ search: 'Kırtasiye' }).fetchPage(1, { fresh: true });
  expect(items).toMatchObject([{ status: 'DRAFT', totalDebit: '1250.50' }]);

  // A second change after a save is guarded, and left out of what is posted.
  typeAt('Açıklama', 0, 'Kırtasiye ve kargo gideri');
  await press(/^1\. 770/);
  typeAt('Borç', 0, '1.300,5');
  await press(/^2\. 329/);
  typeAt('Alacak', 0, '1.300,5');
  service.fail({ outcome: 'drop-response', on: /^PUT accounting\/entries/ });
  await press('Kaydet');
  await press('Kaydet');
  await screen.findByText(/Fiş kaydedildi\./);
  typeAt('Açıklama', 0, 'Yarım kalan açıklama');
  // Read before the posting, because the account may already carry sums. Posting must add 1300.5,
  // the amount last saved, and cancelling must bring the sum back to this figure.
  const before = Number((await postedSums())('770')?.debit);
  // The first press asks, and the second one, after the warning about unsaved changes, posts.
  await press('Kesinleştir');
  screen.getByText(/Kaydedilmemiş değişiklikler fişe girmez\.$/);
  await press('Kesinleştir');
  await screen.findByText(/^Madde no \d+$/);
  screen.getByLabelText('Açıklama: Kırtasiye ve kargo gideri');
  expect(Number((await postedSums())('770')?.debit)).toBe(before + 1300.5);

  await press('Fişi iptal et');
  type(/^İptal nedeni/, 'Çift kayıt');
  await press('İptal et');
  await screen.findByText(/İptal nedeni: Çift kayıt/);
  expect(Number((await postedSums())('770')?.debit)).toBe(before);
});

// Covers two collisions. In the first, the draft changes while the user is being asked about
// posting; in the second, it is posted while the user is still editing.
test('a draft that a colleague has changed is seen before it is posted, and no later edit is lost silently', async () => {
  await startSignedIn({ email: 'muhasebe@ornek.test' });
  const { items } = await accountingApi.entries({ status: 'DRAFT' }).fetchPage(1);
  const id = String(items[0]?.id);
  open(`entries/${id}`);
  await press('Kesinleştir');
  const { type: kind, entryDate, lines } = await accountingApi.entry(id).fetch();
  // The colleague sends the same lines back, so the description is all that differs.
  const request = { type: kind, entryDate, lines: linesFromEntry(lines).map(toLineRequest) };
  await accountingApi.updateEntry(id, { ...request, description: 'İki yıllık lisans' });
  await press('Kesinleştir');
  await screen.findByText(/Bu kayıt bu arada değişti/);
  await screen.findByDisplayValue('İki yıllık lisans');

  typeAt('Açıklama', 0, 'Üç yıllık lisans');
  // Posts the entry behind the open form. The save is then refused, as a posted entry cannot be
  // edited, and the user's text survives by becoming a new entry.
  await accountingApi.postEntry(id);
  await press('Kaydet');
  await screen.findAllByText(/Yalnızca elle girilen taslak fişler düzenlenebilir\./);
  await press('Yeni kayıt yap');
  await press('Kaydet');
  await screen.findByText(/Fiş kaydedildi\./);
  await screen.findByDisplayValue('Üç yıllık lisans');
  const entries = await accountingApi.entries({}).fetchPage(1);
  const named = entries.items.filter(({ description }) => /yıllık lisans/.test(description));
  // The plain sort goes by character code, which puts "Ü" before "İ"; it is not the order of the
  // Turkish alphabet.
  expect(named.map(({ description, status }) => `${description} ${status}`).sort()).toEqual([
    'Üç yıllık lisans DRAFT',
    'İki yıllık lisans POSTED',
  ]);
  // The new one has the documents of the lines as well.
  const copy = named.find(({ status }) => status === 'DRAFT');
  // The key is dropped before comparing, since it is not one of the fields of a stored journal
  // line.
  const linesOf = (entry: { lines: readonly JournalLine[] }) =>
    linesFromEntry(entry.lines).map(({ key: _, ...line }) => line);
  expect(linesOf(await accountingApi.entry(copy?.id ?? '').fetch())).toEqual(linesOf({ lines }));
  expect(lines[0]).toMatchObject({ documentType: 'invoice', documentNumber: 'YZL2026000418' });
});

// Uses a new account, so that its opening balance is 0 and the two entries alone make up its
// ledger.
test('a ledger shows on which side each entry leaves the account', async () => {
  await startSignedIn({ email: 'muhasebe@ornek.test' });
  const till = await accountingApi.createAccount({ code: '100.99', name: 'Fuar kasası' });
  const cost = (await postedSums())('770')?.id ?? '';
  for (const [debit, credit] of [
    ['150.50', '0'],
    ['0', '200'],
  ] as const) {
    // The second line swaps debit and credit, which keeps the entry balanced whichever side the
    // till is on.
    const { id } = await accountingApi.createEntry({
      type: 'GENERAL',
      entryDate: todayIso(),
      description: 'Fuar',
      lines: [
        { ledgerAccountId: till.id, description: '', debit, credit },
        { ledgerAccountId: cost, description: '', debit: credit, credit: debit },
      ],
    });
    await accountingApi.postEntry(id);
  }
  open(`ledger?account=${till.id}`);
  const lines = await screen.findAllByRole('link');
  // The balance runs from line to line: 150.50 in debit, then 150.50 - 200 = -49.50, shown as
  // 49,50 on the credit side.
  expect(lines.map(nameOf)).toEqual([
    expect.stringMatching(/Borç +₺150,50 .*₺150,50 B/),
    expect.stringMatching(/Alacak +₺200,00 .*₺49,50 A/),
  ]);
  screen.getByLabelText('Devreden bakiye: 0,00');
  screen.getByLabelText('Kapanış bakiyesi: ₺49,50 A');
  // This account lies below another and has none below itself, so it is its sums of 150.50 and 200
  // that keep the delete button away.
  act(() => router.replace('/accounting/accounts'));
  await press(/^100\.99 Fuar kasası/);
  expect(screen.queryByRole('button', { name: 'Sil' })).toBeNull();
});

test('accounts are found by Turkish rules, opened below others, and deleted while nothing stands on them', async () => {
  await startSignedIn({ email: 'muhasebe@ornek.test' });
  open('accounts');
  await screen.findByText('100 Kasa');
  // Plain lower-casing turns "İ" into an "i" with a combining dot, which would not match
  // "iştirak"; the search needs the Turkish rules.
  type('Ara', 'İŞTİRAK');
  screen.getByText('242 İştirakler');
  expect(screen.queryByText('100 Kasa')).toBeNull();
  await press('Yalnız hareketli hesaplar', 'switch');
  screen.getByText('Eşleşen hesap yok');
  await press('Yalnız hareketli hesaplar', 'switch');

  await press('Alt hesap aç');
  // The hint reports the missing parent, yet the save is still possible, and it is the service
  // that refuses it. The name typed here stays in the form for the second try.
  type(/^Hesap kodu/, '998.0i');
  screen.getByText('Üst hesap (998) planda yok.');
  type(/^Hesap adı/, 'Eğitim iştiraki');
  await press('Kaydet');
  await screen.findByText(/998 hesabı hesap planında yok\./);
  // Codes are put in capitals by the plain rules, so "ii" becomes "II" and not "İİ".
  type(/^Hesap kodu/, '242.ii');
  screen.getByText('Üst hesap: 242 İştirakler');
  await press('Kaydet');
  await press(/^242\.II Eğitim iştiraki/);
  await press('Sil');
  await press('Sil');
  await screen.findByText(/242\.II Eğitim iştiraki silindi\./);
  // Nothing lies below 242 any more, but as a main account it still cannot be deleted.
  await press(/^242 İştirakler/);
  expect(screen.queryByRole('button', { name: 'Sil' })).toBeNull();
});

// 2.675 has no exact binary form and is stored slightly below itself, so rounding the bare number
// would give 2.67. The request and the total must both arrive at 2.68, or an entry could balance
// on the screen and not in what is sent.
test('parts of a kuruş are rounded once, for the totals as for what is sent', () => {
  const line = { ...newEntryLine(), debit: '2.675' };
  expect(toLineRequest(line).debit).toBe('2.68');
  expect(entryTotals([line]).debit).toBe(2.68);
});

// In the first row a difference of -0.004 rounds to nothing and must show the dash, without a
// side. The other rows give -12.5 and 150.5, one for each side.
test.each([
  [100, 100.004, '—'],
  ['0', '12.5', '₺12,50 A'],
  ['250.5', '100', '₺150,50 B'],
])('a debit of %s and a credit of %s leave %s', (debit, credit, balance) => {
  expect(signedBalance(debit, credit)).toBe(balance);
});

// Starts from the 31st on purpose: moving a date back from 31 March by one month gives 31
// February, which runs over into March again. The month comes without a leading zero.
test('the month before January is the December of another year', () => {
  expect(previousMonth('2025-01-31')).toEqual({ year: '2024', month: '12' });
  expect(previousMonth('2025-03-31')).toEqual({ year: '2025', month: '2' });
});
