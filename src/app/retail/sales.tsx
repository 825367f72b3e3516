/*
 * Shows the retail sales of one day, with a receipt sheet for the sale that was tapped and a
 * confirmation for cancelling it. The day drives the query, and the list's rows feed two pieces of
 * state: the sale on the receipt and the sale about to be cancelled. Cancelling passes from the
 * first to the second, so only one of the two overlays is open on that path.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { ShortTill } from '@/business/cash-account-field';
import { UndoAction } from '@/business/undo-action';
import { useQuery } from '@/data';
import { ReceiptSheet } from '@/features/retail/receipt-sheet';
import { type RetailSale, retail } from '@/features/retail/retail-api';
import { turkishTime } from '@/lib';
import {
  Button,
  DateField,
  isIsoDate,
  joinTexts,
  money,
  QueryList,
  RecordCard,
  useShownDay,
  useToday,
} from '@/ui';

export default function RetailSalesScreen() {
  const router = useRouter();
  const { value: day, onChange: setDay } = useShownDay(
    useToday(),
    useLocalSearchParams<{ day?: string }>().day,
  );
  const [shown, setShown] = useState<RetailSale | null>(null);
  const [cancelled, setCancelled] = useState<RetailSale | null>(null);
  // Null takes the place of a query while the field holds something that isn't an ISO date, so no
  // sales are asked for with such a day.
  const sales = useQuery(isIsoDate(day) ? retail.sales(day) : null);
  const settings = useQuery(retail.settings()).data;
  return (
    <>
      <QueryList
        query={sales}
        header={<DateField label="Tarih" value={day} onChange={setDay} />}
        empty={{ title: 'Bu tarihte satış yok' }}
        footer={<Button label="Hızlı satış" onPress={() => router.push('/retail')} />}
      >
        {(sale) => (
          <RecordCard
            title={joinTexts(sale.documentNumber, sale.cancelled && 'İptal')}
            amount={!sale.cancelled && money(sale.total)}
            lines={[describe(sale)]}
            dimmed={sale.cancelled}
            onPress={() => setShown(sale)}
          />
        )}
      </QueryList>
      {shown && (
        <ReceiptSheet
          sale={shown}
          onClose={() => setShown(null)}
          onCancel={() => {
            setShown(null);
            // `shown` is still the sale of this render, although its state was just set to null.
            // The till's share is then cash less change: 200 taken with 30 given back makes 170.
            setCancelled(shown);
          }}
        />
      )}
      {cancelled && (
        <UndoAction
          title={`${cancelled.documentNumber} iptal edilsin mi?`}
          effect="Tahsilat ters kaydedilir, fatura iptal edilir ve ürünler stoğa geri girer."
          undoing={cancelled.undoing}
          reasonLabel="İptal nedeni"
          reasonMinLength={3}
          confirmLabel="Satışı iptal et"
          action={(reason) => retail.cancel(cancelled.id, reason)}
          fallback="Satış iptal edilemedi."
          onClose={() => setCancelled(null)}
        >
          <ShortTill
            accountId={settings?.cashAccount?.id}
            taken={Number(cancelled.cashAmount) - Number(cancelled.changeAmount)}
          />
        </UndoAction>
      )}
    </>
  );
}

function describe({ createdAt, customerName, cashierName, cashAmount, cardAmount }: RetailSale) {
  // An amount of zero drops out: cash 50 and card 0 gives "Nakit", both above zero gives "Nakit +
  // Kart".
  const payment = [Number(cashAmount) > 0 && 'Nakit', Number(cardAmount) > 0 && 'Kart'];
  return joinTexts(
    turkishTime(new Date(createdAt)),
    customerName,
    cashierName,
    payment.filter(Boolean).join(' + '),
  );
}
