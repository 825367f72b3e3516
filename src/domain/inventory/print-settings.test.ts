/*
 * Feeds the two sanitizers stored values of the wrong type, range or shape and compares the whole
 * result with the defaults plus the few fields that should differ.
 */
import {
  DEFAULT_PRINT_SETTINGS,
  DEFAULT_THERMAL_LABEL_SETTINGS,
  type PrintSettings,
  sanitizePrintSettings,
  sanitizeThermalSettings,
  type ThermalLabelSettings,
} from './print-settings';

test.each([[undefined], [null], ['A4'], [{}], [[]], [{ other: 1, thermal: 'x' }]])(
  '%j gives the defaults',
  (stored) => {
    expect(sanitizePrintSettings(stored)).toEqual(DEFAULT_PRINT_SETTINGS);
  },
);

// Numbers out of range are moved to the nearest limit, but NaN has none and gives the default. The
// name 'toString' makes sure that a key which objects inherit isn't taken for a paper size.
test.each<[object, Partial<PrintSettings>]>([
  [
    { marginMm: -5, lineHeight: 3, fontSize: Number.NaN },
    { marginMm: 0, lineHeight: 2.5 },
  ],
  [{ marginMm: '12.5', showTitle: 'false', zebra: true }, { zebra: true }],
  [{ textColor: '#f1f3f4', titleColor: '#FFF', borderColor: '#12345g' }, { textColor: '#F1F3F4' }],
  [{ paperSize: 'toString', fontFamily: 'Arial', defaultFormat: 'PDF' }, { defaultFormat: 'PDF' }],
  [{ customTitle: 'x'.repeat(250), footerText: 7 }, { customTitle: 'x'.repeat(200) }],
  [{ thermal: { copies: 2 } }, { thermal: { ...DEFAULT_THERMAL_LABEL_SETTINGS, copies: 2 } }],
])('print settings: %j', (stored, kept) => {
  expect(sanitizePrintSettings(stored)).toEqual({ ...DEFAULT_PRINT_SETTINGS, ...kept });
});

// A roll of 72 mm isn't offered, so 80 stays and a label of 72.5 mm still fits. No copies at all
// becomes 1, which is also the default.
test.each<[object, Partial<ThermalLabelSettings>]>([
  [{ printerWidthMm: 58, labelWidthMm: 72 }, { printerWidthMm: 58 }],
  [{ printerWidthMm: 72, labelWidthMm: 72.5 }, { labelWidthMm: 72.5 }],
  [{ printerWidthMm: '58', labelWidthMm: 10 }, { labelWidthMm: 20 }],
  [{ copies: 2.5 }, { copies: 3 }],
  [{ copies: 120 }, { copies: 50 }],
  [{ copies: 0 }, {}],
])('label settings: %j', (stored, kept) => {
  expect(sanitizeThermalSettings(stored)).toEqual({ ...DEFAULT_THERMAL_LABEL_SETTINGS, ...kept });
});
