import { roundHalfUp, turkishLowerCase } from '@/lib';
import { labelled } from '../core/common/open-table';

/** `density` is in g/cm³. */
export const SHEET_MATERIALS = [
  { key: 'DKP', label: 'DKP / Siyah sac', density: 7.85 },
  { key: 'HRP', label: 'HRP (sıcak haddelenmiş)', density: 7.85 },
  { key: 'GALVANIZ', label: 'Galvaniz', density: 7.85 },
  { key: 'PASLANMAZ_304', label: 'Paslanmaz 304', density: 7.93 },
  { key: 'PASLANMAZ_316', label: 'Paslanmaz 316', density: 8 },
  { key: 'ALUMINYUM', label: 'Alüminyum', density: 2.7 },
  { key: 'BAKIR', label: 'Bakır', density: 8.96 },
  { key: 'PIRINC', label: 'Pirinç', density: 8.5 },
  { key: 'OTHER', label: 'Diğer (yoğunluğu girin)', density: 7.85 },
] as const;
export type SheetMaterial = (typeof SHEET_MATERIALS)[number]['key'];

/** The unit in which the sheet product leaves the stock. */
export const SHEET_CONSUME_UNITS = ['KG', 'SHEET', 'M2'] as const;
export type SheetConsumeUnit = (typeof SHEET_CONSUME_UNITS)[number];

export const SHEET_CONSUME_UNIT_LABELS = labelled<SheetConsumeUnit>({
  KG: 'Kilogram',
  SHEET: 'Adet (plaka)',
  M2: 'Metrekare',
});

export type SheetInput = {
  widthMm: number;
  lengthMm: number;
  thicknessMm: number;
  /** In g/cm³. */
  density: number;
  sheetCount: number;
  /** What a cut takes away between two parts. */
  kerfMm?: number;
  parts: readonly { widthMm: number; lengthMm: number; quantity: number }[];
};

export type SheetFigures = {
  sheetWeightKg: number;
  consumedKg: number;
  partsKg: number;
  scrapKg: number;
  /** Percentage of the consumed weight. */
  scrapRate: number;
  parts: { unitWeightKg: number; totalWeightKg: number; perSheet: number }[];
  /** How many plates the parts need, without those that fit on none. */
  suggestedSheets: number;
  /** Whether some part fits on no plate. */
  oversized: boolean;
};

/** Takes millimetres and g/cm³. */
export const plateWeightKg = (widthMm: number, lengthMm: number, thicknessMm: number, density: number) =>
  (widthMm * lengthMm * thicknessMm * density) / 1_000_000;

/** Keeps quotients that are whole up to floating-point noise on the right side of a floor or ceiling. */
const noise = 1e-9;

/** How many equal parts a plate gives when all of them lie the same way round. */
export function partsPerSheet(
  plateWidth: number,
  plateLength: number,
  partWidth: number,
  partLength: number,
  kerf = 0,
): number {
  if (partWidth <= 0 || partLength <= 0) return 0;
  // One kerf more on the plate: no cut is needed after the last part.
  const fitting = (plate: number, part: number) => Math.floor((plate + kerf) / (part + kerf) + noise);
  return Math.max(
    fitting(plateWidth, partWidth) * fitting(plateLength, partLength),
    fitting(plateWidth, partLength) * fitting(plateLength, partWidth),
  );
}

export function calculateSheet(sheet: SheetInput): SheetFigures {
  const { widthMm, lengthMm, thicknessMm, density, sheetCount, kerfMm } = sheet;
  const sheetWeight = plateWeightKg(widthMm, lengthMm, thicknessMm, density);
  const consumed = sheetWeight * sheetCount;

  const parts: SheetFigures['parts'] = [];
  let partsWeight = 0;
  let sheetsNeeded = 0;
  for (const part of sheet.parts) {
    const unitWeight = plateWeightKg(part.widthMm, part.lengthMm, thicknessMm, density);
    const totalWeightKg = roundHalfUp(unitWeight * part.quantity, 4);
    const perSheet = partsPerSheet(widthMm, lengthMm, part.widthMm, part.lengthMm, kerfMm);
    parts.push({ unitWeightKg: roundHalfUp(unitWeight, 4), totalWeightKg, perSheet });
    partsWeight += totalWeightKg;
    if (perSheet > 0) sheetsNeeded += part.quantity / perSheet;
  }
  const scrap = Math.max(consumed - partsWeight, 0);

  return {
    sheetWeightKg: roundHalfUp(sheetWeight, 4),
    consumedKg: roundHalfUp(consumed, 4),
    partsKg: roundHalfUp(partsWeight, 4),
    scrapKg: roundHalfUp(scrap, 4),
    scrapRate: consumed > 0 ? roundHalfUp((scrap / consumed) * 100) : 0,
    parts,
    // Without the maximum, no plates at all would come out as -0.
    suggestedSheets: Math.max(0, Math.ceil(sheetsNeeded - noise)),
    oversized: parts.some((part) => part.perSheet === 0),
  };
}

/** What `sheetCount` plates take from the stock, in the unit of the sheet product. */
export function sheetConsumeQuantity(
  unit: SheetConsumeUnit,
  sheetCount: number,
  sheetWeightKg: number,
  widthMm: number,
  lengthMm: number,
): number {
  switch (unit) {
    case 'KG':
      return roundHalfUp(sheetWeightKg * sheetCount, 4);
    case 'M2':
      return roundHalfUp(((widthMm * lengthMm) / 1_000_000) * sheetCount, 4);
    case 'SHEET':
      return sheetCount;
  }
}

/** Reads the consume unit off the code or name of the product's base unit. */
export function guessSheetConsumeUnit(unit?: string | null): SheetConsumeUnit {
  const text = turkishLowerCase(unit ?? '');
  if (/^(kg|kilo)/.test(text)) return 'KG';
  if (/^(m2|m²|mt2|metrekare)/.test(text)) return 'M2';
  return 'SHEET';
}
