/*
 * Serves a company's branches through the common resource routes, as one unpaged list sorted by
 * name.
 */
import type { z } from 'zod';
import { type branchCardRequestSchema, paginationQuerySchema } from '@/domain';
import { asStored, resource } from './resource';

export type Branch = z.output<typeof branchCardRequestSchema>;

export const branchRoutes = resource('branches', {
  collection: ({ branches }) => branches,
  view: asStored,
  can: {},
  query: paginationQuerySchema,
  paged: false,
  sortBy: 'name',
});
