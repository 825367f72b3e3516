/*
 * Validates requests that create or change companies, branches, fiscal periods and roles, and
 * names the tenant headers. Update schemas for companies and branches are derived from the create
 * schemas, so a rule changed there applies to both.
 */
import { codeSchema, taxIdentifierSchema } from './common';
import { blankToAbsent, blankToNull, id, partialOf, schema } from './common/schema';
import { clearableEmail, clearableText, currencyText, optionalText } from './common/texts';
import { z } from './common/zod';

/** The headers that say for which organization, company, branch and fiscal period a request is made. */
export const TENANT_HEADERS = {
  ORGANIZATION_ID: 'x-organization-id',
  COMPANY_ID: 'x-company-id',
  BRANCH_ID: 'x-branch-id',
  FISCAL_PERIOD_ID: 'x-fiscal-period-id',
} as const;

/**
 * Trimming comes before the length check, so " A " counts as one character and fails. Blank tax
 * fields are treated as missing, so they cannot clear a stored value.
 */
export const createCompanyRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2, 'Şirket adı en az 2 karakter olmalıdır.'),
    taxIdentifier: blankToAbsent(taxIdentifierSchema.optional()),
    taxOffice: blankToAbsent(z.string().trim().optional()),
    defaultCurrency: currencyText().default('TRY'),
    timezone: z.string().trim().default('Europe/Istanbul'),
  }),
);
export type CreateCompanyRequest = z.input<typeof createCompanyRequestSchema>;

/**
 * Makes the fields optional and leaves the defaults out: parsing {} gives {}, not TRY and a time
 * zone.
 */
export const updateCompanyRequestSchema = schema(() => partialOf(createCompanyRequestSchema));
export type UpdateCompanyRequest = z.input<typeof updateCompanyRequestSchema>;

/**
 * Blank text in a clearable field becomes null, whereas a field left out stays absent; updates
 * rely on that difference.
 */
export const createBranchRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2),
    code: codeSchema,
    isHeadquarters: z.boolean().default(false),
    city: clearableText(100),
    district: clearableText(100),
    addressLine1: clearableText(255),
    phone: clearableText(32),
    email: clearableEmail(),
    managerUserId: blankToNull(id().nullish()),
    isActive: z.boolean().optional(),
    notes: clearableText(1000),
  }),
);
export type CreateBranchRequest = z.input<typeof createBranchRequestSchema>;

export const updateBranchRequestSchema = schema(() => partialOf(createBranchRequestSchema));
export type UpdateBranchRequest = z.input<typeof updateBranchRequestSchema>;

export const createFiscalPeriodRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2),
    startDate: z.string().trim(),
    endDate: z.string().trim(),
  }),
);
export type CreateFiscalPeriodRequest = z.input<typeof createFiscalPeriodRequestSchema>;

/**
 * Without `permissionKeys` a role starts with an empty list.
 */
export const createRoleRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2).max(60),
    description: optionalText(255),
    permissionKeys: z.array(z.string()).default([]),
  }),
);
export type CreateRoleRequest = z.input<typeof createRoleRequestSchema>;

/** The keys replace those that the role had. */
export const updateRolePermissionsRequestSchema = schema(() =>
  z.object({ permissionKeys: z.array(z.string()) }),
);
/**
 * The list is required here, unlike on creation: a default of [] would let a request that forgot
 * it strip the role of its keys.
 */
export type UpdateRolePermissionsRequest = z.input<typeof updateRolePermissionsRequestSchema>;
