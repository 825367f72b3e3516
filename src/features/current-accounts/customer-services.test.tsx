/*
 * Drives the loyalty and portal screens of an account through the app's routes, and checks what
 * the user sees along with what reaches the service, the mails and the share dialog. Each test
 * starts with open, which signs in, finds the account by a search text and renders the page for
 * its id.
 */
import { fireEvent } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { startSignedIn } from '@/data/testing';
import { Share } from '@/design-system';
import { press, type } from '@/ui/testing';
import { accounts } from './accounts-api';
import { findAccount } from './testing';

/** Opens a screen of the one account that the search finds. */
async function open(page: 'loyalty' | 'portal', search: string, company?: number) {
  const { service } = await startSignedIn({ company });
  const id = await findAccount(search);
  renderRouter('./src/app', { initialUrl: `/current-accounts/${id}/${page}` });
  return { service, id };
}

test('a link that could not be shared has been made all the same', async () => {
  // Sharing fails only after the link has been created, so the message has to report both
  // outcomes.
  const share = jest.spyOn(Share, 'share').mockRejectedValue(new Error('no app'));
  await open('portal', 'Ada Mimarlık');
  await screen.findByText('Henüz portal bağlantısı yok.');
  // Pressing both switches leaves a link without ordering or payment, which the list describes as
  // view only.
  fireEvent.press(screen.getByRole('switch', { name: 'Sipariş verebilsin' }));
  fireEvent.press(screen.getByRole('switch', { name: 'Online ödeyebilsin' }));
  await press('Bağlantı oluştur');
  await screen.findByText(/Bağlantı oluşturuldu, ancak paylaşılamadı\.$/);
  screen.getByText('Yalnız görüntüleme');
  screen.getByText('Süresiz · 0 görüntüleme · 0 sipariş');

  // The second attempt shares the link that exists already; no new one is created for it.
  share.mockResolvedValue({ action: 'sharedAction' });
  await press('Paylaş');
  expect(share).toHaveBeenLastCalledWith({ message: expect.stringMatching(/^https:/) });
  await press(/diğer işlemler$/);
  await press('İptal et');
  await screen.findByText('İptal edildi');
  expect(screen.queryByRole('button', { name: 'Paylaş' })).toBeNull();
});

test('a link is mailed instead of shared when there is an address', async () => {
  // spyOn returns the existing mock if the method is already spied on, so calls from an earlier
  // test are cleared before the final check that nothing was shared.
  const share = jest.spyOn(Share, 'share').mockClear();
  const { service } = await open('portal', 'Ada Mimarlık');
  await screen.findByText('Yeni bağlantı');
  type(/^E-postayla gönder/, 'muhasebe@');
  await press('Bağlantı oluştur');
  screen.getByText('Geçerli bir e-posta girin.');
  // The spaces around the address must be gone by the time the mail is sent.
  type(/^E-postayla gönder/, ' muhasebe@ada.test ');
  type(/^Geçerlilik/, '3a0');
  await press('Bağlantı oluştur');
  await screen.findByText(/Bağlantı oluşturuldu ve muhasebe@ada\.test adresine gönderildi\.$/);
  screen.getByText(/^Son geçerlilik /);
  expect(service.mails.at(-1)?.to).toBe('muhasebe@ada.test');
  expect(share).not.toHaveBeenCalled();
});

test('redeemed points become a credit on the account', async () => {
  const { id } = await open('loyalty', 'Akasya');
  const before = Number((await accounts.get(id).fetch()).balance);
  const points = await screen.findByLabelText('Puan (en az 100)');
  expect(screen.getByRole('button', { name: 'Puanı kullan' })).toBeDisabled();
  // The letter is dropped, which leaves 50 points. They show as ₺25,00, so a point is worth 0.50
  // here, and 50 is still below the minimum of 100.
  fireEvent.changeText(points, '5x0');
  screen.getByText('= ₺25,00 cari alacak');
  await press('Puanı kullan');
  await screen.findByText(/En az 100 puan kullanılabilir\.$/);
  expect(points).toHaveProp('value', '50');

  fireEvent.changeText(points, '200');
  await press('Puanı kullan');
  await screen.findByText('-200');
  expect(points).toHaveProp('value', '');
  // 200 points at 0.50 each give a credit of 100, which lowers the balance by that amount.
  expect(Number((await accounts.get(id).fetch()).balance)).toBe(before - 100);
});

test('points cannot be redeemed while the programme is off', async () => {
  // The third argument signs in to a company whose programme is off.
  await open('loyalty', 'Liman', 1);
  await screen.findByText(/^Sadakat programı kapalı/);
  screen.getByText('Hareket yok.');
  expect(screen.queryByText('Puan kullan')).toBeNull();
});
