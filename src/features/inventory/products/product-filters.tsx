/*
 * Defines the filters of the product list, reads them from the parameters of a screen and offers
 * them in a sheet. Parameters are untrusted text, so each is checked or converted, and one that
 * doesn't fit is dropped rather than reported. The sheet holds no filter values of its own: each
 * control is bound by key through the field function that FilterSheet passes in.
 */
import { PRODUCT_STATUS_LABELS, PRODUCT_TYPE_LABELS } from '@/business/labels';
import {
  categoryOptions,
  Permission,
  toOptions,
  useBrands,
  useCategories,
  usePermissions,
  useTags,
  useWarehouses,
  warehouseOptions,
} from '@/data';
import { type ProductStatus, type ProductType, productStatusSchema, productTypeSchema } from '@/domain';
import { FilterChips, FilterPicker, FilterSheet, type FilterSheetProps, SectionTitle, Toggle } from '@/ui';

/**
 * An absent or undefined key means that the list isn't narrowed by it, so an empty object stands
 * for no filters. ActiveFilters relies on this when it removes one or clears them all.
 */
export type ProductFilters = {
  /**
   * Type and status from a parameter must pass their schemas; an unknown value fails the parse and
   * becomes undefined.
   */
  type?: ProductType;
  status?: ProductStatus;
  categoryId?: string;
  /**
   * Brand and tag aren't read from the parameters, so they are set in the sheet only. The same
   * goes for the serial and lot flags.
   */
  brandId?: string;
  tagId?: string;
  warehouseId?: string;
  /**
   * From the parameters only the exact text 'true' sets this. 'false', '1' or a missing value
   * gives undefined, so no false ends up among the filters.
   */
  lowStock?: boolean;
  isSerialTracked?: boolean;
  isLotTracked?: boolean;
};

/** The filters that another screen opens the list with. */
export const toProductFilters = (params: Readonly<Record<string, unknown>>): ProductFilters => ({
  type: productTypeSchema.safeParse(params.type).data,
  status: productStatusSchema.safeParse(params.status).data,
  warehouseId: textOf(params.warehouseId),
  categoryId: textOf(params.categoryId),
  lowStock: params.lowStock === 'true' || undefined,
});

/** One that comes twice counts as absent. */
const textOf = (param: unknown) => (typeof param === 'string' && param) || undefined;

/**
 * The children are left out because the sheet below supplies them itself; the remaining props go
 * through to FilterSheet unchanged.
 */
type ProductFilterSheetProps = Omit<FilterSheetProps<ProductFilters>, 'children'>;

export function ProductFilterSheet(sheet: ProductFilterSheetProps) {
  const { can } = usePermissions();
  const categories = useCategories();
  const brands = useBrands();
  const tags = useTags();
  // The hook runs even for users who may not see warehouses, since hooks can't be called
  // conditionally. The permission decides only whether the picker is rendered.
  const warehouses = useWarehouses();
  return (
    <FilterSheet {...sheet}>
      {(field) => (
        <>
          <SectionTitle>Tür</SectionTitle>
          <FilterChips label="Tür" labels={PRODUCT_TYPE_LABELS} {...field('type')} />
          <SectionTitle>Durum</SectionTitle>
          <FilterChips label="Durum" labels={PRODUCT_STATUS_LABELS} {...field('status')} />
          <FilterPicker
            label="Kategori"
            options={categories.data && categoryOptions(categories.data)}
            source={categories}
            {...field('categoryId')}
          />
          <FilterPicker
            label="Marka"
            options={toOptions(brands.data, nameOf)}
            source={brands}
            {...field('brandId')}
          />
          <FilterPicker
            label="Etiket"
            options={toOptions(tags.data, nameOf)}
            source={tags}
            {...field('tagId')}
          />
          {can(Permission.WAREHOUSE_VIEW) && (
            <FilterPicker
              label="Depo"
              options={warehouseOptions(warehouses.data, false)}
              source={warehouses}
              {...field('warehouseId')}
            />
          )}
          <Toggle label="Yalnızca düşük stok" {...field('lowStock')} />
          <Toggle label="Seri takipli" {...field('isSerialTracked')} />
          <Toggle label="Lot takipli" {...field('isLotTracked')} />
        </>
      )}
    </FilterSheet>
  );
}

/**
 * Shared by the brand and tag pickers, whose options are labelled by the plain name.
 */
const nameOf = ({ name }: { name: string }) => name;
