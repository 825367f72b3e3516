/*
 * Shows stock per product with totals, narrowed by search, warehouse and stock state. The filters
 * and a page size form one query; asking for more enlarges the page instead of fetching a second
 * one. While a larger page is loading, the last one read for the same filters stays on screen, and
 * its rows, totals and warehouses feed the header and the cards. Loading, errors and an empty
 * result are shown in the header, above the rows.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { useStockLookups } from '@/business/use-stock-lookups';
import { pageOf, toOptions, useQuery } from '@/data';
import { View } from '@/design-system';
import { DETAILED_STOCK_FILTER_LABELS, DETAILED_STOCK_FILTERS, type DetailedStockQuery } from '@/domain';
import {
  type DetailedStockPage,
  type DetailedStockRow,
  detailedStock,
} from '@/features/inventory/stock/stock-api';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  FilterChips,
  FilterPill,
  FiltersButton,
  formatNumber,
  GroupedList,
  Highlight,
  joinTexts,
  kitStyles,
  ListSearch,
  Muted,
  money,
  OptionSheet,
  percent,
  pullToRefresh,
  QueryView,
  qty,
  RecordCard,
  SpaceBetween,
  StatTile,
  StatTiles,
  StatusBadge,
} from '@/ui';

const PAGE_SIZE = 30;
/**
 * The upper limit for growing the page. In steps of 30 the size reaches 180, and the next step is
 * cut from 210 to 200; after that the user is asked to narrow the search.
 */
const LARGEST_PAGE = 200;

/**
 * 'ALL' has no chip of its own: having none chosen stands for it, and the chips translate between
 * null and 'ALL'.
 */
const { ALL: _, ...FILTER_LABELS } = DETAILED_STOCK_FILTER_LABELS;

export default function DetailedStockScreen() {
  const wayTo = useWayTo();
  const lookups = useStockLookups();
  const [search, setSearch] = useState('');
  const [warehouseId, setWarehouseId] = useState('');
  // Other screens open the list of what has run out.
  const params = useLocalSearchParams<{ stock?: string }>();
  // Only a value among the known filters is taken from the route; anything else, or nothing,
  // becomes 'ALL'. It is the initial state, so a later change of the parameter doesn't move the
  // chips.
  const [stock, setStock] = useState(
    DETAILED_STOCK_FILTERS.find((filter) => filter === params.stock) ?? 'ALL',
  );
  // Changing a filter doesn't reset this size, so a new search is asked for with as many rows as
  // had been reached.
  const [pageSize, setPageSize] = useState(PAGE_SIZE);
  const [isChoosing, setChoosing] = useState(false);
  // Empty strings become undefined, which also keeps them out of the JSON key below: without any
  // filter that key is {"stock":"ALL"}.
  const filters: DetailedStockQuery = {
    search: search || undefined,
    warehouseId: warehouseId || undefined,
    stock,
  };
  const query = useQuery(pageOf(detailedStock({ ...filters, pageSize })));

  // A longer list takes the place of the shorter one only once it is there.
  const asked = JSON.stringify(filters);
  // Remembers the last page together with the filters it was read for. The page size is
  // deliberately not part of the key, since a longer page answers the same question.
  const [last, setLast] = useState<{ asked: string; page: DetailedStockPage }>();
  // Setting state while rendering is allowed here because the comparison ends it: on the next pass
  // the stored page is the query's data. Without that condition the component would render without
  // end.
  if (query.data && query.data !== last?.page) setLast({ asked, page: query.data });
  // Going from 30 to 60 rows leaves the 30 in place while the query has no data. After a change of
  // search the key differs, so the old rows aren't passed off as results of the new one.
  const page = query.data ?? (last?.asked === asked ? last.page : undefined);
  // Before the first page there are no rows and the total is 0, which also hides the list's
  // footer.
  const { rows = [], pagination: { total } = { total: 0 }, totals, warehouses = [] } = page ?? {};
  // Shared by the sheet and the pill; an empty id removes the filter.
  const chooseWarehouse = (id: string) => {
    setWarehouseId(id);
    setChoosing(false);
  };
  // Undefined without a choice, and also until the lookups are there, so the pill appears only
  // when it has a name to show.
  const warehouse = lookups.warehouses?.find(({ id }) => id === warehouseId);

  return (
    <GroupedList
      {...pullToRefresh(query)}
      cards
      header={
        <>
          <ListSearch
            label="Ara"
            placeholder="Kod, ad veya barkod"
            value={search}
            onSearch={setSearch}
            action={
              <FiltersButton
                filters={{ warehouseId: warehouseId || undefined }}
                onPress={() => setChoosing(true)}
              />
            }
          />
          {warehouse && (
            <View style={kitStyles.wrapRow}>
              <FilterPill label={`Depo: ${warehouse.name}`} onRemove={() => chooseWarehouse('')} />
            </View>
          )}
          <OptionSheet
            visible={isChoosing}
            title="Depo"
            options={toOptions(lookups.warehouses, ({ name }) => name)}
            source={lookups}
            selected={warehouseId}
            onClear={() => chooseWarehouse('')}
            onSelect={chooseWarehouse}
            onClose={() => setChoosing(false)}
          />
          <FilterChips
            label="Stok durumu"
            labels={FILTER_LABELS}
            value={stock === 'ALL' ? null : stock}
            onChange={(filter) => setStock(filter ?? 'ALL')}
          />
          <StatTiles>
            {totals && [
              <StatTile
                key="cards"
                label="Kart"
                value={formatNumber(totals.productCount)}
                hint={`Miktar ${qty(totals.onHand)}`}
              />,
              <StatTile
                key="value"
                label="Stok değeri"
                value={money(totals.stockValue)}
                hint={`Satış ${money(totals.saleValue ?? 0)}`}
              />,
            ]}
          </StatTiles>
          <QueryView
            query={{ ...query, data: page }}
            empty={{ title: 'Kayıt bulunamadı', description: 'Filtreleri değiştirin.' }}
          >
            {() => null}
          </QueryView>
        </>
      }
      groups={[{ key: 'rows', rows }]}
      listFooter={
        total > rows.length &&
        (rows.length >= LARGEST_PAGE ? (
          <Muted>
            {`İlk ${rows.length} kayıt gösteriliyor (toplam ${formatNumber(total)}). Aramayı veya filtreleri daraltın.`}
          </Muted>
        ) : (
          <Button
            label={`Daha fazla (${rows.length}/${total})`}
            variant="secondary"
            loading={query.loading}
            onPress={() => setPageSize(Math.min(pageSize + PAGE_SIZE, LARGEST_PAGE))}
          />
        ))
      }
      testID="detailed-stock"
    >
      {(row) => (
        <StockCard row={row} warehouses={warehouses} onPress={wayTo(`/inventory/products/${row.id}`)} />
      )}
    </GroupedList>
  );
}

/**
 * The warehouses come from the page, not from the lookups, because the row's quantities are keyed
 * by their ids.
 */
type StockCardProps = {
  row: DetailedStockRow;
  warehouses: DetailedStockPage['warehouses'];
  onPress: (() => void) | undefined;
};

/**
 * Shows one product's stock, prices and margin. The line of warehouses appears only if the page
 * has more than one; with a single one it would repeat the amount at the top.
 */
function StockCard({ row, warehouses, onPress }: StockCardProps) {
  const { onHand, minStock, averageCost, salePriceGross, marginRate, stockValue, variantCount } = row;
  // Returning an empty array from flatMap leaves a warehouse out. A missing quantity counts as
  // zero, while a negative one is kept: with 5, 0 and -2 the first and the third are listed. If
  // none remain, the card says that there is no stock.
  const places = warehouses.flatMap(({ id, name }) => {
    const quantity = row.byWarehouse[id];
    return Number(quantity ?? 0) === 0 ? [] : `${name}: ${qty(quantity)}`;
  });
  return (
    <RecordCard
      title={`${row.code} · ${row.name}`}
      amount={
        <Highlight error={Number(onHand) < 0} warning={row.isLowStock}>
          {qty(onHand, row.unitCode)}
        </Highlight>
      }
      badge={variantCount > 0 && <StatusBadge label={`${variantCount} varyant`} tone="info" />}
      lines={[
        joinTexts(row.categoryName, row.brandName, row.barcode) || '—',
        <SpaceBetween key="stock" end={stockValue && money(stockValue)}>
          {joinTexts(
            `Rezerve ${qty(row.reserved)}`,
            `kullanılabilir ${qty(row.available)}`,
            minStock && `kritik ${qty(minStock)}`,
          )}
        </SpaceBetween>,
        joinTexts(
          averageCost && `Ort. maliyet ${money(averageCost)}`,
          salePriceGross ? `Satış ${money(salePriceGross)}` : 'Satış fiyatı yok',
          marginRate && `marj ${percent(marginRate)}`,
        ),
        warehouses.length > 1 && (places.join(' · ') || 'Depolarda stok yok'),
      ]}
      onPress={onPress}
    />
  );
}
