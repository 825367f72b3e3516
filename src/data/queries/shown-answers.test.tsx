/*
 * Mounts a list of drafts and the record of its first row, changes that record behind their back,
 * and presses. A press compares what the screens showed with a new read, so each test varies what
 * was shown, when it was noted, or who made the change.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { finance } from '../api/finance';
import { startSignedIn } from '../testing';
import { invalidateQueries } from './query-cache';
import { decidedOn, noteDecision, takeSight } from './shown-answers';
import { usePaginatedQuery } from './use-paginated-query';
import { useQuery } from './use-query';

const drafts = finance.trade.list({ kind: 'SALES_INVOICE', status: 'DRAFT' });

/** Shows the drafts and the first of them, as a list and the record's page do. */
async function showDraft() {
  await startSignedIn();
  const list = renderHook(() => usePaginatedQuery(drafts)).result;
  await waitFor(() => expect(list.current.items).not.toHaveLength(0));
  const { id } = list.current.items[0] ?? { id: '' };
  const record = renderHook(() => useQuery(finance.trade.detail(id))).result;
  await waitFor(() => expect(record.current.data?.status).toBe('DRAFT'));
  // Notes what is shown and checks it at once; `act` covers the updates that a changed record
  // brings to both hooks.
  const press = () => act(() => noteDecision([id])());
  // No `invalidateQueries` goes with this write, so both hooks go on showing the draft, as after
  // somebody else's change.
  return { id, list, record, press, postByColleague: () => finance.trade.post(id) };
}

const changed = { errorCode: 'CHANGED_MEANWHILE' };

test('a press counts once the user has seen what a colleague has done to the record', async () => {
  const { id, list, record, press, postByColleague } = await showDraft();
  await press();
  await postByColleague();
  await expect(press()).rejects.toMatchObject(changed);
  await waitFor(() => expect(record.current.data?.status).toBe('POSTED'));
  // The list asks for drafts only, so the posted invoice leaves it once it is read again.
  expect(list.current.items.map((row) => row.id)).not.toContain(id);
  await press();
});

test('a question is answered for what it asked, though the page below has been read again', async () => {
  const { record, press, postByColleague } = await showDraft();
  // Holds the record as DRAFT. The refresh below moves the screen on to POSTED, but not this
  // sight.
  const sight = takeSight();
  await postByColleague();
  await act(() => record.current.refresh());
  expect(record.current.data?.status).toBe('POSTED');
  // The earlier sight takes precedence over what is mounted now, so DRAFT is compared with POSTED
  // and the press is refused.
  await expect(decidedOn(sight, press)).rejects.toMatchObject(changed);
});

test('what the user has just changed stops nobody', async () => {
  const { press, postByColleague } = await showDraft();
  await postByColleague();
  // The drop is later than both reads, so neither answer is compared and the press goes through.
  act(() => invalidateQueries('finance:'));
  await press();
});

test('a record whose figures differ at each read stops the user twice at the most', async () => {
  let reads = 0;
  const fetch = async () => {
    reads += 1;
    return { id: 'restless', reads };
  };
  const { result } = renderHook(() => useQuery({ key: 'restless', fetch }));
  await waitFor(() => expect(result.current.data).toBeDefined());
  const press = () => act(() => noteDecision(['restless'])());
  // Each refusal shows the newer count, yet the next read differs again; the third difference in a
  // row lets the press pass.
  for (const _ of [1, 2]) await expect(press()).rejects.toMatchObject(changed);
  await press();
});
