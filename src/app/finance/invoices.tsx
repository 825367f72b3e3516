import { useRouter } from 'expo-router';
import { useState } from 'react';
import { writeWhatsapp } from '@/business/contact';
import { dueStatus, paymentReminderText } from '@/business/payment-reminder';
import { normalizeTrPhone } from '@/business/whatsapp';
import {
  finance,
  type InvoiceAgingSummary,
  type OpenInvoice,
  Permission,
  usePaginatedQuery,
  usePermissions,
  useQuery,
  useSelectedCompany,
} from '@/data';
import { AGING_BUCKET_LABELS, INVOICE_SIDE_LABELS, type TradeSide } from '@/domain';
import { useMayTransact } from '@/features/trade/use-document-actions';
import {
  type Actions,
  date,
  FilterChips,
  FoldedFields,
  Highlight,
  joinTexts,
  KeyValue,
  labelOptions,
  Muted,
  money,
  Notice,
  PagedList,
  RecordCard,
  ScrollTabs,
  SectionTitle,
  StatStrip,
  StatTile,
  StatusBadge,
} from '@/ui';

const TABS = labelOptions(INVOICE_SIDE_LABELS).map(({ value: key, label }) => ({ key, label }));

const DUE_LABELS = {
  overdue: 'Vadesi geçen',
  due7: '7 gün içinde',
  current: 'Vadesi gelmemiş',
};

/** Customers are reminded from this many days before an invoice is due. */
const REMINDER_DAYS = 3;

export default function InvoiceTrackingScreen() {
  const { can } = usePermissions();
  const maySell = can(Permission.SALES_VIEW);
  const mayBuy = can(Permission.PURCHASE_VIEW);
  const [chosenSide, setSide] = useState<TradeSide>('SALES');
  const side = maySell ? chosenSide : 'PURCHASE';
  const [due, setDue] = useState<keyof typeof DUE_LABELS | null>(null);
  const aging = useQuery(finance.invoices.aging(side));
  const invoices = usePaginatedQuery(finance.invoices.open(side, due ?? 'all'));
  const actionsFor = useInvoiceActions(side);
  const router = useRouter();
  const refresh = () => {
    aging.refresh();
    invoices.refresh();
  };

  return (
    <PagedList
      query={{ ...invoices, refresh }}
      head={maySell && mayBuy && <ScrollTabs tabs={TABS} active={side} onChange={setSide} />}
      header={
        <>
          {aging.error && !aging.data ? (
            <Notice tone="error">{aging.error}</Notice>
          ) : (
            <Aging side={side} summary={aging.data} />
          )}
          <FilterChips label="Vade durumu" labels={DUE_LABELS} value={due} onChange={setDue} />
          <SectionTitle>Açık faturalar</SectionTitle>
        </>
      }
      empty={{ title: side === 'SALES' ? 'Açık satış faturası yok' : 'Açık alış faturası yok' }}
      listFooter={
        <Muted>
          * Vade girilmemiş faturada belge tarihi esas alınır. WhatsApp mesajı siz göndermeden gitmez.
        </Muted>
      }
      testID="invoice-tracking"
    >
      {(invoice) => (
        <InvoiceRow
          invoice={invoice}
          actions={actionsFor(invoice)}
          onPress={() => router.push(`/finance/trade/${invoice.id}`)}
        />
      )}
    </PagedList>
  );
}

type AgingProps = { side: TradeSide; summary: InvoiceAgingSummary | undefined };

/** Has its room before the figures have come. */
function Aging({ side, summary }: AgingProps) {
  const {
    currency,
    total,
    count,
    overdueTotal,
    overdueCount,
    due7Total,
    due7Count,
    buckets = [],
  } = summary ?? {};
  return (
    <>
      <StatStrip>
        <StatTile
          label={side === 'SALES' ? 'Açık alacak' : 'Açık borç'}
          value={money(total, currency)}
          hint={`${count ?? '—'} fatura`}
        />
        <StatTile
          label="Vadesi geçmiş"
          value={money(overdueTotal, currency)}
          hint={overdueCount === 0 ? 'Geciken yok' : `${overdueCount ?? '—'} fatura`}
          tone={overdueCount ? 'error' : undefined}
        />
        <StatTile
          label="7 gün içinde vadesi gelen"
          value={money(due7Total, currency)}
          hint={`${due7Count ?? '—'} fatura`}
          tone={due7Count ? 'warning' : undefined}
        />
      </StatStrip>
      <FoldedFields
        title="Vade yaşlandırma"
        holds={joinTexts(
          ...buckets.map(({ bucket, count }) => count > 0 && `${AGING_BUCKET_LABELS[bucket]}: ${count}`),
        )}
      >
        {buckets.map(({ bucket, count, amount }) => (
          <KeyValue
            key={bucket}
            label={`${AGING_BUCKET_LABELS[bucket]} · ${count}`}
            value={money(amount, currency)}
          />
        ))}
      </FoldedFields>
    </>
  );
}

/** What can be done about an open invoice: remind the customer, and enter what is paid. */
function useInvoiceActions(side: TradeSide) {
  const router = useRouter();
  const company = useSelectedCompany();
  const mayTransact = useMayTransact();
  const isSale = side === 'SALES';

  return (invoice: OpenInvoice): Actions => {
    const { id, documentNumber, currentAccountId, currentAccountName, currentAccountPhone: phone } = invoice;
    const { remaining, daysOverdue } = invoice;
    const remind = () =>
      writeWhatsapp(
        phone,
        paymentReminderText({ ...invoice, accountName: currentAccountName, companyName: company?.name }),
      );
    return [
      mayTransact && {
        label: isSale ? 'Tahsilat al' : 'Ödeme yap',
        onPress: () =>
          router.push({
            pathname: '/finance/cash/new',
            params: {
              type: isSale ? 'COLLECTION' : 'PAYMENT',
              currentAccountId,
              currentAccountName,
              tradeDocumentId: id,
              documentNumber,
              amount: remaining,
            },
          }),
      },
      isSale &&
        daysOverdue >= -REMINDER_DAYS && {
          label: 'WhatsApp ile hatırlat',
          'aria-label': `${currentAccountName} için ${documentNumber} WhatsApp hatırlatması`,
          accessibilityHint: normalizeTrPhone(phone)
            ? `Numara ${phone}`
            : 'Carinin telefonu yok; kişi seçimiyle açılır',
          onPress: remind,
        },
    ];
  };
}

type InvoiceRowProps = { invoice: OpenInvoice; actions: Actions; onPress: () => void };

function InvoiceRow({ invoice, actions, onPress }: InvoiceRowProps) {
  const { documentNumber, currentAccountName, dueDate, hasDueDate, remaining, currency, daysOverdue } =
    invoice;
  return (
    <RecordCard
      title={documentNumber}
      amount={<Highlight error={daysOverdue > 0}>{money(remaining, currency)}</Highlight>}
      badge={<StatusBadge {...dueStatus(daysOverdue)} />}
      lines={[currentAccountName, `Vade ${date(dueDate)}${hasDueDate ? '' : ' *'}`]}
      actions={actions}
      onPress={onPress}
    />
  );
}
