import { useState } from 'react';
import { changeLine } from '@/business/lines/lines';
import { inventory, useWorkPrefs } from '@/data';
import type { TradeSide } from '@/domain';
import { isUnconfirmed, withEffectivePrice } from './line-sources';
import type { TradeLineDraft } from './trade-lines';

type Priced = { currentAccountId: { id: string } | null; lines: readonly TradeLineDraft[] };

type LineForm = {
  values: Priced;
  setValues: (change: (values: Priced) => Partial<Pick<Priced, 'lines'>>) => void;
};

export type LinePrices = ReturnType<typeof useLinePrices>;

/** Asks for the price that each line has for the account of the document. */
export function useLinePrices({ values, setValues }: LineForm, side: TradeSide) {
  const { priceLevel } = useWorkPrefs().defaults;
  const [asked, setAsked] = useState(0);

  const askFor = async ({ key, productId, productVariantId }: TradeLineDraft, accountId?: string) => {
    const price = await inventory.priceLists
      .effectivePrice({
        productId: productId ?? '',
        productVariantId: productVariantId ?? undefined,
        type: side,
        currentAccountId: accountId,
      })
      .fetch({ maxRetries: 0 })
      .catch(() => null);
    if (!price) return;
    setValues(({ currentAccountId, lines }) => {
      // Another account has been chosen meanwhile, for which the line has been asked again.
      if (currentAccountId?.id !== accountId) return {};
      const apply = (line: TradeLineDraft) =>
        withEffectivePrice(line, price, { side, accountId, priceLevel });
      return { lines: changeLine<TradeLineDraft>(key, apply)(lines) };
    });
  };
  const ask = async (lines: readonly TradeLineDraft[], accountId?: string) => {
    const open = lines.filter((line) => isUnconfirmed(line, accountId));
    setAsked((count) => count + 1);
    await Promise.all(open.map((line) => askFor(line, accountId)));
    setAsked((count) => count - 1);
  };
  const accountId = values.currentAccountId?.id;
  const isOpen = values.lines.some((line) => isUnconfirmed(line, accountId));
  return {
    ask,
    askAgain: () => ask(values.lines, accountId),
    /** While the answers are awaited, a save could take the price of the product's card. */
    isAsking: isOpen && asked > 0,
    /** Whether the service couldn't be asked about the price of a line. */
    haveFailed: isOpen && asked === 0,
    /** What a line says of a price that may not be the account's. */
    noteOf: (line: TradeLineDraft) => {
      if (!isUnconfirmed(line, accountId)) return undefined;
      return asked > 0 ? 'Fiyat soruluyor…' : 'Fiyat doğrulanmadı';
    },
  };
}
