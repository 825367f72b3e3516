import { id, schema } from './common/schema';
import { dayText, optionalText } from './common/texts';
import { z } from './common/zod';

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
export type DuplicateAccountQuery = z.input<typeof duplicateAccountQuerySchema>;

export const SEND_STATEMENT_CHANNELS = ['EMAIL', 'WHATSAPP', 'SMS'] as const;
export type SendStatementChannel = (typeof SEND_STATEMENT_CHANNELS)[number];

export const sendStatementRequestSchema = schema(() =>
  z.object({
    kind: z.enum(['STATEMENT', 'RECONCILIATION']).default('STATEMENT'),
    channel: z.enum(SEND_STATEMENT_CHANNELS),
    /** An e-mail address or phone number; the account's own when absent. */
    to: optionalText(200),
    dateFrom: dayText('Başlangıç tarihi geçersiz.'),
    dateTo: dayText('Bitiş tarihi geçersiz.'),
    note: optionalText(1000),
  }),
);
export type SendStatementRequest = z.input<typeof sendStatementRequestSchema>;

/** A null payment term takes the accounts' own away. */
export const bulkPaymentTermRequestSchema = schema(() =>
  z.object({ accountIds: z.array(id()).min(1).max(5000), paymentTermId: id().nullable() }),
);
export type BulkPaymentTermRequest = z.input<typeof bulkPaymentTermRequestSchema>;
