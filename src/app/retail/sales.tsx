import { useRouter } from 'expo-router';
import { useState } from 'react';
import { useQuery } from '@/data';
import { ReceiptSheet } from '@/features/retail/receipt-sheet';
import { CHANGED_BY_SALES, type RetailSale, retail } from '@/features/retail/retail-api';
import { turkishTime } from '@/lib';
import {
  Button,
  ConfirmAction,
  DateField,
  isIsoDate,
  joinTexts,
  ListGroup,
  ListItem,
  money,
  pullToRefresh,
  QueryView,
  Screen,
  todayIso,
} from '@/ui';

export default function RetailSalesScreen() {
  const router = useRouter();
  const [day, setDay] = useState(todayIso);
  const [shown, setShown] = useState<RetailSale | null>(null);
  const [cancelled, setCancelled] = useState<RetailSale | null>(null);
  const sales = useQuery(isIsoDate(day) ? retail.sales(day) : null);
  return (
    <Screen
      {...pullToRefresh(sales)}
      footer={<Button label="Hızlı satış" onPress={() => router.push('/retail')} />}
    >
      <DateField label="Tarih" value={day} onChange={setDay} />
      <QueryView query={sales} empty={{ title: 'Bu tarihte satış yok' }}>
        {(receipts) => (
          <ListGroup iconInset={false}>
            {receipts.map((sale) => (
              <ListItem
                key={sale.id}
                title={joinTexts(sale.documentNumber, sale.cancelled ? 'İptal' : money(sale.total))}
                subtitle={describe(sale)}
                onPress={() => setShown(sale)}
              />
            ))}
          </ListGroup>
        )}
      </QueryView>
      {shown && (
        <ReceiptSheet
          sale={shown}
          onClose={() => setShown(null)}
          onCancel={() => {
            setShown(null);
            setCancelled(shown);
          }}
        />
      )}
      <ConfirmAction
        visible={cancelled !== null}
        title={`${cancelled?.documentNumber} iptal edilsin mi?`}
        description="Tahsilat ters kaydedilir, fatura iptal edilir ve ürünler stoğa geri girer."
        reasonLabel="İptal nedeni"
        reasonMinLength={3}
        confirmLabel="Satışı iptal et"
        destructive
        action={(reason) => retail.cancel(cancelled?.id ?? '', reason)}
        fallback="Satış iptal edilemedi."
        invalidate={CHANGED_BY_SALES}
        onClose={() => setCancelled(null)}
      />
    </Screen>
  );
}

function describe({ createdAt, customerName, cashierName, cashAmount, cardAmount }: RetailSale) {
  const payment = [Number(cashAmount) > 0 && 'Nakit', Number(cardAmount) > 0 && 'Kart'];
  return joinTexts(
    turkishTime(new Date(createdAt)),
    customerName,
    cashierName,
    payment.filter(Boolean).join(' + '),
  );
}
