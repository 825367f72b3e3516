import { act } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { finance } from '@/data';
import { setConnected, startSignedIn } from '@/data/testing';
import { Linking, Share } from '@/design-system';
import { DEFAULT_SUBSCRIPTION_MESSAGE } from '@/domain';
import { addDays } from '@/lib';
import { todayIso } from '@/ui';
import { press, type } from '@/ui/testing';
import { invoiceTracking, paymentSubscriptions } from './collections-api';

const open = (path: string) => renderRouter('./src/app', { initialUrl: `/finance/${path}` });
const links = () => finance.paymentLinks.list().fetch();

test('an open invoice is asked for on WhatsApp, and collected in full but once', async () => {
  await startSignedIn();
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  const [customer] = (await finance.accounts('Ada Mimarlık').fetch()).items;
  const { id } = await finance.trade.create({
    kind: 'SALES_INVOICE',
    currentAccountId: customer?.id ?? '',
    documentDate: todayIso(),
    dueDate: addDays(todayIso(), 3),
    lines: [{ description: 'Raf', quantity: '1', unitPrice: '100' }],
  });
  await finance.trade.post(id);
  const soon = await finance.trade.detail(id).fetch();
  const [invoice, later] = (await invoiceTracking.open('SALES', 'overdue').fetchPage(1)).items;
  if (!invoice || !later) throw new Error('Too few invoices are overdue.');
  const { documentNumber, currentAccountName } = invoice;
  const notDue = (await invoiceTracking.open('SALES', 'current').fetchPage(1)).items.find(
    ({ daysOverdue }) => daysOverdue < -3,
  );
  open('invoices');
  await press('Vadesi gelmemiş');
  await screen.findByText(notDue?.documentNumber ?? '');
  expect(screen.queryByRole('button', { name: new RegExp(`${notDue?.documentNumber} WhatsApp`) })).toBeNull();
  await screen.findByRole('button', { name: new RegExp(`${soon.documentNumber} WhatsApp`) });
  await press('Vadesi geçen');
  await press(`${currentAccountName} için ${documentNumber} WhatsApp hatırlatması`);
  const url = decodeURIComponent(String(openURL.mock.lastCall));
  expect(url).toMatch(/\/90332\d{7}\?text=Merhaba .*\n.*gündür gecikmiş.*\n.*\n.*\nÇınar Mobilya/s);

  const collect = async (number: string) => {
    await press(`${number} tahsilat al`);
    await press(/^Paranın girdiği hesap/);
    await press(/^Merkez Kasa/);
    await press('Tahsilat kaydet');
    await screen.findByText('Açık faturalar');
  };
  await collect(documentNumber);
  expect(screen.queryByText(documentNumber)).toBeNull();
  act(() => setConnected(false));
  await collect(later.documentNumber);
  screen.getByText(later.documentNumber);
  expect(screen.queryByRole('button', { name: `${later.documentNumber} tahsilat al` })).toBeNull();
});

test('a payment link is made once, shared, and cancelled only while nobody has paid', async () => {
  const { service } = await startSignedIn();
  const share = jest.spyOn(Share, 'share').mockRejectedValue(new Error('no app'));
  const before = (await links()).length;
  open('payment-links');
  await press('Ödeme linki oluştur');
  await press(/^Cari/);
  type('Cari ara', 'Ege Yapı');
  await press(/^Ege Yapı Market/);
  await press(/^Fatura/);
  await press(/^SFT000148 — kalan/);
  await screen.findByDisplayValue('37620.00');
  // An invoice goes with its customer.
  for (const name of ['Ada Mimarlık', 'Ege Yapı']) {
    await press(/^Cari/);
    type('Cari ara', name);
    await press(new RegExp(`^${name}`));
  }
  await press('Fatura (isteğe bağlı): Faturaya bağlama');
  await press(/^SFT000148 — kalan/);
  screen.getByText('Faturanın kalan tutarı: ₺37.620,00');
  for (const refused of ['1.250,50', '0', 'yüz']) {
    type('Tutar (TRY)', refused);
    await press('Link oluştur ve paylaş');
    await screen.findByText('Geçerli bir tutar girin.');
  }
  type('Tutar (TRY)', '37620,01');
  await screen.findByText('En fazla ₺37.620,00 istenebilir.');
  expect(screen.getByRole('button', { name: 'Link oluştur ve paylaş' })).toBeDisabled();
  type('Tutar (TRY)', '12,5');
  service.fail({ outcome: 'drop-response', on: /^POST payment-links/ });
  await press('Link oluştur ve paylaş');
  await press('Link oluştur ve paylaş');
  await screen.findByText('Başarılı: Ödeme linki oluşturuldu · ₺12,50');
  const [link, ...others] = await links();
  expect(others).toHaveLength(before);
  expect(share).toHaveBeenCalledWith({
    message: `SFT000148 numaralı fatura — ₺12,50 tutarındaki ödemenizi kartla yapabilirsiniz: ${link?.url}`,
  });

  await finance.paymentLinks.cancel(link?.id ?? '');
  await press(/^Ege Yapı Market.* diğer işlemler$/);
  await press('İptal et');
  await press('İptal et');
  await screen.findByText(/Bu kayıt bu arada değişti/);
  expect(screen.queryByText('Ödeme linki iptal edilsin mi?')).toBeNull();
  await press('Ödendi');
  await screen.findAllByText(/^Ödendi \d/);
  expect(screen.queryByRole('button', { name: /(paylaş|diğer işlemler)$/ })).toBeNull();
});

test('a link that an invoice asks for is tied to it, and a second one is asked about', async () => {
  await startSignedIn();
  jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' });
  const [invoice] = (await invoiceTracking.open('SALES', 'current').fetchPage(1)).items;
  const {
    id: tradeDocumentId = '',
    documentNumber = '',
    currentAccountId = '',
    remaining = '',
  } = invoice ?? {};
  const params = { tradeDocumentId, documentNumber, currentAccountId, amount: remaining };
  open(`payment-links/new?${new URLSearchParams(params)}`);
  await screen.findByText(`Bilgi: Seçili cari · ${documentNumber} faturası için ödeme linki`);
  await press('Link oluştur ve paylaş');
  const [link] = await links();
  expect(link).toMatchObject({ amount: remaining, tradeDocument: { documentNumber } });
  const before = (await links()).length;
  act(() => router.push({ pathname: '/finance/payment-links/new', params }));
  await press('Link oluştur ve paylaş');
  await screen.findByText('İkinci link oluşturulsun mu?');
  expect(await links()).toHaveLength(before);

  // Nor is one made unseen beside that of a colleague.
  await press('Vazgeç');
  await finance.paymentLinks.cancel(link?.id ?? '');
  act(() => router.replace({ pathname: '/finance/payment-links/new', params }));
  await screen.findByText(/^Faturanın kalan tutarı/);
  await finance.paymentLinks.create({ tradeDocumentId, currentAccountId, amount: remaining, validDays: 7 });
  await press('Link oluştur ve paylaş');
  await screen.findByText(/Bu kayıt bu arada değişti/);
  await press('Link oluştur ve paylaş');
  await screen.findByText('İkinci link oluşturulsun mu?');
  expect(await links()).toHaveLength(before + 1);
});

test('a plan is edited as it stands by now, and sends its link at once', async () => {
  await startSignedIn();
  open('payment-subscriptions');
  await screen.findByText(/^Sonraki: .*E-posta/);
  const readPlan = async () => {
    const plan = (await paymentSubscriptions.list().fetch()).find(({ sendVia }) => sendVia === 'EMAIL');
    if (!plan) throw new Error('No plan sends e-mails.');
    return plan;
  };
  const plan = await readPlan();
  const { id, name, currentAccount, ...values } = plan;
  const request = { ...values, name, currentAccountId: currentAccount.id, nextRunDate: '2031-05-06' };
  await paymentSubscriptions.update(id, request);

  await press(`${name} düzenle`);
  await screen.findByDisplayValue('2031-05-06');
  screen.getByDisplayValue(DEFAULT_SUBSCRIPTION_MESSAGE);
  type('Mesaj', 'Ödemeniz hazır.');
  await press('Kaydet');
  await screen.findByText(/^Mesajda {{odeme_linki}} değişkeni olmalı/);
  type('Mesaj', 'Ödeyin: {{odeme_linki}}');
  await press('Kaydet');
  await press(`${name} düzenle`);
  await screen.findByDisplayValue('Ödeyin: {{odeme_linki}}');
  type('Mesaj', ` ${DEFAULT_SUBSCRIPTION_MESSAGE} `);
  type('Tutar (TRY)', '3.600');
  await press('Kaydet');
  await screen.findByText('₺3.600,00');
  expect(await readPlan()).toMatchObject({ amount: '3600.00', nextRunDate: '2031-05-06' });
  expect(await readPlan()).not.toHaveProperty('message');

  await press(`${name} şimdi gönder`);
  await screen.findByText(/Ödeme linki oluşturuldu\. E-posta ile/);
  await screen.findByText('Ödenen dönem 0 / 1 · son link: Ödeme bekleniyor');
  expect((await links())[0]).toMatchObject({ description: name, amount: '3600.00' });

  // A colleague has sent the customer the next one meanwhile.
  await paymentSubscriptions.run(id);
  await press(`${name} şimdi gönder`);
  await screen.findByText(/Bu kayıt bu arada değişti/);
  await screen.findByText(/^Ödenen dönem 0 \/ 2/);
});

test('collections are summed up by channel, in a currency that has been typed whole', async () => {
  await startSignedIn();
  const [till] = (await finance.cash.summary().fetch()).accounts;
  const [customer] = (await finance.accounts('Ada Mimarlık').fetch()).items;
  await finance.cash.counterparty({
    type: 'COLLECTION',
    cashAccountId: till?.id ?? '',
    currentAccountId: customer?.id ?? '',
    amount: '4150',
    transactionDate: todayIso(),
    channel: 'EFT',
  });
  open('collections');
  await screen.findAllByText('EFT');
  screen.getAllByText('₺4.150,00');
  await press(/^Filtreler/);
  type('Rapor para birimi', 'us');
  screen.getAllByText('₺4.150,00');
  type('Rapor para birimi', 'usd');
  await screen.findAllByText(/^\$\d/);
  expect(screen.queryByText(/^₺/)).toBeNull();
  type('Rapor para birimi', 'xyz');
  await screen.findByText('XYZ bilinen bir para birimi değil.');
});
