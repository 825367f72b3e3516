import { DEFAULT_PRICE_LEVEL_NAMES } from '@/domain';
import { apiClient } from '../http/api-client';
import { useQuery } from '../queries/use-query';

type PriceLevelNames = readonly [string, string, string];

const isComplete = (names: readonly string[] | undefined): names is PriceLevelNames => names?.length === 3;

const readNames = () => apiClient.get<{ names?: string[] }>('price-lists/level-names');

/** What the company calls its three sale prices, in the order of the levels. */
export function usePriceLevelNames(): PriceLevelNames {
  const names = useQuery('price-level-names', readNames, { staleMs: 60_000 }).data?.names;
  return isComplete(names) ? names : DEFAULT_PRICE_LEVEL_NAMES;
}
