import type { TradeDocument } from '@/data';
import { joinTexts, qty } from '@/ui';

type Rated = Pick<TradeDocument, 'currency' | 'exchangeRate' | 'lines'>;

/** What the currency of a document is worth in lira, and in the document those that its lines are priced in. */
export function rateText({ currency, exchangeRate, lines }: Rated) {
  const rates = lines.flatMap(({ priceCurrency, priceRate }) =>
    priceCurrency && priceRate && priceCurrency !== 'TRY'
      ? `1 ${priceCurrency} = ${qty(priceRate)} ${currency}`
      : [],
  );
  const ownRate = currency !== 'TRY' && exchangeRate && `1 ${currency} = ${qty(exchangeRate)} TRY`;
  return joinTexts(ownRate, ...new Set(rates));
}
