import type { z } from 'zod';
import { type branchCardRequestSchema, paginationQuerySchema } from '@/domain';
import { resource } from '../resource';

export type Branch = z.output<typeof branchCardRequestSchema>;

export const branchRoutes = resource('branches', {
  collection: ({ branches }) => branches,
  view: (branch) => branch,
  can: {},
  query: paginationQuerySchema,
  paged: false,
  sortBy: ({ name }) => name,
});
