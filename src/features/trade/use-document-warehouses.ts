import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import { useCompanyModules, useWorkPrefs } from '@/data';
import { TRADE_DOCUMENT_KIND_META, type TradeDocumentKind } from '@/domain';

/** The warehouses that the goods of a document can leave or enter, or nothing where none move. */
export function useDocumentWarehouses(kind: TradeDocumentKind) {
  const { inventory } = useCompanyModules();
  const choices = useWarehouseChoices(useWorkPrefs().defaults.warehouseId);
  const { stockDirection } = TRADE_DOCUMENT_KIND_META[kind];
  if (!stockDirection || !inventory) return undefined;
  return { label: stockDirection === 'OUT' ? 'Çıkış deposu' : 'Giriş deposu', ...choices };
}
