/*
 * Shows the user's leave balance above a list of leaves, and gives those who may approve a second
 * tab with pending requests. The balance and the list are separate queries, refreshed together.
 */
import { useState } from 'react';
import { Permission, usePaginatedQuery, usePermissions, useQuery } from '@/data';
import { LeaveCard } from '@/features/hr/leave-card';
import { LeaveRequestButton } from '@/features/hr/leave-request-button';
import { type LeaveTab, leaves, type OwnLeaveBalance } from '@/features/hr/leaves-api';
import { joinTexts, Notice, PagedList, ScrollTabs, StatTile, StatTiles } from '@/ui';

const TABS = [
  { key: 'mine', label: 'Benim izinlerim' },
  { key: 'pending', label: 'Onay bekleyenler' },
] as const;

export default function LeavesScreen() {
  const mayDecide = usePermissions().can(Permission.HR_LEAVE_APPROVE);
  const [chosen, choose] = useState<LeaveTab>('mine');
  // Derived on each render instead of trusting the state, so a user without the approval
  // permission queries 'mine' even if 'pending' was chosen before.
  const tab = mayDecide ? chosen : 'mine';
  const balance = useQuery(leaves.balance());
  const list = usePaginatedQuery(leaves.list(tab));
  // Takes the place of the list's own refresh in the query given to PagedList, or the balance
  // would stay old when the list is reloaded.
  const refresh = () => {
    balance.refresh();
    list.refresh();
  };
  return (
    <PagedList
      query={{ ...list, refresh }}
      head={mayDecide && <ScrollTabs tabs={TABS} active={tab} onChange={choose} />}
      header={(balance.data !== undefined || balance.loading) && <Balance balance={balance.data} />}
      empty={{ title: tab === 'mine' ? 'İzin kaydı yok' : 'Onay bekleyen izin yok' }}
      footer={<LeaveRequestButton />}
    >
      {(leave) => <LeaveCard leave={leave} tab={tab} />}
    </PagedList>
  );
}

const BLANK = '\u00a0';

/** Has its room before the figures have come. */
function Balance({ balance }: { balance: OwnLeaveBalance | null | undefined }) {
  // Undefined means not yet read, while null is an answer: the account has no employee record. If
  // reading fails without data, the caller leaves the header out, so this placeholder doesn't stay
  // for good.
  if (balance === undefined) {
    return (
      <StatTiles>
        <StatTile label={BLANK} value={BLANK} hint={BLANK} />
      </StatTiles>
    );
  }
  if (balance === null) {
    return <Notice>Hesabınız bir çalışan kaydına bağlı değil; izin talebi için İK birimine başvurun.</Notice>;
  }
  const { remaining, entitlement, used, pending } = balance;
  return (
    <StatTiles>
      <StatTile
        label="Kalan yıllık izin"
        value={`${remaining} gün`}
        hint={joinTexts(`Hak ${entitlement}`, `kullanılan ${used}`, pending > 0 && `bekleyen ${pending}`)}
      />
    </StatTiles>
  );
}
