/*
 * Pages through the logged CRM activities, narrowed by author and by type, and opens a sheet to
 * log another. Both filters are local state that goes straight into the query. The sheet gets no
 * opportunity id here, unlike on the page of a single opportunity.
 */
import { useState } from 'react';
import { Permission, usePaginatedQuery, usePermissions } from '@/data';
import { CRM_ACTIVITY_TYPE_LABELS, type CrmActivityType } from '@/domain';
import { activityTitle } from '@/features/crm/activity';
import { ActivitySheet } from '@/features/crm/activity-sheet';
import { type CrmActivityRow, crmApi } from '@/features/crm/crm-api';
import { useWayTo } from '@/shell/screens/can-open';
import { Button, dateTime, FilterChips, joinTexts, PagedList, RecordCard, ScrollTabs } from '@/ui';

/**
 * Thanks to "as const" the keys stay literal, and the author state takes its type from them. The
 * query only tells 'me' from the rest.
 */
const AUTHORS = [
  { key: 'everyone', label: 'Herkes' },
  { key: 'me', label: 'Ben' },
] as const;

export default function ActivitiesScreen() {
  const { can } = usePermissions();
  const [type, setType] = useState<CrmActivityType | null>(null);
  const [author, setAuthor] = useState<(typeof AUTHORS)[number]['key']>('everyone');
  const [isLogging, setLogging] = useState(false);
  // No chosen type is null in the chips but undefined in the request. The author becomes a flag:
  // 'everyone' gives mine: false.
  const activities = usePaginatedQuery(crmApi.activities({ type: type ?? undefined, mine: author === 'me' }));

  return (
    <PagedList
      query={activities}
      head={<ScrollTabs tabs={AUTHORS} active={author} onChange={setAuthor} />}
      header={<FilterChips label="Tür" labels={CRM_ACTIVITY_TYPE_LABELS} value={type} onChange={setType} />}
      empty={{ title: 'Görüşme kaydı yok' }}
      sheet={isLogging && <ActivitySheet onClose={() => setLogging(false)} />}
      footer={can(Permission.CRM_MANAGE) && <Button label="Görüşme ekle" onPress={() => setLogging(true)} />}
      testID="activities"
    >
      {(activity) => <ActivityRow activity={activity} />}
    </PagedList>
  );
}

/** Leads to what the activity belongs to, if there is anything. */
function ActivityRow({ activity }: { activity: CrmActivityRow }) {
  const wayTo = useWayTo();
  const { type, activityAt, createdBy, notes, opportunity, currentAccount } = activity;
  // An activity that has both leads to the opportunity, in the same order in which its name is
  // picked below.
  const open = opportunity
    ? wayTo(`/crm/${opportunity.id}`)
    : currentAccount
      ? wayTo(`/current-accounts/${currentAccount.id}`)
      : undefined;
  return (
    <RecordCard
      title={activityTitle(activity)}
      lines={[
        joinTexts(dateTime(activityAt), CRM_ACTIVITY_TYPE_LABELS[type]),
        joinTexts(opportunity?.title ?? currentAccount?.name ?? '—', createdBy.name),
        notes,
      ]}
      onPress={open}
    />
  );
}
