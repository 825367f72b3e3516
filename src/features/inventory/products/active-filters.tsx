/*
 * Turns the filters in force into a row of removable pills with a button that clears them all. It
 * keeps no state: each press hands a new filters object to the caller, which has to pass it back
 * for the row to change. Names of categories, brands, tags and warehouses are looked up by id in
 * lists that may still be loading.
 */
import { PRODUCT_STATUS_LABELS, PRODUCT_TYPE_LABELS } from '@/business/labels';
import { useBrands, useCategories, useTags, useWarehouses } from '@/data';
import { ChipRow, FilterPill, TextButton } from '@/ui';
import type { ProductFilters } from './product-filters';

type ActiveFiltersProps = { filters: ProductFilters; onChange: (filters: ProductFilters) => void };

/** The filters in force, each of which a press takes away. */
export function ActiveFilters({ filters, onChange }: ActiveFiltersProps) {
  const { type, status, categoryId, brandId, tagId, warehouseId } = filters;
  const categories = useCategories().data;
  const brands = useBrands().data;
  const tags = useTags().data;
  const warehouses = useWarehouses().data;
  // The Record type demands an entry for each key of ProductFilters, so a filter added there won't
  // compile until it has a label here. A falsy label yields no pill, which covers both an unset
  // filter and a flag that is false. The keys matter too: removing a pill sets the filter of that
  // same key to undefined.
  const labels: Record<keyof ProductFilters, string | false | undefined> = {
    type: type && PRODUCT_TYPE_LABELS[type],
    status: status && PRODUCT_STATUS_LABELS[status],
    categoryId: categoryId && `Kategori: ${nameOf(categories, categoryId)}`,
    brandId: brandId && `Marka: ${nameOf(brands, brandId)}`,
    tagId: tagId && `Etiket: ${nameOf(tags, tagId)}`,
    warehouseId: warehouseId && `Depo: ${nameOf(warehouses, warehouseId)}`,
    lowStock: filters.lowStock && 'Düşük stok',
    isSerialTracked: filters.isSerialTracked && 'Seri takipli',
    isLotTracked: filters.isLotTracked && 'Lot takipli',
  };
  return (
    <ChipRow role="group" label="Etkin filtreler">
      {Object.entries(labels).map(
        ([name, label]) =>
          label && (
            <FilterPill
              key={name}
              label={label}
              onRemove={() => onChange({ ...filters, [name]: undefined })}
            />
          ),
      )}
      <TextButton label="Temizle" onPress={() => onChange({})} />
    </ChipRow>
  );
}

/** Dots until the name has been read. */
const nameOf = (records: readonly { id: string; name: string }[] | undefined, id: string) =>
  records?.find((record) => record.id === id)?.name ?? '…';
