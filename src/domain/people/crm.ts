/*
 * Describes the sales pipeline and the activities recorded around it, as lists of allowed values
 * with their labels and as schemas for the requests. The types are derived from the lists, so a
 * new stage doesn't compile until it has a tone and a probability. The schemas trim texts and fill
 * in defaults, and checks that join two fields see the cleaned values. The exported request types
 * describe the input, where fields with a default may be left out.
 */
import { isoDateSchema, paginationQuerySchema } from '../core/common';
import { centAmount } from '../core/common/decimals';
import { labelled } from '../core/common/open-table';
import { id, schema, wholeNumber } from '../core/common/schema';
import { clearableEmail, currencyText, nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** The stages of the sales pipeline. An opportunity may move from any of them to any other. */
export const CRM_STAGES = ['NEW', 'QUALIFIED', 'PROPOSAL', 'NEGOTIATION', 'WON', 'LOST'] as const;
/**
 * A union of the texts in the list. It depends on `as const`; without that it would be any string.
 */
export type CrmStage = (typeof CRM_STAGES)[number];
export const crmStageSchema = schema(() => z.enum(CRM_STAGES));

export const CRM_STAGE_LABELS = labelled<CrmStage>({
  NEW: 'Yeni',
  QUALIFIED: 'Nitelikli',
  PROPOSAL: 'Teklif',
  NEGOTIATION: 'Pazarlık',
  WON: 'Kazanıldı',
  LOST: 'Kaybedildi',
});

/**
 * `satisfies` demands a tone for each stage but keeps the exact texts as types, so that a reader
 * gets "info", "success" or "error" and not just a string.
 */
export const CRM_STAGE_TONES = {
  NEW: 'info',
  QUALIFIED: 'info',
  PROPOSAL: 'info',
  NEGOTIATION: 'info',
  WON: 'success',
  LOST: 'error',
} as const satisfies Record<CrmStage, string>;

/** The chance in percent that an opportunity in the stage is won. */
export const CRM_STAGE_PROBABILITY: Record<CrmStage, number> = {
  NEW: 10,
  QUALIFIED: 25,
  PROPOSAL: 50,
  NEGOTIATION: 75,
  WON: 100,
  LOST: 0,
};

/**
 * The stages in which an opportunity is neither won nor lost. The list is kept by hand: a new
 * stage doesn't count as open until it is added here, and the compiler won't ask for it.
 */
export const OPEN_CRM_STAGES: readonly CrmStage[] = ['NEW', 'QUALIFIED', 'PROPOSAL', 'NEGOTIATION'];

export const CRM_ACTIVITY_TYPES = ['CALL', 'MEETING', 'VISIT', 'EMAIL', 'NOTE'] as const;
export type CrmActivityType = (typeof CRM_ACTIVITY_TYPES)[number];
export const crmActivityTypeSchema = schema(() => z.enum(CRM_ACTIVITY_TYPES));

export const CRM_ACTIVITY_TYPE_LABELS = labelled<CrmActivityType>({
  CALL: 'Telefon',
  MEETING: 'Toplantı',
  VISIT: 'Ziyaret',
  EMAIL: 'E-posta',
  NOTE: 'Not',
});

/** Suggestions for the source of an opportunity, which is free text. */
export const CRM_SOURCES = [
  'Web sitesi',
  'Telefon',
  'Referans',
  'Fuar',
  'Sosyal medya',
  'Mevcut müşteri',
  'Diğer',
] as const;

/**
 * Without a scope the query asks for the user's own opportunities; the others have to be requested
 * with "all". OPEN is a filter and no stage, so it is added here and not to `CRM_STAGES`, where it
 * could be saved with an opportunity.
 */
export const crmOpportunityListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    scope: z.enum(['mine', 'all']).default('mine'),
    stage: z.enum([...CRM_STAGES, 'OPEN']).optional(),
    ownerId: id().optional(),
    currentAccountId: id().optional(),
    search: optionalText(100),
  }),
);
export type CrmOpportunityListQuery = z.input<typeof crmOpportunityListQuerySchema>;

/**
 * An opportunity needs a current account or the name of a prospect, and may have both. If both are
 * missing, the error is shown at `prospectName`. A missing probability stays missing: the schema
 * doesn't take it from `CRM_STAGE_PROBABILITY`.
 */
export const createCrmOpportunityRequestSchema = schema(() =>
  z
    .object({
      title: z.string().trim().min(2, 'Başlık en az 2 karakter olmalıdır.').max(200),
      currentAccountId: id().nullish(),
      /** The firm or person, where there is no current account yet. */
      prospectName: nullableText(200),
      contactName: nullableText(120),
      phone: nullableText(32),
      email: clearableEmail(),
      stage: crmStageSchema.default('NEW'),
      amount: centAmount().default('0'),
      currency: currencyText().default('TRY'),
      probability: wholeNumber().min(0).max(100).optional(),
      expectedCloseDate: isoDateSchema.nullish(),
      ownerId: id().optional(),
      source: nullableText(80),
      description: nullableText(4000),
    })
    .refine(({ currentAccountId, prospectName }) => currentAccountId || prospectName, {
      path: ['prospectName'],
      error: 'Cari seçin veya aday firma/kişi adını yazın.',
    }),
);
export type CreateCrmOpportunityRequest = z.input<typeof createCrmOpportunityRequestSchema>;

/** An update carries the whole opportunity. */
export const updateCrmOpportunityRequestSchema = createCrmOpportunityRequestSchema;
/**
 * The defaults apply to updates too. One that is sent without a stage or an amount parses as NEW
 * and "0", so a caller has to send the present values along to keep them.
 */
export type UpdateCrmOpportunityRequest = CreateCrmOpportunityRequest;

/**
 * Only a move to LOST needs a reason: "Fiyat" passes with five characters, "ab" doesn't. The
 * reason falls back to an empty text inside the check, so that a missing one is refused there
 * instead of failing at `length`.
 */
export const moveCrmOpportunityRequestSchema = schema(() =>
  z
    .object({ stage: crmStageSchema, lostReason: optionalText(500) })
    .refine(({ stage, lostReason = '' }) => stage !== 'LOST' || lostReason.length >= 3, {
      path: ['lostReason'],
      error: 'Kaybetme nedeni en az 3 karakter olmalıdır.',
    }),
);
export type MoveCrmOpportunityRequest = z.input<typeof moveCrmOpportunityRequestSchema>;

/**
 * Coercion accepts input of any type, so `mine` names boolean and string itself to keep the type
 * of the query narrow.
 */
export const crmActivityListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    opportunityId: id().optional(),
    currentAccountId: id().optional(),
    type: crmActivityTypeSchema.optional(),
    /** Only the user's own. Sent as "true" or not at all: any text but the empty one turns it on. */
    mine: z.coerce.boolean<boolean | string>().optional(),
  }),
);
export type CrmActivityListQuery = z.input<typeof crmActivityListQuerySchema>;

/**
 * Neither link is required, so an activity may stand without an opportunity and without an
 * account. The time is a full ISO date and time, with Z or an offset such as +03:00; a date alone
 * is refused.
 */
export const createCrmActivityRequestSchema = schema(() =>
  z.object({
    type: crmActivityTypeSchema,
    subject: z.string().trim().min(2, 'Konu en az 2 karakter olmalıdır.').max(200),
    notes: nullableText(4000),
    activityAt: z.iso.datetime({ offset: true }).optional(),
    opportunityId: id().nullish(),
    currentAccountId: id().nullish(),
  }),
);
export type CreateCrmActivityRequest = z.input<typeof createCrmActivityRequestSchema>;
