import { toOptions, useCompanyModules, useWarehouses, useWorkPrefs } from '@/data';
import { TRADE_DOCUMENT_KIND_META, type TradeDocumentKind } from '@/domain';

/** The warehouses that the goods of a document can leave or enter, or nothing where none move. */
export function useDocumentWarehouses(kind: TradeDocumentKind) {
  const { inventory } = useCompanyModules();
  const { defaults } = useWorkPrefs();
  const { data, error } = useWarehouses();
  const active = data?.filter(({ isActive }) => isActive);
  const usual =
    active?.find(({ id }) => id === defaults.warehouseId) ??
    active?.find(({ isMain }) => isMain) ??
    active?.[0];

  const { stockDirection } = TRADE_DOCUMENT_KIND_META[kind];
  if (!stockDirection || !inventory) return undefined;
  return {
    label: stockDirection === 'OUT' ? 'Çıkış deposu' : 'Giriş deposu',
    options: toOptions(active, ({ name }) => name),
    /** Where a document's goods move unless another one is chosen. */
    usualId: usual?.id ?? '',
    error: data ? null : error,
  };
}
