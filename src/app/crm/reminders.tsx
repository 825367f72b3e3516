/*
 * Lists reminders by status, lets the user postpone, finish or reopen them, and adds new ones in a
 * sheet. The sheet stays mounted while it is closed, which is how its state lasts from one opening
 * to the next. Its texts belong to the form, whereas time and repeat are states beside it and join
 * them only when the request is built.
 */
import { useState } from 'react';
import { useQuery } from '@/data';
import { View } from '@/design-system';
import { REMINDER_REPEAT_LABELS, type ReminderRepeat, upsertReminderRequestSchema } from '@/domain';
import { engagementApi, type Reminder } from '@/features/crm/engagement-api';
import { memoize } from '@/lib';
import {
  BottomSheet,
  Button,
  Chip,
  ChoiceChips,
  ChoiceField,
  ConnectionNotice,
  dateTime,
  FormBody,
  joinTexts,
  kitStyles,
  Muted,
  QueryList,
  RecordCard,
  StatusBadge,
  TextField,
  useAction,
  useForm,
} from '@/ui';

const STATUS_LABELS = { upcoming: 'Yaklaşan', overdue: 'Zamanı geçen', done: 'Tamamlanan' };

export default function RemindersScreen() {
  const [status, setStatus] = useState<keyof typeof STATUS_LABELS>('upcoming');
  const [isAdding, setAdding] = useState(false);
  return (
    <>
      <QueryList
        query={useQuery(engagementApi.reminders(status))}
        header={<ChoiceChips label="Durum" labels={STATUS_LABELS} value={status} onChange={setStatus} />}
        empty={{
          title: 'Hatırlatıcı yok',
          description: 'Arama, ödeme veya toplantı için hatırlatıcı kurun.',
        }}
        footer={<Button label="Hatırlatıcı ekle" onPress={() => setAdding(true)} />}
      >
        {(reminder) => <ReminderCard reminder={reminder} />}
      </QueryList>
      <ReminderSheet visible={isAdding} onClose={() => setAdding(false)} />
    </>
  );
}

function ReminderCard({ reminder }: { reminder: Reminder }) {
  const { id, title, note, remindAt, repeat, overdue, doneAt, currentAccount } = reminder;
  const isDone = Boolean(doneAt);
  const { busy, run } = useAction();
  /** The reminder as it was acted on: until it has been read again, another press would end a further turn. */
  const [changed, setChanged] = useState<Reminder>();

  // The reminder is marked as changed only after the write has succeeded, so a failed one leaves
  // the buttons usable. The mark is set within the action, before busy is released, which leaves
  // no moment for a second press. It is compared by identity, so another reminder object frees the
  // buttons.
  const change = (write: () => Promise<unknown>) =>
    run('change', () => write().then(() => setChanged(reminder)), {
      pending: null,
    });
  const disabled = busy !== null || changed === reminder;
  return (
    <RecordCard
      title={title}
      badge={overdue && !isDone && <StatusBadge label="Zamanı geçti" tone="error" />}
      lines={[
        joinTexts(
          dateTime(remindAt),
          repeat !== 'NONE' && REMINDER_REPEAT_LABELS[repeat],
          currentAccount?.name,
        ),
        note,
      ]}
      actions={[
        !isDone && {
          label: '1 saat ertele',
          disabled,
          onPress: () => change(() => engagementApi.snooze(id, 60)),
        },
        {
          label: isDone ? 'Geri al' : 'Tamamlandı',
          disabled,
          // One button serves both ways by sending the opposite of the present state.
          onPress: () => change(() => engagementApi.setDone(id, !isDone)),
        },
      ]}
    />
  );
}

const HOUR = 3_600_000;
const hoursFromNow = (hours: number) => new Date(Date.now() + hours * HOUR);

/**
 * Sets the hour, in local time, on the very date it is given and returns it, so callers must pass
 * one that nobody else holds.
 */
function atHour(day: Date, hour: number): Date {
  day.setHours(hour, 0, 0, 0);
  return day;
}

/**
 * These are functions so that the time is counted from the press and not from when the module was
 * loaded. On a Monday at 22:40, "Yarın 09:00" first goes 24 hours ahead to Tuesday 22:40 and then
 * sets that day to 09:00.
 */
const QUICK_TIMES = {
  '1 saat sonra': () => hoursFromNow(1),
  'Bu akşam 18:00': () => atHour(new Date(), 18),
  'Yarın 09:00': () => atHour(hoursFromNow(24), 9),
  'Gelecek hafta': () => atHour(hoursFromNow(7 * 24), 9),
};

/**
 * The formatter is built at its first use and then kept, as creating one is costly.
 */
const timeFormat = memoize(
  () =>
    new Intl.DateTimeFormat('tr-TR', { day: '2-digit', month: 'long', hour: '2-digit', minute: '2-digit' }),
);

const initialValues = { title: '', note: '' };

type ReminderSheetProps = { visible: boolean; onClose: () => void };

/** Sets up a reminder. What was typed waits for the next opening; time and repeat serve the next reminder as well. */
function ReminderSheet({ visible, onClose }: ReminderSheetProps) {
  const [remindAt, setRemindAt] = useState(() => hoursFromNow(1));
  const [repeat, setRepeat] = useState<ReminderRepeat>('NONE');
  const [wasVisible, setVisible] = useState(visible);
  // Runs during rendering, so the sheet doesn't first show an outdated time. Storing the new
  // visibility at once keeps it from looping. If 14:00 was left from last time and the sheet opens
  // at 15:20, the time becomes 16:20; one that still lies ahead is kept.
  if (visible !== wasVisible) {
    setVisible(visible);
    if (visible && remindAt.getTime() <= Date.now()) setRemindAt(hoursFromNow(1));
  }

  const form = useForm({
    initialValues,
    schema: upsertReminderRequestSchema,
    toRequest: (texts) => ({ ...texts, remindAt: remindAt.toISOString(), repeat }),
    submit: engagementApi.createReminder,
    clearOnSave: true,
    fallback: 'Hatırlatıcı kaydedilemedi.',
  });
  const save = async () => {
    // The sheet closes only on a successful save. After a failure it stays open with the texts and
    // the error.
    if (await form.save()) onClose();
  };
  // The quick times never look selected, because a press only sets a moment; the line above them
  // shows which one is in force.
  return (
    <BottomSheet
      visible={visible}
      title="Yeni hatırlatıcı"
      onClose={onClose}
      error={form.error}
      footer={
        <Button label="Kaydet" loading={form.busy} disabled={!form.values.title.trim()} onPress={save} />
      }
    >
      <ConnectionNotice form={form} />
      <FormBody form={form}>
        <TextField label="Ne hatırlatılsın?" maxLength={200} {...form.field('title')} />
        <Muted>{`Ne zaman: ${timeFormat().format(remindAt)}`}</Muted>
        <View role="group" aria-label="Ne zaman" style={kitStyles.wrapRow}>
          {Object.entries(QUICK_TIMES).map(([label, timeOf]) => (
            <Chip key={label} label={label} selected={false} onPress={() => setRemindAt(timeOf())} />
          ))}
        </View>
        <ChoiceField label="Tekrar" labels={REMINDER_REPEAT_LABELS} value={repeat} onChange={setRepeat} />
        <TextField label="Not" multiline maxLength={2000} {...form.field('note')} />
      </FormBody>
    </BottomSheet>
  );
}
