/*
 * Checks how raw scans become codes, how scanner profiles are created, cleaned and validated, and
 * which profile a phone ends up with. Most cases are table rows that run through a single
 * function. Profiles are built on CAMERA_DEVICE, so a row names just the fields that matter to it
 * and the camera's values, such as a minLength of 3, decide the rest. Nothing is shared between
 * tests but constants and the deviceOf helper.
 */
import {
  CAMERA_DEVICE,
  detectScannerBrand,
  newScannerDevice,
  normalizeScan,
  resolveScannerDevice,
  type ScannerDevice,
  sanitizeScannerSettings,
  updateScannerSettingsRequestSchema,
  visibleScanRaw,
} from './scanners';

/**
 * The changes come last, so they can override even the id and the make. Untouched fields keep the
 * camera's values, among them autoAssign: false.
 */
const deviceOf = (id: string, changes: Partial<ScannerDevice> = {}): ScannerDevice => ({
  ...CAMERA_DEVICE,
  id,
  brand: 'zebra',
  ...changes,
});

// '86' fails the camera's minLength of 3, while a minLength of 0 still gives no empty code. A
// prefix counts at the start alone and goes once, so 'XX1' leaves 'X1'. 'x12' keeps its x because
// the prefix is compared before upper-casing.
test.each<[string, Partial<ScannerDevice>, string | null]>([
  ['8690000000012\r\n', {}, '8690000000012'],
  ['86\r\n', {}, null],
  [' \t', { minLength: 0 }, null],
  ['AX1', { prefix: 'X' }, 'AX1'],
  ['XX1-END\r', { prefix: 'X', suffix: '-END', minLength: 1 }, 'X1'],
  ['x12', { prefix: 'X', uppercase: true }, 'X12'],
  ['istanbul', { uppercase: true }, 'İSTANBUL'],
])('the code in the scan %j', (raw, profile, code) => {
  expect(normalizeScan(raw, { ...CAMERA_DEVICE, ...profile })).toBe(code);
});

test('control characters of a raw scan are shown', () => {
  expect(visibleScanRaw('1\t2\r\n')).toBe('1⇥TAB2⏎CR⏎LF');
});

test.each([
  ['Motorola Solutions', 'TC55', 'zebra'],
  [undefined, 'SUNMI', 'sunmi'],
  ['samsung', 'samsung', null],
  [undefined, undefined, null],
])('the make of a phone by %s, %s', (maker, brand, key) => {
  expect(detectScannerBrand(maker, brand)).toBe(key);
});

test('a new profile starts from its make', () => {
  const device = newScannerDevice('zebra');
  expect(device).toMatchObject({
    name: 'Zebra',
    inputMode: 'hardware',
    hideKeyboard: true,
    autoAssign: true,
  });
  expect(device.id).toMatch(/^dev-[0-9a-z]+-[0-9a-z]{5}$/);
  // Bluetooth readers have no match texts, so no phone can be recognised as one and autoAssign
  // starts off.
  expect(newScannerDevice('bluetooth', 'Depo')).toMatchObject({ name: 'Depo', autoAssign: false });
});

test('stored settings keep only sound profiles', () => {
  // Leaving out the note stands for a profile stored without that field; the sanitizer fills in
  // the camera's note, which deviceOf has as well.
  const { note, ...withoutNote } = deviceOf('b');
  // 'a' pauses for less than the 40 ms allowed, 'c' has a null that the defaults don't replace,
  // and 'camera' is a reserved id.
  const devices = [
    deviceOf('a', { idleMs: 20 }),
    withoutNote,
    { id: 'c', prefix: null },
    deviceOf('camera'),
    [],
    7,
  ];
  expect(sanitizeScannerSettings({ devices, defaultDeviceId: 'b' })).toEqual({
    devices: [deviceOf('b', { note })],
    defaultDeviceId: 'b',
  });
  // 'a' was dropped as unsound, so it can't remain the default either.
  expect(sanitizeScannerSettings({ devices, defaultDeviceId: 'a' }).defaultDeviceId).toBeNull();
  expect(sanitizeScannerSettings(null)).toEqual({ devices: [], defaultDeviceId: null });
});

describe('the profile that a phone scans with', () => {
  const devices = [deviceOf('manual'), deviceOf('auto', { autoAssign: true })];
  const settings = { devices, defaultDeviceId: 'manual' };

  // The rows go down the order of precedence. A selected id that no longer exists falls through to
  // the make, and a make without a profile of its own falls through to the default.
  test.each<[Parameters<typeof resolveScannerDevice>, string, string]>([
    [[settings, 'camera', 'zebra'], 'camera', 'selected'],
    [[settings, 'manual', 'zebra'], 'manual', 'selected'],
    [[settings, 'gone', 'zebra'], 'auto', 'auto'],
    [[settings, null, 'sunmi'], 'manual', 'default'],
    [[{ devices, defaultDeviceId: null }, null, 'sunmi'], 'preset-sunmi', 'detected'],
    [[{ devices, defaultDeviceId: null }], 'camera', 'camera'],
  ])('%#', (given, id, source) => {
    const resolved = resolveScannerDevice(...given);
    expect([resolved.device.id, resolved.source]).toEqual([id, source]);
  });
});

// Null means no default, but the key itself must be there. Of the ids 'a', 'camera', 'a' the first
// is free, so the issues stand at indexes 1 and 2.
test.each<[string, object, string[]]>([
  ['the camera as default', { devices: [deviceOf('a')], defaultDeviceId: 'camera' }, []],
  ['no default', { devices: [deviceOf('a')], defaultDeviceId: null }, []],
  ['a default that is missing', { devices: [] }, ['defaultDeviceId']],
  ['a default that is not listed', { devices: [deviceOf('a')], defaultDeviceId: 'b' }, ['defaultDeviceId']],
  [
    'ids that are taken',
    { devices: ['a', 'camera', 'a'].map((id) => deviceOf(id)), defaultDeviceId: null },
    ['devices.1.id', 'devices.2.id'],
  ],
  [
    'too many profiles',
    { devices: Array.from({ length: 51 }, (_, index) => deviceOf(`${index}`)), defaultDeviceId: null },
    ['devices'],
  ],
])('settings with %s', (_, settings, fields) => {
  const issues = updateScannerSettingsRequestSchema.safeParse(settings).error?.issues ?? [];
  expect(issues.map(({ path }) => path.join('.'))).toEqual(fields);
});
