/*
 * Tracks open invoices of one side, sales or purchase: an aging summary on top and a paged list
 * below. The side and the due filter can be given by the address and are then changed on screen;
 * the side drives both queries, the due filter only the list. Each row offers to enter the payment
 * and, for sales, to remind the customer through WhatsApp. The amount offered for payment takes
 * account of payments still waiting on the device.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { writeWhatsapp } from '@/business/contact';
import { dueStatus, paymentReminderText } from '@/business/payment-reminder';
import { useWaitingPayments } from '@/business/settlement';
import { normalizeTrPhone } from '@/business/whatsapp';
import {
  type OpenInvoice,
  Permission,
  usePaginatedQuery,
  usePermissions,
  useQuery,
  useSelectedCompany,
} from '@/data';
import { AGING_BUCKET_LABELS, INVOICE_SIDE_LABELS, type TradeSide } from '@/domain';
import { type InvoiceAgingSummary, invoiceTracking } from '@/features/collections/collections-api';
import { useMayTransact } from '@/features/trade/use-document-actions';
import { subtractDecimal } from '@/lib';
import {
  type Action,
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
  StatTile,
  StatTiles,
  StatusBadge,
} from '@/ui';

/**
 * The tabs want a key where the label options carry a value, hence the renaming.
 */
const TABS = labelOptions(INVOICE_SIDE_LABELS).map(({ value: key, label }) => ({ key, label }));

const DUE_LABELS = {
  overdue: 'Vadesi geçen',
  due7: '7 gün içinde',
  current: 'Vadesi gelmemiş',
};

/** Customers are reminded from this many days before an invoice is due. */
const REMINDER_DAYS = 3;

/**
 * The same keys serve as chip labels, as the parameter in the address and as the filter sent with
 * the query, so a renamed key has to be changed in all of these uses.
 */
type Due = keyof typeof DUE_LABELS;
type Params = { side?: string; due?: Due };

export default function InvoiceTrackingScreen() {
  const asked = useLocalSearchParams<Params>();
  const { can } = usePermissions();
  const maySell = can(Permission.SALES_VIEW);
  const mayBuy = can(Permission.PURCHASE_VIEW);
  const [chosenSide, setSide] = useState<TradeSide>(asked.side === 'PURCHASE' ? 'PURCHASE' : 'SALES');
  // The chosen side counts only for someone who may see both. With the purchase permission alone,
  // an address asking for SALES still shows purchases, and no tabs are offered.
  const side = maySell && mayBuy ? chosenSide : maySell ? 'SALES' : 'PURCHASE';
  const [due, setDue] = useState(asked.due ?? null);
  const aging = useQuery(invoiceTracking.aging(side));
  // No chosen filter is sent as 'all', which is a value of the query and not one of the chips.
  const invoices = usePaginatedQuery(invoiceTracking.open(side, due ?? 'all'));
  // Renews the summary along with the rows, so that the figures above do not lag behind the list
  // after a pull.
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
      {(invoice) => <InvoiceRow invoice={invoice} side={side} />}
    </PagedList>
  );
}

type AgingProps = { side: TradeSide; summary: InvoiceAgingSummary | undefined };

/** Has its room before the figures have come. */
function Aging({ side, summary }: AgingProps) {
  // An absent summary is read as an empty one: the tiles stand with a dash for each count and the
  // bucket list is empty. The zero test on the overdue count tells a true 0, shown as "Geciken
  // yok", from a count that has not arrived.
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
      <StatTiles>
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
      </StatTiles>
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

type InvoiceRowProps = { invoice: OpenInvoice; side: TradeSide };

/**
 * Both hooks run for every row, even where their action is not shown, because hooks may not be
 * called conditionally; the choice is made in the actions list instead. A reminder appears from
 * three days before the due date: daysOverdue of -3 passes, -4 does not. The asterisk after the
 * date refers to the note at the foot of the list.
 */
function InvoiceRow({ invoice, side }: InvoiceRowProps) {
  const { id, documentNumber, currentAccountName, dueDate, hasDueDate, daysOverdue } = invoice;
  const router = useRouter();
  const payment = usePaymentAction(invoice, side);
  const reminder = useReminder(invoice);
  return (
    <RecordCard
      title={documentNumber}
      amount={<Highlight error={daysOverdue > 0}>{money(invoice.remaining, invoice.currency)}</Highlight>}
      badge={<StatusBadge {...dueStatus(daysOverdue)} />}
      lines={[currentAccountName, `Vade ${date(dueDate)}${hasDueDate ? '' : ' *'}`]}
      actions={[payment, side === 'SALES' && daysOverdue >= -REMINDER_DAYS && reminder]}
      onPress={() => router.push(`/finance/trade/${id}`)}
    />
  );
}

/** Enters what is paid: all that is open, but for what waits on the device already. */
function usePaymentAction(invoice: OpenInvoice, side: TradeSide): Action | false {
  // The names given here are the parameters the payment form receives, so they must match what it
  // reads.
  const { id: tradeDocumentId, documentNumber, currentAccountId, currentAccountName, remaining } = invoice;
  const router = useRouter();
  const mayTransact = useMayTransact();
  const waiting = useWaitingPayments(invoice);
  // With 1000.00 open and 250.00 waiting, 750.00 is offered, so the same money is not entered
  // twice. If the waiting payments cover everything, nothing above zero is left and the action
  // disappears.
  const amount = Number(waiting) > 0 ? subtractDecimal(remaining, waiting) : remaining;
  // The side decides both the wording and the kind of cash entry: money comes in for sales and
  // goes out for purchases.
  const [label, type] = side === 'SALES' ? ['Tahsilat al', 'COLLECTION'] : ['Ödeme yap', 'PAYMENT'];
  const params = { type, currentAccountId, currentAccountName, tradeDocumentId, documentNumber, amount };
  return (
    mayTransact &&
    Number(amount) > 0 && { label, onPress: () => router.push({ pathname: '/finance/cash/new', params }) }
  );
}

/** Opens a chat with the customer, in which the message stands ready. */
function useReminder(invoice: OpenInvoice): Action {
  // The account fields are renamed to the names the message builder is given; the rest of the
  // invoice is passed on unchanged.
  const { documentNumber, currentAccountName: accountName, currentAccountPhone: phone } = invoice;
  const companyName = useSelectedCompany()?.name;
  return {
    label: 'WhatsApp ile hatırlat',
    'aria-label': `${accountName} için ${documentNumber} WhatsApp hatırlatması`,
    accessibilityHint: normalizeTrPhone(phone)
      ? `Numara ${phone}`
      : 'Carinin telefonu yok; kişi seçimiyle açılır',
    // The number goes along as it is stored, even when it cannot be normalized; the hint above
    // then tells the user that a contact has to be picked. The promise is deliberately not
    // awaited.
    onPress: () => void writeWhatsapp(phone, paymentReminderText({ ...invoice, accountName, companyName })),
  };
}
