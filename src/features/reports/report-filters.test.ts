/*
 * Checks how report filters move on with the day, and how saved ones are merged with the chosen
 * ones and then cleaned for sending. It uses the real report definitions, so a change to their
 * filters or defaults can break these tests.
 */
import { BUSINESS_REPORTS } from '@/domain';
import { onNewDay, toQuery, withSaved } from './report-filters';

// From 2 April to 1 May are thirty days, so both ends move by one. The period from 7 April matches
// no preset and stays.
test.each([
  ['the period that a report starts with', ['2024-05-01', '2024-05-01'], ['2024-05-01', '2024-05-02']],
  ['the last thirty days', ['2024-04-02', '2024-05-01'], ['2024-04-03', '2024-05-02']],
  ['days that somebody has chosen', ['2024-04-07', '2024-05-01'], ['2024-04-07', '2024-05-01']],
])('on a new day a report shows %s', (_, before, after) => {
  const filters = ([dateFrom = '', dateTo = '']: string[]) => ({ dateFrom, dateTo, search: 'ada' });
  const report = BUSINESS_REPORTS['customer-sales'];
  expect(onNewDay(report, filters(before), '2024-05-01', '2024-05-02')).toEqual(filters(after));
});

test('a saved report opens as it was saved, on the chosen days where it has none, and without half a date', () => {
  const counts = BUSINESS_REPORTS['stock-counts'];
  const chosen = { dateFrom: '2024-02-01', dateTo: '2024-02-0', onlyDifferences: true };
  // Each entry tests one rule: a saved false beats a chosen true, a blank status gives way to the
  // default, and a key unknown to the report is dropped.
  const saved = { onlyDifferences: false, search: 'raf', status: '', oldFilter: 'x' };
  const filters = withSaved(counts, chosen, saved);
  expect(filters).toMatchObject({ ...chosen, onlyDifferences: false, search: 'raf', status: 'COMPLETED' });
  expect(toQuery(filters)).toEqual({
    dateFrom: '2024-02-01',
    mode: 'LINES',
    onlyDifferences: false,
    search: 'raf',
    status: 'COMPLETED',
  });
});
