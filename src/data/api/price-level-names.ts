import { DEFAULT_PRICE_LEVEL_NAMES } from '@/domain';
import { createQueries } from '../queries/queries';
import { useQuery } from '../queries/use-query';

type PriceLevelNames = readonly [string, string, string];

const isComplete = (names: readonly string[] | undefined): names is PriceLevelNames => names?.length === 3;

const levelNames = createQueries('ref:price-levels:').get<{ names?: string[] }>('price-lists/level-names', {
  staleMs: 60_000,
});

/** What the company calls its three sale prices, in the order of the levels. */
export function usePriceLevelNames(): PriceLevelNames {
  const names = useQuery(levelNames).data?.names;
  return isComplete(names) ? names : DEFAULT_PRICE_LEVEL_NAMES;
}
