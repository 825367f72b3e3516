import { useState } from 'react';
import { type CurrencyRate, finance, useQuery } from '@/data';
import type { DecimalString } from '@/domain';
import { addDays } from '@/lib';
import { isIsoDate } from '@/ui';

type Rated = { documentDate: string; exchangeRate: DecimalString };

type RateForm = { values: Rated; setValues: (changes: Pick<Rated, 'exchangeRate'>) => void };

/** Those of a month: not every day has one. */
const ratesUntil = (currency: string, dateTo: string) =>
  finance.rates({ currency, dateFrom: addDays(dateTo, -30), dateTo });

/** The rate of the last day, in whichever order the service tells them. */
export function lastRate<Rate extends Pick<CurrencyRate, 'rateDate'>>(rates: readonly Rate[] = []) {
  const lastDay = rates
    .map(({ rateDate }) => rateDate)
    .sort()
    .at(-1);
  return rates.find(({ rateDate }) => rateDate === lastDay);
}

/** Proposes what the currency of a document was worth on its day, as long as nobody enters another rate. */
export function useDayRate(
  { values: { documentDate, exchangeRate }, setValues }: RateForm,
  currency: string,
) {
  const isAsked = currency !== 'TRY' && isIsoDate(documentDate);
  const { data } = useQuery(isAsked ? ratesUntil(currency, documentDate) : null);
  const rate = lastRate(data)?.selling;

  const [proposed, setProposed] = useState({ currency, rate: '' });
  if (proposed.currency !== currency) {
    setProposed({ currency, rate: '' });
  } else if (rate && rate !== proposed.rate && [rate, proposed.rate].includes(exchangeRate)) {
    setProposed({ currency, rate });
    setValues({ exchangeRate: rate });
  }
}
