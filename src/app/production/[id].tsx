/*
 * Shows one production order and lets a permitted user start, complete, cancel or undo it. The
 * route component reads the order and hands it to the page, which takes its figures from that
 * record and keeps two pieces of state of its own: whether the completion sheet is wanted, and how
 * the order stood when its ending was asked for. Both sheets are also tied to the order's current
 * status, so a change in the record can take them away. The wording follows the order's kind
 * through one table of texts, used by the page and the completion sheet alike.
 */
import Play from 'lucide-react-native/icons/play';
import { useState } from 'react';
import { UndoAction } from '@/business/undo-action';
import { Permission, usePermissions } from '@/data';
import {
  completeProductionOrderRequestSchema,
  isOpenProductionOrder,
  PRODUCTION_ORDER_KIND_LABELS,
  PRODUCTION_ORDER_STATUS_LABELS,
} from '@/domain';
import { OrderOperations } from '@/features/production/order-operations';
import { ORDER_TEXTS } from '@/features/production/order-texts';
import { ORDER_TONES, type ProductionOrder, productionApi } from '@/features/production/production-api';
import {
  DecimalField,
  date,
  EnumBadge,
  FormSheet,
  joinTexts,
  KeyValue,
  KeyValues,
  Muted,
  money,
  Notice,
  Panel,
  qty,
  RecordRoute,
  RecordScreen,
  SectionTitle,
  useAction,
  useForm,
} from '@/ui';

export default function ProductionOrderScreen() {
  // The page is a component of its own so that its hooks start with an order in hand and need no
  // case for a missing one.
  return <RecordRoute read={productionApi.detail}>{(order) => <OrderPage order={order} />}</RecordRoute>;
}

/**
 * Each action needs the permission and a fitting status: starting needs PLANNED, completing needs
 * an open order, and ending is offered for any status but CANCELLED. The quantity shown is the
 * produced one as soon as there is one; the fallback to the planned quantity applies to null or
 * undefined only, so a produced zero would still be shown.
 */
function OrderPage({ order }: { order: ProductionOrder }) {
  const { id, orderNumber, status, product, plannedDate, overdue, unitCost, lines } = order;
  // An order without a kind counts as ASSEMBLY, which gives the text lookup below a key and leaves
  // the kind row without a value.
  const { kind = 'ASSEMBLY' } = order;
  const texts = ORDER_TEXTS[kind];
  const mayManage = usePermissions().can(Permission.PRODUCTION_MANAGE);
  const { busy, run } = useAction();
  const [isCompleting, setCompleting] = useState(false);
  // Decides more than the buttons: while the order is open, the component rows show planned
  // amounts, and afterwards the consumed ones.
  const isOpen = isOpenProductionOrder(order);
  /** Whether the order was open when the user asked to end it: the question goes once that has changed. */
  const [askedWhileOpen, setAskedWhileOpen] = useState<boolean>();
  const start = () => productionApi.start(id);

  return (
    <RecordScreen
      refreshAlso="inv:production:capacity:"
      title={product.name}
      subtitle={orderNumber}
      badge={<EnumBadge value={status} labels={PRODUCTION_ORDER_STATUS_LABELS} tones={ORDER_TONES} />}
      next={mayManage && isOpen && { label: texts.complete, onPress: () => setCompleting(true) }}
      actions={[
        mayManage &&
          status === 'PLANNED' && {
            label: texts.start,
            icon: Play,
            busy: busy === 'start',
            // The key 'start' is the one that busy is compared with above, so the two have to be
            // changed together.
            onPress: () =>
              run('start', start, {
                pending: null,
              }),
          },
        mayManage &&
          status !== 'CANCELLED' && {
            label: isOpen ? 'İptal et' : texts.undo,
            destructive: true,
            // Stores true for a cancellation and false for undoing, so false is an answer here and
            // undefined means not asked. The sheet below therefore compares with isOpen instead of
            // testing for truth. If the order is completed elsewhere after the question, true no
            // longer equals false and the sheet goes, rather than turning from a cancellation into
            // an undo under the user's finger.
            onPress: () => setAskedWhileOpen(isOpen),
          },
      ]}
      testID="production-order"
    >
      <Panel>
        <KeyValue
          label="Miktar"
          value={qty(order.producedQuantity ?? order.quantity, product.unitCode)}
          emphasize
        />
        <KeyValues
          values={{
            'Plan tarihi': joinTexts(date(plannedDate), overdue && 'Gecikti'),
            'İş emri türü': kind !== 'ASSEMBLY' && PRODUCTION_ORDER_KIND_LABELS[kind],
            [texts.source]: order.sourceWarehouse.name,
            [texts.target]: order.targetWarehouse.name,
            'Birim maliyet': unitCost && money(unitCost),
            'İptal nedeni': order.cancelReason,
          }}
        />
      </Panel>
      {isOpen && (
        <Notice tone={lines.some(({ shortage }) => shortage) ? 'warning' : 'info'}>
          {texts.most(qty(order.maxProducible, product.unitCode))}
        </Notice>
      )}
      <OrderOperations orderId={id} isOpen={isOpen} mayManage={mayManage} />
      <SectionTitle>{`Bileşenler (${lines.length})`}</SectionTitle>
      <Panel>
        {lines.map(({ id, component, plannedQuantity, available, shortage, consumedQuantity }) => (
          <KeyValue
            key={id}
            label={component.name}
            value={
              isOpen
                ? joinTexts(
                    qty(plannedQuantity, component.unitCode),
                    // What is taken apart brings its components; none has to be there.
                    kind === 'ASSEMBLY' && `depoda ${qty(available)}${shortage ? ' ⚠' : ''}`,
                  )
                : qty(consumedQuantity, component.unitCode)
            }
          />
        ))}
      </Panel>

      {/* After a lost answer the order itself tells that it is done. */}
      {isCompleting && isOpen && <CompletionSheet order={order} onClose={() => setCompleting(false)} />}
      {askedWhileOpen === isOpen && status !== 'CANCELLED' && (
        <UndoAction
          title={isOpen ? 'İş emri iptal edilsin mi?' : texts.undoQuestion}
          undoing={order.undoing}
          confirmLabel={isOpen ? 'İptal et' : 'Geri al'}
          reasonLabel="Neden"
          reasonMinLength={3}
          action={(reason) => productionApi.cancel(id, reason)}
          onClose={() => setAskedWhileOpen(undefined)}
        />
      )}
    </RecordScreen>
  );
}

type CompletionSheetProps = { order: ProductionOrder; onClose: () => void };

/**
 * Asks how much was really produced. Saving stays off until the entry is a number above zero: an
 * empty field converts to 0 and unreadable text to NaN, and neither passes the comparison.
 */
function CompletionSheet({ order, onClose }: CompletionSheetProps) {
  const { id, kind = 'ASSEMBLY', quantity, product } = order;
  const texts = ORDER_TEXTS[kind];
  // Going through Number drops trailing zeros, so a quantity of '12.5000' is offered for editing
  // as '12.5'.
  const form = useForm({
    initialValues: { producedQuantity: String(Number(quantity)) },
    schema: completeProductionOrderRequestSchema,
    submit: (request) => productionApi.complete(id, request),
    pending: null,
    success: (_, { producedQuantity }) => `İş emri tamamlandı · ${qty(producedQuantity, product.unitCode)}`,
  });
  return (
    <FormSheet
      title="İş emrini tamamla"
      form={form}
      onClose={onClose}
      saveLabel="Tamamla"
      canSave={Number(form.values.producedQuantity) > 0}
    >
      <Muted>{texts.effect}</Muted>
      <DecimalField
        label={`${texts.done}${product.unitCode ? ` (${product.unitCode})` : ''}`}
        required
        selectTextOnFocus
        {...form.field('producedQuantity')}
      />
    </FormSheet>
  );
}
