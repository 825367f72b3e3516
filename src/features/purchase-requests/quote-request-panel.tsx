/*
 * Collects suppliers in a form and asks for quotes from them for one purchase request. The field
 * at the top adds one supplier at a time and keeps no value itself; the chosen ones live in the
 * form and show as chips, which remove them when pressed. Saving sends their ids alone, and
 * `onAsked` tells the parent afterwards.
 */
import { CurrentAccountField, type CurrentAccountRef } from '@/business/current-account-field';
import { View } from '@/design-system';
import { purchaseRequestQuotesSchema } from '@/domain';
import { Chip, FormPanel, kitStyles, useForm } from '@/ui';
import { purchaseRequests } from './purchase-requests-api';

type Values = { supplierIds: readonly CurrentAccountRef[] };

const initialValues: Values = { supplierIds: [] };

type QuoteRequestPanelProps = { requestId: string; onAsked: () => void };

/** Opens a quote for each chosen supplier, where their prices are entered. */
export function QuoteRequestPanel({ requestId, onAsked }: QuoteRequestPanelProps) {
  const form = useForm({
    initialValues,
    schema: purchaseRequestQuotesSchema,
    // The form keeps whole accounts because the chips show their names; the request needs just the
    // ids.
    toRequest: ({ supplierIds }) => ({ supplierIds: supplierIds.map(({ id }) => id) }),
    submit: ({ supplierIds }) => purchaseRequests.askForQuotes(requestId, supplierIds),
    clearOnSave: true,
    success: 'Teklif belgeleri açıldı; fiyatları teklif belgesine girin.',
  });
  const { supplierIds: suppliers } = form.values;
  // Serves both adding and removing. Adding takes the account out before it is appended, so
  // choosing A again in [A, B] gives [B, A] and no id stands there twice.
  const without = (id: string) => (supplier: CurrentAccountRef) => supplier.id !== id;
  return (
    <FormPanel
      title="Tedarikçilerden teklif iste"
      form={form}
      saveLabel="Teklif belgelerini aç"
      canSave={suppliers.length > 0}
      onSaved={onAsked}
    >
      <CurrentAccountField
        label="Tedarikçi ekle"
        newType="SUPPLIER"
        required={false}
        value={null}
        onChange={(account) =>
          form.setValues(({ supplierIds }) => ({
            supplierIds: [...supplierIds.filter(without(account.id)), account],
          }))
        }
        error={form.errorOf('supplierIds')}
      />
      {suppliers.length > 0 && (
        <View style={kitStyles.wrapRow}>
          {suppliers.map(({ id, name }) => (
            <Chip
              key={id}
              label={`${name} ✕`}
              selected={false}
              onPress={() =>
                form.setValues(({ supplierIds }) => ({ supplierIds: supplierIds.filter(without(id)) }))
              }
            />
          ))}
        </View>
      )}
    </FormPanel>
  );
}
