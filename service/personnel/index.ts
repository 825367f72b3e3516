/*
 * Joins the collections, routes and sample history of personnel into one area.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { employeeRecordRoutes } from './employee-record-routes';
import type { EmployeeAsset, EmployeeDocument, EmployeeTransaction } from './employee-records';
import { employeeRecordHistory } from './employee-records.seed';
import { type Employee, employeeRoutes } from './employees';
import { hire } from './employees.seed';

class PersonnelRecords {
  readonly employees = new Collection<Employee>();
  readonly employeeTransactions = new Collection<EmployeeTransaction>();
  readonly employeeAssets = new Collection<EmployeeAsset>();
  readonly employeeDocuments = new Collection<EmployeeDocument>();
}

/**
 * Hiring stands before the other events because they look employees up by name and throw when
 * there is nobody of that name.
 */
export const personnel: Area<PersonnelRecords> = {
  records: PersonnelRecords,
  routes: [...employeeRoutes, ...employeeRecordRoutes],
  history: { furniture: [hire, ...employeeRecordHistory] },
};
