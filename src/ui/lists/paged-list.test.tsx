/*
 * Runs `PagedList` with the real `usePaginatedQuery` and only the page reader mocked, so that
 * search, paging and retry are tested together. A typed text passes through the list's search
 * field into the state of `Products`, changes the query's key and ends in a call of `readPage`.
 * Fake timers stand in for the pauses in typing.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { ApiRequestError, type PagedResult, usePaginatedQuery } from '@/data';
import { PagedList } from './paged-list';
import { RecordCard } from './record-card';

type Product = { id: string };

const readPage = jest.fn<Promise<PagedResult<Product>>, [number, string]>();
/**
 * Whatever the ids, the answer claims two pages, so that there is a second one to load.
 */
const pageOf = (...ids: string[]) => ({
  items: ids.map((id) => ({ id })),
  meta: { total: 4, totalPages: 2 },
});

function Products() {
  const [search, setSearch] = useState('');
  // The search is part of the key, so each text has a query of its own.
  const products = usePaginatedQuery({
    key: `products:${search}`,
    pageSize: 2,
    fetchPage: (page) => readPage(page, search),
  });
  return (
    <PagedList
      query={products}
      search={{ label: 'Ürün ara', value: search, onSearch: setSearch }}
      empty={{ title: 'Ürün yok' }}
    >
      {({ id }) => <RecordCard title={id} />}
    </PagedList>
  );
}

const open = async () => {
  render(<Products />);
  // Lets the promise of the first page settle before the test looks at the screen.
  await act(async () => {});
};
const retry = () =>
  act(async () => {
    fireEvent.press(screen.getByRole('button', { name: 'Tekrar dene' }));
  });

beforeEach(() => {
  jest.useFakeTimers();
  readPage.mockReset();
});
afterEach(() => jest.useRealTimers());

test('asks once for each pause in typing, and tells nothing found from nothing there', async () => {
  readPage.mockResolvedValue({ items: [], meta: { total: 0, totalPages: 0 } });
  await open();
  expect(screen.getByText('Ürün yok')).toBeVisible();

  for (const text of ['v', 'vi', 'vid ']) {
    fireEvent.changeText(screen.getByLabelText('Ürün ara'), text);
    await act(async () => jest.advanceTimersByTime(200));
  }
  // Each key restarts the 350 ms pause, so 200 ms between keys sends nothing. Now 400 ms have
  // passed since the last one, and the search goes out once, trimmed.
  await act(async () => jest.advanceTimersByTime(200));
  expect(readPage.mock.calls).toEqual([
    [1, ''],
    [1, 'vid'],
  ]);
  // The field keeps the typed space, although the search was sent without it.
  expect(screen.getByLabelText('Ürün ara')).toHaveProp('value', 'vid ');
  expect(screen.getByText('Sonuç bulunamadı')).toBeVisible();
});

test('a page that fails is read again, and the rows before it stay', async () => {
  const failure = new ApiRequestError('Hizmet yanıt vermiyor.', 503, 'ANY');
  // The first read fails and the retry succeeds. With no rows yet, the error takes the place of
  // the list and no count is shown.
  readPage.mockRejectedValueOnce(failure).mockResolvedValueOnce(pageOf('Vida', 'Pul'));
  await open();
  expect(screen.getByText('Hizmet yanıt vermiyor.')).toBeVisible();
  expect(screen.queryByText(/kayıt$/)).toBeNull();
  await retry();
  expect(screen.getByText('4 kayıt')).toBeVisible();

  readPage.mockRejectedValueOnce(failure).mockResolvedValueOnce(pageOf('Somun', 'Civata'));
  await act(async () => {
    fireEvent(screen.getByText('Vida'), 'endReached');
  });
  expect(screen.getByText(/Hizmet yanıt vermiyor/)).toBeVisible();
  expect(screen.getByText('Vida')).toBeVisible();
  await retry();
  // The retry asks for the failed page 2 again, not for page 1.
  expect(readPage).toHaveBeenLastCalledWith(2, '');
  expect(screen.getByText('Civata')).toBeVisible();
});
