/*
 * Shows a month of tasks as a grid with counts and lists those due on the chosen day. The shown
 * day is the one piece of state for the dates: the month, the query's range and the list all
 * follow from it. Tasks are loaded for the whole month and picked out by day here, for the grid as
 * for the list. A new task starts with the chosen day as its due date.
 */
import { useRouter } from 'expo-router';
import { useQuery } from '@/data';
import { TASK_STATUS_LABELS } from '@/domain';
import { LeftOutTasks } from '@/features/tasks/left-out-tasks';
import { MonthGrid } from '@/features/tasks/month-grid';
import { type TaskRow, tasksApi } from '@/features/tasks/tasks-api';
import { useTeamScope } from '@/features/tasks/use-team-scope';
import { addDays, addMonths } from '@/lib';
import {
  Button,
  joinTexts,
  longDay,
  longMonth,
  Muted,
  PeriodStepper,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
  SectionTitle,
  useShownDay,
  useToday,
} from '@/ui';

const SCOPE_LABELS = { all: 'Ekip görevleri', mine: 'Benim görevlerim' };

export default function TaskCalendarScreen() {
  const router = useRouter();
  const { scope, chips } = useTeamScope(SCOPE_LABELS);
  const { value: day, onChange: setDay } = useShownDay(useToday());
  // The day is a YYYY-MM-DD text, so its first seven characters are the month: '2024-02-15' gives
  // '2024-02'.
  const month = day.slice(0, 7);
  const dueFrom = `${month}-01`;
  // The last day is found by going to the first of the next month and one day back: '2024-02-01',
  // '2024-03-01', '2024-02-29'. Another day in the same month leaves the range unchanged.
  const query = useQuery(tasksApi.all({ scope, dueFrom, dueTo: addDays(addMonths(dueFrom, 1), -1) }));
  // Compares dates as texts, so both must be written alike. Before the data has come the result is
  // an empty list, and the grid can already be drawn with counts of 0.
  const dueOn = (date: string) => query.data?.items.filter(({ dueDate }) => dueDate === date) ?? [];
  // Stepping to another month chooses its first day, since the day chosen before may not exist
  // there, such as the 31st.
  return (
    <Screen
      {...pullToRefresh(query)}
      footer={
        <Button
          label="Bu güne görev ekle"
          onPress={() => router.push({ pathname: '/tasks/new', params: { dueDate: day } })}
        />
      }
    >
      {chips}
      <PeriodStepper value={month} onChange={(next) => setDay(`${next}-01`)} />
      <MonthGrid
        label={`${longMonth(month)} görev takvimi`}
        month={month}
        day={day}
        onChange={setDay}
        countOf={(date) => dueOn(date).length}
      />
      <SectionTitle>{longDay(day)}</SectionTitle>
      <QueryView query={query}>
        {({ leftOut }) => (
          <>
            <DueTasks tasks={dueOn(day)} />
            <LeftOutTasks count={leftOut} />
          </>
        )}
      </QueryView>
    </Screen>
  );
}

/**
 * Gets the tasks already picked for the day; their order is that of the query.
 */
function DueTasks({ tasks }: { tasks: readonly TaskRow[] }) {
  const router = useRouter();
  if (tasks.length === 0) return <Muted>Bu güne vadeli görev yok.</Muted>;
  return tasks.map(({ id, title, status, assignee }) => (
    <RecordCard
      key={id}
      title={title}
      lines={[joinTexts(TASK_STATUS_LABELS[status], assignee?.name ?? 'Atanmamış')]}
      onPress={() => router.push(`/tasks/${id}`)}
    />
  ));
}
