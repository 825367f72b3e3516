import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { PermissionResponse } from 'expo-camera';
import { AppState, type AppStateStatus } from 'react-native';
import { CAMERA_DEVICE } from '@/domain';
import { BarcodeScannerSheet } from './barcode-scanner-sheet';

/**
 * Jest lifts `jest.mock` above the imports and lets its factories use outside variables only when
 * their names begin with `mock`. They are read when a mock is called, by which time `beforeEach`
 * has filled them.
 */
let mockPermission: Partial<PermissionResponse>;
let mockSee: (code: { type: string; data: string }) => void;
let mockChooseImage: (answer: object) => void;
let mockDevice = CAMERA_DEVICE;

jest.mock('expo-camera', () => ({
  CameraView: ({ onBarcodeScanned }: { onBarcodeScanned: typeof mockSee }) => {
    // Keeps the handler of the latest drawing. It stays after the camera is gone, so a test can
    // still send a code to a closed sheet.
    mockSee = onBarcodeScanned;
    return null;
  },
  Camera: {
    getCameraPermissionsAsync: async () => mockPermission,
    requestCameraPermissionsAsync: async () => mockPermission,
    scanFromURLAsync: async () => [{ type: 512, data: '012345678905' }],
  },
}));
jest.mock('expo-image-picker', () => ({
  getMediaLibraryPermissionsAsync: async () => ({ granted: true }),
  launchImageLibraryAsync: () =>
    new Promise((resolve) => {
      // Leaves the choice open until the test answers, so that the app can go to the background in
      // between.
      mockChooseImage = resolve;
    }),
}));

jest.mock('./scanner-store', () => ({ useScannerDevices: () => ({ active: mockDevice }) }));

let goTo: (state: AppStateStatus) => Promise<void>;

beforeEach(() => {
  jest.useFakeTimers();
  mockPermission = { granted: true };
  mockDevice = CAMERA_DEVICE;
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    // Each new listener replaces the one before, so `goTo` reaches the last one registered.
    goTo = (state) => act(async () => listener(state));
    return { remove: () => {} };
  });
});
afterEach(() => {
  jest.useRealTimers();
});

const see = (data: string, type = 'ean13') => act(async () => mockSee({ type, data }));
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const press = (label: string) => act(async () => void fireEvent.press(screen.getByText(label)));

async function open(onCode: (code: string) => unknown = () => false) {
  const codes: string[] = [];
  const sheet = (visible: boolean) => (
    <BarcodeScannerSheet
      visible={visible}
      onClose={() => {}}
      onCode={(code) => {
        codes.push(code);
        return onCode(code);
      }}
    />
  );
  render(sheet(true));
  // Lets the permission's promise settle; before that no camera is drawn and `mockSee` has no
  // handler of this sheet.
  await pass(0);
  return { codes, show: (visible: boolean) => screen.rerender(sheet(visible)) };
}

test('a code is handed on once until it has left the view, and another one at once after its refusal', async () => {
  const { codes } = await open();
  for (const code of ['8690001', '8690001', '8690002', '8690002']) await see(code);
  // Each sighting starts the wait anew: 3800 ms pass in all, but never 2000 without the code, so
  // it is held back. Only the full 2000 afterwards let it through again.
  for (const pause of [1900, 1900]) {
    await pass(pause);
    await see('8690002');
  }
  expect(codes).toEqual(['8690001', '8690002']);
  await pass(2000);
  await see('8690002');
  expect(codes).toHaveLength(3);
});

test('no code is read while one is worked on, after it was taken and once the sheet is closed', async () => {
  let answer = (_: boolean) => {};
  // Every call puts its own `resolve` into `answer`, so `answer` settles the code handed on last.
  const { codes, show } = await open(() => new Promise((resolve) => (answer = resolve)));
  await see('8690001');
  await see('8690002');
  await act(async () => answer(true));
  await see('8690003');
  show(false);
  await see('8690004');
  expect(codes).toEqual(['8690001']);

  show(true);
  // No time has passed since this code was taken, so it is still held back after reopening, while
  // another one gets through.
  await see('8690001');
  await see('8690002');
  expect(codes).toEqual(['8690001', '8690002']);
});

test('a scanner’s codes wait for their turn, and each counts as often as it was read', async () => {
  mockDevice = { ...CAMERA_DEVICE, inputMode: 'both' };
  let answer = (_: boolean) => {};
  const { codes, show } = await open(() => new Promise((resolve) => (answer = resolve)));
  const scan = (code: string) =>
    fireEvent.changeText(screen.getByLabelText('Barkod okuma alanı'), `${code}\n`);
  for (const code of ['8690001', '8690001', '8690002', '8690003']) scan(code);
  // Unlike the scanner's codes, one from the camera is dropped while another is worked on, not
  // queued.
  await see('8690004');
  expect(codes).toEqual(['8690001']);
  await act(async () => answer(false));
  await act(async () => answer(false));
  expect(codes).toEqual(['8690001', '8690001', '8690002']);

  show(false);
  // 8690003 was still waiting when the sheet closed. It must not turn up now or after reopening,
  // so the next code is 8690005.
  await act(async () => answer(false));
  show(true);
  await pass(0);
  scan('8690005');
  expect(codes.slice(3)).toEqual(['8690005']);
});

test('leaving the app pauses the camera, but not the gallery, which Android counts as leaving', async () => {
  const { codes } = await open();
  await press('Galeriden görsel seç');
  await goTo('background');
  await act(async () => mockChooseImage({ assets: [{ uri: 'file:///cache/a.jpg' }] }));
  await goTo('active');
  // The photo's twelve digits arrive as thirteen, with a zero in front.
  expect(codes).toEqual(['0012345678905']);
  expect(screen.queryByText('Taramaya devam')).toBeNull();

  await goTo('background');
  await goTo('active');
  await press('Taramaya devam');
  await see('8690001');
  expect(codes).toHaveLength(2);
});

test('a permission given in the system’s settings counts on return', async () => {
  // Without a `status`, `canAskAgain` alone decides, which makes this blocked.
  mockPermission = { granted: false, canAskAgain: false };
  const { codes } = await open();
  await screen.findByText('Ayarlara git');
  await goTo('background');
  mockPermission = { granted: true };
  await goTo('active');
  await see('8690001');
  expect(codes).toEqual(['8690001']);
});
