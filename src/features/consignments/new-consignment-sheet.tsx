/*
 * Collects what it takes to open a consignment in the given direction and, once one is created,
 * moves on to its page. The form holds the picked account as a whole reference, and toRequest
 * reduces it to an id and adds the direction, which comes from the caller and not from a field.
 * Saving stays disabled until both an account and a warehouse are set, while the title may stay
 * empty.
 */
import { useRouter } from 'expo-router';
import { CurrentAccountField, type CurrentAccountRef } from '@/business/current-account-field';
import { useWarehouseChoices } from '@/business/use-warehouse-choices';
import { type ConsignmentDirection, createConsignmentSchema } from '@/domain';
import { FormSheet, PickerField, TextField, useForm } from '@/ui';
import { consignments, WORDS } from './consignments-api';

type Values = { currentAccountId: CurrentAccountRef | null; warehouseId: string; title: string };

type NewConsignmentSheetProps = { direction: ConsignmentDirection; onClose: () => void };

export function NewConsignmentSheet({ direction, onClose }: NewConsignmentSheetProps) {
  const router = useRouter();
  const warehouses = useWarehouseChoices();
  const initialValues: Values = { currentAccountId: null, warehouseId: warehouses.usualId, title: '' };
  const form = useForm({
    initialValues,
    choices: { warehouseId: warehouses.options },
    schema: createConsignmentSchema,
    // The rest spread passes warehouseId and title on unchanged. An account { id: 'a1' } goes out
    // as currentAccountId 'a1', a missing one as an empty string, though canSave already asks for
    // one.
    toRequest: ({ currentAccountId, ...values }) => ({
      ...values,
      direction,
      currentAccountId: currentAccountId?.id ?? '',
    }),
    submit: consignments.create,
    fallback: 'Dosya açılamadı.',
  });
  const { currentAccountId, warehouseId } = form.values;
  return (
    <FormSheet
      title="Yeni konsinye dosyası"
      form={form}
      onClose={onClose}
      onSaved={({ id }) => router.push(`/consignments/${id}`)}
      saveLabel="Dosyayı aç"
      saveTestID="kn-create"
      canSave={currentAccountId !== null && warehouseId !== ''}
    >
      <CurrentAccountField label={WORDS[direction].account} {...form.field('currentAccountId')} />
      <PickerField
        label={WORDS[direction].warehouse}
        required
        source={warehouses.source}
        {...form.choice('warehouseId')}
      />
      <TextField label="Dosya adı (isteğe bağlı)" maxLength={150} {...form.field('title')} />
    </FormSheet>
  );
}
