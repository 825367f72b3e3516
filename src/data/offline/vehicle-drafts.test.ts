import { ApiRequestError, NetworkOfflineError } from '../http/errors';
import { endSession } from '../session/session';
import { enqueueDraftEvent, loadDraft, syncPendingDraftEvents } from './vehicle-drafts';

let count = 0;

/** A count with scans that wait, named by their codes. */
async function createCount(...codes: string[]) {
  count += 1;
  const draft = ['company', 'user', `count ${count}`] as const;
  const scan = (code: string) =>
    enqueueDraftEvent(...draft, { clientOperationId: code, code, quantityDelta: '1' });
  for (const code of codes) await scan(code);
  const waiting = async () =>
    (await loadDraft(...draft)).queue.filter(({ synced }) => !synced).map(({ code }) => code);
  return { draft, scan, waiting };
}

test.each([
  ['a refused scan holds up no other', new ApiRequestError('Yok.', 404, 'NOT_FOUND'), ['A']],
  ['without a connection all wait', new NetworkOfflineError(), ['A', 'B', 'C']],
])('%s', async (_, error, left) => {
  const { draft, waiting } = await createCount('A', 'B', 'C');
  const send = async ({ code }: { code: string }) => {
    if (code === 'A') throw error;
  };
  expect(await syncPendingDraftEvents(...draft, send)).toEqual({ synced: 3 - left.length });
  expect(await waiting()).toEqual(left);
});

test('two replays at once send each scan once, and one made meanwhile is not lost', async () => {
  const { draft, scan, waiting } = await createCount('A', 'B');
  const send = jest.fn(async () => void (await scan('C')));
  await Promise.all([syncPendingDraftEvents(...draft, send), syncPendingDraftEvents(...draft, send)]);
  expect(send).toHaveBeenCalledTimes(2);
  expect(await waiting()).toEqual(['C', 'C']);
});

test('the scans of a user who has left are not sent by the next one', async () => {
  const { draft, waiting } = await createCount('A', 'B');
  await syncPendingDraftEvents(...draft, endSession);
  expect(await waiting()).toEqual(['B']);
});
