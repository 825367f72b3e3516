/*
 * Works out the weights of sheet metal while the user is still typing, and shows them.
 * sheetFigures turns the texts of the form into numbers, has calculateSheet do the arithmetic and
 * adds whether the parts outweigh the sheets. SheetSummary displays that result and can hand a
 * better sheet count back to the form.
 */
import {
  calculateSheet,
  type SheetConsumeUnit,
  type SheetFigures,
  type SheetInput,
  sheetConsumeQuantity,
} from '@/domain';
import { Button, formatNumber, KeyValue, Notice, Panel, percent, qty } from '@/ui';

type Part = { widthMm: string; lengthMm: string; quantity: string };

type SheetTexts = {
  density: string;
  thicknessMm: string;
  widthMm: string;
  lengthMm: string;
  sheetCount: string;
  parts: readonly Part[];
};

/** What isn't entered yet, or can't be read, weighs nothing. */
const numberOf = (text: string) => Number(text) || 0;

/**
 * Converts every text at once, so that half-typed input yields zeros rather than NaN in the
 * calculation.
 */
const readSheet = ({
  density,
  thicknessMm,
  widthMm,
  lengthMm,
  sheetCount,
  parts,
}: SheetTexts): SheetInput => ({
  density: numberOf(density),
  thicknessMm: numberOf(thicknessMm),
  widthMm: numberOf(widthMm),
  lengthMm: numberOf(lengthMm),
  sheetCount: numberOf(sheetCount),
  parts: parts.map((part) => ({
    widthMm: numberOf(part.widthMm),
    lengthMm: numberOf(part.lengthMm),
    quantity: numberOf(part.quantity),
  })),
});

/** What the rounding of each part may add to their weight. */
const ROUNDING_KG = 0.0001;

/** What the sheets weigh and give, while somebody enters them and their parts. */
export function sheetFigures(texts: SheetTexts) {
  // The parsed sheet is returned along with the figures, so the summary compares and converts the
  // same numbers that were calculated with.
  const sheet = readSheet(texts);
  const figures = calculateSheet(sheet);
  // The allowance grows with the number of part lines: two lines may exceed the consumed weight by
  // 0.0002 kg, plus 0.000001. Without it, parts that use up a sheet exactly could be reported as
  // too heavy.
  const allowedKg = figures.consumedKg + ROUNDING_KG * sheet.parts.length + 1e-6;
  return { ...figures, sheet, isOverweight: figures.partsKg > allowedKg };
}

export const kilograms = (weight: number) => `${formatNumber(weight)} kg`;

/** Weights of single parts may be small: they keep all their decimals. */
export const partWeights = ({ unitWeightKg, totalWeightKg, perSheet }: SheetFigures['parts'][number]) =>
  `Birim ${qty(unitWeightKg, 'kg')} · toplam ${qty(totalWeightKg, 'kg')} · levhaya ${perSheet} adet`;

type SheetSummaryProps = {
  figures: ReturnType<typeof sheetFigures>;
  /** None while nobody knows in which unit the sheets leave the stock. */
  consumeUnit: SheetConsumeUnit | '';
  /**
   * Receives the count as text, the form in which sheetFigures takes it.
   */
  onSuggestion: (sheetCount: string) => void;
};

export function SheetSummary({ figures, consumeUnit, onSuggestion }: SheetSummaryProps) {
  const { sheet, sheetWeightKg, consumedKg, partsKg, scrapKg, scrapRate, suggestedSheets } = figures;
  const { sheetCount, widthMm, lengthMm } = sheet;
  // Stays an empty string until a unit is chosen; only then can the sheets be converted into the
  // quantity that leaves the stock. The button below appears only for a positive suggestion that
  // differs from the count entered.
  const taken =
    consumeUnit && sheetConsumeQuantity(consumeUnit, sheetCount, sheetWeightKg, widthMm, lengthMm);
  return (
    <>
      <Panel>
        <KeyValue label="Levha ağırlığı" value={kilograms(sheetWeightKg)} />
        <KeyValue label="Toplam sarf" value={`${kilograms(consumedKg)} (stoktan ${qty(taken)})`} />
        <KeyValue label="Parçalar" value={kilograms(partsKg)} />
        <KeyValue label="Fire" value={`${kilograms(scrapKg)} · ${percent(scrapRate)}`} emphasize />
        {suggestedSheets > 0 && suggestedSheets !== sheetCount && (
          <Button
            label={`Önerilen levha: ${suggestedSheets} — uygula`}
            variant="secondary"
            onPress={() => onSuggestion(String(suggestedSheets))}
          />
        )}
      </Panel>
      {figures.isOverweight && (
        <Notice tone="error">Parçaların ağırlığı levhadan fazla; levha adedini artırın.</Notice>
      )}
      {figures.oversized && <Notice tone="error">Bazı parçalar levhaya sığmıyor.</Notice>}
    </>
  );
}
