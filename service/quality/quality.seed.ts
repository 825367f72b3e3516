/*
 * Builds the quality history of the furniture company: plans first, then two fabric deliveries
 * inspected on arrival, then two inspections by hand. The events go through the same functions as
 * the routes, so their numbers, statuses and sources come about by the ordinary rules. The plans
 * have to exist before the fabric arrives, because pendingInspections lists only goods that a plan
 * covers.
 */
import {
  type QualityPlanUpsert,
  qualityInspectionCreateSchema,
  qualityInspectionDecideSchema,
  qualityPlanUpsertSchema,
} from '@/domain';
import { findByName, type HistoryEvent } from '../history';
import type { CompanyRecords } from '../records';
import { draftDocument } from '../trade/deals.seed';
import { postDocument } from '../trade/posting';
import { decideInspection, openInspection } from './inspections';
import { pendingInspections } from './pending';

/**
 * Shared by the plan, the delivery line and the filter on pending goods, which all have to name
 * the same product.
 */
const FABRIC = 'Döşemelik Kumaş';

/** With the name of the product that the plan is for. */
const plans: (QualityPlanUpsert & { product?: string })[] = [
  {
    name: 'Kumaş giriş kontrolü',
    product: FABRIC,
    triggers: ['RECEIPT'],
    samplePercent: 20,
    criteria: [
      { name: 'En', kind: 'MEASURE', min: '140', max: '145', unit: 'cm' },
      { name: 'Renk onaylı numuneyle aynı', kind: 'CHECK' },
    ],
  },
  {
    name: 'Çekmece rayı giriş kontrolü',
    product: 'Çekmece Rayı 45 cm',
    triggers: ['RECEIPT'],
    samplePercent: 5,
    criteria: [
      { name: 'Uzunluk', kind: 'MEASURE', min: '449.5', max: '450.5', unit: 'mm' },
      { name: 'Takılmadan kayıyor', kind: 'CHECK' },
    ],
  },
  {
    name: 'Çalışma masası son kontrol',
    product: 'Çalışma Masası 140 cm',
    triggers: ['PRODUCTION'],
    samplePercent: 100,
    criteria: [
      { name: 'Dört ayağı yere basıyor', kind: 'CHECK' },
      { name: 'Tabla yüksekliği', kind: 'MEASURE', min: '735', max: '745', unit: 'mm' },
      { name: 'Vernikte akma ve toz yok', kind: 'CHECK' },
    ],
  },
  {
    name: 'Genel kontrol',
    triggers: ['MANUAL'],
    criteria: [
      { name: 'Çizik, ezik ve leke yok', kind: 'CHECK' },
      { name: 'Ahşap nemi', kind: 'MEASURE', max: '12', unit: '%' },
    ],
  },
  {
    name: 'Vernik giriş kontrolü (2025 sözleşmesindeki parti numaraları için)',
    product: 'Parlak Vernik',
    triggers: ['RECEIPT', 'MANUAL'],
    samplePercent: 2.5,
    active: false,
    criteria: [{ name: 'Akış süresi', kind: 'MEASURE', min: '80', max: '110', unit: 'sn' }],
  },
];

const openPlans: HistoryEvent = {
  daysAgo: 120,
  // Product names are turned into ids only when the event is applied, since the records they are
  // looked up in are at hand only then.
  apply(records) {
    for (const { product, ...plan } of plans) {
      // A plan without a product name gets no productId, which makes it the general one that
      // planFor falls back to.
      const productId = product && findByName(records.products, product).id;
      records.qualityPlans.create(qualityPlanUpsertSchema.parse({ ...plan, productId }));
    }
  },
};

type Results = { value?: string; passed?: boolean }[];

/**
 * Numbers the results by position, so they must be given in the order of the plan's criteria. The
 * accepted quantity is derived so that the total fits what decideInspection demands: "30" with 4.5
 * rejected gives "25.5" accepted.
 */
const decisionOf = (quantity: string, rejected: number, results: Results, note?: string) =>
  qualityInspectionDecideSchema.parse({
    results: results.map((result, index) => ({ ...result, index })),
    acceptedQuantity: String(Number(quantity) - rejected),
    rejectedQuantity: String(rejected),
    note,
  });

/** Fabric that comes in and is inspected at once. */
const receiveFabric = (
  daysAgo: number,
  metres: number,
  rejected: number,
  results: Results,
  note?: string,
): HistoryEvent => ({
  daysAgo,
  apply(records, { manager }) {
    const deal = { daysAgo, with: 'Dokuma Kumaş Sanayi', dueIn: 0, lines: { [FABRIC]: metres } };
    // The delivery has to be posted, as a draft would not appear among the pending goods.
    postDocument(records, draftDocument(records, 'PURCHASE_DELIVERY', deal));
    // Takes up all fabric that is pending at this moment, so an earlier uninspected delivery of it
    // would get the same results and rejected quantity.
    for (const item of pendingInspections(records).filter(({ productName }) => productName === FABRIC)) {
      // The pending row holds null for the production order. It is replaced by undefined because
      // the source is found by strict comparison of both ids.
      const inspection = openInspection(
        records,
        qualityInspectionCreateSchema.parse({ ...item, productionOrderId: undefined }),
      );
      decideInspection(records, inspection, decisionOf(item.quantity, rejected, results, note), manager.id);
    }
  },
});

/**
 * Names neither a delivery line nor a production order, so the inspection has no source and may be
 * repeated for the same product. The goods are taken to be in the main warehouse.
 */
const inspectByHand = (records: CompanyRecords, name: string, quantity: string) => {
  const warehouseId = records.warehouses.all().find(({ isMain }) => isMain)?.id;
  const productId = findByName(records.products, name).id;
  return openInspection(
    records,
    qualityInspectionCreateSchema.parse({ trigger: 'MANUAL', productId, warehouseId, quantity }),
  );
};

/** What was looked at by hand, the last of it still to be decided. */
const lookAround: HistoryEvent[] = [
  {
    daysAgo: 16,
    apply(records, { manager }) {
      const inspection = inspectByHand(records, 'Kitaplık 5 Raflı', '2');
      // In the order of the general plan's criteria: the check for scratches fails, while a
      // moisture of 9.4 stays under the maximum of 12.
      const results = [{ passed: false }, { value: '9.4' }];
      // All 2 are rejected, which leaves 0 accepted and the status REJECTED. No quarantine
      // warehouse is given, so no stock moves.
      const decision = decisionOf('2', 2, results, 'Yan panelleri çizik, atölyede yenilenecek.');
      decideInspection(records, inspection, decision, manager.id);
    },
  },
  { daysAgo: 0, apply: (records) => void inspectByHand(records, 'Meşe Kereste', '1.5') },
];

/**
 * Listed from the oldest event on. In the first delivery a width of 139 is below the minimum of
 * 140, and 4.5 of 30 are rejected, giving PARTIAL. In the second, 142.5 lies within 140 to 145 and
 * all 25 are accepted.
 */
export const qualityHistory: HistoryEvent[] = [
  openPlans,
  receiveFabric(74, 30, 4.5, [{ value: '139' }, { passed: true }], 'Son top dar geldi.'),
  receiveFabric(27, 25, 0, [{ value: '142.5' }, { passed: true }]),
  ...lookAround,
];
