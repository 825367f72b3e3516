/*
 * Takes in a new task and goes to its page once it is saved. The route can bring a due date, and
 * the task starts out assigned to the user. Whoever may manage tasks can choose another assignee
 * from a loaded list; others see a notice instead of the field.
 */
import { useLocalSearchParams } from 'expo-router';
import { Permission, useAuth, usePermissions, useQuery } from '@/data';
import { createTaskRequestSchema, TASK_PRIORITY_LABELS, type TaskPriority } from '@/domain';
import { tasksApi } from '@/features/tasks/tasks-api';
import { DateField, FormScreen, Notice, PickerField, TextField, useForm } from '@/ui';

export default function NewTaskScreen() {
  const { dueDate = '' } = useLocalSearchParams<{ dueDate?: string }>();
  const userId = useAuth().user?.id ?? '';
  const mayAssign = usePermissions().can(Permission.TASK_MANAGE);
  // Not loaded for users who may not assign, as they get no picker to fill.
  const assignees = useQuery(tasksApi.assignees(), { enabled: mayAssign });
  // The user's own id stays in the form even without the picker, so the task is still sent with an
  // assignee. The choices are undefined until the list has come, and the user's own name is marked
  // with '(ben)'.
  const form = useForm({
    initialValues: {
      title: '',
      description: '',
      priority: 'NORMAL' as TaskPriority,
      assigneeId: userId,
      dueDate,
    },
    choices: {
      assigneeId: mayAssign
        ? assignees.data?.map(({ id, name }) => ({
            value: id,
            label: id === userId ? `${name} (ben)` : name,
          }))
        : undefined,
    },
    schema: createTaskRequestSchema,
    submit: tasksApi.create,
    success: 'Görev oluşturuldu.',
    fallback: 'Görev kaydedilemedi.',
  });
  const { title, description } = form.values;
  // Typed text alone makes the form dirty. A due date brought by the route, or a changed priority,
  // does not count, and neither do spaces.
  return (
    <FormScreen
      form={{ ...form, dirty: Boolean(title.trim() || description.trim()) }}
      saveLabel="Görev oluştur"
      redirectTo={({ id }) => `/tasks/${id}`}
    >
      <TextField label="Başlık" required maxLength={200} {...form.field('title')} />
      <TextField label="Açıklama" multiline maxLength={4000} {...form.field('description')} />
      <PickerField label="Öncelik" labels={TASK_PRIORITY_LABELS} {...form.field('priority')} />
      {mayAssign ? (
        <PickerField label="Atanan" searchable source={assignees} {...form.choice('assigneeId')} />
      ) : (
        <Notice>Görev size atanır. Başkasına atama için yöneticinizden yetki isteyin.</Notice>
      )}
      <DateField label="Vade (YYYY-AA-GG, isteğe bağlı)" {...form.field('dueDate')} />
    </FormScreen>
  );
}
