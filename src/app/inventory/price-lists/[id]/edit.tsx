/*
 * Edits a price list that is loaded by the route before the form mounts. Fields and completeness
 * check are shared with the form for new lists, while the active toggle is added here.
 */
import { inventory, type PriceList } from '@/data';
import { updatePriceListRequestSchema } from '@/domain';
import {
  newPriceList,
  PriceListFields,
  refuseIncomplete,
} from '@/features/inventory/pricing/price-list-fields';
import { FormScreen, RecordRoute, Toggle, useEditForm } from '@/ui';

export default function EditPriceListScreen() {
  return (
    <RecordRoute read={inventory.priceLists.get} fresh>
      {(list) => <PriceListForm list={list} />}
    </RecordRoute>
  );
}

function PriceListForm({ list }: { list: PriceList }) {
  // Record, query and submit all go by the same list id, so what is shown, read and saved stays
  // one list.
  const form = useEditForm({
    record: list,
    query: inventory.priceLists.get(list.id),
    initialValues: newPriceList,
    schema: updatePriceListRequestSchema,
    validate: refuseIncomplete,
    submit: (request) => inventory.priceLists.update(list.id, request),
    fallback: 'Liste güncellenemedi.',
  });
  return (
    <FormScreen form={form} newPage="/inventory/price-lists/new" testID="edit-price-list">
      <PriceListFields form={form} />
      <Toggle label="Aktif" {...form.field('isActive')} />
    </FormScreen>
  );
}
