import { messages } from '../core/common';
import { id, schema } from '../core/common/schema';
import { z } from '../core/common/zod';
import { withoutControls } from './field-rules';

/**
 * The one form in which scanned and typed barcodes are stored and compared: full-width
 * digits become plain ones, and what scanners send around a code is dropped.
 */
export const normalizeBarcode = (text: string) => withoutControls(text.normalize('NFKC')).trim();

const barcode = () => z.string().overwrite(normalizeBarcode).min(1, messages.required).max(64);

export const addProductBarcodeRequestSchema = schema(() =>
  z.object({
    barcode: barcode(),
    /** The unit that the barcode stands for, such as a box. */
    unitId: id().nullish(),
    isPrimary: z.boolean().default(false),
  }),
);
export type AddProductBarcodeRequest = z.input<typeof addProductBarcodeRequestSchema>;

export const barcodeLookupQuerySchema = schema(() => z.object({ barcode: barcode() }));
export type BarcodeLookupQuery = z.input<typeof barcodeLookupQuerySchema>;
