import type { z } from 'zod';
import type { qualityInspectionCreateSchema } from '@/domain';
import { roundHalfUp } from '@/lib';
import type { CompanyRecords } from '../records';
import { planFor } from './plans';

/** The goods receipt that an inspection is about. */
export type Source = {
  number: string;
  supplierId: string;
  supplierName: string;
  productVariantId?: string;
  unitId?: string | null;
  lotCode?: string;
};

/** The lines of what suppliers have delivered, with the products that are kept in stock. */
const receivedLines = ({ tradeDocuments, products }: CompanyRecords) =>
  tradeDocuments
    .with('kind', 'PURCHASE_DELIVERY')
    .filter(({ status }) => status === 'POSTED' || status === 'CLOSED')
    .flatMap((document) =>
      document.lines.flatMap((line) => {
        const product = products.find(line.productId ?? '');
        const { warehouseId } = document;
        return product?.type === 'STOCKED' && warehouseId ? [{ document, line, product, warehouseId }] : [];
      }),
    );

/** What has come in, is to be inspected by a plan and hasn't been yet. */
export const pendingInspections = (records: CompanyRecords) =>
  receivedLines(records).flatMap(({ document, line, product, warehouseId }) => {
    const plan = planFor(records, product.id, 'RECEIPT');
    if (!plan || records.qualityInspections.with('documentLineId', line.id).length > 0) return [];
    return [
      {
        documentLineId: line.id,
        productionOrderId: null,
        trigger: 'RECEIPT' as const,
        productId: product.id,
        productCode: product.code,
        productName: product.name,
        warehouseId,
        quantity: String(roundHalfUp(Number(line.quantity), 3)),
        unitCode: records.units.find(line.unitId ?? product.baseUnitId)?.code ?? null,
        sourceNumber: document.documentNumber,
        sourceDate: document.documentDate,
        supplierName: records.currentAccounts.get(document.currentAccountId).name,
        planId: plan.id,
      },
    ];
  });

export function sourceOf(
  records: CompanyRecords,
  { documentLineId }: Pick<z.output<typeof qualityInspectionCreateSchema>, 'documentLineId'>,
): Source | undefined {
  const received = receivedLines(records).find(({ line }) => line.id === documentLineId);
  if (!received) return undefined;
  const { document, line } = received;
  return {
    number: document.documentNumber,
    supplierId: document.currentAccountId,
    supplierName: records.currentAccounts.get(document.currentAccountId).name,
    productVariantId: line.productVariantId ?? undefined,
    unitId: line.unitId,
    lotCode: line.lotCode ?? undefined,
  };
}
