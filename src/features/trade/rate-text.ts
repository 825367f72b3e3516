import type { TradeDocument } from '@/data';
import { qty } from '@/ui';

/** What the currency of a document is worth in lira; nothing for one in lira. */
export const rateText = ({ currency, exchangeRate }: Pick<TradeDocument, 'currency' | 'exchangeRate'>) =>
  currency !== 'TRY' && exchangeRate ? `1 ${currency} = ${qty(exchangeRate)} TRY` : undefined;
