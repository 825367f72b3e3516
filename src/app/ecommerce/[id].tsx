/*
 * Shows one online order with its customer, amounts and products, and offers the steps that may
 * follow. RecordRoute loads the order and hands it to OrderDetail together with its query.
 * useOrderActions supplies the buttons, and two of its callbacks open something here: the shipping
 * sheet, or the confirmation for cancelling or returning the order.
 */
import { useState } from 'react';
import { INVOICE_UNDONE, UndoAction } from '@/business/undo-action';
import type { QueryResult } from '@/data';
import { type EcommerceOrder, ecommerceApi } from '@/features/ecommerce/ecommerce-api';
import { OrderBadge } from '@/features/ecommerce/order-badge';
import { ShippingSheet, useShippingForm } from '@/features/ecommerce/shipping-sheet';
import { useOrderActions, type WayBack } from '@/features/ecommerce/use-order-actions';
import {
  date,
  joinTexts,
  KeyValue,
  KeyValues,
  money,
  Panel,
  qty,
  RecordCard,
  RecordRoute,
  RecordScreen,
  SectionTitle,
} from '@/ui';

export default function EcommerceOrderScreen() {
  return (
    <RecordRoute read={ecommerceApi.detail}>
      {(order, query) => <OrderDetail order={order} query={query} />}
    </RecordRoute>
  );
}

type OrderDetailProps = { order: EcommerceOrder; query: QueryResult<EcommerceOrder> };

/**
 * A line without a productId is marked as not matched in its title. The cargo row has a value only
 * when there is a tracking number; a company name alone is not shown.
 */
function OrderDetail({ order, query }: OrderDetailProps) {
  const { channel, externalOrderNo, status, total, net, lines } = order;
  const { cargoCompany, trackingNumber } = order;
  const [isShipping, setShipping] = useState(false);
  // Once the order is on its way the sheet has done its work, even if the answer to it was lost.
  const mayShip = order.availableTransitions.includes('SHIPPED');
  // The form lives here and not in the sheet, which is unmounted on closing. What was typed is
  // therefore still there when the user opens the sheet again.
  const shippingForm = useShippingForm(order.id);
  // Holds the status the order is to be taken back to, and undefined while nothing is asked. The
  // confirmation also disappears once the order has that status: with 'CANCELLED' chosen, a
  // refreshed order that is already CANCELLED closes it, even if onClose was never called.
  const [takenBack, setTakenBack] = useState<WayBack>();
  // The hook opens nothing itself: it is given one function that shows the shipping sheet and one
  // that records the way back.
  const { next, actions } = useOrderActions(order, query, () => setShipping(true), setTakenBack);

  return (
    <RecordScreen
      title={joinTexts(channel.name, externalOrderNo)}
      badge={<OrderBadge status={status} />}
      amount={money(total)}
      next={next}
      actions={actions}
      testID="ecommerce-order"
    >
      <Panel>
        <KeyValues
          values={{
            Müşteri: order.customerName,
            Adres: order.shippingAddress,
            Tarih: date(order.orderDate),
            Kargo: trackingNumber && joinTexts(cargoCompany, trackingNumber),
          }}
        />
        <KeyValue label="Tutar / net" value={`${money(total)} / ${money(net)}`} emphasize />
      </Panel>
      <SectionTitle>{`Ürünler (${lines.length})`}</SectionTitle>
      {lines.map(({ id, description, quantity, productId, lineTotal }) => (
        <RecordCard
          key={id}
          title={`${description} × ${qty(quantity)}${productId ? '' : ' (eşlenmedi)'}`}
          amount={money(lineTotal)}
        />
      ))}
      {takenBack && takenBack !== status && (
        <UndoAction
          title={takenBack === 'CANCELLED' ? 'Sipariş iptal edilsin mi?' : 'Sipariş iade alınsın mı?'}
          effect={
            order.undoing?.kept &&
            'Ürünler ve tutar iade faturasıyla geri alındı; yalnızca siparişin durumu değişir.'
          }
          undoing={order.undoing ?? INVOICE_UNDONE}
          confirmLabel={takenBack === 'CANCELLED' ? 'Siparişi iptal et' : 'İade alındı'}
          action={() => ecommerceApi.changeStatus(order.id, { status: takenBack })}
          onClose={() => setTakenBack(undefined)}
        />
      )}
      {isShipping && mayShip && <ShippingSheet form={shippingForm} onClose={() => setShipping(false)} />}
    </RecordScreen>
  );
}
