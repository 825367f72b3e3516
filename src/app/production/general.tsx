/*
 * Shows the list of production vouchers for the GENERAL kind, with its introduction and the way to
 * a new voucher.
 */
import { ProductionVoucherList } from '@/features/production/vouchers/voucher-list';

export default function GeneralScreen() {
  return (
    <ProductionVoucherList
      kind="GENERAL"
      intro="İş emri açmadan üretim: girdiler kaynak depodan düşer, çıktılar maliyetiyle hedef depoya girer; hurda/yan ürün tanımlanabilir."
      newHref="/production/general-new"
      newLabel="Yeni üretim fişi"
    />
  );
}
