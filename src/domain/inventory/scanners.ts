/*
 * Defines scanner profiles, the makes they start from, and the way from a raw scan to a code.
 * Stored settings pass through sanitizeScannerSettings, which drops unsound profiles, whereas
 * updateScannerSettingsRequestSchema refuses a whole request with such a profile.
 * resolveScannerDevice then picks one profile out of the settings, the user's choice and the make
 * found by detectScannerBrand. The fields of that profile steer normalizeScan. CAMERA_DEVICE is
 * both the last resort and the base that fills the gaps of new and stored profiles.
 */
import { isRecord, turkishUpperCase } from '@/lib';
import { labelled } from '../core/common/open-table';
import { schema, wholeNumber } from '../core/common/schema';
import { z } from '../core/common/zod';

/**
 * The tuple feeds both the type and the enum in scannerDeviceSchema, so a new mode is added here
 * and the labels follow by type.
 */
export const SCAN_INPUT_MODES = ['camera', 'hardware', 'both'] as const;
export type ScanInputMode = (typeof SCAN_INPUT_MODES)[number];

export const INPUT_MODE_LABELS = labelled<ScanInputMode>({
  camera: 'Kamera',
  hardware: 'Donanım okuyucu (tetik / klavye çıkışı)',
  both: 'Kamera + donanım okuyucu',
});

/** What ends a scan; without a terminator it is a pause. */
export const SCAN_TERMINATORS = ['enter', 'tab', 'none'] as const;
export type ScanTerminator = (typeof SCAN_TERMINATORS)[number];

export const TERMINATOR_LABELS = labelled<ScanTerminator>({
  enter: 'Enter (CR/LF)',
  tab: 'Tab',
  none: 'Yok (sessizlik süresiyle)',
});

/**
 * Stored profiles refer to these keys. If one is removed, sanitizeScannerDevice rejects the
 * profiles that carry it and they vanish from the settings.
 */
export const SCANNER_BRAND_KEYS = [
  'generic',
  'zebra',
  'honeywell',
  'datalogic',
  'urovo',
  'newland',
  'sunmi',
  'chainway',
  'idata',
  'bluetooth',
  'camera',
] as const;
export type ScannerBrandKey = (typeof SCANNER_BRAND_KEYS)[number];

/**
 * A terminator may be missing from the defaults; newScannerDevice then keeps the one of
 * CAMERA_DEVICE.
 */
export type ScannerBrand = {
  key: ScannerBrandKey;
  /**
   * Also the source of default names: scannerBrandName cuts it at the first space followed by a
   * bracket, so 'Urovo (DT40, i6310, RT40)' gives 'Urovo'.
   */
  label: string;
  /** Lower-case texts that give the make away in what a phone says about itself. */
  match: readonly string[];
  /** What a new profile of the make starts with. */
  defaults: { inputMode: ScanInputMode; terminator?: ScanTerminator; hideKeyboard: boolean };
  /** Steps that the user takes on the device, in order. */
  setup: readonly string[];
};

/**
 * Several makes share this one object. newScannerDevice spreads it into each profile, so changing
 * a profile leaves it alone, but changing it here affects all those makes.
 */
const terminalDefaults: ScannerBrand['defaults'] = {
  inputMode: 'hardware',
  terminator: 'enter',
  hideKeyboard: true,
};

/**
 * Stands apart from the list because scannerBrandInfo also falls back to it for unknown keys.
 */
const genericBrand: ScannerBrand = {
  key: 'generic',
  label: 'Diğer el terminali (klavye çıkışlı)',
  match: [],
  defaults: terminalDefaults,
  setup: [
    'Cihazın tarayıcı ayarlarında çıkış modunu “klavye / keyboard wedge” yapın.',
    'Kodun sonuna Enter (CR/LF) eklenmesini açın; eklenemiyorsa sonlandırıcıyı “Yok” seçin.',
  ],
};

/**
 * Order matters to detectScannerBrand, which takes the first make that matches. Match texts must
 * be in lower case, since the phone's text is lower-cased before the comparison. A make with an
 * empty match list can be chosen by hand but is not detected.
 */
export const SCANNER_BRANDS: readonly ScannerBrand[] = [
  {
    key: 'zebra',
    label: 'Zebra (TC, MC, EC serisi — DataWedge)',
    match: ['zebra', 'symbol', 'motorola solutions'],
    defaults: terminalDefaults,
    setup: [
      'DataWedge uygulamasını açın, kullandığınız profili (veya “Profile0”) seçin.',
      '“Keystroke output” bölümünü etkinleştirin; “Intent output” kapalı kalabilir.',
      '“Keystroke output › Basic data formatting” içinde “Send ENTER key” seçeneğini açın.',
      'Profil, Kelvora uygulamasıyla ilişkilendirilmemişse “Associated apps” içine ekleyin.',
    ],
  },
  {
    key: 'honeywell',
    label: 'Honeywell (CT, CK, EDA serisi)',
    match: ['honeywell', 'intermec'],
    defaults: terminalDefaults,
    setup: [
      'Ayarlar › Honeywell Settings › Scanning › Internal Scanner › Default profile’e girin.',
      '“Data Processing Settings › Wedge Method” değerini “Keyboard” yapın.',
      '“Suffix” alanına Enter (\\n) ekleyin.',
    ],
  },
  {
    key: 'datalogic',
    label: 'Datalogic (Memor, Skorpio, Joya)',
    match: ['datalogic'],
    defaults: terminalDefaults,
    setup: [
      'Ayarlar › Scanner settings › Wedge › “Keyboard wedge” açık olsun.',
      '“Formatting › Label suffix” değerini [LF] veya [CR] yapın.',
    ],
  },
  {
    key: 'urovo',
    label: 'Urovo (DT40, i6310, RT40)',
    match: ['urovo', 'ubx'],
    defaults: terminalDefaults,
    setup: [
      'Ayarlar › Scanner (Tarayıcı) › Output mode: “Keyboard / Klavye” seçin.',
      '“Add Enter / Enter ekle” seçeneğini açın.',
    ],
  },
  {
    key: 'newland',
    label: 'Newland (MT90, N7, NLS)',
    match: ['newland'],
    defaults: terminalDefaults,
    setup: [
      'Quick Setting / Scan Setting › Output mode: “Simulate keystroke” seçin.',
      '“Append Enter” (veya sonek: Enter) seçeneğini açın.',
    ],
  },
  {
    key: 'sunmi',
    label: 'Sunmi (L2, V2s, M2)',
    match: ['sunmi'],
    defaults: terminalDefaults,
    setup: [
      'Ayarlar › Scanner › Output mode: “Keyboard (simulate input)” seçin.',
      '“End character” olarak Enter seçin.',
    ],
  },
  {
    key: 'chainway',
    label: 'Chainway (C66, C61, C72)',
    match: ['chainway'],
    defaults: terminalDefaults,
    setup: [
      '“Keyboard Emulator” uygulamasını açıp çıkış türünü “Keyboard” yapın.',
      'Bitiş karakterini “Enter” seçin.',
    ],
  },
  {
    key: 'idata',
    label: 'iData (K1, T1, 70 serisi)',
    match: ['idata'],
    defaults: terminalDefaults,
    setup: [
      'Scanner Tool / Tarayıcı ayarları › Output mode: “Simulate keyboard” seçin.',
      'Sonek (suffix) olarak Enter ekleyin.',
    ],
  },
  {
    key: 'bluetooth',
    label: 'Bluetooth / USB okuyucu (HID)',
    match: [],
    defaults: { inputMode: 'both', terminator: 'enter', hideKeyboard: true },
    setup: [
      'Okuyucuyu kılavuzundaki “HID / klavye modu” barkoduyla HID moduna alın.',
      'Telefonun Bluetooth ayarlarından klavye olarak eşleyin (USB okuyucuda OTG kablosu yeterli).',
      'Okuyucunun sonek ayarı “CR / Enter” olmalıdır (çoğunda varsayılandır).',
    ],
  },
  {
    key: 'camera',
    label: 'Yalnız telefon kamerası',
    match: [],
    defaults: { inputMode: 'camera', hideKeyboard: false },
    setup: ['Ek ayar gerekmez; barkod kameradan okunur. Kod elle de girilebilir.'],
  },
  genericBrand,
];

/** How one kind of scanner delivers its scans. */
export const scannerDeviceSchema = schema(() =>
  z.object({
    id: z.string().trim().min(1).max(64),
    name: z.string().trim().min(1, 'Ad gerekli.').max(80),
    brand: z.enum(SCANNER_BRAND_KEYS),
    inputMode: z.enum(SCAN_INPUT_MODES),
    terminator: z.enum(SCAN_TERMINATORS),
    /** The pause in milliseconds that ends a scan without a terminator. */
    idleMs: wholeNumber().min(40).max(2000),
    prefix: z.string().max(20),
    suffix: z.string().max(20),
    /** Anything shorter is no code. */
    minLength: wholeNumber().min(1).max(64),
    uppercase: z.boolean(),
    /** Keeps the on-screen keyboard away while scanning. */
    hideKeyboard: z.boolean(),
    /** Taken by itself on a terminal of its make. */
    autoAssign: z.boolean(),
    note: z.string().trim().max(200),
  }),
);
/**
 * The parsed form, with id, name and note already trimmed.
 */
export type ScannerDevice = z.infer<typeof scannerDeviceSchema>;

export type ScannerSettings = {
  devices: ScannerDevice[];
  defaultDeviceId: string | null;
};

export const EMPTY_SCANNER_SETTINGS: ScannerSettings & { updatedAt: string | null } = {
  devices: [],
  defaultDeviceId: null,
  updatedAt: null,
};

/**
 * The limit holds for update requests; sanitizeScannerSettings does not cut a longer stored list.
 * The error message of the request schema spells the number out, so the two have to change
 * together.
 */
export const MAX_SCANNER_DEVICES = 50;

/**
 * A reserved id: update requests refuse it for a listed profile, the sanitizer filters it out, and
 * resolveScannerDevice answers it without looking at the list.
 */
export const CAMERA_DEVICE_ID = 'camera';

/** Built in, so it never stands in the list of profiles. */
export const CAMERA_DEVICE: ScannerDevice = {
  id: CAMERA_DEVICE_ID,
  name: 'Telefon kamerası',
  brand: 'camera',
  inputMode: 'camera',
  terminator: 'enter',
  idleMs: 120,
  prefix: '',
  suffix: '',
  minLength: 3,
  uppercase: false,
  hideKeyboard: false,
  autoAssign: false,
  note: '',
};

/**
 * Each profile is checked on its own first; the rules that need the whole list, unique ids and a
 * known default, follow in the refinement. Issues carry the path of the field they belong to.
 */
export const updateScannerSettingsRequestSchema = schema(() =>
  z
    .object({
      devices: z.array(scannerDeviceSchema).max(MAX_SCANNER_DEVICES, 'En fazla 50 tanım eklenebilir.'),
      defaultDeviceId: z.string().max(64).nullable(),
    })
    .superRefine(({ devices, defaultDeviceId }, context) => {
      // Starting with the camera's id does two things: a listed profile can't take it, and it
      // passes as a default although it is not in the list.
      const taken = new Set([CAMERA_DEVICE_ID]);
      devices.forEach((device, index) => {
        if (taken.has(device.id)) {
          context.addIssue({
            code: 'custom',
            path: ['devices', index, 'id'],
            message: 'Tanım kimliği tekrar ediyor.',
          });
        }
        // Added after the check, so the first holder of an id passes and the later ones are
        // reported: 'a', 'b', 'a' gives one issue, at index 2.
        taken.add(device.id);
      });
      // Must run after the loop, when the set holds the id of every profile. A null default needs
      // no match.
      if (defaultDeviceId && !taken.has(defaultDeviceId)) {
        context.addIssue({
          code: 'custom',
          path: ['defaultDeviceId'],
          message: 'Varsayılan tanım listede yok.',
        });
      }
    }),
);
export type UpdateScannerSettingsRequest = z.input<typeof updateScannerSettingsRequestSchema>;

/**
 * Takes any string and always returns a make, so callers need no check for an unknown key.
 */
export const scannerBrandInfo = (key: string): ScannerBrand =>
  SCANNER_BRANDS.find((brand) => brand.key === key) ?? genericBrand;

/** The label without the series in brackets. */
export const scannerBrandName = (key: string) => scannerBrandInfo(key).label.replace(/ \(.*/, '');

/** The make of a terminal from what the phone names as its maker and brand. */
export function detectScannerBrand(maker?: string | null, brand?: string | null): ScannerBrandKey | null {
  // Missing values become empty text, so words like 'undefined' never enter the comparison.
  // toLowerCase ignores the locale: 'IDATA' becomes 'idata' even on a Turkish phone, where a
  // locale-aware version would yield a dotless ı.
  const text = `${maker ?? ''} ${brand ?? ''}`.toLowerCase();
  // A part of the text is enough: 'Motorola Solutions' with 'TC55' contains 'motorola solutions'
  // and gives 'zebra', while 'samsung' matches nothing and gives null.
  return SCANNER_BRANDS.find(({ match }) => match.some((part) => text.includes(part)))?.key ?? null;
}

/**
 * Math.floor leaves 0 to 35, each a single base-36 digit, so the result has exactly the requested
 * length.
 */
const randomBase36 = (length: number) =>
  Array.from({ length }, () => Math.floor(Math.random() * 36).toString(36)).join('');

/**
 * Builds a complete profile without storing it. Each call gives a new id, made of the time and
 * five random characters.
 */
export function newScannerDevice(brand: ScannerBrandKey, name?: string): ScannerDevice {
  const { defaults, match } = scannerBrandInfo(brand);
  // Later spreads win: the camera's values first, then those of the make, then the profile's own.
  // A 'bluetooth' profile thus gets inputMode 'both' but keeps idleMs 120 and minLength 3. An
  // empty name falls back to the make's, and autoAssign is on just for makes that can be detected.
  return {
    ...CAMERA_DEVICE,
    ...defaults,
    id: `dev-${Date.now().toString(36)}-${randomBase36(5)}`,
    brand,
    name: name || scannerBrandName(brand),
    autoAssign: match.length > 0,
  };
}

/** A stored profile with what it lacks filled in, or null when it holds something wrong. */
export function sanitizeScannerDevice(value: unknown): ScannerDevice | null {
  if (!isRecord(value)) return null;
  // The defaults fill absent fields only. A field stored as null overrides its default and fails
  // the schema, which leaves data undefined and the result null. A profile without an id gets the
  // camera's and is filtered out by sanitizeScannerSettings.
  return scannerDeviceSchema.safeParse({ ...CAMERA_DEVICE, ...value }).data ?? null;
}

/**
 * Accepts anything and doesn't fail as a whole: input of the wrong shape gives empty settings, and
 * one unsound profile costs only itself.
 */
export function sanitizeScannerSettings(value: unknown): ScannerSettings {
  const stored = isRecord(value) ? value : {};
  const devices = (Array.isArray(stored.devices) ? stored.devices : [])
    .map(sanitizeScannerDevice)
    .filter((device) => device !== null)
    .filter((device) => device.id !== CAMERA_DEVICE_ID);
  // Looked up among the surviving profiles, so a default that pointed to a dropped one becomes
  // null.
  const defaultDevice = devices.find((device) => device.id === stored.defaultDeviceId);
  return { devices, defaultDeviceId: defaultDevice?.id ?? null };
}

export type ResolvedScannerDevice = {
  device: ScannerDevice;
  /** What decided: the user's choice on this phone, the phone's make, the company's default or nothing. */
  source: 'selected' | 'auto' | 'default' | 'detected' | 'camera';
};

/** The profile that this phone scans with. */
export function resolveScannerDevice(
  { devices, defaultDeviceId }: ScannerSettings,
  selectedId?: string | null,
  detectedBrand?: ScannerBrandKey | null,
): ResolvedScannerDevice {
  // Comes before the search because the camera is not in the list.
  if (selectedId === CAMERA_DEVICE_ID) return { device: CAMERA_DEVICE, source: 'selected' };

  // A choice whose profile has since been deleted finds nothing, and the search goes on as if
  // nobody had chosen.
  const selected = devices.find((device) => device.id === selectedId);
  if (selected) return { device: selected, source: 'selected' };

  // Ranks above the default, so a terminal gets the profile of its make even where another is the
  // default. With several such profiles the first in the list wins. An unknown make equals no
  // brand and matches none.
  const automatic = devices.find((device) => device.autoAssign && device.brand === detectedBrand);
  if (automatic) return { device: automatic, source: 'auto' };

  const standard = devices.find((device) => device.id === defaultDeviceId);
  if (standard) return { device: standard, source: 'default' };

  if (detectedBrand && detectedBrand !== 'camera') {
    // newScannerDevice makes a random id on each call; the fixed one, such as 'preset-sunmi',
    // keeps the same preset recognisable from call to call.
    const preset = { ...newScannerDevice(detectedBrand), id: `preset-${detectedBrand}`, autoAssign: false };
    return { device: preset, source: 'detected' };
  }
  return { device: CAMERA_DEVICE, source: 'camera' };
}

/** Whether codes also come as if somebody typed them. */
export const hasScanner = ({ inputMode }: Pick<ScannerDevice, 'inputMode'>) => inputMode !== 'camera';

/** The code in a raw scan, or null when there is none. */
export function normalizeScan(
  raw: string,
  {
    prefix,
    suffix,
    uppercase,
    minLength,
  }: Pick<ScannerDevice, 'prefix' | 'suffix' | 'uppercase' | 'minLength'>,
): string | null {
  // Removes terminators anywhere, not just at the end, and has to come first: in 'XX1-END\r' the
  // CR would otherwise hide the suffix '-END'.
  let code = raw.replace(/[\r\n\t]/g, '').trim();
  if (code.startsWith(prefix)) code = code.slice(prefix.length);
  // The end is computed from the length because slice(0, -suffix.length) would return nothing for
  // an empty suffix, which every code ends with.
  if (code.endsWith(suffix)) code = code.slice(0, code.length - suffix.length);
  // Trims again, as removing the prefix 'X' from 'X 12' leaves a leading space.
  code = code.trim();
  // Stands after the prefix and suffix checks, so those are compared with the text as it was
  // scanned.
  if (uppercase) code = turkishUpperCase(code);
  // The length counts what is left after stripping. The floor of 1 keeps an empty scan from
  // becoming a code even with a minLength of 0.
  return code.length >= Math.max(1, minLength) ? code : null;
}

/** A raw scan with its control characters made visible. */
export const visibleScanRaw = (raw: string) =>
  raw.replaceAll('\r', '⏎CR').replaceAll('\n', '⏎LF').replaceAll('\t', '⇥TAB');
