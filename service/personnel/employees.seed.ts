/*
 * Hires the fourteen people of the sample company in a single event. Each row gives working days
 * as distances from today, which the event turns into dates as it creates the cards. The
 * departments and the staff's user accounts must exist by then, and the events for transactions,
 * assets and documents find these people by name afterwards.
 */
import { type EmployeeBody, employeeBodySchema } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { findByName, type HistoryEvent, type Staff } from '../history';
import { now } from '../store';

type Person = Omit<EmployeeBody, 'startDate' | 'endDate' | 'userId'> & {
  /** Days from the first to the last day at work, counted back from today. */
  from: number;
  until?: number;
  /** How the employee signs in. */
  user?: keyof Staff;
};

const person = (
  name: string,
  title: string,
  department: string,
  grossSalary: string,
  from: number,
  more: Partial<Person> = {},
): Person => {
  // The last word is the surname and the rest are first names: "Melike Nur Yıldız Hacıömeroğlu"
  // gives "Melike Nur Yıldız" and "Hacıömeroğlu". Joined by fullName they give the same text
  // again, which employeeNamed relies on.
  const [lastName = '', ...firstNames] = name.split(' ').reverse();
  return {
    firstName: firstNames.reverse().join(' '),
    lastName,
    title,
    department,
    grossSalary,
    from,
    ...more,
  };
};

/**
 * The order counts: it sets the employee numbers and phone numbers, and who leads a department.
 * Zeynep Kaya becomes P001 and Oya Tuncer P014, so the next card made by hand is P015, as a test
 * expects.
 */
const people: Person[] = [
  person('Zeynep Kaya', 'İşletme müdürü', 'İdari işler', '96000', 3120, { user: 'manager' }),
  person('Murat Aydın', 'Depo sorumlusu', 'Üretim', '58500', 1490, { user: 'storekeeper' }),
  person('Hüseyin Avni Karaosmanoğlu', 'Baş usta', 'Üretim', '84000', 7020),
  person('Cemal Taş', 'Marangoz', 'Üretim', '52000', 2250),
  person('Yusuf Ergin', 'Marangoz', 'Üretim', '47500', 610),
  person('İbrahim Sarı', 'CNC operatörü', 'Üretim', '55000', 990),
  person('Nurcan Polat', 'Döşeme ustası', 'Döşeme atölyesi', '56500', 2870),
  person('Şükran Gündüz', 'Dikişçi', 'Döşeme atölyesi', '43500', 275),
  person('Recep Uslu', 'Vernik ustası', 'Boya ve vernik', '51000', 1730),
  person('Can Özdemir', 'Satış temsilcisi', 'Satış', '49000', 840, { user: 'salesperson' }),
  person('Melike Nur Yıldız Hacıömeroğlu', 'Mağaza sorumlusu', 'Selçuklu mağazası', '54000', 1280),
  person('Ayla Şahin', 'Muhasebeci', 'İdari işler', '61000', 1955, { user: 'accountant' }),
  person('Kemal Bozkurt', 'Şoför', 'Üretim', '45000', 430),
  person('Oya Tuncer', 'Satış temsilcisi', 'Selçuklu mağazası', '41000', 900, { until: 140 }),
];

export const hire: HistoryEvent = {
  daysAgo: 190,
  apply(records, staff) {
    const today = turkishDay(now());
    // The event's own day is 190 days back, so that much is taken off: 3120 gives 2930 days before
    // the event, and 140 gives 50 days after it. The 190 must equal daysAgo above.
    const daysFromToday = (days: number) => addDays(today, 190 - days);
    for (const [index, { from, until, user, ...card }] of people.entries()) {
      const employeeNo = `P${String(index + 1).padStart(3, '0')}`;
      const request = employeeBodySchema.parse({
        ...card,
        employeeNo,
        phone: `0555 555 02 ${String(index + 1).padStart(2, '0')}`,
        startDate: daysFromToday(from),
        endDate: until === undefined ? null : daysFromToday(until),
        userId: user && staff[user].id,
      });
      const { id } = records.employees.create({ ...request, employeeNo });
      // The first of a department leads it.
      const department = findByName(records.departments, card.department ?? '');
      if (!department.managerEmployeeId) records.departments.update(department.id, { managerEmployeeId: id });
    }
  },
};
