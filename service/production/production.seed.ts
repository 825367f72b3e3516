/*
 * Builds the production part of a sample history: a list of events that write to a company's
 * records when they are applied. The first sets up the work centers and recipes, the others open
 * production orders and then complete, cancel or start some of them. Products and the warehouse
 * are looked up by name, so they have to be in the records beforehand. The list isn't sorted by
 * day: an order completed 3 days ago stands before one opened 10 days ago, so the events must be
 * put in order of time before they run.
 */
import { type CreateBomRequest, createBomRequestSchema, workCenterUpsertSchema } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import { startOperation } from './operations';
import { cancelOrder, completeOrder, openOrder, type ProductionOrder } from './orders';

/**
 * Parsed as the module loads, so an invalid entry fails at import. The five-day week comes before
 * the spread, which lets DOSEME replace it with its six days.
 */
const workCenters = [
  { code: 'KESIM', name: 'Ebatlama ve Kesim', hoursPerDay: 9, hourlyCost: 420 },
  { code: 'MONTAJ', name: 'Montaj Tezgâhı', hoursPerDay: 8, parallelUnits: 3, hourlyCost: 310 },
  { code: 'CILA', name: 'Cila Kabini', hoursPerDay: 6.5, hourlyCost: 385.5 },
  { code: 'DOSEME', name: 'Döşeme Atölyesi', hoursPerDay: 8, workDays: [1, 2, 3, 4, 5, 6], hourlyCost: 340 },
  { code: 'CNC-1', name: 'Eski CNC (2025 sonunda satıldı)', hoursPerDay: 8, hourlyCost: 600, active: false },
].map((workCenter) => workCenterUpsertSchema.parse({ workDays: [1, 2, 3, 4, 5], ...workCenter }));

/**
 * The work center is given by its code, as ids don't exist until the history runs.
 */
type Step = [workCenter: string, setupMinutes: number, runMinutes: number];

type Recipe = Pick<CreateBomRequest, 'notes'> & {
  product: string;
  /**
   * Without it, the recipe is named after its product, with "reçetesi" added.
   */
  name?: string;
  /** By component: how much of it one piece takes, and how much of that is lost, in percent. */
  components: Record<string, [quantity: string, wastageRate?: string, note?: string]>;
  /**
   * By the name of the step. The order of the keys becomes the order of the steps.
   */
  steps?: Record<string, Step>;
  isActive?: boolean;
};

/**
 * The keys of the components are product names, and a changed product name has to be changed here
 * too. An order takes the first recipe found for its product, so a second one for the same product
 * would need a way to choose.
 */
const recipes: Recipe[] = [
  {
    product: 'Sehpa Truva',
    name: 'Sehpa Truva (2025 modeli)',
    components: { 'MDF Levha 18 mm': ['0.5', '12'], 'Parlak Vernik': ['0.25'] },
    isActive: false,
  },
  {
    product: 'Kitaplık 5 Raflı',
    components: { 'Suntalam Levha 18 mm': ['2.5', '8'], 'Parlak Vernik': ['0.2'] },
    steps: { Ebatlama: ['KESIM', 15, 14], Montaj: ['MONTAJ', 0, 35] },
  },
  {
    product: 'Çalışma Masası 140 cm',
    components: { 'MDF Levha 18 mm': ['1.5', '10'], 'Parlak Vernik': ['0.4', '5'] },
    steps: { Ebatlama: ['KESIM', 15, 12], Cila: ['CILA', 30, 18], Montaj: ['MONTAJ', 0, 25] },
  },
  {
    product: 'Ofis Dolabı Kilitli',
    components: {
      'Suntalam Levha 18 mm': ['3', '6.5'],
      'Frenli Menteşe': ['4'],
      'Çekmece Rayı 45 cm': ['2'],
    },
    steps: { Ebatlama: ['KESIM', 20, 22], Montaj: ['MONTAJ', 10, 55] },
  },
  {
    product: 'Meşe Yemek Masası 180 cm',
    notes: 'Tabla kalınlığı 40 mm. Cila iki kat, arada 24 saat beklenir.',
    components: {
      'Meşe Kereste': ['0.14', '12.5', 'Tabla için fırınlanmış, budaksız'],
      'Parlak Vernik': ['0.9', '5'],
    },
    steps: { 'Kesim ve rende': ['KESIM', 25, 50], Cila: ['CILA', 30, 45], Montaj: ['MONTAJ', 0, 40] },
  },
  {
    product: 'Berjer Göreme',
    name: 'Berjer Göreme, otel projeleri için yüksek yoğunluklu sünger ve leke tutmaz kumaşla',
    components: { 'Döşemelik Kumaş': ['4.5', '6'], 'Meşe Kereste': ['0.03', '15'] },
    steps: { Karkas: ['MONTAJ', 15, 45], Döşeme: ['DOSEME', 20, 110] },
  },
];

/**
 * At 90 days this lies before the earliest order, opened 64 days ago, which needs its recipe.
 */
const openWorkshop: HistoryEvent = {
  daysAgo: 90,
  apply(records) {
    // The work centers go first, because the steps of the recipes look up their ids by code.
    for (const workCenter of workCenters) records.workCenters.create(workCenter);
    for (const { product, components, steps = {}, isActive = true, ...recipe } of recipes) {
      // The default name stands before the spread, so a recipe's own name wins. A recipe without
      // one has no such key in the rest object and leaves the default alone.
      const request = createBomRequestSchema.parse({
        name: `${product} reçetesi`,
        ...recipe,
        productId: findByName(records.products, product).id,
        lines: Object.entries(components).map(([name, [quantity, wastageRate, note]]) => ({
          componentProductId: findByName(records.products, name).id,
          quantity,
          wastageRate,
          note,
        })),
      });
      // The active flag and the steps are added after parsing, apart from the request.
      records.boms.create({ ...request, isActive, steps: Object.entries(steps).map(stepOf(records)) });
    }
  },
};

/**
 * Takes the records first and returns the function that map needs for each entry. It may stand
 * below its use, since that runs when the event is applied, after the module has loaded.
 */
const stepOf =
  ({ workCenters }: CompanyRecords) =>
  ([name, [code, setupMinutes, runMinutes]]: [string, Step]) => ({
    name,
    workCenterId: workCenters.with('code', code)[0]?.id ?? '',
    setupMinutes,
    runMinutes,
  });

type Order = {
  product: string;
  quantity: string;
  /**
   * Counted back from today, as are the days of the outcome, so the outcome needs the smaller
   * number. Opened 12 days ago and due after 8, an order was due 4 days ago; completed 3 days ago,
   * it was a day late.
   */
  openedAgo: number;
  /** How many days after its opening the order is due. */
  dueAfter: number;
  /** What became of it, and how many days ago. */
  outcome?: [daysAgo: number, work: (records: CompanyRecords, order: Stored<ProductionOrder>) => void];
};

/**
 * Between them the orders show different states: completed in full, cancelled, completed with 9
 * pieces of 10, open and 4 days overdue (opened 10 days ago, due after 6), started, and open with
 * 14 days left.
 */
const orders: Order[] = [
  {
    product: 'Kitaplık 5 Raflı',
    quantity: '6',
    openedAgo: 64,
    dueAfter: 7,
    outcome: [58, (records, order) => completeOrder(records, order, '6')],
  },
  {
    product: 'Meşe Yemek Masası 180 cm',
    quantity: '2',
    openedAgo: 41,
    dueAfter: 10,
    outcome: [38, (records, order) => cancelOrder(records, order, 'Müşteri siparişinden vazgeçti.')],
  },
  {
    product: 'Çalışma Masası 140 cm',
    quantity: '10',
    openedAgo: 12,
    dueAfter: 8,
    outcome: [3, (records, order) => completeOrder(records, order, '9')],
  },
  { product: 'Meşe Yemek Masası 180 cm', quantity: '4', openedAgo: 10, dueAfter: 6 },
  {
    product: 'Ofis Dolabı Kilitli',
    quantity: '25',
    openedAgo: 2,
    dueAfter: 5,
    outcome: [
      1,
      (records, { id }) => {
        // Starts one operation and leaves the order unfinished. An order without operations stays
        // as it was opened.
        const [first] = records.operations.with('orderId', id);
        if (first) startOperation(records, first.id);
      },
    ],
  },
  { product: 'Berjer Göreme', quantity: '20', openedAgo: 3, dueAfter: 17 },
];

/**
 * Both events share orderId: the opening sets it and the ending reads it, so the opening must run
 * first. Another run of the same history overwrites it, so two runs must not be interleaved.
 */
function eventsOf({ product, quantity, openedAgo, dueAfter, outcome }: Order): HistoryEvent[] {
  let orderId = '';
  const opening: HistoryEvent = {
    daysAgo: openedAgo,
    apply(records) {
      const productId = findByName(records.products, product).id;
      // The components leave the same warehouse that the product enters.
      const { id: warehouseId } = findByName(records.warehouses, 'Merkez Depo');
      const order = openOrder(records, {
        kind: 'ASSEMBLY',
        bomId: records.boms.with('productId', productId)[0]?.id ?? '',
        quantity,
        sourceWarehouseId: warehouseId,
        targetWarehouseId: warehouseId,
        plannedDate: addDays(turkishDay(now()), dueAfter),
        notes: null,
      });
      orderId = order.id;
    },
  };
  if (!outcome) return [opening];
  const [daysAgo, work] = outcome;
  const ending: HistoryEvent = {
    daysAgo,
    // The order is read when the ending runs, as its id isn't known before the opening has been
    // applied.
    apply: (records) => work(records, records.productionOrders.get(orderId)),
  };
  return [opening, ending];
}

export const productionHistory = [openWorkshop, ...orders.flatMap(eventsOf)];
