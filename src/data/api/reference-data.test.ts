/*
 * Checks category labels, the supplier search and the price level names against a spied
 * apiClient.get. The spy is shared and reset after each test, but the query cache is separate and
 * has to be cleared by itself.
 */
import { act, renderHook } from '@testing-library/react-native';
import { apiClient } from '../http/api-client';
import { clearQueryCache } from '../queries/query-cache';
import { usePriceLevelNames } from './price-level-names';
import { categoryOptions, searchSupplierAccounts } from './reference-data';

const get = jest.spyOn(apiClient, 'get');
afterEach(() => get.mockReset());

const category = (id: string, name: string, parentId?: string) => ({
  id,
  name,
  parentId,
  code: id,
  isActive: true,
});

describe('categoryOptions', () => {
  const labelsOf = (...categories: ReturnType<typeof category>[]) =>
    categoryOptions(categories).map(({ label }) => label);

  // Ç sorts after C and before D. A child may precede its parent in the input, and an unknown
  // parent makes 'Çeşit' a root.
  test('labels are paths in Turkish order', () => {
    const labels = labelsOf(
      category('d', 'Dolap'),
      category('y', 'Yeşil', 'c'),
      category('c', 'Çay', 'i'),
      category('m', 'Cam'),
      category('i', 'Çeşit', 'no longer there'),
    );
    expect(labels).toEqual(['Cam', 'Çeşit', 'Çeşit › Çay', 'Çeşit › Çay › Yeşil', 'Dolap']);
  });

  // The chain a, b, a never ends, so the label is cut at 11 names.
  test('categories that are each other’s parents still end', () => {
    const [label] = labelsOf(category('a', 'A', 'b'), category('b', 'B', 'a'));
    expect(label?.split(' › ')).toHaveLength(11);
  });
});

test('suppliers are searched under both types and come in one order', async () => {
  get.mockImplementation(async (_, options) =>
    options?.query?.type === 'BOTH'
      ? { items: [{ name: 'Çınar' }, { name: 'Irmak' }] }
      : { items: [{ name: 'İnci' }, { name: 'Demir' }] },
  );
  const accounts = await searchSupplierAccounts('');
  expect(accounts.map(({ name }) => name)).toEqual(['Çınar', 'Demir', 'Irmak', 'İnci']);
  expect(get.mock.calls.map(([, options]) => options?.query?.search)).toEqual([undefined, undefined]);
});

// Two names are too few, so all three defaults show and 'Perakende' isn't kept.
test.each([
  [
    ['Perakende', 'Toptan', 'Bayi'],
    ['Perakende', 'Toptan', 'Bayi'],
  ],
  [
    ['Perakende', 'Toptan'],
    ['Fiyat 1', 'Fiyat 2', 'Fiyat 3'],
  ],
])('price levels named %j', async (names, shown) => {
  // Both cases share one query key; the first answer would otherwise serve the second.
  clearQueryCache();
  get.mockResolvedValue({ names });
  const { result } = renderHook(usePriceLevelNames);
  // Lets the mocked answer arrive and render.
  await act(async () => {});
  // Without this, the second case would pass even if nothing were fetched.
  expect(get).toHaveBeenCalled();
  expect(result.current).toEqual(shown);
});
