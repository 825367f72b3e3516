/*
 * Creates a price list from the same starting values, fields and completeness check that the edit
 * form uses, but under the schema for creation. The id in the answer leads to the detail page of
 * the new list.
 */
import { inventory } from '@/data';
import { createPriceListRequestSchema } from '@/domain';
import {
  newPriceList,
  PriceListFields,
  refuseIncomplete,
} from '@/features/inventory/pricing/price-list-fields';
import { FormScreen, useForm } from '@/ui';

export default function NewPriceListScreen() {
  const form = useForm({
    initialValues: newPriceList,
    schema: createPriceListRequestSchema,
    validate: refuseIncomplete,
    submit: inventory.priceLists.create,
    fallback: 'Liste oluşturulamadı.',
  });
  return (
    <FormScreen
      form={form}
      saveLabel="Oluştur"
      redirectTo={({ id }) => `/inventory/price-lists/${id}`}
      testID="new-price-list"
    >
      <PriceListFields form={form} />
    </FormScreen>
  );
}
