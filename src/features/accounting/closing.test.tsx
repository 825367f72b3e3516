import { renderRouter, screen } from 'expo-router/testing-library';
import { startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';

const open = (path: string) => renderRouter('./src/app', { initialUrl: `/accounting/${path}` });

test('a month becomes entries once, also when the answer was lost', async () => {
  const { service } = await startSignedIn({ email: 'muhasebe@ornek.test' });
  open('integration');
  await press('Geçen ay');
  service.fail({ outcome: 'drop-response', on: /^POST accounting\/integrate/ });
  await press('Muhasebeleştir');
  await press('Muhasebeleştir');
  const first = await screen.findByText(/[1-9]\d* fiş oluşturuldu, 0 kayıt atlandı/);
  const [count] = /\d+/.exec(String(first.props.children[1])) ?? [];
  screen.getByRole('button', { name: 'Fişleri gör' });
  await press('Muhasebeleştir');
  await screen.findByText(new RegExp(` 0 fiş oluşturuldu, ${count} kayıt atlandı`));
  expect(screen.queryByRole('button', { name: 'Fişleri gör' })).toBeNull();
});

test('the accounts that are posted to are saved as the service takes them, and shown so from then on', async () => {
  await startSignedIn({ email: 'muhasebe@ornek.test' });
  const { unmount } = open('integration');
  await press(/^Ana hesaplar/);
  type('Kasalar — Kasa', '10x');
  await press('Eşlemeyi kaydet');
  await screen.findByText('Ana hesap kodu 3 haneli olmalıdır.');
  type('Kasalar', '1089');
  await press('Eşlemeyi kaydet');
  await screen.findByText(/Hesap eşlemesi kaydedildi\./);
  unmount();
  open('integration');
  await press(/^Ana hesaplar/);
  expect(screen.getByLabelText('Kasalar — Diğer Hazır Değerler').props.value).toBe('108');
});

test('a year is closed once, with its result', async () => {
  await startSignedIn({ email: 'muhasebe@ornek.test' });
  open('integration');
  const year = new Date().getFullYear();
  await screen.findByRole('button', { name: 'Yılı kapat' });
  type('Yıl', '203');
  expect(screen.getByRole('button', { name: 'Yılı kapat' })).toBeDisabled();
  type('Yıl', `${year}5`);
  await press('Yılı kapat');
  screen.getByText(`${year} yılı kapatılsın mı?`);
  await press('Yılı kapat');
  await screen.findByText(/Dönem net (kârı|zararı): ₺/);
  screen.getByRole('button', { name: /bilanço hesaplarının kapanışı$/ });
  await press('Yılı kapat');
  await press('Yılı kapat');
  await screen.findByText(new RegExp(`^.*${year} yılı kapatılmış\\.`));
});
