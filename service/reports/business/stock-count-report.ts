/*
 * Sets what was counted in a period against what the system held, and tells what share of it
 * matched. Counts are filtered by day, warehouse and status first; each of their counted lines
 * then becomes a row that still holds plain numbers. From those rows come the accuracy, the list
 * of products and, in the other mode, one row per count. The accuracy is taken before
 * `onlyDifferences` applies, so that hiding the matching lines does not change it.
 */
import { roundHalfUp, sum, turkishDay } from '@/lib';
import { groupedBy } from '../../grouped-by';
import { isStanding } from '../../inventory/stock-balances';
import { type BusinessReport, isAsked, isFound, money, percentOf, quantity, subtitle, title } from './report';

export const stockCountReport: BusinessReport = (context) => {
  const { records, can, query } = context;
  const { dateFrom, dateTo, warehouseId, categoryId, search, mode, status = 'COMPLETED' } = query;
  const maySeeCost = can('stock.viewCost');
  const counted = records.stockCounts.all().flatMap((count) => {
    const date = turkishDay(new Date(count.startedAt));
    // Whatever is not completed passes as open. As the query falls back to COMPLETED, such counts
    // show up only when OPEN or ALL is asked for.
    const state = count.status === 'COMPLETED' ? 'COMPLETED' : 'OPEN';
    if (date < dateFrom || date > dateTo || !isAsked(warehouseId, count.warehouseId)) return [];
    if (status !== 'ALL' && status !== state) return [];
    const movements = records.stockMovements.with('referenceId', count.id);
    const standing = movements.filter((movement) => isStanding(records, movement));
    // A count whose movements were taken back has counted for nothing.
    if (movements.length > 0 && standing.length === 0) return [];
    const moved = standing.flatMap(({ lines }) => lines);
    return count.lines.flatMap((line) => {
      const product = records.products.get(line.productId);
      // A null quantity has not been counted yet and must go, since `Number(null)` would make it 0
      // and show the whole stock as lacking. A counted 0 stays.
      const isWanted =
        line.countedQuantity !== null &&
        isAsked(categoryId, product.categoryId) &&
        isFound(search, product.code, product.name, count.countNumber);
      if (!isWanted) return [];
      const [system, found] = [Number(line.systemQuantity), Number(line.countedQuantity)];
      const booked = moved.find(({ productVariantId }) => productVariantId === line.productVariantId);
      // The cost booked with the count's own movement goes before the purchase price on the
      // product, which may have changed since; with neither, the difference is worth 0.
      const cost = Number(booked?.unitCost ?? product.defaultPurchasePrice ?? 0);
      // With 12 in the system and 9.5 found this gives -2.5, which at a cost of 40 is worth -100.
      // Rounding drops the tiny remainders of float subtraction.
      const difference = roundHalfUp(found - system, 6);
      return [
        {
          id: count.id,
          name: product.name,
          countNumber: count.countNumber,
          date,
          warehouse: records.warehouses.get(count.warehouseId).name,
          system,
          found,
          difference,
          differenceTone: difference < 0 ? 'error' : undefined,
          value: maySeeCost ? difference * cost : null,
        },
      ];
    });
  });
  const exact = counted.filter(({ difference }) => difference === 0).length;
  const differing = counted.filter(({ difference }) => !query.onlyDifferences || difference !== 0);
  const figures = [
    quantity('system', 'Sistem'),
    quantity('found', 'Sayılan'),
    quantity('difference', 'Fark'),
    ...(maySeeCost ? [money('value', 'Fark tutarı')] : []),
  ];
  const accuracy = {
    label: 'Sayım doğruluğu',
    value: percentOf(exact, counted.length),
    type: 'percent' as const,
    hint: `${counted.length} üründen ${exact} tanesi tuttu`,
  };
  // Without counted lines there is no share to tell, so the item is left out.
  const summary = counted.length > 0 ? [accuracy] : [];
  if (mode !== 'COUNTS') {
    return {
      columns: [
        title('name', 'Ürün', 'stockCount'),
        subtitle('countNumber', 'Sayım no'),
        subtitle('date', 'Tarih', 'date'),
        subtitle('warehouse', 'Depo'),
        ...figures,
      ],
      rows: differing,
      summary,
    };
  }
  // Differences within a count offset each other here: +3 of one product and -3 of another make 0.
  // With `onlyDifferences` the number of products and the sums cover the differing lines alone.
  return {
    columns: [
      title('countNumber', 'Sayım no', 'stockCount'),
      subtitle('date', 'Tarih', 'date'),
      subtitle('warehouse', 'Depo'),
      quantity('products', 'Ürün sayısı'),
      ...figures,
    ],
    rows: groupedBy(differing, ({ id }) => id).map(([id, lines]) => ({
      id,
      countNumber: lines[0]?.countNumber,
      date: lines[0]?.date,
      warehouse: lines[0]?.warehouse,
      products: lines.length,
      system: sum(lines.map((line) => line.system)),
      found: sum(lines.map((line) => line.found)),
      difference: sum(lines.map((line) => line.difference)),
      value: maySeeCost ? sum(lines.map((line) => line.value ?? 0)) : null,
    })),
    summary,
  };
};
