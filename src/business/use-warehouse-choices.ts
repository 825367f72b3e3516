import { toOptions, useWarehouses } from '@/data';

/**
 * The warehouses in use, by name, and the one that stands in the field until the user chooses: the
 * preferred one, else the main one, else the first.
 */
export function useWarehouseChoices(preferredId?: string) {
  const source = useWarehouses();
  const { data, error } = source;
  const active = data?.filter(({ isActive }) => isActive);
  const usual =
    active?.find(({ id }) => id === preferredId) ?? active?.find(({ isMain }) => isMain) ?? active?.[0];
  return {
    options: toOptions(active, ({ name }) => name),
    usualId: usual?.id ?? '',
    error: data ? null : error,
    /** For the picker, which reads them again when that has failed. */
    source,
  };
}
