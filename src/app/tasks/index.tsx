/*
 * Lists tasks page by page, filtered by scope and by due period, with three figures from a
 * separate summary above. Scope and period are local state from which the list query is built
 * anew. Pressing a figure sets both, so that the list shows what the figure counts. Pulling to
 * refresh reloads the summary together with the list.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePaginatedQuery, usePermissions, useQuery } from '@/data';
import { View } from '@/design-system';
import { TASK_PRIORITY_LABELS, TASK_STATUS_LABELS, type TaskScope } from '@/domain';
import { DueBadge } from '@/features/tasks/due-badge';
import { type TaskSummary, tasksApi } from '@/features/tasks/tasks-api';
import {
  Button,
  Chip,
  ChipRow,
  joinTexts,
  kitStyles,
  labelOptions,
  PagedList,
  RecordCard,
  ScrollTabs,
  StatTile,
} from '@/ui';

const OWN_SCOPES: { key: TaskScope; label: string }[] = [
  { key: 'mine', label: 'Bana atanan' },
  { key: 'created', label: 'Açtığım' },
];
/**
 * The const assertion keeps the key as the literal 'all'. Widened to a string, it would no longer
 * fit TaskScope.
 */
const ALL_SCOPES = [...OWN_SCOPES, { key: 'all', label: 'Ekip' } as const];

/**
 * The keys are also the values sent as the due filter, except 'open', which is sent as a status.
 */
const DUE_LABELS = { open: 'Açık olanlar', overdue: 'Gecikmiş', today: 'Bugün', week: 'Bu hafta' };
type Due = keyof typeof DUE_LABELS;

export default function TasksScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const [scope, setScope] = useState<TaskScope>('mine');
  const [due, setDue] = useState<Due>('open');
  const summary = useQuery(tasksApi.summary());
  // Either a status or a due period is sent, not both: 'open' gives { scope, status: 'OPEN' }, and
  // 'overdue' gives { scope, due: 'overdue' }.
  const tasks = usePaginatedQuery(
    tasksApi.list({ scope, ...(due === 'open' ? { status: 'OPEN' } : { due }) }),
  );
  /** The figures count what is assigned to the user, whoever's tasks are listed. */
  const showCounted = (chosen: Due) => {
    setScope('mine');
    setDue(chosen);
  };
  // Takes the place of the list's own refresh in the query handed to PagedList; otherwise the
  // figures would stay as they were beside a fresh list.
  const refresh = () => {
    summary.refresh();
    tasks.refresh();
  };

  // The team tab needs the right to view all tasks. The figures are left out when their query has
  // failed with nothing loaded; with earlier data they stay, error or not. The assignee's name is
  // skipped in the 'mine' scope, where it would be the user's own on every card.
  return (
    <PagedList
      query={{ ...tasks, refresh }}
      head={
        <ScrollTabs
          tabs={can(Permission.TASK_VIEW_ALL) ? ALL_SCOPES : OWN_SCOPES}
          active={scope}
          onChange={setScope}
        />
      }
      header={
        <>
          {(summary.data || !summary.error) && <Totals summary={summary.data} onChoose={showCounted} />}
          <ChipRow label="Vade" role="radiogroup">
            {labelOptions(DUE_LABELS).map(({ value, label }) => (
              <Chip key={value} label={label} selected={value === due} onPress={() => setDue(value)} />
            ))}
          </ChipRow>
        </>
      }
      empty={{ title: 'Görev yok', description: 'Bu süzgeçte görev bulunmuyor.' }}
      footer={<Button label="Yeni görev" onPress={() => router.push('/tasks/new')} />}
      testID="tasks"
    >
      {(task) => (
        <RecordCard
          title={task.title}
          badge={<DueBadge task={task} />}
          lines={[
            joinTexts(
              TASK_STATUS_LABELS[task.status],
              TASK_PRIORITY_LABELS[task.priority],
              scope !== 'mine' && task.assignee?.name,
            ),
          ]}
          onPress={() => router.push(`/tasks/${task.id}`)}
        />
      )}
    </PagedList>
  );
}

type TotalsProps = { summary: TaskSummary | undefined; onChoose: (due: Due) => void };

/** Has its room before the figures have come. */
function Totals({ summary, onChoose }: TotalsProps) {
  // Only undefined turns into a dash, so a real 0 is shown as 0.
  const { open = '—', overdue = '—', dueToday = '—' } = summary ?? {};
  // The type check sorts out the dash. A tile takes its warning colour from 1 upwards, not while
  // loading and not at 0.
  const isSome = (count: number | string) => typeof count === 'number' && count > 0;
  return (
    <View style={kitStyles.row}>
      <Tile label="Açık" value={open} onPress={() => onChoose('open')} />
      <Tile
        label="Gecikmiş"
        value={overdue}
        tone={isSome(overdue) ? 'error' : undefined}
        onPress={() => onChoose('overdue')}
      />
      <Tile
        label="Bugün"
        value={dueToday}
        tone={isSome(dueToday) ? 'warning' : undefined}
        onPress={() => onChoose('today')}
      />
    </View>
  );
}

/** A third of the line: these figures are short. */
const Tile = (props: Parameters<typeof StatTile>[0]) => (
  <View style={[kitStyles.row, kitStyles.flex]}>
    <StatTile {...props} />
  </View>
);
