import { id, schema } from './common/schema';
import { z } from './common/zod';

const optionalText = (length: number) => z.string().trim().max(length).optional();

/** Looks for accounts that a new or changed one would repeat. */
export const duplicateAccountQuerySchema = schema(() =>
  z.object({
    taxIdentifier: optionalText(20),
    name: optionalText(200),
    phone: optionalText(40),
    email: optionalText(200),
    /** The account being edited. */
    excludeId: id().optional(),
  }),
);

export const SEND_STATEMENT_CHANNELS = ['EMAIL', 'WHATSAPP', 'SMS'] as const;

export type SendStatementChannel = (typeof SEND_STATEMENT_CHANNELS)[number];

const day = /^\d{4}-\d{2}-\d{2}$/;

export const sendStatementRequestSchema = schema(() =>
  z.object({
    kind: z.enum(['STATEMENT', 'RECONCILIATION']).default('STATEMENT'),
    channel: z.enum(SEND_STATEMENT_CHANNELS),
    /** An e-mail address or phone number; the account's own when absent. */
    to: optionalText(200),
    dateFrom: z.string().regex(day, 'Başlangıç tarihi geçersiz.'),
    dateTo: z.string().regex(day, 'Bitiş tarihi geçersiz.'),
    note: optionalText(1000),
  }),
);

/** A null payment term takes the accounts' own away. */
export const bulkPaymentTermRequestSchema = schema(() =>
  z.object({ accountIds: z.array(id()).min(1).max(5000), paymentTermId: id().nullable() }),
);

export type DuplicateAccountQuery = z.input<typeof duplicateAccountQuerySchema>;
export type SendStatementRequest = z.input<typeof sendStatementRequestSchema>;
export type BulkPaymentTermRequest = z.input<typeof bulkPaymentTermRequestSchema>;
