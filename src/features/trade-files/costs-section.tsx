import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { TRADE_FILE_COST_KIND_LABELS, type TradeFileCostKind, tradeFileCostSchema } from '@/domain';
import {
  AmountField,
  date,
  FormPanel,
  joinTexts,
  Muted,
  money,
  PickerField,
  type PickerOption,
  RecordCard,
  TextField,
  useAction,
  useForm,
} from '@/ui';
import { type InvoicesQuery, invoiceOptions, invoicesFor } from './invoices-section';
import { type TradeFile, type TradeFileCostEntry, tradeFiles } from './trade-files-api';

type SectionProps = { file: TradeFile; isEditable: boolean };

/** What the shipment has cost beside its goods. */
export function CostsSection({ file, isEditable }: SectionProps) {
  const { id, documents, costs } = file;
  const maySeeInvoices = usePermissions().can(Permission.PURCHASE_VIEW);
  const invoices = useQuery(invoicesFor('IMPORT'), { enabled: isEditable && maySeeInvoices });
  const used = [...documents.map((document) => document.id), ...costs.map(({ documentId }) => documentId)];
  return (
    <>
      {costs.length === 0 && <Muted>Masraf yok.</Muted>}
      {costs.map((cost) => (
        <CostCard key={cost.id} fileId={id} cost={cost} isEditable={isEditable} />
      ))}
      {isEditable && (
        <CostPanel
          fileId={id}
          invoices={invoices}
          options={maySeeInvoices ? invoiceOptions(invoices, used) : []}
        />
      )}
    </>
  );
}

type CostCardProps = { fileId: string; cost: TradeFileCostEntry; isEditable: boolean };

function CostCard({ fileId, cost, isEditable }: CostCardProps) {
  const { id, kind, documentNumber, description, costDate, amount } = cost;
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

const initialValues = { documentId: '', amount: '', description: '' };

type CostPanelProps = {
  fileId: string;
  invoices: InvoicesQuery;
  /** The invoices that may carry the cost. */
  options: readonly PickerOption[] | undefined;
};

function CostPanel({ fileId, invoices, options }: CostPanelProps) {
  // The next cost is often of the same kind.
  const [kind, setKind] = useState<TradeFileCostKind>('FREIGHT');
  const form = useForm({
    initialValues,
    choices: { documentId: options },
    schema: tradeFileCostSchema,
    toRequest: ({ amount, ...values }) => ({
      kind,
      ...values,
      amount: values.documentId ? undefined : amount,
    }),
    submit: (request) => tradeFiles.addCost(fileId, request),
    clearOnSave: true,
  });
  const { documentId, amount } = form.values;
  return (
    <FormPanel
      title="Yeni masraf"
      form={form}
      saveLabel="Masraf ekle"
      canSave={documentId !== '' || Number(amount) > 0}
    >
      <PickerField
        label="Masraf türü"
        labels={TRADE_FILE_COST_KIND_LABELS}
        value={kind}
        onChange={setKind}
        error={form.errorOf('kind')}
      />
      {options?.length !== 0 && (
        <PickerField
          label="Masraf faturası (isteğe bağlı)"
          searchable
          allowClear
          source={invoices}
          {...form.choice('documentId')}
        />
      )}
      {documentId === '' && <AmountField label="Tutar (TL, KDV hariç)" {...form.field('amount')} />}
      <TextField label="Açıklama (isteğe bağlı)" maxLength={200} {...form.field('description')} />
    </FormPanel>
  );
}
