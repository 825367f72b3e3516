/*
 * Walks through the purchasing and quality screens as a user does, by pressing, typing and reading
 * what is shown. Each test signs in first and then opens a route of the app. Some also call the
 * data layer directly, either to check what was stored or to change a record behind the open
 * screen. They rely on records that are there from the start, such as the request marked ACİL, so
 * many names and amounts below depend on that data.
 */
import { act, fireEvent, waitFor, within } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient, apiPath, finance, invalidateQueries, inventory } from '@/data';
import { startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';
import { quality } from './quality-api';

const open = (initialUrl: string) => renderRouter('./src/app', { initialUrl });

test('what a buyer needs is asked for, priced by suppliers and ordered as chosen', async () => {
  const { service } = await startSignedIn();
  open('/purchase-requests');
  await press('Yeni talep');
  await press('Onaya gönder');
  await screen.findAllByText('En az bir kalem ekleyin.');
  type('Kartı olmayan kalem (ör. kırtasiye)', ' Koli bandı ');
  // The typed item hasn't been added to the list yet, so sending stops and says so instead of
  // leaving it out.
  await press('Onaya gönder');
  await screen.findByText('Kalemi “Ekle” ile listeye alın veya silin.');
  await press('Ekle');
  type('Miktar', '2,5');
  // The dot groups thousands and the comma marks decimals: 2,5 × 1.250 makes the 3.125,00 expected
  // below.
  type('Tahmini fiyat (₺)', '1.250');
  await press('Onaya gönder');
  await screen.findByLabelText('Koli bandı: 2,5 · ~₺1.250,00');
  screen.getByLabelText('Tahmini tutar: ₺3.125,00');
  // Whoever has just made the request isn't offered its approval.
  expect(screen.queryByRole('button', { name: 'Onayla' })).toBeNull();
  await press('Talebi iptal et');
  await screen.findByText('Talep iptal edilsin mi?');
  // The confirming button has the same label as the one that asked, so the question has to be on
  // screen before this press.
  await press('Talebi iptal et');
  await screen.findByLabelText('Durum: İptal edildi');
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Talebi iptal et' })).toBeNull());

  await press('Geri');
  // Set before the request is opened, and for more than one answer, so that a repeated read of the
  // comparison fails as well.
  service.fail({ outcome: 500, on: /comparison/, times: 9 });
  await press(/ACİL/);
  await screen.findByText('Teklifler yüklenemedi.');
  // Without a comparison there is nothing to choose from, so ordering isn't offered.
  expect(screen.queryByRole('button', { name: 'Seçilenlerle sipariş oluştur' })).toBeNull();
});

test('the dearer quote that a buyer has chosen is ordered, however often the quotes are read again', async () => {
  await startSignedIn();
  open('/purchase-requests');
  await press(/ACİL/);
  await press(/^Usta Hırdavat/, 'radio');
  // Reads the finance queries again while the choice exists on screen alone. Falling back to the
  // best quote here would change the amounts expected below.
  await act(async () => invalidateQueries('finance:'));
  await press('Seçilenlerle sipariş oluştur');
  await screen.findByText(/Alış siparişleri oluşturuldu/);
  const orders = await screen.findAllByRole('button', { name: /Sipariş/ });
  // Compares the totals in the order in which the documents are listed, so a changed order fails
  // too.
  expect(orders.map((order) => within(order).getByText(/^₺/).props.children)).toEqual([
    '₺62.040,00',
    '₺14.619,00',
  ]);
});

test('a buyer is told which lines nobody has priced, also once quotes were deleted, and asks nobody twice', async () => {
  await startSignedIn();
  // Removing the draft quotes of the other suppliers leaves lines that only they had priced
  // without a price.
  const drafts = await finance.trade.list({ kind: 'PURCHASE_QUOTE', status: 'DRAFT' }).fetchPage(1);
  for (const { id, currentAccountName } of drafts.items) {
    if (!currentAccountName.startsWith('Marmara')) await finance.trade.remove(id);
  }
  open('/purchase-requests');
  await press(/ACİL/);
  await press(/^Tedarikçi ekle/);
  type('Cari ara', 'Marmara');
  await press(/^Marmara Sunta ve MDF, CARI/);
  await press('Teklif belgelerini aç');
  await screen.findByText(/zaten teklif istendi/);
  // The refused supplier stays chosen in the form, so its chip is still there to be removed.
  await press(/^Marmara.*✕/);

  await press('Seçilenlerle sipariş oluştur');
  // The first press names the lines without a price and orders nothing yet; the next button orders
  // the rest.
  await screen.findByText(/: Frenli Menteşe, Zımpara kâğıdı/);
  await press('Kalanlarla sipariş oluştur');
  await screen.findByText(/Alış siparişleri oluşturuldu/);
  await screen.findByLabelText('Durum: Siparişe dönüştü');
  expect(screen.queryByRole('button', { name: 'Teklif belgelerini aç' })).toBeNull();
  // Once ordered, the comparison passes no `selected` to its items, so no radio is left.
  expect(screen.queryByRole('radio')).toBeNull();
});

test('what runs short is ordered from its usual supplier, and in no quantity that can’t be read', async () => {
  await startSignedIn();
  // Made to be deleted between being chosen and being ordered from, so that the screen holds a
  // supplier that is gone.
  const closing = await apiClient.post<{ id: string }>('current-accounts', { name: 'Kapanan Tedarik' });
  const chooseSupplier = async (name: string) => {
    await press(/^Tedarikçi/);
    type('Cari ara', name);
    await press(new RegExp(`^${name}`));
  };
  open('/finance/purchase-suggestions');
  await press(/Meşe Sandalye/, 'checkbox');
  await press('Sipariş oluştur (1 ürün)');
  await screen.findByText(/Tedarikçi seçin\.$/);
  await chooseSupplier('Kapanan Tedarik');
  await apiClient.delete(apiPath`current-accounts/${closing.id}`);
  await press('Sipariş oluştur (1 ürün)');
  await screen.findByText(/Kayıt bulunamadı\.$/);

  await chooseSupplier('Usta Hırdavat');
  // Choosing another supplier also clears the error about the missing one.
  expect(screen.queryByText(/Kayıt bulunamadı/)).toBeNull();
  // The last character is the letter O and not a zero. The text still puts the product among those
  // to order, so the button counts two.
  type(/^URN000019 sipariş/, '12O');
  await press('Sipariş oluştur (2 ürün)');
  await screen.findByText('Miktar sıfırdan büyük, geçerli bir sayı olmalıdır.');
  type(/^URN000019 sipariş/, '120,5');
  await press('Sipariş oluştur (2 ürün)');
  await screen.findByText(/^Başarılı: Usta Hırdavat için taslak/);
  // After success nothing is left selected, which brings the count back to 0.
  screen.getByRole('button', { name: 'Sipariş oluştur (0 ürün)' });
  // What has been ordered isn't proposed again.
  await waitFor(() => expect(screen.queryByText(/Meşe Sandalye/)).toBeNull());

  const drafts = finance.trade.list({ kind: 'PURCHASE_ORDER', status: 'DRAFT' });
  const [draft] = (await drafts.fetchPage(1)).items;
  // The comma typed in `120,5` is stored as a point. No quantity was typed for the chair, so 19 is
  // the proposed one.
  expect(await finance.trade.detail(draft?.id ?? '').fetch()).toMatchObject({
    currentAccountName: 'Usta Hırdavat',
    lines: [
      { description: 'Çekmece Rayı 45 cm', quantity: '120.5', unitPrice: '96.00' },
      { description: 'Meşe Sandalye', quantity: '19' },
    ],
  });
});

test('a delivery is inspected once, and what is rejected leaves the warehouse', async () => {
  await startSignedIn();
  const [rail] = (await inventory.products.list({ search: 'Çekmece Rayı' }).fetchPage(1)).items;
  open('/quality');
  const delivery = await screen.findByRole('button', { name: /Çekmece Rayı/ });
  // Both presses happen within one `act`, so the second comes before the screen has moved on. The
  // count of one inspection further down shows that it opened no second one.
  await act(async () => {
    fireEvent.press(delivery);
    fireEvent.press(delivery);
  });
  await screen.findByText('Kararı kaydet');
  // 451 is above the upper limit of 450,5, so the verdict turns before anything is saved.
  type('Uzunluk değeri', '451');
  await screen.findByLabelText('Uzunluk (≥ 449,5 · ≤ 450,5 mm): Uygunsuz');
  await press('Uygun');
  type('Reddedilen', '61');
  await screen.findByText('Kabul + red, 60 olmalı.', { exact: false });
  // Rejecting the whole 60 leaves 0 accepted; 2,5 next leaves 57,5.
  type('Reddedilen', '60');
  expect(screen.getByLabelText('Kabul edilen')).toHaveDisplayValue('0');
  type('Reddedilen', '2,5');
  await screen.findByDisplayValue('57,5');
  await press(/^Red miktarını aktar/);
  await press(/MAGAZA/);
  await press('Kararı kaydet');
  await screen.findByText(/Karar kaydedildi; red miktarı TRF\d+ ile aktarıldı\.$/);
  screen.getByLabelText('Durum: Kısmi kabul');

  // The last stock row is expected to hold just the 2,5 that were rejected and moved.
  const stock = await inventory.products.stock(rail?.id ?? '').fetch();
  expect(stock.at(-1)).toMatchObject({ quantityOnHand: '2.5' });
  const inspections = await quality.inspections().fetch();
  expect(inspections.filter(({ productCode }) => productCode === rail?.code)).toHaveLength(1);
  await press('Geri');
  await screen.findByRole('button', { name: /Çalışma Masası/ });
  expect(screen.queryByRole('button', { name: /Çekmece Rayı/ })).toBeNull();

  await press(/Çalışma Masası/);
  await screen.findByText('Kararı kaydet');
  // Plays somebody else who decides the same inspection while its form is open here.
  const [newest] = await quality.inspections().fetch();
  await quality.decide(newest?.id ?? '', { results: [], acceptedQuantity: '9', rejectedQuantity: '0' });
  type('Reddedilen', '1');
  await press('Kararı kaydet');
  // The stored decision wins: the 1 typed as rejected is dropped, and the user is told that the
  // record has changed.
  await screen.findByLabelText('Durum: Kabul');
  screen.getByText(/Bu kayıt bu arada değişti/);
});

test('an inspection whose answer was lost shows the decision, and no doubt about it', async () => {
  const { service } = await startSignedIn();
  open('/quality');
  await press(/Çalışma Masası/);
  await screen.findByText('Kararı kaydet');
  // The decision reaches the service and just the answer is lost, so the app has to find out by
  // itself that it was saved.
  service.fail({ outcome: 'drop-response', on: /decide$/ });
  await press('Kararı kaydet');
  await screen.findByLabelText('Durum: Kabul');
  expect(screen.queryByText(/yapılmış olabilir/)).toBeNull();
});

test('goods that nobody has sent or made are inspected for the asking', async () => {
  await startSignedIn();
  open('/quality');
  await press('Elle muayene');
  await press('Ürün seç');
  type('Ürün ara', 'Döşemelik');
  await press(/Döşemelik Kumaş/);
  await press(/^Depo/);
  await press(/MAGAZA/);
  type('Miktar', '2,5');
  await press('Muayene aç');
  // The unit wasn't typed; it comes with the product.
  await screen.findByLabelText('Miktar: 2,5 m');
  screen.getByLabelText('Kaynak: Elle');
});

test('a plan takes numbers alone, and only the criteria that have a name', async () => {
  await startSignedIn();
  open('/quality/plans');
  await press('Yeni plan');
  type('Plan adı', 'Nem ölçümü');
  type('Numune oranı (%)', 'on');
  type('Kriter 1', 'Nem');
  // Again a letter O in place of a zero. With the rate given as a word, two fields are unreadable
  // at once, hence `findAllByText`.
  type('Üst', '1O');
  await press('Kaydet');
  expect(await screen.findAllByText('Geçerli bir sayı girin.')).not.toHaveLength(0);
  type('Numune oranı (%)', '12,5');
  type('Üst', '10,5');
  // This second criterion gets no name, so the saved plan is expected to have one alone.
  await press('Kriter ekle');
  await press('Kaydet');
  await screen.findByText(/Plan kaydedildi/);
  const plans = await quality.plans().fetch();
  // The sample rate comes back as a number, the limit as a text with a point.
  expect(plans.at(-1)).toMatchObject({
    samplePercent: 12.5,
    criteria: [{ name: 'Nem', max: '10.5' }],
  });

  // An edited plan keeps all else that it says.
  await press('Kumaş giriş kontrolü düzenle');
  type('Plan adı', 'Kumaş kontrolü');
  await press('Kaydet');
  await screen.findByText('Kumaş kontrolü');
  const planNamed = (wanted: string, among: typeof plans) => among.find(({ name }) => name === wanted);
  // Taken from the list read before the edit, so the comparison shows that changing the name left
  // the product, triggers, rate and criteria as they were.
  const { productId, triggers, samplePercent, criteria } = planNamed('Kumaş giriş kontrolü', plans) ?? {};
  expect(planNamed('Kumaş kontrolü', await quality.plans().fetch())).toMatchObject({
    productId,
    triggers,
    samplePercent,
    criteria,
  });
});
