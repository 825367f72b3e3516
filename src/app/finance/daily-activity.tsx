/*
 * Shows a report of a day's or a period's business, grouped by cash, documents, current accounts,
 * stock and cheques. One query brings all of it for the chosen range, and each part of the answer
 * that is present is turned into rows by its own helper. The groups go to a single list, where a
 * row can be pressed if it carries an address to open. Choosing another period changes the query,
 * and with it the whole report.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { finance, useQuery } from '@/data';
import {
  type ActivityRow,
  accountRows,
  cashRows,
  chequeRows,
  documentRows,
  stockRows,
  transactionRows,
} from '@/features/finance/daily-activity-rows';
import {
  type DateRange,
  GroupedList,
  PeriodFields,
  QueryView,
  ReportRow,
  type RowGroup,
  Toggle,
  useToday,
} from '@/ui';

export default function DailyActivityScreen() {
  const router = useRouter();
  const today = useToday();
  const [chosen, setChosen] = useState<DateRange>();
  // Until a period is chosen the range is worked out anew on each render, so it follows the day
  // that useToday gives.
  const range = chosen ?? { dateFrom: today, dateTo: today };
  const [showsDetails, setShowsDetails] = useState(false);
  const activity = useQuery(finance.operations.dailyActivity(range));

  // Each part is there for those who may see it.
  const { cash, documents, documentList, currentAccounts, stock, cheques } = activity.data ?? {};
  // Without the cash part this stays empty, which takes away both the toggle and the group of
  // single transactions.
  const transactions = cash ? transactionRows(cash) : [];
  const details = <Toggle label="Hareket ayrıntısı" value={showsDetails} onChange={setShowsDetails} />;
  // The order here is the order on screen, so the untitled transactions must come right after
  // cash. Parts that are missing leave false or undefined, which the flatMap below drops.
  const groups: (RowGroup<ActivityRow> | false | undefined)[] = [
    cash && {
      key: 'cash',
      title: 'Kasa ve banka',
      rows: cashRows(cash),
      footer: transactions.length > 0 && details,
    },
    showsDetails && transactions.length > 0 && { key: 'transactions', rows: transactions },
    documents && {
      key: 'documents',
      title: 'Fatura ve irsaliyeler',
      rows: documentRows(documents, documentList),
    },
    currentAccounts && { key: 'accounts', title: 'Cari hareketler', rows: accountRows(currentAccounts) },
    stock && { key: 'stock', title: 'Stok hareketleri', rows: stockRows(stock) },
    cheques && { key: 'cheques', title: 'Çek / senet işlemleri', rows: chequeRows(cheques) },
  ];
  return (
    <GroupedList
      refreshing={activity.refreshing}
      onRefresh={activity.refresh}
      header={
        <>
          <PeriodFields value={range} onChange={setChosen} />
          <QueryView query={activity}>{() => null}</QueryView>
        </>
      }
      groups={groups.flatMap((group) => group || [])}
      testID="daily-activity"
    >
      {({ href, ...row }) => <ReportRow {...row} onPress={href ? () => router.push(href) : undefined} />}
    </GroupedList>
  );
}
