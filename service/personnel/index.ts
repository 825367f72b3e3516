import type { Area } from '../area';
import { Collection } from '../store';
import { type Employee, employeeRoutes } from './employees';
import { hire } from './employees.seed';

class PersonnelRecords {
  readonly employees = new Collection<Employee>();
}

export const personnel: Area<PersonnelRecords> = {
  records: PersonnelRecords,
  routes: employeeRoutes,
  history: { furniture: [hire] },
};
