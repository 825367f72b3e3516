/*
 * Drives the pages for trade documents, their list and recurring plans through the routes in
 * ./src/app. A test signs in first, finds or creates its record through the data layer, then opens
 * the page and presses buttons by their Turkish labels. Outcomes are checked on the screen and,
 * where it matters, in what the service holds or was asked for.
 */
import { act } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { entryOf, finance, flushOutbox, getOutbox, Permission, retryOutboxOperation } from '@/data';
import { grant, setConnected, startSignedIn } from '@/data/testing';
import { offerFile } from '@/devices/share-sheet';
import type { TradeDocumentKind, TradeDocumentStatus } from '@/domain';
import { turkishDay } from '@/lib';
import { money } from '@/ui';
import { press, type } from '@/ui/testing';
import { recurringInvoices } from './recurring-api';
import { templates } from './templates-api';

jest.mock('@/devices/share-sheet', () => ({ offerFile: jest.fn() }));
// Returns the bare file name as the path, which is why offerFile is later expected to get just the
// name.
jest.mock('@/devices/files', () => ({ writeTemporaryFile: async (_: unknown, name: string) => name }));

/**
 * Waits for the heading of the lines, so that a test starts on a loaded document.
 */
const open = async (id: string) => {
  renderRouter('./src/app', { initialUrl: `/finance/trade/${id}` });
  await screen.findByText(/^Satırlar/);
};

/**
 * Looks at the first page only, and throws with the kind and status if no row fits, so that a gap
 * in the data isn't mistaken for a fault of the page.
 */
const newest = async (kind: TradeDocumentKind, status: TradeDocumentStatus) => {
  const { items } = await finance.trade.list({ kind, status }).fetchPage(1);
  // What the till sells is paid at once.
  const document = items.find(({ currentAccountName }) => currentAccountName !== 'Perakende Müşteri');
  if (!document) throw new Error(`There is no ${kind} that is ${status}.`);
  return document;
};

test('a collected invoice says so on return, and is not collected twice', async () => {
  await startSignedIn();
  const { id, grandTotal } = await newest('SALES_INVOICE', 'POSTED');
  const { currentAccountId } = await finance.trade.detail(id).fetch();
  // Asks with fresh on each call, since an earlier cached answer would hide the change under test.
  const balance = async () =>
    Number((await finance.account(currentAccountId).fetch({ fresh: true })).balance);
  const before = await balance();
  await open(id);
  await press('Tahsilat al');
  await press(/^Paranın girdiği hesap/);
  await press(/^Merkez Kasa/);
  // Enters ten lira more than is due, with a decimal comma: 1141.25 becomes 1151,25.
  type('Tutar', `${Number(grandTotal) + 10}`.replace('.', ','));
  await press('Tahsilat kaydet');
  await screen.findByText(`Faturanın kalanı ${money(grandTotal)}. Fazla olan ₺10,00 cari hesaba yazılır.`);
  // The first press only brings up the notice about the excess; the balance moves after the second
  // one.
  expect(await balance()).toBe(before);
  await press('Kaydet');
  await screen.findByLabelText('Kalan: ₺0,00');
  // The whole sum with the extra ten comes off the balance. Two digits of precision tolerate the
  // rounding of floating-point subtraction.
  expect(await balance()).toBeCloseTo(before - Number(grandTotal) - 10, 2);
  expect(screen.queryByText('Tahsilat al')).toBeNull();
  expect(screen.queryByText('Ödeme linki gönder')).toBeNull();
});

test('what was collected without a connection counts until it is sent, unless it is refused', async () => {
  const { service } = await startSignedIn();
  const { id, grandTotal } = await newest('SALES_INVOICE', 'POSTED');
  await open(id);
  await press('Tahsilat al');
  await press(/^Paranın girdiği hesap/);
  await press(/^Merkez Kasa/);
  // Cut only after the cash account was chosen, so that saving is the one step that happens
  // offline.
  act(() => setConnected(false));
  await press('Tahsilat kaydet');
  await screen.findByLabelText(`Gönderilmeyi bekleyen: ${money(grandTotal, 'TRY')}`);
  // The waiting payment equals the whole remainder, so SettleButtons comes to zero and shows
  // nothing.
  expect(screen.queryByText('Tahsilat al')).toBeNull();

  // Makes the service refuse the queued payment. It then no longer counts as waiting, and the
  // button to collect must return.
  service.fail({ outcome: 422, on: /counterparty/ });
  act(() => setConnected(true));
  await act(async () => void (await flushOutbox()));
  await screen.findByText('Tahsilat al');
  expect(screen.queryByText(/^Gönderilmeyi/)).toBeNull();

  // The refused entry is still in the outbox and is sent again by its own id, which hides the
  // document's id inside the loop. This time it goes through and nothing remains.
  for (const { id } of getOutbox()) await act(async () => void (await retryOutboxOperation(id)));
  await screen.findByLabelText('Kalan: ₺0,00');
  expect(screen.queryByText(/^Gönderilmeyi/)).toBeNull();
});

test('a template keeps prices in the currency of the document', async () => {
  await startSignedIn();
  const [account] = (await finance.accounts('Ada Mimarlık').fetch()).items;
  const { id } = await finance.trade.create({
    kind: 'SALES_INVOICE',
    currentAccountId: account?.id ?? '',
    documentDate: turkishDay(new Date()),
    lines: [
      {
        description: 'İthal menteşe',
        quantity: '3',
        unitPrice: '10',
        priceCurrency: 'USD',
        priceRate: '41.5',
        discountAmount: '15',
      },
    ],
  });
  await open(id);
  screen.getByText('3 × $10,00 · ₺15,00 isk. · KDV %0');
  await press('Diğer işlemler');
  await press('Şablon olarak kaydet');
  await screen.findByText(/Şablon kaydedildi/);
  const stored = await templates.forLines('SALES_INVOICE').fetch();
  // 10 dollars at 41.5 make 415 lira. The rate itself isn't stored, so the price has to be
  // converted beforehand.
  expect(stored.find(({ name }) => name.startsWith('Ada'))?.lines).toMatchObject([{ unitPrice: '415' }]);
});

// Goes from the preselected default to the classic layout, shares, then switches back and shares
// again, which gives one request of each form.
test('the PDF has the layout that is the default for the document, or the classic one where that is chosen', async () => {
  const { service } = await startSignedIn();
  const { id, documentNumber } = await newest('SALES_QUOTE', 'SENT');
  await open(id);
  await press('Diğer işlemler');
  // The suffix comes from toOption, and its presence in the field shows that the default was taken
  // without a choice.
  await press('Yazdırma şablonu: Proforma (varsayılan)');
  await press('Klasik düzen');
  await press('PDF paylaş');
  await press('Diğer işlemler');
  await press('Yazdırma şablonu: Klasik düzen');
  await press('Proforma (varsayılan)');
  await press('PDF paylaş');
  expect(offerFile).toHaveBeenCalledWith(`${documentNumber}.pdf`, 'application/pdf');
  // Compares the whole list in order: exactly two requests, the classic one without a templateId.
  expect(service.requests.map(({ path }) => path).filter((path) => path.includes('/pdf'))).toEqual([
    `trade-documents/${id}/pdf`,
    expect.stringMatching(/pdf\?templateId=.+/),
  ]);
});

const all = [Permission.SALES_VIEW, Permission.SALES_MANAGE, Permission.SALES_POST, Permission.CASH_TRANSACT];
/**
 * Buttons left out of the comparison. The anchors make the pattern cover a whole name, so a step
 * that merely contains one of these words still counts.
 */
const ALWAYS = /^(PDF paylaş|Yazdırma şablonu.*|Diğer işlemler|Kapat|Geri)$/;
/**
 * Without the rights to post and to handle cash, a posted invoice loses the payment link, the
 * cancelling and the collecting.
 */
const clerk = [Permission.SALES_VIEW, Permission.SALES_MANAGE];

// The steps are one string in the order of the screen, so a button that moves fails the test just
// as a missing one does. Only kind and status go into the title.
test.each<[TradeDocumentKind, TradeDocumentStatus, permissions: string[], steps: string]>([
  [
    'SALES_QUOTE',
    'SENT',
    all,
    'Durum: Reddedildi, Sipariş oluştur, Satış irsaliyesi oluştur, Satış faturası oluştur, Kopyala, Şablon olarak kaydet, İptal et, Durum: Kabul edildi',
  ],
  [
    'SALES_INVOICE',
    'DRAFT',
    all,
    'Düzenle, Kopyala, Kargoya ver, Şablon olarak kaydet, Taslağı sil, İptal et, Kesinleştir',
  ],
  [
    'SALES_INVOICE',
    'POSTED',
    all,
    'Ödeme linki gönder, Kopyala, Kargoya ver, Satış iadesi oluştur, Şablon olarak kaydet, İptal et, e-Belge oluştur, Tahsilat al',
  ],
  [
    'SALES_INVOICE',
    'POSTED',
    clerk,
    'Kopyala, Kargoya ver, Satış iadesi oluştur, Şablon olarak kaydet, e-Belge oluştur',
  ],
  ['PURCHASE_INVOICE', 'POSTED', [Permission.PURCHASE_VIEW, Permission.CASH_TRANSACT], 'Ödeme yap'],
])('%s, %s: what can be done next by whom', async (kind, status, permissions, steps) => {
  await startSignedIn();
  // Granted before the page opens, so that it renders with these rights from the start.
  grant(permissions);
  await open((await newest(kind, status)).id);
  // Some combinations show no such menu, and pressing it blindly would fail there.
  if (screen.queryByText('Diğer işlemler')) await press('Diğer işlemler');
  const names = screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel);
  expect(names.filter((name) => !ALWAYS.test(name)).join(', ')).toBe(steps);
});

test('the list shows the documents that it was opened for, and that of the other side starts anew', async () => {
  await startSignedIn();
  renderRouter('./src/app', {
    initialUrl: '/finance/trade?side=SALES&kind=SALES_QUOTE&status=SENT',
  });
  await screen.findAllByLabelText('Durum: Gönderildi');
  expect(screen.queryByLabelText('Durum: Reddedildi')).toBeNull();
  await press('Gönderildi filtresini kaldır');
  await screen.findAllByLabelText('Durum: Reddedildi');
  // Changes the side and drops the status but doesn't touch the kind. The page must still end up
  // with purchase invoices instead of searching for sales quotes among purchases.
  await act(async () => router.setParams({ side: 'PURCHASE', status: undefined }));
  await screen.findByText('Yeni alış faturası');
  await screen.findAllByText(/^AFT/);
});

test('a pause leaves the date to which the plan has moved on', async () => {
  await startSignedIn();
  const plan = (await recurringInvoices.list().fetch()).find(({ isActive }) => isActive);
  if (!plan) throw new Error('There is no active plan.');
  renderRouter('./src/app', { initialUrl: '/finance/recurring' });
  await screen.findByText(plan.name);
  // Moves the plan on through the data layer after the page was drawn with the earlier date.
  // Pausing from that page must not write the old date back.
  await recurringInvoices.run(plan.id);
  const { nextRunDate } = await entryOf(recurringInvoices.list(), plan.id).fetch({ fresh: true });
  // Comparing strings gives the right order as long as dates are written with the year first.
  expect(nextRunDate > plan.nextRunDate).toBe(true);

  await press(`${plan.name} duraklat`);
  await screen.findByRole('button', { name: `${plan.name} devam ettir` });
  expect(screen.getByRole('button', { name: `${plan.name} şimdi oluştur` })).toBeDisabled();
  expect(await entryOf(recurringInvoices.list(), plan.id).fetch({ fresh: true })).toMatchObject({
    isActive: false,
    nextRunDate,
  });
});
