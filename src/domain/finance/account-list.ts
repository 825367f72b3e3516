import { paginationQuerySchema } from '../core/common';
import { id, partialOf, schema } from '../core/common/schema';
import { optionalText, requiredText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { currencyCodeSchema } from '../core/currencies';
import { currentAccountTransactionDirectionSchema } from './account-transactions';
import {
  currentAccountKindSchema,
  currentAccountStatusSchema,
  currentAccountTypeSchema,
} from './current-accounts';

/** The side that an account's balance stands on. */
export const balanceDirectionFilterSchema = currentAccountTransactionDirectionSchema;

const splitIds = (text: string) =>
  text
    .split(',')
    .map((piece) => piece.trim())
    .filter((piece) => piece !== '');

export const currentAccountListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    type: currentAccountTypeSchema.optional(),
    kind: currentAccountKindSchema.optional(),
    status: currentAccountStatusSchema.optional(),
    groupId: id().optional(),
    tagId: id().optional(),
    branchId: id().optional(),
    salesRepId: id().optional(),
    currency: currencyCodeSchema.optional(),
    balanceDirection: balanceDirectionFilterSchema.optional(),
    riskStatus: z.enum(['NORMAL', 'RISKY']).optional(),
    dateFrom: z.string().trim().optional(),
    dateTo: z.string().trim().optional(),
    lastTransactionFrom: z.string().trim().optional(),
    lastTransactionTo: z.string().trim().optional(),
    /** Read by truthiness: any text turns it on, "false" too. */
    hasBalance: z.coerce.boolean<boolean | string>().optional(),
    /** Only these accounts: ids with commas between them. */
    ids: z.string().trim().max(2000).transform(splitIds).pipe(z.array(id()).max(50)).optional(),
  }),
);
export type CurrentAccountListQuery = z.input<typeof currentAccountListQuerySchema>;

const accountIds = () => z.array(id()).min(1);

export const bulkAssignTagRequestSchema = schema(() => z.object({ accountIds: accountIds(), tagId: id() }));
export type BulkAssignTagRequest = z.input<typeof bulkAssignTagRequestSchema>;

export const bulkRemoveTagRequestSchema = schema(() => z.object({ accountIds: accountIds(), tagId: id() }));
export type BulkRemoveTagRequest = z.input<typeof bulkRemoveTagRequestSchema>;

/** Null takes the accounts out of their groups. */
export const bulkAssignGroupRequestSchema = schema(() =>
  z.object({ accountIds: accountIds(), groupId: id().nullable() }),
);
export type BulkAssignGroupRequest = z.input<typeof bulkAssignGroupRequestSchema>;

export const bulkAssignSalesRepRequestSchema = schema(() =>
  z.object({ accountIds: accountIds(), salesRepId: id().nullable() }),
);
export type BulkAssignSalesRepRequest = z.input<typeof bulkAssignSalesRepRequestSchema>;

/** The only way to change a status, also that of a single account. */
export const bulkStatusUpdateRequestSchema = schema(() =>
  z.object({
    accountIds: accountIds(),
    status: currentAccountStatusSchema,
    reason: optionalText(500),
  }),
);
export type BulkStatusUpdateRequest = z.input<typeof bulkStatusUpdateRequestSchema>;

/** The filters of a list, kept under a name. */
export const createSavedFilterViewRequestSchema = schema(() =>
  z.object({
    /** The list that the view belongs to. */
    tableKey: requiredText(60),
    name: requiredText(100),
    filterJson: z.record(z.string(), z.unknown()),
    isDefault: z.boolean().default(false),
    /** With the other users of the company. */
    isShared: z.boolean().default(false),
  }),
);
export type CreateSavedFilterViewRequest = z.input<typeof createSavedFilterViewRequestSchema>;

export const updateSavedFilterViewRequestSchema = schema(() =>
  partialOf(createSavedFilterViewRequestSchema.omit({ tableKey: true })),
);
export type UpdateSavedFilterViewRequest = z.input<typeof updateSavedFilterViewRequestSchema>;
