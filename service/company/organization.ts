/*
 * Serves projects and departments as two resources that differ in their filters and order. A
 * department is shown with its full path, which is worked out from the parent links each time and
 * isn't stored.
 */
import { z } from 'zod';
import {
  type departmentRequestSchema,
  PROJECT_STATUSES,
  paginationQuerySchema,
  type projectRequestSchema,
} from '@/domain';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';

export type Project = z.output<typeof projectRequestSchema>;
export type Department = z.output<typeof departmentRequestSchema>;

/** The names from the top department down to this one. */
function pathOf(departments: CompanyRecords['departments'], { name, parentId }: Department): string {
  // Climbs until no parent is found, so the links must not form a circle. "Döşeme atölyesi" under
  // "Üretim" gives "Üretim › Döşeme atölyesi".
  const parent = departments.find(parentId ?? '');
  return parent ? `${pathOf(departments, parent)} › ${name}` : name;
}

export const organizationRoutes = [
  ...resource('projects', {
    collection: ({ projects }) => projects,
    view: (project) => project,
    can: {},
    query: z.object({
      ...paginationQuerySchema.shape,
      status: z.enum(['OPEN', 'ALL', ...PROJECT_STATUSES]).default('ALL'),
    }),
    paged: false,
    search: ({ code, name }) => [code, name],
    filters: {
      // OPEN stands for several statuses, such as PLANNED and ACTIVE, and ALL lets everything
      // through; other values must match exactly.
      status: ({ status }, asked) =>
        asked === 'OPEN'
          ? status !== 'COMPLETED' && status !== 'CANCELLED'
          : asked === 'ALL' || status === asked,
    },
    sortBy: ({ code }) => code,
  }),
  ...resource('departments', {
    collection: ({ departments }) => departments,
    view: (department, { records }) => ({ ...department, path: pathOf(records.departments, department) }),
    can: {},
    query: z.object({ ...paginationQuerySchema.shape, includeInactive: z.stringbool().default(true) }),
    paged: false,
    filters: { includeInactive: ({ isActive }, all) => all || isActive },
    // Sorts by what the view added, since a stored department has no path.
    sortBy: ({ path }) => path,
  }),
];
