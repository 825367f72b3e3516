/*
 * Drives the recipe and order screens through the whole app: each rendered test signs in, opens a
 * route and works by the visible Turkish labels. Next to the screen it calls productionApi
 * directly, either to read what was really stored or to act as a colleague who changes the same
 * record meanwhile. Through the service object, tests make chosen requests fail or lose their
 * answer. The steps within a test build on each other, so their order matters: an order needs the
 * recipe before it, and an undoing needs a completed order.
 */
import { act, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';
import { productionApi } from './production-api';
import { minutesText } from './texts';

/**
 * Signs in before rendering, so that the first screen already has a user. The service is returned
 * for tests that need failing answers; without an email, startSignedIn picks the user.
 */
async function openAt(initialUrl: string, email?: string) {
  const { service } = await startSignedIn({ email });
  renderRouter('./src/app', { initialUrl });
  return service;
}

/**
 * Goes through bomList, which, unlike boms, doesn't ask for active recipes only. It reads just the
 * first page.
 */
const recipes = (search: string) => productionApi.bomList(search).fetchPage(1);

test('a recipe with wastage becomes an order, which is partly completed, costs what it took, and is undone', async () => {
  const service = await openAt('/production/boms');
  await press('Yeni reçete');
  await press('Reçete oluştur');
  await screen.findByText(/Üretilecek ürünü \(mamul\) seçin\./);
  await press('Mamul seç (üretilecek ürün)');
  type('Ürün ara', 'Tutkal');
  await press(/Su Bazlı Tutkal/);
  await screen.findByText(/lot\/seri takipli; üretimde kullanılamaz\./);
  await press('Bileşen ekle');
  type('Ürün ara', 'TV Ünitesi');
  await press(/TV Ünitesi/);
  await screen.findByText('Bileşenler (1)');
  expect(screen.queryByText(/lot\/seri takipli/)).toBeNull();
  await press('Mamul seç (üretilecek ürün)');
  type('Ürün ara', 'TV Ünitesi');
  await press(/TV Ünitesi/);
  await screen.findByDisplayValue('TV Ünitesi 160 cm reçetesi');
  // The product can't be a component of itself: choosing it as the product drops the line that was
  // added for it a moment ago.
  screen.getByText('Bileşenler (0)');
  // Picking the same component twice must leave one line, not two.
  for (const _ of ['first', 'again']) {
    await press('Bileşen ekle');
    type('Ürün ara', 'Suntalam');
    await press(/Suntalam Levha/);
  }
  screen.getByText('Bileşenler (1)');
  type('Miktar', '2,5');
  type('Fire %', '7,555');
  await press('Reçete oluştur');
  await screen.findByText('En çok iki ondalık basamak girin.');
  type('Fire %', '10');
  // The answer to the first attempt gets lost, so the user presses again. A total of 1 afterwards
  // shows that the repeat didn't create a second recipe.
  service.fail({ outcome: 'drop-response', on: /^POST .*boms$/ });
  await press('Reçete oluştur');
  await press('Reçete oluştur');
  expect((await recipes('TV Ünitesi')).meta.total).toBe(1);

  await press(/^TV Ünitesi 160 cm reçetesi/);
  await press('İş emri aç');
  await screen.findByDisplayValue('1');
  type('Üretilecek miktar', '0');
  await press('İş emri aç');
  await screen.findByText('Miktar sıfırdan büyük olmalıdır.');
  // One unit takes 2.5 sheets plus 10 % wastage, which is 2.75; four units therefore plan 4 × 2.75
  // = 11 sheets.
  type('Üretilecek miktar', '4');
  await press('İş emri aç');
  await screen.findByLabelText(/^Suntalam Levha 18 mm: 11 adet · depoda/);

  await press('Tamamla ve stoğa al');
  // 400 units would need 400 × 2.75 = 1100 sheets, more than the warehouse holds, so completing is
  // refused and the sheet stays open for a smaller number.
  type('Üretilen miktar (ADET)', '400');
  await press('Tamamla');
  await screen.findByText(/1100 gerekiyor/);
  type('Üretilen miktar (ADET)', '3');
  service.fail({ outcome: 'drop-response', on: /complete$/ });
  await press('Tamamla');
  // Consumption follows what was produced, not what was planned: 3 × 2.75 = 8.25 sheets instead of
  // 11. The unit cost below covers the 2.75 sheets of one unit.
  await screen.findByLabelText('Suntalam Levha 18 mm: 8,25 adet');
  screen.getByLabelText('Miktar: 3 adet');
  screen.getByLabelText('Birim maliyet: ₺2.695,00');

  await press('Üretimi geri al');
  type('Neden', 'Yanlış sayıldı');
  // The cancellation loses its answer too, yet the screen must end up showing the reason, with the
  // question closed.
  service.fail({ outcome: 'drop-response', on: /cancel$/ });
  await press('Geri al');
  await screen.findByLabelText('İptal nedeni: Yanlış sayıldı');
  expect(screen.queryByText('Üretim geri alınsın mı?')).toBeNull();
});

test('who comes second is told so, and undoes nothing that a colleague has just made', async () => {
  await openAt('/production');
  const { items, meta } = await productionApi.list('OPEN').fetchPage(1);
  await screen.findByLabelText(new RegExp(`^Açık iş emri: ${meta.total}, `));
  // Relies on the order of the open list: the cabinets come first and the armchairs second,
  // matching the cards pressed below.
  const [cabinets, armchairs] = items;
  const made = { producedQuantity: '1' };
  await press(/Berjer Göreme/);
  await press('Tamamla ve stoğa al');
  // A colleague completes the order with 1 while the sheet is open here. The 2 typed afterwards
  // must not count: the screen shows 1, closes the sheet and says that the record has changed.
  await productionApi.complete(armchairs?.id ?? '', made);
  type('Üretilen miktar (ADET)', '2');
  await press('Tamamla');
  await screen.findByLabelText('Miktar: 1 adet');
  await waitFor(() => expect(screen.queryByText('İş emrini tamamla')).toBeNull());
  screen.getByText(/Bu kayıt bu arada değişti/);

  await press('Geri');
  await press(/Ofis Dolabı Kilitli/);
  await press('İptal et');
  // Cancelling an open order and undoing a completed one are the same request. The question was
  // asked about an open order, so once a colleague has completed it, confirming must not take the
  // production back; the status at the end proves it.
  await productionApi.complete(cabinets?.id ?? '', made);
  type('Neden', 'Müşteri vazgeçti');
  await press('İptal et');
  await screen.findByRole('button', { name: 'Üretimi geri al' });
  screen.getByText(/Bu kayıt bu arada değişti/);
  expect(screen.queryByText('Üretim geri alınsın mı?')).toBeNull();
  expect(screen.queryByText('Çalışıyor')).toBeNull();
  expect((await productionApi.detail(cabinets?.id ?? '').fetch()).status).toBe('COMPLETED');
});

test('a recipe is found among hundreds, and its product is taken apart in words of its own', async () => {
  await openAt('/production/new');
  const [recipe] = (await recipes('Berjer Göreme')).items;
  // The copies reuse the stored recipe, but a request names products by id: productId for the
  // product, and componentProductId in place of each component object.
  const { lines, ...bom } = await productionApi.bom(recipe?.id ?? '').fetch();
  const copied = lines.map(({ component, ...line }) => ({ ...line, componentProductId: component.id }));
  // A hundred further recipes fill as much as one page of productionApi.boms holds, so the one
  // wanted below has to be found by searching, not by scrolling the first page.
  for (let copy = 1; copy <= 100; copy += 1) {
    await productionApi.createBom({
      ...bom,
      productId: bom.product.id,
      name: `Deneme ${copy}`,
      lines: copied,
    });
  }
  await press(/^İş emri türü/);
  await press('Demontaj (sökme)');
  await press(/^Reçete/);
  type('Reçete ara', 'meşe yemek');
  await press(/^Meşe Yemek Masası/);
  await press('İş emri aç');
  await press('Sökümü tamamla');
  await screen.findByText(/^Mamul depodan düşer/);
  screen.getByLabelText(/^Bileşenlerin gireceği depo: /);
});

test('an edited recipe keeps the notes of its components, and what a colleague has made of the others', async () => {
  await openAt('/production/boms');
  await press(/^Meşe Yemek Masası 180 cm reçetesi/);
  await press('Düzenle');
  await press(/Meşe Kereste/);
  type('Miktar', '0,15');
  // Left empty on purpose: the stored wastage is expected to be '0'.
  type('Fire %', '');
  const [{ id } = { id: '' }] = (await recipes('Meşe Yemek')).items;
  const stored = await productionApi.bom(id).fetch({ fresh: true });
  const [wood, other] = stored.lines.map(({ component, ...line }) => ({
    ...line,
    componentProductId: component.id,
  }));
  if (!wood || !other) throw new Error('The recipe has two components.');
  // While the form is open, a colleague swaps the two lines and sets the other one's quantity to
  // 7. Saving must match lines by component, not by position, or the edit would land on the wrong
  // one.
  await productionApi.updateBom(id, { ...stored, lines: [{ ...other, quantity: '7' }, wood] });
  await press('Kaydet');
  await screen.findByText(/Reçete kaydedildi\./);
  const { lines } = await productionApi.bom(id).fetch({ fresh: true });
  // The colleague's order and quantity survive, and the edited line keeps the note that the user
  // never touched.
  expect(lines[0]).toMatchObject({ quantity: '7' });
  expect(lines[1]).toMatchObject({
    quantity: '0.15',
    wastageRate: '0',
    note: 'Tabla için fırınlanmış, budaksız',
  });
  expect(lines).toHaveLength(2);
});

test('the operations of an order are started and finished, and never look empty for a failed answer', async () => {
  const service = await openAt('/production');
  // The failure is set for up to nine requests, so that it lasts until recover ends it; the error
  // must show instead of an empty list.
  const recover = service.fail({ outcome: 500, on: /operations$/, times: 9 });
  await press(/Ofis Dolabı Kilitli/);
  await screen.findByText('Operasyonlar yüklenemedi');
  recover();
  await press('Tekrar dene');
  await screen.findByText('Operasyonlar (2)');
  const minutes = 'Gerçekleşen süre (dk, boşsa geçen süre)';
  type(minutes, 'yarım saat');
  await press('Bitir');
  await screen.findByText('Geçerli bir sayı girin.');
  // 125.4 minutes are rounded to 125, hence 2 hours and 5 minutes.
  type(minutes, '125,4');
  await press('Bitir');
  await screen.findByLabelText('Planlanan / gerçekleşen: 9 sa 30 dk / 2 sa 5 dk');
  await press('Başlat');
  // Finished without typed minutes, so the elapsed time counts, which here rounds to 0.
  await press('Bitir');
  await screen.findByLabelText(/^Planlanan \/ gerçekleşen: 23 sa 5 dk \/ 0 dk/);
});

test('who may only look at production sees what is missing, and changes nothing', async () => {
  await openAt('/production', 'depo@ornek.test');
  await press('Malzeme ihtiyacı');
  await screen.findByText(/1 bileşende stok yetersiz\./);
  act(() => router.back());
  expect(screen.queryByRole('button', { name: 'Yeni iş emri' })).toBeNull();
  await press(/Ofis Dolabı Kilitli/);
  await screen.findByText('Operasyonlar (2)');
  // The buttons are looked for only after the operations have loaded; earlier, their absence would
  // prove nothing.
  for (const name of ['Tamamla ve stoğa al', 'Bitir', 'İptal et', 'Diğer işlemler'])
    expect(screen.queryByRole('button', { name })).toBeNull();
});

// The values just below a full hour matter most: 59.5 has to read as one hour, not as 60 minutes,
// and 119.6 as two.
test.each([
  [null, '—'],
  [45, '45 dk'],
  [59.5, '1 sa'],
  [119.6, '2 sa'],
  [125.4, '2 sa 5 dk'],
  [460, '7 sa 40 dk'],
])('%s minutes read %s', (minutes, text) => expect(minutesText(minutes)).toBe(text));
