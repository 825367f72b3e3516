import { useLocalSearchParams } from 'expo-router';
import { inventory, type PriceList, useQuery } from '@/data';
import { updatePriceListRequestSchema } from '@/domain';
import {
  newPriceList,
  PriceListFields,
  refuseIncomplete,
} from '@/features/inventory/pricing/price-list-fields';
import { FormScreen, QueryScreen, Toggle, useEditForm } from '@/ui';

export default function EditPriceListScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const query = useQuery(inventory.priceLists.get(id), { fresh: true });
  return (
    <QueryScreen query={query} ownScreen={false}>
      {(list) => <PriceListForm list={list} />}
    </QueryScreen>
  );
}

function PriceListForm({ list }: { list: PriceList }) {
  const form = useEditForm({
    record: list,
    initialValues: newPriceList,
    schema: updatePriceListRequestSchema,
    validate: refuseIncomplete,
    submit: (request) => inventory.priceLists.update(list.id, request),
    invalidate: ['inv:price-lists:'],
    fallback: 'Liste güncellenemedi.',
  });
  return (
    <FormScreen form={form} testID="edit-price-list">
      <PriceListFields form={form} />
      <Toggle label="Aktif" {...form.field('isActive')} />
    </FormScreen>
  );
}
