import type {
  CreatePriceListRequest,
  DecimalString,
  EffectivePriceQuery,
  PriceLevel,
  PriceListType,
  UpdatePriceListRequest,
  UpsertPriceListItemRequest,
} from '@/domain';
import { apiPath } from '../../http/api-path';
import { createQueries, entryOf } from '../../queries/queries';
import { writesOver } from '../../queries/writes';
import type { InventoryClient } from './client';

export type PriceList = {
  id: string;
  name: string;
  type: PriceListType;
  currency: string;
  isTaxInclusive: boolean;
  isActive: boolean;
};

export type PriceListItem = {
  id: string;
  productId: string;
  productVariantId?: string;
  unitId: string;
  minQuantity: DecimalString;
  price: DecimalString;
  isActive: boolean;
};

export type PriceLevelPrice = { level: PriceLevel; label: string; price: DecimalString };

export type EffectivePrice = {
  /** Absent when no price applies. */
  price?: DecimalString;
  currency?: string;
  /** Says in Turkish where the price comes from. */
  source: string;
  levels?: PriceLevelPrice[];
};

export function priceListCalls(client: InventoryClient) {
  const queries = createQueries('inv:price-lists:', client);
  const list = () => queries.get<PriceList[]>('price-lists');
  const { post, patch } = writesOver(client)('inv:', 'finance:reports:');

  return {
    priceLists: {
      list,
      get: (id: string) => entryOf(list(), id, 'Liste bulunamadı.'),
      create: (body: CreatePriceListRequest) => post<PriceList>('price-lists', body),
      update: (id: string, body: UpdatePriceListRequest) => patch(apiPath`price-lists/${id}`, body),
      listItems: (id: string) => queries.get<PriceListItem[]>(apiPath`price-lists/${id}/items`),
      /** `about` is the id of the price that it replaces; null for whoever has just read that. */
      upsertItem: (id: string, body: UpsertPriceListItemRequest, about?: string | null) =>
        post(apiPath`price-lists/${id}/items`, body, { idempotent: true, about }),
      /** An invoice can't be saved while it asks, so on a dead line it soon does without. */
      effectivePrice: (query: EffectivePriceQuery) =>
        queries.get<EffectivePrice>('price-lists/effective-price', { query, timeoutMs: 4000 }),
    },
  };
}
