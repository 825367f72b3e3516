/*
 * Lists journal entries page by page, narrowed by period, search text and three filters. A link
 * may preset the period and the origin through its parameters; from then on the screen's own state
 * rules. Period, filters and search together form the query, so changing one of them asks for
 * another list. The buttons below depend on which routes the user may open.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { usePaginatedQuery } from '@/data';
import { JOURNAL_ENTRY_STATUS_LABELS, JOURNAL_ENTRY_TYPE_LABELS, type JournalEntryListQuery } from '@/domain';
import { accountingApi } from '@/features/accounting/accounting-api';
import { EntryBadge } from '@/features/accounting/entry-head';
import { useCanOpen } from '@/shell/screens/can-open';
import {
  Button,
  ButtonRow,
  date,
  FilterPicker,
  FilterSheet,
  FiltersButton,
  Highlight,
  joinTexts,
  money,
  PagedList,
  PERIOD_PRESETS,
  PeriodChips,
  RecordCard,
  usePeriod,
} from '@/ui';

const ORIGIN_LABELS = { MANUAL: 'Elle girilen', INTEGRATION: 'Ön muhasebeden' };

type Filters = Pick<JournalEntryListQuery, 'type' | 'status' | 'origin'>;

/**
 * Parameters are free text, so anything but the two known origins is dropped and the list starts
 * unfiltered.
 */
const readOrigin = (text?: string) => (text === 'MANUAL' || text === 'INTEGRATION' ? text : undefined);

export default function JournalEntriesScreen() {
  const router = useRouter();
  const mayOpen = useCanOpen();
  const { origin, period } = useLocalSearchParams<{ origin?: string; period?: string }>();
  // An unknown or absent period in the link falls back to the current month.
  const { range, chips } = usePeriod(
    PERIOD_PRESETS.find((preset) => preset === period) ?? 'this-month',
    'whole',
  );
  // The origin of the link is read only at the first render. Clearing the filters sets an empty
  // object and thus removes that origin too.
  const [filters, setFilters] = useState<Filters>({ origin: readOrigin(origin) });
  const [search, setSearch] = useState('');
  const [isFiltering, setFiltering] = useState(false);
  // Empty search text becomes undefined, so that no search is asked for.
  const entries = usePaginatedQuery(
    accountingApi.entries({ ...range, ...filters, search: search || undefined }),
  );

  // The integration button is nested in the check for new entries, so it needs both routes to be
  // open to the user. In a row, the amount is the debit total, struck through for a cancelled
  // entry, and an entry without a journalNo is titled by its entryNumber alone.
  return (
    <PagedList
      query={entries}
      search={{
        label: 'Ara',
        placeholder: 'Fiş no veya açıklama',
        value: search,
        onSearch: setSearch,
        action: <FiltersButton filters={filters} onPress={() => setFiltering(true)} />,
      }}
      header={<PeriodChips {...chips} />}
      empty={{
        title: 'Bu dönemde fiş yok',
        description: 'Elle fiş girin veya ön muhasebe kayıtlarını Muhasebeleştir ekranından aktarın.',
      }}
      footer={
        mayOpen('/accounting/entries/new') && (
          <ButtonRow>
            {mayOpen('/accounting/integration') && (
              <Button
                label="Muhasebeleştir"
                variant="secondary"
                onPress={() => router.push('/accounting/integration')}
              />
            )}
            <Button label="Yeni fiş" onPress={() => router.push('/accounting/entries/new')} />
          </ButtonRow>
        )
      }
      sheet={
        isFiltering && (
          <FilterSheet
            filters={filters}
            onApply={setFilters}
            onClear={() => setFilters({})}
            onClose={() => setFiltering(false)}
          >
            {(field) => (
              <>
                <FilterPicker label="Fiş türü" labels={JOURNAL_ENTRY_TYPE_LABELS} {...field('type')} />
                <FilterPicker label="Durum" labels={JOURNAL_ENTRY_STATUS_LABELS} {...field('status')} />
                <FilterPicker label="Kaynak" labels={ORIGIN_LABELS} {...field('origin')} />
              </>
            )}
          </FilterSheet>
        )
      }
      testID="journal-entries"
    >
      {({ id, journalNo, entryNumber, totalDebit, entryDate, type, status, sourceType, description }) => (
        <RecordCard
          title={joinTexts(journalNo && `${journalNo}. madde`, entryNumber)}
          amount={<Highlight struck={status === 'CANCELLED'}>{money(totalDebit)}</Highlight>}
          badge={<EntryBadge status={status} />}
          lines={[
            joinTexts(date(entryDate), JOURNAL_ENTRY_TYPE_LABELS[type], sourceType && 'Entegrasyon'),
            description,
          ]}
          onPress={() => router.push(`/accounting/entries/${id}`)}
        />
      )}
    </PagedList>
  );
}
