/*
 * Opens six forms as a signed-in user, enters a box's barcode by hand in the scanner and checks
 * that the form asks for the quantity instead of filling it in.
 */
import { renderRouter, screen } from 'expo-router/testing-library';
import { startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';

test.each([
  ['/inventory/reservations', ['Rezervasyon oluştur'], 'Miktar'],
  ['/production/general-new', ['Girdi ekle'], 'Girdi miktarı'],
  ['/production/sheet-new', ['Parça ekle'], 'Adet'],
  ['/production/boms', ['Yeni reçete', 'Bileşen ekle'], 'Miktar'],
  ['/purchase-requests/new', ['Stoktan ürün ekle'], 'Miktar'],
  ['/finance/expense-vouchers', ['Yeni gider pusulası', 'Stoktan ürün ekle'], 'Miktar'],
])('%s asks how much is in a scanned box', async (initialUrl, presses, quantity) => {
  await startSignedIn();
  renderRouter('./src/app', { initialUrl });
  for (const label of [...presses, 'Barkod tara']) await press(label);
  type('Barkodu veya ürün kodunu elle girin', '18691425301806');
  await press('Kodu ara');
  // This hint comes with a pick of another unit, so waiting for it ensures the lookup has ended
  // before the field is read.
  await screen.findByText('Barkod başka bir birimin; içindeki miktarı yazın.');
  expect(screen.getByLabelText(quantity)).toHaveProp('value', '');
});
