/*
 * Drives the late interest and exchange difference screens through the app's own routes, as a
 * signed-in user. Each test signs in before it opens a screen, then presses and types by the
 * visible Turkish labels. What the screen says is checked against the number of draft sales
 * invoices, counted before and after. Besides the plain course, the tests cover refused input, a
 * record that changed meanwhile and an answer that got lost.
 */
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient, finance, invalidateQueries, type OpenInvoice, type PagedResult } from '@/data';
import { startSignedIn } from '@/data/testing';
import { turkishDay } from '@/lib';
import { press, type } from '@/ui/testing';
import { claims } from './claims-api';

/**
 * Renders the real route tree, so the screens are reached by their paths and not imported here.
 */
const open = (path: string) => renderRouter('./src/app', { initialUrl: path });

/**
 * Takes the total from the page's `meta` rather than counting its items, so the result isn't
 * capped by the page size.
 */
const countDrafts = async () => {
  const drafts = finance.trade.list({ kind: 'SALES_INVOICE', status: 'DRAFT' });
  return (await drafts.fetchPage(1)).meta.total;
};

test('late interest goes to the customers who stay ticked, and never without a VAT rate', async () => {
  await startSignedIn();
  const draftsBefore = await countDrafts();
  // The spy has no mock implementation, so the real call still goes through and is merely
  // recorded.
  const charge = jest.spyOn(claims, 'chargeInterest');
  open('/finance/late-interest');
  const spared = await screen.findByRole('checkbox', { name: /Gökkuşağı İnşaat/ });
  // Reads the number in brackets from the button's label. Without a match `count` is undefined,
  // the expected number becomes NaN, and no button is found later.
  const [, count] =
    /\((\d+)\)/.exec(screen.getByRole('button', { name: /^Vade farkı/ }).props.accessibilityLabel) ?? [];
  expect(spared).toBeChecked();
  await press(/Gökkuşağı İnşaat/, 'checkbox');
  // As after a phone call.
  invalidateQueries('finance:');
  // One customer was unticked, so a label with (5) must now read (4), and must still do so after
  // the queries were invalidated: reading the list again may not tick the customer anew.
  const button = new RegExp(`kes \\(${Number(count) - 1}\\)`);
  await press(/^KDV/);
  type('KDV oranı (%)', '');
  await press(button);
  await screen.findByText('KDV oranını girin.');
  type('KDV oranı (%)', '18,5');
  // One value lies above the upper bound of 50 and one below the lower bound of 0,01. Both must
  // show the message at once and disable the button.
  for (const rate of ['50,5', '0,005']) {
    type('Aylık faiz (%)', rate);
    screen.getByText('0,01 ile 50 arasında bir oran girin.');
    expect(screen.getByRole('button', { name: button })).toBeDisabled();
  }
  type('Aylık faiz (%)', '3');
  type('Muafiyet (gün)', '366');
  screen.getByText('En çok 365 gün girin.');
  type('Muafiyet (gün)', '0');

  await press(button);
  await screen.findByText(/^Başarılı: Taslak vade farkı faturası: SFT/);
  // A single call is expected: the press with the empty VAT rate never got this far. The typed
  // '18,5' arrives as the number 18.5.
  expect(charge.mock.calls.map(([{ taxRate }]) => taxRate)).toEqual([18.5]);
  expect(await countDrafts()).toBeGreaterThan(draftsBefore);
  // A second press has nobody to charge.
  await screen.findByRole('button', { name: /kes \(0\)/ });
  // The spared customer is still listed and still unticked, which is why the button counts 0.
  expect(screen.getByRole('checkbox', { name: /Gökkuşağı İnşaat/ })).not.toBeChecked();
});

test('a difference in the company’s favour becomes a draft, the others wait for the other side', async () => {
  await startSignedIn();
  const today = turkishDay(new Date());
  // The lira has lost much since the invoices, whichever way the rates go just now.
  for (const currency of ['USD', 'EUR'] as const)
    await apiClient.post('currency-rates', { currency, rateDate: today, buying: '90', selling: '90' });
  // Opened after both rates are stored, so the first reading of the list already reckons with 90.
  open('/finance/exchange-differences');
  await screen.findByLabelText('Başlangıç');
  type('Başlangıç', today);
  await press(/Bosfor Ofis Sistemleri/, 'checkbox');
  await press('Seçilenleri işle (1)');
  await screen.findByText(/Taslak kur farkı faturası: SFT\d+ \(Ilgın Kaplıca Oteli, ₺[\d.,]+\)\.$/);
  // Switches to the purchase side, where the same button leads to a message about the other
  // party's invoice instead of a draft.
  await press('Alış');
  await press('Seçilenleri işle (1)');
  await screen.findByText(/Aleyhinize farklar kaydedildi: Usta Hırdavat ₺[\d.,]+ size fatura kesecek\.$/);
  await screen.findByText('Kur farkı yok');
});

test('interest is charged as it was shown, and not what an invoice owes once it is paid', async () => {
  await startSignedIn();
  open('/finance/late-interest');
  // Keeps the props from before the payment; the last line needs the old label to prove that the
  // button no longer shows it.
  const button = (await screen.findByRole('button', { name: /^Vade farkı faturası kes/ })).props;
  const overdue = { query: { side: 'SALES', due: 'overdue' } };
  const { items } = await apiClient.get<PagedResult<OpenInvoice>>('invoice-tracking/open', overdue);
  const [invoice] = items;
  const [till] = (await finance.cash.summary().fetch()).accounts;
  // Pays the remaining amount of the first overdue invoice outside the screen, so the claim that
  // follows rests on outdated figures.
  await finance.cash.counterparty({
    type: 'COLLECTION',
    cashAccountId: till?.id ?? '',
    currentAccountId: invoice?.currentAccountId ?? '',
    tradeDocumentId: invoice?.id,
    amount: invoice?.remaining ?? '',
    transactionDate: turkishDay(new Date()),
  });
  const before = await countDrafts();
  await press(/^Vade farkı faturası kes/);
  await screen.findByText(/Bu kayıt bu arada değişti/);
  // The refused claim must not have made drafts for the other invoices either.
  expect(await countDrafts()).toBe(before);
  expect(screen.queryByRole('button', { name: button.accessibilityLabel })).toBeNull();
});

test('after a lost answer the customers are off the list, and the user learns why', async () => {
  const { service } = await startSignedIn();
  // The request is carried out and just its answer is lost, as the higher number of drafts at the
  // end confirms.
  service.fail({ outcome: 'drop-response', on: /^POST late-interest/ });
  const draftsBefore = await countDrafts();
  open('/finance/late-interest');
  await press(/^Vade farkı faturası kes/);
  await screen.findByText('Vade farkı yok');
  // The warning is visible on an empty list because `ClaimList` keeps its footer while the form
  // has an error or is locked.
  screen.getByText(/işlem yapılmış olabilir/);
  expect(await countDrafts()).toBeGreaterThan(draftsBefore);
});
