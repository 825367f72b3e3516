import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { MOVEMENT_SOURCE_LABELS, MOVEMENT_TYPE_LABELS } from '@/business/labels';
import { WarehouseFilter } from '@/business/warehouse-filter';
import { inventory, type StockMovement, usePaginatedQuery } from '@/data';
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
  labelOptions,
  PagedList,
  PickerField,
  RecordCard,
  SectionTitle,
} from '@/ui';

const TYPES = {
  OPENING: MOVEMENT_TYPE_LABELS.OPENING,
  MANUAL_IN: MOVEMENT_TYPE_LABELS.MANUAL_IN,
  MANUAL_OUT: MOVEMENT_TYPE_LABELS.MANUAL_OUT,
  RETURN_IN: MOVEMENT_TYPE_LABELS.RETURN_IN,
  RETURN_OUT: MOVEMENT_TYPE_LABELS.RETURN_OUT,
};

const REVERSAL_STATES = { ORIGINAL: 'Orijinal', REVERSED: 'Ters çevrildi', REVERSAL: 'Ters kayıt' };

type Filters = Pick<
  StockMovementListQuery,
  'reversalState' | 'warehouseId' | 'dateFrom' | 'dateTo' | 'referenceType'
>;

export default function MovementsScreen() {
  const router = useRouter();
  const { warehouseId, productId } = useLocalSearchParams<{ warehouseId?: string; productId?: string }>();
  const addMovement = useWayTo()('/inventory/movements/new');
  const [type, setType] = useState<keyof typeof TYPES | null>(null);
  const [filters, setFilters] = useState<Filters>({ warehouseId });
  const [isFiltering, setFiltering] = useState(false);
  const movements = usePaginatedQuery(
    inventory.movements.list({ ...filters, type: type ?? undefined, productId }),
  );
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
  const { documentNumber, type, documentDate, lines, reversedById, reversalOfId } = movement;
  return (
    <RecordCard
      title={joinTexts(documentNumber, MOVEMENT_TYPE_LABELS[type])}
      lines={[
        joinTexts(
          date(documentDate),
          `${lines.length} satır`,
          reversedById && 'ters çevrildi',
          reversalOfId && 'ters kayıt',
        ),
      ]}
      onPress={onPress}
    />
  );
}

function MovementFilters(sheet: Omit<FilterSheetProps<Filters>, 'children'>) {
  return (
    <FilterSheet {...sheet}>
      {(field) => (
        <>
          <SectionTitle>Ters durum</SectionTitle>
          <FilterChips label="Ters durum" labels={REVERSAL_STATES} {...field('reversalState')} />
          <WarehouseFilter placeholder="Tümü" {...field('warehouseId')} />
          <DayFilter label="Başlangıç" {...field('dateFrom')} />
          <DayFilter label="Bitiş" {...field('dateTo')} />
          <PickerField
            label="Kaynak türü"
            placeholder="Tümü"
            allowClear
            options={labelOptions(MOVEMENT_SOURCE_LABELS)}
            {...field('referenceType')}
          />
        </>
      )}
    </FilterSheet>
  );
}
