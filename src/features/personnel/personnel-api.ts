import { apiPath, createQueries, createWrites, type ListFilters } from '@/data';
import type {
  CreateEmployeeAssetRequest,
  CreateEmployeeDocumentRequest,
  CreateEmployeeTransactionRequest,
  DecimalString,
  EmployeeBody,
  EmployeeListQuery,
  EmployeeStatus,
  EmployeeTransactionListQuery,
  EmployeeTransactionType,
  ReturnEmployeeAssetRequest,
} from '@/domain';

export type EmployeeSummary = {
  id: string;
  employeeNo: string;
  fullName: string;
  /** The position. */
  title?: string;
  department?: string;
  status: EmployeeStatus;
  startDate: string;
  seniorityYears: number;
  /** What the employee still has to pay back. */
  advanceBalance?: DecimalString;
  /** Items that were handed over and haven't come back. */
  activeAssetCount: number;
};

/** An employee's annual leave in the current year of service, in days. */
export type LeaveBalance = {
  serviceYearStart: string;
  serviceYearEnd: string;
  entitlement: number;
  used: number;
  /** Asked for, but not decided on yet. */
  pending: number;
  remaining: number;
};

export type EmployeeTransaction = {
  id: string;
  type: EmployeeTransactionType;
  amount: DecimalString;
  date: string;
  description?: string;
  /** Whether the payroll of its month is approved, so that it stays. */
  isSettled?: boolean;
};

export type EmployeeAsset = {
  id: string;
  name: string;
  category?: string;
  serialNumber?: string;
  assignedAt: string;
  /** Missing while the employee has it. */
  returnedAt?: string;
};

export type EmployeeDocument = {
  id: string;
  title: string;
  category?: string;
  expiresAt?: string;
  /** The stored file itself. */
  fileAssetId: string;
};

/** Salary, IBAN and identity number are absent for those who may not see them. */
export type EmployeeDetail = EmployeeSummary & {
  firstName: string;
  lastName: string;
  phone?: string;
  email?: string;
  nationalId?: string;
  birthDate?: string;
  /** The last day at work. */
  endDate?: string;
  /** Of a month. */
  grossSalary?: DecimalString;
  iban?: string;
  emergencyContact?: string;
  notes?: string;
  /** The account with which the employee signs in. */
  user?: { id: string; email: string };
  leaveBalance: LeaveBalance;
  transactions: EmployeeTransaction[];
  assets: EmployeeAsset[];
  documents: EmployeeDocument[];
};

/** A record in a list that covers all employees. */
type WithEmployee = { employee: { id: string; fullName: string } };

const { get, list } = createQueries('personnel:');
const { post, patch, remove } = createWrites('personnel:');
/** A draft of the payroll shows what it comes to now. */
const pay = createWrites('personnel:', 'hr:attendance:payroll:');
/** Departments, leave, hours and the time clock show who works in the company, too. */
const staff = createWrites('personnel:', 'finance:departments:', 'finance:assets:', 'hr:', 'time-clock:');

/** The company's employees, with the money, the items and the documents between them and the company. */
export const personnelApi = {
  /** The names of the departments that have employees. */
  departments: () => get<string[]>('personnel/departments'),
  list: (query: ListFilters<EmployeeListQuery>) =>
    list<EmployeeSummary>('personnel/employees', { query: { pageSize: 30, ...query } }),
  detail: (id: string) => get<EmployeeDetail>(apiPath`personnel/employees/${id}`),
  create: (body: EmployeeBody) => staff.post<{ id: string }>('personnel/employees', body),
  update: (id: string, body: EmployeeBody) =>
    staff.put<{ id: string }>(apiPath`personnel/employees/${id}`, body),
  remove: (id: string) => staff.remove(apiPath`personnel/employees/${id}`),

  transactions: (query: ListFilters<EmployeeTransactionListQuery>) =>
    list<EmployeeTransaction & WithEmployee>('personnel/transactions', { query: { pageSize: 30, ...query } }),
  addTransaction: (employeeId: string, body: CreateEmployeeTransactionRequest) =>
    pay.post(apiPath`personnel/employees/${employeeId}/transactions`, body),
  deleteTransaction: (id: string) => pay.remove(apiPath`personnel/transactions/${id}`),

  /** Without those that were returned when only `active` ones are asked for. */
  assets: (active: boolean) =>
    get<(EmployeeAsset & WithEmployee)[]>('personnel/assets', { query: { active } }),
  addAsset: (employeeId: string, body: CreateEmployeeAssetRequest) =>
    post(apiPath`personnel/employees/${employeeId}/assets`, body, { about: null }),
  returnAsset: (id: string, body: ReturnEmployeeAssetRequest) =>
    patch(apiPath`personnel/assets/${id}/return`, body),

  addDocument: (employeeId: string, body: CreateEmployeeDocumentRequest) =>
    post(apiPath`personnel/employees/${employeeId}/documents`, body, { about: null }),
  deleteDocument: (id: string) => remove(apiPath`personnel/documents/${id}`),
};
