/*
 * Runs the replay of queued scans with a send function in place of the service, and judges it by
 * its result and by the draft as stored afterwards. Each test fills a draft of its own through
 * createCount, then passes that draft's key parts to the replay along with its send function. What
 * that function throws, queues or ends midway decides which scans still wait.
 */
import { ApiRequestError, NetworkOfflineError } from '../http/errors';
import { endSession } from '../session/session';
import { enqueueDraftEvent, isWaiting, loadDraft, syncPendingDraftEvents } from './vehicle-drafts';

/**
 * Makes the third key part differ with each call, so no test finds another's scans or joins its
 * replay.
 */
let count = 0;

/** A count with scans that wait, named by their codes. */
async function createCount(...codes: string[]) {
  count += 1;
  const draft = ['company', 'user', `count ${count}`] as const;
  const scan = (code: string) =>
    enqueueDraftEvent(...draft, { clientOperationId: code, code, quantityDelta: '1' });
  for (const code of codes) await scan(code);
  const waiting = async () => (await loadDraft(...draft)).queue.filter(isWaiting).map(({ code }) => code);
  return { draft, scan, waiting };
}

const unknown = new ApiRequestError('Yok.', 404, 'NOT_FOUND');
const offline = new NetworkOfflineError();

test.each([
  ['a refused scan is named and holds up no other', unknown, { synced: 2 }, [], ['Yok.']],
  ['without a connection all wait', offline, { synced: 0, error: offline }, ['A', 'B', 'C'], []],
])('%s', async (_, error, result, left, refusals) => {
  const { draft, waiting } = await createCount('A', 'B', 'C');
  const send = async ({ code }: { code: string }) => {
    // Only A fails. After the 404, B and C still go, hence 2 synced; the offline error ends the
    // loop at A, so B is never tried.
    if (code === 'A') throw error;
  };
  expect(await syncPendingDraftEvents(...draft, send)).toEqual(result);
  expect(await waiting()).toEqual(left);
  expect((await loadDraft(...draft)).queue.flatMap(({ refusal }) => refusal ?? [])).toEqual(refusals);
});

test('two replays at once send each scan once, and the second one also what was made meanwhile', async () => {
  const { draft, scan, waiting } = await createCount('A', 'B');
  const sent: string[] = [];
  const send = async ({ code }: { code: string }) => {
    sent.push(code);
    // C arrives after the first replay has read its list of A and B, so only the second, which
    // reads the draft anew, sends it. Sending holds no lock, so awaiting the scan here can't
    // block.
    if (code === 'A') await scan('C');
  };
  await Promise.all([syncPendingDraftEvents(...draft, send), syncPendingDraftEvents(...draft, send)]);
  expect(sent).toEqual(['A', 'B', 'C']);
  expect(await waiting()).toEqual([]);
});

test('the scans of a user who has left are not sent by the next one', async () => {
  const { draft, waiting } = await createCount('A', 'B');
  // Ending the session is the send itself: A counts as sent, then the check before B finds another
  // session and stops.
  await syncPendingDraftEvents(...draft, endSession);
  expect(await waiting()).toEqual(['B']);
});
