/*
 * Serves the files of a product and keeps track of which one is its main image. A link refers to a
 * stored file by id, and the view joins name, type and size from that file. Attaching a main image
 * and set-primary both clear the former mark before the new one is set, which keeps one main image
 * per product.
 */
import type { z } from 'zod';
import { attachProductFileRequestSchema, paginationQuerySchema } from '@/domain';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { type MemberContext, patch, requireMember } from '../route';
import { notFound } from '../store';

export type ProductFile = z.output<typeof attachProductFileRequestSchema> & { productId: string };

/** The stored image that stands for a product in lists. */
export const primaryImageOf = ({ productFiles }: CompanyRecords, productId: string): string | null =>
  productFiles.with('productId', productId).find(({ isPrimary }) => isPrimary)?.fileAssetId ?? null;

/** A product has one main image at most: the next one takes the mark from the former. */
function unmarkPrimary({ productFiles }: CompanyRecords, productId: string) {
  const former = productFiles.with('productId', productId).find(({ isPrimary }) => isPrimary);
  if (former) productFiles.update(former.id, { isPrimary: false });
}

/** Puts a stored file to a product. */
function attachFile(records: CompanyRecords, file: ProductFile): ProductFile {
  // Nothing but the former mark is changed here: the new link goes back to the caller unsaved, so
  // at no time do two links of the product carry the mark.
  if (file.isPrimary) unmarkPrimary(records, file.productId);
  return file;
}

const path = 'products/:productId/files';
const isOfProduct = ({ productId }: ProductFile, { param }: MemberContext) =>
  productId === param('productId');

export const productFileRoutes = [
  ...resource(path, {
    collection: ({ productFiles }) => productFiles,
    view(file, { records, service }) {
      const { name, mimeType, bytes } = records.files.get(file.fileAssetId);
      const uploadedByName = service.nameOf(file.createdBy);
      return { ...file, originalName: name, mimeType, sizeBytes: bytes.length, uploadedByName };
    },
    can: { read: 'product.view', write: 'product.update' },
    query: paginationQuerySchema,
    paged: false,
    where: isOfProduct,
    create({ records, param, body }) {
      const file = body(attachProductFileRequestSchema);
      records.files.get(file.fileAssetId);
      return attachFile(records, { productId: records.products.get(param('productId')).id, ...file });
    },
    deletable: () => true,
  }),
  patch(`${path}/:id/set-primary`, requireMember('product.update'), (context) => {
    const { records, param } = context;
    const file = records.productFiles.get(param('id'));
    // The id alone would also find a file of another product, whose main image would then change
    // through the wrong path.
    if (!isOfProduct(file, context)) throw notFound();
    // Must come before the update: afterwards the search could hit the file just marked and clear
    // it again. A file that is the main image already loses its mark here and gets it back in the
    // next step.
    unmarkPrimary(records, file.productId);
    return records.productFiles.update(file.id, { isPrimary: true });
  }),
];
