/*
 * Shows one production voucher with its costs, sheet figures where it has them, and lines, and
 * lets a permitted user cancel it. `RecordRoute` reads the voucher and passes it to the detail
 * view. The cancel action only sets local state, which brings up `UndoAction`; that asks for a
 * reason and then calls `productionVouchers.cancel` with the id from the route.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { UndoAction } from '@/business/undo-action';
import { Permission, usePermissions } from '@/data';
import { PRODUCTION_COST_METHOD_LABELS, PRODUCTION_VOUCHER_KIND_LABELS } from '@/domain';
import { VoucherBadge } from '@/features/production/vouchers/voucher-badge';
import {
  type ProductionVoucher,
  type ProductionVoucherLine,
  productionVouchers,
} from '@/features/production/vouchers/vouchers-api';
import {
  date,
  EnumBadge,
  joinTexts,
  KeyValue,
  Muted,
  money,
  Panel,
  percent,
  qty,
  RecordCard,
  RecordRoute,
  RecordScreen,
  SectionTitle,
  Strong,
} from '@/ui';

export default function VoucherDetailScreen() {
  return (
    <RecordRoute read={productionVouchers.get}>
      {(voucher) => <VoucherDetail voucher={voucher} />}
    </RecordRoute>
  );
}

function VoucherDetail({ voucher }: { voucher: ProductionVoucher }) {
  const { id } = useLocalSearchParams<{ id: string }>();
  const { kind, voucherNumber, status, sourceWarehouse, targetWarehouse, cancelReason, sheet } = voucher;
  const { can } = usePermissions();
  const [isCancelling, setCancelling] = useState(false);
  // Both conditions are needed: a voucher in another state offers no cancelling, even to someone
  // with the permission. The `false` then simply takes the action's place in the list.
  const mayCancel = status === 'POSTED' && can(Permission.PRODUCTION_MANAGE);
  // Compared by id, since two warehouses may bear the same name. One place is shown by its name
  // alone, two as "source → target".
  const isOnePlace = sourceWarehouse.id === targetWarehouse.id;

  // The minus before the scrap value is part of the text, not of the amount, and shows that scrap
  // lowers the cost. The cancel panel tests the status again beside `isCancelling`, so it goes
  // away once a freshly read voucher is no longer posted, even if the local flag is still set.
  return (
    <RecordScreen
      title={voucherNumber}
      subtitle={PRODUCTION_VOUCHER_KIND_LABELS[kind]}
      badge={<VoucherBadge status={status} />}
      amount={money(voucher.totalCost)}
      actions={[
        mayCancel && { label: 'Fişi iptal et', destructive: true, onPress: () => setCancelling(true) },
      ]}
    >
      <Panel>
        <KeyValue label="Tarih" value={date(voucher.documentDate)} />
        <KeyValue
          label="Depo"
          value={isOnePlace ? sourceWarehouse.name : `${sourceWarehouse.name} → ${targetWarehouse.name}`}
        />
        <KeyValue label="Dağıtım" value={PRODUCTION_COST_METHOD_LABELS[voucher.costMethod]} />
        <KeyValue label="Girdi maliyeti" value={money(voucher.inputCost)} />
        <KeyValue label="Ek maliyet" value={money(voucher.extraCost)} />
        <KeyValue label="Hurda değeri" value={`−${money(voucher.scrapValue)}`} />
        <KeyValue label="Mamul maliyeti" value={money(voucher.totalCost)} emphasize />
        {cancelReason && <Muted>{`İptal nedeni: ${cancelReason}`}</Muted>}
      </Panel>
      {sheet && (
        <Panel>
          <Strong>{sheet.materialLabel}</Strong>
          <Muted>
            {`${sheet.thicknessMm} × ${sheet.widthMm} × ${sheet.lengthMm} mm · ${qty(sheet.sheetCount, 'levha')}`}
          </Muted>
          <Muted>
            {`Sarf ${qty(sheet.consumedKg, 'kg')} · parçalar ${qty(sheet.partsKg, 'kg')} · fire ${qty(sheet.scrapKg, 'kg')} (${percent(sheet.scrapRate)})`}
          </Muted>
        </Panel>
      )}
      <SectionTitle>Satırlar</SectionTitle>
      {voucher.lines.map((line) => (
        <VoucherLine key={line.id} line={line} />
      ))}
      {isCancelling && status === 'POSTED' && (
        <UndoAction
          title="Fiş iptal edilsin mi?"
          effect="Girdiler depoya geri döner, çıktılar ve hurda stoktan düşer."
          undoing={voucher.undoing}
          confirmLabel="İptal et"
          reasonLabel="İptal nedeni"
          reasonMinLength={3}
          action={(reason) => productionVouchers.cancel(id, reason)}
          success="Fiş iptal edildi; stok geri alındı."
          fallback="İptal edilemedi."
          onClose={() => setCancelling(false)}
        />
      )}
    </RecordScreen>
  );
}

/**
 * Keyed by the role of a line; a further role needs a label here before its badge can show one.
 */
const ROLE_LABELS = { INPUT: 'Girdi', OUTPUT: 'Çıktı', SCRAP: 'Hurda' };
/**
 * INPUT has no tone on purpose of contrast: just what comes out of production is coloured.
 */
const ROLE_TONES = { OUTPUT: 'success', SCRAP: 'warning' } as const;

/**
 * Size and unit cost are optional, and a missing one drops out of the joined text. The size is
 * shown when there is a width, and the length is then taken to be there too. `Number` removes
 * trailing zeros from the decimal text: "250.500" and "1000.000" become "250.5×1000 mm".
 */
function VoucherLine({ line }: { line: ProductionVoucherLine }) {
  const { role, product, quantity, widthMm, lengthMm, unitCost, totalCost } = line;
  return (
    <RecordCard
      title={joinTexts(product.code, product.name)}
      amount={money(totalCost)}
      badge={<EnumBadge value={role} labels={ROLE_LABELS} tones={ROLE_TONES} />}
      lines={[
        joinTexts(
          qty(quantity, product.unitCode),
          widthMm && `${Number(widthMm)}×${Number(lengthMm)} mm`,
          unitCost && `birim ${money(unitCost)}`,
        ),
      ]}
    />
  );
}
