/*
 * Defines what client and server exchange when accounts are imported from a file or exported to
 * one: the requests, the job states and the labels. An import takes two requests, one that names
 * the file for a preview and one that starts it with a column mapping and a duplicate strategy.
 * Request types use z.input, the shape before parsing, while the types of states and choices use
 * z.infer, the shape after it.
 */
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { z } from '../core/common/zod';

/** The fields of an account that a column of an imported file can fill. */
export const IMPORT_TARGET_FIELDS = [
  'code',
  'kind',
  'type',
  'legalName',
  'name',
  'taxOffice',
  'taxIdentifier',
  'phone',
  'email',
  'currency',
  'groupName',
  'paymentTermName',
  'creditLimit',
  'riskLimit',
  'addressLine1',
  'city',
  'district',
  'tags',
  'openingDebit',
  'openingCredit',
] as const;
export type ImportTargetField = (typeof IMPORT_TARGET_FIELDS)[number];

/**
 * The label of `creditLimit` tells the user that the value is not kept, although a column can
 * still be mapped to it.
 */
export const IMPORT_FIELD_LABELS = labelled<ImportTargetField>({
  code: 'Kod',
  kind: 'Tip (CORPORATE/INDIVIDUAL)',
  type: 'Cari Tipi (CUSTOMER/SUPPLIER/BOTH/OTHER)',
  legalName: 'Ticari Unvan',
  name: 'Ad / Unvan',
  taxOffice: 'Vergi Dairesi',
  taxIdentifier: 'Vergi No / TCKN',
  phone: 'Telefon',
  email: 'E-posta',
  currency: 'Para Birimi',
  groupName: 'Grup Adı',
  paymentTermName: 'Ödeme Vadesi Adı',
  creditLimit: 'Kredi Limiti (saklanmaz)',
  riskLimit: 'Risk Limiti',
  addressLine1: 'Adres Satırı',
  city: 'İl',
  district: 'İlçe',
  tags: 'Etiketler (virgülle ayrılmış)',
  openingDebit: 'Açılış Borç',
  openingCredit: 'Açılış Alacak',
});

export const importJobStatusSchema = schema(() =>
  z.enum(['PENDING', 'VALIDATING', 'PREVIEW_READY', 'PROCESSING', 'COMPLETED', 'FAILED']),
);
export type ImportJobStatus = z.infer<typeof importJobStatusSchema>;

/** What happens to a row whose code or tax number an account already has. */
export const importDuplicateStrategySchema = schema(() => z.enum(['SKIP', 'UPDATE', 'CREATE_NEW']));
export type ImportDuplicateStrategy = z.infer<typeof importDuplicateStrategySchema>;

export const IMPORT_DUPLICATE_STRATEGY_LABELS = labelled<ImportDuplicateStrategy>({
  SKIP: 'Atla',
  UPDATE: 'Güncelle',
  CREATE_NEW: 'Yeni Kayıt Oluştur',
});

export const createImportPreviewRequestSchema = schema(() => z.object({ fileAssetId: id() }));
export type CreateImportPreviewRequest = z.input<typeof createImportPreviewRequestSchema>;

export const startImportRequestSchema = schema(() =>
  z.object({
    /** The column of the file that fills each target field; null for none. */
    columnMapping: z.record(z.string(), z.string().nullable()),
    duplicateStrategy: importDuplicateStrategySchema.default('SKIP'),
  }),
);
/**
 * With z.infer `duplicateStrategy` would be required, since parsing fills it in. Here a caller may
 * leave it out, and the parsed request then holds 'SKIP'.
 */
export type StartImportRequest = z.input<typeof startImportRequestSchema>;

export const exportFormatSchema = schema(() =>
  z.enum(['CSV', 'EXCEL', 'STATEMENT_PDF', 'RECONCILIATION_PDF']),
);
export type ExportFormat = z.infer<typeof exportFormatSchema>;

/**
 * An export has no preview, so 'VALIDATING' and 'PREVIEW_READY' are absent. The four states here
 * also occur in ImportJobStatus, so an export state fits that type, but not the other way round.
 */
export const exportJobStatusSchema = schema(() => z.enum(['PENDING', 'PROCESSING', 'COMPLETED', 'FAILED']));
export type ExportJobStatus = z.infer<typeof exportJobStatusSchema>;

/** A statement names its account in `accountIds`, a reconciliation its `reconciliationId` in `filterJson`. */
export const createExportRequestSchema = schema(() =>
  z.object({
    format: exportFormatSchema,
    filterJson: z.record(z.string(), z.unknown()).optional(),
    accountIds: z.array(id()).optional(),
  }),
);
export type CreateExportRequest = z.input<typeof createExportRequestSchema>;
