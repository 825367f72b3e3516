import { labelled } from '../core/common/open-table';
import { coercedWholeNumber, id, schema } from '../core/common/schema';
import { currencyText, optionalText, textOrNull } from '../core/common/texts';
import { z } from '../core/common/zod';
import { idOrNull, termDay, typedAmount } from './field-rules';

export const CONTRACT_STATUSES = ['DRAFT', 'ACTIVE', 'EXPIRED', 'TERMINATED'] as const;
export type ContractStatus = (typeof CONTRACT_STATUSES)[number];

export const CONTRACT_STATUS_LABELS = labelled<ContractStatus>({
  DRAFT: 'Taslak',
  ACTIVE: 'Yürürlükte',
  EXPIRED: 'Süresi doldu',
  TERMINATED: 'Feshedildi',
});

export const CONTRACT_BILLING_PERIODS = ['NONE', 'MONTHLY', 'QUARTERLY', 'YEARLY'] as const;
export type ContractBillingPeriod = (typeof CONTRACT_BILLING_PERIODS)[number];

export const CONTRACT_BILLING_LABELS = labelled<ContractBillingPeriod>({
  NONE: 'Tek seferlik',
  MONTHLY: 'Aylık',
  QUARTERLY: '3 aylık',
  YEARLY: 'Yıllık',
});

/** Creates a contract and updates one alike. */
export const upsertContractRequestSchema = schema(() =>
  z
    .object({
      title: z.string().trim().min(1, 'Başlık zorunludur.').max(200),
      /** The kind of contract, in the user's own words. */
      type: textOrNull(80),
      currentAccountId: idOrNull(),
      startDate: termDay(),
      /** Null for a contract without an end. */
      endDate: termDay().nullable().default(null),
      amount: typedAmount().nullable().default(null),
      currency: currencyText().default('TRY'),
      billingPeriod: z.enum(CONTRACT_BILLING_PERIODS).default('NONE'),
      autoRenew: z.boolean().default(false),
      /** How many days before the end the contract counts as ending. */
      renewalNoticeDays: coercedWholeNumber().min(0).max(365).default(30),
      /** A contract expires by itself, and its termination has a request of its own. */
      status: z.enum(['DRAFT', 'ACTIVE']).default('ACTIVE'),
      ownerId: idOrNull(),
      notes: textOrNull(4000),
      fileAssetId: idOrNull(),
      customFields: z
        .record(z.string().max(60), z.union([z.string().max(1000), z.number(), z.boolean(), z.null()]))
        .nullish(),
    })
    .refine(({ startDate, endDate }) => endDate === null || endDate >= startDate, {
      path: ['endDate'],
      error: 'Bitiş başlangıçtan önce olamaz.',
    }),
);
export type UpsertContractRequest = z.input<typeof upsertContractRequestSchema>;

export const terminateContractRequestSchema = schema(() =>
  z.object({ reason: z.string().trim().min(3, 'Fesih nedenini yazın.').max(500) }),
);
export type TerminateContractRequest = z.input<typeof terminateContractRequestSchema>;

export const contractListQuerySchema = schema(() =>
  z.object({
    /** ENDING are the contracts whose notice days have begun. */
    status: z.enum([...CONTRACT_STATUSES, 'ENDING', 'ALL']).default('ALL'),
    currentAccountId: id().optional(),
    search: optionalText(100),
  }),
);
export type ContractListQuery = z.input<typeof contractListQuerySchema>;
