/*
 * Searches invoices on the server and offers those that can still be linked. The trade file's type
 * decides which kind is searched, and the caller supplies the ids that are taken. Cancelled and
 * taken invoices are dropped from the answer on the client, after the search.
 */
import { SearchedField } from '@/business/searched-field';
import { finance, pageOf, type TradeDocumentSummary } from '@/data';
import type { TradeFileType } from '@/domain';
import { joinTexts, money } from '@/ui';

/**
 * Spread into the list query, so an IMPORT file searches purchase invoices and an EXPORT file
 * sales invoices.
 */
const sides = {
  IMPORT: { side: 'PURCHASE', kind: 'PURCHASE_INVOICE' },
  EXPORT: { side: 'SALES', kind: 'SALES_INVOICE' },
} as const;

/**
 * No more than the link and the field's label need, so a form can hold it without the whole
 * summary.
 */
export type ChosenInvoice = Pick<TradeDocumentSummary, 'id' | 'documentNumber'>;

type InvoiceFieldProps = {
  label: string;
  /** The file's own type: goods come with purchases, and go with sales. */
  type: TradeFileType;
  /** Invoices that carry something already. */
  used: readonly (string | null | undefined)[];
  value: ChosenInvoice | null;
  /**
   * Gets null only from the clear button, which needs both allowClear and a present value.
   */
  onChange: (invoice: ChosenInvoice | null) => void;
  allowClear?: boolean;
  error?: string | null;
};

/** Picks an invoice that is neither cancelled nor in use. */
export const InvoiceField = ({
  label,
  type,
  used,
  value,
  onChange,
  allowClear = false,
  error,
}: InvoiceFieldProps) => (
  <SearchedField<TradeDocumentSummary>
    label={label}
    valueLabel={value?.documentNumber}
    placeholder="Fatura seçin"
    error={error}
    searchLabel="Fatura ara"
    searchPlaceholder="Belge numarası veya cari"
    find={(search) => pageOf(finance.trade.list({ ...sides[type], search, pageSize: 100 }))}
    isOffered={({ id, status }) => status !== 'CANCELLED' && !used.includes(id)}
    notFound="Eşleşen fatura yok."
    none="Bağlanabilecek fatura yok"
    textsOf={({ documentNumber, currentAccountName, grandTotal, currency }) => ({
      title: documentNumber,
      subtitle: joinTexts(currentAccountName, money(grandTotal, currency)),
    })}
    onChoose={onChange}
    onClear={allowClear && value ? () => onChange(null) : undefined}
  />
);
