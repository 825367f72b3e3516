/*
 * Drives the e-document screens through the real routes against a test service, and checks both
 * what is shown and what is sent. The tests sign in first, then create or look up data through the
 * API objects and open a page by its URL. Failures are set on the service beforehand, so that the
 * next matching requests meet them. Spies on eDocumentApi.create let the request pass through and
 * only record its body.
 */
import { fireEvent } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { finance } from '@/data';
import { startSignedIn } from '@/data/testing';
import { turkishDay } from '@/lib';
import { press, type } from '@/ui/testing';
import { eDocumentApi } from './e-document-api';

test('an e-document is offered only once it is known that there is none, and made only once', async () => {
  const { service } = await startSignedIn();
  const create = jest.spyOn(eDocumentApi, 'create');
  // Makes the next matching reads fail with 400, after which the service answers normally. The
  // count is of requests, so it must match how many the screen really sends.
  const failReading = (times = 1) => service.fail({ outcome: 400, times, on: /^GET e-documents/ });
  failReading();
  // The newest invoice has no e-document yet.
  const { items } = await finance.trade.list({ kind: 'SALES_INVOICE', status: 'POSTED' }).fetchPage(1);
  renderRouter('./src/app', { initialUrl: `/finance/trade/${items[0]?.id}` });
  await screen.findByText('Tekrar dene');
  // After a failed read the panel doesn't know whether an e-document exists, so it must not offer
  // to create one.
  expect(screen.queryByText('e-Belge oluştur')).toBeNull();
  await press('Tekrar dene');

  await press('e-Belge oluştur');
  await press('Belge türü: e-Arşiv Fatura');
  await press('e-Serbest Meslek Makbuzu');
  // Entered with a decimal comma, and expected below as '12.5' in the request.
  type('Gelir vergisi stopajı %', '12,5');
  // Once for the sheet, and once for all who show e-documents.
  failReading(2);
  await press('Oluştur');
  await screen.findByText('Tekrar dene');
  // The e-document has been made by now, but the list couldn't be read again. Offering the button
  // here would invite a second one.
  expect(screen.queryByText('e-Belge oluştur')).toBeNull();
  await press('Tekrar dene');
  await screen.findByText(/^SMM/);
  expect(screen.queryByText('e-Belge oluştur')).toBeNull();
  expect(create).toHaveBeenCalledWith(
    expect.objectContaining({ type: 'ESMM', incomeWithholdingRate: '12.5' }),
  );
});

test('tax that the buyer withholds is sent with its code, and what leaves the country with where it goes', async () => {
  await startSignedIn();
  const create = jest.spyOn(eDocumentApi, 'create');
  const [account] = (await finance.accounts('Ada Mimarlık').fetch()).items;
  // Creates and posts a sales invoice before opening it, since the panel offers the button for
  // posted documents alone. Without an argument the invoice carries no withholding.
  const openNew = async (withholdingRate?: '4/10') => {
    const { id } = await finance.trade.create({
      kind: 'SALES_INVOICE',
      currentAccountId: account?.id ?? '',
      documentDate: turkishDay(new Date()),
      withholdingRate,
      lines: [{ description: 'Montaj', quantity: '1', unitPrice: '3000' }],
    });
    await finance.trade.post(id);
    renderRouter('./src/app', { initialUrl: `/finance/trade/${id}` });
    await press('e-Belge oluştur');
  };
  await openNew('4/10');
  await press(/^Tevkifat kodu/);
  await press(/^603/);
  // What was entered for another type isn't meant for this one.
  await press('Belge türü: e-Arşiv Fatura');
  await press('e-Serbest Meslek Makbuzu');
  type('Gelir vergisi stopajı %', '12');
  // Going back to the first type has to drop the rate of 12 but keep the code 603 that was picked
  // before the detour.
  await press('Belge türü: e-Serbest Meslek Makbuzu');
  await press('e-Arşiv Fatura');
  await press('Oluştur');
  await screen.findByText(/^EAR/);
  expect(create).toHaveBeenLastCalledWith(
    expect.objectContaining({
      type: 'EARSIV',
      withholdingCode: '603',
      incomeWithholdingRate: undefined,
      export: undefined,
    }),
  );

  // The first app is taken down before another is rendered, so that the lookups below find one
  // screen.
  screen.unmount();
  await openNew();
  await press('Belge türü: e-Arşiv Fatura');
  await press('e-İhracat Faturası');
  // The dots are dropped on entry: 9403.60.10.00.00 leaves the twelve digits 940360100000, which
  // is what the request must hold.
  type('GTİP (12 hane)', '9403.60.10.00.00');
  type('Alıcı firma', 'Nordheim GmbH');
  type('Ülke', 'Almanya');
  type('Şehir', 'Bremen');
  await press('Oluştur');
  await screen.findByText(/^EIH/);
  // FOB was never entered here, so the form has to supply it by itself.
  expect(create).toHaveBeenLastCalledWith(
    expect.objectContaining({
      type: 'EIHRACAT',
      export: expect.objectContaining({ incoterms: 'FOB', gtip: '940360100000', buyerCity: 'Bremen' }),
    }),
  );
});

test('a cancellation needs a reason, and makes room for another e-document', async () => {
  await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/e-documents?search=SFT' });
  await screen.findByText('0 kayıt');
  type('Ara', 'EAR');
  // The search is sent with the keyboard's submit event, which the test has to fire itself.
  fireEvent(screen.getByLabelText('Ara'), 'submitEditing');
  await screen.findByText('2 kayıt');
  await press('Gönderildi olarak işaretle');
  // A note of blanks is no obstacle here, because this status asks for a minimum length of 0.
  fireEvent.changeText(screen.getByLabelText('Not (isteğe bağlı)'), '  ');
  await press('Kaydet');
  await screen.findByLabelText('Durum: Gönderildi');

  const [more] = screen.getAllByRole('button', { name: /diğer işlemler$/ });
  fireEvent.press(more);
  await press('İptal et');
  type('İptal nedeni', '  ');
  // Two blanks don't satisfy the minimum of one character that a cancellation asks for.
  expect(screen.getByRole('button', { name: 'Kaydet' })).toBeDisabled();
  type('İptal nedeni', 'Yanlış alıcı');
  await press('Kaydet');
  await press(/Yanlış alıcı/);
  // The only e-document of the invoice is now cancelled, so the panel counts it as free and shows
  // the button again.
  await press('e-Belge oluştur');
});

test('the settings keep what a colleague has changed meanwhile, and reopen as they were saved', async () => {
  await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/e-documents/settings' });
  // One character is too short for a series, and the form must say so.
  fireEvent.changeText(await screen.findByLabelText('e-Arşiv Fatura'), 'i');
  await press('Kaydet');
  await screen.findByText('Seri 3 karakter (harf/rakam) olmalıdır.');
  // The small i has to become a plain I: Turkish capitals would give İAR, which the preview below
  // would not match.
  type('e-Arşiv Fatura', 'iar');
  screen.getByText(/IAR2026000000001/);

  const settings = await eDocumentApi.settings().fetch();
  // Saved past the open form, as a colleague's change on another device would be. The form still
  // holds the old street at this moment.
  await eDocumentApi.saveSettings({ ...settings, street: 'Yeni Sanayi Caddesi' });
  await press('Kaydet');
  await screen.findByText(/e-Belge ayarları kaydedildi/);
  await screen.findByDisplayValue('Yeni Sanayi Caddesi');
  // Both changes must survive: the colleague's street and this form's series, with the other
  // series as they were.
  expect(await eDocumentApi.settings().fetch()).toMatchObject({
    street: 'Yeni Sanayi Caddesi',
    series: { ...settings.series, EARSIV: 'IAR' },
  });
});
