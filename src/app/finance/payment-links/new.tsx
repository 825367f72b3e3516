import { useLocalSearchParams } from 'expo-router';
import { CurrentAccountField, type CurrentAccountRef } from '@/business/current-account-field';
import { finance, Permission, pageOf, toOptions, usePermissions, useQuery } from '@/data';
import { createPaymentLinkRequestSchema } from '@/domain';
import { sharePaymentLink } from '@/features/collections/share-payment-link';
import { readTypedNumber } from '@/lib';
import {
  FormScreen,
  joinTexts,
  Muted,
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
  tradeDocumentId: string;
  /** As it was typed. */
  amount: string;
  description: string;
  validDays: string;
};

/** Customers are asked for this amount: a text with both a point and a comma is not guessed at. */
function readAmount(typed: string): string {
  const amount = Number(
    typed.includes('.') && typed.includes(',') ? null : readTypedNumber(typed, { isAmount: true }),
  );
  return amount > 0 ? amount.toFixed(2) : '';
}

export default function NewPaymentLinkScreen() {
  const params = useLocalSearchParams<PaymentLinkRouteParams>();
  const { tradeDocumentId, documentNumber = '' } = params;
  const givenAccount = tradeDocumentId && params.currentAccountId ? accountOf(params) : null;
  const initialValues: Values = {
    currentAccountId: givenAccount,
    tradeDocumentId: (givenAccount && tradeDocumentId) ?? '',
    amount: params.amount ?? '',
    description: '',
    validDays: '7',
  };

  const form = useForm({
    initialValues,
    schema: createPaymentLinkRequestSchema,
    toRequest: ({ currentAccountId, tradeDocumentId, amount, description, validDays }) => ({
      currentAccountId: currentAccountId?.id ?? '',
      tradeDocumentId: tradeDocumentId || null,
      amount: readAmount(amount),
      description,
      validDays: Number(validDays),
    }),
    validate: ({ currentAccountId, amount }) => ({
      currentAccountId: !currentAccountId && 'Cari seçin.',
      amount: !readAmount(amount) && 'Geçerli bir tutar girin.',
    }),
    async submit(request) {
      const link = await finance.paymentLinks.create(request);
      // The link is there, whether or not the user sends it on at once.
      await sharePaymentLink(link).catch(() => {});
      return link;
    },
    invalidate: ['finance:payment-links:'],
    success: ({ amount, currency }) => joinTexts('Ödeme linki oluşturuldu', money(amount, currency)),
    fallback: 'Link oluşturulamadı.',
  });

  const { currentAccountId: account, description, amount } = form.values;
  const dirty = Boolean(description) || amount !== initialValues.amount || account?.id !== givenAccount?.id;
  return (
    <FormScreen form={{ ...form, dirty }} saveLabel="Link oluştur ve paylaş" testID="new-payment-link">
      {givenAccount ? (
        <Notice>{`${joinTexts(givenAccount.name, documentNumber)} faturası için ödeme linki`}</Notice>
      ) : (
        <>
          <CurrentAccountField
            label="Cari"
            {...form.field('currentAccountId')}
            onChange={(account) => form.setValues({ currentAccountId: account, tradeDocumentId: '' })}
          />
          {account && (
            <InvoiceField
              accountId={account.id}
              value={form.values.tradeDocumentId}
              onChange={(invoice) => form.setValues(invoice)}
            />
          )}
        </>
      )}
      <TextField
        label={account?.currency ? `Tutar (${account.currency})` : 'Tutar'}
        required
        keyboardType="decimal-pad"
        {...form.field('amount')}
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

const accountOf = ({
  currentAccountId = '',
  currentAccountName = 'Seçili cari',
  currency = 'TRY',
}: PaymentLinkRouteParams): CurrentAccountRef => ({
  id: currentAccountId,
  name: currentAccountName,
  currency,
});

type InvoiceFieldProps = {
  accountId: string;
  value: string;
  /** Proposes what is unpaid of the chosen invoice. */
  onChange: (invoice: { tradeDocumentId: string; amount?: string }) => void;
};

/** Ties the link to one of the account's open invoices, if there are any. */
function InvoiceField({ accountId, value, onChange }: InvoiceFieldProps) {
  const { can } = usePermissions();
  const { data, error, refresh } = useQuery(pageOf(finance.paymentLinks.openInvoices(accountId)), {
    enabled: can(Permission.SALES_VIEW),
  });
  if (!data) return error && <RefreshError message={error} onRetry={refresh} />;
  const invoices = data.items.filter(({ kind }) => kind === 'SALES_INVOICE');
  const chosen = invoices.find(({ id }) => id === value);
  if (invoices.length === 0) return null;
  return (
    <>
      <PickerField
        label="Fatura (isteğe bağlı)"
        placeholder="Faturaya bağlama"
        allowClear
        options={toOptions(
          invoices,
          ({ documentNumber, remaining, currency }) =>
            `${documentNumber} — kalan ${money(remaining, currency)}`,
        )}
        value={value}
        onChange={(id) => {
          const invoice = invoices.find((one) => one.id === id);
          onChange({
            tradeDocumentId: id ?? '',
            ...(invoice && { amount: Number(invoice.remaining).toFixed(2) }),
          });
        }}
      />
      {chosen && <Muted>{`Faturanın kalan tutarı: ${money(chosen.remaining, chosen.currency)}`}</Muted>}
    </>
  );
}
