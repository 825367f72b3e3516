/*
 * Shows one consignment with its quantities, goods and documents, and runs the operations on it:
 * shipping, settling as a sale, taking back, and closing or reopening. The direction selects both
 * the wording and the permissions, so one screen serves every direction. An operation opens a
 * sheet; a settled sale reports its result back, which appears as a notice with a link to the
 * invoice. Posting needs an open consignment, whereas closing and reopening depend on the manage
 * permission alone.
 */
import { useRouter } from 'expo-router';
import FileText from 'lucide-react-native/icons/file-text';
import Lock from 'lucide-react-native/icons/lock';
import LockOpen from 'lucide-react-native/icons/lock-open';
import Undo from 'lucide-react-native/icons/undo-2';
import { useState } from 'react';
import { usePermissions } from '@/data';
import {
  CONSIGNMENT_DIRECTION_LABELS,
  CONSIGNMENT_STATUS_LABELS,
  TRADE_DOCUMENT_KIND_META,
  TRADE_DOCUMENT_STATUS_LABELS,
} from '@/domain';
import {
  CONSIGNMENT_PERMISSIONS,
  CONSIGNMENT_TONES,
  type Consignment,
  type ConsignmentPosition,
  consignments,
  type Settlement,
  WORDS,
} from '@/features/consignments/consignments-api';
import { isOpenPosition, PositionsSheet, positionKey } from '@/features/consignments/positions-sheet';
import { ShipmentSheet } from '@/features/consignments/shipment-sheet';
import {
  Button,
  date,
  EnumBadge,
  joinTexts,
  KeyValue,
  KeyValues,
  Muted,
  money,
  Notice,
  Panel,
  qty,
  RecordCard,
  RecordRoute,
  RecordScreen,
  ReportRow,
  SectionTitle,
  useAction,
} from '@/ui';

export default function ConsignmentDetailScreen() {
  return (
    <RecordRoute read={consignments.get}>
      {(consignment) => <ConsignmentDetail consignment={consignment} />}
    </RecordRoute>
  );
}

/**
 * Names the sheet that is open; undefined means none. Sale and return share one sheet component,
 * told apart by whether the sale prop is passed.
 */
type Operation = 'shipment' | 'sale' | 'return';

function ConsignmentDetail({ consignment }: { consignment: Consignment }) {
  const { id, number, direction, status, warehouseName, remainingValue, positions, documents } = consignment;
  const router = useRouter();
  const { can } = usePermissions();
  const { busy, run } = useAction();
  const [operation, setOperation] = useState<Operation>();
  // Kept apart from the operation, so the result of a sale stays on the page after its sheet has
  // closed.
  const [settlement, setSettlement] = useState<Settlement>();
  // Held here rather than in the sheet, which is unmounted on closing, so the user's choice is
  // still set when the sale sheet is opened again.
  const [posts, setPosts] = useState(true);

  const words = WORDS[direction];
  const isOpen = status === 'OPEN';
  // Both conditions are needed: on a closed consignment the three posting operations vanish even
  // for a user with the permission, while the reopen action can remain.
  const mayPost = isOpen && can(CONSIGNMENT_PERMISSIONS[direction].post);
  // Returns a handler for the given operation. The last settlement is cleared first, so a notice
  // about an earlier sale does not stand beside a new operation.
  const start = (next: Operation) => () => {
    setSettlement(undefined);
    setOperation(next);
  };
  const close = () => setOperation(undefined);
  // Settling and taking back need goods that are still open, so both are disabled when no position
  // is. With no positions at all, some returns false and they are disabled too. Shipping is left
  // out because it can bring the first goods.
  const takes = { disabled: !positions.some(isOpenPosition) };
  // The current status decides the direction of the change. Both calls run under the 'status' key,
  // which is what the action's busy mark compares against.
  const changeStatus = () => run('status', () => (isOpen ? consignments.close(id) : consignments.reopen(id)));

  return (
    <RecordScreen
      title={consignment.currentAccountName}
      subtitle={number}
      badge={<EnumBadge value={status} labels={CONSIGNMENT_STATUS_LABELS} tones={CONSIGNMENT_TONES} />}
      next={mayPost && { label: words.ship, onPress: start('shipment'), testID: 'kn-ship' }}
      actions={[
        mayPost && {
          label: words.settle,
          icon: FileText,
          ...takes,
          onPress: start('sale'),
          testID: 'kn-settle',
        },
        mayPost && {
          label: words.takeBack,
          icon: Undo,
          ...takes,
          onPress: start('return'),
          testID: 'kn-return',
        },
        can(CONSIGNMENT_PERMISSIONS[direction].manage) && {
          label: isOpen ? 'Dosyayı kapat' : 'Yeniden aç',
          icon: isOpen ? Lock : LockOpen,
          busy: busy === 'status',
          onPress: changeStatus,
        },
      ]}
    >
      {settlement && (
        <>
          <Notice tone={settlement.error ? 'warning' : 'success'}>{resultOf(settlement)}</Notice>
          <Button
            label="Faturayı aç"
            variant="secondary"
            onPress={() => router.push(`/finance/trade/${settlement.documentId}`)}
          />
        </>
      )}
      <Muted>{joinTexts(CONSIGNMENT_DIRECTION_LABELS[direction], warehouseName)}</Muted>
      <Panel>
        <KeyValues
          values={{
            [words.sent]: qty(consignment.sentQty),
            Satılan: qty(consignment.invoicedQty),
            İade: qty(consignment.returnedQty),
          }}
        />
        <KeyValue
          label="Kalan"
          value={joinTexts(qty(consignment.remainingQty), money(remainingValue))}
          emphasize
        />
      </Panel>

      <SectionTitle>{words.goods}</SectionTitle>
      {positions.length === 0 ? (
        <Muted>Henüz gönderim yok.</Muted>
      ) : (
        <Panel>
          {positions.map((position) => (
            <PositionRow key={positionKey(position)} position={position} sentLabel={words.sent} />
          ))}
        </Panel>
      )}
      {documents.length > 0 && <SectionTitle>Belgeler</SectionTitle>}
      {documents.map((document) => (
        <RecordCard
          key={document.id}
          title={joinTexts(document.documentNumber, TRADE_DOCUMENT_KIND_META[document.kind].label)}
          amount={money(document.grandTotal, document.currency)}
          lines={[joinTexts(date(document.documentDate), TRADE_DOCUMENT_STATUS_LABELS[document.status])]}
          onPress={() => router.push(`/finance/trade/${document.id}`)}
        />
      ))}

      {operation === 'shipment' && <ShipmentSheet consignment={consignment} onClose={close} />}
      {operation === 'sale' && (
        <PositionsSheet
          consignment={consignment}
          sale={{ posts, onChangePosts: setPosts, onSettled: setSettlement }}
          onClose={close}
        />
      )}
      {operation === 'return' && <PositionsSheet consignment={consignment} onClose={close} />}
    </RecordScreen>
  );
}

/**
 * The error is tested before posted, because a settlement with an error still has a document: the
 * invoice stays a draft and the text gives the reason. Without an error, posted separates an
 * issued invoice from a draft opened on purpose.
 */
function resultOf({ documentNumber, posted, error }: Settlement) {
  if (error) return `${documentNumber} taslak kaldı: ${error}`;
  return `${documentNumber} ${posted ? 'faturası kesildi.' : 'taslak fatura açıldı.'}`;
}

/**
 * The label for the sent quantity is passed in because its wording depends on the consignment's
 * direction. The unit is attached to the remaining quantity only, which keeps the subtitle with
 * its three figures short.
 */
function PositionRow({ position, sentLabel }: { position: ConsignmentPosition; sentLabel: string }) {
  const { productCode, productName, sent, invoiced, returned, remaining, unitCode } = position;
  return (
    <ReportRow
      title={joinTexts(productCode, productName)}
      subtitle={joinTexts(`${sentLabel} ${qty(sent)}`, `satılan ${qty(invoiced)}`, `iade ${qty(returned)}`)}
      amount={['Kalan', qty(remaining, unitCode)]}
    />
  );
}
