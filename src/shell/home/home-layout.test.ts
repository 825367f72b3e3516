/*
 * Checks the two pure functions behind the home's layout: sanitizeHomeLayout must turn any stored
 * value into a usable layout, and orderSections must merge the user's order with the keys that
 * exist.
 */
import { orderSections, sanitizeHomeLayout } from './home-layout';

/**
 * A usable stored report; fields in more replace the defaults.
 */
const report = (id: string, more = {}) => ({
  id,
  reportId: `saved-${id}`,
  title: 'Satış',
  view: 'pie',
  ...more,
});

test('a stored layout keeps what is usable, up to its limits', () => {
  // The number 7 is dropped before the cut, so key-0 leads the 40 keys that stay. The entry
  // without a reportId goes too, and the other twelve reports are cut to eight.
  const stored = {
    order: [7, ...Array.from({ length: 50 }, (_, index) => `key-${index}`)],
    hidden: 'balance',
    reports: [
      { id: 'no report' },
      report('untitled', { title: undefined, view: 'sphere' }),
      report('long', { title: 'x'.repeat(200) }),
      ...Array.from({ length: 10 }, (_, index) => report(String(index))),
    ],
    theme: 'dark',
  };
  const layout = sanitizeHomeLayout(stored);
  expect(layout).toEqual({ order: expect.any(Array), hidden: [], reports: expect.any(Array) });
  expect([layout.order.length, layout.order[0]]).toEqual([40, 'key-0']);
  expect(layout.reports).toHaveLength(8);
  expect(layout.reports[0]).toEqual(report('untitled', { title: 'Rapor', view: 'table' }));
  expect(layout.reports[1]?.title).toHaveLength(120);

  for (const nothing of [undefined, null, [], 'x']) {
    expect(sanitizeHomeLayout(nothing)).toEqual({ order: [], hidden: [], reports: [] });
  }
});

test('what the user has ordered comes first, once, and without what is gone', () => {
  const order = ['recent', 'gone', 'balance', 'recent'];
  expect(orderSections(['balance', 'quick', 'recent', 'report:1'], { order })).toEqual([
    'recent',
    'balance',
    'quick',
    'report:1',
  ]);
});
