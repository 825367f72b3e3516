/*
 * Serves two unrelated sorts of template. Those with lines for new documents get their routes from
 * the shared resource helper, which is told here where they are kept, how they are shown and who
 * may read or write them. Those for printing can only be listed here, and without their layout.
 */
import { z } from 'zod';
import {
  type documentTemplateUpsertSchema,
  paginationQuerySchema,
  tradeDocumentKindSchema,
  upsertTradeTemplateRequestSchema,
} from '@/domain';
import { resource } from '../resource';
import { get } from '../route';
import { trader } from './permissions';

/** Lines that users fill new documents with. */
export type LineTemplate = z.output<typeof upsertTradeTemplateRequestSchema>;

/** How documents look on paper. */
export type PrintTemplate = z.output<typeof documentTemplateUpsertSchema>;

export const templateRoutes = [
  ...resource('trade-document-templates', {
    collection: ({ lineTemplates }) => lineTemplates,
    // The names and codes are looked up for each answer, and a template whose account or product
    // can't be found is still shown, just without them.
    view: (template, { records: { currentAccounts, products } }) => ({
      ...template,
      currentAccountName: currentAccounts.find(template.currentAccountId ?? '')?.name,
      lines: template.lines.map((line) => ({
        ...line,
        productCode: products.find(line.productId ?? '')?.code,
      })),
    }),
    can: { read: ['sales.view', 'purchase.view'], write: ['sales.manage', 'purchase.manage'] },
    query: z.object({ ...paginationQuerySchema.shape, kind: tradeDocumentKindSchema.optional() }),
    paged: false,
    sortBy: ({ name }) => name,
    create: upsertTradeTemplateRequestSchema,
  }),
  get('document-templates', trader('view'), ({ records }) =>
    records.printTemplates.all().map(({ id, name, kinds, isDefault }) => ({ id, name, kinds, isDefault })),
  ),
];
