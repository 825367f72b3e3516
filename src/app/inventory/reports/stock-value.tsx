/*
 * Shows what the stock is worth as three groups: by warehouse, by category and by product line.
 * One query feeds them all: its summary gives the total and the first two groups, its lines give
 * the third. The screen reads only the first page, but sharing must cover the whole report, so
 * share() goes back to the service for the remaining lines when the page came back full. The
 * chosen warehouse narrows both the screen and the shared text.
 */
import { useState } from 'react';
import { WarehouseFilter } from '@/business/warehouse-filter';
import { inventory, type StockValueReport, type StockValueRow, useQuery } from '@/data';
import { shareText } from '@/devices/share';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  EmptyState,
  GroupedList,
  joinTexts,
  KeyValue,
  Muted,
  money,
  pullToRefresh,
  QueryView,
  qty,
  ReportRow,
  useAction,
} from '@/ui';

/**
 * The common shape that lets three kinds of records share one row renderer. Only product rows
 * carry a productId, and that is what makes a row open a product when pressed.
 */
type Row = { id: string; title: string; value: string; subtitle?: string; productId?: string };

/** How many lines stand on the screen. The service doesn't say how many there are. */
const SHOWN_LINES = 50;

export default function StockValueScreen() {
  const { run, busy } = useAction();
  const wayTo = useWayTo();
  const [chosenWarehouse, setWarehouse] = useState<string | null>(null);
  const warehouseId = chosenWarehouse ?? undefined;
  const query = useQuery(inventory.reports.stockValue({ page: 1, pageSize: SHOWN_LINES, warehouseId }));
  const { data: report } = query;

  // A page with fewer than 50 lines is already the whole report and is shared as it stands. With
  // exactly 50 there may be more, so all lines are read again from page 1.
  const share = async ({ lines }: StockValueReport) =>
    shareText(textOf(lines.length < SHOWN_LINES ? lines : await allLines(warehouseId)));
  return (
    <GroupedList
      {...pullToRefresh(query)}
      header={
        <>
          <WarehouseFilter value={chosenWarehouse} onChange={setWarehouse} />
          <QueryView query={query}>
            {({ summary: { grandTotal, currency }, lines }) => (
              <>
                {grandTotal && (
                  <KeyValue sum label="Genel toplam" value={money(grandTotal, currency)} emphasize />
                )}
                {lines.length === SHOWN_LINES && (
                  <Muted>{`Ürünlerin ilk ${SHOWN_LINES} satırı listelenir, hepsi paylaşılır.`}</Muted>
                )}
              </>
            )}
          </QueryView>
        </>
      }
      groups={report ? groupsOf(report) : []}
      footer={
        report && (
          <Button
            label="Paylaş"
            variant="secondary"
            loading={busy === 'share'}
            onPress={() => run('share', () => share(report))}
          />
        )
      }
      testID="stock-value"
    >
      {({ title, subtitle, value, productId }) => (
        <ReportRow
          title={title}
          subtitle={subtitle}
          amount={value}
          onPress={productId ? wayTo(`/inventory/products/${productId}`) : undefined}
        />
      )}
    </GroupedList>
  );
}

/**
 * Amounts arrive as plain values: summary rows take the currency of the summary, product rows that
 * of their own line.
 */
function groupsOf({ summary, lines }: StockValueReport) {
  const { currency, byWarehouse, byCategory } = summary;
  const places: Row[] = byWarehouse.map((place) => ({
    id: place.warehouseId,
    title: place.warehouseName,
    value: money(place.totalValue, currency),
  }));
  // Goods without a category have no id, so 'none' serves as the row key.
  const categories: Row[] = byCategory.map((category) => ({
    id: category.categoryId ?? 'none',
    title: category.categoryName ?? 'Kategorisiz',
    value: money(category.totalValue, currency),
  }));
  const products: Row[] = lines.map((line) => ({
    id: line.productVariantId + line.warehouseId,
    productId: line.productId,
    title: `${line.productCode} — ${line.productName}`,
    subtitle: joinTexts(
      line.warehouseName,
      qty(line.quantityOnHand, line.unitCode),
      `ort. ${money(line.averageCost, line.currency)}`,
    ),
    value: money(line.totalValue, line.currency),
  }));
  // Stands under the product group alone, and only when that group has no rows.
  const nothing = <EmptyState title="Satır yok" description="Seçilen filtrede stok değeri yok." />;
  return [
    { key: 'warehouses', title: 'Depo', rows: places },
    { key: 'categories', title: 'Kategori', rows: categories },
    { key: 'products', title: 'Ürünler', rows: products, footer: products.length === 0 && nothing },
  ];
}

/**
 * Reads the pages one after another, since the number of pages is not known beforehand. The page
 * size differs from the screen's, so the lines already shown cannot be reused as page 1.
 */
async function allLines(warehouseId: string | undefined): Promise<StockValueRow[]> {
  const all: StockValueRow[] = [];
  const pageSize = 200;
  for (let page = 1; ; page += 1) {
    const { lines } = await inventory.reports
      .stockValue({ page, pageSize, warehouseId })
      .fetch({ fresh: true });
    all.push(...lines);
    // A page that is not full is the last one. With 235 lines the pages hold 200 and 35, and the
    // loop ends at the second; with exactly 400 it takes a third, empty page to end it.
    if (lines.length < pageSize) return all;
  }
}

/**
 * An empty list joins to '', so the fallback sentence is shared in its place.
 */
const textOf = (lines: readonly StockValueRow[]) =>
  lines
    .map(({ productCode, productName, quantityOnHand, unitCode, averageCost, totalValue, currency }) => {
      const value = `${qty(quantityOnHand, unitCode)} × ${money(averageCost, currency)} = ${money(totalValue, currency)}`;
      return `${productCode} ${productName}: ${value}`;
    })
    .join('\n') || 'Stok değer satırı yok.';
