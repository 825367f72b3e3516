import type {
  CashTransactionType,
  DecimalString,
  DepartmentRequest,
  EmployeeStatus,
  ProjectRequest,
  ProjectStatus,
  TradeDocumentKind,
  UpdateBranchCardRequest,
} from '@/domain';
import { apiPath } from '../http/api-path';
import { createQueries } from '../queries/queries';
import { createWrites } from '../queries/writes';
import { crudCalls } from './crud-calls';

export type BranchCard = {
  id: string;
  code: string;
  name: string;
  city?: string;
  district?: string;
  addressLine1?: string;
  phone?: string;
  email?: string;
  managerUserId?: string;
  managerName?: string;
  notes?: string;
  isActive: boolean;
  isHeadquarters: boolean;
  warehouseCount: number;
  currentAccountCount: number;
  fixedAssetCount: number;
};

/** A trade document that counts towards a project or a representative. */
export type LinkedDocument = {
  id: string;
  documentNumber: string;
  accountName: string;
  documentDate: string;
  kind: TradeDocumentKind;
  net: DecimalString;
  currency: string;
};

export type ProjectCard = {
  id: string;
  code: string;
  name: string;
  status: ProjectStatus;
  currentAccountName?: string;
  managerName?: string;
  endDate?: string;
  revenue: DecimalString;
  costs: DecimalString;
  /** Absent for users who may not know what goods cost. */
  profit?: DecimalString;
  budgetUsage?: number;
  /** Still open after its planned end. */
  overdue: boolean;
};

export type ProjectDetail = ProjectCard & {
  currentAccountId?: string;
  managerUserId?: string;
  startDate?: string;
  budget?: DecimalString;
  contractAmount?: DecimalString;
  location?: string;
  description?: string;
  currency?: string;
  salesReturns: DecimalString;
  expenses: DecimalString;
  months: { month: string; revenue: DecimalString; costs: DecimalString }[];
  documents: LinkedDocument[];
  cashTransactions: {
    id: string;
    description: string;
    transactionDate: string;
    type: CashTransactionType;
    categoryName?: string;
    amount: DecimalString;
    currency: string;
  }[];
};

export type DepartmentCard = {
  id: string;
  code: string;
  name: string;
  /** The names from the top department down to this one. */
  path: string;
  /** 0 at the top. */
  depth: number;
  parentId?: string;
  managerEmployeeId?: string;
  managerName?: string;
  costCenterCode?: string;
  monthlyBudget?: DecimalString;
  description?: string;
  isActive: boolean;
  employeeCount: number;
  fixedAssetCount: number;
  /** Absent for users who may not see the cash accounts. */
  monthExpenses?: DecimalString;
  budgetUsage?: number;
};

export type DepartmentDetail = Pick<
  DepartmentCard,
  | 'code'
  | 'path'
  | 'managerName'
  | 'costCenterCode'
  | 'description'
  | 'monthExpenses'
  | 'monthlyBudget'
  | 'budgetUsage'
> & {
  currency?: string;
  employees: { id: string; employeeNo: string; name: string; title?: string; status: EmployeeStatus }[];
  fixedAssets: { id: string; code: string; name: string; netBookValue: DecimalString }[];
  /** The last twelve months. */
  months: { month: string; expenses: DecimalString }[];
  expenseCategories: { name: string; amount: DecimalString }[];
};

const branchQueries = createQueries('branches:');
/** Accounts, warehouses and vehicles show the names of their branches. */
const branchWrites = createWrites('branches:', 'finance:', 'inv:', 'ref:warehouses:');

const branches = {
  list: () => branchQueries.get<BranchCard[]>('branches/cards'),
  /** Changes the branch of this id, or makes a new one. */
  save: (id: string | undefined, body: UpdateBranchCardRequest) =>
    id ? branchWrites.patch(apiPath`branches/${id}`, body) : branchWrites.post('branches', body),
  remove: (id: string) => branchWrites.remove(apiPath`branches/${id}`),
};

const writes = createWrites('finance:');
const projectQueries = createQueries('finance:projects:');

const projects = {
  /** "OPEN" stands for every status but the last two. */
  list: (query: { status?: ProjectStatus | 'OPEN' | 'ALL'; search?: string }) =>
    projectQueries.get<ProjectCard[]>('projects', { query }),
  get: (id: string) => projectQueries.get<ProjectDetail>(apiPath`projects/${id}`),
  setStatus: (id: string, status: ProjectStatus) => writes.patch(apiPath`projects/${id}/status`, { status }),
  ...crudCalls<ProjectRequest, ProjectCard>(projectQueries, writes, 'projects'),
};

const departmentQueries = createQueries('finance:departments:');

const departments = {
  /** Also those out of use, which a record may have chosen. */
  list: () => departmentQueries.get<DepartmentCard[]>('departments', { query: { includeInactive: true } }),
  get: (id: string) => departmentQueries.get<DepartmentDetail>(apiPath`departments/${id}`),
  // Employees show the name of their department.
  ...crudCalls<DepartmentRequest, DepartmentCard>(
    departmentQueries,
    createWrites('finance:departments:', 'finance:assets:', 'personnel:', 'hr:'),
    'departments',
  ),
};

/** The registers of the company's cards that several areas choose from. */
export const cards = { branches, projects, departments };
