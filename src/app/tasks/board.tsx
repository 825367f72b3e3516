/*
 * Shows the tasks as a board with one column for each status, and moves a task to the neighbouring
 * column with arrow buttons. The chosen scope decides what the board query loads; its items are
 * then split by status here. The move function of useBoard is passed down through the columns to
 * the cards, which work out the target status themselves. The order of TASK_STATUSES therefore
 * sets both the order of the columns and what the arrows do.
 */
import { useRouter } from 'expo-router';
import { ScrollView, StyleSheet, View } from '@/design-system';
import { TASK_PRIORITY_LABELS, TASK_STATUS_LABELS, TASK_STATUSES, type TaskStatus } from '@/domain';
import { dueText } from '@/features/tasks/due-text';
import { LeftOutTasks } from '@/features/tasks/left-out-tasks';
import type { TaskRow } from '@/features/tasks/tasks-api';
import { useBoard } from '@/features/tasks/use-board';
import { useTeamScope } from '@/features/tasks/use-team-scope';
import {
  Button,
  joinTexts,
  Muted,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
  SectionTitle,
  s,
} from '@/ui';

const SCOPE_LABELS = { all: 'Ekip', mine: 'Bana atanan' };

export default function TaskBoardScreen() {
  const router = useRouter();
  const { scope, chips } = useTeamScope(SCOPE_LABELS);
  // Query and move come from one hook call for the chosen scope, so a move belongs to the same
  // board that is on show.
  const { query, move } = useBoard(scope);
  return (
    <Screen
      {...pullToRefresh(query)}
      footer={<Button label="Yeni görev" onPress={() => router.push('/tasks/new')} />}
    >
      {chips}
      <QueryView query={query}>
        {({ items, leftOut }) => (
          <>
            <LeftOutTasks count={leftOut} />
            <ScrollView
              horizontal
              showsHorizontalScrollIndicator={false}
              style={styles.board}
              contentContainerStyle={styles.columns}
            >
              {TASK_STATUSES.map((status) => (
                <Column
                  key={status}
                  status={status}
                  tasks={items.filter((task) => task.status === status)}
                  onMove={move}
                />
              ))}
            </ScrollView>
          </>
        )}
      </QueryView>
    </Screen>
  );
}

type OnMove = (id: string, to: TaskStatus) => void;

type ColumnProps = { status: TaskStatus; tasks: readonly TaskRow[]; onMove: OnMove };

/**
 * The figure in the title counts the tasks in this column; those reported as left out are not in
 * it. An empty column keeps its place and says that it has no tasks.
 */
const Column = ({ status, tasks, onMove }: ColumnProps) => (
  <View role="group" aria-label={TASK_STATUS_LABELS[status]} style={styles.column}>
    <SectionTitle>{`${TASK_STATUS_LABELS[status]} (${tasks.length})`}</SectionTitle>
    {tasks.length === 0 && <Muted>Görev yok.</Muted>}
    {tasks.map((task) => (
      <TaskCard key={task.id} task={task} onMove={onMove} />
    ))}
  </View>
);

function TaskCard({ task, onMove }: { task: TaskRow; onMove: OnMove }) {
  const router = useRouter();
  const { id, title, status, priority, assignee, commentCount } = task;
  // Never -1 here, because a column holds just the tasks whose status is one of TASK_STATUSES.
  const place = TASK_STATUSES.indexOf(status);
  // Builds one arrow button. In the first column place - 1 is -1 and in the last place + 1 is past
  // the end; both read undefined from the array, which disables the button.
  const moveTo = (label: string, name: string, to: TaskStatus | undefined) => ({
    label,
    'aria-label': `${title}: ${name} duruma taşı`,
    disabled: to === undefined,
    // The check also narrows the type, as onMove takes no undefined status.
    onPress: () => to && onMove(id, to),
  });
  // Priority, due text, assignee and comments share one line. A comment count of 0 becomes false
  // rather than a bare 0, so it can be left out.
  return (
    <RecordCard
      title={title}
      lines={[
        joinTexts(
          TASK_PRIORITY_LABELS[priority],
          dueText(task)?.text,
          assignee?.name ?? 'Atanmamış',
          commentCount > 0 && `💬 ${commentCount}`,
        ),
      ]}
      onPress={() => router.push(`/tasks/${id}`)}
      actions={[
        moveTo('‹', 'önceki', TASK_STATUSES[place - 1]),
        moveTo('›', 'sonraki', TASK_STATUSES[place + 1]),
      ]}
    />
  );
}

/**
 * The negative margin lets the columns scroll to the screen's edges, and the equal padding inside
 * puts the first one back in line with the rest of the page. Change both together.
 */
const styles = StyleSheet.create({
  board: { flexGrow: 0, marginHorizontal: -s.lg },
  columns: { gap: s.md, paddingBottom: s.xs, paddingHorizontal: s.lg },
  // On a phone, the next column looks in.
  column: { gap: s.sm, width: 296 },
});
