/*
 * Describes how a printed trade document looks and checks such a description before it is saved or
 * previewed. Lists of keys name the parts that can be printed; they feed both the label tables and
 * the switches of the configuration schema. The standard configuration is a complete value of that
 * schema, and the other presets are built by spreading it and replacing some parts. Saving and
 * previewing both embed the same configuration schema, so a rule changed there applies to both.
 */
import { labelled } from '../core/common/open-table';
import { coercedNumber, id, schema } from '../core/common/schema';
import { hexColor } from '../core/common/texts';
import { z } from '../core/common/zod';
import { defaultedText, forEvery } from './field-rules';
import { TRADE_DOCUMENT_KINDS, tradeDocumentKindSchema } from './trade-documents';

export const DOCUMENT_TEMPLATE_LAYOUTS = ['classic', 'sidebar', 'band'] as const;
export type DocumentTemplateLayout = (typeof DOCUMENT_TEMPLATE_LAYOUTS)[number];

export const DOCUMENT_TEMPLATE_LAYOUT_LABELS = labelled<DocumentTemplateLayout>({
  classic: 'Klasik (sade)',
  sidebar: 'Kenar şeritli (Satıcı / Alıcı etiketli)',
  band: 'Renkli üst bant',
});

/**
 * These are the columns to choose from; the printed order comes from the configuration. There are
 * twelve, which is also the maximum in the schema, so a thirteenth key needs that limit raised
 * before all of them fit in one template.
 */
export const DOCUMENT_COLUMN_KEYS = [
  'no',
  'code',
  'name',
  'quantity',
  'unit',
  'unitPrice',
  'discountRate',
  'discountAmount',
  'taxRate',
  'taxAmount',
  'lineNet',
  'lineTotal',
] as const;
export type DocumentColumnKey = (typeof DOCUMENT_COLUMN_KEYS)[number];

export const DOCUMENT_COLUMN_LABELS = labelled<DocumentColumnKey>({
  no: 'No',
  code: 'Kod',
  name: 'Ürün / Hizmet Adı',
  quantity: 'Miktar',
  unit: 'Birim',
  unitPrice: 'B. Fiyat',
  discountRate: 'İsk. Oranı',
  discountAmount: 'İsk. Tutarı',
  taxRate: 'KDV Oranı',
  taxAmount: 'KDV Tutarı',
  lineNet: 'Tutar (KDV hariç)',
  lineTotal: 'Toplam Tutar',
});

/**
 * Each key has a switch and, under the same name, an override in the configuration schema. The
 * switches follow this array by themselves, but the overrides are written out by hand, so a new
 * key has to be added there too. The seller's name has an override and no switch.
 */
export const SELLER_LINE_KEYS = [
  'address',
  'taxOffice',
  'taxNumber',
  'tradeRegistry',
  'mersis',
  'web',
  'email',
  'phone',
] as const;
export type SellerLineKey = (typeof SELLER_LINE_KEYS)[number];

export const SELLER_LINE_LABELS = labelled<SellerLineKey>({
  address: 'Adres',
  taxOffice: 'Vergi Dairesi',
  taxNumber: 'Vergi No',
  tradeRegistry: 'Tic. Sicil No',
  mersis: 'Mersis No',
  web: 'Web',
  email: 'E-Posta',
  phone: 'Tel',
});

/**
 * Unlike the seller's lines, these can only be switched on or off; the configuration has no texts
 * to replace them.
 */
export const BUYER_LINE_KEYS = ['code', 'address', 'taxOffice', 'taxNumber', 'phone', 'email'] as const;
export type BuyerLineKey = (typeof BUYER_LINE_KEYS)[number];

export const BUYER_LINE_LABELS = labelled<BuyerLineKey>({
  code: 'Cari Kodu',
  address: 'Adres',
  taxOffice: 'Vergi Dairesi',
  taxNumber: 'Vergi No',
  phone: 'Tel',
  email: 'E-Posta',
});

/**
 * A key added here becomes a required switch, so a configuration stored without it no longer
 * parses until the switch is added.
 */
export const INFO_ROW_KEYS = [
  'documentType',
  'documentNumber',
  'documentDate',
  'dueDate',
  'externalNumber',
  'salesRep',
  'currency',
] as const;
export type InfoRowKey = (typeof INFO_ROW_KEYS)[number];

export const INFO_ROW_LABELS = labelled<InfoRowKey>({
  documentType: 'Belge Tipi',
  documentNumber: 'Belge No',
  documentDate: 'Belge Tarihi',
  dueDate: 'Vade',
  externalNumber: 'Dış Belge No',
  salesRep: 'Plasiyer',
  currency: 'Para Birimi',
});

/**
 * The tax can appear per rate, as taxBreakdown, or as one sum, as taxTotal. The switches are
 * independent, so turning on one doesn't turn off the other. The grand total isn't among the keys:
 * the configuration gives it a label but no switch.
 */
export const TOTAL_ROW_KEYS = [
  'subtotal',
  'discount',
  'discountedSubtotal',
  'taxBreakdown',
  'taxTotal',
  'withholding',
  'grossTotal',
] as const;
export type TotalRowKey = (typeof TOTAL_ROW_KEYS)[number];

export const TOTAL_ROW_LABELS = labelled<TotalRowKey>({
  subtotal: 'Mal Hizmet Toplam Tutarı',
  discount: 'Toplam İskonto',
  discountedSubtotal: 'İskontolu Toplam',
  taxBreakdown: 'KDV (oran bazında)',
  taxTotal: 'KDV Tutarı',
  withholding: 'Tevkifat',
  grossTotal: 'Vergiler Dahil Toplam Tutar',
});

/**
 * Builds an object with one required boolean per key. There is no default, so a missing switch is
 * an error and not the same as false; this keeps a partial object from hiding rows unnoticed.
 */
const switches = <Key extends string>(keys: readonly Key[]) => z.object(forEvery(keys, () => z.boolean()));

/**
 * Wants the long form: "#222222" passes, "#222" is refused.
 */
const color = () => z.string().regex(hexColor, 'Renk #RRGGBB olmalı');

/**
 * Layout, colours and switches must be sent, while paper, font size and the texts have fallbacks.
 * The font size may arrive as text and has to lie from 7 to 11. Columns are compared by key alone:
 * no, name, no gives a set of two for three columns and is refused, even if their labels differ.
 */
export const documentTemplateConfigSchema = schema(() =>
  z.object({
    layout: z.enum(DOCUMENT_TEMPLATE_LAYOUTS),
    paper: z.enum(['A4', 'A5']).default('A4'),
    fontSize: coercedNumber().min(7).max(11).default(8.5),
    colors: z.object({ accent: color(), dark: color(), secondary: color() }),
    /** Takes the place of the title that the document's kind has. */
    title: defaultedText(60),
    logo: z.object({ position: z.enum(['left', 'right', 'none']), size: z.enum(['sm', 'md', 'lg']) }),
    seller: z.object({
      show: z.boolean(),
      lines: switches(SELLER_LINE_KEYS),
      /** Printed in place of the company's own data where not empty. */
      overrides: z.object({
        name: defaultedText(200),
        address: defaultedText(300),
        taxOffice: defaultedText(100),
        taxNumber: defaultedText(20),
        tradeRegistry: defaultedText(40),
        mersis: defaultedText(40),
        web: defaultedText(120),
        email: defaultedText(120),
        phone: defaultedText(40),
      }),
    }),
    buyer: z.object({ lines: switches(BUYER_LINE_KEYS) }),
    info: switches(INFO_ROW_KEYS),
    /** Printed in this order; a label takes the place of the column's heading. */
    columns: z
      .array(z.object({ key: z.enum(DOCUMENT_COLUMN_KEYS), label: defaultedText(30) }))
      .min(2)
      .max(12)
      .refine(
        (columns) => new Set(columns.map(({ key }) => key)).size === columns.length,
        'Aynı sütun iki kez eklenemez.',
      ),
    totals: z.object({
      rows: switches(TOTAL_ROW_KEYS),
      grandTotalLabel: defaultedText(40, 'Ödenecek Tutar'),
      amountInWords: z.boolean(),
    }),
    /** Boxes with the account's balance before and after the document. */
    balances: z.object({
      show: z.boolean(),
      previousLabel: defaultedText(40, 'Önceki Bakiyeniz'),
      currentLabel: defaultedText(40, 'Güncel Bakiyeniz'),
    }),
    notes: z.boolean(),
    bankInfo: defaultedText(600),
    footerText: defaultedText(600),
    signatures: z.object({
      show: z.boolean(),
      left: defaultedText(40, 'Teslim Eden'),
      right: defaultedText(40, 'Teslim Alan'),
    }),
  }),
);
/**
 * This is the type after parsing, unlike the request types below, so paper, font size and all
 * texts are present. Code that prints needs no fallbacks of its own, but a configuration written
 * by hand must state them all.
 */
export type DocumentTemplateConfig = z.infer<typeof documentTemplateConfigSchema>;

/**
 * Turns a short list into the full set of switches that the schema demands: keys named in `on`
 * become true, the others false. With four of the seven total rows listed, the result still has
 * seven entries.
 */
const only = <Key extends string>(keys: readonly Key[], on: readonly Key[]) =>
  forEvery(keys, (key) => on.includes(key));

/**
 * Keeps the order of its arguments, which is the order of printing.
 */
const columns = (...keys: DocumentColumnKey[]) => keys.map((key) => ({ key, label: '' }));

/**
 * Its label for the grand total, "Genel Toplam", differs from the schema's fallback, "Ödenecek
 * Tutar". A request that omits the label therefore gets the fallback and not the text from here.
 */
export const DEFAULT_DOCUMENT_TEMPLATE_CONFIG: DocumentTemplateConfig = {
  layout: 'classic',
  paper: 'A4',
  fontSize: 8.5,
  colors: { accent: '#A71930', dark: '#222222', secondary: '#4F7CF7' },
  title: '',
  logo: { position: 'left', size: 'md' },
  seller: {
    show: true,
    lines: only(SELLER_LINE_KEYS, ['address', 'taxOffice', 'taxNumber', 'email', 'phone']),
    overrides: {
      name: '',
      address: '',
      taxOffice: '',
      taxNumber: '',
      tradeRegistry: '',
      mersis: '',
      web: '',
      email: '',
      phone: '',
    },
  },
  buyer: { lines: only(BUYER_LINE_KEYS, ['code', 'address', 'taxOffice', 'taxNumber']) },
  info: only(INFO_ROW_KEYS, ['documentNumber', 'documentDate', 'dueDate', 'externalNumber', 'currency']),
  columns: columns('no', 'name', 'quantity', 'unit', 'unitPrice', 'discountRate', 'taxRate', 'lineNet'),
  totals: {
    rows: only(TOTAL_ROW_KEYS, ['subtotal', 'discount', 'taxBreakdown', 'withholding']),
    grandTotalLabel: 'Genel Toplam',
    amountInWords: false,
  },
  balances: { show: false, previousLabel: 'Önceki Bakiyeniz', currentLabel: 'Güncel Bakiyeniz' },
  notes: true,
  bankInfo: '',
  footerText: '',
  signatures: { show: false, left: 'Teslim Eden', right: 'Teslim Alan' },
};

/**
 * The presets spread this object only one level deep and so share its nested parts. Changing one
 * in place would change the standard configuration and the other presets too; copy before editing.
 */
const classic = DEFAULT_DOCUMENT_TEMPLATE_CONFIG;

export type DocumentTemplatePreset = {
  key: string;
  name: string;
  description: string;
  /**
   * A complete configuration, not a set of differences from the standard one.
   */
  config: DocumentTemplateConfig;
};

/**
 * A part named after the spread replaces the standard part whole. That is why seller, balances and
 * signatures spread their own standard part again: without it, seller would lose `show` and its
 * overrides. Each preset has to satisfy the save schema, with its columns distinct and between 2
 * and 12; the sidebar one has ten, the band one nine.
 */
export const DOCUMENT_TEMPLATE_PRESETS: readonly DocumentTemplatePreset[] = [
  {
    key: 'classic',
    name: 'Klasik',
    description: 'Sade, kurumsal; mevcut belge görünümü.',
    config: classic,
  },
  {
    key: 'proforma-sidebar',
    name: 'Kenar şeritli proforma',
    description:
      'Satıcı/Alıcı dikey etiketli, koyu tablo, önceki/güncel bakiye kutuları ve "Ödenecek Tutar".',
    config: {
      ...classic,
      layout: 'sidebar',
      colors: { accent: '#E5007E', dark: '#222222', secondary: '#6E8EF5' },
      title: 'PROFORMA SATIŞ FİŞİ',
      logo: { position: 'right', size: 'lg' },
      seller: {
        ...classic.seller,
        lines: only(SELLER_LINE_KEYS, [
          'address',
          'taxOffice',
          'taxNumber',
          'tradeRegistry',
          'web',
          'email',
          'phone',
        ]),
      },
      buyer: { lines: only(BUYER_LINE_KEYS, ['address', 'taxOffice', 'taxNumber', 'email']) },
      info: only(INFO_ROW_KEYS, ['documentType', 'documentNumber', 'documentDate']),
      columns: columns(
        'no',
        'code',
        'name',
        'quantity',
        'unitPrice',
        'discountRate',
        'discountAmount',
        'taxRate',
        'taxAmount',
        'lineTotal',
      ),
      totals: {
        rows: only(TOTAL_ROW_KEYS, ['subtotal', 'discount', 'discountedSubtotal', 'taxTotal', 'grossTotal']),
        grandTotalLabel: 'Ödenecek Tutar',
        amountInWords: false,
      },
      balances: { ...classic.balances, show: true },
    },
  },
  {
    key: 'band',
    name: 'Renkli üst bant',
    description: 'Başlıkta renkli bant, yazıyla tutar, banka bilgisi ve imza alanları.',
    config: {
      ...classic,
      layout: 'band',
      colors: { accent: '#1E5AA8', dark: '#1F2937', secondary: '#0EA5E9' },
      columns: columns(
        'no',
        'code',
        'name',
        'quantity',
        'unit',
        'unitPrice',
        'discountRate',
        'taxRate',
        'lineTotal',
      ),
      totals: { ...classic.totals, amountInWords: true },
      signatures: { ...classic.signatures, show: true },
    },
  },
];

/**
 * Carries the whole configuration, never a part of it. Leaving out kinds or isDefault doesn't mean
 * "unchanged": they parse to an empty list, which stands for all kinds, and to false.
 */
export const documentTemplateUpsertSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2, 'Şablon adı en az 2 karakter olmalı.').max(80),
    /** The kinds that the template serves; none means all. */
    kinds: z.array(tradeDocumentKindSchema).max(TRADE_DOCUMENT_KINDS.length).default([]),
    isDefault: z.boolean().default(false),
    config: documentTemplateConfigSchema,
  }),
);
export type DocumentTemplateUpsert = z.input<typeof documentTemplateUpsertSchema>;

/**
 * Takes the configuration itself instead of the id of a template, so changes can be previewed
 * before they are saved. It must be as complete and valid as for saving, but needs no name.
 */
export const documentTemplatePreviewSchema = schema(() =>
  z.object({
    config: documentTemplateConfigSchema,
    /** The trade document to print with it. */
    documentId: id().optional(),
  }),
);
export type DocumentTemplatePreview = z.input<typeof documentTemplatePreviewSchema>;
