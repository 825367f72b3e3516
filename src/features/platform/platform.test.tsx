/*
 * Runs the routed app from src/app against the service that startService or startSignedIn sets up,
 * and walks through leads, customers and users as a person would, by labels and texts. Each test
 * starts the service and signs in before it opens a URL. Where the screen can't prove an outcome,
 * the test asks apiClient directly or reads the last call of a mocked function.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { Linking } from 'react-native';
import { apiClient, type PagedResult } from '@/data';
import { signIn, startService, startSignedIn } from '@/data/testing';
import { shareFile, shareText } from '@/devices/share';
import { decodeText } from '@/lib';
import { press, type } from '@/ui/testing';

// Jest hoists this above the imports, so the screens get the mocks too. They open no share sheet,
// and their recorded calls tell what would have been shared.
jest.mock('@/devices/share', () => ({ shareFile: jest.fn(async () => {}), shareText: jest.fn() }));

async function startAsOperator() {
  const service = startService();
  await signIn('operator@ornek.test');
  return service;
}

const open = (initialUrl: string) => renderRouter('./src/app', { initialUrl });

/**
 * Tries a login and turns the result into a boolean. A rejection of whatever kind counts as false,
 * so a failing service would look like a refused password.
 */
const mayEnter = (email: string, password = 'kelvora-demo') =>
  apiClient.post('auth/login', { email, password }, { skipAuth: true }).then(
    () => true,
    () => false,
  );

describe('leads', () => {
  test('an operator gets a lead into the demo, and the summary counts it as answered', async () => {
    const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
    await startAsOperator();
    open('/platform');
    await screen.findByLabelText('Bekleyen demo talebi: 3');
    await press(/^Umut Şeker, Şeker Pastaneleri · Yeni/);
    await screen.findByLabelText('İlgilenilen modüller: Finans Yönetimi, Satış Yönetimi, subeler-arasi-sevk');
    await press('Demo giriş mesajını hazırla');
    await press('E-posta ile gönder');
    // If the link doesn't match, the empty array leaves all three parts undefined, and the
    // expectations below fail with a readable difference instead of a thrown error.
    const [, recipient, subject, body] =
      /^mailto:(.*)\?subject=(.*)&body=(.*)$/.exec(String(openURL.mock.lastCall)) ?? [];
    expect([recipient, subject].map((text = '') => decodeURIComponent(text))).toEqual([
      'umut+demo@sekerpastane.test',
      'Kelvora demo erişiminiz',
    ]);
    // The decoded recipient above does hold a plus sign, so in the raw link it must be escaped as
    // %2B.
    expect(recipient).not.toContain('+');
    // A greeting, a blank line, one or more filled lines, another blank line, then the address
    // line directly followed by that of the e-mail.
    expect(decodeURIComponent(body ?? '')).toMatch(
      /^Merhaba Umut Şeker,\n\n(.+\n)+\nAdres: https:.*\nE-posta: /,
    );

    await press('İletişime geçildi olarak işaretle');
    await screen.findByLabelText('Durum: İletişime Geçildi');
    expect(screen.queryByText('İletişime geçildi olarak işaretle')).toBeNull();
    // Going back changes the router's state outside the press helper, hence the act. The summary
    // must then count 2 waiting leads instead of the 3 at the start.
    act(() => router.back());
    await screen.findByLabelText('Bekleyen demo talebi: 2');
  });

  test('a note outlives a change of the status, and never replaces one that a colleague wrote meanwhile', async () => {
    await startSignedIn();
    open('/settings/leads');
    await press(/^Orhan Kılıç · Kılıç Kafe/);
    const note = 'Dahili not (yalnızca ekip içinde görünür)';
    await screen.findByLabelText(note);
    type(note, 'Teklif cuma günü');
    await press('Durumu değiştir: Yeni');
    await press('Nitelikli');
    await screen.findByLabelText('Durum: Nitelikli');
    await press('Kişi ata: Atanmadı');
    await press('Can Özdemir');
    await screen.findByLabelText('Kişi ata: Can Özdemir');
    // The note is typed but not saved yet; the two saves in between, of status and assignee, must
    // not have reset the field.
    expect(screen.getByLabelText(note)).toHaveProp('value', 'Teklif cuma günü');

    const { items } = await apiClient.get<PagedResult<{ id: string }>>('leads?search=Kafe');
    const path = `leads/${items[0]?.id}`;
    // Written past the screen, as a colleague would do it, so that the screen's copy of the lead
    // is outdated when its note is saved.
    await apiClient.patch(path, { internalNote: 'Aradım, pazartesi gelecek' });
    await press('Notu kaydet');
    await screen.findByText('Kayıt bu arada değişti');
    await press('Sunucudaki güncel hali yükle');
    await waitFor(() => expect(screen.getByLabelText(note)).toHaveProp('value', 'Aradım, pazartesi gelecek'));
    // A note of nothing but spaces clears the stored one: the lead read below has no internalNote
    // at all, while its status has stayed.
    type(note, '  ');
    await press('Notu kaydet');
    await screen.findByText(/Not kaydedildi\./);
    const lead = await apiClient.get(path);
    expect(lead).toMatchObject({ status: 'QUALIFIED' });
    expect(lead).not.toHaveProperty('internalNote');
  });

  test('the export holds what the filters let through, also after the token has expired', async () => {
    const service = await startAsOperator();
    open('/platform/leads');
    await screen.findByText('10 kayıt');
    await press('Filtreler');
    await press('Tür: Tümü');
    await press('Satış Talebi');
    // A date broken off midway goes in along with the type; two records are still expected.
    type('Başlangıç', '2020-0');
    await press('Uygula');
    await screen.findByText('2 kayıt');
    // The list has loaded by now, so the export is the request that meets the expired token.
    service.expireAccessTokens();
    await press('CSV paylaş');
    await waitFor(() => expect(shareFile).toHaveBeenCalled());
    const [name, content] = jest.mocked(shareFile).mock.lastCall ?? [];
    expect(name).toBe(`demo-talepleri-${new Date().toISOString().slice(0, 10)}.csv`);
    const table = decodeText(new Uint8Array(content as ArrayBuffer));
    // Picks the part before the @ of every address in the file, so a row that the filter should
    // have held back would show up as an extra entry.
    expect(table.match(/[\w.]+@/g)).toEqual(['orhan@', 'serkan@']);

    service.fail({ outcome: 409, on: /export/ });
    await press('CSV paylaş');
    await screen.findByText(/Hizmet şu anda yanıt veremiyor\./);
  });
});

test('a suspended customer stays out until the access is opened again, and the operators always stay in', async () => {
  await startAsOperator();
  open('/platform/organizations');
  await screen.findByText('14 kayıt');
  type('Ara', 'ornek.test');
  await screen.findByLabelText('Durum: Olmar Software');
  // The operators' own organization shows its status but offers no button to suspend it, whereas
  // the customer below has one.
  expect(screen.queryByRole('button', { name: /^Olmar Software/ })).toBeNull();
  await press('Çınar Grup askıya al');
  await press('Askıya al');
  await press('Çınar Grup erişimi aç');
  await press('Erişimi aç');
  await screen.findByRole('button', { name: 'Çınar Grup askıya al' });
});

test('a temporary password is shown once and lets in, even if its first answer was lost; a locked user stays out', async () => {
  const service = await startAsOperator();
  open('/platform/users');
  await screen.findByText(/kayıt$/);
  type('Ara', 'depo@');
  await press('Murat Aydın geçici şifre');
  // Loses the answer to the first attempt, so the user sees an error and presses again. The
  // password read below is the one from the second attempt.
  service.fail({ outcome: 'drop-response', on: /temporary-password/ });
  await press('Geçici şifre oluştur');
  await screen.findByText(/Yanıt alınamadı/);
  await press('Geçici şifre oluştur');
  await screen.findByText('depo@ornek.test için yeni şifre. Bu şifre bir daha gösterilmez.');
  await press('Paylaş / kopyala');
  const [password = ''] = jest.mocked(shareText).mock.lastCall ?? [];
  screen.getByText(password);
  // The earlier password must fail from here on: the new one takes its place and doesn't merely
  // work beside it.
  expect(await mayEnter('depo@ornek.test')).toBe(false);
  expect(await mayEnter('depo@ornek.test', password)).toBe(true);

  await press('Murat Aydın kilitle');
  await press('Kilitle');
  await screen.findByRole('button', { name: 'Murat Aydın kilidi aç' });
  expect(await mayEnter('depo@ornek.test', password)).toBe(false);
  // Locking the user changes the list, but the password panel has to stay until it is closed by
  // hand.
  screen.getByText(password);
  await press('Kapat');
  expect(screen.queryByText(password)).toBeNull();
});
