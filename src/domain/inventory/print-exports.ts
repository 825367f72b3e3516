import { schema, wholeNumber } from '../core/common/schema';
import { z } from '../core/common/zod';

const maxColumns = 80;

export const printTableSchema = schema(() =>
  z.object({
    caption: z.string().max(200).optional(),
    headers: z.array(z.string().max(300)).max(maxColumns),
    rows: z.array(z.array(z.string().max(4000)).max(maxColumns)).max(20_000),
    /** By column. */
    align: z
      .array(z.enum(['left', 'center', 'right']))
      .max(maxColumns)
      .optional(),
    /** How many of the last rows are the table's foot. */
    footerRows: wholeNumber().min(0).max(100).optional(),
  }),
);

/** A page of texts and tables that the service makes into a file. */
export const printExportRequestSchema = schema(() =>
  z.object({
    format: z.enum(['PDF', 'XLSX']),
    title: z.string().trim().max(200),
    subtitle: z.string().max(500).optional(),
    companyName: z.string().max(200).optional(),
    generatedAt: z.string().max(40).optional(),
    paragraphs: z.array(z.string().max(4000)).max(200).optional(),
    tables: z.array(printTableSchema).max(30),
    settings: z.record(z.string(), z.unknown()).optional(),
  }),
);
export type PrintExportRequest = z.input<typeof printExportRequestSchema>;
