/*
 * Turns print settings of unknown shape into complete ones, and holds the defaults and presets
 * that go with them. Each sanitizer reads the stored value field by field through small helpers,
 * which return either a usable value or the default, so that one bad field doesn't cost the user
 * the others. The page settings contain the label settings, and their sanitizer hands that part on
 * to the label sanitizer, which also works alone and behind a schema. A new setting needs its
 * type, its default and its line in the sanitizer.
 */
import { schema } from '../core/common/schema';
import { hexColor } from '../core/common/texts';
import { z } from '../core/common/zod';
import {
  PRINT_FONT_FAMILIES,
  PRINT_FORMATS,
  PRINT_PAPER_SIZES,
  type PrintFontKey,
  type PrintFormat,
  type PrintPaperSize,
} from './print-catalog';

/** How price labels come out of a thermal printer. Lengths are in millimetres, fonts in points. */
export type ThermalLabelSettings = {
  /** The width of the roll. */
  printerWidthMm: 58 | 80;
  /**
   * From 20 up to `printerWidthMm` once sanitized, so a label is never wider than its roll.
   */
  labelWidthMm: number;
  /**
   * From 15 to 200 once sanitized.
   */
  labelHeightMm: number;
  showName: boolean;
  showPrice: boolean;
  showBarcode: boolean;
  showCode: boolean;
  showUnit: boolean;
  showDate: boolean;
  showCompany: boolean;
  priceWithTax: boolean;
  nameFontSize: number;
  priceFontSize: number;
  barcodeHeightMm: number;
  fontFamily: PrintFontKey;
  textColor: string;
  /**
   * A whole number from 1 to 50 once sanitized.
   */
  copies: number;
};

/**
 * `DEFAULT_PRINT_SETTINGS.thermal` is this same object, so changing a field in place would change
 * both. The label width of 58 fits either roll.
 */
export const DEFAULT_THERMAL_LABEL_SETTINGS: ThermalLabelSettings = {
  printerWidthMm: 80,
  labelWidthMm: 58,
  labelHeightMm: 40,
  showName: true,
  showPrice: true,
  showBarcode: true,
  showCode: false,
  showUnit: true,
  showDate: false,
  showCompany: false,
  priceWithTax: true,
  nameFontSize: 10,
  priceFontSize: 22,
  barcodeHeightMm: 10,
  fontFamily: 'arial',
  textColor: '#000000',
  copies: 1,
};

/** How a user's printed pages and exports look. Colours are "#RRGGBB" in capitals. */
export type PrintSettings = {
  /**
   * Wider than the formats of an export request, which takes PDF and XLSX alone: the default here
   * is 'PRINT'.
   */
  defaultFormat: PrintFormat;
  paperSize: PrintPaperSize;
  orientation: 'portrait' | 'landscape';
  /**
   * From 0 to 40 once sanitized; 0 is a valid margin and doesn't bring back the default.
   */
  marginMm: number;
  fontFamily: PrintFontKey;
  /** In points, as `titleFontSize`. */
  fontSize: number;
  titleFontSize: number;
  lineHeight: number;
  textColor: string;
  titleColor: string;
  /** The heads of tables, as the two below. */
  headerBackground: string;
  headerTextColor: string;
  headerBold: boolean;
  borderColor: string;
  borders: 'all' | 'horizontal' | 'none';
  /** Stripes table rows. */
  zebra: boolean;
  /**
   * Sanitized whether or not `zebra` is on, so a chosen colour survives while the stripes are off.
   */
  zebraColor: string;
  titleAlign: 'left' | 'center' | 'right';
  showTitle: boolean;
  /**
   * Cut to 200 characters when sanitized, the same limit as the title of an export request.
   */
  customTitle: string;
  showCompany: boolean;
  showDate: boolean;
  showPageNumbers: boolean;
  footerText: string;
  /**
   * Apart from the page's own settings: the preset with the key 'thermal' patches page fields and
   * leaves this object alone.
   */
  thermal: ThermalLabelSettings;
};

/**
 * The sanitizers return these values unchecked as fallbacks, so each must itself lie within its
 * field's range, and colours must be in capitals.
 */
export const DEFAULT_PRINT_SETTINGS: PrintSettings = {
  defaultFormat: 'PRINT',
  paperSize: 'A4',
  orientation: 'portrait',
  marginMm: 12,
  fontFamily: 'system',
  fontSize: 10,
  titleFontSize: 16,
  lineHeight: 1.4,
  textColor: '#202124',
  titleColor: '#202124',
  headerBackground: '#F1F3F4',
  headerTextColor: '#202124',
  headerBold: true,
  borderColor: '#DADCE0',
  borders: 'horizontal',
  zebra: false,
  zebraColor: '#F8F9FA',
  titleAlign: 'left',
  showTitle: true,
  customTitle: '',
  showCompany: true,
  showDate: true,
  showPageNumbers: true,
  footerText: '',
  thermal: DEFAULT_THERMAL_LABEL_SETTINGS,
};

/** Each sets the fields that it names and leaves the others alone. */
export const PRINT_PRESETS: readonly { key: string; label: string; patch: Partial<PrintSettings> }[] = [
  {
    key: 'standard',
    label: 'Standart',
    patch: {
      fontFamily: 'system',
      fontSize: 10,
      headerBackground: '#F1F3F4',
      headerTextColor: '#202124',
      borders: 'horizontal',
      zebra: false,
    },
  },
  {
    key: 'colorful',
    label: 'Renkli başlık',
    patch: {
      headerBackground: '#A71930',
      headerTextColor: '#FFFFFF',
      titleColor: '#A71930',
      zebra: true,
      borders: 'horizontal',
    },
  },
  {
    key: 'grid',
    label: 'Izgaralı (muhasebe)',
    patch: {
      fontFamily: 'arial',
      fontSize: 9,
      borders: 'all',
      headerBackground: '#E8EAED',
      headerTextColor: '#000000',
      zebra: false,
    },
  },
  {
    key: 'ink-saver',
    label: 'Mürekkep tasarrufu',
    patch: {
      headerBackground: '#FFFFFF',
      headerTextColor: '#000000',
      textColor: '#000000',
      titleColor: '#000000',
      zebra: false,
      borders: 'horizontal',
      borderColor: '#9AA0A6',
    },
  },
  { key: 'large', label: 'Büyük yazı', patch: { fontSize: 13, titleFontSize: 20, lineHeight: 1.6 } },
  {
    key: 'thermal',
    label: 'Termal fiş',
    patch: {
      paperSize: 'THERMAL_80',
      orientation: 'portrait',
      marginMm: 2,
      fontFamily: 'arial',
      fontSize: 8,
      titleFontSize: 11,
      headerBackground: '#FFFFFF',
      headerTextColor: '#000000',
      textColor: '#000000',
      titleColor: '#000000',
      borders: 'horizontal',
      borderColor: '#000000',
      zebra: false,
      showPageNumbers: false,
    },
  },
];

/**
 * Limits a number instead of refusing it: with 0 to 40, a margin of -5 becomes 0. Numeric texts
 * such as '12.5', NaN and the infinities give the fallback, which isn't limited, so the caller
 * must pass one that lies within the range.
 */
const numberWithin = (value: unknown, min: number, max: number, fallback: number) =>
  typeof value === 'number' && Number.isFinite(value) ? Math.min(Math.max(value, min), max) : fallback;

/**
 * Capitals give equal colours one spelling: '#f1f3f4' becomes '#F1F3F4'. Short forms such as
 * '#FFF' don't match and give the fallback.
 */
const color = (value: unknown, fallback: string) =>
  typeof value === 'string' && hexColor.test(value) ? value.toUpperCase() : fallback;

/**
 * Takes real booleans alone. The text 'false' is truthy, so converting it would switch a setting
 * on.
 */
const flag = (value: unknown, fallback: boolean) => (typeof value === 'boolean' ? value : fallback);

/**
 * Anything but a text becomes an empty one, so there is no fallback to pass. Too long a text is
 * cut, not dropped: 250 characters with a limit of 200 keep their first 200.
 */
const textUpTo = (value: unknown, length: number) =>
  typeof value === 'string' ? value.slice(0, length) : '';

/**
 * Compares strictly, so the text '58' doesn't match the number 58.
 */
const oneOf = <T>(value: unknown, options: readonly T[], fallback: T) =>
  options.find((option) => option === value) ?? fallback;

/**
 * Matches the key exactly, capitals included: 'Arial' isn't the key 'arial' and gives the
 * fallback.
 */
const fontKey = (value: unknown, fallback: PrintFontKey) =>
  PRINT_FONT_FAMILIES.find((font) => font.key === value)?.key ?? fallback;

/**
 * Looks at own keys only. With `in`, inherited names such as 'toString' would pass as paper sizes.
 */
const isPaperSize = (value: unknown): value is PrintPaperSize =>
  typeof value === 'string' && Object.hasOwn(PRINT_PAPER_SIZES, value);

/** The fields of a stored record, none of which can be relied on. */
const fieldsOf = <T>(value: unknown): Partial<Record<keyof T, unknown>> =>
  typeof value === 'object' && value !== null ? value : {};

/** Makes whatever was stored into complete label settings: what isn't usable gives way to the default. */
export function sanitizeThermalSettings(value: unknown): ThermalLabelSettings {
  const stored = fieldsOf<ThermalLabelSettings>(value);
  const defaults = DEFAULT_THERMAL_LABEL_SETTINGS;
  // Settled before the other fields because it is the upper limit of the label width. A stored
  // roll of 58 with a label of 72 gives a label of 58; an unusable roll becomes 80, and then the
  // 72 stays.
  const printerWidthMm = oneOf<58 | 80>(stored.printerWidthMm, [58, 80], defaults.printerWidthMm);
  // Listing the fields drops whatever else was stored. Copies are limited first and rounded
  // afterwards, which can't leave the range because both limits are whole: 2.5 becomes 3, and 120
  // becomes 50.
  return {
    printerWidthMm,
    labelWidthMm: numberWithin(
      stored.labelWidthMm,
      20,
      printerWidthMm,
      Math.min(defaults.labelWidthMm, printerWidthMm),
    ),
    labelHeightMm: numberWithin(stored.labelHeightMm, 15, 200, defaults.labelHeightMm),
    showName: flag(stored.showName, defaults.showName),
    showPrice: flag(stored.showPrice, defaults.showPrice),
    showBarcode: flag(stored.showBarcode, defaults.showBarcode),
    showCode: flag(stored.showCode, defaults.showCode),
    showUnit: flag(stored.showUnit, defaults.showUnit),
    showDate: flag(stored.showDate, defaults.showDate),
    showCompany: flag(stored.showCompany, defaults.showCompany),
    priceWithTax: flag(stored.priceWithTax, defaults.priceWithTax),
    nameFontSize: numberWithin(stored.nameFontSize, 6, 28, defaults.nameFontSize),
    priceFontSize: numberWithin(stored.priceFontSize, 8, 60, defaults.priceFontSize),
    barcodeHeightMm: numberWithin(stored.barcodeHeightMm, 5, 40, defaults.barcodeHeightMm),
    fontFamily: fontKey(stored.fontFamily, defaults.fontFamily),
    textColor: color(stored.textColor, defaults.textColor),
    copies: Math.round(numberWithin(stored.copies, 1, 50, defaults.copies)),
  };
}

/** Refuses nothing, so a form can be saved whatever it holds. */
export const thermalLabelSettingsSchema = schema(() => z.unknown().transform(sanitizeThermalSettings));

/** Makes whatever was stored into complete print settings. */
export function sanitizePrintSettings(value: unknown): PrintSettings {
  // Null, a missing value and plain texts all read as a record without fields, so the result is
  // the defaults and nothing is thrown.
  const stored = fieldsOf<PrintSettings>(value);
  const defaults = DEFAULT_PRINT_SETTINGS;
  // No page field depends on another, so their order doesn't matter. With a paper size of
  // 'toString' and a format of 'PDF', the paper falls back to A4 and the format is kept.
  return {
    defaultFormat: oneOf(stored.defaultFormat, PRINT_FORMATS, defaults.defaultFormat),
    paperSize: isPaperSize(stored.paperSize) ? stored.paperSize : defaults.paperSize,
    orientation: oneOf(stored.orientation, ['portrait', 'landscape'], defaults.orientation),
    marginMm: numberWithin(stored.marginMm, 0, 40, defaults.marginMm),
    fontFamily: fontKey(stored.fontFamily, defaults.fontFamily),
    fontSize: numberWithin(stored.fontSize, 6, 24, defaults.fontSize),
    titleFontSize: numberWithin(stored.titleFontSize, 8, 40, defaults.titleFontSize),
    lineHeight: numberWithin(stored.lineHeight, 1, 2.5, defaults.lineHeight),
    textColor: color(stored.textColor, defaults.textColor),
    titleColor: color(stored.titleColor, defaults.titleColor),
    headerBackground: color(stored.headerBackground, defaults.headerBackground),
    headerTextColor: color(stored.headerTextColor, defaults.headerTextColor),
    headerBold: flag(stored.headerBold, defaults.headerBold),
    borderColor: color(stored.borderColor, defaults.borderColor),
    borders: oneOf(stored.borders, ['all', 'horizontal', 'none'], defaults.borders),
    zebra: flag(stored.zebra, defaults.zebra),
    zebraColor: color(stored.zebraColor, defaults.zebraColor),
    titleAlign: oneOf(stored.titleAlign, ['left', 'center', 'right'], defaults.titleAlign),
    showTitle: flag(stored.showTitle, defaults.showTitle),
    customTitle: textUpTo(stored.customTitle, 200),
    showCompany: flag(stored.showCompany, defaults.showCompany),
    showDate: flag(stored.showDate, defaults.showDate),
    showPageNumbers: flag(stored.showPageNumbers, defaults.showPageNumbers),
    footerText: textUpTo(stored.footerText, 300),
    thermal: sanitizeThermalSettings(stored.thermal),
  };
}
