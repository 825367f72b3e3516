/*
 * Walks through the confirmation sheets of trade documents in the running app: posting with
 * payment, partial conversion, returns, approvals and cancelling. Each test opens a document that
 * the test service holds or creates one, acts on the screen, and mostly checks the outcome by
 * fetching the document again. Lost answers and failures are injected to show that a repeat
 * neither books twice nor loses what was typed.
 */
import { act, fireEvent } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient, finance, invalidateQueries } from '@/data';
import { pauseResponses, startSignedIn } from '@/data/testing';
import type { TradeDocumentKind, TradeDocumentStatus } from '@/domain';
import { turkishDay } from '@/lib';
import { press, type } from '@/ui/testing';

/**
 * Takes the first match for the kind, status and search, and waits for the lines heading so that
 * the screen has loaded before a test acts. The returned document is the state before any step.
 */
const open = async (kind: TradeDocumentKind, status: TradeDocumentStatus, search = '') => {
  const [row] = (await finance.trade.list({ kind, status, search }).fetchPage(1)).items;
  const document = await finance.trade.detail(row?.id ?? '').fetch();
  renderRouter('./src/app', { initialUrl: `/finance/trade/${document.id}` });
  await screen.findByText(/^Satırlar/);
  return document;
};

/**
 * Fills the fields that share a label from top to bottom, one text each; fields beyond the given
 * texts stay as they are.
 */
const enter = (label: string, ...texts: string[]) => {
  const fields = screen.getAllByLabelText(label);
  for (const [index, text] of texts.entries()) fireEvent.changeText(fields[index] ?? screen.root, text);
};

test('an invoice is posted with what is collected at once, and no entered row is lost', async () => {
  const { service } = await startSignedIn();
  const { id, grandTotal } = await open('SALES_INVOICE', 'DRAFT');
  // The accounts fail to load, so the payment part has to recover through its retry button while
  // the sheet stays open.
  service.fail({ outcome: 400, on: /^GET cash-accounts/ });
  await press('Kesinleştir');
  fireEvent.press(screen.getByRole('switch', { name: 'Kapalı fatura — tahsilatı şimdi gir' }));
  await press('Tekrar dene');

  // A second row is added before the first is deleted, so the row that remains is the one edited
  // next.
  await press('Başka hesap / kart ekle');
  await press('1. satırı sil');
  await press(/^Hesap: .*\(banka\)$/);
  await press('Merkez Kasa (kasa)');
  // Changing from a bank account to a cash till has to switch the payment method to cash as well.
  await screen.findByRole('button', { name: 'Şekli: Nakit' });
  await press('Başka hesap / kart ekle');
  // The second text is no amount, and must be reported rather than skipped or read as 12.
  enter('Tutar', '1.000,50', '12x');
  await press('Kesinleştir');
  await screen.findByText('Geçerli bir tutar girin.');
  // Zeros can be read, but rows without an amount are no payment, so a different message is due.
  enter('Tutar', '0', '0');
  await press('Kesinleştir');
  await screen.findByText('En az bir ödeme satırı girin veya kapalı faturayı kapatın.');
  enter('Tutar', '0', grandTotal);
  screen.getByText('Tamamı ödeniyor');
  // The second row alone covers the total, so the excess is exactly the first row's 1.000,50.
  enter('Tutar', '1.000,50', grandTotal);
  screen.getByText('Fazla: ₺1.000,50');
  await press('Kesinleştir');
  await screen.findByText('Ödemeler toplamı belge tutarını aşıyor.');
  // 1000.50 and 249.50 make the 1250.00 that is expected as the paid amount at the end.
  enter('Tutar', '1.000,50', '249,5');
  // The pattern ends right after the id, so it holds back the reading of the document but not a
  // request with a further path segment.
  const release = pauseResponses(/trade-documents\/[\w-]+$/);
  await press('Kesinleştir');
  // The draft's own button isn't offered once more.
  screen.getByText('Satış faturası kesinleştirilsin mi?');
  await act(async () => release());
  await screen.findByText('Kesinleşti');
  expect(await finance.trade.detail(id).fetch()).toMatchObject({ status: 'POSTED', paidAmount: '1250.00' });
});

test('a part of an order is taken over once, and a quantity that cannot be read stops it', async () => {
  const { service } = await startSignedIn();
  const { id, lines } = await open('SALES_ORDER', 'CONFIRMED', 'Selçuklu');
  // The figures below rest on these two quantities: 14 chairs and 6 of the other product.
  expect(lines.map(({ remainingQuantity }) => remainingQuantity)).toEqual(['14', '6']);
  await press('Satış irsaliyesi oluştur');
  // A blank and a zero both mean that nothing is taken from the line, so no document may come of
  // it.
  enter('Aktarılacak', '', '0');
  await press('Satış irsaliyesi oluştur');
  await screen.findByText('En az bir satırda miktar girin.');
  // 15 is one more than the 14 that remain, and 1e3 must be refused although JavaScript would read
  // it as 1000. Both messages have to show at once.
  enter('Aktarılacak', '15', '1e3');
  await press('Satış irsaliyesi oluştur');
  await screen.findByText('"Meşe Sandalye" için en fazla 14 aktarılabilir.');
  screen.getByText('Geçerli bir tutar girin.');
  // A blank second field leaves that line out, which is why the new document has one line.
  enter('Aktarılacak', '4,5', '');
  // The conversion is carried out but its answer is lost, so the app can't tell whether it
  // happened and has to say so.
  service.fail({ outcome: 'drop-response', on: /^POST .*convert$/ });
  await press('Satış irsaliyesi oluştur');
  await screen.findByText(/işlem yapılmış olabilir/);
  // A changed quantity after the lost answer must not lead to a second conversion; the quantities
  // checked at the end show that only the 4,5 counted.
  enter('Aktarılacak', '3', '');
  await press('Satış irsaliyesi oluştur');
  await screen.findByText('Satırlar (1)');
  await press('Kesinleştir');
  screen.getByText(/^Stoklu ürünler depodan düşülecek; cari hesap etkilenmez/);
  // A waybill doesn't touch the current account, so there is no payment to offer.
  expect(screen.queryByRole('switch')).toBeNull();
  await press('Kesinleştir');
  // The goods have left with the waybill.
  await press('Satış faturası oluştur');
  // Pressed without entering quantities: the sheet for this step already proposes them.
  await press('Satış faturası oluştur');
  await press('Kesinleştir');
  screen.getByText(/^Stok irsaliyeyle işlendi; cari hesaba ₺\S+ borç yazılacak/);
  await press('Kapat');
  await press('Düzenle');
  // Adds a product that the waybill did not carry, so the invoice has to take that one alone from
  // the stock.
  await press('Ürün ekle / barkod');
  type('Ürün ara', 'Kitaplık 5 Raflı');
  await press(/Kitaplık 5 Raflı/);
  await press(/taslağını kaydet$/);
  await screen.findByText('Satırlar (2)');
  await press('Kesinleştir');
  screen.getByText(
    /^Stok irsaliyeyle işlendi; sonradan eklenen Kitaplık 5 Raflı depodan düşülecek ve cari hesaba/,
  );
  const order = await finance.trade.detail(id).fetch();
  // 14 less 4.5 leaves 9.5. Had the repeat with 3 been booked as well, 6.5 would remain.
  expect(order.lines.map(({ remainingQuantity }) => remainingQuantity)).toEqual(['9.5', '6']);

  // Converts all that is left, after which the order has nothing more to hand over and can no
  // longer be cancelled.
  const rest = order.lines.map((line) => ({ sourceLineId: line.id, quantity: line.remainingQuantity }));
  await finance.trade.convert(id, 'SALES_INVOICE', rest);
  // The conversion was made outside the screens, so their finance data is marked as outdated
  // before going back to the order.
  act(() => {
    invalidateQueries('finance:');
    router.push(`/finance/trade/${id}`);
  });
  await screen.findByText('Dönüştürüldü');
  await press('Diğer işlemler');
  screen.getByText('Şablon olarak kaydet');
  expect(screen.queryByText('İptal et')).toBeNull();
});

test('a return of what the till sold takes back only what the user names', async () => {
  await startSignedIn();
  await open('SALES_INVOICE', 'POSTED', 'Perakende');
  await press('Diğer işlemler');
  expect(screen.queryByText('İptal et')).toBeNull();
  await press('Satış iadesi oluştur');
  // The quantities start empty, unlike in the conversions above, so nothing is returned that the
  // user has not named.
  for (const field of screen.getAllByLabelText('Aktarılacak')) expect(field).toHaveProp('value', '');
});

test('an invoice that somebody has to approve says that it waits, and keeps what is collected with it', async () => {
  const { service } = await startSignedIn();
  // The signed-in user is made the approver, so that the test can approve its own request further
  // down.
  const { id: ownerId } = await apiClient.get<{ id: string }>('users/me');
  const rule = { subject: 'SALES_INVOICE_POST', minAmount: 1, approverIds: [ownerId], isActive: true };
  await apiClient.put('approvals/rules', rule);
  const { id } = await open('SALES_INVOICE', 'DRAFT');
  await press('Kesinleştir');
  fireEvent.press(screen.getByRole('switch', { name: 'Kapalı fatura — tahsilatı şimdi gir' }));
  await screen.findByLabelText('Tutar');
  enter('Tutar', '250');
  await press('Kesinleştir');
  await screen.findByText(/Başarılı: .*onaylayıcılara iletildi/);
  screen.getByText(/Bu belge onay bekliyor/);

  // Approves through the API whatever of the user's own requests is still pending, and leaves
  // those already decided alone.
  const requests =
    await apiClient.get<{ id: string; tradeDocumentId?: string; status: string }[]>('approvals?box=mine');
  for (const { id, status } of requests)
    if (status === 'PENDING') await apiClient.post(`approvals/${id}/approve`, {});
  // Approval does not post the invoice by itself here; the user posts again, and the 250 entered
  // before has to be in the field still.
  await press('Kesinleştir');
  expect(screen.getByLabelText('Tutar')).toHaveProp('value', '250,00');
  await press('Kesinleştir');
  await screen.findByText('Kesinleşti');
  expect(await finance.trade.detail(id).fetch()).toMatchObject({ paidAmount: '250.00' });

  await press('Diğer işlemler');
  await press('İptal et');
  screen.getByText(/Tahsil edilen ₺250,00 carinin hesabında kalır/);
  enter('İptal nedeni', 'Yanlış cari');
  // The cancelling goes through without its answer arriving. The app has to find out that it was
  // done and close the sheet, not ask again.
  service.fail({ outcome: 'drop-response', on: /cancel$/ });
  await press('İptal et');
  await screen.findByText(/İşlem yapıldı\.$/);
  expect(screen.queryByText('Belge iptal edilsin mi?')).toBeNull();
});

test('the question before a purchase names its rate, what is free and the till that is short; its payment may wait', async () => {
  await startSignedIn();
  const { id: ownerId } = await apiClient.get<{ id: string }>('users/me');
  // The rule covers cash payments and not invoices, so the invoice is posted at once and only its
  // payment has to wait.
  const rule = { subject: 'CASH_PAYMENT', minAmount: 1, approverIds: [ownerId], isActive: true };
  await apiClient.put('approvals/rules', rule);
  await apiClient.post('cash-accounts', { kind: 'CASH', name: 'Avro Kasası', currency: 'EUR' });
  const account = { name: 'Berlin Holz', type: 'SUPPLIER', currency: 'EUR' };
  const { id: currentAccountId } = await apiClient.post<{ id: string }>('current-accounts', account);
  // One line is priced in dollars within a euro document: 250 USD at 0.8 make €200, and at 50 lira
  // to the euro ₺10.000. The second line has a price of 0, so that the sheet has to point it out
  // as free.
  const { id } = await finance.trade.create({
    kind: 'PURCHASE_INVOICE',
    currentAccountId,
    documentDate: turkishDay(new Date()),
    exchangeRate: '50',
    lines: [
      {
        description: 'Tomruk',
        quantity: '1',
        unitPrice: '250',
        priceCurrency: 'USD',
        priceRate: '0.8',
        taxRate: '0',
      },
      { description: 'Palet', quantity: '4', unitPrice: '0', taxRate: '0' },
    ],
  });
  renderRouter('./src/app', { initialUrl: `/finance/trade/${id}` });
  await screen.findByLabelText('Kur: 1 EUR = 50 TRY · 1 USD = 0,8 EUR');
  await press('Kesinleştir');
  screen.getByLabelText('Kur: 1 EUR = 50 TRY · 1 USD = 0,8 EUR · ₺10.000,00');
  screen.getByText(/^Stoklu ürünler depoya eklenecek ve cari hesaba €200,00 alacak yazılacak/);
  screen.getByText(/Palet bedelsiz: fiyatı 0,00\./);
  fireEvent.press(screen.getByRole('switch', { name: 'Kapalı fatura — ödemeyi şimdi gir' }));
  // The euro till was opened without a balance, so paying €200,00 takes it that far below zero. It
  // is a warning only, and posting still goes on.
  await screen.findByText(/Avro Kasası bakiyesi €0,00\. Bu tutarla €200,00 eksiye düşer\./);
  await press('Kesinleştir');
  await screen.findByText('Kesinleşti');
  screen.getByText(/€200,00 ödeme onay bekliyor; onaylanınca yapılır\./);
  // While the payment waits for approval no second one is offered, or the invoice could be paid
  // twice.
  expect(screen.queryByText('Ödeme yap')).toBeNull();
});
