import { useState } from 'react';
import { WarehouseFilter } from '@/business/warehouse-filter';
import { inventory, type StockValueReport, useQuery } from '@/data';
import { shareText } from '@/devices/share';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  EmptyState,
  GroupedList,
  joinTexts,
  KeyValue,
  money,
  pullToRefresh,
  QueryView,
  qty,
  ReportRow,
  useAction,
} from '@/ui';

type Row = { id: string; title: string; value: string; subtitle?: string; productId?: string };

export default function StockValueScreen() {
  const { run } = useAction();
  const wayTo = useWayTo();
  const [warehouseId, setWarehouseId] = useState<string | null>(null);
  const query = useQuery(
    inventory.reports.stockValue({ page: 1, pageSize: 50, warehouseId: warehouseId ?? undefined }),
  );
  const { data: report } = query;
  return (
    <GroupedList
      {...pullToRefresh(query)}
      header={
        <>
          <WarehouseFilter value={warehouseId} onChange={setWarehouseId} />
          <QueryView query={query}>
            {({ summary: { grandTotal, currency } }) =>
              grandTotal && <KeyValue label="Genel toplam" value={money(grandTotal, currency)} emphasize />
            }
          </QueryView>
        </>
      }
      groups={report ? groupsOf(report) : []}
      footer={
        report && (
          <Button
            label="Paylaş"
            variant="secondary"
            onPress={() => run('share', () => shareText(textOf(report)))}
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

function groupsOf({ summary, lines }: StockValueReport) {
  const { currency, byWarehouse, byCategory } = summary;
  const places: Row[] = byWarehouse.map((place) => ({
    id: place.warehouseId,
    title: place.warehouseName,
    value: money(place.totalValue, currency),
  }));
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
  const nothing = <EmptyState title="Satır yok" description="Seçilen filtrede stok değeri yok." />;
  return [
    { key: 'warehouses', title: 'Depo', rows: places },
    { key: 'categories', title: 'Kategori', rows: categories },
    { key: 'products', title: 'Ürünler', rows: products, footer: products.length === 0 && nothing },
  ];
}

const textOf = ({ lines }: StockValueReport) =>
  lines
    .map(({ productCode, productName, quantityOnHand, unitCode, averageCost, totalValue, currency }) => {
      const value = `${qty(quantityOnHand, unitCode)} × ${money(averageCost, currency)} = ${money(totalValue, currency)}`;
      return `${productCode} ${productName}: ${value}`;
    })
    .join('\n') || 'Stok değer satırı yok.';
