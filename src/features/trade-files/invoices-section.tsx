/*
 * Shows the invoices linked to a trade file and, while it is editable, lets the user unlink them
 * or link another. The link panel reads the other files of the same type as well, since an invoice
 * in use by one of them is not offered again.
 */
import { useQuery } from '@/data';
import { tradeFileDocumentLinkSchema } from '@/domain';
import { FormPanel, Muted, money, RecordCard, useAction, useForm } from '@/ui';
import { type ChosenInvoice, InvoiceField } from './invoice-field';
import { type TradeFile, type TradeFileInvoice, tradeFiles } from './trade-files-api';

type SectionProps = { file: TradeFile; isEditable: boolean };

/** The invoices of a file's goods. */
export function InvoicesSection({ file, isEditable }: SectionProps) {
  const { id, documents } = file;
  return (
    <>
      {documents.length === 0 && <Muted>Fatura bağlanmadı.</Muted>}
      {documents.map((invoice) => (
        <InvoiceCard key={invoice.id} fileId={id} invoice={invoice} isEditable={isEditable} />
      ))}
      {isEditable && <LinkPanel file={file} />}
    </>
  );
}

type InvoiceCardProps = { fileId: string; invoice: TradeFileInvoice; isEditable: boolean };

function InvoiceCard({ fileId, invoice, isEditable }: InvoiceCardProps) {
  const { id, documentNumber, currentAccountName, netTotal } = invoice;
  const { busy, run } = useAction();
  // Takes the link away from the file through the API; the id is that of the invoice, not of a
  // separate link record.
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

function LinkPanel({ file: { id, type, documents } }: { file: TradeFile }) {
  // Every file of this type is asked for, since each lists the invoices it holds. Until the answer
  // is there the list is empty.
  const files = useQuery(tradeFiles.list(type)).data ?? [];
  // Added to the ids from the list so that this file's own invoices are left out even before that
  // list has loaded.
  const linked = documents.map((invoice) => invoice.id);
  const initialValues: { invoice: ChosenInvoice | null } = { invoice: null };
  const form = useForm({
    initialValues,
    schema: tradeFileDocumentLinkSchema,
    // The value's type allows null, but canSave is false until an invoice is chosen. The form
    // holds the invoice as an object and the request needs only its id.
    toRequest: ({ invoice }) => ({ documentId: invoice?.id ?? '' }),
    submit: ({ documentId }) => tradeFiles.link(id, documentId),
    clearOnSave: true,
  });
  return (
    <FormPanel title="Fatura bağla" form={form} saveLabel="Bağla" canSave={form.values.invoice !== null}>
      <InvoiceField
        label="Fatura"
        type={type}
        used={files.flatMap(({ documentIds = [] }) => documentIds).concat(linked)}
        {...form.field('invoice')}
        error={form.errorOf('documentId')}
      />
    </FormPanel>
  );
}
