import { id, schema } from '../core/common/schema';
import { z } from '../core/common/zod';

/** What the QR code of a product label holds: version 1, and the id of a product variant. */
export const olmaroneQrPayloadSchema = schema(() =>
  z.object({ v: z.literal(1), t: z.literal('pv'), id: id() }),
);
export type ProductQrPayload = z.infer<typeof olmaroneQrPayloadSchema>;

/** Asks for the product behind a scanned QR text. */
export const resolveProductQrRequestSchema = schema(() =>
  z.object({ code: z.string().trim().min(1).max(500) }),
);
export type ResolveProductQrRequest = z.input<typeof resolveProductQrRequestSchema>;

/** In millimetres, or a whole page. */
export const qrLabelSizeSchema = schema(() => z.enum(['30x20', '40x30', '50x30', 'A4']));
export type QrLabelSize = z.infer<typeof qrLabelSizeSchema>;

export const qrLabelFieldSchema = schema(() =>
  z.enum(['logo', 'name', 'code', 'variant', 'barcodeText', 'qr']),
);
export type QrLabelField = z.infer<typeof qrLabelFieldSchema>;

/** One label for each item. */
export const createQrLabelsPdfRequestSchema = schema(() =>
  z.object({
    items: z
      .array(z.object({ productVariantId: id() }))
      .min(1)
      .max(500),
    size: qrLabelSizeSchema.default('40x30'),
    fields: z.array(qrLabelFieldSchema).min(1).default(['name', 'code', 'qr']),
  }),
);
export type CreateQrLabelsPdfRequest = z.input<typeof createQrLabelsPdfRequestSchema>;
