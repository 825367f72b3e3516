/*
 * Lists the goods that have fallen short, filtered by warehouse on the service and by search text
 * on the phone. Pages of 50 gather in report.items; the rows drawn, counted during a search and
 * shared as text all come from one filtered array, so they agree with one another. The footer
 * offers ordering and sharing according to two separate permissions and disappears if neither is
 * held. Choosing another warehouse changes the query itself, while typing a search sends nothing.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { WarehouseFilter } from '@/business/warehouse-filter';
import { inventory, type LowStockRow, Permission, usePaginatedQuery, usePermissions } from '@/data';
import { shareText } from '@/devices/share';
import { turkishLowerCase } from '@/lib';
import { Button, ButtonRow, joinTexts, Muted, PagedList, qty, RecordCard, useAction } from '@/ui';

export default function LowStockScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const { run } = useAction();
  // Null stands for all warehouses. The query takes undefined for that, hence the conversion
  // below.
  const [warehouseId, setWarehouseId] = useState<string | null>(null);
  const [search, setSearch] = useState('');
  const report = usePaginatedQuery(
    inventory.reports.lowStock({ warehouseId: warehouseId ?? undefined, pageSize: 50 }),
  );
  // A product can be short in several warehouses, so the variant id alone would repeat; joined
  // with the warehouse id it gives the list one key per row. Sharing uses these same rows: with
  // two pages read and 12 matches among the 100, the text has 12 lines.
  const rows = report.items
    .filter((row) => isFound(row, search))
    .map((row) => ({ ...row, id: row.productVariantId + row.warehouseId }));
  // Sharing the list as text counts as an export and takes the export right, not just the right to
  // see this screen.
  const mayShare = can(Permission.PRODUCT_EXPORT);
  const mayOrder = can(Permission.PURCHASE_VIEW);

  return (
    <PagedList
      // The search looks through what has been read; the total is that of the whole list.
      query={{ ...report, items: rows, total: search ? rows.length : report.total }}
      search={{ label: 'Düşük stok ara', placeholder: 'Ürün ara', value: search, onSearch: setSearch }}
      header={
        <>
          <WarehouseFilter value={warehouseId} onChange={setWarehouseId} />
          {!warehouseId && <Muted>Eksikler her depo için ayrı listelenir.</Muted>}
        </>
      }
      empty={{ title: 'Kayıt yok', description: 'Yeniden sipariş seviyesinin altında ürün yok.' }}
      listFooter={
        report.hasMore && <Button label="Daha fazla" variant="secondary" onPress={report.loadMore} />
      }
      footer={
        (mayOrder || mayShare) && (
          <ButtonRow>
            {mayOrder && (
              <Button
                label="Eksikler için sipariş oluştur"
                onPress={() => router.push('/finance/purchase-suggestions')}
              />
            )}
            {mayShare && (
              <Button
                label="Paylaş"
                variant="secondary"
                onPress={() => run('share', () => shareText(textOf(rows)))}
              />
            )}
          </ButtonRow>
        )
      }
      testID="low-stock"
    >
      {(row) => (
        <RecordCard
          title={`${row.productCode} — ${row.productName}`}
          amount={`Eksik ${qty(row.shortageQuantity, row.unitCode)}`}
          lines={[
            joinTexts(
              row.warehouseName,
              `Mevcut ${qty(row.quantityOnHand)}`,
              `Kullanılabilir ${qty(row.quantityAvailable)}`,
              Number(row.quantityOnOrder) > 0 && `Siparişte ${qty(row.quantityOnOrder)}`,
            ),
            joinTexts(
              row.supplierName,
              row.supplierLeadTimeDays !== undefined && `${row.supplierLeadTimeDays} gün`,
            ),
          ]}
          onPress={() => router.push(`/inventory/products/${row.productId}`)}
        />
      )}
    </PagedList>
  );
}

/**
 * Code, name and supplier are searched as one string, so a search may run across the gap between
 * code and name. Both sides get the same Turkish lower-casing, without which capitals would not
 * match. An empty or blank search trims to '' and lets all rows through.
 */
const isFound = ({ productCode, productName, supplierName }: LowStockRow, search: string) =>
  turkishLowerCase(`${productCode} ${productName} ${supplierName ?? ''}`).includes(
    turkishLowerCase(search.trim()),
  );

/**
 * With no rows the join gives '', which is falsy, so the fallback sentence is shared instead of an
 * empty message.
 */
const textOf = (rows: readonly LowStockRow[]) =>
  rows
    .map((row) => {
      const quantities = [
        `mevcut ${qty(row.quantityOnHand, row.unitCode)}`,
        `kullanılabilir ${qty(row.quantityAvailable, row.unitCode)}`,
        `seviye ${qty(row.reorderLevel, row.unitCode)}`,
        `eksik ${qty(row.shortageQuantity, row.unitCode)}`,
      ];
      // Without a supplier this is a falsy value, not a label with nothing after it.
      const supplier = row.supplierName && `tedarikçi ${row.supplierName}`;
      return joinTexts(`${row.productCode} ${row.productName}: ${quantities.join(', ')}`, supplier);
    })
    .join('\n') || 'Düşük stok kaydı yok.';
