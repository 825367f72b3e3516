/*
 * Lists leads page by page, with a status chip, a search text and a sheet of further filters, and
 * exports the same selection as CSV. The three kinds of filter are kept apart in state and joined
 * in `asked`, which feeds both the query and `ExportButton`, so the file follows the list. Which
 * leads can be reached depends on the `LeadsApi` passed in; nothing here tells a company from an
 * operator.
 */
import { useState } from 'react';
import { usePaginatedQuery } from '@/data';
import { shareFile } from '@/devices/share';
import { LEAD_STATUS_LABELS, LEAD_TYPE_LABELS, type LeadStatus } from '@/domain';
import {
  Button,
  countFilters,
  DayFilter,
  dateTime,
  FilterChips,
  FilterSheet,
  FiltersButton,
  joinTexts,
  PagedList,
  PickerField,
  RecordCard,
  useAction,
  useToday,
} from '@/ui';
import { LeadStatusBadge } from './lead-status-badge';
import type { Lead, LeadFilters, LeadsApi } from './leads-api';

type LeadListProps = { leads: LeadsApi; onOpen: (id: string) => void };

/** The leads of a company, or for operators those of everybody. */
export function LeadList({ leads, onOpen }: LeadListProps) {
  const [status, setStatus] = useState<LeadStatus | null>(null);
  // Belongs to the sheet alone: applying or clearing there leaves status and search as they are,
  // and the filters button is given only these.
  const [filters, setFilters] = useState<Omit<LeadFilters, 'status' | 'search'>>({});
  const [search, setSearch] = useState('');
  const [isFiltering, setFiltering] = useState(false);
  // An unchosen status (null) and an empty search become undefined, meaning no filter.
  const asked = { ...filters, status: status ?? undefined, search: search || undefined };

  return (
    <PagedList
      query={usePaginatedQuery(leads.list(asked))}
      search={{
        label: 'Ara',
        placeholder: 'Ad, firma veya e-posta',
        value: search,
        onSearch: setSearch,
        action: <FiltersButton filters={filters} onPress={() => setFiltering(true)} />,
      }}
      header={<FilterChips label="Durum" labels={LEAD_STATUS_LABELS} value={status} onChange={setStatus} />}
      filtered={countFilters(asked) > 0}
      empty={{ title: 'Demo talebi yok' }}
      footer={<ExportButton leads={leads} filters={asked} />}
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
                <PickerField
                  label="Tür"
                  placeholder="Tümü"
                  allowClear
                  labels={LEAD_TYPE_LABELS}
                  {...field('type')}
                />
                <DayFilter label="Başlangıç" {...field('dateFrom')} />
                <DayFilter label="Bitiş" {...field('dateTo')} />
              </>
            )}
          </FilterSheet>
        )
      }
      testID="leads"
    >
      {(lead) => <LeadCard lead={lead} onPress={() => onOpen(lead.id)} />}
    </PagedList>
  );
}

type LeadCardProps = { lead: Lead; onPress: () => void };

const LeadCard = ({ lead, onPress }: LeadCardProps) => (
  <RecordCard
    title={joinTexts(lead.fullName, lead.companyName)}
    badge={<LeadStatusBadge status={lead.status} />}
    lines={[joinTexts(LEAD_TYPE_LABELS[lead.type], dateTime(lead.createdAt)), lead.email]}
    onPress={onPress}
  />
);

type ExportButtonProps = { leads: LeadsApi; filters: LeadFilters };

/** Hands what the list shows to other apps, as a table for Excel. */
function ExportButton({ leads, filters }: ExportButtonProps) {
  const { run, busy } = useAction();
  // The day in the file name is the UTC one, which around midnight can differ from the local day.
  const today = useToday('utc');
  const share = async () => {
    // The export is awaited before anything is shared, so a failed one ends in the fallback text
    // and opens no share sheet.
    await shareFile(`demo-talepleri-${today}.csv`, await leads.exportCsv(filters));
  };
  return (
    <Button
      label="CSV paylaş"
      variant="secondary"
      loading={busy !== null}
      onPress={() => run('csv', share, { fallback: 'Dışa aktarma başarısız oldu.' })}
    />
  );
}
