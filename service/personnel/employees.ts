/*
 * Lists, shows, saves and deletes employee cards through the shared resource routes, and names the
 * departments found on them. A card contains the fields of its list row, so both show the same
 * figures. Balances, status and seniority are worked out at each reading from the other
 * collections and the current day. Creation and change both pass through sentCard, which holds the
 * rules on users, confidential fields and national numbers.
 */
import type { z } from 'zod';
import { type EmployeeStatus, employeeBodySchema, employeeListQuerySchema } from '@/domain';
import { compareTexts, turkishDay } from '@/lib';
import { conflict, forbidden, invalidField } from '../http';
import { leaveBalance } from '../leave/leaves';
import { isPaidOut } from '../payroll/runs';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { get, type MemberContext, requireMember } from '../route';
import { now, type Stored } from '../store';
import { advanceBalanceOf, assetsOf, documentsOf, transactionsOf } from './employee-records';
import { fullName, yearsOfService } from './people';

export type Employee = z.output<typeof employeeBodySchema> & {
  employeeNo: string;
  /** Which of several departments with the name on the card. */
  departmentId?: string;
};

/**
 * The end date itself already counts as left, while an end date still ahead leaves the employee
 * active.
 */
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

/**
 * These fields are blanked in employeeCard and refused in sentCard for whoever lacks the
 * permission, so a name added here takes effect in both.
 */
const CONFIDENTIAL = ['grossSalary', 'iban', 'nationalId'] as const;

function employeeCard(employee: Stored<Employee>, context: MemberContext) {
  const { records, service, can } = context;
  // The resource also lets in those who keep settings or cash, but they may see only the rows, so
  // the card asks again.
  if (!can(['personnel.view', 'personnel.manage'])) throw forbidden();
  const { id, userId } = employee;
  const user = service.users.find(userId ?? '');
  // The order of the spreads matters: the nulls must follow the employee to cover the confidential
  // values. With the permission the condition is false, and spreading false adds nothing.
  return {
    ...employee,
    ...(!can('personnel.viewSalary') && Object.fromEntries(CONFIDENTIAL.map((name) => [name, null]))),
    ...employeeRow(employee, context),
    user: user ? { id: user.id, email: user.email } : null,
    leaveBalance: leaveBalance(records, employee),
    transactions: transactionsOf(records, id).map((transaction) => ({
      ...transaction,
      isSettled: isPaidOut(records, id, transaction.date),
    })),
    assets: assetsOf(records, id),
    documents: documentsOf(records, id),
  };
}

/** The number after the highest one, such as "P015" after "P014". */
function nextEmployeeNo({ employees }: CompanyRecords): string {
  // A number of another form counts as 0, and gaps are not filled: P001 and P003 lead to P004.
  // With no cards the result is P001, and P999 is followed by P1000, since the padding only fills
  // up to three digits.
  const numbers = employees.all().map(({ employeeNo }) => Number(/^P(\d+)$/.exec(employeeNo)?.[1] ?? 0));
  return `P${String(Math.max(0, ...numbers) + 1).padStart(3, '0')}`;
}

/** The card as it was sent. A user has one card at most, and a salary is for those who may see it. */
function sentCard({ records, service, company, can, body }: MemberContext, id?: string) {
  const { employeeNo, ...card } = body(employeeBodySchema);
  // Only an absent field passes. A null counts as sent, so clearing a value needs the permission
  // too.
  if (!can('personnel.viewSalary') && CONFIDENTIAL.some((name) => card[name] !== undefined)) {
    throw forbidden();
  }
  const { userId } = card;
  const refuse = (message: string) => invalidField('userId', message);
  if (userId && !service.memberships.with('companyId', company.id).some((one) => one.userId === userId)) {
    throw refuse('Bu kullanıcı şirketin kullanıcısı değil.');
  }
  // On a change the card itself does not count as another one. On creation id is undefined, so any
  // card with this user is in the way.
  if (userId && records.employees.with('userId', userId).some((one) => one.id !== id)) {
    throw refuse('Bu kullanıcı başka bir çalışana bağlı.');
  }
  const { startDate, endDate } = card;
  // Whoever may not see the number leaves the one on the card alone.
  const nationalId =
    card.nationalId === undefined ? records.employees.find(id ?? '')?.nationalId : card.nationalId;
  // Two periods overlap when each starts no later than the other ends, with '9999' for an open
  // end. A card that ends on 2025-01-31 bars one from 2025-01-15 but not one from 2026-01-05.
  const twin = records.employees
    .with('nationalId', nationalId)
    .find(
      (one) => one.id !== id && (one.endDate ?? '9999') >= startDate && one.startDate <= (endDate ?? '9999'),
    );
  if (nationalId && twin) {
    throw invalidField('nationalId', `Bu T.C. kimlik no ${fullName(twin)} kartında kayıtlı.`);
  }
  // An absent number is left out as a key. An undefined one would cover the number generated on
  // creation.
  return { ...card, ...(employeeNo && { employeeNo }) };
}

/** Whether anything is kept of an employee that would be lost with the card. */
function isInUse(records: CompanyRecords, id: string): boolean {
  // The type asks only for a lookup by employee, so collections of different rows fit in one list.
  // A new collection that refers to employees belongs here, or deleting a card would leave its
  // rows without an owner.
  const ofEmployee: readonly { with(name: 'employeeId', id: string): readonly object[] }[] = [
    records.employeeTransactions,
    records.employeeAssets,
    records.employeeDocuments,
    records.leaves,
    records.attendance,
    records.punches,
    records.fixedAssets,
  ];
  // Departments name their manager under another field, and payroll runs hold employees inside
  // their lines, so both need a check of their own.
  return (
    ofEmployee.some((kept) => kept.with('employeeId', id).length > 0) ||
    records.departments.with('managerEmployeeId', id).length > 0 ||
    records.payrollRuns.all().some(({ lines }) => lines.some(({ employeeId }) => employeeId === id))
  );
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
    // The generated number comes first so that one sent by the user replaces it.
    create: (context) => ({ employeeNo: nextEmployeeNo(context.records), ...sentCard(context) }),
    update(context, { id, department }) {
      const card = sentCard(context, id);
      // The departmentId belongs to the name on the card, so it is dropped when that name changes.
      // A request that omits the department or repeats it leaves the id alone.
      const isMoved = card.department !== undefined && card.department !== department;
      return isMoved ? { ...card, departmentId: undefined } : card;
    },
    updateMethod: 'PUT',
    unique: 'employeeNo',
    deletable({ id }, { records }) {
      // A refusal is thrown, so that the user learns to enter an end date instead.
      if (isInUse(records, id))
        throw conflict('Kayıtları olan çalışan silinemez; işten çıkış tarihini girin.');
      return true;
    },
  }),
  get('personnel/departments', requireMember(['personnel.view', 'hr.attendance']), ({ records }) => {
    // The names come from the cards, including those of people who left, so a department without
    // any card is absent.
    const names = records.employees.all().flatMap(({ department }) => department || []);
    return [...new Set(names)].sort(compareTexts);
  }),
];
