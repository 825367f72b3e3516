/*
 * Walks through sign-up, e-mail verification, password reset and invitation as a user would, with
 * the links taken from the mails that the test service collects. Every test starts signed out and
 * starts a service of its own before it opens a page. The helpers wait for their control to
 * appear, so steps can follow each other across page changes without waits between them.
 */
import { act, fireEvent } from '@testing-library/react-native';
import { type Href, router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { endSession } from '@/data/session/session';
import { setConnected, startService, startSignedIn } from '@/data/testing';

const open = (initialUrl: string) => renderRouter('./src/app', { initialUrl });
/**
 * Finds by accessibility label, and the async act lets the work that the press sets off settle
 * before the next step.
 */
const press = async (label: string | RegExp) => {
  const control = await screen.findByLabelText(label);
  await act(async () => fireEvent.press(control));
};
/** Types into the field on the screen in front; the one below may have a field of the same name. */
const type = async (label: string, text: string) =>
  fireEvent.changeText((await screen.findAllByLabelText(label)).at(-1), text);
/**
 * For links that are found by their visible text; a following step waits for the page they lead
 * to.
 */
const follow = async (link: string) => fireEvent.press(await screen.findByText(link));

const email = 'Ayse@ornek.test';

/**
 * Leaves the result open: it ends with the press on the button, and each test decides what the
 * service answers. The button must stay disabled until the legal texts are accepted, even with all
 * fields filled.
 */
async function signUp() {
  open('/login');
  await follow('Hesabınız yok mu? Hesap oluşturun');
  await type('Şirket / Organizasyon Adı', 'Kaya Ahşap');
  await type('Ad', 'Ayşe');
  await type('Soyad', 'Kaya');
  await type('E-posta', email);
  await type('Şifre', 'Kelvora2026');
  expect(screen.getByLabelText('Hesap Oluştur')).toBeDisabled();
  await press('Yasal metinleri kabul ediyorum');
  await press('Hesap Oluştur');
}

async function signIn(password: string, user = email) {
  await type('E-posta veya kullanıcı adı', user);
  await type('Şifre', password);
  await press('Giriş Yap');
}

// A session left by one test would let the next one in without its sign-in page.
beforeEach(endSession);

test('a new user comes in by the mailed links, also after a lost answer and a forgotten password', async () => {
  const { fail, mails } = startService();
  // Reads the newest mail at the time of the call, so the same helper opens the verification link
  // first and the reset link later.
  const openMail = () => act(async () => router.push(mails.at(-1)?.link as Href));

  // The service registers the account but its answer is lost. The form says that it may have been
  // done, and pressing again with the same entries must lead on instead of failing on an account
  // that exists.
  fail({ outcome: 'drop-response', on: /^POST auth.register/ });
  await signUp();
  await screen.findByText(/işlem yapılmış olabilir/);
  await press('Hesap Oluştur');
  await screen.findByText(/bir doğrulama bağlantısı gönderdik/);
  await openMail();
  await screen.findByText(/E-posta adresiniz doğrulandı/);
  await press('Giriş sayfasına git');

  await follow('Şifremi unuttum');
  await type('E-posta', email);
  await press('Bağlantı Gönder');
  await screen.findByText(/sistemde kayıtlıysa/);
  await openMail();
  // Five characters, below the minimum of eight, so the form stays open and the same link can
  // still be used.
  await type('Yeni şifre', 'kolay');
  await press('Şifreyi Güncelle');
  await screen.findByText(/Şifre en az 8 karakter olmalı/);
  await type('Yeni şifre', 'Kelvora2027');
  await press('Şifreyi Güncelle');
  await screen.findByText(/Şifreniz güncellendi\./);

  // The old password must have stopped working; the new one is tried after it, in the same form.
  await signIn('Kelvora2026');
  await screen.findByText(/E-posta veya şifre hatalı/);
  await signIn('Kelvora2027');
  await screen.findByText('Henüz bir şirketiniz yok');
});

test('whoever never got the first mail comes in by that for a new password', async () => {
  const { mails } = startService();
  await signUp();
  await press('Giriş sayfasına git');
  await follow('Şifremi unuttum');
  await type('E-posta', email);
  await press('Bağlantı Gönder');
  await screen.findByText(/sistemde kayıtlıysa/);
  // The newest mail is now the one for the password. The verification mail was never opened, yet
  // the sign-in below works, so following this link proves the address as well.
  await act(async () => router.push(mails.at(-1)?.link as Href));
  await type('Yeni şifre', 'Kelvora2027');
  await press('Şifreyi Güncelle');
  await signIn('Kelvora2027');
  await screen.findByText('Henüz bir şirketiniz yok');
});

test.each([
  ['that is signed in at once', {}, 'Şirketimi tanımla', 'Şirket adı'],
  ['whose sign-in fails', { outcome: 400, on: /^POST auth.login/ }, 'Giriş sayfasına git', 'Giriş Yap'],
])('an account without verification, %s, leads on', async (_, fault, next, arrival) => {
  // The fault belongs to the automatic sign-in after registration. The first row has none, which
  // the 'outcome' check tells apart.
  const service = startService({ signUp: { emailVerificationRequired: false } });
  if ('outcome' in fault) service.fail(fault);
  await signUp();
  await press(next);
  await screen.findByLabelText(arrival);
  // Goes back where that is possible: the page that reports the new account must not turn up
  // again.
  act(() => void (router.canGoBack() && router.back()));
  expect(screen.queryByText('Hesabınız oluşturuldu')).toBeNull();
});

test('where sign-up is closed there is no form', async () => {
  startService({ signUp: { registrationEnabled: false } });
  open('/register');
  await screen.findByText(/yeni hesap oluşturma şu an kapalıdır/);
  expect(screen.queryByLabelText('Hesap Oluştur')).toBeNull();
});

test('only an answer counts as a link on its way, whatever it says', async () => {
  const { fail } = startService();
  open('/forgot-password');
  await type('E-posta', 'kimse@ornek.test');

  act(() => setConnected(false));
  await press('Bağlantı Gönder');
  await screen.findByText(/İnternet bağlantısı yok/);
  act(() => setConnected(true));
  // A dropped request, a 408 and a 503 all leave it unknown whether a mail was sent, so the form
  // has to report a failure and accept another press.
  for (const outcome of ['drop', 408, 503] as const) {
    fail({ outcome });
    await press('Bağlantı Gönder');
    await screen.findByText(/Bağlantı gönderilemedi|Hizmet şu anda yanıt veremiyor/);
  }
  // A 429 is an answer, and gets the same text as a success. The page thus never tells whether an
  // address has an account.
  fail({ outcome: 429 });
  await press('Bağlantı Gönder');
  await screen.findByText(/sistemde kayıtlıysa/);
});

test('somebody invited chooses a name and a password, and comes into the company in that name', async () => {
  // The phone may be a colleague's.
  const { service } = await startSignedIn();
  // The signed-in setup already holds this mail. It is opened while another user is signed in,
  // which is the case under test.
  const [invitation] = service.mails;
  open('/');
  await screen.findByLabelText('Menü');
  await act(async () => router.push(invitation?.link as Href));
  // Pressed with empty fields first: the form must complain and still accept the same invitation
  // afterwards.
  await press('Hesabı Etkinleştir');
  await screen.findByText(/Girilen bilgileri kontrol edin/);
  await type('Ad', 'Can');
  await type('Soyad', 'Er');
  await type('Şifre', 'kelvora-2026');
  await press('Hesabı Etkinleştir');
  await screen.findByText(/Hesabınız etkinleşti\./);
  await signIn('kelvora-2026', invitation?.to);
  await press(/Çınar Mobilya/);
  // The greeting ends with the first name chosen above, which shows that the invited user is in
  // and not the one from before.
  await screen.findByText(/, Can$/);
  expect(router.canGoBack()).toBe(false);
});

test.each(['/reset-password', '/verify-email', '/accept-invitation'])('%s needs its token', async (page) => {
  const { requests } = startService();
  open(page);
  await screen.findByText(/Geçersiz veya eksik/);
  // Opened without a token, the page must say so at once instead of asking the service.
  expect(requests).toEqual([]);
});
