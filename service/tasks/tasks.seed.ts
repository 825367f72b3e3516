/*
 * Turns a list of jobs into history events: one for the creation of a task, one for each remark
 * and, where the job has a status, one for that. Days are counted back from today, and an event is
 * applied as if it were its own day. Remarks and status find their task by its title, so the
 * creation must have run before them and no two jobs may share a title.
 */
import { createTaskRequestSchema, type TaskPriority, type TaskStatus } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { findByName, type HistoryEvent, type Staff } from '../history';
import type { CompanyRecords } from '../records';
import { now, withAuthor } from '../store';
import { newTask } from './tasks';

type Remark = readonly [daysAgo: number, by: keyof Staff, body: string];

type Job = {
  title: string;
  description?: string;
  daysAgo: number;
  by: keyof Staff;
  for?: keyof Staff;
  priority?: TaskPriority;
  account?: string;
  /** How many days from today it is due; below 0 for days gone by. */
  dueIn?: number;
  /** Where it stands now, and since when. */
  status?: readonly [daysAgo: number, status: TaskStatus];
  /**
   * No remark may be older than its task: with a `daysAgo` above that of the job, there would be
   * no task to find yet.
   */
  remarks?: readonly Remark[];
};

const jobs: Job[] = [
  {
    title: 'Yıl sonu sayımı için raf etiketlerini yenile',
    daysAgo: 290,
    by: 'manager',
    for: 'storekeeper',
    dueIn: -270,
    status: [272, 'DONE'],
    remarks: [[274, 'storekeeper', 'A ve B koridoru bitti.']],
  },
  {
    title: 'Fuar standı için mobilya seç',
    daysAgo: 120,
    by: 'owner',
    for: 'salesperson',
    dueIn: -95,
    status: [101, 'CANCELLED'],
    remarks: [[101, 'owner', 'Bu yıl fuara katılmıyoruz.']],
  },
  {
    title: 'Gökkuşağı İnşaat ile geciken ödemeyi görüş',
    description: 'Ayın 20’si için söz verdiler. Ödeme gelmezse yeni sevkiyatı beklet.',
    daysAgo: 12,
    by: 'owner',
    for: 'accountant',
    priority: 'HIGH',
    account: 'Gökkuşağı İnşaat',
    dueIn: -4,
    status: [8, 'IN_PROGRESS'],
    remarks: [
      [8, 'accountant', 'Muhasebe müdürüyle konuştum, dekontu yarın gönderecek.'],
      [5, 'owner', 'Dekont geldi mi?'],
    ],
  },
  {
    title: 'Banka kredi yenileme evrakını imzala',
    daysAgo: 9,
    by: 'accountant',
    for: 'accountant',
    dueIn: -1,
  },
  {
    title: 'Kira artışı için mal sahibini ara',
    daysAgo: 8,
    by: 'manager',
    for: 'owner',
    dueIn: -2,
    priority: 'URGENT',
  },
  {
    title: 'Palmiye Sahil Oteli teklifindeki nakliye tutarını onayla',
    daysAgo: 6,
    by: 'salesperson',
    account: 'Palmiye Sahil Oteli',
    dueIn: 0,
    priority: 'HIGH',
    remarks: [[3, 'salesperson', 'Müşteri bugün yanıt bekliyor.']],
  },
  {
    title: 'Kaplama makinesinin bakımını planla',
    daysAgo: 6,
    by: 'owner',
    for: 'owner',
    dueIn: 0,
  },
  {
    title: 'Depodaki kırık ceviz sandalyeleri ayır, fotoğraflarını çek ve tedarikçiye iade için listele',
    daysAgo: 5,
    by: 'manager',
    for: 'storekeeper',
    dueIn: 1,
    status: [2, 'IN_PROGRESS'],
  },
  {
    title: 'Güneş Koleji için numune dolabı hazırla',
    daysAgo: 4,
    by: 'salesperson',
    for: 'storekeeper',
    account: 'Güneş Koleji',
    dueIn: 6,
  },
  { title: 'Yeni katalog fotoğraflarını seç', daysAgo: 3, by: 'owner', for: 'owner', priority: 'LOW' },
  {
    title: 'Teslimat aracının muayenesi',
    daysAgo: 15,
    by: 'manager',
    for: 'owner',
    dueIn: -3,
    status: [3, 'DONE'],
  },
];

/**
 * `for` is a reserved word and needs another name here. The events don't come in order of time, as
 * the status is put last: the job about Gökkuşağı İnşaat yields the days 12, 8, 5 and 8.
 */
function eventsOf({ for: assignee, account, dueIn, status, remarks = [], ...job }: Job): HistoryEvent[] {
  const { title, description, priority, daysAgo, by } = job;
  // Runs when an event is applied, not when the list is built, because the id is random and known
  // only after `create`.
  const find = ({ tasks }: CompanyRecords) => {
    const [task] = tasks.with('title', title);
    if (!task) throw new Error(`There is no task "${title}" yet.`);
    return task.id;
  };
  const created: HistoryEvent = {
    daysAgo,
    // `now()` stands at the day of creation here, so the due date is counted from there: a task
    // made 12 days ago with a `dueIn` of -4 is due 12 - 4 = 8 days after its creation, which is 4
    // days ago. A `dueIn` of 0 means today, hence the comparison with `undefined`.
    apply(records, staff) {
      const request = createTaskRequestSchema.parse({
        title,
        description,
        priority,
        assigneeId: assignee && staff[assignee].id,
        currentAccountId: account && findByName(records.currentAccounts, account).id,
        dueDate: dueIn === undefined ? null : addDays(turkishDay(now()), daysAgo + dueIn),
      });
      // `create` reads the author while it runs, so the call has to happen inside `withAuthor`.
      withAuthor(staff[by].id, () => records.tasks.create(newTask(records, request)));
    },
  };
  const commented = remarks.map(
    ([when, author, body]): HistoryEvent => ({
      daysAgo: when,
      apply: (records, staff) =>
        withAuthor(staff[author].id, () => records.taskComments.create({ taskId: find(records), body })),
    }),
  );
  // Goes straight to the final status, with no steps between. `update` keeps the creator of the
  // record, so no author is set.
  const moved: HistoryEvent[] = status
    ? [{ daysAgo: status[0], apply: (records) => records.tasks.update(find(records), { status: status[1] }) }]
    : [];
  return [created, ...commented, ...moved];
}

export const taskHistory = jobs.flatMap(eventsOf);
