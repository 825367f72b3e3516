/*
 * Works out stock balances, turnover, the value of the inventory and the list of movements. The
 * filters first settle which products count. The inventory then takes its balances for one day
 * from `stockBalancesOn`, while the other reports add up signed movement lines themselves.
 * Balances and inventory share the grouping, which gives both the key that gathers rows and the
 * names shown on them.
 */
import {
  type ReportColumn,
  STOCK_MOVEMENT_TYPE_LABELS,
  type StockMovementType,
  TURNOVER_CLASS_LABELS,
  type TurnoverClass,
  turnoverClass,
} from '@/domain';
import { compareTexts, daysBetween, roundHalfUp, sum } from '@/lib';
import { convert } from '../../finance/rates';
import { groupedBy } from '../../grouped-by';
import { isRevaluation, isStanding, stockBalancesOn, worthOf } from '../../inventory/stock-balances';
import type { Stored } from '../../store';
import { withoutUndone } from '../../undoing';
import {
  type BusinessReport,
  isAsked,
  isFound,
  money,
  quantity,
  type ReportContext,
  single,
  subtitle,
  title,
} from './report';

type Product = Stored<ReturnType<ReportContext['records']['products']['get']>>;

/** The products that the filters let through, by their ids. */
function wantedProducts({ records, query }: ReportContext) {
  // Only stocked products pass, so services never reach the stock reports even without a filter.
  const { categoryId, brandId, search } = query;
  const products = records.products
    .all()
    .filter(
      (product) =>
        product.type === 'STOCKED' &&
        isAsked(categoryId, product.categoryId) &&
        isAsked(brandId, product.brandId) &&
        isFound(search, product.code, product.name),
    );
  return new Map(products.map((product) => [product.id, product]));
}

/** What has moved of the wanted products until the end of the period; what left counts below 0. */
function movedGoods(context: ReportContext, products: ReadonlyMap<string, Product>) {
  const { records, query } = context;
  // There is no lower bound on purpose of the opening stock, which is the sum of all that moved
  // before the period. Whoever wants the period alone has to compare `day` with `dateFrom`.
  return records.stockMovements
    .all()
    .filter(({ documentDate }) => documentDate <= query.dateTo)
    .flatMap((movement) =>
      movement.lines.flatMap((line) => {
        const product = products.get(line.productId);
        // A product that is not in the map was filtered out. The warehouse is looked up on the
        // line, not on the movement, as each line names its own.
        if (!product || !isAsked(query.warehouseId, line.warehouseId)) return [];
        const moved = (line.direction === 'IN' ? 1 : -1) * Number(line.quantity);
        const { id, reversalOfId, documentDate: day } = movement;
        // `id` and `reversalOfId` are lifted out of the movement for `withoutUndone`, to which the
        // balance report hands these items.
        return [{ id, reversalOfId, movement, line, product, moved, day }];
      }),
    );
}

/**
 * Added as floats, 0.1 + 0.2 - 0.3 leaves about 5.6e-17. Rounded to six places it is 0, which
 * matters because the reports compare these sums with 0 to drop empty rows.
 */
const totalOf = (goods: readonly { moved: number }[]) => roundHalfUp(sum(goods.map(({ moved }) => moved)), 6);

type Place = { productId: string; warehouseId: string };

/** How a row for each value of "groupBy" is named, and what tells the rows apart. */
function grouping({ records, query }: ReportContext) {
  const groupBy = query.groupBy ?? 'PRODUCT';
  const categoryOf = (productId: string) =>
    records.productCategories.find(records.products.get(productId).categoryId ?? '')?.name ?? 'Kategorisiz';
  const warehouseOf = (id: string) => records.warehouses.get(id).name;
  // True for both PRODUCT and PRODUCT_WAREHOUSE; only the latter splits a product by warehouse.
  const isByProduct = groupBy.startsWith('PRODUCT');

  const nameOf = ({ productId, warehouseId }: Place) => {
    if (isByProduct) return records.products.get(productId).name;
    return groupBy === 'CATEGORY' ? categoryOf(productId) : warehouseOf(warehouseId);
  };
  const columns: ReportColumn[] = [
    title(
      'name',
      { CATEGORY: 'Kategori', WAREHOUSE: 'Depo' }[groupBy] ?? 'Ürün',
      isByProduct ? 'product' : undefined,
    ),
    ...(isByProduct ? [subtitle('code', 'Ürün kodu')] : []),
    ...(groupBy === 'PRODUCT_WAREHOUSE' ? [subtitle('warehouse', 'Depo')] : []),
  ];
  return {
    columns,
    // Products are told apart by id, so that two of the same name keep their own rows. Categories
    // and warehouses go by the name shown, which also gathers all products without a category in
    // one row.
    keyOf: (place: Place) =>
      isByProduct
        ? [place.productId, groupBy === 'PRODUCT_WAREHOUSE' && place.warehouseId].join(' ')
        : nameOf(place),
    // The labels describe the first place of a group. When rows are not split by warehouse,
    // `warehouse` is merely that of the first line; it has no column then, and `toResult` passes
    // on only what the columns refer to.
    labelsOf: (place: Place) => ({
      name: nameOf(place),
      ...(isByProduct && { id: place.productId, code: records.products.get(place.productId).code }),
      warehouse: warehouseOf(place.warehouseId),
    }),
  };
}

const byName = (a: { name: string }, b: { name: string }) => compareTexts(a.name, b.name);

/**
 * Rows arise from movements, so a product that never moved has none, even with `includeZero`.
 * Otherwise a row stays if stock is left or something moved in the period: `out` is turned
 * positive, hence `in + out` is 0 only when both are.
 */
export const stockBalanceReport: BusinessReport = (context) => {
  const { dateFrom, includeZero } = context.query;
  const products = wantedProducts(context);
  const { columns, keyOf, labelsOf } = grouping(context);
  const rows = groupedBy(movedGoods(context, products), ({ line }) => keyOf(line)).flatMap(([, goods]) => {
    const [first] = goods;
    if (!first) return [];
    // Revaluations and undone movements would inflate what came in and went out. They are left out
    // of these two figures alone; opening and closing add up everything.
    const within = withoutUndone(
      goods.filter(({ day, movement }) => day >= dateFrom && !isRevaluation(movement)),
    );
    // An opening of 10, lines of +5 and -3 in the period: 5 in, 3 out, 12 closing.
    return [
      {
        ...labelsOf(first.line),
        opening: totalOf(goods.filter(({ day }) => day < dateFrom)),
        in: totalOf(within.filter(({ moved }) => moved > 0)),
        out: -totalOf(within.filter(({ moved }) => moved < 0)),
        closing: totalOf(goods),
      },
    ];
  });
  return {
    columns: [
      ...columns,
      quantity('opening', 'Devir'),
      quantity('in', 'Giriş'),
      quantity('out', 'Çıkış'),
      quantity('closing', 'Kalan'),
    ],
    rows: rows.filter((row) => includeZero || row.closing !== 0 || row.in + row.out !== 0).sort(byName),
  };
};

/** Where goods go when they are sold or used up. */
const usedUp: readonly StockMovementType[] = [
  'SALES_INVOICE_OUT',
  'WAYBILL_OUT',
  'PRODUCTION_CONSUME',
  'MANUAL_OUT',
];

/**
 * Typed by the class, so that a new turnover class does not compile without a tone.
 */
const turnoverTones: Record<TurnoverClass, string> = {
  FAST: 'success',
  NORMAL: 'info',
  SLOW: 'warning',
  DEAD: 'error',
};

export const stockTurnover: BusinessReport = (context) => {
  const { dateFrom, dateTo, status = 'ALL', includeZero } = context.query;
  // Both ends belong to the period: 1 to 31 January makes 31 days, and a single day makes 1.
  const days = daysBetween(dateFrom, dateTo) + 1;
  const products = wantedProducts(context);
  const goodsOf = new Map(groupedBy(movedGoods(context, products), ({ product }) => product.id));
  // Starts from the products rather than the movements, so that one which never moved is classed
  // too, with 0 for all its quantities.
  const rows = [...products.values()].map(({ id, name, code }) => {
    const goods = goodsOf.get(id) ?? [];
    const closing = totalOf(goods);
    // The mean of opening and closing only, not of the days between. With 40 at first and 20 at
    // last it is 30; if 60 were used up, the ratio is 2, and over 30 days goods stay 15 days.
    const average = (totalOf(goods.filter(({ day }) => day < dateFrom)) + closing) / 2;
    // Transfers, counts and the like lower the stock without being use, so the type decides.
    // Movements that no longer stand are skipped, and the minus makes the outgoing quantity
    // positive.
    const used = -totalOf(
      goods.filter(
        ({ day, movement }) =>
          day >= dateFrom && usedUp.includes(movement.type) && isStanding(context.records, movement),
      ),
    );
    // Without a positive average there is nothing to divide by. A ratio of null or 0 also leaves
    // the days empty, as dividing by it would give infinity.
    const ratio = average > 0 ? used / average : null;
    const speed = turnoverClass(ratio, used);
    return {
      id,
      name,
      code,
      used,
      average,
      closing,
      ratio,
      days: ratio ? Math.round(days / ratio) : null,
      speed,
      class: TURNOVER_CLASS_LABELS[speed],
      classTone: turnoverTones[speed],
    };
  });
  // The summary counts dead products among all rows, whatever class was asked for. In the list,
  // rows without a ratio sort as 0 and so end up last.
  return {
    columns: [
      title('name', 'Ürün', 'product'),
      subtitle('code', 'Ürün kodu'),
      { key: 'class', label: 'Sınıf', type: 'badge' },
      quantity('used', 'Satılan / tüketilen'),
      single(quantity('average', 'Ortalama stok')),
      { key: 'ratio', label: 'Devir hızı', type: 'number' },
      { key: 'days', label: 'Stokta kalma (gün)', type: 'number' },
    ],
    rows: rows
      .filter(
        (row) =>
          (status === 'ALL' || status === row.speed) && (includeZero || row.used !== 0 || row.closing !== 0),
      )
      .sort((a, b) => (b.ratio ?? 0) - (a.ratio ?? 0)),
    summary: [
      {
        label: TURNOVER_CLASS_LABELS.DEAD,
        value: rows.filter((row) => row.speed === 'DEAD' && row.closing > 0).length,
        type: 'number',
        hint: 'stoğu olan ürün',
      },
    ],
  };
};

export const stockInventory: BusinessReport = (context) => {
  const { records, can, query } = context;
  const { asOf, warehouseId, valuation = 'AVERAGE_COST', includeZero } = query;
  const products = wantedProducts(context);
  const { columns, keyOf, labelsOf } = grouping(context);

  // Each purchase overwrites the one before, so the cost reached last in the store's order
  // remains. Purchases after the day asked for, or no longer standing, do not count.
  const lastCosts = new Map<string, number>();
  for (const movement of records.stockMovements.with('type', 'PURCHASE_INVOICE_IN')) {
    if (movement.documentDate > asOf || !isStanding(records, movement)) continue;
    for (const { productId, unitCost } of movement.lines) lastCosts.set(productId, Number(unitCost));
  }
  // Sale prices give away no cost, so that valuation needs no further right.
  const maySeeValue = valuation === 'SALE_PRICE' || can(['stock.viewCost', 'product.viewCost']);
  // Prices stand in the product's own currency and are converted at the day of the inventory. A
  // missing price, or one that `convert` returns nothing for, counts as 0.
  const inLira = (price: string | null | undefined, { currency: from }: Product) =>
    convert(records, Number(price ?? 0), { from, day: asOf }) ?? 0;
  // A product without a purchase up to that day falls back to its average cost, so that it does
  // not look worthless.
  const priceOf = (product: Product, averageCost: number) => {
    switch (valuation) {
      case 'LAST_PURCHASE':
        return lastCosts.get(product.id) ?? averageCost;
      case 'PURCHASE_PRICE':
        return inLira(product.defaultPurchasePrice, product);
      case 'SALE_PRICE':
        return inLira(product.defaultSalePrice, product);
      default:
        return averageCost;
    }
  };

  const balances = stockBalancesOn(records, asOf).flatMap((balance) => {
    const product = products.get(balance.productId);
    if (!product || !isAsked(warehouseId, balance.warehouseId)) return [];
    if (balance.onHand === 0 && !includeZero) return [];
    // The chosen price takes the place of the average cost, so that every valuation runs through
    // the same `worthOf`.
    const value = worthOf({ ...balance, averageCost: priceOf(product, balance.averageCost) });
    return [{ ...balance, value }];
  });
  const rows = groupedBy(balances, keyOf).flatMap(([, parts]) => {
    const [first] = parts;
    if (!first) return [];
    const onHand = sum(parts.map((part) => part.onHand));
    const value = sum(parts.map((part) => part.value));
    // The price follows from the sums and is thus weighted: 4 pieces worth 100 and 6 worth 180
    // make 10 worth 280, at 28 each. Without the right both keys are missing from the row.
    const worth = maySeeValue ? { value, price: onHand === 0 ? null : value / onHand } : {};
    return [{ ...labelsOf(first), onHand, ...worth }];
  });
  return {
    columns: [
      ...columns,
      quantity('onHand', 'Miktar'),
      ...(maySeeValue ? [single(money('price', 'Birim değer')), money('value', 'Envanter tutarı')] : []),
    ],
    rows: rows.sort(byName),
    summary: maySeeValue
      ? [{ label: 'Envanter tutarı', value: sum(balances.map(({ value }) => value)), type: 'money' }]
      : [],
  };
};

/**
 * The order counts: trade words are looked for anywhere in the type, the other kinds only at its
 * start. SALES_INVOICE_OUT is TRADE, PRODUCTION_CONSUME is PRODUCTION, and MANUAL_OUT falls
 * through to MANUAL.
 */
function kindOf(type: StockMovementType) {
  if (/INVOICE|WAYBILL|SALES|PURCHASE/.test(type)) return 'TRADE';
  if (type === 'OPENING' || type === 'REVERSAL') return type;
  return (['TRANSFER', 'COUNT', 'PRODUCTION'] as const).find((kind) => type.startsWith(kind)) ?? 'MANUAL';
}

export const stockMovementReport: BusinessReport = (context) => {
  const { records, can, query } = context;
  const { dateFrom, search, direction = 'ALL', type = 'ALL' } = query;
  const maySeeCost = can('stock.viewCost');
  // The search also looks at the movement, so that it may not leave out products beforehand.
  const products = wantedProducts({ ...context, query: { ...query, search: undefined } });
  // The running balance of each product in each warehouse. It is right only if the lines pass in
  // order of their dates, hence the sort before the `flatMap` that fills it.
  const balances = new Map<string, number>();
  const rows = movedGoods(context, products)
    .sort((a, b) => a.day.localeCompare(b.day))
    .flatMap(({ movement, line, product, moved, day }) => {
      const place = `${line.productId} ${line.warehouseId}`;
      const balance = roundHalfUp((balances.get(place) ?? 0) + moved, 6);
      balances.set(place, balance);
      // Checked only after the balance has been carried on. Lines before the period or hidden by a
      // filter still count in it: 10 in beforehand and 4 out within the period show a balance of
      // 6.
      const isWanted =
        day >= dateFrom &&
        (direction === 'ALL' || direction === line.direction) &&
        (type === 'ALL' || type === kindOf(movement.type)) &&
        isFound(search, product.code, product.name, movement.documentNumber, movement.description);
      if (!isWanted) return [];
      // The cost takes the sign of the movement, so goods that left lower the total of the column.
      return [
        {
          id: movement.id,
          name: product.name,
          date: day,
          documentNumber: movement.documentNumber,
          warehouse: records.warehouses.get(line.warehouseId).name,
          type: STOCK_MOVEMENT_TYPE_LABELS[movement.type],
          typeTone: moved > 0 ? 'success' : 'neutral',
          quantity: moved,
          balance,
          cost: maySeeCost && line.unitCost ? moved * Number(line.unitCost) : null,
        },
      ];
    });
  // Reversed only now, as the balances had to be worked out from the oldest on; the newest
  // movement comes first.
  return {
    columns: [
      title('name', 'Ürün', 'stockMovement'),
      subtitle('date', 'Tarih', 'date'),
      subtitle('documentNumber', 'Fiş no'),
      subtitle('warehouse', 'Depo'),
      { key: 'type', label: 'Hareket türü', type: 'badge' },
      quantity('quantity', 'Miktar'),
      single(quantity('balance', 'Bakiye')),
      ...(maySeeCost ? [money('cost', 'Maliyet')] : []),
    ],
    rows: rows.reverse(),
  };
};
