/*
 * Lists the costs of a trade file and, while the file is editable, lets the user remove one or
 * enter another. A cost gets its amount either from a chosen invoice or from a typed figure, and
 * the request carries just one of the two. Invoices already tied to the file are passed down so
 * that the picker leaves them out.
 */
import { useState } from 'react';
import { Permission, usePermissions } from '@/data';
import { TRADE_FILE_COST_KIND_LABELS, type TradeFileCostKind, tradeFileCostSchema } from '@/domain';
import {
  AmountField,
  date,
  FormPanel,
  joinTexts,
  Muted,
  money,
  PickerField,
  RecordCard,
  TextField,
  useAction,
  useForm,
} from '@/ui';
import { type ChosenInvoice, InvoiceField } from './invoice-field';
import { type TradeFile, type TradeFileCostEntry, tradeFiles } from './trade-files-api';

type SectionProps = { file: TradeFile; isEditable: boolean };

/** What the shipment has cost beside its goods. */
export function CostsSection({ file, isEditable }: SectionProps) {
  const { id, documents, costs } = file;
  // A cost entered by hand has no documentId and leaves undefined in the list, which does no harm,
  // as the picker only asks whether an invoice's id is in it.
  const used = [...documents.map((document) => document.id), ...costs.map(({ documentId }) => documentId)];
  return (
    <>
      {costs.length === 0 && <Muted>Masraf yok.</Muted>}
      {costs.map((cost) => (
        <CostCard key={cost.id} fileId={id} cost={cost} isEditable={isEditable} />
      ))}
      {isEditable && <CostPanel fileId={id} used={used} />}
    </>
  );
}

type CostCardProps = { fileId: string; cost: TradeFileCostEntry; isEditable: boolean };

function CostCard({ fileId, cost, isEditable }: CostCardProps) {
  const { id, kind, documentNumber, description, costDate, amount } = cost;
  // Each card has its own action state, so a removal marks just that card as busy.
  const { busy, run } = useAction();
  const remove = () => run('remove', () => tradeFiles.removeCost(fileId, id));
  return (
    <RecordCard
      title={TRADE_FILE_COST_KIND_LABELS[kind]}
      amount={money(amount)}
      lines={[joinTexts(documentNumber, description, date(costDate))]}
      small
      actions={[isEditable && { label: 'Sil', destructive: true, busy: busy !== null, onPress: remove }]}
    />
  );
}

type Cost = { invoice: ChosenInvoice | null; amount: string; description: string };
const initialValues: Cost = { invoice: null, amount: '', description: '' };

type CostPanelProps = {
  fileId: string;
  /** Invoices that can't carry a further cost. */
  used: readonly (string | null | undefined)[];
};

function CostPanel({ fileId, used }: CostPanelProps) {
  // Without this permission the invoice stays null, so the amount field is what remains.
  const maySeeInvoices = usePermissions().can(Permission.PURCHASE_VIEW);
  // The next cost is often of the same kind.
  const [kind, setKind] = useState<TradeFileCostKind>('FREIGHT');
  // The kind is kept in its own state rather than in the form's values, so clearing the form after
  // a save leaves it as chosen.
  const form = useForm({
    initialValues,
    schema: tradeFileCostSchema,
    // Choosing an invoice hides the amount field but doesn't empty it, so the typed amount is left
    // out here: 500 typed before an invoice was picked is not sent.
    toRequest: ({ invoice, amount, ...values }) => ({
      kind,
      ...values,
      ...(invoice ? { documentId: invoice.id } : { amount }),
    }),
    submit: (request) => tradeFiles.addCost(fileId, request),
    clearOnSave: true,
  });
  // An empty amount counts as 0, so saving takes an invoice or an amount above zero.
  const { invoice, amount } = form.values;
  return (
    <FormPanel
      title="Yeni masraf"
      form={form}
      saveLabel="Masraf ekle"
      canSave={invoice !== null || Number(amount) > 0}
    >
      <PickerField
        label="Masraf türü"
        labels={TRADE_FILE_COST_KIND_LABELS}
        value={kind}
        onChange={setKind}
        error={form.errorOf('kind')}
      />
      {maySeeInvoices && (
        <InvoiceField
          label="Masraf faturası (isteğe bağlı)"
          type="IMPORT"
          used={used}
          allowClear
          {...form.field('invoice')}
          error={form.errorOf('documentId')}
        />
      )}
      {invoice === null && <AmountField label="Tutar (TL, KDV hariç)" {...form.field('amount')} />}
      <TextField label="Açıklama (isteğe bağlı)" maxLength={200} {...form.field('description')} />
    </FormPanel>
  );
}
