/*
 * Gives the shapes of line templates and print templates and the requests that read or store them.
 * Reading and storing line templates share one path and one key prefix, while print templates have
 * their own.
 */
import { createQueries, createWrites } from '@/data';
import type { DecimalString, TradeDocumentKind, UpsertTradeTemplateRequest } from '@/domain';

/** Lines that new documents are filled with. */
export type LineTemplate = {
  id: string;
  name: string;
  kind: TradeDocumentKind;
  currentAccountId?: string;
  currentAccountName?: string;
  notes?: string;
  lines: {
    productId?: string;
    productVariantId?: string;
    unitId?: string;
    productCode?: string;
    description: string;
    quantity: DecimalString;
    /**
     * Has no currency beside it: a line of 10 at a rate of 41.5 is stored as 415.
     */
    unitPrice: DecimalString;
    discountRate?: DecimalString;
    taxRate?: DecimalString;
  }[];
};

/** How documents look on paper. */
export type PrintTemplate = {
  id: string;
  name: string;
  /** Those that it is for; none stands for all. */
  kinds: TradeDocumentKind[];
  isDefault: boolean;
};

export const templates = {
  forLines: (kind: TradeDocumentKind) =>
    createQueries('trade:templates:').get<LineTemplate[]>('trade-document-templates', { query: { kind } }),
  storeLines: (body: UpsertTradeTemplateRequest) =>
    createWrites('trade:templates:').post('trade-document-templates', body),
  // Takes no kind, unlike forLines; SharePdf filters such a list by kind itself.
  forPrint: () =>
    createQueries('settings:document-templates:').get<PrintTemplate[]>('document-templates', {
      staleMs: 60_000,
    }),
};
