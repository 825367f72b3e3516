/*
 * Checks which face a query's state gives to the view and the screen, using plain objects in place
 * of real reads. The table covers loading, failure, empty and filled answers, and the last test
 * covers a refusal.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from '@/design-system';
import { QueryScreen, QueryView } from './query-screen';

/**
 * Draws nothing by itself: neither data, nor error, nor loading. Each case adds just what it is
 * about.
 */
const idle = {
  loading: false,
  refreshing: false,
  offline: false,
  denied: false,
  error: null,
  data: undefined,
};
const actions = { refresh: async () => {}, revalidate: async () => {} };

test.each([
  ['a first load', { loading: true }, ['Yükleniyor']],
  ['a first load that failed', { error: 'Olmadı.' }, ['Bir sorun oluştu', 'Olmadı.', 'Tekrar dene']],
  ['a first load without a connection', { error: 'Bağlantı yok.', offline: true }, ['Çevrimdışısınız']],
  ['an empty list', { data: { items: [] } }, ['Fatura yok']],
  ['a list', { data: { items: ['A-1'] } }, ['A-1']],
  ['a reload that failed', { data: { items: ['A-1'] }, error: 'Olmadı.' }, [/Olmadı/, 'A-1']],
])('%s shows its face', (_, state, texts) => {
  // The case's state is spread last so that it overrides the idle values.
  const query = { ...idle, ...actions, ...state } as const;
  render(
    <QueryView<{ items: readonly string[] }> query={query} empty={{ title: 'Fatura yok' }}>
      {({ items }) => <Text>{items.join()}</Text>}
    </QueryView>,
  );
  for (const text of texts) expect(screen.getByText(text)).toBeVisible();
  // Guards against the empty notice showing while loading, after a failure or beside entries.
  if (!texts.includes('Fatura yok')) expect(screen.queryByText('Fatura yok')).toBeNull();
});

test('whoever may not see the answer is told so, and not asked to try again', () => {
  const query = { ...idle, ...actions, error: 'Bu modül şirketinizde kapalı.', denied: true };
  render(<QueryScreen query={query}>{() => null}</QueryScreen>);
  expect(screen.getByText('Bu ekrana erişim yetkiniz yok')).toBeVisible();
  // Matches only the beginning, as the screen may add words after the reason.
  expect(screen.getByText(/^Bu modül şirketinizde kapalı\./)).toBeVisible();
  expect(screen.queryByText('Tekrar dene')).toBeNull();
});
