/** For tests alone: makes every write of the app, and finds what it leaves outdated on any screen. */
import { findOutdated, keepShown } from '@/data/outdated-answers';
import { startSignedIn } from '@/data/testing';
import * as contracts from '@/domain/core/common/check-request';
import { blanks, type Call, fetchRead, findCalls, inPath, isBlank, isRead } from './find-calls';
import { argumentFinder, entryFor, Held, idNameOf, idsIn, type Way } from './made-up-entries';

const ways = [0, 1].flatMap((turn) => [true, false].map((whole) => ({ turn, whole })));
const asItComes: Way = { turn: 0, whole: false, number: 0 };

/** Reads the lists and figures of all areas, then makes one write after the other, each with all as it was. */
export async function tryWrites() {
  const calls = await findCalls();
  const { service } = await startSignedIn();
  const held = new Held(service.records());
  const argumentsFor = argumentFinder(held);
  let way = asItComes;
  const { checkRequest } = contracts;
  // What a request lacks is made up where it is checked, as only its contract says what that may be.
  jest
    .spyOn(contracts, 'checkRequest')
    .mockImplementation((schema, sent) => checkRequest(schema, entryFor(schema, sent, held, way)));

  async function read({ path, run }: Call): Promise<void> {
    for (const given of await argumentsFor(path)) {
      // What it takes beside ids filters a list.
      const ids = given.map((one) => (isBlank(one) ? undefined : one));
      try {
        const query = run(...ids);
        const answer = isRead(query) && (await fetchRead(query));
        return held.note(idsIn(answer), `${idNameOf(path)}s`);
      } catch {
        // Another record may have it.
      }
    }
  }
  const hasIds = ({ path }: Call) => blanks.some((blank) => path.includes(inPath(blank)));
  const reads = calls.filter((call) => call.isRead);
  for (const call of reads) if (!hasIds(call)) await read(call);
  for (const call of reads) if (hasIds(call)) await read(call);

  const goBack = service.checkpoint();
  const showAgain = keepShown();
  let number = 0;

  /** Makes the write in the first way that the service takes. */
  async function write({ path, run }: Call, given: readonly string[]): Promise<boolean> {
    const record = given.findLast((one) => !isBlank(one));
    for (const next of ways) {
      number += 1;
      way = { ...next, number, record, idName: idNameOf(path.split('/')[0] ?? '') };
      showAgain();
      try {
        await run(...given);
        return true;
      } catch {
        // The next way may fit.
      } finally {
        way = asItComes;
      }
    }
    return false;
  }

  const made: string[] = [];
  const outdated: string[] = [];
  for (const call of calls) {
    // Whoever has signed out makes no further write.
    if (call.isRead || /^(auth|sessions)/.test(call.path)) continue;
    let successes = 0;
    for (const given of await argumentsFor(call.path)) if (await write(call, given)) successes += 1;
    if (successes > 0) {
      made.push(call.path);
      outdated.push(...(await findOutdated()));
    }
    goBack();
    showAgain();
  }
  return { made, outdated };
}
