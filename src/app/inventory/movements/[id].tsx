/*
 * Shows one stock movement with its lines and, where allowed, reverses it for a stated reason.
 * MovementDetail draws the record, links it to its counterpart or owning record, and opens
 * UndoAction when the reversal is asked for. A successful reversal is a movement of its own, and
 * the screen moves on to it. MovedLine looks up names for each line and shows costs only to those
 * who may see them.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { MOVEMENT_TYPE_LABELS, movementSourceLabel } from '@/business/labels';
import { OwningRecordRow } from '@/business/owning-record-row';
import { UndoAction } from '@/business/undo-action';
import {
  inventory,
  Permission,
  type StockMovementLine,
  type StockMovementRecord,
  usePermissions,
} from '@/data';
import { roundMoney } from '@/domain';
import { useGoods, useWarehouseName } from '@/features/inventory/use-goods';
import {
  date,
  joinSentences,
  joinTexts,
  KeyValue,
  LinkRow,
  money,
  Notice,
  Panel,
  qty,
  RecordCard,
  RecordList,
  RecordRoute,
} from '@/ui';

export default function MovementDetailScreen() {
  return (
    <RecordRoute read={inventory.movements.get}>
      {(movement) => <MovementDetail movement={movement} />}
    </RecordRoute>
  );
}

function MovementDetail({ movement }: { movement: StockMovementRecord }) {
  const { id, documentNumber, type, lines, reversalOfId, reversedById, belongsTo, referenceType } = movement;
  const router = useRouter();
  const { can } = usePermissions();
  // Not enough on its own to show the reversal form: that also needs reversedById to be empty, so
  // the form goes away once the record arrives as reversed.
  const [isReversing, setReversing] = useState(false);
  // Returns a handler and doesn't navigate itself, so it can be called while rendering.
  const open = (other: string) => () => router.push(`/inventory/movements/${other}`);
  // A movement can't be reversed here if it is itself a reversal, has already been reversed, or
  // belongs to another record. In the last case the row for that record is shown instead.
  const mayReverse = can(Permission.STOCK_REVERSE) && !reversalOfId && !reversedById && !belongsTo;
  // Feeds the sentence about the effect: with two lines in and one out, it announces 2 and 1 lines
  // changing direction.
  const count = (direction: StockMovementLine['direction']) =>
    lines.filter((line) => line.direction === direction).length;

  // After a reversal, replace puts the new movement in the place of this screen, so going back
  // doesn't return to the one just reversed. The extra sentence from WHOLE needs movement.undoing
  // as well as a listed reference type; any other type finds no entry and adds nothing.
  return (
    <RecordList
      title={documentNumber}
      subtitle={MOVEMENT_TYPE_LABELS[type]}
      actions={[mayReverse && { label: 'Ters kayıt', destructive: true, onPress: () => setReversing(true) }]}
      groups={[{ key: 'lines', title: 'Satırlar', rows: lines }]}
      cards
      header={
        <>
          {reversedById && <Notice tone="warning">İkinci ters kayıt oluşturulamaz.</Notice>}
          <Panel>
            <KeyValue label="Tarih" value={date(movement.documentDate)} />
            <KeyValue label="Referans" value={movement.externalReference || '—'} />
            <KeyValue label="Açıklama" value={movement.description || '—'} />
            <KeyValue label="Kaynak" value={referenceType ? movementSourceLabel(referenceType) : 'Manuel'} />
          </Panel>
          {belongsTo && <OwningRecordRow record={belongsTo} />}
          {reversalOfId && <LinkRow title="Orijinal hareket" onPress={open(reversalOfId)} />}
          {reversedById && (
            <LinkRow
              title="Ters kayıt"
              subtitle="Bu hareket zaten ters çevrildi"
              onPress={open(reversedById)}
            />
          )}
          {isReversing && !reversedById && (
            <UndoAction
              title="Ters kayıt"
              effect={joinSentences(
                `Bu işlem ${count('IN')} giriş ve ${count('OUT')} çıkış satırının yönünü çevirir.`,
                movement.undoing && referenceType && WHOLE[referenceType],
                'Gerekçe denetim kaydına yazılır.',
              )}
              undoing={movement.undoing}
              confirmLabel="Ters çevir"
              reasonLabel="Gerekçe"
              action={(reason) => inventory.movements.reverse(id, reason)}
              success="Ters kayıt oluşturuldu."
              fallback="Ters kayıt oluşturulamadı."
              onClose={() => setReversing(false)}
              movesOn
              onDone={(reversal) => router.replace(`/inventory/movements/${reversal.id}`)}
            />
          )}
        </>
      }
    >
      {(line) => <MovedLine line={line} />}
    </RecordList>
  );
}

/** These have several movements, which are taken back together. */
const WHOLE: Record<string, string> = {
  STOCK_TRANSFER: 'Transferin çıkışı ve girişi birlikte geri alınır.',
  STOCK_COUNT: 'Sayımın bütün farkları birlikte geri alınır.',
};

function MovedLine({ line }: { line: StockMovementLine }) {
  const { direction, quantity, unitCost, currency, note } = line;
  // Holds the unit cost only if the user may see it and there is one. The total and the unit price
  // both hang on this value, so they appear or vanish together.
  const cost = usePermissions().can(Permission.STOCK_VIEW_COST) && unitCost;
  const { name, code, unit } = useGoods(line.productId, line.productVariantId);
  // The amount is quantity times unit cost, rounded after multiplying: '2.5' at '4' gives 10.
  // useWarehouseName is a hook although it is called among the lines, so it must not be moved
  // behind a condition.
  return (
    <RecordCard
      title={name}
      amount={cost && money(roundMoney(Number(quantity) * Number(cost)), currency)}
      lines={[
        joinTexts(
          direction === 'IN' ? 'Giriş' : 'Çıkış',
          cost ? `${qty(quantity, unit)} × ${money(cost, currency)}` : qty(quantity, unit),
        ),
        joinTexts(code, useWarehouseName()(line.warehouseId)),
        note,
      ]}
    />
  );
}
