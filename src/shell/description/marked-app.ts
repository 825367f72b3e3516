/** For tests alone: the app against a service that marks what it answers, and refuses every write. */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Linking } from 'react-native';
import { ApiRequestError, apiClient, clearQueryCache } from '@/data';
import * as rights from '@/data/session/permission-catalog';
import * as selection from '@/data/session/tenant-selection';
import { startSignedIn } from '@/data/testing';
import { isRecord } from '@/lib';
import { isSame, textFor } from '@/ui/form/testing';
import { type Element, nameOf, sheets, tap, tapNamed } from '@/ui/walk';
import { answerAs, type Company, mark, nameRecords, readMarks } from './marks';
import { pathOf, screenOpener } from './open-alone';
import { canUse, type Piece, REFUSAL, shown } from './pieces';

/** At night the day in Türkiye isn't that of the service's clock. */
const NOW = new Date('2026-05-20T01:30:00+03:00');
/** Finds something in every list. */
const SEARCH = 'ma';
/** How long a search waits for the next letter. */
const SEARCH_MS = 500;

/** What is sent, with the names of the fields in place of what was entered there. */
function withLabels(sent: unknown, entries: ReadonlyMap<string, unknown>): unknown {
  if (Array.isArray(sent)) return sent.map((one) => withLabels(one, entries));
  if (isRecord(sent))
    return Object.fromEntries(Object.entries(sent).map(([name, part]) => [name, withLabels(part, entries)]));
  const label = [...entries].find(([, entry]) => typeof entry !== 'boolean' && isSame(sent, entry))?.[0];
  return label ? `«${label}»` : sent;
}

const textOf = (sent: unknown) => (typeof sent === 'string' ? sent : (JSON.stringify(sent) ?? ''));

/** The address as a text; the router takes it in parts as well. */
function addressOf(to: unknown): string {
  if (!isRecord(to)) return String(to ?? '');
  const query = Object.entries(Object(to.params)).flatMap(([name, value]) =>
    value === undefined ? [] : [[name, String(value)]],
  );
  return `${to.pathname}?${new URLSearchParams(query)}`;
}

/** Answers the id of the first record that the service holds under this name with these values. */
type Find = (name: string, values: object) => string;

/** Brings records into states that the company's history lacks. */
export type Prepare = (find: Find) => Promise<unknown>;

export type Opening = { turn?: number; address?: string; company?: Company };

export async function startMarkedApp(prepare?: Prepare) {
  jest.setSystemTime(NOW);
  const { service, user } = await startSignedIn();
  await prepare?.((name, values) => {
    const records = service.recordsByName().flatMap(([one, held]) => (one === name ? held : []));
    const found = records.find((record) =>
      Object.entries(values).every(([member, value]) => Reflect.get(record, member) === value),
    );
    if (!found) throw new Error(`No ${name} with ${JSON.stringify(values)}.`);
    return Reflect.get(found, 'id');
  });
  const holding = (member: string, value?: string) =>
    service.records().find((one) => (value ? Reflect.get(one, member) === value : member in one)) ?? {};
  // The owner is an operator as well, and on the payroll.
  Object.assign(holding('id', user.id), { isPlatformAdmin: true });
  Object.assign(holding('employeeNo'), { userId: user.id });
  nameRecords(service.recordsByName());
  // A company that is chosen on one screen isn't that of the next ones.
  jest.spyOn(selection, 'saveStoredTenant').mockImplementation(async () => {});

  let effects: string[] = [];
  let isRefused = false;
  let entries: ReadonlyMap<string, unknown> = new Map();
  const addEffect = (what: string, sent?: unknown) => {
    const words = [what, textOf(withLabels(sent, entries))].filter((text) => text !== '');
    effects.push(readMarks(words.join(' ')));
  };

  const opener = await screenOpener(service.recordsByName(), async (path, answer, method) => {
    if (/^(tenant|users\/me|auth)/.test(path)) return answer;
    addEffect(`${method} ${decodeURIComponent(path)}`);
    if (!answer.ok || !answer.headers.get('content-type')?.includes('json')) return answer;
    const { data, meta, ...body } = await answer.json();
    return Response.json({ ...body, data: mark(data), meta: mark(meta, 'meta') });
  });

  const askedRights = new Set<string>();
  const noting =
    <Needed extends string | readonly string[]>(
      hasThem: (held: readonly string[], needed: Needed) => boolean,
    ) =>
    (held: readonly string[], needed: Needed) => {
      for (const right of [needed].flat()) askedRights.add(right);
      return hasThem(held, needed);
    };
  // A spy would remember each of the very many calls.
  Object.assign(rights, {
    hasPermission: noting(rights.hasPermission),
    hasAnyPermission: noting(rights.hasAnyPermission),
  });

  for (const method of ['post', 'put', 'patch', 'delete'] as const) {
    const send = apiClient[method].bind(apiClient);
    jest.spyOn(apiClient, method).mockImplementation(async (path: string, ...rest: unknown[]) => {
      const [body, options] = method === 'delete' ? [undefined, ...rest] : rest;
      if (Object(options).readOnly) return Reflect.apply(send, apiClient, [path, ...rest]);
      addEffect(`${method.toUpperCase()} ${path}`, body);
      isRefused = true;
      throw new ApiRequestError(REFUSAL, 422, 'REFUSED');
    });
  }

  let path = '';
  /** By what they have in common, the addresses with a query to which controls have led. */
  const addresses = new Map<string, string>();
  for (const way of ['push', 'replace', 'navigate', 'dismissTo', 'back', 'setParams'] as const)
    jest.spyOn(router, way).mockImplementation((...[to]: unknown[]) => {
      addEffect(way, to);
      const address = addressOf(way === 'setParams' ? { pathname: path, params: to } : to);
      const alike = readMarks(decodeURIComponent(address)).replace(/‹[^›]*›/g, '…');
      if (address.includes('?') && !addresses.has(alike)) addresses.set(alike, address);
    });
  jest.spyOn(Linking, 'openURL').mockImplementation(async (url) => addEffect(`open ${url}`));

  /** Does it, and tells what the app has done thereupon. */
  async function after(work: () => Promise<unknown>): Promise<string> {
    jest.setSystemTime(NOW);
    effects = [];
    isRefused = false;
    await work();
    await opener.settle();
    const done = [...new Set(effects)].sort().join(', ');
    const isUntold = isRefused && !nameOf(screen.root).includes(REFUSAL);
    return [done && ` → ${done}`, isUntold && ' (nobody is told that it failed)'].filter(Boolean).join('');
  }

  /** Presses the control, or types into the field. */
  const use = ({ element, kind }: Piece) =>
    after(async () => {
      if (kind === 'control') return tap(element);
      fireEvent.changeText(element, textFor(element, 15).replace(/^Metin.*/, SEARCH));
      await act(async () => void jest.advanceTimersByTime(SEARCH_MS));
    });

  const find = (text: string) => shown().find((piece) => canUse(piece) && piece.text === text);

  return {
    addresses,
    /** The rights that screens have asked for. */
    askedRights,
    after,
    use,
    /** Pulls the page down, if it can be, and tells what is read again. */
    async refresh(): Promise<string | undefined> {
      const page: Element = screen.root;
      const [list] = page.findAll(({ props }) => typeof props.onRefresh === 'function');
      return list && after(() => act(async () => void fireEvent(list, 'refresh')));
    },
    close: opener.close,
    /** Waits for what the last step reads, if it does. */
    settle: async () => void (opener.isReading() && (await opener.settle())),
    open: (route: string, { company, ...about }: Opening = {}) => {
      clearQueryCache();
      answerAs(company);
      path = pathOf(route);
      return after(() => opener.open(route, about));
    },
    find,
    /** Uses the piece of this name, if there is one. */
    async pressNamed(text: string): Promise<void> {
      const piece = find(text);
      if (piece) await use(piece);
    },
    /** Presses the control and, where that opens a sheet, what is found there. */
    async choose(piece: Piece, findOption: () => Piece | undefined) {
      const depth = sheets().length;
      await use(piece);
      const option = sheets().length > depth && findOption();
      if (option) await use(option);
      while (sheets().length > depth) await tapNamed('Kapat');
    },
    /** Names these fields wherever the app sends what was entered in them. */
    nameEntries(named: ReadonlyMap<string, unknown>) {
      entries = named;
    },
  };
}

export type MarkedApp = Awaited<ReturnType<typeof startMarkedApp>>;
