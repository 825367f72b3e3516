/*
 * Reports what was collected or paid per current account over a period, in one currency and split
 * by payment channel. The tab, the period and the report currency go into a single query, whose
 * answer supplies the warning in the header, the rows and the totals in the footer. The channels
 * worth showing are worked out once from the totals and shared by rows and footer, so both name
 * them in the same order.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { type CollectionReport, finance, useQuery } from '@/data';
import { PAYMENT_CHANNEL_LABELS, PAYMENT_CHANNELS, type PaymentChannel } from '@/domain';
import {
  CodeField,
  FoldedFields,
  GroupedList,
  KeyValue,
  LinkRow,
  Muted,
  money,
  Notice,
  Panel,
  PeriodChips,
  pullToRefresh,
  QueryView,
  ReportRow,
  ScrollTabs,
  usePeriod,
} from '@/ui';

/**
 * `as const` keeps the keys as literal types, so ScrollTabs can hand them to setType. They have to
 * match the keys of NONE, from which the type of that state is taken.
 */
const TABS = [
  { key: 'COLLECTION', label: 'Tahsilatlar' },
  { key: 'PAYMENT', label: 'Ödemeler' },
] as const;
const NONE = { COLLECTION: 'Bu dönemde tahsilat yok.', PAYMENT: 'Bu dönemde ödeme yok.' };

export default function CollectionsScreen() {
  const router = useRouter();
  const { range, chips } = usePeriod();
  const [type, setType] = useState<keyof typeof NONE>('COLLECTION');
  const [typedCurrency, setTypedCurrency] = useState('TRY');
  // While a currency is being typed, the report stays as it is.
  const [reportCurrency, setReportCurrency] = useState('TRY');
  const report = useQuery(finance.operations.collections({ ...range, type, reportCurrency }));
  const rows = report.data?.rows ?? [];
  // Amounts are turned into numbers before the test, so "0.00" and a channel without an entry both
  // count as nothing. Filtering PAYMENT_CHANNELS keeps the order of that list.
  const channels = PAYMENT_CHANNELS.filter(
    (channel) => Number(report.data?.totals.byChannel[channel] ?? 0) !== 0,
  );

  // The rows form one group without a title, and each gets its `currentAccountId` as `id`, by
  // which a press opens the account. With no rows there is no group at all, and the line from NONE
  // in the header speaks for the empty report.
  return (
    <GroupedList
      {...pullToRefresh(report)}
      head={<ScrollTabs tabs={TABS} active={type} onChange={setType} />}
      header={
        <>
          <PeriodChips {...chips} />
          <FoldedFields title="Filtreler" holds={typedCurrency}>
            <CodeField
              label="Rapor para birimi"
              maxLength={3}
              value={typedCurrency}
              onChange={(typed) => {
                // toUpperCase does not follow the language of the device, so a typed "inr" becomes
                // "INR" and not "İNR", which is no currency code.
                const currency = typed.toUpperCase();
                setTypedCurrency(currency);
                // With "eu" typed only the field changes; "eur" makes "EUR" and asks for a new
                // report. Deleting a letter afterwards leaves the last full code in use, so the
                // field and the report may differ for a while.
                if (currency.length === 3) setReportCurrency(currency);
              }}
            />
          </FoldedFields>
          <QueryView query={report}>
            {({ unconverted, rows }) => (
              <>
                {unconverted > 0 && (
                  <>
                    <Notice tone="warning">
                      {`${unconverted} işlem için ${reportCurrency} kuru bulunamadı; rapora dahil edilmedi.`}
                    </Notice>
                    <LinkRow title="Kur girin" onPress={() => router.push('/finance/currency-rates')} />
                  </>
                )}
                {rows.length === 0 && <Muted>{NONE[type]}</Muted>}
              </>
            )}
          </QueryView>
        </>
      }
      groups={
        rows.length > 0
          ? [{ key: 'all', rows: rows.map((row) => ({ ...row, id: row.currentAccountId })) }]
          : []
      }
      listFooter={report.data && <Totals report={report.data} channels={channels} />}
      testID="collections"
    >
      {({ id, code, name, byChannel, count, total }) => (
        <ReportRow
          title={`${code} ${name}`}
          subtitle={`${count} işlem`}
          amount={['Toplam', money(total, reportCurrency)]}
          values={channels.flatMap((channel) => {
            // A channel can have a total and still be nothing for this account. flatMap drops it
            // by way of the empty array: amounts of "100.00" and "0.00" leave one pair.
            const amount = Number(byChannel[channel] ?? 0);
            return amount === 0
              ? []
              : [[PAYMENT_CHANNEL_LABELS[channel], money(amount, reportCurrency)] as const];
          })}
          onPress={() => router.push(`/current-accounts/${id}`)}
        />
      )}
    </GroupedList>
  );
}

type TotalsProps = { report: CollectionReport; channels: readonly PaymentChannel[] };

/**
 * The currency is read from the report itself and not from the screen's state, so the totals are
 * labelled with the currency they came in.
 */
const Totals = ({ report: { reportCurrency, totals }, channels }: TotalsProps) => (
  <Panel>
    {channels.map((channel) => (
      <KeyValue
        sum
        key={channel}
        label={PAYMENT_CHANNEL_LABELS[channel]}
        value={money(totals.byChannel[channel], reportCurrency)}
      />
    ))}
    <KeyValue sum label="İşlem sayısı" value={totals.count} />
    <KeyValue sum label="Toplam" value={money(totals.total, reportCurrency)} emphasize />
  </Panel>
);
