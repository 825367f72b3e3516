import {
  finance,
  type PagedResult,
  pageOf,
  type QueryResult,
  type TradeDocumentSummary,
  toOptions,
  useQuery,
} from '@/data';
import { type TradeFileType, tradeFileDocumentLinkSchema } from '@/domain';
import { FormPanel, joinTexts, Muted, money, PickerField, RecordCard, useAction, useForm } from '@/ui';
import { type TradeFile, type TradeFileInvoice, tradeFiles } from './trade-files-api';

const sides = {
  IMPORT: { side: 'PURCHASE', kind: 'PURCHASE_INVOICE' },
  EXPORT: { side: 'SALES', kind: 'SALES_INVOICE' },
} as const;

/** The latest invoices that may belong to a file of this type. */
export const invoicesFor = (type: TradeFileType) =>
  pageOf(finance.trade.list({ ...sides[type], pageSize: 100 }));

/** Those to choose from: neither cancelled nor in use. */
export const invoiceOptions = ({ data }: InvoicesQuery, used: readonly (string | null | undefined)[]) =>
  toOptions(
    data?.items.filter(({ id, status }) => status !== 'CANCELLED' && !used.includes(id)),
    ({ documentNumber }) => documentNumber,
    ({ currentAccountName, grandTotal, currency }) =>
      joinTexts(currentAccountName, money(grandTotal, currency)),
  );

export type InvoicesQuery = QueryResult<PagedResult<TradeDocumentSummary>>;

type SectionProps = { file: TradeFile; isEditable: boolean };

/** The invoices of a file's goods. */
export function InvoicesSection({ file, isEditable }: SectionProps) {
  const { id, type, documents } = file;
  const invoices = useQuery(invoicesFor(type), { enabled: isEditable });
  return (
    <>
      {documents.length === 0 && <Muted>Fatura bağlanmadı.</Muted>}
      {documents.map((invoice) => (
        <InvoiceCard key={invoice.id} fileId={id} invoice={invoice} isEditable={isEditable} />
      ))}
      {isEditable && <LinkPanel file={file} invoices={invoices} />}
    </>
  );
}

type InvoiceCardProps = { fileId: string; invoice: TradeFileInvoice; isEditable: boolean };

function InvoiceCard({ fileId, invoice, isEditable }: InvoiceCardProps) {
  const { id, documentNumber, currentAccountName, netTotal } = invoice;
  const { busy, run } = useAction();
  const unlink = () => run('unlink', () => tradeFiles.unlink(fileId, id));
  return (
    <RecordCard
      title={documentNumber}
      amount={money(netTotal)}
      lines={[currentAccountName]}
      small
      actions={[isEditable && { label: 'Çıkar', busy: busy !== null, onPress: unlink }]}
    />
  );
}

type LinkPanelProps = { file: TradeFile; invoices: InvoicesQuery };

function LinkPanel({ file: { id, type }, invoices }: LinkPanelProps) {
  const files = useQuery(tradeFiles.list(type));
  const options =
    files.data &&
    invoiceOptions(
      invoices,
      files.data.flatMap(({ documentIds = [] }) => documentIds),
    );
  const form = useForm({
    initialValues: { documentId: '' },
    choices: { documentId: options },
    schema: tradeFileDocumentLinkSchema,
    submit: ({ documentId }) => tradeFiles.link(id, documentId),
    clearOnSave: true,
  });
  return (
    <FormPanel title="Fatura bağla" form={form} saveLabel="Bağla" canSave={form.values.documentId !== ''}>
      <PickerField
        label="Fatura"
        searchable
        placeholder={options?.length === 0 ? 'Bağlanabilecek fatura yok' : 'Fatura seçin'}
        source={files.error ? files : invoices}
        {...form.choice('documentId')}
      />
    </FormPanel>
  );
}
