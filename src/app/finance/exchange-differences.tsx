/*
 * Lists payments tied to invoices priced in a foreign currency, with the gain or loss in lira
 * between the invoice rate and the payment rate, and settles the ticked ones. Side and period make
 * up the query, and the key of that query also goes to the ticking and to the settling request.
 * The form adds the tax terms to the ticked payments, and the answer is put into words for the
 * user. A row without a difference can be seen but not ticked.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { createExchangeDifferenceSchema, type ExchangeDifferenceSide } from '@/domain';
import { ClaimList, listDrafts, requireTaxRate, USUAL_TERMS } from '@/features/claims/claim-list';
import { claims, type ExchangeDifference } from '@/features/claims/claims-api';
import {
  Chip,
  ChipRow,
  type DateRange,
  date,
  Highlight,
  joinSentences,
  Muted,
  money,
  PeriodFields,
  qty,
  RecordCard,
  type RecordCardProps,
  StatusBadge,
  useForm,
  useTickedRows,
  useToday,
} from '@/ui';

/** As many as the service takes at once. */
const MAX_ROWS = 200;

/**
 * Each side is offered to those who may view its documents; the chips below are filtered by this
 * permission.
 */
const SIDES = [
  { value: 'SALES', label: 'Satış', permission: Permission.SALES_VIEW },
  { value: 'PURCHASE', label: 'Alış', permission: Permission.PURCHASE_VIEW },
] as const;

/**
 * A missing difference becomes 0 here, so a payment without a known rate is treated like one that
 * made no difference: neither can be ticked. Where the two must be told apart, look at the raw
 * field.
 */
const differenceOf = ({ difference }: ExchangeDifference) => Number(difference ?? 0);

export default function ExchangeDifferencesScreen() {
  const { can } = usePermissions();
  // The permission decides the side at the first render alone; afterwards the chips do.
  const [side, setSide] = useState<ExchangeDifferenceSide>(can(Permission.SALES_VIEW) ? 'SALES' : 'PURCHASE');
  const today = useToday('turkey');
  const [chosen, setPeriod] = useState<DateRange>();
  // Runs from the first of the current month until a period is chosen: a today of 2025-03-18 gives
  // 2025-03-01 to 2025-03-18.
  const period = chosen ?? { dateFrom: `${today.slice(0, 7)}-01`, dateTo: today };
  const read = claims.exchangeDifferences({ side, ...period });
  const differences = useQuery(read);
  // Gains and losses alike pass the test for being ticked at first, since both are to be settled;
  // only a zero or missing difference fails it.
  const { ticked, tick } = useTickedRows(differences.data, {
    keyOf: ({ cashTransactionId }) => cashTransactionId,
    isTickedFirst: (row) => differenceOf(row) !== 0,
    filters: read.key,
    limit: MAX_ROWS,
  });
  const form = useForm({
    initialValues: USUAL_TERMS,
    schema: createExchangeDifferenceSchema,
    // Reads side and ticked rows from the current render, while the terms come from the form's own
    // fields.
    toRequest: (terms) => ({
      side,
      cashTransactionIds: ticked.map(({ cashTransactionId }) => cashTransactionId),
      ...terms,
    }),
    validate: requireTaxRate,
    submit: (request) => claims.settleDifferences(request, read.key),
    fallback: 'Kur farkı işlenemedi.',
  });

  return (
    <ClaimList
      explanation="Dövize bağlı fiyatla kesilen TL faturalara bağlı tahsilat/ödemeler ödeme günü kuruyla karşılaştırılır. Lehinize fark için kur farkı faturası taslak kesilir."
      filters={
        <>
          <ChipRow label="Taraf" role="radiogroup">
            {SIDES.map(
              ({ value, label, permission }) =>
                can(permission) && (
                  <Chip key={value} label={label} selected={value === side} onPress={() => setSide(value)} />
                ),
            )}
          </ChipRow>
          <PeriodFields value={period} onChange={setPeriod} />
        </>
      }
      query={differences}
      empty={{
        title: 'Kur farkı yok',
        description: 'Bu dönemde dövize bağlı faturaya bağlanmış ödeme yok.',
      }}
      keyOf={({ cashTransactionId }) => cashTransactionId}
      form={form}
      includedLabel="Fark KDV dahil"
      claimLabel={`Seçilenleri işle (${ticked.length})`}
      canClaim={can(Permission.SALES_MANAGE) && ticked.length > 0}
      describe={describeSettled}
      testID="exchange-differences"
    >
      {(row) => <DifferenceCard row={row} ticking={differenceOf(row) === 0 ? undefined : tick(row)} />}
    </ClaimList>
  );
}

/**
 * Gains come back as draft invoices and losses as totals for each account that will bill us.
 * Either list may be empty, and its sentence is then left out, so the message never announces
 * nothing.
 */
function describeSettled({ documents, againstUs }: Awaited<ReturnType<typeof claims.settleDifferences>>) {
  const against = againstUs.map(
    ({ currentAccountName, total }) => `${currentAccountName} ${money(total, 'TRY')}`,
  );
  return joinSentences(
    documents.length > 0 && `Taslak kur farkı faturası: ${listDrafts(documents)}.`,
    against.length > 0 && `Aleyhinize farklar kaydedildi: ${against.join(', ')} size fatura kesecek.`,
  );
}

type DifferenceCardProps = {
  row: ExchangeDifference;
  /** Missing where there is nothing to claim. */
  ticking?: Pick<RecordCardProps, 'checked' | 'onPress'>;
};

function DifferenceCard({ row, ticking }: DifferenceCardProps) {
  const router = useRouter();
  const { currentAccountName, documentId, documentNumber, currency, invoiceRate, paymentRate } = row;
  // Tested on the raw value, because differenceOf has already made a missing one 0. A text such as
  // "0.00" is truthy and counts as known, so it gets a muted amount and its own badge, while null
  // shows no amount at all.
  const isKnown = Boolean(row.difference);
  const difference = differenceOf(row);
  const amount = money(row.difference, 'TRY');
  const payment = `ödeme ${date(row.paymentDate)} ${row.paymentNumber}`;
  return (
    <RecordCard
      {...ticking}
      title={ticking ? currentAccountName : `· ${currentAccountName}`}
      name={documentNumber}
      amount={
        isKnown &&
        (difference === 0 ? (
          <Muted>{amount}</Muted>
        ) : (
          <Highlight success={difference > 0} error={difference < 0}>
            {amount}
          </Highlight>
        ))
      }
      badge={<DifferenceBadge difference={isKnown ? difference : null} />}
      lines={[
        `${documentNumber} · ${payment} · ${money(row.paidAmount, 'TRY')}`,
        `${currency}: fatura ${qty(invoiceRate)} → ödeme ${qty(paymentRate)}`,
      ]}
      actions={[
        Boolean(documentId) && {
          label: 'Faturayı aç',
          onPress: () => router.push(`/finance/trade/${documentId}`),
        },
      ]}
    />
  );
}

/**
 * The null test has to come first: null is neither equal to 0 nor greater than it, so it would
 * otherwise end up with the badge for a loss.
 */
function DifferenceBadge({ difference }: { difference: number | null }) {
  if (difference === null) return <StatusBadge label="Kur yok" />;
  if (difference === 0) return <StatusBadge label="Fark yok" />;
  return difference > 0 ? (
    <StatusBadge label="Lehimize" tone="success" />
  ) : (
    <StatusBadge label="Aleyhimize" tone="warning" />
  );
}
