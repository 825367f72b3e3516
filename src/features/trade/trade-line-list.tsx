import { type TaxRate, useTaxRates } from '@/data';
import type { FieldError } from '@/domain';
import type { PickerOption } from '@/ui';
import { TradeLinePanel } from './trade-line-panel';
import { type PriceRates, type TradeLineDraft, trimZeros } from './trade-lines';
import type { UpdateLines } from './use-trade-form';

type TradeLineListProps = {
  lines: readonly TradeLineDraft[];
  /** The document's. */
  currency: string;
  rates: PriceRates;
  updateLines: UpdateLines;
  fieldErrors: readonly FieldError[];
  errorAt: (path: string) => string | undefined;
};

export function TradeLineList({
  lines,
  currency,
  rates,
  updateLines,
  fieldErrors,
  errorAt,
}: TradeLineListProps) {
  const { data: ownRates } = useTaxRates();
  const taxRates = taxRateOptions(ownRates);
  const change = (key: string, changes: Partial<TradeLineDraft>) =>
    updateLines((last) => last.map((line) => (line.key === key ? { ...line, ...changes } : line)));
  const remove = (key: string) => updateLines((last) => last.filter((line) => line.key !== key));

  return lines.map((line, index) => (
    <TradeLinePanel
      key={line.key}
      line={line}
      position={index + 1}
      currency={currency}
      knownRate={rates[line.priceCurrency ?? '']}
      taxRates={taxRates}
      errorAt={fieldErrors.some(({ field }) => field.startsWith(`lines.${index}.`)) ? errorAt : undefined}
      onChange={change}
      onRemove={remove}
    />
  ));
}

const USUAL_RATES = ['0', '1', '10', '20'];

/** The usual VAT rates, and those that the company has added. */
function taxRateOptions(own: readonly TaxRate[] = []): PickerOption[] {
  const rates = new Set([...USUAL_RATES, ...own.map(({ rate }) => trimZeros(rate))]);
  return [...rates].map((rate) => ({ value: rate, label: `%${rate}` }));
}
