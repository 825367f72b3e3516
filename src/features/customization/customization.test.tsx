/*
 * Drives the customization screen as a signed-in user would and then reads the stored settings
 * back to see what a save left behind. Tests that go through `openTab` start on the look tab and
 * switch to the one they are about; the menu test starts a screen earlier, so that there is
 * something to go back to. Saves go through the real forms, while `customization` and `apiClient`
 * are called directly to act as a colleague or to check a result. Screen texts are matched in
 * Turkish, so a changed label or message breaks the tests that look for it.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { apiClient, invalidateQueries, uploadPickedFile } from '@/data';
import { startSignedIn, uploadAs } from '@/data/testing';
import { pickFromGallery } from '@/devices/pick-files';
import { DEFAULT_CHART_COLORS } from '@/domain';
import { press, type } from '@/ui/testing';
import { customization } from './customization-api';

// Only the gallery picker is replaced, since no test can operate it; the rest of the module stays
// real.
jest.mock('@/devices/pick-files', () => ({
  ...jest.requireActual('@/devices/pick-files'),
  pickFromGallery: jest.fn(),
}));

/**
 * Waits for the text of a company without a logo before pressing a tab, so it works only while no
 * logo is stored. The service is returned for tests that need requests to fail.
 */
async function openTab(name: string, email?: string) {
  const { service } = await startSignedIn({ email });
  renderRouter('./src/app', { initialUrl: '/settings/customization' });
  await screen.findByText('Logo yüklenmedi.');
  await press(name, 'tab');
  return service;
}

/**
 * Gives false both for a switch that is off and for one that is not on the screen.
 */
const isOn = (name: string) => screen.queryByRole('switch', { name, checked: true }) !== null;

describe('the look', () => {
  test('a logo is picked, checked and shown everywhere, beside what a colleague changes meanwhile', async () => {
    await openTab('Görünüm');
    // The file ending comes from the MIME type: image/gif yields logo.gif. The picker must have
    // its answer before the button is pressed.
    const pick = async (mimeType: string, size: number) => {
      const [, ending] = mimeType.split('/');
      jest
        .mocked(pickFromGallery)
        .mockResolvedValue({ uri: `file:///logo.${ending}`, name: `logo.${ending}`, mimeType, size });
      await press('Logo seç (PNG/JPEG, en fazla 2 MB)');
    };
    await pick('image/gif', 100);
    await screen.findByText(/Logo PNG veya JPEG olmalıdır\./);
    // One byte over 2 MB is refused, and the pick below with exactly 2 MB passes, so the limit
    // itself is allowed.
    await pick('image/png', 2 * 1024 * 1024 + 1);
    await screen.findByText(/Logo en fazla 2 MB olabilir\./);
    uploadAs('logo.png', 'png', 'image/png');
    await pick('image/png', 2 * 1024 * 1024);
    // Before the save the preview shows the picked file from its local address.
    expect(await screen.findByLabelText('Şirket logosu')).toHaveProp('source', [
      expect.objectContaining({ uri: 'file:///logo.png' }),
    ]);

    // Plays the colleague: an icon and a footer are saved past the open form, which holds an
    // unsaved logo at that moment. The later save from the form must keep both.
    const icon = await uploadPickedFile({ uri: 'file:///icon.png', name: 'icon.png', mimeType: 'image/png' });
    await customization.branding.update({
      logoFileId: null,
      iconFileId: icon.id,
      primaryColor: null,
      documentFooter: 'Teşekkür ederiz.',
    });
    // The spaces around the name are there to be trimmed; the stored value is expected without
    // them.
    type('Panelde görünen ad', ' Çınar ');
    await press('Görünümü kaydet');
    await screen.findByText(/Görünüm kaydedildi\./);
    const stored = await customization.branding.get().fetch();
    expect(stored).toMatchObject({
      iconFileId: icon.id,
      documentFooter: 'Teşekkür ederiz.',
      displayName: 'Çınar',
    });
    // `toMatchObject` ignores additional properties, so the absence of a tagline nobody entered
    // needs a check of its own.
    expect(stored).not.toHaveProperty('tagline');
    // After the save the logo comes from the stored address, with the file id as its cache key,
    // instead of from the local file.
    await waitFor(() =>
      expect(screen.getByLabelText('Şirket logosu')).toHaveProp('source', [
        { uri: stored.logoUrl, cacheKey: stored.logoFileId },
      ]),
    );
    // Reads the stored file back; its content is the text given to `uploadAs`.
    const logo = await fetch(stored.logoUrl ?? '');
    expect(await logo.text()).toBe('png');

    await press('Logoyu kaldır');
    await press('Görünümü kaydet');
    await screen.findByText('Logo yüklenmedi.');
    const left = await customization.branding.get().fetch();
    // Taking the logo away must not take the icon along, although both belong to the branding.
    expect([left.logoFileId, left.iconFileId]).toEqual([undefined, icon.id]);
  });

  test('a refusal shows at its field, and what was typed stays when the answer comes anew', async () => {
    await openTab('Görünüm');
    await screen.findByLabelText('Slogan');
    // One character more than the 60 allowed. This refusal is awaited only after the save is
    // pressed, whereas the contrast message appears while typing.
    type('Slogan', 'Ş'.repeat(61));
    type('Renk kodu (#RRGGBB)', '#FFFF00');
    await screen.findByText('Beyaz metinle kontrast yetersiz (1.1:1, en az 4.5:1).');
    expect(screen.getByRole('button', { name: 'Görünümü kaydet' })).toBeDisabled();
    // A colour with enough contrast makes the button usable again, so that the save can get as far
    // as the slogan.
    await press('Renk #1F4E9C', 'radio');
    await press('Görünümü kaydet');
    await screen.findByText('En fazla 60 karakter.');
    // Outdates everything read under this prefix while the form holds unsaved input, which the new
    // answer must not overwrite.
    await act(async () => invalidateQueries('settings:'));
    expect(screen.getByLabelText('Renk kodu (#RRGGBB)')).toHaveDisplayValue('#1F4E9C');
  });

  test('nobody saves defaults over colours that could not be read', async () => {
    const service = await openTab('Yerleşim');
    await screen.findByRole('button', { name: 'Yerleşimi kaydet' });
    // Layout and chart colours are parts of one appearance answer, which has been read by now. The
    // failure is set to repeat 99 times so that further attempts do not get through before
    // `recover` is called.
    const recover = service.fail({ on: /^GET customization\/appearance/, outcome: 500, times: 99 });
    await press('Grafikler', 'tab');
    await screen.findByRole('button', { name: 'Tekrar dene' });
    // With `DEFAULT_CHART_COLORS` in the form instead of an error, a save would replace the
    // company's real colours.
    expect(screen.queryByRole('button', { name: 'Grafik renklerini kaydet' })).toBeNull();
    recover();
    await press('Tekrar dene');
    await screen.findByRole('button', { name: 'Grafik renklerini kaydet' });
  });

  test('colours of one’s own replace a palette once each of them is whole', async () => {
    await openTab('Grafikler');
    // The palette fills all colours first; changing one of them then turns the choice into a
    // custom one.
    await press('Pastel paleti', 'radio');
    type('Satış', '#12');
    await screen.findByText('Renk #RRGGBB biçiminde olmalıdır.');
    await screen.findByText('Renkler (özel)');
    expect(screen.getByRole('button', { name: 'Grafik renklerini kaydet' })).toBeDisabled();
    type('Satış', '#12ab9f');
    await press('Grafik renklerini kaydet');
    await screen.findByText(/Grafik renkleri kaydedildi; şirketteki herkes için uygulandı\./);
    // Only sales was typed, and it is stored in capitals; income keeps the colour of the pastel
    // palette.
    expect(await customization.chartColors.get().fetch()).toMatchObject({
      palette: 'ozel',
      colors: { sales: '#12AB9F', income: '#5FB896' },
    });
    // The same colour in small letters counts as no change, so there is nothing to save.
    type('Satış', '#12ab9f');
    expect(screen.getByRole('button', { name: 'Grafik renklerini kaydet' })).toBeDisabled();
  });
});

describe('modules', () => {
  test('one takes along what it needs and what needs it, but no further', async () => {
    await openTab('Modüller');
    await press('Cari Hesaplar', 'switch');
    // These three need the module that went off. Official accounting needs one of the three, not
    // the module itself, and therefore stays on.
    expect(['Satış ve Alış', 'Kasa ve Banka', 'CRM ve İletişim'].map(isOn)).toEqual([false, false, false]);
    expect(['Resmî Muhasebe', 'e-Belge', 'Online Tahsilat'].map(isOn)).toEqual([true, true, true]);
    await press('Modülleri kaydet');
    await screen.findByText(/Resmî Muhasebe modülü için Kasa ve Banka açık olmalıdır\./);

    // Off and on again: switching it on brings back cash and bank, which it needs, but not the
    // current accounts that cash and bank needs in turn.
    await press('Resmî Muhasebe', 'switch');
    await press('Resmî Muhasebe', 'switch');
    expect(['Kasa ve Banka', 'Cari Hesaplar'].map(isOn)).toEqual([true, false]);
  });

  test('the menu behind the screen loses one that goes off, and it stays off when the tab opens again', async () => {
    await startSignedIn();
    renderRouter('./src/app', { initialUrl: '/menu' });
    await screen.findByText('Web Servis (API)');
    await press(/^Kişiselleştirme \(şirket\)/);
    await screen.findByText('Logo yüklenmedi.');
    await press('Modüller', 'tab');
    await press('Web Servis (API)', 'switch');
    await press('Modülleri kaydet');
    await screen.findByText(/Modüller güncellendi\./);
    // Leaving the tab and coming back opens it anew, so the switch has to show what was stored and
    // not what was left in the form.
    await press('Görünüm', 'tab');
    await screen.findByText('Logo yüklenmedi.');
    await press('Modüller', 'tab');
    await screen.findByRole('switch', { name: 'Web Servis (API)', checked: false });
    act(() => router.back());
    await screen.findByText('Kişiselleştirme (şirket)');
    // The menu was mounted all along, so the entry can vanish only if the save made it read its
    // modules again.
    await waitFor(() => expect(screen.queryByText('Web Servis (API)')).toBeNull());
  });
});

test('new records take the numbers that were set, and other rows keep what is typed in them', async () => {
  await openTab('Belge numaraları');
  await screen.findByText('Cari hesap kodu');
  const prefixes = () => screen.getAllByLabelText('Önek');
  // The fields are looked up at each call, and the fallback to the root only keeps the argument
  // defined.
  const typeIn = (row: number, text: string) => fireEvent.changeText(prefixes()[row] ?? screen.root, text);
  typeIn(0, '-');
  await screen.findByText('Önek harf/rakamla başlamalı; en fazla 12 karakter.');
  typeIn(0, 'müş. /a');
  typeIn(1, 'STOK');
  // The preview must show the cleaned prefix, MUS/A, followed by at least one zero of padding.
  const next = screen.getByText(/^Sıradaki numara: MUS\/A0/);
  fireEvent.press(screen.getAllByRole('button', { name: 'Kaydet' })[0] ?? screen.root);
  await waitFor(() => expect(screen.getAllByRole('button', { name: 'Kaydet' })[0]).toBeDisabled());
  // Saving the first row refreshes the list, yet the unsaved text in the second row has to
  // survive.
  expect(prefixes()[1]).toHaveDisplayValue('STOK');
  const { code } = await apiClient.post<{ code: string }>('current-accounts', {
    name: 'Yeni',
    type: 'CUSTOMER',
  });
  // The number promised by the preview is the code that the next new account really gets.
  expect(next).toHaveTextContent(`Sıradaki numara: ${code}`);
});

test('those who may not change it see how it is, and no form', async () => {
  // This user lacks the permission to change settings, so the tabs show values in place of forms.
  await openTab('Modüller', 'depo@ornek.test');
  await screen.findByText('Üretim');
  expect(screen.queryByRole('button', { name: 'Modülleri kaydet' })).toBeNull();
  await press('Grafikler', 'tab');
  await screen.findByText(DEFAULT_CHART_COLORS.colors.income);
});
