import type { z } from 'zod';
import type {
  createEmployeeAssetRequestSchema,
  createEmployeeDocumentRequestSchema,
  createEmployeeTransactionRequestSchema,
} from '@/domain';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { matching } from '../store';

export type OfEmployee = { employeeId: string };

/** Money between the company and an employee, besides the wage. */
export type EmployeeTransaction = OfEmployee & z.output<typeof createEmployeeTransactionRequestSchema>;

/** An item that was handed to an employee. */
export type EmployeeAsset = OfEmployee &
  z.output<typeof createEmployeeAssetRequestSchema> & {
    /** Null as long as the employee has it. */
    returnedAt: string | null;
  };

export type EmployeeDocument = OfEmployee & z.output<typeof createEmployeeDocumentRequestSchema>;

/** Orders transactions and assets: the newest first. */
export const lastDayFirst = (one: { date: string } | { assignedAt: string }) =>
  -Date.parse('date' in one ? one.date : one.assignedAt);

export const transactionsOf = ({ employeeTransactions }: CompanyRecords, employeeId: string) =>
  matching([...employeeTransactions.with('employeeId', employeeId)].reverse(), {}, { sortBy: lastDayFirst });

export const assetsOf = ({ employeeAssets }: CompanyRecords, employeeId: string) =>
  matching([...employeeAssets.with('employeeId', employeeId)].reverse(), {}, { sortBy: lastDayFirst });

export const documentsOf = ({ employeeDocuments }: CompanyRecords, employeeId: string) =>
  [...employeeDocuments.with('employeeId', employeeId)].reverse();

/** What an employee still has to pay back. */
export const advanceBalanceOf = ({ employeeTransactions }: CompanyRecords, employeeId: string) =>
  total(
    employeeTransactions.with('employeeId', employeeId).map(({ type, amount }) => {
      if (type === 'ADVANCE') return Number(amount);
      return type === 'ADVANCE_REPAYMENT' ? -Number(amount) : 0;
    }),
  );
