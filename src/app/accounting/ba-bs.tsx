/*
 * Shows the purchases and sales per current account that exceed a limit, for one month, and shares
 * them as CSV. Period and limit form the query, and its answer fills two groups of rows. The CSV
 * is made from the same loaded answer, so sharing sends no new report request and matches what is
 * on screen.
 */
import { useState } from 'react';
import { useQuery } from '@/data';
import { shareFile } from '@/devices/share';
import { accountingApi, type BaBsRow } from '@/features/accounting/accounting-api';
import { baBsFileName, toCsv } from '@/features/accounting/ba-bs-file';
import { MonthField } from '@/features/accounting/month-field';
import { type Month, previousMonth } from '@/features/accounting/months';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  DigitsField,
  FieldRow,
  GroupedList,
  joinTexts,
  Muted,
  money,
  pullToRefresh,
  QueryView,
  ReportRow,
  useAction,
  useToday,
} from '@/ui';

/**
 * The list needs an id in each row, and the current account gives it; an account must therefore
 * appear once at most within a group. An empty group keeps its title and says so in the subtitle.
 */
const groupOf = (key: string, title: string, rows: readonly BaBsRow[]) => ({
  key,
  title,
  subtitle: rows.length === 0 ? 'Bildirim sınırını aşan cari yok.' : undefined,
  rows: rows.map((row) => ({ ...row, id: row.currentAccountId })),
});

export default function BaBsScreen() {
  const wayTo = useWayTo();
  const today = useToday();
  // Until the user changes something, the state is undefined and the period follows today. The
  // first change spreads this default, so altering the year keeps the month that was shown.
  const [period = previousMonth(today), setPeriod] = useState<Month>();
  const [limit, setLimit] = useState('5000');
  const { busy, run } = useAction();
  // A half-typed year such as "202" sends nothing; the query waits for four digits. The limit has
  // no such wait, and an emptied field counts as 0.
  const report = useQuery(accountingApi.baBs({ ...period, threshold: limit || '0' }), {
    enabled: period.year.length === 4,
  });
  const { data } = report;
  // QueryView draws nothing of the data here, because the rows come through groups, which stay
  // empty until there is an answer. A row without a tax number is marked in the error tone and
  // says so in its subtitle.
  return (
    <GroupedList
      {...pullToRefresh(report)}
      header={
        <>
          <FieldRow>
            <DigitsField
              label="Yıl"
              maxDigits={4}
              value={period.year}
              onChange={(year) => setPeriod({ ...period, year })}
            />
            <MonthField value={period.month} onChange={(month) => setPeriod({ ...period, month })} />
          </FieldRow>
          <DigitsField label="Bildirim sınırı (TL, KDV hariç)" value={limit} onChange={setLimit} />
          <Muted>
            Kesinleşmiş faturalardan hesaplanır (iadeler düşülür). Beyan öncesi kontrol içindir; vergi
            numarası eksik cariler kırmızı gösterilir.
          </Muted>
          <QueryView query={report}>{() => null}</QueryView>
        </>
      }
      groups={
        data
          ? [
              groupOf('ba', 'Form Ba — mal ve hizmet alımları', data.ba),
              groupOf('bs', 'Form Bs — mal ve hizmet satışları', data.bs),
            ]
          : []
      }
      footer={
        <Button
          label="CSV paylaş"
          variant="secondary"
          disabled={!data}
          loading={busy !== null}
          onPress={() =>
            data &&
            run('share', () => shareFile(baBsFileName(data), toCsv(data)), {
              pending: null,
              fallback: 'Dosya paylaşılamadı.',
            })
          }
        />
      }
      testID="ba-bs"
    >
      {({ name, taxIdentifier, documentCount, amount, currentAccountId }) => (
        <ReportRow
          title={name}
          subtitle={joinTexts(
            taxIdentifier ? `VKN/TCKN ${taxIdentifier}` : 'VKN/TCKN eksik',
            `${documentCount} belge`,
          )}
          tone={taxIdentifier ? undefined : 'error'}
          amount={money(amount)}
          onPress={wayTo(`/current-accounts/${currentAccountId}`)}
        />
      )}
    </GroupedList>
  );
}
