/*
 * Defines the types and statuses of e-documents with their labels and code lists, and the schemas
 * that check settings, creation, status changes, list queries and e-ledger queries. The literal
 * tuples come first, and the union types and enum schemas are derived from them. A create request
 * is checked field by field within its blocks, and refinements then tie its type to the block it
 * needs: export for EIHRACAT, despatch with a driver or carrier for EIRSALIYE. Parsing also trims
 * texts and fills defaults, so code that relies on those must go on with the parsed result and not
 * with the raw input.
 */
import { isoDateSchema, paginationQuerySchema } from '../core/common';
import { labelled, openTable } from '../core/common/open-table';
import { coercedWholeNumber, id, schema } from '../core/common/schema';
import { optionalText, requiredText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { calendarYear, defaultedText } from './field-rules';
import type { TradeDocumentKind } from './trade-documents';

export const EDOCUMENT_TYPES = ['EFATURA', 'EARSIV', 'EIHRACAT', 'EIRSALIYE', 'ESMM', 'EMUSTAHSIL'] as const;
/**
 * A value added to the tuple widens this union, and EDOCUMENT_SOURCE_KINDS then stops compiling
 * until it has an entry for it. The series object in the settings spells out its keys by hand, so
 * it has to be extended separately, in both the shape and the default.
 */
export type EDocumentType = (typeof EDOCUMENT_TYPES)[number];

export const EDOCUMENT_TYPE_LABELS = labelled<EDocumentType>({
  EFATURA: 'e-Fatura',
  EARSIV: 'e-Arşiv Fatura',
  EIHRACAT: 'e-İhracat Faturası',
  EIRSALIYE: 'e-İrsaliye',
  ESMM: 'e-Serbest Meslek Makbuzu',
  EMUSTAHSIL: 'e-Müstahsil Makbuzu',
});

/** The kinds of trade document that each type is made from. */
export const EDOCUMENT_SOURCE_KINDS: Record<EDocumentType, readonly TradeDocumentKind[]> = {
  EFATURA: ['SALES_INVOICE', 'PURCHASE_RETURN'],
  EARSIV: ['SALES_INVOICE', 'PURCHASE_RETURN'],
  EIHRACAT: ['SALES_INVOICE'],
  EIRSALIYE: ['SALES_DELIVERY', 'PURCHASE_DELIVERY_RETURN'],
  ESMM: ['SALES_INVOICE'],
  EMUSTAHSIL: ['PURCHASE_INVOICE'],
};

export const eDocumentTypeSchema = schema(() => z.enum(EDOCUMENT_TYPES));

/**
 * In the transition table below, CANCELLED can be reached from each of the other statuses and
 * leads nowhere. ERROR is the only status that leads back to SENT, which allows another attempt,
 * and nothing leads back to DRAFT.
 */
export const EDOCUMENT_STATUSES = ['DRAFT', 'SENT', 'ACCEPTED', 'REJECTED', 'CANCELLED', 'ERROR'] as const;
export type EDocumentStatus = (typeof EDOCUMENT_STATUSES)[number];

export const EDOCUMENT_STATUS_LABELS = labelled<EDocumentStatus>({
  DRAFT: 'Hazır (gönderilmedi)',
  SENT: 'Gönderildi',
  ACCEPTED: 'Kabul edildi',
  REJECTED: 'Reddedildi',
  CANCELLED: 'İptal',
  ERROR: 'Hata',
});

export const eDocumentStatusSchema = schema(() => z.enum(EDOCUMENT_STATUSES));

/** The statuses allowed next. Users record by hand what happened to a document outside. */
export const EDOCUMENT_TRANSITIONS = openTable<EDocumentStatus, readonly EDocumentStatus[]>(() => [], {
  DRAFT: ['SENT', 'CANCELLED'],
  SENT: ['ACCEPTED', 'REJECTED', 'ERROR', 'CANCELLED'],
  ERROR: ['SENT', 'CANCELLED'],
  ACCEPTED: ['CANCELLED'],
  REJECTED: ['CANCELLED'],
  CANCELLED: [],
});

/** The VAT withholding types of the UBL-TR code lists. */
export const WITHHOLDING_CODES = [
  { code: '601', label: 'Yapım işleri ile mühendislik-mimarlık ve etüt-proje hizmetleri' },
  { code: '602', label: 'Etüt, plan-proje, danışmanlık, denetim ve benzeri hizmetler' },
  { code: '603', label: 'Makine, teçhizat, demirbaş ve taşıtlara ait tadil, bakım ve onarım hizmetleri' },
  { code: '604', label: 'Yemek servis hizmeti' },
  { code: '605', label: 'Organizasyon hizmeti' },
  { code: '606', label: 'İşgücü temin hizmetleri' },
  { code: '607', label: 'Özel güvenlik hizmeti' },
  { code: '608', label: 'Yapı denetim hizmetleri' },
  { code: '609', label: 'Fason tekstil ve konfeksiyon işleri' },
  { code: '610', label: 'Turistik mağazalara verilen müşteri bulma/götürme hizmetleri' },
  { code: '611', label: 'Spor kulüplerinin yayın, reklam ve isim hakkı gelirleri' },
  { code: '612', label: 'Temizlik hizmeti' },
  { code: '613', label: 'Çevre ve bahçe bakım hizmetleri' },
  { code: '614', label: 'Servis taşımacılığı hizmeti' },
  { code: '615', label: 'Her türlü baskı ve basım hizmetleri' },
  { code: '616', label: 'Diğer hizmetler' },
  { code: '617', label: 'Hurda metalden elde edilen külçe teslimleri' },
  {
    code: '618',
    label:
      'Hurda metalden elde edilenler dışındaki bakır, çinko, demir-çelik, alüminyum ve kurşun külçe teslimi',
  },
  { code: '619', label: 'Bakır, çinko ve alüminyum ürünlerinin teslimi' },
  { code: '620', label: 'İstisnadan vazgeçenlerin hurda ve atık teslimi' },
  {
    code: '621',
    label:
      'Metal, plastik, lastik, kauçuk, kâğıt, cam hurda ve atıkları ile bunlardan elde edilen hammadde teslimi',
  },
  { code: '622', label: 'Pamuk, tiftik, yün ve yapağı ile ham post ve deri teslimleri' },
  { code: '623', label: 'Ağaç ve orman ürünleri teslimi' },
  { code: '624', label: 'Yük taşımacılığı hizmeti' },
  { code: '625', label: 'Ticari reklam hizmetleri' },
  { code: '626', label: 'Diğer teslimler' },
  { code: '627', label: 'Demir-çelik ürünlerinin teslimi' },
] as const;

/**
 * This list also feeds the enum in exportBlock, so a term that is not here is refused in an export
 * request.
 */
export const INCOTERMS = [
  'EXW',
  'FCA',
  'FAS',
  'FOB',
  'CFR',
  'CIF',
  'CPT',
  'CIP',
  'DAP',
  'DPU',
  'DDP',
] as const;
export type Incoterm = (typeof INCOTERMS)[number];

/** Codes of UN/ECE Recommendation 19. */
export const TRANSPORT_MODES = [
  { code: '1', label: 'Denizyolu' },
  { code: '2', label: 'Demiryolu' },
  { code: '3', label: 'Karayolu' },
  { code: '4', label: 'Havayolu' },
  { code: '5', label: 'Posta' },
  { code: '7', label: 'Sabit taşıma tesisatı' },
] as const;

/**
 * The order matters: trimming and upper-casing run before the pattern, so " ear " becomes "EAR"
 * and passes, while "EA" and "EAŞ" fail. There is no default here, so once a series object is
 * given it must hold a valid code for every type. The built-in codes apply only when the whole
 * object is absent.
 */
const seriesCode = () =>
  z
    .string()
    .trim()
    .toUpperCase()
    .regex(/^[A-Z0-9]{3}$/, 'Seri 3 karakter (harf/rakam) olmalıdır.');

/** The sender's address and contacts on every e-document, and how its documents are numbered. */
export const eDocumentSettingsSchema = schema(() =>
  z.object({
    street: defaultedText(200),
    buildingNumber: defaultedText(20),
    district: defaultedText(100),
    city: defaultedText(100),
    postalCode: defaultedText(10),
    phone: defaultedText(32),
    email: defaultedText(200),
    website: defaultedText(200),
    mersisNo: defaultedText(16),
    tradeRegistryNo: defaultedText(30),
    eInvoiceRegistered: z.boolean().default(false),
    series: z
      .object({
        EFATURA: seriesCode(),
        EARSIV: seriesCode(),
        EIHRACAT: seriesCode(),
        EIRSALIYE: seriesCode(),
        ESMM: seriesCode(),
        EMUSTAHSIL: seriesCode(),
      })
      .default({
        EFATURA: 'EFT',
        EARSIV: 'EAR',
        EIHRACAT: 'EIH',
        EIRSALIYE: 'EIR',
        ESMM: 'SMM',
        EMUSTAHSIL: 'MUS',
      }),
    /** MANUAL: the user downloads the XML and uploads it to the integrator. */
    integrator: z.enum(['MANUAL']).default('MANUAL'),
  }),
);
/**
 * Inferred from the output side, so fields with a default are present here, and parsing an empty
 * object already gives complete settings. The request types further down use z.input instead,
 * where such fields may be left out.
 */
export type EDocumentSettings = z.infer<typeof eDocumentSettingsSchema>;

/**
 * Built without a default, so leaving the block out stays distinguishable from sending one, which
 * the EIHRACAT refinement depends on. The tariff number is kept as text, so leading zeros survive;
 * it needs exactly 12 digits after trimming, and 11 are refused. The minimum lengths also count
 * trimmed text, so a buyer name of one letter between spaces fails.
 */
const exportBlock = () =>
  z.object({
    incoterms: z.enum(INCOTERMS),
    transportMode: z.string().regex(/^[1-9]$/),
    /** The customs tariff position. */
    gtip: z
      .string()
      .trim()
      .regex(/^\d{12}$/, 'GTİP 12 haneli olmalıdır.'),
    buyerName: z.string().trim().min(2).max(200),
    buyerCountry: z.string().trim().min(2).max(100),
    buyerCity: requiredText(100),
    buyerAddress: defaultedText(300),
  });

/**
 * Driver and carrier fields fall back to empty strings, so the block parses with neither of them
 * filled in. The two numbers have no pattern here on purpose of the joint check:
 * namesDriverOrCarrier tests them, and a malformed one gives the message about driver or carrier
 * instead of one on its own field.
 */
const despatchBlock = () =>
  z.object({
    despatchDate: isoDateSchema,
    despatchTime: z.string().regex(/^\d{2}:\d{2}$/, 'Saat SS:DD biçiminde olmalıdır.'),
    plate: defaultedText(20),
    driverFirstName: defaultedText(60),
    driverFamilyName: defaultedText(60),
    driverTckn: z.string().trim().default(''),
    carrierName: defaultedText(200),
    carrierTaxId: z.string().trim().default(''),
  });

/**
 * One complete set is enough: first name, family name and an 11-digit number for a driver, or a
 * name and a 10 or 11-digit number for a carrier. A half-filled driver does no harm beside a
 * complete carrier. With driver number "1234567890" and no carrier, both sides are false. The
 * comparisons with '' rely on the defaults of despatchBlock having been applied.
 */
function namesDriverOrCarrier(despatch: z.infer<ReturnType<typeof despatchBlock>>): boolean {
  const { driverFirstName, driverFamilyName, driverTckn, carrierName, carrierTaxId } = despatch;
  return (
    (driverFirstName !== '' && driverFamilyName !== '' && /^\d{11}$/.test(driverTckn)) ||
    (carrierName !== '' && /^\d{10,11}$/.test(carrierTaxId))
  );
}

/**
 * The refinements don't stop at the first failure, so the last one has to let a missing despatch
 * through. Without its !despatch test, an EIRSALIYE request with no block would hand undefined to
 * namesDriverOrCarrier, which destructures it and would throw. As written, that request gets just
 * the message of the second refinement. A block that the type doesn't need is accepted, though its
 * own fields must still be valid: an EFATURA with a despatch that names no driver passes.
 */
export const createEDocumentRequestSchema = schema(() =>
  z
    .object({
      tradeDocumentId: id(),
      type: eDocumentTypeSchema,
      /** The buyer may reject a TICARIFATURA, but not a TEMELFATURA. */
      profile: z.enum(['TEMELFATURA', 'TICARIFATURA']).default('TICARIFATURA'),
      /** How an e-archive invoice reaches the buyer. */
      sendType: z.enum(['ELEKTRONIK', 'KAGIT']).default('ELEKTRONIK'),
      withholdingCode: z
        .string()
        .trim()
        .regex(/^\d{3}$/, 'Tevkifat kodu 3 haneli olmalıdır.')
        .optional(),
      /** The income tax withheld on a receipt, in percent. */
      incomeWithholdingRate: z
        .string()
        .trim()
        .regex(/^\d{1,2}(\.\d{1,2})?$/, 'Geçerli bir oran girin.')
        .optional(),
      export: exportBlock().optional(),
      despatch: despatchBlock().optional(),
    })
    .refine(({ type, export: block }) => type !== 'EIHRACAT' || block, {
      path: ['export'],
      error: 'İhracat bilgileri (teslim şekli, GTİP, alıcı) zorunludur.',
    })
    .refine(({ type, despatch }) => type !== 'EIRSALIYE' || despatch, {
      path: ['despatch'],
      error: 'Sevk tarihi ve taşıma bilgileri zorunludur.',
    })
    .refine(({ type, despatch }) => type !== 'EIRSALIYE' || !despatch || namesDriverOrCarrier(despatch), {
      path: ['despatch'],
      error: 'Şoför (ad, soyad, TCKN) veya taşıyıcı firma (ad, VKN) girilmelidir.',
    }),
);
/**
 * What a caller sends: profile and sendType may be omitted here, while the parsed request has them
 * filled in.
 */
export type CreateEDocumentRequest = z.input<typeof createEDocumentRequestSchema>;

/**
 * Accepts every known status, whatever the document's present one is. Whether the move is allowed
 * depends on that present status, which the request doesn't carry; EDOCUMENT_TRANSITIONS holds the
 * permitted moves.
 */
export const changeEDocumentStatusRequestSchema = schema(() =>
  z.object({
    status: eDocumentStatusSchema,
    /** The integrator's answer, or why the document is cancelled. */
    message: optionalText(500),
  }),
);
export type ChangeEDocumentStatusRequest = z.input<typeof changeEDocumentStatusRequestSchema>;

/**
 * Spreading the shape puts the paging fields beside the filters in one flat query. Only the fields
 * come along, so a rule set on the paging schema as a whole would have to be repeated here.
 */
export const eDocumentListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    type: eDocumentTypeSchema.optional(),
    status: eDocumentStatusSchema.optional(),
    search: optionalText(100),
    tradeDocumentId: id().optional(),
  }),
);
export type EDocumentListQuery = z.input<typeof eDocumentListQuerySchema>;

/** Asks for a month of the e-ledger: the journal (YEVMIYE) or the general ledger (KEBIR). */
export const eDefterQuerySchema = schema(() =>
  z.object({
    year: calendarYear(),
    month: coercedWholeNumber().min(1).max(12),
    kind: z.enum(['YEVMIYE', 'KEBIR']),
  }),
);
/**
 * The query as it is before coercion: the texts "2025" and "12" are accepted. The year runs from
 * 2000 to 2100 and the month from 1 to 12, ends included, so month 13 or year 1999 is refused.
 */
export type EDefterQuery = z.input<typeof eDefterQuerySchema>;
