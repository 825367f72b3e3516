/*
 * Runs the voucher screens through the app's router against a test service, from the user's
 * presses down to the cash balance and stock. The first test books a purchase and cancels it, the
 * second lets the summary fail beside a half-filled form, and the third reaches a voucher from its
 * payment. Each signs in first, as the pages and the direct API calls both work on that session.
 */
import { act, fireEvent } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { finance, inventory } from '@/data';
import { startSignedIn } from '@/data/testing';
import { turkishDay } from '@/lib';
import { press, type } from '@/ui/testing';
import { expenseVouchers } from './expense-vouchers-api';

const open = () => renderRouter('./src/app', { initialUrl: '/finance/expense-vouchers' });

test('a purchase from somebody without invoices is booked once, and taken back whole', async () => {
  const { service } = await startSignedIn();
  const cashBalance = async () =>
    Number(
      (await finance.cash.summary().fetch()).accounts.find(({ name }) => name === 'Merkez Kasa')?.balance,
    );
  const [stool] = (await inventory.products.list({ search: 'Ihlara' }).fetchPage(1)).items;
  const readStool = () => inventory.products.get(stool?.id ?? '').fetch();
  const stock = async () => Number((await readStool()).stockAvailable);
  // Balances are compared with what they were before, so the test doesn't depend on the amounts
  // the test data starts with.
  const [cashBefore, stockBefore] = [await cashBalance(), await stock()];

  // The spy lets calls through to the real `create`; it is there to read the last request below.
  const create = jest.spyOn(expenseVouchers, 'create');
  open();
  await press('Yeni gider pusulası');
  type('Malı satan / işi yapan', 'Mustafa Gökçe');
  await press(/^Gelir vergisi stopajı/);
  await press('%15');
  await press('Tutar girişi: Brüt tutar giriyorum');
  await press('Ödenecek net tutarı giriyorum');
  await press('Stoktan ürün ekle');
  await press(/Bar Taburesi Ihlara/);
  await press('Varyant BTI-75-SIYAH');
  type('Miktar', '2');
  type('Net birim fiyat', '1.250');
  // The net is 2 × 1.250 = 2.500. At 15% withheld that is 85% of the gross, so the gross is 2.500
  // / 0,85 = 2.941,18 and the tax 441,18.
  screen.getByLabelText('Brüt: ₺2.941,18');
  screen.getByLabelText('Giriş deposu: Merkez Depo');

  screen.getByDisplayValue(/^Bar Taburesi Ihlara.* · .*Siyah/);

  // Switching to the summary takes the form's save button away; the steps after the return go on
  // with the values typed before.
  await press('Stopaj özeti');
  expect(screen.queryByText('Pusulayı düzenle')).toBeNull();
  await press('Pusulalar');
  await press(/^Ödenen kasa/);
  await press(/^Merkez Kasa/);
  // Nobody is owed what an unnamed account would be owed.
  await press(/^Ödeme: /);
  await press(/^Cariye alacak yaz/);
  // The voucher has a person's name but no current account, so it can't be credited to one.
  expect(screen.getByRole('button', { name: 'Pusulayı düzenle' })).toBeDisabled();
  await press(/^Ödeme: /);
  await press(/^Peşin ödendi/);
  // The answer to the first press is lost, so the form is sent again. Booked twice, cash would
  // fall by 5.000 and stock rise by 4; the checks below expect 2.500 and 2.
  service.fail({ outcome: 'drop-response', on: /^POST expense-vouchers/ });
  await press('Pusulayı düzenle');
  await press('Pusulayı düzenle');
  await screen.findByText(/düzenlendi: ₺2.500,00 ödenecek, ₺441,18 stopaj\.$/);
  expect(await cashBalance()).toBe(cashBefore - 2500);
  expect(await stock()).toBe(stockBefore + 2);
  const black = (await readStool()).variants.find(({ sku }) => sku === 'BTI-75-SIYAH');
  expect(create.mock.lastCall?.[0].lines).toMatchObject([{ productVariantId: black?.id }]);
  const [voucher] = await expenseVouchers.list().fetch();
  expect(voucher).toMatchObject({ personName: 'Mustafa Gökçe', lines: [{ amount: '2941.18' }] });

  await press(/diğer işlemler$/);
  await press(/pusulayı iptal et$/i);
  type('İptal nedeni', 'Yanlış kişi');
  await press('İptal et');
  await screen.findByText(/İptal edildi: Yanlış kişi/);
  // Cancelling has to undo both sides, the money paid and the goods received.
  expect(await cashBalance()).toBe(cashBefore);
  expect(await stock()).toBe(stockBefore);
});

test('a summary that fails says so, and leaves the half-filled form as it is', async () => {
  const { service } = await startSignedIn();
  open();
  await press('Yeni gider pusulası');
  type('Malı satan / işi yapan', 'Döndü Karataş');
  // Fails up to nine matching requests, so that a repeated one doesn't bring the summary after
  // all.
  service.fail({ outcome: 500, on: /withholding/, times: 9 });
  await press('Stopaj özeti');
  await screen.findByRole('button', { name: 'Tekrar dene' });
  await press('Pusulalar');
  await screen.findByDisplayValue('Döndü Karataş');
});

test('the payment of a voucher leads to the voucher, where alone it is taken back', async () => {
  await startSignedIn();
  const { accounts } = await finance.cash.summary().fetch();
  const cashAccountId = accounts.find(({ name }) => name === 'Merkez Kasa')?.id;
  await expenseVouchers.create({
    personName: 'Mustafa Gökçe',
    documentDate: turkishDay(new Date()),
    withholdingRate: 10,
    amountBasis: 'GROSS',
    settlement: 'CASH',
    cashAccountId,
    lines: [{ description: 'Nakliye', quantity: '1', unitPrice: '500' }],
  });
  renderRouter('./src/app', { initialUrl: `/finance/cash/${cashAccountId}` });
  const [lead] = await screen.findAllByRole('button', { name: /gider pusulası$/i });
  await act(async () => fireEvent.press(lead ?? screen.root));
  await screen.findByText('Ödenen net');
  // The payment can't be reversed by itself: that would return the cash and leave the voucher
  // standing.
  expect(screen.queryByText('Ters kayıt')).toBeNull();
});
