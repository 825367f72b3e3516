type Refreshable = { refreshing: boolean; refresh: () => unknown };

/** For a `Screen` that shows several answers: pulling it down asks for all of them again. */
export const pullToRefresh = (...queries: readonly Refreshable[]) => ({
  refreshing: queries.some(({ refreshing }) => refreshing),
  onRefresh: () => {
    for (const { refresh } of queries) refresh();
  },
});
