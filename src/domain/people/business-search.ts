import { schema } from '../core/common/schema';
import { textOrNull } from '../core/common/texts';
import { z } from '../core/common/zod';

export const businessSearchRequestSchema = schema(() =>
  z.object({
    query: z.string().trim().min(2, 'Ne aradığınızı yazın (ör. “mobilyacı”).').max(120),
    location: z.string().trim().max(120).default(''),
    /** Continues the page before. */
    pageToken: z.string().max(500).optional(),
  }),
);
export type BusinessSearchRequest = z.input<typeof businessSearchRequestSchema>;

/** Makes a current account of a business that the search found. */
export const importBusinessRequestSchema = schema(() =>
  z.object({
    /** The id of the place at the maps provider. */
    placeId: z.string().trim().min(1).max(300),
    name: z.string().trim().min(1).max(200),
    address: textOrNull(500),
    phone: textOrNull(40),
    website: textOrNull(300),
    createOpportunity: z.boolean().default(false),
  }),
);
export type ImportBusinessRequest = z.input<typeof importBusinessRequestSchema>;
