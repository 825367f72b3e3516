/*
 * Sets the rules for requests that create or change accounts and what hangs on them, such as
 * groups, payment terms, contacts, addresses and notes. The create schemas trim texts and fill in
 * defaults. Most update schemas are derived from them with partialOf, which makes the fields
 * optional and leaves the defaults out, so a field that wasn't sent stays absent after parsing. A
 * rule changed in a create schema therefore reaches its update as well, except where the update
 * replaces the field. The exported request types describe the input before parsing, so fields with
 * defaults may be missing in them.
 */
import { codeSchema, ibanSchema, moneyAmountSchema, taxIdentifierSchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { coercedWholeNumber, id, partialOf, schema, wholeNumber } from '../core/common/schema';
import { hexColor, optionalText, requiredText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { currencyCodeSchema } from '../core/currencies';
import { percentText } from './field-rules';

/** A legal entity, known by its trade name, or a person. */
export const CURRENT_ACCOUNT_KINDS = ['CORPORATE', 'INDIVIDUAL'] as const;
/**
 * Comes from the array, so a value added there reaches this type and the enum schema together.
 */
export type CurrentAccountKind = (typeof CURRENT_ACCOUNT_KINDS)[number];
export const currentAccountKindSchema = schema(() => z.enum(CURRENT_ACCOUNT_KINDS));

export const CURRENT_ACCOUNT_KIND_LABELS = labelled<CurrentAccountKind>({
  CORPORATE: 'Kurumsal',
  INDIVIDUAL: 'Bireysel',
});

/**
 * An account holds one of these, so a customer that is also a supplier is BOTH rather than two
 * entries.
 */
export const CURRENT_ACCOUNT_TYPES = ['CUSTOMER', 'SUPPLIER', 'BOTH', 'OTHER'] as const;
export type CurrentAccountType = (typeof CURRENT_ACCOUNT_TYPES)[number];
export const currentAccountTypeSchema = schema(() => z.enum(CURRENT_ACCOUNT_TYPES));

export const CURRENT_ACCOUNT_TYPE_LABELS = labelled<CurrentAccountType>({
  CUSTOMER: 'Müşteri',
  SUPPLIER: 'Tedarikçi',
  BOTH: 'Müşteri + Tedarikçi',
  OTHER: 'Diğer',
});

/** Any status may follow any other. New accounts are active. */
export const CURRENT_ACCOUNT_STATUSES = ['ACTIVE', 'PASSIVE', 'BLOCKED'] as const;
export type CurrentAccountStatus = (typeof CURRENT_ACCOUNT_STATUSES)[number];
/**
 * Neither the create nor the update request of an account has a status field; one that is sent
 * there is dropped in parsing.
 */
export const currentAccountStatusSchema = schema(() => z.enum(CURRENT_ACCOUNT_STATUSES));

export const CURRENT_ACCOUNT_STATUS_LABELS = labelled<CurrentAccountStatus>({
  ACTIVE: 'Aktif',
  BLOCKED: 'Bloke',
  PASSIVE: 'Pasif',
});

/** A private note is seen by its author alone. */
export const NOTE_PRIVACY_LEVELS = ['PUBLIC', 'PRIVATE'] as const;
export type NotePrivacyLevel = (typeof NOTE_PRIVACY_LEVELS)[number];
export const notePrivacyLevelSchema = schema(() => z.enum(NOTE_PRIVACY_LEVELS));

/**
 * Optional covers only a missing value: a blank text is trimmed and then fails the email check, so
 * callers must leave the field out.
 */
const optionalEmail = () => z.string().trim().email().optional();

/**
 * A group without a parent may send null or leave parentId out; both pass.
 */
export const createCurrentAccountGroupRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2),
    code: codeSchema,
    parentId: id().nullish(),
  }),
);
export type CreateCurrentAccountGroupRequest = z.input<typeof createCurrentAccountGroupRequestSchema>;

export const updateCurrentAccountGroupRequestSchema = schema(() =>
  partialOf(createCurrentAccountGroupRequestSchema),
);
export type UpdateCurrentAccountGroupRequest = z.input<typeof updateCurrentAccountGroupRequestSchema>;

/** Moves every member of a group to another one, or with null out of any group. */
export const moveCurrentAccountGroupMembersRequestSchema = schema(() =>
  z.object({ targetGroupId: id().nullable() }),
);
export type MoveCurrentAccountGroupMembersRequest = z.input<
  typeof moveCurrentAccountGroupMembersRequestSchema
>;

/**
 * netDays takes both of its ends, 0 and 3650.
 */
export const createPaymentTermRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2),
    netDays: coercedWholeNumber().min(0).max(3650),
    description: optionalText(255),
    isActive: z.boolean().default(true),
  }),
);
export type CreatePaymentTermRequest = z.input<typeof createPaymentTermRequestSchema>;

/**
 * Renaming a term that is switched off doesn't switch it on again, because the default of isActive
 * isn't carried over.
 */
export const updatePaymentTermRequestSchema = schema(() => partialOf(createPaymentTermRequestSchema));
export type UpdatePaymentTermRequest = z.input<typeof updatePaymentTermRequestSchema>;

export const createCurrentAccountTagRequestSchema = schema(() =>
  z.object({
    name: requiredText(60),
    color: z.string().trim().regex(hexColor).optional(),
  }),
);
export type CreateCurrentAccountTagRequest = z.input<typeof createCurrentAccountTagRequestSchema>;

/** The service gives the account its code and status. */
export const createCurrentAccountRequestSchema = schema(() =>
  z.object({
    kind: currentAccountKindSchema.default('CORPORATE'),
    type: currentAccountTypeSchema.default('CUSTOMER'),
    name: z.string().trim().min(2).max(200),
    legalName: optionalText(255),
    taxIdentifier: taxIdentifierSchema.optional(),
    taxOffice: optionalText(100),
    groupId: id().nullish(),
    paymentTermId: id().nullish(),
    branchId: id().nullish(),
    salesRepId: id().nullish(),
    currency: currencyCodeSchema.default('TRY'),
    riskLimit: moneyAmountSchema.nullish(),
    discountRate: percentText(2, 'İskonto 0 ile 100 arasında olmalıdır.').optional(),
    salesPriceListId: id().nullish(),
    purchasePriceListId: id().nullish(),
    /** Which of a product's three prices the account buys at. */
    priceLevel: coercedWholeNumber().min(1).max(3).optional(),
    phone: optionalText(32),
    email: optionalEmail(),
    website: optionalText(255),
    iban: ibanSchema.optional(),
    tagIds: z.array(id()).default([]),
  }),
);
/**
 * As the input type, it lets a caller send just a name; kind, type, currency and tagIds are filled
 * in when the request is parsed.
 */
export type CreateCurrentAccountRequest = z.input<typeof createCurrentAccountRequestSchema>;

/** A text that an update may change but not take away. */
const keptText = (rule: z.ZodType<string, string>) =>
  z.string().trim().min(1, 'Bu alan boşaltılamaz.').pipe(rule).optional();

/**
 * The spread has to come first, since the later keys replace the optional versions of
 * taxIdentifier, email and iban. Those three may be left out, but a blank text gets the message of
 * keptText; pipe then skips the format rule, so only one message appears. The version is the one
 * required field and must be a real number: 3 passes, "3" doesn't.
 */
export const updateCurrentAccountRequestSchema = schema(() =>
  z.object({
    ...partialOf(createCurrentAccountRequestSchema).shape,
    taxIdentifier: keptText(taxIdentifierSchema),
    email: keptText(z.email()),
    iban: keptText(ibanSchema),
    /** As it was read: the service refuses the update when the record has moved on. */
    version: wholeNumber().min(1),
  }),
);
export type UpdateCurrentAccountRequest = z.input<typeof updateCurrentAccountRequestSchema>;

export const createCurrentAccountContactRequestSchema = schema(() =>
  z.object({
    firstName: requiredText(100),
    lastName: requiredText(100),
    title: optionalText(100),
    phone: optionalText(32),
    email: optionalEmail(),
    isPrimary: z.boolean().default(false),
  }),
);
export type CreateCurrentAccountContactRequest = z.input<typeof createCurrentAccountContactRequestSchema>;

/**
 * extend replaces the email taken from the create schema, so a blank one is refused with the same
 * message as on the account. Unlike the account's update, this one carries no version.
 */
export const updateCurrentAccountContactRequestSchema = schema(() =>
  partialOf(createCurrentAccountContactRequestSchema).extend({ email: keptText(z.email()) }),
);
export type UpdateCurrentAccountContactRequest = z.input<typeof updateCurrentAccountContactRequestSchema>;

/**
 * The billing and shipping flags are independent, so one address may be the default for both. For
 * country only the length of two is checked, not whether such a code exists.
 */
export const createCurrentAccountAddressRequestSchema = schema(() =>
  z.object({
    /** What the address is called, such as "Merkez" or "Depo". */
    label: requiredText(60),
    line1: requiredText(255),
    line2: optionalText(255),
    district: optionalText(100),
    city: requiredText(100),
    postalCode: optionalText(10),
    country: z.string().trim().length(2).default('TR'),
    isDefaultBilling: z.boolean().default(false),
    isDefaultShipping: z.boolean().default(false),
  }),
);
export type CreateCurrentAccountAddressRequest = z.input<typeof createCurrentAccountAddressRequestSchema>;

/**
 * Correcting the city alone leaves country and both default flags out of the parsed request,
 * instead of setting them to TR and false.
 */
export const updateCurrentAccountAddressRequestSchema = schema(() =>
  partialOf(createCurrentAccountAddressRequestSchema),
);
export type UpdateCurrentAccountAddressRequest = z.input<typeof updateCurrentAccountAddressRequestSchema>;

/**
 * A note is public unless the request says otherwise.
 */
export const createCurrentAccountNoteRequestSchema = schema(() =>
  z.object({
    content: requiredText(4000),
    privacyLevel: notePrivacyLevelSchema.default('PUBLIC'),
    noteType: optionalText(40),
    isPinned: z.boolean().default(false),
    reminderAt: z.string().trim().optional(),
  }),
);
export type CreateCurrentAccountNoteRequest = z.input<typeof createCurrentAccountNoteRequestSchema>;

/**
 * Leaving the defaults out matters for privacy: an edit of the content alone must not turn a
 * PRIVATE note into a PUBLIC one.
 */
export const updateCurrentAccountNoteRequestSchema = schema(() =>
  partialOf(createCurrentAccountNoteRequestSchema),
);
export type UpdateCurrentAccountNoteRequest = z.input<typeof updateCurrentAccountNoteRequestSchema>;

/** Links an uploaded file to the account. */
export const attachCurrentAccountFileRequestSchema = schema(() =>
  z.object({
    fileAssetId: id(),
    category: optionalText(60),
  }),
);
export type AttachCurrentAccountFileRequest = z.input<typeof attachCurrentAccountFileRequestSchema>;
