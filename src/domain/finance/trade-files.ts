import { roundHalfUp, sum } from '@/lib';
import { isoDateSchema } from '../core/common';
import { positiveCentAmount } from '../core/common/decimals';
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { INCOTERMS } from './e-documents';

export const TRADE_FILE_TYPES = ['IMPORT', 'EXPORT'] as const;
export type TradeFileType = (typeof TRADE_FILE_TYPES)[number];

export const TRADE_FILE_TYPE_LABELS = labelled<TradeFileType>({
  IMPORT: 'İthalat',
  EXPORT: 'İhracat',
});

/** COSTED: the costs have gone into the stock, and the file takes no more invoices or costs. */
export const TRADE_FILE_STATUSES = ['OPEN', 'COSTED', 'CLOSED'] as const;
export type TradeFileStatus = (typeof TRADE_FILE_STATUSES)[number];

export const TRADE_FILE_STATUS_LABELS = labelled<TradeFileStatus>({
  OPEN: 'Açık',
  COSTED: 'Maliyet dağıtıldı',
  CLOSED: 'Kapandı',
});

export const TRADE_FILE_COST_KINDS = [
  'FREIGHT',
  'CUSTOMS_DUTY',
  'INSURANCE',
  'STORAGE',
  'COMMISSION',
  'DOCUMENT',
  'OTHER',
] as const;
export type TradeFileCostKind = (typeof TRADE_FILE_COST_KINDS)[number];

export const TRADE_FILE_COST_KIND_LABELS = labelled<TradeFileCostKind>({
  FREIGHT: 'Navlun / nakliye',
  CUSTOMS_DUTY: 'Gümrük vergisi / fon',
  INSURANCE: 'Sigorta',
  STORAGE: 'Ardiye / liman',
  COMMISSION: 'Gümrük müşaviri / komisyon',
  DOCUMENT: 'Belge / harç',
  OTHER: 'Diğer',
});

/** How the costs of an import spread over its goods. */
export const ALLOCATION_METHODS = ['VALUE', 'QUANTITY', 'WEIGHT'] as const;
export type AllocationMethod = (typeof ALLOCATION_METHODS)[number];

export const ALLOCATION_METHOD_LABELS = labelled<AllocationMethod>({
  VALUE: 'Değere göre',
  QUANTITY: 'Miktara göre',
  WEIGHT: 'Ağırlığa göre (ürün kartı kg)',
});

export const tradeFileUpsertSchema = schema(() =>
  z.object({
    type: z.enum(TRADE_FILE_TYPES),
    title: z.string().trim().min(2, 'Dosya adı en az 2 karakter olmalı.').max(150),
    /** The supplier of an import, the buyer of an export. */
    currentAccountId: id().nullish(),
    incoterm: z.enum(INCOTERMS).nullish(),
    declarationNo: nullableText(40),
    originCountry: nullableText(60),
    arrivalDate: isoDateSchema.nullish(),
    allocationMethod: z.enum(ALLOCATION_METHODS).default('VALUE'),
    note: nullableText(1000),
  }),
);
export type TradeFileUpsert = z.input<typeof tradeFileUpsertSchema>;

/** A cost is an amount, or a purchase invoice that carries it. */
export const tradeFileCostSchema = schema(() =>
  z.object({
    kind: z.enum(TRADE_FILE_COST_KINDS),
    description: optionalText(200),
    amount: positiveCentAmount('Tutar sıfırdan büyük olmalı.').optional(),
    costDate: isoDateSchema.optional(),
    documentId: id().optional(),
  }),
);
export type TradeFileCost = z.input<typeof tradeFileCostSchema>;

/** Adds an invoice of the file's goods. */
export const tradeFileDocumentLinkSchema = schema(() => z.object({ documentId: id() }));
export type TradeFileDocumentLink = z.input<typeof tradeFileDocumentLinkSchema>;

export type CostAllocationLine = {
  value: number;
  quantity: number;
  /** Kilograms of one unit, from the product card. */
  weight?: number | null;
};

const allocationBases: Record<AllocationMethod, (line: CostAllocationLine) => number> = {
  VALUE: (line) => line.value,
  QUANTITY: (line) => line.quantity,
  WEIGHT: (line) => (line.weight ?? 0) * line.quantity,
};

/**
 * Splits the total over the lines to the cent. The last line with a basis takes the remainder,
 * and lines without one get nothing.
 */
export function allocateCosts(
  lines: readonly CostAllocationLine[],
  total: number,
  method: AllocationMethod,
): number[] {
  const bases = lines.map((line) => Math.max(0, allocationBases[method](line)));
  const basisTotal = sum(bases);
  if (!(basisTotal > 0)) return lines.map(() => 0);

  const shares = bases.map((basis) => roundHalfUp((total * basis) / basisTotal));
  const remainder = roundHalfUp(total - sum(shares));
  const lastIndex = bases.findLastIndex((basis) => basis > 0);
  return shares.map((share, index) => (index === lastIndex ? roundHalfUp(share + remainder) : share));
}
