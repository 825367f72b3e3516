/*
 * Serves payment terms and account tags as two unpaged lists through the shared resource helper,
 * terms in order of net days and tags by name, each shown as stored.
 */
import type { z } from 'zod';
import {
  type createCurrentAccountTagRequestSchema,
  type createPaymentTermRequestSchema,
  paginationQuerySchema,
} from '@/domain';
import { resource } from '../resource';

/**
 * Taken from the output side of the schema, so with its defaults and transforms applied.
 */
export type PaymentTerm = z.output<typeof createPaymentTermRequestSchema>;
export type AccountTag = z.output<typeof createCurrentAccountTagRequestSchema>;

export const termAndTagRoutes = [
  ...resource('payment-terms', {
    collection: ({ paymentTerms }) => paymentTerms,
    view: (term) => term,
    can: {},
    query: paginationQuerySchema,
    paged: false,
    sortBy: ({ netDays }) => netDays,
  }),
  ...resource('current-account-tags', {
    collection: ({ accountTags }) => accountTags,
    view: (tag) => tag,
    can: {},
    query: paginationQuerySchema,
    paged: false,
    sortBy: ({ name }) => name,
  }),
];
