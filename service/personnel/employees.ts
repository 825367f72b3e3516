import type { z } from 'zod';
import { type EmployeeStatus, employeeBodySchema, employeeListQuerySchema } from '@/domain';
import { compareTexts, turkishDay } from '@/lib';
import { forbidden, invalid } from '../http';
import { leaveBalance } from '../leave/leaves';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { get, type MemberContext, remove, requireMember } from '../route';
import { type Collection, now, type Stored } from '../store';
import { advanceBalanceOf, assetsOf, documentsOf, type OfEmployee, transactionsOf } from './employee-records';
import { fullName, yearsOfService } from './people';

export type Employee = z.output<typeof employeeBodySchema> & { employeeNo: string };

export const statusOf = ({ endDate }: Employee): EmployeeStatus =>
  endDate && endDate <= turkishDay(now()) ? 'LEFT' : 'ACTIVE';

/** What an employee earns and how the company pays it stand on no list. */
function employeeRow(employee: Stored<Employee>, { records }: MemberContext) {
  const { id, employeeNo, firstName, lastName, title, department, startDate, userId } = employee;
  return {
    id,
    employeeNo,
    firstName,
    lastName,
    fullName: fullName(employee),
    title: title || null,
    department: department || null,
    status: statusOf(employee),
    startDate,
    seniorityYears: yearsOfService(employee),
    userId,
    advanceBalance: advanceBalanceOf(records, id).toFixed(2),
    activeAssetCount: assetsOf(records, id).filter(({ returnedAt }) => !returnedAt).length,
  };
}

const CONFIDENTIAL = ['grossSalary', 'iban', 'nationalId'] as const;

function employeeCard(employee: Stored<Employee>, context: MemberContext) {
  const { records, service, can } = context;
  if (!can(['personnel.view', 'personnel.manage'])) throw forbidden();
  const { id, userId } = employee;
  const user = service.users.find(userId ?? '');
  return {
    ...employee,
    ...(!can('personnel.viewSalary') && Object.fromEntries(CONFIDENTIAL.map((name) => [name, null]))),
    ...employeeRow(employee, context),
    user: user ? { id: user.id, email: user.email } : null,
    leaveBalance: leaveBalance(records, employee),
    transactions: transactionsOf(records, id),
    assets: assetsOf(records, id),
    documents: documentsOf(records, id),
  };
}

/** The number after the highest one, such as "P015" after "P014". */
function nextEmployeeNo({ employees }: CompanyRecords): string {
  const numbers = employees.all().map(({ employeeNo }) => Number(/^P(\d+)$/.exec(employeeNo)?.[1] ?? 0));
  return `P${String(Math.max(0, ...numbers) + 1).padStart(3, '0')}`;
}

/** The card as it was sent. A user has one card at most, and a salary is for those who may see it. */
function sentCard({ records, service, company, can, body }: MemberContext, id?: string) {
  const { employeeNo, ...card } = body(employeeBodySchema);
  if (!can('personnel.viewSalary') && CONFIDENTIAL.some((name) => card[name] !== undefined)) {
    throw forbidden();
  }
  const { userId } = card;
  const refuse = (message: string) => invalid(message, [{ field: 'userId', message }]);
  if (userId && !service.memberships.with('companyId', company.id).some((one) => one.userId === userId)) {
    throw refuse('Bu kullanıcı şirketin kullanıcısı değil.');
  }
  if (userId && records.employees.with('userId', userId).some((one) => one.id !== id)) {
    throw refuse('Bu kullanıcı başka bir çalışana bağlı.');
  }
  return { ...card, ...(employeeNo && { employeeNo }) };
}

/** Deletes what is kept with an employee. */
function forget<T extends OfEmployee>(kept: Collection<T>, employeeId: string) {
  for (const { id } of kept.all().filter((one) => one.employeeId === employeeId)) kept.delete(id);
}

const path = 'personnel/employees';

export const employeeRoutes = [
  ...resource(path, {
    collection: ({ employees }) => employees,
    view: employeeRow,
    card: employeeCard,
    // Whoever keeps departments and fixed assets chooses among them too.
    can: { read: ['personnel.view', 'settings.update', 'cash.manage'], write: 'personnel.manage' },
    query: employeeListQuerySchema,
    search: ({ fullName, employeeNo, title }) => [fullName, employeeNo, title],
    sortBy: ({ fullName }) => fullName,
    create: (context) => ({ employeeNo: nextEmployeeNo(context.records), ...sentCard(context) }),
    update: (context, { id }) => sentCard(context, id),
    updateMethod: 'PUT',
    unique: 'employeeNo',
  }),
  get('personnel/departments', requireMember('personnel.view'), ({ records }) => {
    const names = records.employees.all().flatMap(({ department }) => department || []);
    return [...new Set(names)].sort(compareTexts);
  }),
  remove(`${path}/:id`, requireMember('personnel.manage'), ({ records, param }) => {
    const { id } = records.employees.delete(param('id'));
    forget(records.employeeTransactions, id);
    forget(records.employeeAssets, id);
    forget(records.employeeDocuments, id);
    forget(records.leaves, id);
    forget(records.attendance, id);
    forget(records.punches, id);
  }),
];
