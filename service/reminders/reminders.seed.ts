/*
 * Fills the records with a handful of reminders as one event of the seeded history. The known
 * table gives times in hours from now; apply turns them into moments, looks up the customer by
 * name and creates the reminders for the owner or, where by says so, the salesperson. As the times
 * are relative, the list has overdue, upcoming and done reminders whenever it is run.
 */
import type { ReminderRepeat } from '@/domain';
import { findByName, type HistoryEvent, type Staff } from '../history';
import { now } from '../store';

type Known = {
  by?: keyof Staff;
  title: string;
  note?: string;
  customer?: string;
  /** How many hours from now it is due; below 0 it was. */
  inHours: number;
  repeat?: ReminderRepeat;
  isDone?: boolean;
};

const known: Known[] = [
  {
    title: 'Güneş Koleji hakedişini ara',
    customer: 'Güneş Koleji',
    note: 'Müdür yardımcısı öğleden sonra yerinde oluyor.',
    inHours: -20,
  },
  { title: 'Kasa sayımı', inHours: -3, repeat: 'DAILY' },
  { title: 'Ada Mimarlık numune teslimi', customer: 'Ada Mimarlık Ltd. Şti.', inHours: 5 },
  { title: 'Atölye kirasını öde', inHours: 24 * 9, repeat: 'MONTHLY' },
  {
    title: 'Yangın tüplerinin yıllık bakımı ile depo sigortasının yenilenmesi için teklif topla',
    inHours: 24 * 40,
    repeat: 'YEARLY',
  },
  { title: 'Fuar yerini onayla', inHours: -24 * 12, isDone: true },
  { by: 'salesperson', title: 'Haftalık ziyaret planı', inHours: 24 * 3, repeat: 'WEEKLY' },
  {
    by: 'salesperson',
    title: 'Teklifi sor',
    customer: 'İpek Mobilya Galerisi',
    note: 'Vitrin için ikinci fiyat bekliyorlar.',
    inHours: -48,
  },
];

export const reminderHistory: HistoryEvent = {
  daysAgo: 0,
  apply: ({ reminders, currentAccounts }, staff) => {
    for (const { by = 'owner', title, note, customer, inHours, repeat = 'NONE', isDone } of known) {
      const time = new Date(now().getTime() + inHours * 3_600_000);
      // Cuts the moment down to the full hour: run at 10:40, 5 hours from now becomes 15:00.
      time.setUTCMinutes(0, 0, 0);
      // A finished reminder gets this same moment as doneAt, so it was done just when it was due.
      const remindAt = time.toISOString();
      reminders.create({
        title,
        note: note ?? null,
        remindAt,
        repeat,
        userId: staff[by].id,
        currentAccountId: customer && findByName(currentAccounts, customer).id,
        doneAt: isDone ? remindAt : undefined,
      });
    }
  },
};
