/*
 * Drives the app's real routes against a test service and checks both what is shown and what is
 * stored. The tests with a screen sign in first, open a path and then act by visible labels.
 * Trouble is staged on the way, such as a dropped answer, a 503 or a delayed response, to show
 * that nothing is sent twice and that typed text survives. The SMS lengths and the order of a
 * thread are checked without a screen.
 */
import { router } from 'expo-router';
import { act, renderRouter, screen, waitFor } from 'expo-router/testing-library';
import { apiClient, invalidateQueries, messageCampaigns, providers } from '@/data';
import { grant, pauseResponses, startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';
import { engagementApi } from '../crm/engagement-api';
import { smsParts } from './sms-parts';

const open = (path: string) => renderRouter('./src/app', { initialUrl: path });

// A split message loses room in each part: 160 plain letters fit into one, but two parts hold 306,
// which is 153 each. With a letter like ş the limits are 70 and then 134, which is 67 each.
test.each([
  ['letters that a message holds as they are', 'a', { 1: 1, 160: 1, 161: 2, 306: 2, 307: 3 }],
  ['a single other letter', 'ş', { 1: 1, 70: 1, 71: 2, 134: 2, 135: 3 }],
])('a text with %s is charged by its length', (_, letter, partsByLength) => {
  for (const [length, parts] of Object.entries(partsByLength)) {
    // The padding puts 'a' in front, so the second row's text holds exactly one ş, at its end, and
    // that one letter lowers the limit for the whole text.
    expect(smsParts(letter.padStart(Number(length), 'a'))).toEqual({ length: Number(length), parts });
  }
});

test('a message goes to those who were chosen, once', async () => {
  const { service } = await startSignedIn();
  const sent = async () => (await messageCampaigns.list('SMS').fetch()).length;
  const before = await sent();
  open('/crm/sms');
  await press('Cari seç');
  // A comma, a semicolon and a newline stand together between the two entries, so splitting them
  // meets empty pieces.
  type('Ek telefonlar (virgülle)', '0555 555 09 01,;\n12');
  type('Metin', 'Sayın ');
  await press('Cari adı');
  // 'Sayın ' has 6 characters and the inserted '{{cari}}' has 8, which makes 14: the variable
  // counts as it is written, not as it will be filled.
  screen.getByText(/^14 karakter · 1 SMS/);

  // Without an account the request would mean everybody.
  await press('Alıcıları hesapla');
  await screen.findByText(/Cari seçin\.$/);
  await press('SMS gönderimini başlat');
  await screen.findByText(/Girilen bilgileri kontrol edin\.$/);
  expect(await sent()).toBe(before);

  // Ada is picked twice on purpose, and the second pick must not add it again.
  for (const name of ['Ada Mimarlık', 'Akasya', 'Ada Mimarlık']) {
    await press('Cari ekle: seçilmedi');
    await press(new RegExp(`^${name}`));
  }
  // Holds the preview back while Akasya is removed, so the count that then arrives belongs to an
  // older choice and must not appear.
  const release = pauseResponses(/preview/);
  await press('Alıcıları hesapla');
  await press(/^Akasya.* filtresini kaldır/);
  await act(async () => release());
  expect(screen.queryByText(/alıcı \(/)).toBeNull();
  await press('Alıcıları hesapla');
  await screen.findByText(/3 alıcı \(Ada Mimarlık Ltd. Şti\.…\)$/);
  await screen.findByLabelText('Toplam: 3 alıcı');

  // The first send loses its answer, so the user can't tell whether it worked and presses again.
  service.fail({ outcome: 'drop-response', on: /^POST message-campaigns$/ });
  await press('SMS gönderimini başlat');
  await screen.findByText(/işlem yapılmış olabilir/);
  await press('SMS gönderimini başlat');
  await press(/^Sayın {{cari}}/);
  await screen.findByText('Gönderim ayrıntısı');
  await screen.findByText('Ada Mimarlık Ltd. Şti.');
  // Without a word on failures, as there are none.
  screen.getByText(/ \/ 3$/);
  // Two presses have to leave one campaign, not two.
  expect(await sent()).toBe(before + 1);
});

test('a template that one writes fills the next message', async () => {
  const { service } = await startSignedIn();
  // The spy only records the calls; the real send still runs, as the campaign looked for later has
  // to exist.
  const send = jest.spyOn(messageCampaigns, 'send');
  // Fails repeatedly and not just once, so that requests made again on their own keep failing
  // until stop is called.
  const stop = service.fail({ outcome: 503, on: /^GET message-templates/, times: 99 });
  open('/crm/mail');
  await press('Şablonlar', 'tab');
  await screen.findByText(/Hizmet şu anda yanıt veremiyor/);
  // A list that could not be loaded must not look like one that is empty.
  expect(screen.queryByText('Şablon yok')).toBeNull();
  stop();
  await press('Tekrar dene');

  await press('Şablon ekle');
  type('Şablon adı', 'Fuar daveti');
  type('Metin', 'Sizi {{tarih}} günü bekliyoruz.');
  await press('Kaydet');
  await press('Fuar daveti düzenle');
  type('Metin', 'Sizi fuarda bekliyoruz.');
  await press('Kaydet');
  await press('Gönder', 'tab');
  // The template was saved without a subject, so filling from it has to leave this one alone and
  // replace only the text.
  type('Konu', 'Davet');
  await press('Şablondan doldur: Şablon seçin');
  await press('Fuar daveti');
  screen.getByDisplayValue('Davet');
  screen.getByDisplayValue('Sizi fuarda bekliyoruz.');
  await press('Tür: Müşteriler');
  await press('Tedarikçiler');
  await press('Yalnız borcu (bakiyesi) olanlar', 'switch');
  await press('e-posta gönderimini başlat');
  await screen.findByText(/^Davet/);
  expect(send.mock.lastCall?.[0]).toMatchObject({ filter: { type: 'SUPPLIER', withBalanceOnly: true } });

  await press('Şablonlar', 'tab');
  await press('Fuar daveti sil');
  await press('Sil');
  await waitFor(() => expect(screen.queryByText('Fuar daveti')).toBeNull());
});

test('what is typed into the settings stays until it is saved, a refused test shows, and nothing is sent before', async () => {
  await startSignedIn({ company: 1 });
  open('/crm/sms');
  await screen.findByText('Metin *');
  type('Metin', 'Bayram boyunca kapalıyız.');
  await press('SMS gönderimini başlat');
  await screen.findByText(/SMS gönderimi ayarlı değil\. SMS Merkezi › Ayarlar bölümünden ayarlayın\.$/);
  await press('Ayarlar', 'tab');
  await screen.findByText('Şifre / gizli anahtar');
  expect(screen.queryByText('Deneme gönder')).toBeNull();
  type('Kullanıcı adı / API anahtarı', 'cinar-api');
  // Marks the stored settings as outdated while the form is half filled; what they bring must not
  // replace the typed name.
  await act(async () => invalidateQueries('settings:providers:'));
  screen.getByDisplayValue('cinar-api');
  type('SMS başlığı (en fazla 11 karakter)', 'CINAR');
  await press('Kaydet');

  await screen.findByText('Deneme SMS numarası');
  type('Deneme SMS numarası', '0555 555 00 01');
  await press('Deneme gönder');
  // The settings could be saved without a password, so it is the trial message that reveals the
  // lack.
  await screen.findByText(/Son deneme hatası: .*şifre veya anahtar eksik/);
  type('Şifre / gizli anahtar', 'gizli');
  await press('Kaydet');
  await screen.findByText('Şifre (değiştirmek için girin)');
  // The saved password leaves the field, and only the changed label tells that one is stored.
  expect(screen.queryByDisplayValue('gizli')).toBeNull();
  await press('Deneme gönder');
  await screen.findByText(/Son deneme başarılı/);
  const stored = { isActive: true, config: { username: 'cinar-api' } };
  expect(await providers.sms.settings().fetch()).toMatchObject(stored);
});

test('who may only look sees what was sent and the settings', async () => {
  await startSignedIn();
  // Neither managing nor updating is granted, so the send tab is missing and the settings have no
  // save button.
  grant(['crm.view', 'settings.view']);
  open('/crm/mail');
  await screen.findByText('Yaz koleksiyonu');
  expect(screen.queryByRole('tab', { name: 'Gönder' })).toBeNull();
  await press('Ayarlar', 'tab');
  await screen.findByText('smtp.cinarmobilya.test');
  expect(screen.queryByText('Kaydet')).toBeNull();
});

test('a conversation is read and answered', async () => {
  const { service } = await startSignedIn();
  open('/crm/inbox');
  await press(/^905555550187/);
  await screen.findByText(/ · gönderilemedi: 24 saatlik yanıt süresi doldu$/);
  act(() => router.back());
  await press('Beyaz Ev Mobilya (2)');
  await screen.findByText('Meşe olanlardan, aynı kumaşla.');
  expect(screen.getAllByRole('button', { name: 'Gönder' }).at(-1)).toBeDisabled();
  type('Yanıt', '  Tabii, ekliyoruz. ');
  const [conversation] = await engagementApi.conversations().fetch();
  const { accountId = '', contactId = '' } = conversation ?? {};
  // Answers past the screen, so that the conversation is newer than what the screen shows. The
  // reply typed there is then held back, with its text untouched down to the spaces.
  await engagementApi.send({ accountId, to: contactId, body: 'Kargo 650 TL.' });
  await press('Gönder');
  await screen.findByText(/bu arada değişti/);
  // The newest comes first, as the list is drawn from below.
  const messages = screen.getAllByText(/^(Kargo 650 TL|Meşe olanlardan, aynı kumaşla)\.$/);
  expect(messages[0]).toHaveTextContent('Kargo 650 TL.');
  expect(screen.getByLabelText('Yanıt')).toHaveDisplayValue('  Tabii, ekliyoruz. ');
  service.fail({ outcome: 'drop-response', on: /^POST messaging/ });
  await press('Gönder');
  await screen.findByText(/işlem yapılmış olabilir/);
  await press('Gönder');
  await waitFor(() => expect(screen.getByLabelText('Yanıt').props.value).toBe(''));
  // One lost answer and one repeat leave a single reply, with the outer spaces gone.
  expect(await screen.findAllByText('Tabii, ekliyoruz.')).toHaveLength(1);
  act(() => router.back());
  await screen.findByText('Beyaz Ev Mobilya');
});

test('a conversation is in the order in which it was written, however it comes', async () => {
  // The offset matters: 12:13 at +03:00 is 09:13 UTC, 20 minutes before 09:33 UTC, though compared
  // as text it would come after.
  const sent = [
    { id: 'new', createdAt: '2027-02-09T09:33:00Z' },
    { id: 'old', createdAt: '2027-02-09T12:13:00+03:00' },
  ];
  jest.spyOn(apiClient, 'get').mockResolvedValueOnce(sent);
  const thread = await engagementApi.thread('line', 'contact').fetch();
  expect(thread.map(({ id }) => id)).toEqual(['old', 'new']);
});
