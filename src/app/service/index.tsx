/*
 * Shows the service tickets as a paged list under summary tiles and status chips. The chosen
 * status and the search text are local state that shapes the list query, while the tiles come from
 * a query of their own that neither touches. A press on a card opens that ticket's page, and the
 * button for a new ticket shows only if useWayTo gives a way there.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { usePaginatedQuery, useQuery } from '@/data';
import { SERVICE_STATUS_LABELS } from '@/domain';
import { type ServiceSummary, type ServiceTicketRow, serviceApi } from '@/features/service/service-api';
import { SERVICE_STATUS_TONES } from '@/features/service/status';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  date,
  EnumBadge,
  FilterChips,
  Highlight,
  joinTexts,
  Muted,
  PagedList,
  RecordCard,
  StatTile,
  StatTiles,
} from '@/ui';

/**
 * The keys go into the list query as they stand; the texts are for the chips alone, since the
 * cards' badges take theirs from SERVICE_STATUS_LABELS.
 */
const STATUSES = {
  OPEN: 'Açık',
  READY: 'Teslime hazır',
  WAITING_PARTS: 'Parça bekleyen',
  DELIVERED: 'Teslim edildi',
};

export default function ServiceTicketsScreen() {
  const router = useRouter();
  const addNew = useWayTo()('/service/new');
  // Begins with open tickets; null stands for no status filter.
  const [status, setStatus] = useState<keyof typeof STATUSES | null>('OPEN');
  const [search, setSearch] = useState('');
  const summary = useQuery(serviceApi.summary());
  // Null and the empty string both become undefined, so an unused filter carries no value into the
  // query.
  const tickets = usePaginatedQuery(
    serviceApi.list({ status: status ?? undefined, search: search || undefined }),
  );
  // Replaces the list's own refresh below, or the tiles would keep their old figures beside new
  // rows.
  const refresh = () => {
    summary.refresh();
    tickets.refresh();
  };

  return (
    <PagedList
      query={{ ...tickets, refresh }}
      search={{
        label: 'Ara',
        placeholder: 'Fiş no, müşteri, cihaz, seri no',
        value: search,
        onSearch: setSearch,
      }}
      header={
        <>
          {(summary.data || !summary.error) && <Totals summary={summary.data} />}
          <FilterChips label="Durum" labels={STATUSES} value={status} onChange={setStatus} allLast />
        </>
      }
      empty={{ title: 'Servis kaydı yok' }}
      footer={addNew && <Button label="Yeni servis kaydı" onPress={addNew} />}
      testID="service-tickets"
    >
      {(ticket) => <TicketCard ticket={ticket} onPress={() => router.push(`/service/${ticket.id}`)} />}
    </PagedList>
  );
}

/** Has its room before the figures have come. */
function Totals({ summary }: { summary: ServiceSummary | undefined }) {
  // Without a summary the tiles show '…', while overdue falls back to 0 so that no late hint
  // appears. With overdue 3 the hint reads '3 kayıt gecikti'.
  const { open = '…', overdue = 0, ready = '…', deliveredThisMonth = '…' } = summary ?? {};
  return (
    <StatTiles>
      <StatTile
        label="Açık kayıt"
        value={open}
        hint={overdue === 0 ? undefined : `${overdue} kayıt gecikti`}
      />
      <StatTile label="Teslime hazır" value={ready} hint={`Bu ay teslim ${deliveredThisMonth}`} />
    </StatTiles>
  );
}

type TicketCardProps = { ticket: ServiceTicketRow; onPress: () => void };

function TicketCard({ ticket, onPress }: TicketCardProps) {
  const { ticketNumber, deviceName, customerName, status, overdue, receivedAt } = ticket;
  return (
    <RecordCard
      title={joinTexts(ticketNumber, deviceName)}
      badge={<EnumBadge value={status} labels={SERVICE_STATUS_LABELS} tones={SERVICE_STATUS_TONES} />}
      lines={[
        customerName,
        <Muted key="received">
          <Highlight error={overdue}>{joinTexts(overdue && 'Gecikti', date(receivedAt))}</Highlight>
        </Muted>,
      ]}
      onPress={onPress}
    />
  );
}
