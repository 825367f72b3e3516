/*
 * Sets up reading, creating, changing and deleting fault types through the shared resource routes.
 * The number of tickets that refer to a type is both shown with it and decides whether it may be
 * deleted.
 */
import type { z } from 'zod';
import { paginationQuerySchema, serviceFaultTypeRequestSchema } from '@/domain';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import type { Stored } from '../store';

export type FaultType = z.output<typeof serviceFaultTypeRequestSchema>;

/**
 * Counted from the tickets whenever it is asked for, so there is no stored number to keep in step.
 */
const usageOf = ({ serviceTickets }: CompanyRecords, { id }: Stored<FaultType>) =>
  serviceTickets.with('faultTypeId', id).length;

export const faultTypeRoutes = resource('service/fault-types', {
  collection: ({ faultTypes }) => faultTypes,
  view: (faultType, { records }) => ({ ...faultType, usageCount: usageOf(records, faultType) }),
  can: { read: 'service.view', write: 'service.manage' },
  query: paginationQuerySchema,
  paged: false,
  sortBy: ({ name }) => name,
  create: serviceFaultTypeRequestSchema,
  update: serviceFaultTypeRequestSchema,
  updateMethod: 'PUT',
  deletable: (faultType, { records }) => usageOf(records, faultType) === 0,
  unique: 'name',
});
