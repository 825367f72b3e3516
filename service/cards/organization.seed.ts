/*
 * Fills a company's made-up history with projects, departments and sales representatives. The
 * tables hold what differs from row to row, and the event at the end derives codes, dates and ids
 * from them and parses each request with its schema before storing it. The customers and staff
 * that the tables refer to must exist by the time the event runs. The order of the rows matters,
 * because codes are counted from it and departments look up their parents in it.
 */
import {
  type DepartmentRequest,
  departmentRequestSchema,
  type ProjectRequest,
  projectRequestSchema,
  type SalesRepRequest,
  salesRepRequestSchema,
} from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { companyAge, findByName, type HistoryEvent, type Staff } from '../history';
import { now } from '../store';

/**
 * The customer is given by name and the manager by staff key, as ids don't exist until the event
 * runs.
 */
type Job = Omit<ProjectRequest, 'code' | 'startDate' | 'endDate'> & {
  customer: string;
  manager: keyof Staff;
  /** How many days ago it began and was to end; below 0 for days to come. */
  from: number;
  /**
   * Smaller than from, since both count backwards: from 330 until -45 is a project of 375 days
   * that ends 45 days ahead.
   */
  until: number;
};

/**
 * Codes follow the position, so the first is PRJ-0001; a row put in between shifts the codes after
 * it.
 */
const jobs: Job[] = [
  {
    name: 'Akasya Otel oda yenileme',
    customer: 'Akasya Otelcilik A.Ş.',
    manager: 'manager',
    from: 330,
    until: -45,
    budget: '450000',
    contractAmount: '1250000',
    location: 'Antalya, Lara',
    description: '64 odanın baza, başlık ve dolapları; katlar sırayla boşaltılıyor.',
  },
  {
    name: 'Güneş Koleji derslikleri',
    customer: 'Güneş Koleji',
    manager: 'salesperson',
    from: 120,
    until: 12,
    budget: '160000',
  },
  {
    name: 'Umut Hastanesi poliklinik katı',
    customer: 'Umut Özel Hastanesi',
    manager: 'manager',
    status: 'PLANNED',
    from: -20,
    until: -110,
  },
  {
    name: 'Ilgın Kaplıca lobi',
    customer: 'Ilgın Kaplıca Oteli',
    manager: 'salesperson',
    status: 'COMPLETED',
    from: 260,
    until: 150,
  },
];

/**
 * Leaves out the code, which is the key in the table below, and the parent, which follows from
 * that key.
 */
type Unit = Pick<DepartmentRequest, 'name' | 'monthlyBudget' | 'costCenterCode' | 'isActive'>;

/** By code, each below the one whose code its own begins with. */
const departments: Record<string, Unit> = {
  U: { name: 'Üretim', monthlyBudget: '32000', costCenterCode: 'MM-100' },
  UD: { name: 'Döşeme atölyesi', costCenterCode: 'MM-110' },
  UB: { name: 'Boya ve vernik', costCenterCode: 'MM-120' },
  S: { name: 'Satış', monthlyBudget: '12000' },
  SM: { name: 'Selçuklu mağazası', monthlyBudget: '60000' },
  SI: { name: 'İhracat', isActive: false },
  I: { name: 'İdari işler', monthlyBudget: '260000', costCenterCode: 'MM-900' },
};

/**
 * The user is a staff key that apply swaps for an id. A representative without one has no login to
 * be matched by.
 */
const salesReps: (Omit<SalesRepRequest, 'code' | 'userId'> & { user?: keyof Staff })[] = [
  {
    name: 'Zeynep Kaya',
    user: 'manager',
    region: 'Konya ve İç Anadolu',
    phone: '0555 555 02 01',
    commissionRate: 1.5,
    monthlyTarget: '400000',
  },
  {
    name: 'Can Özdemir',
    user: 'salesperson',
    region: 'Ege ve Akdeniz',
    commissionRate: 2.5,
    commissionBasis: 'COLLECTIONS',
    monthlyTarget: '150000',
  },
  { name: 'Elif Çınar', user: 'owner', region: 'Kurumsal müşteriler', commissionRate: 0 },
  { name: 'Oya Tuncer', region: 'Selçuklu mağazası', commissionRate: 1, isActive: false },
];

export const organize: HistoryEvent = {
  daysAgo: companyAge,
  apply(records, staff) {
    const today = turkishDay(now());
    // The event is set companyAge days back, and the sum takes now() to stand on that day. With a
    // companyAge of 400, a job from 330 days ago starts 70 days after the event's day, and one
    // with -20 starts 420 days after it.
    const daysFromToday = (days: number) => addDays(today, companyAge - days);
    for (const [index, { customer, manager, from, until, ...job }] of jobs.entries()) {
      const request: ProjectRequest = {
        ...job,
        code: `PRJ-${String(index + 1).padStart(4, '0')}`,
        currentAccountId: findByName(records.currentAccounts, customer).id,
        managerUserId: staff[manager].id,
        startDate: daysFromToday(from),
        endDate: daysFromToday(until),
      };
      // Parsing settles fields that a row leaves out, such as the status, by the schema's rules,
      // and throws on a row that breaks them.
      records.projects.create(projectRequestSchema.parse(request));
    }

    const ids = new Map<string, string>();
    // Codes like these keep the order in which they are written, so a parent has to stand above
    // its children. Otherwise its id is not in the map yet and the child is stored without a
    // parent.
    for (const [code, unit] of Object.entries(departments)) {
      // Cutting off the last letter gives the parent's code: UD finds U, while U itself finds
      // nothing and stands at the top.
      const request: DepartmentRequest = { ...unit, code, parentId: ids.get(code.slice(0, -1)) };
      ids.set(code, records.departments.create(departmentRequestSchema.parse(request)).id);
    }

    for (const [index, { user, ...rep }] of salesReps.entries()) {
      const code = `PLS${String(index + 1).padStart(4, '0')}`;
      // Without a user this stays undefined instead of reading from the staff.
      const request: SalesRepRequest = { ...rep, code, userId: user && staff[user].id };
      records.salesReps.create(salesRepRequestSchema.parse(request));
    }
  },
};
