/*
 * Shows how report queries are cleaned, which values they refuse and which defaults they fill in.
 */
import {
  businessReportQuerySchema,
  collectionReportQuerySchema,
  currentAccountBalanceReportQuerySchema,
} from './report-queries';

test('a report query is cleaned', () => {
  const query = {
    warehouseId: '',
    search: '',
    side: ' SALES ',
    groupBy: 'NOBODY_OFFERS_THIS',
    includeZero: '1',
    onlyOpen: 'false',
    onlyShortage: true,
  };
  // The empty texts are gone before the id check could refuse them, and the made-up `groupBy`
  // passes because only its form is checked.
  expect(businessReportQuerySchema.parse(query)).toEqual({
    side: 'SALES',
    groupBy: 'NOBODY_OFFERS_THIS',
    includeZero: true,
    onlyOpen: false,
    onlyShortage: true,
  });
});

// Only a text of no characters counts as absent, so a single blank is refused as an id. The
// repeated letters are one over their limits of 40 and 100.
test.each([
  { warehouseId: 'depo' },
  { warehouseId: ' ' },
  { side: 'sales' },
  { side: 'A'.repeat(41) },
  { search: 'a'.repeat(101) },
  { includeZero: 'yes' },
  { includeZero: 1 },
])('%j is refused', (query) => {
  expect(businessReportQuerySchema.safeParse(query).success).toBe(false);
});

test('the other reports fill in their defaults', () => {
  const dates = { dateFrom: '2024-01-01', dateTo: '2024-01-31' };
  expect(collectionReportQuerySchema.parse(dates)).toEqual({
    ...dates,
    type: 'COLLECTION',
    reportCurrency: 'TRY',
  });
  expect(currentAccountBalanceReportQuerySchema.parse({})).toEqual({ groupBy: 'NONE', nonZero: true });
});
