/*
 * Tests the price check and the label settings as whole screens against a test service, with
 * printing and sharing mocked. Preferences are written and read back through the API client, so a
 * test can set them before a screen opens and check what was really stored. What goes to paper is
 * judged from the HTML and page size handed to the print mock. The order matters: sign in, store
 * preferences, then open the screen that loads them.
 */
import { act, fireEvent, waitFor, within } from '@testing-library/react-native';
import { printAsync, printToFileAsync } from 'expo-print';
import { renderRouter, screen } from 'expo-router/testing-library';
import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { apiClient } from '@/data';
import { pauseResponses, startSignedIn } from '@/data/testing';
import { sanitizePrintSettings } from '@/domain';

// Both resolve as a successful print would; single calls are made to fail where a test needs it.
jest.mock('expo-print', () => ({
  printAsync: jest.fn(async () => {}),
  printToFileAsync: jest.fn(async () => ({ uri: 'file:///cache/Print/1.pdf' })),
}));
jest.mock('expo-sharing', () => ({ isAvailableAsync: jest.fn(async () => true), shareAsync: jest.fn() }));

const preferences = 'settings/preferences';
const options = { skipTenantHeaders: true };
/**
 * Asks the service itself, so an assertion doesn't rest on what the screen still holds.
 */
const storedSettings = async () =>
  (await apiClient.get<{ printSettings: unknown }>(preferences, options)).printSettings;

const open = (screenName: string) => renderRouter('./src/app', { initialUrl: `/inventory/${screenName}` });

/** The texts of the labels that were printed last, each with its page. */
const printed = () => {
  // Reads the last print call. Splitting at the section tag gives one piece per label, after a
  // first piece with the head of the page, which is skipped. The pattern then removes the rest of
  // the opening tag and the tags inside, leaving the text. If nothing was printed, the list of
  // labels is empty.
  const { html = '', ...page } = jest.mocked(printAsync).mock.lastCall?.[0] ?? {};
  const [, ...labels] = html.split('<section').map((label) => label.replace(/^[^>]*>|<[^>]+>/g, ' '));
  return { page, labels };
};

/**
 * Types a code and submits it as a scanner or the keyboard would. It doesn't wait for the answer,
 * so callers must look for the result themselves.
 */
async function ask(code: string) {
  const field = await screen.findByTestId('price-check-input');
  fireEvent.changeText(field, code);
  await act(async () => void fireEvent(field, 'submitEditing'));
}

describe('the price check', () => {
  test('shows prices and stock, and prints what was looked up, the newest first', async () => {
    await startSignedIn();
    // Two copies, date and company are set so that the print further down can show that stored
    // settings are used.
    const printSettings = { thermal: { copies: 2, showDate: true, showCompany: true } };
    await apiClient.patch(preferences, { printSettings }, options);
    open('price-check');

    // Blanks and small letters are deliberate: the code must still find URN000001.
    await ask(' urn000001 ');
    await screen.findByText('Meşe Yemek Masası 180 cm');
    screen.getByLabelText('KDV dahil fiyat ₺31.350,00');
    screen.getByLabelText('Proje ve Otel (6+ ADET): ₺24.453,00');
    // A single product is not yet worth a list.
    expect(screen.queryByText(/^Okutulanlar/)).toBeNull();

    await ask('URN000003');
    // Looking up the first product again adds no third entry but moves it to the front.
    await ask('URN000001');
    await screen.findByText('Okutulanlar (2)');
    await act(async () => fireEvent.press(screen.getByText('Tümünü yazdır')));
    const { page, labels } = printed();
    expect(page).toEqual({ width: 165, height: 114, textZoom: 100, orientation: 'landscape' });
    // Two products with two copies each make four labels, copies next to each other and the newest
    // product first. Each entry checks another part: name and price on the first pair, then the
    // second product's name, then company and date.
    expect(labels).toEqual([
      expect.stringContaining('Meşe Yemek Masası 180 cm'),
      expect.stringContaining('₺31.350,00'),
      expect.stringContaining('Meşe Sandalye'),
      expect.stringMatching(/Çınar Mobilya .*\d\d\.\d\d\.\d{4}/),
    ]);
  });

  test('the price of the newest code stays, whichever answer comes last, and no product is lost', async () => {
    await startSignedIn();
    open('price-check');
    // Holds back the answer for this code until answerFirst is called, so the later request is
    // answered earlier.
    const answerFirst = pauseResponses(/price-check.*URN000001/);
    await ask('URN000001');
    await ask('URN000003');
    await screen.findByText('Meşe Sandalye');
    await act(async () => answerFirst());
    // The late answer still enters the list, while the panel keeps the product that was asked for
    // last.
    screen.getByText('Okutulanlar (2)');
    within(screen.getByTestId('price-check-result')).getByText('Meşe Sandalye');
  });

  test('tells what a code without a price is, and offers to add the product to those who may', async () => {
    const { service } = await startSignedIn();
    open('price-check');
    // This code belongs to several products, so it isn't missing and nothing may be created for
    // it.
    await ask('KB*MESE');
    await screen.findByText('Bu barkod birden fazla ürüne bağlı.');
    expect(screen.queryByTestId('price-check-create')).toBeNull();
    await ask('8690000000012');
    await screen.findByTestId('price-check-create');

    // The address comes to 19 + 64 = 83 characters, as when a QR code is read in place of a
    // barcode.
    await ask(`https://ornek.test/${'a'.repeat(64)}`);
    await screen.findByText(/Bu kod bir barkod için çok uzun\./);

    // A failed request must not pass for an unknown product, or people would add goods that
    // already exist.
    service.fail({ outcome: 400, on: /price-check/ });
    await ask('URN000001');
    await screen.findByText(/Hizmet şu anda yanıt veremiyor\./);
    expect(screen.queryByTestId('price-check-missing')).toBeNull();

    await ask('8690000000012');
    fireEvent.press(await screen.findByTestId('price-check-create'));
    // The new product form opens with the scanned code already filled in.
    expect(await screen.findByLabelText('Ana barkod')).toHaveProp('value', '8690000000012');
    screen.unmount();

    // This account is told that the product is missing, but gets no way to add it.
    await startSignedIn({ email: 'depo@ornek.test' });
    open('price-check');
    await ask('8690000000012');
    await screen.findByText('“8690000000012” için ürün bulunamadı.');
    expect(screen.queryByTestId('price-check-create')).toBeNull();
  });

  test('a label goes as a PDF to another app, where there is one', async () => {
    await startSignedIn();
    open('price-check');
    await ask('URN000001');
    const share = async () => {
      await act(async () => fireEvent.press(await screen.findByText('Etiketi PDF olarak paylaş')));
    };
    // Applies to one call only: the first press finds no sharing and must stay quiet, the second
    // finds it.
    jest.mocked(isAvailableAsync).mockResolvedValueOnce(false);
    await share();
    expect(shareAsync).not.toHaveBeenCalled();
    await share();
    expect(shareAsync).toHaveBeenCalledWith(
      'file:///cache/Print/1.pdf',
      expect.objectContaining({ mimeType: 'application/pdf' }),
    );

    // An error while the PDF is written has to reach the user as a message.
    jest.mocked(printToFileAsync).mockRejectedValueOnce(new Error('No space left.'));
    await share();
    await screen.findByText(/Etiket yazdırılamadı\./);
  });
});

describe('the label settings', () => {
  test('lower limits wait until the field is left, and all other print settings stay', async () => {
    await startSignedIn();
    // Settings outside the label, such as the A5 paper, are stored first to show that saving
    // leaves them alone.
    const printSettings = sanitizePrintSettings({ paperSize: 'A5', thermal: { labelWidthMm: 72 } });
    await apiClient.patch(preferences, { printSettings }, options);
    open('thermal-settings');

    const height = await screen.findByLabelText('Etiket boyu (mm)');
    // Returns what the field shows right after typing, before it is left.
    const shown = (typed: string) => {
      fireEvent.changeText(height, typed);
      return height.props.value;
    };
    // 300 is cut to 200 at once, while 3 stays although it is below the minimum, because 30 begins
    // with it.
    expect(['', '3', '30', '300', '3'].map(shown)).toEqual(['', '3', '30', '200', '3']);
    fireEvent(height, 'blur');
    expect(height).toHaveProp('value', '15');
    // An emptied field falls back to the last valid height, 15, once it is left.
    shown('');
    fireEvent(height, 'blur');
    expect(height).toHaveProp('value', '15');

    shown('30');
    fireEvent.changeText(screen.getByLabelText('Kopya sayısı'), '4');
    await act(async () => fireEvent.press(screen.getByText('Deneme etiketi yazdır')));
    // The trial print uses the unsaved values. At 72 points to the inch, 72 mm is 204.09 and 30 mm
    // is 85.04, rounded up to 205 and 86. One label comes out although four copies are set.
    expect(printed()).toEqual({
      page: { width: 205, height: 86, textZoom: 100, orientation: 'landscape' },
      labels: [expect.stringContaining('Deneme ürünü 1 kg')],
    });

    fireEvent.press(screen.getByTestId('thermal-save'));
    await screen.findByText(/Termal etiket ayarları kaydedildi\./);
    // Nothing differs from the stored settings any more, so there is nothing to save.
    expect(screen.getByTestId('thermal-save')).toBeDisabled();
    const { thermal } = printSettings;
    expect(await storedSettings()).toEqual({
      ...printSettings,
      thermal: { ...thermal, labelHeightMm: 30, copies: 4 },
    });
  });

  test('a narrower roll narrows the label', async () => {
    await startSignedIn();
    open('thermal-settings');
    fireEvent.press(await screen.findByText('72×100 mm'));
    fireEvent.press(screen.getByLabelText('Rulo genişliği: 80 mm'));
    fireEvent.press(screen.getByText('58 mm'));
    // The 72 mm width no longer fits on the 58 mm roll and is cut to it, and the size that is too
    // wide is no longer offered.
    expect(screen.getByTestId('thermal-width')).toHaveProp('value', '58');
    expect(screen.queryByText('72×100 mm')).toBeNull();
  });

  test('settings that failed to load can’t be overwritten', async () => {
    const { service } = await startSignedIn();
    // Enough failures to outlast automatic retries, until restore ends them.
    const restore = service.fail({ outcome: 400, times: 99, on: /^GET settings.preferences/ });
    open('thermal-settings');
    const retry = await screen.findByText('Tekrar dene');
    // Saving now would write defaults over settings that nobody has seen.
    expect(screen.queryByTestId('thermal-save')).toBeNull();
    restore();
    fireEvent.press(retry);
    // After the reload the button is back, but disabled until something is changed.
    await waitFor(() => expect(screen.getByTestId('thermal-save')).toBeDisabled());
  });
});
