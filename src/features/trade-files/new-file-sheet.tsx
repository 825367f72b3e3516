/*
 * Opens a new trade file from a form sheet and moves on to the file's own screen once the service
 * has answered with its id. The type comes from the caller and isn't a field of the form; it
 * decides the label of the partner field and whether the allocation method can be chosen.
 */
import { useRouter } from 'expo-router';
import { CurrentAccountField, type CurrentAccountRef } from '@/business/current-account-field';
import {
  ALLOCATION_METHOD_LABELS,
  type AllocationMethod,
  INCOTERMS,
  type TradeFileType,
  tradeFileUpsertSchema,
} from '@/domain';
import { FormSheet, PickerField, TextField, useForm } from '@/ui';
import { tradeFiles } from './trade-files-api';

/**
 * The terms serve as their own labels, so they need no table of texts.
 */
const incoterms = INCOTERMS.map((term) => ({ value: term, label: term }));

type Values = {
  title: string;
  /**
   * Holds the chosen account as an object, under the name that the request uses for the bare id;
   * toRequest turns one into the other.
   */
  currentAccountId: CurrentAccountRef | null;
  incoterm: (typeof INCOTERMS)[number] | null;
  allocationMethod: AllocationMethod;
};

/**
 * An export shows no field for the allocation method, so its request carries the VALUE set here.
 */
const initialValues: Values = {
  title: '',
  currentAccountId: null,
  incoterm: null,
  allocationMethod: 'VALUE',
};

export function NewFileSheet({ type, onClose }: { type: TradeFileType; onClose: () => void }) {
  const router = useRouter();
  const isImport = type === 'IMPORT';
  const form = useForm({
    initialValues,
    schema: tradeFileUpsertSchema,
    // The type is added from the props, and a file without a partner sends null. The trimmed title
    // must have two characters before saving is offered, so " a " is not enough.
    toRequest: ({ currentAccountId, ...values }) => ({
      ...values,
      type,
      currentAccountId: currentAccountId?.id ?? null,
    }),
    submit: tradeFiles.create,
    fallback: 'Dosya açılamadı.',
  });
  return (
    <FormSheet
      title="Yeni dosya"
      form={form}
      onClose={onClose}
      onSaved={({ id }) => router.push(`/trade-files/${id}`)}
      saveLabel="Dosyayı aç"
      canSave={form.values.title.trim().length >= 2}
    >
      <TextField
        label="Dosya adı"
        required
        maxLength={150}
        placeholder="ör. Çin konteyner – Ekim"
        {...form.field('title')}
      />
      <CurrentAccountField
        label={isImport ? 'Tedarikçi (isteğe bağlı)' : 'Alıcı (isteğe bağlı)'}
        required={false}
        {...form.field('currentAccountId')}
      />
      <PickerField
        label="Teslim şekli (Incoterm)"
        allowClear
        options={incoterms}
        {...form.field('incoterm')}
      />
      {isImport && (
        <PickerField
          label="Masraf dağıtımı"
          labels={ALLOCATION_METHOD_LABELS}
          {...form.field('allocationMethod')}
        />
      )}
    </FormSheet>
  );
}
