import { useState } from 'react';
import { toOptions, useCompanyModules, useWarehouses, useWorkPrefs } from '@/data';
import { TRADE_DOCUMENT_KIND_META, type TradeDocumentKind } from '@/domain';
import { offered } from '@/ui';

/**
 * The field of the warehouse that the goods of a document leave or enter, or nothing where none
 * move. The user's usual warehouse stands in it until another is chosen.
 */
export function useDocumentWarehouse(kind: TradeDocumentKind, given: string | null | undefined) {
  const [chosen, setChosen] = useState<string>();
  const { inventory } = useCompanyModules();
  const { defaults } = useWorkPrefs();
  const { data, error } = useWarehouses();
  const active = data?.filter(({ isActive }) => isActive);
  const options = toOptions(active, ({ name }) => name);
  const usual =
    active?.find(({ id }) => id === defaults.warehouseId) ??
    active?.find(({ isMain }) => isMain) ??
    active?.[0];

  const { stockDirection } = TRADE_DOCUMENT_KIND_META[kind];
  if (!stockDirection || !inventory) return undefined;
  return {
    label: stockDirection === 'OUT' ? 'Çıkış deposu' : 'Giriş deposu',
    options,
    value: offered(chosen ?? given ?? '', options, data !== undefined) || usual?.id || '',
    onChange: setChosen,
    error: data ? null : error,
  };
}
