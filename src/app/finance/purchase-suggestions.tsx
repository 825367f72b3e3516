/*
 * Turns the low stock report into one draft purchase order for a chosen supplier. The report's
 * rows are summed up by product, sorted with the supplier's usual goods first and offered for
 * ticking. The form holds nothing but changed quantities; supplier, warehouse and ticks are states
 * beside it that come together when the request is built. After a successful order the supplier
 * and the ticks are cleared, while the warehouse stays.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { CurrentAccountField, type CurrentAccountRef } from '@/business/current-account-field';
import { WarehouseFilter } from '@/business/warehouse-filter';
import { allOf, inventory, type LowStockRow, useQuery } from '@/data';
import { createSuggestedOrdersRequestSchema, type DecimalString } from '@/domain';
import { purchaseSuggestions } from '@/features/trade/purchase-suggestions-api';
import { roundHalfUp } from '@/lib';
import {
  Button,
  DecimalField,
  Explanation,
  FieldRow,
  FormError,
  LinkRow,
  QueryList,
  qty,
  RecordCard,
  useForm,
  useTickedRows,
} from '@/ui';

/** As many products as an order takes. */
const MAX_PRODUCTS = 300;

/** The quantities that the user has changed, by product. */
type Values = { quantities: Readonly<Record<string, DecimalString>> };

/**
 * Empty, since a product without an entry is ordered in its missing quantity.
 */
const initialValues: Values = { quantities: {} };

export default function PurchaseSuggestionsScreen() {
  const router = useRouter();
  const [warehouseId, setWarehouseId] = useState<string | null>(null);
  const [supplier, setSupplier] = useState<CurrentAccountRef | null>(null);
  const [outcome, setOutcome] = useState<string>();
  // The report is read in pages of 200 and put together, because summing by product needs all
  // rows. No warehouse means that the filter is left out. The key of this read changes with the
  // warehouse.
  const read = allOf(inventory.reports.lowStock({ warehouseId: warehouseId ?? undefined, pageSize: 200 }));
  const report = useQuery(read);
  // A service that doesn't tell what is on order would have the same goods ordered twice.
  const knowsOrders = !report.data?.some(({ quantityOnOrder }) => quantityOnOrder === undefined);
  // The match is by name. Until a supplier is chosen nothing is usual, so sorting leaves the
  // report's order as it is.
  const isUsual = ({ supplierName }: LowStockRow) => supplier !== null && supplierName === supplier.name;
  // What the supplier usually delivers comes first, so that it is in sight what will be ordered.
  const shortages =
    report.data && byProduct(report.data).sort((a, b) => Number(isUsual(b)) - Number(isUsual(a)));
  // Goods are ticked beforehand only if the orders already placed are known; otherwise the user
  // has to tick each one. The key as filter ties the ticks to the report they were made in.
  const { ticked, tick, startAnew } = useTickedRows(shortages, {
    keyOf: ({ id }) => id,
    isTickedFirst: (row) => knowsOrders && isUsual(row),
    filters: read.key,
    limit: MAX_PRODUCTS,
  });
  const form = useForm({
    initialValues,
    schema: createSuggestedOrdersRequestSchema,
    // The typed quantity wins over the missing one. The product id serves as the line's key too,
    // and the quantity field looks up its error by the same id.
    toRequest: ({ quantities }) => ({
      warehouseId,
      orders: [
        {
          supplierId: supplier?.id ?? '',
          lines: ticked.map(({ id, missing }) => ({
            key: id,
            productId: id,
            quantity: quantities[id] ?? missing,
          })),
        },
      ],
    }),
    submit: (request) => purchaseSuggestions.createOrders(request, read.key),
    clearOnSave: true,
    fallback: 'Sipariş oluşturulamadı.',
  });
  const { quantities } = form.values;

  // The old outcome goes first, so it can't stand beside a new error. The supplier is checked here
  // because it isn't a form value. A failed save returns early and keeps supplier and ticks for
  // another try; only success clears them.
  const order = async () => {
    setOutcome(undefined);
    if (!supplier) return form.setError('Tedarikçi seçin.');
    if (!(await form.save())) return;
    setOutcome(`${supplier.name} için taslak alış siparişi oluşturuldu (${ticked.length} ürün).`);
    setSupplier(null);
    startAnew();
  };

  return (
    <QueryList
      query={{ ...report, data: shortages }}
      outcome={outcome}
      header={
        <>
          {outcome && (
            <LinkRow
              title="Alış siparişlerini aç"
              onPress={() => router.push('/finance/trade?side=PURCHASE&kind=PURCHASE_ORDER')}
            />
          )}
          <Explanation>
            {knowsOrders
              ? 'Tedarikçiyi seçince genelde ondan alınan ürünler işaretlenir; seçilenler tek taslak siparişe yazılır. Siparişi verilmiş miktar düşülür.'
              : 'Tedarikçiyi seçince genelde ondan alınan ürünler başa gelir; seçilenler tek taslak siparişe yazılır. Verilmiş siparişler düşülmez.'}
          </Explanation>
          <FieldRow>
            <CurrentAccountField
              label="Tedarikçi"
              newType="SUPPLIER"
              value={supplier}
              onChange={(account) => {
                setSupplier(account);
                // The message that asks for a supplier would otherwise stay after one was chosen.
                form.setError(null);
              }}
            />
            <WarehouseFilter
              value={warehouseId}
              onChange={(id) => {
                setWarehouseId(id);
                // Quantities typed for one warehouse's shortages don't fit those of another.
                form.reset();
              }}
            />
          </FieldRow>
        </>
      }
      empty={{ title: 'Kayıt yok', description: 'Sipariş edilmesi gereken ürün yok.' }}
      footer={
        (form.locked || Boolean(shortages?.length)) && (
          <>
            <FormError form={form} />
            <Button
              label={`Sipariş oluştur (${ticked.length} ürün)`}
              loading={form.busy}
              disabled={ticked.length === 0 && !form.locked}
              onPress={order}
            />
          </>
        )
      }
      locked={form.locked}
      testID="purchase-suggestions"
    >
      {(shortage) => {
        const { id, productCode: code, productName, unitCode, supplierName, missing } = shortage;
        const { shortageQuantity, quantityOnOrder } = shortage;
        // Tells whether the row is ticked and gives the card what it needs for ticking. The
        // quantity field is there only while it is.
        const ticking = tick(shortage);
        return (
          <RecordCard
            {...ticking}
            title={`${code} — ${productName}`}
            amount={`Eksik ${qty(shortageQuantity, unitCode)}`}
            lines={[
              Number(quantityOnOrder) > 0 && `Siparişte ${qty(quantityOnOrder, unitCode)}`,
              supplierName,
            ]}
          >
            {ticking.checked && (
              <DecimalField
                label="Sipariş miktarı"
                aria-label={`${code} sipariş miktarı`}
                selectTextOnFocus
                value={quantities[id] ?? missing}
                onChange={(quantity) =>
                  form.setValues((last) => ({ quantities: { ...last.quantities, [id]: quantity } }))
                }
                error={form.errorOf(id, 'quantity')}
              />
            )}
          </RecordCard>
        );
      }}
    </QueryList>
  );
}

/** What is still to be ordered: an order names products alone, be they missing in several variants or warehouses. */
function byProduct(rows: readonly LowStockRow[]) {
  // Keyed by product id. A Map keeps the place of the first entry, so products stay in the order
  // in which the report first names them.
  const products = new Map<string, LowStockRow & { id: string; missing: DecimalString }>();
  for (const row of rows) {
    // The sum so far, or 0 for a product's first row.
    const others = Number(products.get(row.productId)?.shortageQuantity ?? 0);
    const shortage = others + Number(row.shortageQuantity);
    // Two rows short by 4 and 3 with 2 on order give a shortage of 7 and 5 missing: shortages add
    // up, while the ordered quantity is taken off once. Name, unit and supplier are those of the
    // last row. Rounding to 6 places removes float remainders, as in 0.1 + 0.2.
    products.set(row.productId, {
      ...row,
      id: row.productId,
      shortageQuantity: String(roundHalfUp(shortage, 6)),
      missing: String(roundHalfUp(shortage - Number(row.quantityOnOrder ?? 0), 6)),
    });
  }
  // A product short by 5 with 8 on order has -3 missing and drops out.
  return [...products.values()].filter(({ missing }) => Number(missing) > 0);
}
