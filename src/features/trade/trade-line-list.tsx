/*
 * Shows the lines of a trade document as a list of summaries, and the fields of a line for editing
 * it. The list component gets the bound lines as they are and calls back for each line's summary,
 * heading and fields. Currency, known rates and price notes come from the parent, so that a
 * summary and its fields tell the same.
 */
import { LineList, type LineSummary } from '@/business/lines/line-list';
import type { BoundLines } from '@/business/lines/lines';
import { type TaxRate, useTaxRates } from '@/data';
import { calcTradeLine } from '@/domain';
import { joinTexts, money, type PickerOption, percent, qty } from '@/ui';
import { totalText } from './totals-panel';
import { TradeLineFields } from './trade-line-fields';
import { discountText, type PriceRates, type TradeLineDraft, trimZeros } from './trade-lines';
import type { LinePrices } from './use-line-prices';

type TradeLineListProps = {
  lines: BoundLines<TradeLineDraft>;
  /** The document's. */
  currency: string;
  rates: PriceRates;
  noteOf: LinePrices['noteOf'];
  /** Where the goods are taken from. */
  warehouseId?: string;
};

export function TradeLineList({ lines, currency, rates, noteOf, warehouseId }: TradeLineListProps) {
  const { data: ownRates } = useTaxRates();
  // Built once per render and shared by the lines. Until the company's own rates have loaded, only
  // the usual ones are offered.
  const taxRates = taxRateOptions(ownRates);
  return (
    <LineList
      {...lines}
      summary={(line, position) => summaryOf(line, position, currency, noteOf(line))}
      heading={({ productId, productCode }, position) =>
        `${position}. ${productId ? productCode : 'Serbest satır'}`
      }
    >
      {(line, editor) => (
        <TradeLineFields
          line={line}
          editor={editor}
          currency={currency}
          knownRate={rates[line.priceCurrency ?? '']}
          priceNote={noteOf(line)}
          taxRates={taxRates}
          warehouseId={warehouseId}
        />
      )}
    </LineList>
  );
}

function summaryOf(
  line: TradeLineDraft,
  position: number,
  currency: string,
  priceNote: string | undefined,
): LineSummary {
  const { description, quantity, unitPrice, priceCurrency, taxRate } = line;
  // A price without a currency of its own is in the document's.
  const priceIn = priceCurrency ?? currency;
  // The rate is left out of the sum because the total is labelled in the price's currency: 2 × 100
  // USD should read as a USD amount in a TRY document too, whatever rate the line names.
  const { total } = calcTradeLine({ ...line, priceRate: null });
  return {
    title: `${position}. ${description || 'Serbest satır'}`,
    detail: joinTexts(
      `${qty(quantity)} × ${money(unitPrice, priceIn)}`,
      discountText(line, currency),
      `KDV ${percent(taxRate)}`,
      priceNote,
    ),
    value: totalText(total, priceIn),
  };
}

const USUAL_RATES = ['0', '1', '10', '20'];

/** The usual VAT rates, and those that the company has added. */
function taxRateOptions(own: readonly TaxRate[] = []): PickerOption[] {
  // Zeros are trimmed before the set is made, so a company rate of '20.00' becomes '20' and merges
  // with the usual one instead of appearing twice. The usual rates come first, then the added ones
  // in the order they arrive.
  const rates = new Set([...USUAL_RATES, ...own.map(({ rate }) => trimZeros(rate))]);
  return [...rates].map((rate) => ({ value: rate, label: percent(rate) }));
}
