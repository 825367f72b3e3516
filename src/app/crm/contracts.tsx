/*
 * Lists contracts by status and points out the active ones whose end is near. The filter is
 * applied by the query, while the warning is worked out on each card from the contract's own
 * figures.
 */
import { useState } from 'react';
import { useQuery } from '@/data';
import { CONTRACT_STATUS_LABELS } from '@/domain';
import { type ContractRow, engagementApi } from '@/features/crm/engagement-api';
import { date, FilterChips, joinTexts, money, QueryList, RecordCard, StatusBadge } from '@/ui';

const FILTERS = { ACTIVE: 'Yürürlükte', ENDING: 'Bitişi yaklaşan', EXPIRED: 'Süresi dolan' };

export default function ContractsScreen() {
  // Starts with the contracts in force. Null stands for no filter and goes into the query as
  // 'ALL'.
  const [status, setStatus] = useState<keyof typeof FILTERS | null>('ACTIVE');
  return (
    <QueryList
      query={useQuery(engagementApi.contracts(status ?? 'ALL'))}
      header={<FilterChips label="Durum" labels={FILTERS} value={status} onChange={setStatus} allLast />}
      empty={{ title: 'Sözleşme yok' }}
      testID="contracts"
    >
      {(contract) => <ContractCard contract={contract} />}
    </QueryList>
  );
}

function ContractCard({ contract }: { contract: ContractRow }) {
  const { number, title, currentAccount, startDate, endDate, amount, currency } = contract;
  return (
    <RecordCard
      title={`${number} · ${title}`}
      amount={amount && money(amount, currency)}
      badge={<ContractBadge contract={contract} />}
      lines={[
        currentAccount?.name ?? 'Cari yok',
        `${date(startDate)} – ${endDate ? date(endDate) : 'süresiz'}`,
      ]}
    />
  );
}

const TONES = { DRAFT: 'neutral', ACTIVE: 'success', EXPIRED: 'error', TERMINATED: 'neutral' } as const;

/** Warns once the days have begun in which the contract can be renewed. */
function ContractBadge({ contract }: { contract: ContractRow }) {
  const { status, daysLeft, renewalNoticeDays } = contract;
  // With a notice of 30 days, an active contract with 30 days left gets the warning tone and "30
  // gün" in its label, one with 31 doesn't. A contract without daysLeft never warns, and a last
  // day of 0 still does.
  const isEnding = status === 'ACTIVE' && daysLeft !== undefined && daysLeft <= renewalNoticeDays;
  return (
    <StatusBadge
      label={joinTexts(CONTRACT_STATUS_LABELS[status], isEnding && `${daysLeft} gün`)}
      tone={isEnding ? 'warning' : TONES[status]}
    />
  );
}
