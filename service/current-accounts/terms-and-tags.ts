import type { z } from 'zod';
import {
  type createCurrentAccountTagRequestSchema,
  type createPaymentTermRequestSchema,
  paginationQuerySchema,
} from '@/domain';
import { asStored, resource } from '../resource';

export type PaymentTerm = z.output<typeof createPaymentTermRequestSchema>;
export type AccountTag = z.output<typeof createCurrentAccountTagRequestSchema>;

export const termAndTagRoutes = [
  ...resource('payment-terms', {
    collection: ({ paymentTerms }) => paymentTerms,
    view: asStored,
    can: {},
    query: paginationQuerySchema,
    paged: false,
    sortBy: 'netDays',
  }),
  ...resource('current-account-tags', {
    collection: ({ accountTags }) => accountTags,
    view: asStored,
    can: {},
    query: paginationQuerySchema,
    paged: false,
    sortBy: 'name',
  }),
];
