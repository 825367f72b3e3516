import { act, fireEvent } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { endSession, expireSession } from '@/data/session';
import { enterApp, startService } from '@/data/testing';

const open = (initialUrl: string) => renderRouter('./src/app', { initialUrl });
const press = async (name: string | RegExp) => {
  const control = await screen.findByRole('button', { name });
  await act(async () => fireEvent.press(control));
};
const type = async (placeholder: string, text: string) => {
  const field = await screen.findByPlaceholderText(placeholder);
  await act(async () => fireEvent.changeText(field, text));
};

test('a wrong code makes room for the right one, and companies that failed to load for another try', async () => {
  await endSession();
  const service = startService();
  open('/');
  await type('E-posta veya kullanıcı adı', 'guvenli');
  await press('Giriş Yap');
  expect(screen.getByText(/e-posta adresinizi yazın/)).toBeVisible();
  expect(service.requests).toEqual([]);

  await type('E-posta veya kullanıcı adı', ' guvenli@ornek.test ');
  await type('Şifre', 'kelvora-demo');
  await press('Giriş Yap');
  await type('000000', '12 34 56');
  expect(await screen.findByText(/Doğrulama kodu hatalı/)).toBeVisible();
  expect(screen.getByPlaceholderText('000000')).toHaveProp('value', '');

  service.fail({ outcome: 400, on: /tenant.options/ });
  await type('000000', '246810');
  await press('Tekrar dene');
  await press(/Çınar Mobilya/);
  await screen.findByLabelText('Menü');
});

test('a session that ends in a changed form deep in the app leaves nothing behind the sign-in page', async () => {
  await enterApp();
  open('/');
  await screen.findByLabelText('Menü');
  for (const page of ['/finance/cash', '/finance/cash/new'] as const)
    await act(async () => router.push(page));
  await act(async () => fireEvent.changeText(screen.getByLabelText('Açıklama'), 'Kira'));
  await act(expireSession);
  await screen.findByText('Hoş geldiniz');
  expect(router.canGoBack()).toBe(false);
});
