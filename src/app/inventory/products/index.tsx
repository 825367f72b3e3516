/*
 * Lists products page by page with search, filters and sorting, and opens a card by press or by
 * barcode scan. Search text, filters and sort order are separate states that are merged into one
 * list request, so changing any of them changes the query. Filters can start from the route's
 * parameters, and afterwards the filter sheet and the row of active filters both write to the same
 * state.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import { useState } from 'react';
import { useBarcodeLookup } from '@/business/use-barcode-lookup';
import { inventory, useCategories, usePaginatedQuery } from '@/data';
import { ActiveFilters } from '@/features/inventory/products/active-filters';
import { ProductCard } from '@/features/inventory/products/product-card';
import {
  ProductFilterSheet,
  type ProductFilters,
  toProductFilters,
} from '@/features/inventory/products/product-filters';
import { useCanOpen } from '@/shell/screens/can-open';
import { Button, Chip, ChipRow, countFilters, FiltersButton, IconButton, PagedList } from '@/ui';

/**
 * The keys are both the chip labels and the values held in state, so renaming one also means
 * changing the initial sort. Their order here is the order of the chips.
 */
const SORTS = {
  'Ada göre (A→Z)': { sortBy: 'name', sortDir: 'asc' },
  'Ada göre (Z→A)': { sortBy: 'name', sortDir: 'desc' },
  'Koda göre': { sortBy: 'code', sortDir: 'asc' },
  'En yeni': { sortBy: 'createdAt', sortDir: 'desc' },
} as const;

type Sort = keyof typeof SORTS;

export default function ProductListScreen() {
  const router = useRouter();
  const canOpen = useCanOpen();
  const params = useLocalSearchParams();
  const [search, setSearch] = useState('');
  // The parameters are read on the first render only; if they change while the screen stays
  // mounted, the filters chosen here remain.
  const [filters, setFilters] = useState<ProductFilters>(() => toProductFilters(params));
  const [sort, setSort] = useState<Sort>('Ada göre (A→Z)');
  const [filtering, setFiltering] = useState(false);
  // A code that resolves to a product skips the list and goes straight to its card. The hook's
  // sheet is rendered below for the camera.
  const scanner = useBarcodeLookup(({ product }) => router.push(`/inventory/products/${product.id}`));

  // Later keys win in the spread, so sorting and search override filters of the same name. An
  // empty search is sent as undefined, not as ''.
  const list = usePaginatedQuery(
    inventory.products.list({ ...filters, ...SORTS[sort], search: search || undefined }),
  );
  // Until the categories are loaded, or if a product's category is not among them, the card simply
  // gets no category name.
  const categories = useCategories().data;
  // Above zero, it brings up the row of active filters and tells the list that an empty result may
  // be due to filtering.
  const filterCount = countFilters(filters);

  return (
    <PagedList
      query={list}
      search={{
        label: 'Ürün ara',
        placeholder: 'Ad, ürün kodu veya barkod',
        value: search,
        onSearch: setSearch,
        action: (
          <>
            <IconButton label="Barkod tara" icon={ScanBarcode} onPress={scanner.open} />
            <FiltersButton filters={filters} onPress={() => setFiltering(true)} />
          </>
        ),
      }}
      header={
        <>
          <ChipRow role="radiogroup" label="Sıralama">
            {sorts.map((label) => (
              <Chip key={label} label={label} selected={label === sort} onPress={() => setSort(label)} />
            ))}
          </ChipRow>
          {filterCount > 0 && <ActiveFilters filters={filters} onChange={setFilters} />}
        </>
      }
      filtered={filterCount > 0}
      empty={{ title: 'Ürün bulunamadı', description: 'Henüz ürün/hizmet kartı yok.' }}
      sheet={
        <>
          {scanner.sheet}
          {filtering && (
            <ProductFilterSheet
              filters={filters}
              onApply={setFilters}
              onClear={() => setFilters({})}
              onClose={() => setFiltering(false)}
            />
          )}
        </>
      }
      footer={
        canOpen('/inventory/products/new') && (
          <Button label="+ Yeni" onPress={() => router.push('/inventory/products/new')} />
        )
      }
    >
      {(product) => (
        <ProductCard
          product={product}
          categoryName={categories?.find(({ id }) => id === product.categoryId)?.name}
          onPress={() => router.push(`/inventory/products/${product.id}`)}
        />
      )}
    </PagedList>
  );
}

/**
 * Object.keys returns plain strings, hence the cast. Standing below the component is fine, because
 * the module has finished loading before the component first renders.
 */
const sorts = Object.keys(SORTS) as Sort[];
