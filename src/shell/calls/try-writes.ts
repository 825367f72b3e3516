/** For tests alone: makes every write of the app, and finds what it leaves outdated on any screen. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { apiClient, uploadPickedFile } from '@/data';
import { findOutdated, keepShown } from '@/data/outdated-answers';
import { ALL_PERMISSIONS } from '@/data/session/permission-catalog';
import { secureTokens } from '@/data/session/session';
import { signIn, startSignedIn, uploadAs } from '@/data/testing';
import * as contracts from '@/domain/core/common/check-request';
import * as rules from '../../../service/access/rules';
import { allAreas } from '../../../service/records';
import { Auth } from '../../../service/users/auth';
import { blanks, type Call, fetchRead, findCalls, inPath, isBlank, isRead } from './find-calls';
import { argumentFinder, Held, idNameOf } from './held';
import { anyTable, entryFor, type Way } from './made-up-entries';

type Given = readonly string[];
type Ways = readonly Partial<Way>[];

const turns = [0, 1, 2, 3, 4, 5];
const usualWays: Ways = [0, 1].flatMap((turn) => [true, false].map((whole) => ({ turn, whole })));

/** Some writes are for none of the app's screens, and the local service has no route for them. */
function isWrite({ path, method, isRead }: Call): boolean {
  const fits = new RegExp(`^${path.replaceAll(/%3F\d/g, '[^/]+')}$`);
  const hasRoute = () =>
    allAreas.some(({ routes }) => routes.some((route) => route.method === method && fits.test(route.path)));
  // Whoever has signed out makes no further write.
  return !isRead && !method.startsWith('GET') && !/^(auth|sessions)/.test(path) && hasRoute();
}

/** What calls take that read a file. */
async function uploadFiles(): Promise<Record<string, string>> {
  const file = { uri: 'file:///1', name: 'kayitlar.csv', mimeType: 'text/csv' };
  uploadAs(file.name, anyTable, file.mimeType);
  return {
    fileAssetId: (await uploadPickedFile(file)).id,
    fileName: file.name,
    contentBase64: btoa(anyTable),
    xml: readFileSync(join(__dirname, '../../../service/trade/received-invoice.xml'), 'utf8'),
  };
}

async function tokenOf(email: string): Promise<string> {
  await signIn(email);
  return (await secureTokens.getAccessToken()) ?? '';
}

/** Reads the lists and figures of all areas, then makes one write after the other, each with all as it was. */
export async function tryWrites() {
  const calls = await findCalls();
  const reads = calls.filter((call) => call.isRead);
  const writes = calls.filter(isWrite);

  const { service } = await startSignedIn();
  // What a role lacks is tried elsewhere, and nobody is signed out meanwhile.
  jest.spyOn(rules, 'permissionsOf').mockReturnValue(ALL_PERMISSIONS);
  jest.spyOn(Auth.prototype, 'endAll').mockReturnValue();
  const operators = [await tokenOf('operator@ornek.test')];
  const members = [await tokenOf('muhasebe@ornek.test'), await tokenOf('sahip@ornek.test')].reverse();

  const files = await uploadFiles();
  let held = new Held([['files', [files]], ...service.recordsByName()]);
  let argumentsFor = argumentFinder(held, { everybodys: true });
  const asItComes = () => ({ turn: 0, whole: false, number: 0, from: [held] });
  let way: Way = asItComes();
  const { checkRequest } = contracts;
  // What a request lacks is made up where it is checked, as only its contract says what that may be.
  jest
    .spyOn(contracts, 'checkRequest')
    .mockImplementation((schema, sent) => checkRequest(schema, entryFor(schema, sent, way)));

  /** Lets one after the other try, as nobody decides on a request of their own. Answers how often it worked. */
  async function letSomebody({ path }: Call, work: () => Promise<number>): Promise<number> {
    for (const token of path.startsWith('platform/') ? operators : members) {
      await secureTokens.setTokens(token);
      const successes = await work();
      if (successes > 0) return successes;
    }
    return 0;
  }

  async function read(call: Call): Promise<number> {
    for (const given of await argumentsFor(call.path)) {
      // What it takes beside ids filters a list.
      const ids = given.map((one) => (isBlank(one) ? undefined : one));
      try {
        const query = call.run(...ids);
        held.noteLists(call.path, isRead(query) && (await fetchRead(query)));
        return 1;
      } catch {
        // Another record may have it.
      }
    }
    return 0;
  }
  async function readAll(): Promise<void> {
    const isAboutOne = ({ path }: Call) => path.includes(inPath('?'));
    for (const call of reads) if (!isAboutOne(call)) await letSomebody(call, () => read(call));
    for (const call of reads) if (isAboutOne(call)) await letSomebody(call, () => read(call));
  }

  let number = 0;

  /** Makes the write in the first of these ways that the service takes. */
  async function write({ path, run }: Call, given: Given, ways: Ways): Promise<boolean> {
    const record = held.recordOf(given.findLast((one) => !isBlank(one)));
    const about = { version: Object(record).version, idName: idNameOf(path.split('/')[0] ?? '') };
    for (const next of ways) {
      number += 1;
      way = { ...asItComes(), ...about, number, ...next };
      try {
        const answer = await run(...given);
        // What a file was read as can be imported next.
        if (path.endsWith('/preview')) files[idNameOf(path.replace('/preview', ''))] = Object(answer).jobId;
        return true;
      } catch {
        // The next way may fit.
      } finally {
        way = asItComes();
      }
    }
    return false;
  }

  /** Ways that take values which belong together: from all that is read of the record, or from another in the list. */
  async function waysLike({ path }: Call, given: Given): Promise<Ways> {
    const [record = path] = /.*%3F\d/.exec(path) ?? [];
    const answers = reads
      .filter((one) => `${one.path}/`.startsWith(`${record}/`))
      .map((one) => given.reduce((part, id, i) => part.replace(inPath(blanks[i] ?? ''), id), one.path))
      .map((about) => apiClient.get(about, { inPassing: true }).catch(() => null));
    const said: object = Object.assign({}, ...(await Promise.all(answers)));
    const [[another] = []] = record === path ? await argumentsFor(`${path}/${inPath('?0')}`) : [];
    const id = given.findLast((one) => !isBlank(one)) ?? another;
    const from = [new Held([['said', [said]]]), held];
    return [
      ...turns.map((turn) => ({ turn, from, like: {}, whole: true })),
      ...turns.map((turn) => ({ turn, from, like: said })),
      { like: held.recordOf(id) ?? {} },
    ];
  }

  /** On how many of these records somebody could make the write. */
  const writeAll = (call: Call, choices: readonly Given[], waysFor: (given: Given) => Ways | Promise<Ways>) =>
    letSomebody(call, async () => {
      let successes = 0;
      for (const given of choices) if (await write(call, given, await waysFor(given))) successes += 1;
      return successes;
    });

  /** Some steps follow upon others: takes those that the same record allows, until this one can be taken. */
  async function writeAfterOthers(call: Call, choices: readonly Given[]): Promise<number> {
    const [record] = /.*?%3F0/.exec(call.path) ?? [];
    const others = writes.filter((one) => one !== call && one.path.startsWith(`${record}/`));
    for (const given of choices)
      for (const other of others) {
        const same = (await argumentsFor(other.path)).filter(([id]) => id === given[0]).slice(0, 1);
        if ((await writeAll(other, same, () => usualWays)) === 0) continue;
        const goBack = service.checkpoint();
        if ((await writeAll(call, [given], () => usualWays)) === 0) continue;
        goBack();
        await readAll();
        return writeAll(call, [given], () => usualWays);
      }
    return 0;
  }

  // New records are in nobody's way: they may still be deleted, opened or decided on.
  const isStart = ({ path }: Call) =>
    writes.some((one) => one.path.startsWith(`${path.replace('/preview', '')}/${inPath('?')}`));
  for (const ways of [usualWays.toReversed(), usualWays])
    for (const call of writes.filter(isStart)) {
      const choices = (await argumentsFor(call.path)).slice(0, 1);
      (await writeAll(call, choices, () => ways)) ||
        (await writeAll(call, choices, (given) => waysLike(call, given)));
    }
  held = new Held([['files', [files]], ...service.recordsByName()]);
  argumentsFor = argumentFinder(held, { everybodys: true });
  way = asItComes();

  await readAll();
  const goBack = service.checkpoint();
  const showAgain = keepShown();
  const missed: string[] = [];
  const outdated: string[] = [];
  for (const call of writes) {
    const choices = await argumentsFor(call.path);
    const successes =
      (await writeAll(call, choices, () => usualWays)) ||
      (await writeAll(call, choices, (given) => waysLike(call, given))) ||
      (await writeAfterOthers(call, choices));
    if (successes > 0) outdated.push(...(await findOutdated(call.path.split('/')[0])));
    else missed.push(call.path);
    goBack();
    showAgain();
  }
  return { missed, outdated };
}
