/*
 * Puts the outbox through lost connections, refusals, conflicts, changes of user or company and
 * restarts of the app. Most tests sign in against the test service, queue writes with the
 * connection off, set how the service answers, flush, and then compare what still waits with what
 * was really booked. Time moves only as the tests advance it, since pauses and limits are measured
 * on the clock. The tests up to the restarts share one outbox module and its state. Those about
 * restarts load fresh copies of the modules, so that what the device holds is all that links one
 * run of the app to the next.
 */
import { createCurrentAccountGroupRequestSchema, createCurrentAccountRequestSchema } from '@/domain';
import { apiClient } from '../http/api-client';
import type { PagedResult } from '../http/client';
import type { Grounds } from '../queries/decisions';
import { saveStoredTenant } from '../session/tenant-selection';
import { pauseResponses, runTimers, setConnected, signIn, startSignedIn, useFakeTime } from '../testing';
import { deviceStore } from './device-store';
import {
  flushOutbox,
  getLastQueued,
  getOutbox,
  holdForForm,
  isUnseenRefusal,
  markRefusalsSeen,
  type OutboxRequest,
  removeOutboxOperation,
  retryOutboxOperation,
  sendOrQueue,
  setOutboxScope,
  startOutboxAutoFlush,
} from './outbox';

beforeEach(useFakeTime);
// Undoes spies such as those on deviceStore. A global.fetch that was assigned by hand is no spy,
// so a test that swaps it puts the real one back itself.
afterEach(() => jest.restoreAllMocks());

/**
 * No method is given, so it goes out as a POST. The label equals the name, which lets the lists of
 * what waits be compared with the names that were booked.
 */
const account = (name: string): OutboxRequest => ({
  label: name,
  path: 'current-accounts',
  body: { name },
  changes: [],
  schema: createCurrentAccountRequestSchema,
});

/**
 * Goes to another path than the accounts, so that a failure can be set for one kind of write while
 * the other gets through.
 */
const group: OutboxRequest = {
  label: 'Grup',
  path: 'current-account-groups',
  body: { name: 'Yeni', code: 'YENI' },
  changes: [],
  schema: createCurrentAccountGroupRequestSchema,
};

/**
 * Offline, sendOrQueue skips its own attempt, so each write starts with 0 attempts. One is awaited
 * before the next begins, which fixes their order in the queue.
 */
async function queue(...names: string[]) {
  setConnected(false);
  for (const name of names) await sendOrQueue(account(name));
  setConnected(true);
}

/**
 * Covers the selected company only: what waits in the user's other companies doesn't show here.
 */
const waiting = () => getOutbox().map(({ label, status }) => [label, status]);

/** The names of the selected company's accounts, as far as they match. */
async function booked(search = 'Yeni') {
  const query = { search };
  const { items } = await apiClient.get<PagedResult<{ name: string }>>('current-accounts', { query });
  return items.map(({ name }) => name);
}

test('a write is sent, kept or refused', async () => {
  const { service } = await startSignedIn();
  const send = (name: string) => runTimers(sendOrQueue(account(name)));
  expect(await send('Yeni A')).toMatchObject({ queued: false, data: { name: 'Yeni A' } });
  // The schema check throws this 422 before anything reaches the device, so nothing is left
  // waiting.
  await expect(send('A')).rejects.toMatchObject({ statusCode: 422 });
  expect(waiting()).toEqual([]);

  // A 503 is neither yes nor no, so the write stays and the form learns that it is queued.
  service.fail({ outcome: 503, on: /^POST/ });
  expect(await send('Yeni B')).toEqual({ queued: true, id: expect.stringMatching(/^op-/) });
  // The service has booked this one although its answer is lost. The flush below sends it again
  // under the same key, and it still shows up once among the booked names.
  service.fail({ outcome: 'drop-response', on: /^POST/ });
  await send('Yeni C');
  // The session ends, and the form with it.
  service.fail({ outcome: 401, on: /^POST current/, times: 2 });
  await send('Yeni Ç');
  setConnected(false);
  await send('Yeni D');
  // The body is checked offline as well, while the form is still there to be corrected.
  await expect(send('D')).rejects.toMatchObject({ fieldErrors: [{ field: 'name' }] });
  expect(waiting()).toEqual(['Yeni B', 'Yeni C', 'Yeni Ç', 'Yeni D'].map((label) => [label, 'pending']));
  expect(getLastQueued()).toMatchObject({ label: 'Yeni D' });

  setConnected(true);
  // The four are B, C, Ç and D, as A had its answer at once.
  expect(await flushOutbox()).toEqual({ sent: 4, failed: 0, remaining: 0 });
  expect(await booked()).toEqual(['Yeni A', 'Yeni B', 'Yeni C', 'Yeni Ç', 'Yeni D']);

  // With no scope there is no queue to keep the write in, so being offline becomes an error for
  // the form.
  await setOutboxScope(null);
  setConnected(false);
  await expect(send('Yeni E')).rejects.toThrow('Çevrimdışı kayıt için oturum ve şirket gerekli.');
});

test('a flush goes on after a refusal and stops at what passes', async () => {
  await startSignedIn();
  await queue('Yeni 1', 'Onaya giden', 'Yeni 2', 'Yeni 3', 'Yeni 4');
  const send = global.fetch;
  // One answer for each request, in order: the first is booked, the second counts as sent because
  // whoever approves it has it now, the third is refused and passed over. The conflict meets a
  // first attempt, which stops the flush before the fifth write.
  const answers: [number, string?][] = [[201], [400, 'APPROVAL_REQUIRED'], [422], [409]];
  global.fetch = async () => {
    const [status, errorCode] = answers.shift() ?? [];
    return new Response(JSON.stringify({ message: 'Olmadı.', errorCode }), { status });
  };
  // What remains is everything still kept, so the refused write counts in both failed and
  // remaining: 5 queued less 2 sent is 3.
  expect(await flushOutbox()).toEqual({ sent: 2, failed: 1, remaining: 3 });
  expect(getOutbox()).toMatchObject([
    { label: 'Yeni 2', status: 'failed', error: 'Olmadı.', attempts: 1 },
    { label: 'Yeni 3', status: 'pending', error: 'Olmadı.', attempts: 1 },
    { label: 'Yeni 4', status: 'pending', error: null, attempts: 0 },
  ]);

  global.fetch = send;
  // A plain flush passes over what was refused. Yeni 2 goes only when the retry has set it back to
  // pending.
  expect(await flushOutbox()).toEqual({ sent: 2, failed: 0, remaining: 1 });
  expect(await retryOutboxOperation(getOutbox()[0]?.id ?? '')).toEqual({ sent: 1, failed: 0, remaining: 0 });
});

/** Comes back to the app every so often. */
async function comeBack(times: number, everyMs: number) {
  for (let left = times; left > 0; left -= 1) {
    await jest.advanceTimersByTimeAsync(everyMs);
    await runTimers(flushOutbox());
  }
}

test('what the service breaks down over alone is refused, and holds up nothing', async () => {
  const { service } = await startSignedIn();
  setConnected(false);
  await sendOrQueue(group);
  setConnected(true);
  await queue('Yeni 1', 'Yeni 2');
  const mend = service.fail({ outcome: 500, on: /groups$/, times: 999 });
  // The first flush stops at the group, as its first attempt holds up the others. In the second
  // one it no longer does, so both accounts go past it. No breakdown is counted yet, because the
  // service had taken nothing since the attempt before.
  await comeBack(2, 30 * 60_000);
  expect(waiting()).toEqual([['Grup', 'pending']]);
  // From the third flush on, the service has taken other writes, so breakdowns go 1, 2, 3 and the
  // third one refuses the group. That makes 2 + 3 = 5 attempts; the remaining flushes skip it as
  // failed.
  await comeBack(58, 30 * 60_000);
  expect(getOutbox()).toMatchObject([
    { status: 'failed', attempts: 5, error: expect.stringMatching(/^Sunucu bu/) },
  ]);
  expect(getOutbox().filter(isUnseenRefusal)).toHaveLength(1);
  // The refusal itself stays in the outbox; only the mark that the user has yet to see it goes.
  await markRefusalsSeen();
  expect(getOutbox().filter(isUnseenRefusal)).toEqual([]);
  mend();
  expect(await retryOutboxOperation(getOutbox()[0]?.id ?? '')).toEqual({ sent: 1, failed: 0, remaining: 0 });
});

test('an outage refuses nothing, however long it lasts', async () => {
  const { service } = await startSignedIn();
  await queue('Yeni 1', 'Yeni 2', 'Yeni 3');
  const mend = service.fail({ outcome: 503, on: /^POST/, times: 999 });
  // Breakdowns count only once the service has taken another write since the last attempt. Here it
  // takes none, so the count never starts and 20 flushes refuse nothing.
  await comeBack(20, 30 * 60_000);
  expect(waiting()).toEqual(['Yeni 1', 'Yeni 2', 'Yeni 3'].map((label) => [label, 'pending']));
  mend();
  await flushOutbox();
  expect(await booked()).toEqual(['Yeni 1', 'Yeni 2', 'Yeni 3']);
});

test('the service may take its time over a write, but not for ever', async () => {
  const { service } = await startSignedIn();
  service.fail({ outcome: 'hang', on: /^POST/ });
  // Once the attempt is given up for want of an answer, the write is kept, though the service may
  // still be working on it.
  await runTimers(sendOrQueue(account('Yeni 1')));
  await queue('Yeni 2');
  const finish = service.fail({ outcome: 409, on: /^POST/, times: 999 });
  // Other saves start an attempt each.
  await comeBack(60, 500);
  expect(waiting()).toEqual(['Yeni 1', 'Yeni 2'].map((label) => [label, 'pending']));
  finish();
  expect(await flushOutbox()).toMatchObject({ sent: 2 });

  await queue('Yeni 3');
  service.fail({ outcome: 409, on: /^POST/, times: 99 });
  // 40 turns of 10 seconds make 400 seconds. The conflict is timed from its first appearance, and
  // past 300 seconds the write is refused.
  await comeBack(40, 10_000);
  expect(waiting()).toEqual([['Yeni 3', 'failed']]);
});

test('the user can send a later write while an earlier one gets no answer', async () => {
  const { service } = await startSignedIn();
  await queue('Yeni 1');
  setConnected(false);
  await sendOrQueue(group);
  setConnected(true);
  service.fail({ outcome: 'drop', on: /accounts$/, times: 2 });
  // A dropped connection counts as an outage and ends the flush, so the group behind Yeni 1 isn't
  // even tried.
  expect(await flushOutbox()).toMatchObject({ sent: 0 });
  // The wanted write is moved to the front and leaves before Yeni 1 meets the second drop.
  expect(await retryOutboxOperation(getOutbox()[1]?.id ?? '')).toEqual({ sent: 1, failed: 0, remaining: 1 });
});

test('what is deleted or asked for during a flush counts', async () => {
  const { service } = await startSignedIn();
  await queue('Yeni 1', 'Yeni 2');
  // Fails once only: the first pass leaves Yeni 1 waiting, and a second pass is needed to book it.
  service.fail({ outcome: 409, on: /^POST/ });
  const release = pauseResponses(/^POST/);
  const flush = flushOutbox();
  await removeOutboxOperation(getOutbox()[1]?.id ?? '');
  // Asks for another pass of the running flush and gets the same promise, hence the same result.
  // Yeni 2 is out of the queue by the time that pass looks for it.
  const again = flushOutbox();
  release();
  expect(await flush).toEqual({ sent: 1, failed: 0, remaining: 0 });
  expect(await again).toEqual(await flush);
  expect(await booked()).toEqual(['Yeni 1']);
});

test('a write stays behind the one that has to arrive first', async () => {
  const { service } = await startSignedIn();
  service.fail({ outcome: 503, on: /^POST/ });
  await sendOrQueue(account('Yeni 1'));
  // Names the path that has to arrive first. The 503 is used up, so the service would take this
  // write; it is queued only because Yeni 1 waits.
  const follower = { ...account('Yeni 2'), after: 'current-accounts' };
  expect(await sendOrQueue(follower)).toMatchObject({ queued: true });
  expect(getOutbox()).toMatchObject([{ label: 'Yeni 1' }, { label: 'Yeni 2' }]);
  expect(await flushOutbox()).toEqual({ sent: 2, failed: 0, remaining: 0 });
  // With nothing left on that path, the same kind of write is sent directly.
  expect(await sendOrQueue({ ...follower, body: { name: 'Yeni 3' } })).toMatchObject({ queued: false });

  const release = pauseResponses(/^POST/);
  const first = sendOrQueue(account('Yeni 4'));
  // Gives the first write time to be on its way. Until its answer comes it counts as ahead, so the
  // follower is queued and the flush sends nothing.
  await jest.advanceTimersByTimeAsync(1000);
  expect(await sendOrQueue({ ...follower, body: { name: 'Yeni 5' } })).toMatchObject({ queued: true });
  expect(await flushOutbox()).toMatchObject({ sent: 0 });
  release();
  expect(await first).toMatchObject({ queued: false });
  expect(await flushOutbox()).toMatchObject({ sent: 1 });
});

describe('a write belongs to the company in which it was made', () => {
  test('when it waited there', async () => {
    const { companies, selectCompany } = await startSignedIn();
    await queue('Yeni 1', 'Yeni 2');
    const release = pauseResponses(/^POST/);
    // A flush stops when the user changes, not when the company does. Each request carries the
    // tenant of its own queue, so Yeni 2 still reaches the first company.
    const flush = flushOutbox();
    // The choice counts for new requests a moment before the outbox follows it.
    await saveStoredTenant(companies[1] ?? {});
    release();
    await flush;
    expect(await booked()).toEqual([]);
    await selectCompany(0);
    expect(await booked()).toEqual(['Yeni 1', 'Yeni 2']);
  });

  test('when it failed after the user had left', async () => {
    const { service, selectCompany } = await startSignedIn();
    service.fail({ outcome: 'hang', on: /^POST/ });
    const write = sendOrQueue(account('Yeni'));
    // The queue was picked when sendOrQueue was called, so the write is kept under the first
    // company although the attempt ends in the second.
    await selectCompany(1);
    await runTimers(write);
    expect(waiting()).toEqual([]);
    // A flush goes through the queues of all the user's companies, so it sends what the selected
    // one doesn't show.
    expect(await flushOutbox()).toEqual({ sent: 1, failed: 0, remaining: 0 });
    expect(await booked()).toEqual([]);
    await selectCompany(0);
    expect(await booked()).toEqual(['Yeni']);
  });
});

test('a write never leaves in the name of whoever signs in after the press', async () => {
  const { scope, service } = await startSignedIn();
  const { change } = deviceStore;
  let signsIn = true;
  // Changes the user between storing the write and sending it, the gap in which a request could
  // pick up the wrong session.
  jest.spyOn(deviceStore, 'change').mockImplementation(async (...args) => {
    await change(...args);
    // While the device takes the write.
    if (!signsIn) return;
    // Cleared before the switch, so that anything stored during the sign-in doesn't start another
    // one.
    signsIn = false;
    await setOutboxScope(null);
    await signIn('muhasebe@ornek.test');
  });
  expect(await sendOrQueue(account('Yeni benim'))).toMatchObject({ queued: true });
  // The last queued write is noted only for the user it belongs to, so the newcomer hears nothing
  // of it.
  expect(getLastQueued()?.label).not.toBe('Yeni benim');
  expect(service.requests.filter(({ path }) => path === 'current-accounts')).toEqual([]);
  await signIn('sahip@ornek.test');
  await setOutboxScope(scope);
  await flushOutbox();
  expect(await booked()).toEqual(['Yeni benim']);
});

test('a waiting write never leaves in the name of whoever signs in while its grounds are read', async () => {
  const { scope, service } = await startSignedIn();
  const key = 'finance:current-account-groups?';
  const part = await apiClient.get('current-account-groups');
  const end = await holdForForm('Yeni', {
    key: 'Yeni',
    owner: scope,
    method: 'POST',
    path: 'current-accounts',
    body: { name: 'Yeni' },
    changes: [],
    grounds: [{ key, about: key, part }],
  });
  // Ends the hold without an answer, so the write becomes a waiting one. Storing it isn't awaited
  // by this call, hence the pause on the next line.
  end(false);
  await new Promise(setImmediate);
  const send = global.fetch;
  global.fetch = async (input, init) => {
    const answer = await send(input, init);
    // Put back before the switch, so that only the first request of the flush, the read of the
    // grounds, sets it off.
    global.fetch = send;
    await setOutboxScope(null);
    await signIn('muhasebe@ornek.test');
    return answer;
  };
  // The session is taken before the grounds are read and goes along with the write, so the new
  // sign-in can't lend it its name.
  await flushOutbox();
  expect(
    service.requests.filter(({ method, path }) => method === 'POST' && path === 'current-accounts'),
  ).toEqual([]);
  await signIn('sahip@ornek.test');
  await setOutboxScope(scope);
  await flushOutbox();
  expect(await booked()).toEqual(['Yeni']);
});

test('a full device gives up its copies of answers, and otherwise says that it kept nothing', async () => {
  await startSignedIn();
  await apiClient.get('users/me');
  setConnected(false);
  const { change } = deviceStore;
  const refuse = (times: number) => {
    let left = times;
    jest.spyOn(deviceStore, 'change').mockImplementation(async (...args) => {
      left -= 1;
      if (left >= 0) throw new Error('full');
      await change(...args);
    });
  };
  // One refusal costs the copies of answers, and the second try then has room. With two refusals
  // in a row the error reaches the form.
  refuse(1);
  await sendOrQueue(account('Yeni 1'));
  expect(await deviceStore.keys()).not.toContainEqual(expect.stringMatching(/^kl-qc/));
  refuse(2);
  await expect(sendOrQueue(account('Yeni 2'))).rejects.toThrow('full');
  expect(waiting()).toEqual([['Yeni 1', 'pending']]);
});

test('what waits goes out with the next write that gets through, and a duplicate holds nothing up', async () => {
  const { service } = await startSignedIn();
  // Stays on for as long as this copy of the module lives, as nothing switches it off.
  startOutboxAutoFlush();
  const mend = service.fail({ outcome: 'drop', times: 99, on: /^POST/ });
  await sendOrQueue(group);
  await sendOrQueue(account('Yeni'));
  await flushOutbox();
  mend();
  // Takes the code YENI, so the waiting group is refused as a duplicate, and sets off a flush
  // because another write got through.
  await apiClient.post(group.path, { name: 'Eski', code: 'YENI' });
  await flushOutbox();
  expect(waiting()).toEqual([['Grup', 'failed']]);
  expect(await booked()).toEqual(['Yeni']);
});

describe('when the app starts again', () => {
  // The contracts hold no state, and take long to load.
  const domain = jest.requireActual('@/domain');

  /** The app with nothing but what the device holds. */
  function startApp() {
    // Gives every module-level variable a new start: queues, user, running flush. The modules
    // required below come from one registry, so the outbox works with the very connectivity and
    // store that the test handles.
    jest.resetModules();
    jest.doMock('@/domain', () => domain);
    return {
      ...jest.requireActual<typeof import('./outbox')>('./outbox'),
      ...jest.requireActual<typeof import('./connectivity')>('./connectivity'),
      ...jest.requireActual<typeof import('./device-store')>('./device-store'),
      ...jest.requireActual<typeof import('./offline-cache')>('./offline-cache'),
      ...jest.requireActual<typeof import('../http/api-client')>('../http/api-client'),
    };
  }

  test('a write whose answer was lost is still the same one', async () => {
    const { service, scope } = await startSignedIn();
    service.fail({ outcome: 'drop-response', on: /^POST/ });
    const body = { name: 'Yeni' };
    await expect(apiClient.post('current-accounts', body)).rejects.toThrow();
    const app = startApp();
    app.setOfflineCacheScope(scope);
    // Same path and body as the write without an answer, so it goes out under the key kept on the
    // device and the service books it once.
    await app.apiClient.post('current-accounts', body);
    expect(await booked()).toEqual(['Yeni']);
  });

  test.each(['before', 'after'])(
    'a write that its form still waited for is sent: the app ended %s the service had it',
    async (end) => {
      const { scope } = await startSignedIn();
      const send = global.fetch;
      const app = startApp();
      await app.setOutboxScope(scope);
      // Resolves at the first request, whose answer never comes. The first app is stuck there for
      // good, as if it had been ended.
      await new Promise<void>((die) => {
        global.fetch = async (input, init) => {
          if (end === 'after') await send(input, init);
          die();
          return new Promise(() => {});
        };
        app.sendOrQueue(account('Yeni'));
      });
      // While its form waits for the answer, a write is on the device but not yet shown as
      // waiting.
      expect([app.getOutbox(), app.getLastQueued()]).toEqual([[], null]);

      global.fetch = send;
      const next = startApp();
      // Otherwise setting the scope would start a flush before the write can be entered again.
      next.setOnline(false);
      await next.setOutboxScope(scope);
      // Whoever doesn't know of it yet and enters it again means the same.
      if (end === 'after') await next.sendOrQueue(account('Yeni'));
      next.setOnline(true);
      await next.flushOutbox();
      // Entered again, the write replaces the interrupted one and the user knows of it, so there
      // is nothing to report. Otherwise its arrival is news.
      expect(next.getRecoveredWrites()).toHaveLength(end === 'after' ? 0 : 1);
      expect(await booked()).toEqual(['Yeni']);
      // The next one like it is another one.
      await next.sendOrQueue(account('Yeni'));
      expect(await booked()).toEqual(['Yeni', 'Yeni']);
    },
  );

  test('what a form has sent by itself is finished or asked about, unless it had its answer', async () => {
    const { scope, user } = await startSignedIn();
    const app = startApp();
    await app.setOutboxScope(scope);
    const hold = (name: string, mayUndo = false, grounds: Grounds = []) =>
      app.holdForForm(`Yeni cari ${name}`, {
        key: name,
        owner: scope,
        method: 'POST',
        mayUndo,
        grounds,
        path: 'current-accounts',
        body: { name },
        changes: [],
      });
    await hold('Yeni 1');
    // Answered on the next line, so it is taken off the device and the next start knows nothing of
    // it.
    const end = await hold('Yeni 2');
    end(true);
    await hold('Yeni 3', true);
    // The total isn't part of the user's record, so what the form saw differs from what the next
    // start reads.
    const seen = { key: 'users:users/me?', about: user.id, part: { ...user, total: '1.00' } };
    await hold('Yeni 4', false, [seen]);
    // In the app that holds them, these writes still belong to their forms, and a flush leaves
    // them alone.
    await app.flushOutbox();
    expect(await booked()).toEqual([]);

    const next = startApp();
    await next.setOutboxScope(scope);
    await next.flushOutbox();
    expect(next.getRecoveredWrites()).toMatchObject([{ label: 'Yeni cari Yeni 1' }]);
    expect(await booked()).toEqual(['Yeni 1']);
    expect(next.getOutbox().filter(next.isUnseenRefusal)).toMatchObject([
      { label: 'Yeni cari Yeni 3' },
      { label: 'Yeni cari Yeni 4', error: expect.stringMatching(/^Bu kayıt bu arada değişti/) },
    ]);
    // Whoever sends it all the same has been told.
    await next.flushOutbox({ includeFailed: true });
    expect(await booked()).toEqual(['Yeni 1', 'Yeni 3', 'Yeni 4']);
  });

  test('a record that can’t be read is left alone', async () => {
    const { scope } = await startSignedIn();
    await queue('Yeni 1');
    const app = startApp();
    app.setOnline(false);
    const get = jest.spyOn(app.deviceStore, 'get').mockRejectedValue(new Error('locked'));
    await expect(app.setOutboxScope(scope)).rejects.toThrow('locked');
    // Storing has to read the record first. Writing without it could replace a list that holds
    // Yeni 1.
    await expect(app.sendOrQueue(account('Yeni 2'))).rejects.toThrow('locked');
    get.mockRestore();
    await app.sendOrQueue(account('Yeni 3'));
    expect(app.getOutbox().map(({ label }) => label)).toEqual(['Yeni 1', 'Yeni 3']);
  });

  test('in two tabs of a browser, each keeps what waits in the other', async () => {
    const { scope } = await startSignedIn();
    const tabs = [startApp(), startApp()];
    for (const tab of tabs) {
      tab.setOnline(false);
      await tab.setOutboxScope(scope);
    }
    const [first, second] = tabs;
    const { id } = Object(await first?.sendOrQueue(account('Yeni 1')));
    await second?.sendOrQueue(account('Yeni 2'));
    await first?.removeOutboxOperation(id);
    // This tab last stored its list before Yeni 1 was deleted elsewhere. Saving that list as it
    // stands would bring the deleted write back.
    await second?.sendOrQueue(account('Yeni 3'));
    await first?.sendOrQueue(account('Yeni 4'));

    const next = startApp();
    await next.setOutboxScope(scope);
    await next.flushOutbox();
    expect(await booked()).toEqual(['Yeni 2', 'Yeni 3', 'Yeni 4']);
  });

  test('after a kill at any point, no write is lost or booked twice', async () => {
    const { scope } = await startSignedIn();
    const send = global.fetch;
    let survived = false;
    // Each round ends the app one step later, until a round gets through to the end.
    for (let lastStep = 1; !survived; lastStep += 1) {
      const app = startApp();
      const kept: string[] = [];
      const live = async () => {
        await app.setOutboxScope(scope);
        app.setOnline(false);
        for (const name of [`Kayıt ${lastStep}a`, `Kayıt ${lastStep}b`]) {
          await app.sendOrQueue(account(name));
          kept.push(name);
        }
        app.setOnline(true);
        await app.flushOutbox();
        await app.sendOrQueue(account(`Kayıt ${lastStep}c`));
        kept.push(`Kayıt ${lastStep}c`);
        survived = true;
      };
      const death = new Promise<void>((die) => {
        let steps = 0;
        const step = async () => {
          steps += 1;
          // Two steps belong to each call. With lastStep 1 the first call never does its work;
          // with 2 the work is done, but its caller never learns of it.
          if (steps < lastStep) return;
          die();
          await new Promise(() => {});
        };
        /** Can be cut off before its work and after it. */
        const mortal =
          <Args extends unknown[], Result>(work: (...args: Args) => Promise<Result>) =>
          async (...args: Args) => {
            await step();
            const result = await work(...args);
            await step();
            return result;
          };
        app.deviceStore.set = mortal(app.deviceStore.set);
        app.deviceStore.change = mortal(app.deviceStore.change);
        global.fetch = mortal(send);
      });
      await Promise.race([live(), death]);

      // The next start needs a connection that works, and the following round wraps the real one
      // again instead of a wrapper.
      global.fetch = send;
      const next = startApp();
      await next.setOutboxScope(scope);
      await next.flushOutbox();
      expect(next.getOutbox()).toEqual([]);
      // Earlier rounds have smaller numbers, so the search finds the names of this round alone.
      const names = await booked(`Kayıt ${lastStep}`);
      expect(names).toEqual([...new Set(names)]);
      // Each name whose call returned has to be there. One that was cut off may be booked as well,
      // so more names are allowed, but none twice.
      expect(names).toEqual(expect.arrayContaining(kept));
      // The next entry like the last one is another one.
      await next.sendOrQueue(account(`Kayıt ${lastStep}c`));
      expect(await booked(`Kayıt ${lastStep}`)).toHaveLength(names.length + 1);
    }
  });
});
