/*
 * Lists stock vouchers, newest or highest first by the service's descending sort, with chips that
 * narrow them to one kind. The chip counts come from a separate summary query, so they don't
 * depend on the kind or page size chosen. More rows are loaded by asking for a larger first page,
 * not for a second one. The QueryView in the header draws no rows: it is there for the loading,
 * error and empty states, while the list itself draws the cards.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { pageOf, useQuery } from '@/data';
import { STOCK_VOUCHER_KIND_META, STOCK_VOUCHER_KINDS, type StockVoucherKind } from '@/domain';
import { type StockVoucher, stockVouchers } from '@/features/inventory/stock/stock-api';
import { sum } from '@/lib';
import { useCanOpen } from '@/shell/screens/can-open';
import {
  Button,
  Chip,
  ChipRow,
  date,
  Explanation,
  GroupedList,
  joinTexts,
  Muted,
  money,
  pullToRefresh,
  QueryView,
  qty,
  RecordCard,
  StatusBadge,
} from '@/ui';

const STEP = 25;
/** What the service gives at once. */
const MOST = 200;

export default function VouchersScreen() {
  const router = useRouter();
  const canOpen = useCanOpen();
  // Undefined stands for all kinds; the query and the link to the new voucher then carry no kind.
  const [kind, setKind] = useState<StockVoucherKind>();
  // Grows by STEP up to MOST: 25, 50, 75 and so on to 200, which takes seven presses. Choosing
  // another kind keeps the size reached so far.
  const [pageSize, setPageSize] = useState(STEP);
  const vouchers = useQuery(pageOf(stockVouchers.list({ kind, pageSize, sortDir: 'desc' })));
  const summary = useQuery(stockVouchers.summary());
  // Until a page is loaded the list is empty and `meta` is undefined, which also keeps the list
  // footer away.
  const { items = [], meta } = vouchers.data ?? {};

  const counts = summary.data?.byKind;
  // Tells an unknown count from a count of zero: undefined leaves the bare label, while 0 is shown
  // as "(0)". The first chip adds up the kinds, so counts of 3 and 4 give 7, and it stays bare
  // until the summary is there.
  const withCount = (label: string, count: number | undefined) =>
    count === undefined ? label : `${label} (${count})`;

  // The list footer has three outcomes. With 60 vouchers and 25 loaded it offers more; with 300
  // and 200 loaded the limit is reached, so it advises choosing a kind; with 20 of 20 loaded it
  // shows nothing.
  return (
    <GroupedList
      {...pullToRefresh(vouchers, summary)}
      cards
      header={
        <>
          <Explanation>
            Faturasız giriş/çıkış, fire, sarf, numune ve devir fişleri. Hatalı fiş, hareket detayından ters
            kayıtla geri alınır.
          </Explanation>
          <ChipRow role="radiogroup" label="Fiş türü">
            <Chip
              label={withCount('Tümü', counts && sum(counts.map(({ count }) => count)))}
              selected={!kind}
              onPress={() => setKind(undefined)}
            />
            {STOCK_VOUCHER_KINDS.map((one) => (
              <Chip
                key={one}
                label={withCount(
                  STOCK_VOUCHER_KIND_META[one].label,
                  counts?.find((record) => record.kind === one)?.count,
                )}
                selected={one === kind}
                onPress={() => setKind(one)}
              />
            ))}
          </ChipRow>
          <QueryView query={vouchers} empty={{ title: 'Fiş yok' }}>
            {() => null}
          </QueryView>
        </>
      }
      groups={[{ key: 'all', rows: items }]}
      listFooter={
        meta &&
        meta.total > items.length &&
        (items.length >= MOST ? (
          <Muted>{`Son ${items.length} fiş gösteriliyor. Öncekiler için fiş türünü seçin.`}</Muted>
        ) : (
          <Button
            label="Daha fazla"
            variant="secondary"
            onPress={() => setPageSize(Math.min(pageSize + STEP, MOST))}
          />
        ))
      }
      footer={
        canOpen('/inventory/vouchers/new') && (
          <Button
            label="Yeni fiş"
            onPress={() => router.push({ pathname: '/inventory/vouchers/new', params: kind && { kind } })}
          />
        )
      }
      testID="stock-vouchers"
    >
      {(voucher) => (
        <VoucherCard voucher={voucher} onPress={() => router.push(`/inventory/movements/${voucher.id}`)} />
      )}
    </GroupedList>
  );
}

function VoucherCard({ voucher, onPress }: { voucher: StockVoucher; onPress: () => void }) {
  const { documentNumber, documentDate, kind, direction, reversed, lineCount, totalQuantity } = voucher;
  // The direction is tested first, so an incoming voucher is green whatever its kind. Among the
  // others WASTE gets the error tone and the rest a warning.
  const tone = direction === 'IN' ? 'success' : kind === 'WASTE' ? 'error' : 'warning';
  // A kind without an entry in the meta table shows its raw code as the label, and a voucher
  // without a total cost shows no amount.
  return (
    <RecordCard
      title={joinTexts(documentNumber, date(documentDate))}
      amount={voucher.totalCost && money(voucher.totalCost)}
      badge={<StatusBadge label={STOCK_VOUCHER_KIND_META[kind]?.label ?? kind} tone={tone} />}
      lines={[
        voucher.warehouseNames.join(', '),
        voucher.description,
        joinTexts(`${lineCount} kalem`, qty(totalQuantity)),
        reversed && <StatusBadge key="reversed" label="Geri alındı" />,
      ]}
      onPress={onPress}
    />
  );
}
