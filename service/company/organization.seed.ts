/*
 * Gives the sample company its projects and a small tree of departments. Both go through the
 * request schemas before they are stored.
 */
import { type DepartmentRequest, departmentRequestSchema, projectRequestSchema } from '@/domain';
import { findByName, type HistoryEvent } from '../history';

const projects = [
  ['PRJ-01', 'Akasya Otel oda yenileme', 'Akasya Otelcilik A.Ş.', 'ACTIVE'],
  ['PRJ-02', 'Güneş Koleji derslikleri', 'Güneş Koleji', 'ACTIVE'],
  ['PRJ-03', 'Umut Hastanesi poliklinik katı', 'Umut Özel Hastanesi', 'PLANNED'],
  ['PRJ-04', 'Ilgın Kaplıca lobi', 'Ilgın Kaplıca Oteli', 'COMPLETED'],
] as const;

/** By code, each below the one whose code its own begins with. */
const departments = {
  U: 'Üretim',
  UD: 'Döşeme atölyesi',
  UB: 'Boya ve vernik',
  S: 'Satış',
  SM: 'Selçuklu mağazası',
  I: 'İdari işler',
};

export const organize: HistoryEvent = {
  daysAgo: 200,
  apply(records) {
    for (const [code, name, account, status] of projects) {
      // The customers are found by name, so their accounts must have been created by earlier
      // events.
      const currentAccountId = findByName(records.currentAccounts, account).id;
      records.projects.create(projectRequestSchema.parse({ code, name, status, currentAccountId }));
    }
    const ids = new Map<string, string>();
    for (const [code, name] of Object.entries(departments)) {
      // The parent is the code without its last letter: "UD" looks up "U", while "U" itself finds
      // nothing and stands at the top. Parents therefore have to be listed before their children.
      const request: DepartmentRequest = { code, name, parentId: ids.get(code.slice(0, -1)) };
      ids.set(code, records.departments.create(departmentRequestSchema.parse(request)).id);
    }
  },
};
