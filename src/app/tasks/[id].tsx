/*
 * Shows one task with its facts and comments, offers the status changes that fit its present
 * status, and takes a new comment. RecordRoute reads the task and hands it to the page. The page
 * turns the table of moves into buttons: finishing becomes the main next step, the others become
 * actions. Moves share one action state, so one at a time can run, while the comment form keeps
 * its own state.
 */
import Check from 'lucide-react-native/icons/check';
import Pause from 'lucide-react-native/icons/pause';
import Play from 'lucide-react-native/icons/play';
import RotateCcw from 'lucide-react-native/icons/rotate-ccw';
import { useAuth } from '@/data';
import { Text, View } from '@/design-system';
import {
  createTaskCommentRequestSchema,
  openTable,
  TASK_PRIORITY_LABELS,
  TASK_STATUS_LABELS,
  type TaskStatus,
} from '@/domain';
import { DueBadge } from '@/features/tasks/due-badge';
import { type TaskRecord, tasksApi } from '@/features/tasks/tasks-api';
import {
  type Action,
  date,
  dateTime,
  EnumBadge,
  FormPanel,
  joinTexts,
  KeyValues,
  kitStyles,
  Muted,
  Panel,
  RecordRoute,
  RecordScreen,
  SectionTitle,
  TextField,
  useAction,
  useForm,
} from '@/ui';

/**
 * A button's label and icon, with the status that pressing it leads to.
 */
type Move = Pick<Action, 'label' | 'icon'> & { to: TaskStatus };

/**
 * Shared by two rows of the table, and the page picks it out by its label; another move with the
 * same label would be taken for it.
 */
const finish: Move = { label: 'Tamamla', icon: Check, to: 'DONE' };
const reopen: Move = { label: 'Yeniden aç', icon: RotateCcw, to: 'TODO' };
const MOVES = openTable<TaskStatus, readonly Move[]>(() => [], {
  TODO: [{ label: 'Başla', icon: Play, to: 'IN_PROGRESS' }, finish],
  IN_PROGRESS: [finish, { label: 'Beklemeye al', icon: Pause, to: 'TODO' }],
  DONE: [reopen],
  CANCELLED: [reopen],
});

export default function TaskScreen() {
  return <RecordRoute read={tasksApi.detail}>{(task) => <TaskPage task={task} />}</RecordRoute>;
}

type TaskPageProps = { task: TaskRecord };

function TaskPage({ task }: TaskPageProps) {
  const { id, title, status, priority, assignee, createdBy, dueDate, currentAccount, comments } = task;
  const { user } = useAuth();
  const { run, busy } = useAction();
  // Whoever may edit the task may move it, and so may its assignee. The check that there is an
  // assignee matters: without it, an unassigned task and a missing user would compare undefined
  // with undefined and match.
  const mayMove = task.canEdit || (assignee && assignee.id === user?.id);
  // The target status names the running action, so the pressed button shows as busy while all of
  // them are disabled. This works because no status offers two moves to the same target.
  const moves = (mayMove ? MOVES[status] : []).map(({ to, ...move }) => ({
    ...move,
    busy: busy === to,
    disabled: busy !== null,
    onPress: () => run(to, () => tasksApi.move(id, to)),
  }));
  const isFinish = ({ label }: Action) => label === finish.label;
  return (
    <RecordScreen
      title={title}
      badge={
        <View style={kitStyles.wrapRow}>
          <DueBadge task={task} />
          <EnumBadge
            value={priority}
            labels={TASK_PRIORITY_LABELS}
            tones={{ URGENT: 'error', HIGH: 'warning' }}
          />
          <EnumBadge
            value={status}
            labels={TASK_STATUS_LABELS}
            tones={{ DONE: 'success', IN_PROGRESS: 'info' }}
          />
        </View>
      }
      next={moves.find(isFinish)}
      actions={moves.filter((move) => !isFinish(move))}
    >
      <Panel>
        <KeyValues
          values={{
            Atanan: assignee?.name ?? 'Atanmamış',
            Açan: createdBy.name,
            Vade: dueDate && date(dueDate),
            Cari: currentAccount?.name,
          }}
        />
        {task.description && <Text style={kitStyles.body}>{task.description}</Text>}
      </Panel>
      <SectionTitle>{`Yorumlar (${comments.length})`}</SectionTitle>
      {comments.map(({ id: commentId, author, createdAt, body }) => (
        <Panel key={commentId}>
          <Muted>{joinTexts(author.name, dateTime(createdAt))}</Muted>
          <Text style={kitStyles.body}>{body}</Text>
        </Panel>
      ))}
      <CommentForm taskId={id} />
    </RecordScreen>
  );
}

/**
 * Clears after saving, so that the same comment is not left ready to be sent twice. A text of
 * spaces alone cannot be sent.
 */
function CommentForm({ taskId }: { taskId: string }) {
  const form = useForm({
    initialValues: { body: '' },
    schema: createTaskCommentRequestSchema,
    submit: (comment) => tasksApi.comment(taskId, comment),
    clearOnSave: true,
    fallback: 'İşlem yapılamadı.',
  });
  return (
    <FormPanel title="Yorum ekle" form={form} saveLabel="Gönder" canSave={form.values.body.trim() !== ''}>
      <TextField label="Yorum" multiline maxLength={2000} {...form.field('body')} />
    </FormPanel>
  );
}
