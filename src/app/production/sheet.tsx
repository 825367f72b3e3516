/*
 * Shows the production vouchers of the sheet-cutting kind and leads to the form for a new one.
 */
import { ProductionVoucherList } from '@/features/production/vouchers/voucher-list';

export default function SheetScreen() {
  return (
    <ProductionVoucherList
      kind="SHEET"
      intro="Levhadan parça kesimi: ağırlık, yerleşim, gereken levha, fire oranı ve hurda otomatik hesaplanır."
      newHref="/production/sheet-new"
      newLabel="Yeni sac üretim"
    />
  );
}
