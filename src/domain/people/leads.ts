/*
 * Describes a lead as it is sent in, searched for and worked on, with Turkish labels for its fixed
 * choices. The enums of type, status and contact preference are the shared base: a new lead falls
 * back to a demo request, the list query filters by type and status, and an update may set the
 * status. The request types are the input side of their schemas, so a field with a default is
 * optional for the sender but present once parsed.
 */
import { emailSchema, messages, paginationQuerySchema, trPhoneSchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { blankToAbsent, coercedWholeNumber, id, schema } from '../core/common/schema';
import { nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** Leads are demo requests and messages that prospective customers send from the public web site. */
export const leadTypeSchema = schema(() =>
  z.enum(['DEMO_REQUEST', 'GENERAL_CONTACT', 'SALES_INQUIRY', 'TECHNICAL_PARTNERSHIP']),
);
export type LeadType = z.infer<typeof leadTypeSchema>;

export const LEAD_TYPE_LABELS = labelled<LeadType>({
  DEMO_REQUEST: 'Demo Talebi',
  GENERAL_CONTACT: 'Genel İletişim',
  SALES_INQUIRY: 'Satış Talebi',
  TECHNICAL_PARTNERSHIP: 'Teknik İş Birliği',
});

/**
 * Only the list query and the update use this. The create request names no status, and z.object
 * drops keys that it does not name, so a status sent along with a new lead is lost.
 */
export const leadStatusSchema = schema(() =>
  z.enum(['NEW', 'CONTACTED', 'QUALIFIED', 'WON', 'LOST', 'SPAM']),
);
export type LeadStatus = z.infer<typeof leadStatusSchema>;

export const LEAD_STATUS_LABELS = labelled<LeadStatus>({
  NEW: 'Yeni',
  CONTACTED: 'İletişime Geçildi',
  QUALIFIED: 'Nitelikli',
  WON: 'Kazanıldı',
  LOST: 'Kaybedildi',
  SPAM: 'Spam',
});

export const leadContactPreferenceSchema = schema(() => z.enum(['EMAIL', 'PHONE', 'EITHER']));
export type LeadContactPreference = z.infer<typeof leadContactPreferenceSchema>;

export const LEAD_CONTACT_PREFERENCE_LABELS = labelled<LeadContactPreference>({
  EMAIL: 'E-posta',
  PHONE: 'Telefon',
  EITHER: 'Farketmez',
});

/** The company sizes on offer. */
export const LEAD_EMPLOYEE_RANGES = ['1-10', '11-50', '51-200', '201-500', '500+'] as const;

/**
 * The create request does not hold `interestedModules` to these keys: it takes up to 20 texts of 1
 * to 60 characters. A lead can therefore name a module that has no label here.
 */
export const LEAD_MODULE_INTERESTS = [
  'finans',
  'cari-hesaplar',
  'satis',
  'satin-alma',
  'stok-depo',
  'fatura-e-belge',
  'crm',
  'insan-kaynaklari',
  'uretim',
  'servis',
  'raporlama',
  'sistem-yonetimi',
] as const;
export type LeadModuleInterest = (typeof LEAD_MODULE_INTERESTS)[number];

/**
 * Typed by the list above, so a module added there without a label does not compile. The map made
 * from it is keyed by any string, and a lookup gives undefined for an unknown key.
 */
const moduleLabels: Record<LeadModuleInterest, string> = {
  finans: 'Finans Yönetimi',
  'cari-hesaplar': 'Cari Hesaplar',
  satis: 'Satış Yönetimi',
  'satin-alma': 'Satın Alma',
  'stok-depo': 'Stok, Depo ve Araç Stoğu',
  'fatura-e-belge': 'Fatura ve e-Belge',
  crm: 'Müşteri İlişkileri (CRM)',
  'insan-kaynaklari': 'Personel ve İK',
  uretim: 'Üretim Yönetimi',
  servis: 'Servis Yönetimi',
  raporlama: 'Raporlama',
  'sistem-yonetimi': 'Sistem Yönetimi',
};

/**
 * A map, because the keys of a lead come from outside: looked up in a plain object, a text
 * like "__proto__" would find something that is no label.
 */
export const LEAD_MODULE_LABELS: ReadonlyMap<string, string> = new Map(Object.entries(moduleLabels));

/** The modules that the form offers: all of them. */
export const LEAD_AVAILABLE_MODULES: readonly LeadModuleInterest[] = [...LEAD_MODULE_INTERESTS];

/**
 * Name, e-mail and consent are required. Trimming comes before the length checks, so " a " counts
 * as one letter and is refused as a name. A blank phone counts as absent, where the phone rule
 * alone would refuse it.
 */
export const createLeadRequestSchema = schema(() =>
  z.object({
    type: leadTypeSchema.default('DEMO_REQUEST'),
    fullName: z.string().trim().min(2, messages.required).max(150),
    companyName: optionalText(200),
    email: emailSchema.max(255),
    phone: blankToAbsent(trPhoneSchema.optional()),
    industry: optionalText(100),
    employeeRange: optionalText(40),
    estimatedUserCount: coercedWholeNumber().min(1).max(1_000_000).optional(),
    interestedModules: z.array(z.string().trim().min(1).max(60)).max(20).default([]),
    currentSoftware: optionalText(200),
    contactPreference: leadContactPreferenceSchema.optional(),
    message: optionalText(2000),
    consentAccepted: z.literal(true, 'Devam etmek için KVKK aydınlatma metnini onaylamanız gerekir.'),
    website: z.string().max(200).optional(),
    /** Where the lead came from. */
    source: z.string().trim().max(60).default('website'),
  }),
);
export type CreateLeadRequest = z.input<typeof createLeadRequestSchema>;

/**
 * Spreading the shape puts paging and filters into one flat object. The two dates are only
 * trimmed, so an empty or unreadable text passes through as it is.
 */
export const leadListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    status: leadStatusSchema.optional(),
    type: leadTypeSchema.optional(),
    dateFrom: z.string().trim().optional(),
    dateTo: z.string().trim().optional(),
  }),
);
export type LeadListQuery = z.input<typeof leadListQuerySchema>;

/**
 * `assignedToUserId` may be null or left out, and parsing keeps the two apart.
 */
export const updateLeadRequestSchema = schema(() =>
  z.object({
    status: leadStatusSchema.optional(),
    assignedToUserId: id().nullish(),
    internalNote: nullableText(2000),
  }),
);
export type UpdateLeadRequest = z.input<typeof updateLeadRequestSchema>;
