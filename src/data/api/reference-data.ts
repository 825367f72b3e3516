import { compareTexts } from '@/lib';
import { apiClient } from '../http/api-client';
import type { PagedResult } from '../http/client';
import type { QueryFamily } from '../queries/families';
import { createQueries } from '../queries/queries';
import { useChoices } from '../queries/use-query';
import { Permission } from '../session/permission-catalog';
import { usePermissions } from '../session/permissions';
import type { CurrentAccountListItem } from './finance/accounts';
import { inventory } from './inventory';
import type { ProductCategory, TaxRate, Unit } from './inventory/catalog';
import type { Warehouse } from './inventory/warehouses';

export const useUnits = () => useChoices(inventory.units.list());
/** Gives the code of the unit with an id, such as "KG", once the units have been read. */
export function useUnitCode() {
  const units = useUnits().data;
  return (id: string | null | undefined) => units?.find((unit) => unit.id === id)?.code;
}

export const useCategories = () => useChoices(inventory.categories.list());
export const useBrands = () => useChoices(inventory.brands.list());
export const useTaxRates = () => useChoices(inventory.taxRates.list());
export const useTags = () => useChoices(inventory.tags.list());

type Named = { id: string; name: string };

const useNamed = <Item extends Named = Named>(path: string, family: QueryFamily = 'ref:') =>
  useChoices(createQueries(family).get<Item[]>(path, { staleMs: 300_000 }));

export const useAccountGroups = () => useNamed('current-account-groups', 'ref:account-groups:');
/** Their colours are written "#RRGGBB". */
export const useAccountTags = () => useNamed<Named & { color?: string }>('current-account-tags');
export const usePaymentTerms = () => useNamed('payment-terms');
export const useBranches = () => useNamed('branches', 'branches:');

export function useWarehouses() {
  const mayView = usePermissions().can(Permission.WAREHOUSE_VIEW);
  const warehouses = useChoices(inventory.warehouses.list(), { enabled: mayView });
  return mayView ? warehouses : { ...warehouses, data: [] };
}

/** What a picker offers. */
type Option = { value: string; label: string; description?: string };

/** What a picker offers of the records: an empty list once there are none, and nothing until they have been read. */
export function toOptions<Item extends { id: string }>(
  items: readonly Item[],
  labelOf: (item: Item) => string,
  descriptionOf?: (item: Item) => string | undefined,
): Option[];
export function toOptions<Item extends { id: string }>(
  items: readonly Item[] | undefined,
  labelOf: (item: Item) => string,
  descriptionOf?: (item: Item) => string | undefined,
): Option[] | undefined;
export function toOptions<Item extends { id: string }>(
  items: readonly Item[] | undefined,
  labelOf: (item: Item) => string,
  descriptionOf?: (item: Item) => string | undefined,
): Option[] | undefined {
  return items?.map((item) => ({
    value: item.id,
    label: labelOf(item),
    description: descriptionOf?.(item),
  }));
}

export const warehouseOptions = (warehouses: readonly Warehouse[] | undefined, activeOnly = true) =>
  toOptions(
    warehouses?.filter(({ isActive }) => isActive || !activeOnly),
    ({ code, name }) => `${code} — ${name}`,
  );

/** A unit without the flag is in use. */
export const unitOptions = (units: readonly Unit[] | undefined) =>
  toOptions(
    units?.filter(({ isActive }) => isActive !== false),
    ({ code, name }) => `${name} (${code})`,
  );

const inTurkishOrder = <Item>(items: readonly Item[], textOf: (item: Item) => string) =>
  [...items].sort((a, b) => compareTexts(textOf(a), textOf(b)));

/** The rate that a product names, or the usual one for a product that names none. */
export const taxRateOf = (taxRates: readonly TaxRate[] = [], taxRateId?: string) =>
  taxRates.find(({ id }) => id === taxRateId) ?? taxRates.find(({ isDefault }) => isDefault);

/** Labelled with the names from the top category down, as in "Giyim › Ayakkabı". */
export function categoryOptions(categories: readonly ProductCategory[] = []): Option[] {
  const byId = new Map(categories.map((category) => [category.id, category]));
  // The limit also ends a cycle.
  const pathOf = ({ name, parentId }: ProductCategory, parentsLeft = 10): string => {
    const parent = parentId && parentsLeft > 0 ? byId.get(parentId) : undefined;
    return parent ? `${pathOf(parent, parentsLeft - 1)} › ${name}` : name;
  };
  const options = toOptions(categories, (category) => pathOf(category));
  return inTurkishOrder(options, ({ label }) => label);
}

/** The accounts that goods can be bought from. The service filters by one type at a time. */
export async function searchSupplierAccounts(search: string, signal?: AbortSignal) {
  const find = (type: 'SUPPLIER' | 'BOTH') =>
    apiClient.get<PagedResult<CurrentAccountListItem>>('current-accounts', {
      query: { type, search: search || undefined, pageSize: 20 },
      signal,
    });
  const pages = await Promise.all([find('SUPPLIER'), find('BOTH')]);
  return inTurkishOrder(
    pages.flatMap((page) => page.items),
    ({ name }) => name,
  );
}
