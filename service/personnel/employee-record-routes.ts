/*
 * Serves the transactions, assets and documents that are kept of employees. The lists across the
 * company read one collection and put the employee's name on each row, while a new record takes
 * its employee from the path. A transaction can be added or deleted only as long as isPaidOut does
 * not report its month for that employee. An asset is closed by a return instead of being deleted.
 */
import { z } from 'zod';
import {
  createEmployeeAssetRequestSchema,
  createEmployeeDocumentRequestSchema,
  createEmployeeTransactionRequestSchema,
  employeeTransactionListQuerySchema,
  returnEmployeeAssetRequestSchema,
} from '@/domain';
import { conflict, invalid, invalidField } from '../http';
import { isPaidOut } from '../payroll/runs';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, patch, post, remove, requireMember } from '../route';
import { matching, Page } from '../store';
import { lastDayFirst } from './employee-records';
import { fullName } from './people';

const mayView = requireMember('personnel.view');
const mayManage = requireMember('personnel.manage');

/** For the lists that cover all employees. */
const withEmployee = <Row extends { employeeId: string }>({ employees }: CompanyRecords, row: Row) => ({
  ...row,
  employee: { id: row.employeeId, fullName: fullName(employees.get(row.employeeId)) },
});

/** The employee whom the path names. */
const ownerIn = ({ records, param }: MemberContext) => ({
  employeeId: records.employees.get(param('id')).id,
});

export const employeeRecordRoutes = [
  get('personnel/transactions', mayView, ({ records, query }) => {
    // The two days are split off because they are applied here, not by matching. Days compare as
    // text, and '9999' sorts after a day such as '2026-03-05', so a missing dateTo leaves the
    // range open. Both ends are included.
    const { dateFrom = '', dateTo = '9999', ...filters } = query(employeeTransactionListQuerySchema);
    // Entries of one day get the same sort key from lastDayFirst, so the reversal beforehand is
    // what can bring the later entry to the front among them.
    const rows = records.employeeTransactions
      .all()
      .reverse()
      .filter(({ date }) => date >= dateFrom && date <= dateTo)
      .map((transaction) => withEmployee(records, transaction));
    return new Page(matching(rows, filters, { sortBy: lastDayFirst }), filters);
  }),
  post('personnel/employees/:id/transactions', mayManage, (context) => {
    const { records, body } = context;
    // The employee is spread last, so the one in the path wins over anything in the body.
    const transaction = { ...body(createEmployeeTransactionRequestSchema), ...ownerIn(context) };
    if (isPaidOut(records, transaction.employeeId, transaction.date)) {
      throw invalidField('date', 'Bu ayın bordrosu onaylandı; sonraki aydan bir tarih seçin.');
    }
    return records.employeeTransactions.create(transaction);
  }),
  remove('personnel/transactions/:id', mayManage, ({ records, param }) => {
    const { id, employeeId, date } = records.employeeTransactions.get(param('id'));
    if (isPaidOut(records, employeeId, date)) {
      throw conflict('Bu ayın bordrosu onaylandı; hareket silinemez.');
    }
    return records.employeeTransactions.delete(id);
  }),

  get('personnel/assets', mayView, ({ records, query }) => {
    // Without the parameter only items still handed out are listed. With "false" the list holds
    // all of them, not just the returned ones.
    const { active } = query(z.object({ active: z.stringbool().default(true) }));
    const rows = records.employeeAssets
      .all()
      .reverse()
      .filter(({ returnedAt }) => !active || !returnedAt)
      .map((asset) => withEmployee(records, asset));
    return matching(rows, {}, { sortBy: lastDayFirst });
  }),
  post('personnel/employees/:id/assets', mayManage, (context) =>
    context.records.employeeAssets.create({
      ...context.body(createEmployeeAssetRequestSchema),
      ...ownerIn(context),
      returnedAt: null,
    }),
  ),
  patch('personnel/assets/:id/return', mayManage, ({ records, param, body }) => {
    const asset = records.employeeAssets.get(param('id'));
    const { returnedAt, notes } = body(returnEmployeeAssetRequestSchema);
    // A second return is refused before the days are compared, so the first return day stays. A
    // return on the day of the handover passes.
    if (asset.returnedAt) throw conflict('Bu zimmet zaten iade alındı.');
    if (returnedAt < asset.assignedAt) throw invalid('İade tarihi teslim tarihinden önce olamaz.');
    // A return without notes keeps those written at the handover.
    return records.employeeAssets.update(asset.id, { returnedAt, notes: notes ?? asset.notes });
  }),

  post('personnel/employees/:id/documents', mayManage, (context) => {
    const document = context.body(createEmployeeDocumentRequestSchema);
    // The result is not used: the lookup is there to stop the request when the file cannot be
    // found, before a document points to it.
    context.records.files.get(document.fileAssetId);
    return context.records.employeeDocuments.create({ ...document, ...ownerIn(context) });
  }),
  remove('personnel/documents/:id', mayManage, ({ records, param }) =>
    records.employeeDocuments.delete(param('id')),
  ),
];
