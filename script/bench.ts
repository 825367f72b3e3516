/** Times the calculations that run while somebody types or scrolls. Those with a limit have to fit into one frame. */

import type { CampaignRule, ChartSettings, CreateProductRequest } from '@/domain';
import * as domain from '@/domain';

/**
 * At 60 frames a second one lasts 1000 / 60 = 16.7 ms, rounded down here.
 */
const frameMs = 16;

/** The median of some runs, after a few that warm the engine up. */
function time(work: () => unknown): number {
  const runs = Array.from({ length: 25 }, () => {
    const start = performance.now();
    work();
    return performance.now() - start;
  });
  // The first five runs are dropped before sorting, while they still stand in the order they ran.
  // Of the 20 left, index 10 is the upper of the two middle values. The fallback only satisfies
  // the type.
  return runs.slice(5).sort((a, b) => a - b)[10] ?? Number.NaN;
}

const list = <T>(length: number, item: (index: number) => T) =>
  Array.from({ length }, (_, index) => item(index));
/**
 * Pads the index to the last twelve digits, so each index gives a different id in the form of a
 * version 4 UUID, and the same one on every run.
 */
const uuid = (index: number) => `00000000-0000-4000-8000-${String(index).padStart(12, '0')}`;

const documentLines = list(500, (index) => ({
  quantity: `${1 + (index % 7)}.5`,
  unitPrice: `${10 + index}.99`,
  discountRate: '5',
  taxRate: index % 2 ? '20' : '10',
}));

const cart = list(200, (index) => ({
  key: String(index),
  productId: uuid(index),
  quantity: 1 + (index % 5),
  unitPriceGross: 10 + index,
}));
const campaign: CampaignRule = {
  id: uuid(1),
  code: 'SEPET10',
  name: 'Sepette %10',
  type: 'CART_PERCENT',
  value: 10,
  buyQuantity: null,
  payQuantity: null,
  minQuantity: null,
  minAmount: null,
  maxDiscount: null,
  startsAt: '2026-01-01',
  endsAt: null,
  daysOfWeek: [],
  startTime: null,
  endTime: null,
  channels: [],
  scope: 'ALL',
  productIds: [],
  categoryIds: [],
  brandIds: [],
  customerGroupIds: [],
  priority: 0,
  stackable: false,
  usageLimit: null,
  usageCount: 0,
  isActive: true,
};
const context = { ...domain.campaignClock(), channel: 'RETAIL' } as const;

/**
 * 10,000 rows share 900 accounts, so each has 11 or 12 rows. A chart by account thus has many
 * labels to deal with, while its settings ask for 12.
 */
const rows = list(10_000, (index) => ({
  account: `Cari ${index % 900}`,
  total: index % 997,
  paid: index % 450,
}));
const fields = [
  { key: 'account', label: 'Cari', kind: 'text' },
  { key: 'total', label: 'Toplam', kind: 'money' },
  { key: 'paid', label: 'Ödenen', kind: 'money' },
] as const;
const chart: ChartSettings = { labelKey: 'account', valueKeys: ['total', 'paid'], limit: 12, sort: 'desc' };

const product: CreateProductRequest = {
  name: 'Çelik vida 4x40',
  baseUnitId: uuid(2),
  categoryId: uuid(3),
  defaultPurchasePrice: '1.25',
  defaultSalePrice: '2.50',
  minStock: '100',
  primaryBarcode: '8690000000012',
  tagIds: [uuid(4), uuid(5)],
};

/**
 * The work runs while this list is built, one entry after another, so the table below only prints
 * finished results.
 */
const timings = [
  {
    work: 'totals of a 500-line document',
    ms: time(() => domain.calcTradeTotals(documentLines)),
    limit: frameMs,
  },
  {
    work: 'a campaign on a 200-line cart',
    ms: time(() => domain.evaluateCampaigns([campaign], cart, context)),
    limit: frameMs,
  },
  {
    work: 'chart of a 10,000-row report',
    ms: time(() => domain.buildChartData(rows, fields, chart)),
    limit: frameMs,
  },
  {
    work: '1,000 parses of a product request',
    ms: time(() => {
      // One parse is too short to time well. As a thousand make up one run, 8 ms in the table
      // means 8 µs for a parse. Without a limit this entry is only reported.
      for (let count = 0; count < 1000; count += 1) domain.createProductRequestSchema.safeParse(product);
    }),
  },
];

console.table(
  timings.map(({ work, ms, limit }) => ({ work, ms: Number(ms.toFixed(2)), limit: limit ?? '' })),
);
// Compares the unrounded time: 16.004 ms prints as 16 and still fails. Setting the exit code,
// rather than exiting, lets the output finish.
if (timings.some(({ ms, limit }) => limit && ms > limit)) process.exitCode = 1;
