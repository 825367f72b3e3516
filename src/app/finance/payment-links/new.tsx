/*
 * Creates a payment link, either for the invoice named in the route or for an account picked here,
 * with one of its open invoices if wanted. Route params become the first form values, and what is
 * typed stays text until the request is built. Two reads follow the form: the account's open
 * invoices, which give the remaining amount as a limit, and the link already open for the chosen
 * invoice, which makes saving ask for confirmation. Saving creates the link first and offers to
 * share it afterwards.
 */
import { useLocalSearchParams } from 'expo-router';
import { CurrentAccountField, type CurrentAccountRef } from '@/business/current-account-field';
import { finance, Permission, pageOf, toOptions, usePermissions, useQuery } from '@/data';
import { createPaymentLinkRequestSchema, roundMoney } from '@/domain';
import { GatewayNotice } from '@/features/collections/gateway-notice';
import { sharePaymentLink } from '@/features/collections/share-payment-link';
import { readTypedNumber } from '@/lib';
import {
  date,
  FormScreen,
  joinTexts,
  money,
  Notice,
  PickerField,
  RefreshError,
  TextField,
  useForm,
} from '@/ui';

/** What other screens open the form with. Only with both ids the link belongs to that invoice. */
type PaymentLinkRouteParams = {
  currentAccountId?: string;
  currentAccountName?: string;
  currency?: string;
  tradeDocumentId?: string;
  documentNumber?: string;
  amount?: string;
};

/**
 * The keys are day counts kept as text, because the picker's value is a key; the request turns '7'
 * into 7.
 */
const VALIDITY_LABELS = {
  '1': '1 gün',
  '3': '3 gün',
  '7': '7 gün',
  '15': '15 gün',
  '30': '30 gün',
  '60': '60 gün',
  '90': '90 gün',
};

type Values = {
  currentAccountId: CurrentAccountRef | null;
  /**
   * Empty while the link belongs to no invoice.
   */
  tradeDocumentId: string;
  /** As it was typed. */
  amount: string;
  description: string;
  validDays: string;
};

/** Customers are asked for this amount: a text with both a point and a comma is not guessed at. */
function readAmount(typed: string): string {
  // Number(null) is 0, so '1.234,50', which holds both signs, ends as ''. Text that gives NaN ends
  // there too, since NaN > 0 is false. Callers therefore need just one test, for the empty string.
  const amount = Number(
    typed.includes('.') && typed.includes(',') ? null : readTypedNumber(typed, { isAmount: true }),
  );
  return amount > 0 ? roundMoney(amount).toFixed(2) : '';
}

export default function NewPaymentLinkScreen() {
  const params = useLocalSearchParams<PaymentLinkRouteParams>();
  // Besides the first value of the account field, this decides what is rendered: a notice about
  // the fixed invoice, or the account and invoice pickers. An account id without an invoice id
  // leaves it null, so the user picks the account, while an amount from the route is still filled
  // in.
  const givenAccount = params.tradeDocumentId && params.currentAccountId ? accountOf(params) : null;
  const initialValues: Values = {
    currentAccountId: givenAccount,
    tradeDocumentId: (givenAccount && params.tradeDocumentId) ?? '',
    amount: params.amount ?? '',
    description: '',
    validDays: '7',
  };

  const form = useForm({
    initialValues,
    schema: createPaymentLinkRequestSchema,
    // The form holds the whole account so that its currency can be shown, but the request takes
    // the id alone. No currency is sent.
    toRequest: ({ currentAccountId, tradeDocumentId, amount, description, validDays }) => ({
      currentAccountId: currentAccountId?.id ?? '',
      tradeDocumentId,
      amount: readAmount(amount),
      description,
      validDays: Number(validDays),
    }),
    // Each entry is false when the value is fine and the message otherwise. The amount goes
    // through readAmount as in the request, so both judge the same text alike.
    validate: ({ currentAccountId, amount }) => ({
      currentAccountId: !currentAccountId && 'Cari seçin.',
      amount: !readAmount(amount) && 'Geçerli bir tutar girin.',
    }),
    // Only a failed create may reject. If a failed or cancelled share did, the user would be told
    // that no link was made, and saving again would make a second one.
    async submit(request) {
      const link = await finance.paymentLinks.create(request);
      // The link is there, whether or not the user sends it on at once.
      await sharePaymentLink(link).catch(() => {});
      // The success text takes amount and currency from this link, not from the form.
      return link;
    },
    success: ({ amount, currency }) => joinTexts('Ödeme linki oluşturuldu', money(amount, currency)),
    fallback: 'Link oluşturulamadı.',
  });

  const { currentAccountId: account, tradeDocumentId, description, amount } = form.values;
  const { data, error, refresh, invoices } = useOpenInvoices(account?.id);
  // Undefined until the list has arrived and holds the invoice, also for an invoice from the
  // route. The hint and the limit below appear only once it is found.
  const chosen = invoices.find(({ id }) => id === tradeDocumentId);
  const remaining = chosen && money(chosen.remaining, chosen.currency);
  // With 100.00 remaining, a typed 150 disables saving. An unreadable amount counts as 0 here and
  // is left to validate.
  const isTooMuch = chosen !== undefined && Number(readAmount(amount)) > Number(chosen.remaining);
  // The list's document number comes first; the one from the route stands in for a given invoice
  // that isn't in the list.
  const { openLink, loading } = useOpenLink(
    tradeDocumentId,
    chosen?.documentNumber ?? (givenAccount ? params.documentNumber : undefined),
  );
  // Picking an invoice puts its remaining amount in place of what was typed, '1250.5' becoming
  // '1250.50'. Clearing the picker finds no invoice, so the amount stays.
  const chooseInvoice = (id: string | null) => {
    const invoice = invoices.find((one) => one.id === id);
    form.setValues({
      tradeDocumentId: id ?? '',
      ...(invoice && { amount: Number(invoice.remaining).toFixed(2) }),
    });
  };
  // Accounts are compared by id because accountOf builds a new object on each render. An amount
  // that came with the route doesn't count as a change.
  const dirty = Boolean(description) || amount !== initialValues.amount || account?.id !== givenAccount?.id;
  return (
    <FormScreen
      form={{ ...form, dirty }}
      saveLabel="Link oluştur ve paylaş"
      canSave={!isTooMuch && !loading}
      confirm={
        openLink && {
          title: 'İkinci link oluşturulsun mu?',
          description: `Bu fatura için ${money(openLink.amount, openLink.currency)} tutarında bir link açık (son gün ${date(openLink.expiresAt)}). Müşteri ikisini de öderse fatura iki kez tahsil edilir; gerekmiyorsa öncekini iptal edin.`,
        }
      }
      testID="new-payment-link"
    >
      <GatewayNotice />
      {givenAccount ? (
        <Notice>{`${joinTexts(givenAccount.name, params.documentNumber)} faturası için ödeme linki`}</Notice>
      ) : (
        <>
          <CurrentAccountField
            label="Cari"
            {...form.field('currentAccountId')}
            onChange={(account) => form.setValues({ currentAccountId: account, tradeDocumentId: '' })}
          />
          {error && !data && <RefreshError message={error} onRetry={refresh} />}
          {invoices.length > 0 && (
            <PickerField
              label="Fatura (isteğe bağlı)"
              placeholder="Faturaya bağlama"
              allowClear
              options={toOptions(
                invoices,
                ({ documentNumber, remaining, currency }) =>
                  `${documentNumber} — kalan ${money(remaining, currency)}`,
              )}
              value={tradeDocumentId}
              onChange={chooseInvoice}
            />
          )}
        </>
      )}
      <TextField
        label={account?.currency ? `Tutar (${account.currency})` : 'Tutar'}
        required
        keyboardType="decimal-pad"
        hint={remaining && `Faturanın kalan tutarı: ${remaining}`}
        {...form.field('amount')}
        error={isTooMuch ? `En fazla ${remaining} istenebilir.` : form.errorOf('amount')}
      />
      <TextField
        label="Açıklama (müşteri görür, isteğe bağlı)"
        maxLength={500}
        {...form.field('description')}
      />
      <PickerField label="Geçerlilik" labels={VALIDITY_LABELS} {...form.field('validDays')} />
    </FormScreen>
  );
}

/**
 * The defaults cover callers that pass ids alone. The currency only labels the amount field.
 */
const accountOf = ({
  currentAccountId = '',
  currentAccountName = 'Seçili cari',
  currency = 'TRY',
}: PaymentLinkRouteParams): CurrentAccountRef => ({
  id: currentAccountId,
  name: currentAccountName,
  currency,
});

/** The open invoices that a link to the account can pay. */
function useOpenInvoices(accountId: string | undefined) {
  const { can } = usePermissions();
  const query = useQuery(accountId ? pageOf(finance.paymentLinks.openInvoices(accountId)) : null, {
    enabled: can(Permission.SALES_VIEW),
  });
  // Without an account the list is empty, whatever the query may still hold.
  const invoices = accountId ? (query.data?.items ?? []) : [];
  // The unfiltered data goes along with the rest of the query, so the screen can tell a failed
  // read from an account without sales invoices.
  return { ...query, invoices: invoices.filter(({ kind }) => kind === 'SALES_INVOICE') };
}

/** The link by which the invoice can be paid already. */
function useOpenLink(invoiceId: string, documentNumber: string | undefined) {
  const { can } = usePermissions();
  const query = documentNumber ? finance.paymentLinks.ofInvoice(invoiceId, documentNumber) : null;
  // Read anew because a link made since the last read must lead to the confirmation too. The
  // screen keeps saving disabled while this loads; without the permission there is no read and no
  // question.
  const { data, loading } = useQuery(query, { enabled: can(Permission.CASH_VIEW), fresh: true });
  return { openLink: data?.link, loading };
}
