/*
 * Lists stock movements page by page, filtered by type through chips and by the rest through a
 * sheet. Type, sheet filters and the product from the address are kept apart and come together
 * only in the query. The loaded items in turn feed the choices of the sheet: the sources seen so
 * far are collected in state and offered as chips by SourceFilter. Pressing a card opens the
 * movement.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { MOVEMENT_TYPE_LABELS, movementSourceLabel } from '@/business/labels';
import { WarehouseFilter } from '@/business/warehouse-filter';
import { inventory, lineCountOf, type StockMovement, usePaginatedQuery } from '@/data';
import type { StockMovementListQuery } from '@/domain';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  countFilters,
  DayFilter,
  date,
  FilterChips,
  FilterPill,
  FilterSheet,
  type FilterSheetProps,
  FiltersButton,
  joinTexts,
  PagedList,
  RecordCard,
  SectionTitle,
  TextField,
} from '@/ui';

/**
 * Only these types can be picked as chips. The cards take their labels from the whole table, so a
 * movement of another type is still named in the list.
 */
const TYPES = {
  OPENING: MOVEMENT_TYPE_LABELS.OPENING,
  MANUAL_IN: MOVEMENT_TYPE_LABELS.MANUAL_IN,
  MANUAL_OUT: MOVEMENT_TYPE_LABELS.MANUAL_OUT,
  RETURN_IN: MOVEMENT_TYPE_LABELS.RETURN_IN,
  RETURN_OUT: MOVEMENT_TYPE_LABELS.RETURN_OUT,
};

const REVERSAL_STATES = { ORIGINAL: 'Orijinal', REVERSED: 'Ters çevrildi', REVERSAL: 'Ters kayıt' };

/**
 * What the sheet edits. The type and the product are not part of it, so clearing the sheet leaves
 * both as they are.
 */
type Filters = Pick<
  StockMovementListQuery,
  'reversalState' | 'warehouseId' | 'dateFrom' | 'dateTo' | 'referenceType'
>;

export default function MovementsScreen() {
  const router = useRouter();
  // The two parameters are used differently: warehouseId is only the starting value of a filter
  // that can be removed, while productId goes into the query on every render and has no control on
  // this screen.
  const { warehouseId, productId } = useLocalSearchParams<{ warehouseId?: string; productId?: string }>();
  // Empty when there is no way to the form for this user, in which case the button is left out.
  const addMovement = useWayTo()('/inventory/movements/new');
  // Null stands for all types, as FilterChips has it; the query gets undefined instead.
  const [type, setType] = useState<keyof typeof TYPES | null>(null);
  const [filters, setFilters] = useState<Filters>({ warehouseId });
  const [isFiltering, setFiltering] = useState(false);
  const movements = usePaginatedQuery(
    inventory.movements.list({ ...filters, type: type ?? undefined, productId }),
  );
  const [sources, setSources] = useState<readonly string[]>([]);
  // Movements without a reference type add nothing. State is set during rendering just below,
  // which React allows as long as it comes to an end. Here it does: with one source kept and a
  // second one loaded, found has 2 against 1 and state is set; in the next pass it is 2 against 2.
  const found = new Set([...sources, ...movements.items.flatMap((item) => item.referenceType || [])]);
  // Those of earlier lists stay: once the list is filtered by one, it holds no other.
  if (found.size > sources.length) setSources([...found]);
  // Decides only the text for an empty list: whether nothing matches or nothing is there yet. A
  // product from the address counts as a filter too.
  const isFiltered = type !== null || productId !== undefined || countFilters(filters) > 0;
  return (
    <PagedList
      query={movements}
      header={
        <>
          <FilterChips label="Tür" labels={TYPES} value={type} onChange={setType} />
          {filters.warehouseId && (
            <FilterPill
              label="Depo süzüldü"
              onRemove={() => setFilters({ ...filters, warehouseId: undefined })}
            />
          )}
        </>
      }
      headerRight={<FiltersButton filters={filters} onPress={() => setFiltering(true)} />}
      empty={{
        title: 'Hareket yok',
        description: isFiltered
          ? 'Filtrelere uyan stok hareketi bulunamadı.'
          : 'Stoğa giren ve çıkan her şey burada görünür.',
      }}
      footer={addMovement && <Button label="Yeni hareket" onPress={addMovement} />}
      sheet={
        isFiltering && (
          <MovementFilters
            filters={filters}
            sources={sources}
            onApply={setFilters}
            onClear={() => setFilters({})}
            onClose={() => setFiltering(false)}
          />
        )
      }
    >
      {(movement) => (
        <MovementCard
          movement={movement}
          onPress={() => router.push(`/inventory/movements/${movement.id}`)}
        />
      )}
    </PagedList>
  );
}

type MovementCardProps = { movement: StockMovement; onPress: () => void };

function MovementCard({ movement, onPress }: MovementCardProps) {
  // The two ids point in opposite directions: reversedById marks a movement that was taken back,
  // reversalOfId the one that did so.
  const { documentNumber, type, documentDate, reversedById, reversalOfId } = movement;
  return (
    <RecordCard
      title={joinTexts(documentNumber, MOVEMENT_TYPE_LABELS[type])}
      lines={[
        joinTexts(
          date(documentDate),
          `${lineCountOf(movement)} satır`,
          reversedById && 'ters çevrildi',
          reversalOfId && 'ters kayıt',
        ),
      ]}
      onPress={onPress}
    />
  );
}

type MovementFiltersProps = Omit<FilterSheetProps<Filters>, 'children'> & Pick<SourceFilterProps, 'sources'>;

/**
 * Splits off the sources, which only the source filter needs, and passes everything else on to the
 * sheet. field ties each control to the filter of that name by giving it its value and change
 * handler.
 */
function MovementFilters({ sources, ...sheet }: MovementFiltersProps) {
  return (
    <FilterSheet {...sheet}>
      {(field) => (
        <>
          <SectionTitle>Ters durum</SectionTitle>
          <FilterChips label="Ters durum" labels={REVERSAL_STATES} {...field('reversalState')} />
          <WarehouseFilter placeholder="Tümü" {...field('warehouseId')} />
          <DayFilter label="Başlangıç" {...field('dateFrom')} />
          <DayFilter label="Bitiş" {...field('dateTo')} />
          <SourceFilter sources={sources} {...field('referenceType')} />
        </>
      )}
    </FilterSheet>
  );
}

type SourceFilterProps = {
  /** The kinds of records that movements came from so far. */
  sources: readonly string[];
  /**
   * Null while no source is chosen, which the text field shows as empty.
   */
  value: string | null;
  onChange: (source: string | null) => void;
};

/** Any source can be typed by its key; the usual ones are a press away. */
function SourceFilter({ sources, value, onChange }: SourceFilterProps) {
  // Keyed by the source itself, so pressing a chip hands on the key and not its label. The text
  // field and the chips change the same value, so the last one used wins.
  const labels = Object.fromEntries(sources.map((source) => [source, movementSourceLabel(source)]));
  return (
    <>
      <TextField
        label="Kaynak türü"
        placeholder="STOCK_TRANSFER"
        autoCapitalize="characters"
        maxLength={40}
        value={value ?? ''}
        onChange={onChange}
      />
      {sources.length > 0 && (
        <FilterChips label="Kaynak türü" labels={labels} value={value} onChange={onChange} />
      )}
    </>
  );
}
