/** For tests alone: writes down what screens show, and what comes of each press on them. */
import { restrict } from '@/data/testing';
import { requirementOf } from '@/ui';
import { isPicker } from '@/ui/form/testing';
import { alerts, sheets } from '@/ui/walk';
import { screens } from '../screens';
import type { MarkedApp } from './marked-app';
import {
  bareName,
  canUse,
  fieldsOf,
  looksOf,
  openForm,
  type Piece,
  shown,
  textsOf,
  worthNoting,
} from './pieces';
import { tryForm } from './try-form';

const MOST_STEPS = 4;
const MOST_RECORDS = 20;
/** How many records are gone through that make the screen look different. */
const MOST_PAGES = 12;
const MOST_ADDRESSES = 12;
const MOST_CHOICES = 6;
/** How often an action such as "düzenle" is tried on one screen. */
const MOST_ALIKE = 6;

const pageText = () => textsOf(shown()).join('\n');

type About = {
  turn?: number;
  address?: string;
  /** What has been chosen on the page, each as the steps to it. */
  choices?: readonly (readonly string[])[];
};

/** The lines that haven't been told yet, each below the steps that lead to it. */
function newsOf(lines: readonly string[], told: ReadonlySet<string>): string[] {
  const depthOf = (line: string) => line.search(/\S/);
  const news: string[] = [];
  for (const line of lines.toReversed()) {
    const leadsOn = news.length > 0 && depthOf(news.at(-1) ?? '') > depthOf(line);
    if (leadsOn || !told.has(line)) news.push(line);
  }
  return news.reverse();
}

/** Describes the screens one after the other. What several share, such as a sheet, is gone through once. */
export function screenDescriber(app: MarkedApp) {
  let knownLooks = new Set<string>();
  let knownForms = new Set<string>();

  async function openPage(route: string, about: About): Promise<string> {
    const read = await app.open(route, about);
    const usual = pageText();
    for (const step of (about.choices ?? []).flat()) {
      const piece = app.find(step);
      if (!piece) continue;
      await app.use(piece);
      // The next day after the previous one is no choice.
      const again = pageText() === usual && app.find(step);
      if (again) await app.use(again);
    }
    return read;
  }

  const choices = new Map<string, string[]>();

  /** Writes down the screen as it opens about this. */
  async function goThrough(route: string, about: About): Promise<string[]> {
    const lines: string[] = [];
    const page = pageText();
    const note = (depth: number, text: string) => void lines.push('  '.repeat(depth) + text);
    const tried = new Set<string>();
    const actions: string[] = [];
    const isOnPage = () => sheets().length === 0;
    /** What the page, and each sheet above it, held when it was last in front. */
    let seen: (ReadonlySet<string> | undefined)[] = [];

    /** Uses the piece, and tells what that has brought up: on the page, or a sheet as a whole. */
    async function press(piece: Piece) {
      const depth = sheets().length;
      seen = [...seen.slice(0, depth), new Set(textsOf(shown()).map(bareName))];
      const outcome = await app.use(piece);
      const known = sheets().length > depth ? undefined : seen[sheets().length];
      const fresh = worthNoting(shown()).filter(({ text }) => !known?.has(bareName(text)));
      return { outcome, fresh, isNew: known === undefined };
    }

    async function openAt(path: readonly string[]): Promise<void> {
      await openPage(route, about);
      for (const step of path) {
        const piece = app.find(step);
        if (piece) await press(piece);
      }
    }

    /** Filters count together, once they are applied. */
    async function chooseFilters(names: readonly string[]): Promise<void> {
      for (const name of names.slice(0, names.indexOf('Uygula'))) {
        const filter = app.find(name);
        if (filter) await app.choose(filter, () => shown().findLast(canUse));
      }
    }

    /** Writes the pieces down that the steps have brought up, and uses those that can be used. */
    async function explore(path: readonly string[], pieces: readonly Piece[], isNew = true): Promise<void> {
      const depth = path.length;
      const isInSheet = sheets().length > 0;
      // What a list of actions does depends on the record.
      const isMenu = /diğer işlemler$/i.test(path.at(-1) ?? '');
      const form = openForm();
      const fields = form ? fieldsOf(form) : '';
      const isFormKnown = fields === '' || textsOf(pieces).includes('Uygula') || knownForms.has(fields);
      knownForms.add(fields);
      if (isInSheet && isNew && !isMenu && knownLooks.has(looksOf(pieces))) note(depth, '(as above)');
      else await pressAll(path, pieces);
      if (isFormKnown) return;
      app.close();
      await openAt(path);
      for (const line of await tryForm(app)) note(depth, line);
    }

    async function pressAll(path: readonly string[], pieces: readonly Piece[]): Promise<void> {
      const depth = path.length;
      const isInSheet = sheets().length > 0;
      knownLooks.add(looksOf(pieces));
      const names = pieces.map((piece) => ({ text: piece.text, isUsed: canUse(piece) }));
      const applies = names.some(({ text }) => text === 'Uygula');
      if (applies) await chooseFilters(names.map(({ text }) => text));
      const start = pageText();
      for (const { text, isUsed } of names) {
        // What stands on the page does the same whatever has been pressed there before.
        const step = isInSheet ? [...path, text].join('\n') : bareName(text);
        const action = / (\p{Ll}+)$/u.exec(text)?.[1] ?? text;
        const isKnown = tried.has(step) || actions.filter((one) => one === action).length >= MOST_ALIKE;
        const isLeft =
          about.choices && (text.includes('‹') || about.choices.some(([first]) => first === text));
        if (!isUsed || isKnown || isLeft || (applies && text !== 'Uygula')) {
          note(depth, isUsed ? `[${text}]` : text);
          continue;
        }
        tried.add(step);
        actions.push(action);
        if (pageText() !== start) {
          app.close();
          await openAt(path);
        }
        const piece = app.find(text);
        if (!piece) {
          note(depth, `[${text}] is gone`);
          continue;
        }
        const isChoice = isPicker(piece.element);
        const { outcome, fresh, isNew } = await press(piece);
        if (
          piece.kind === 'control' &&
          isOnPage() &&
          !/→ (?!GET)|, (?!GET)/.test(outcome) &&
          alerts().length === 0 &&
          pageText() !== page
        )
          choices.set(path[0] ?? text, [...path, text]);
        note(depth, `[${text}]${outcome}`);
        if (depth < MOST_STEPS) await explore([...path, text], isChoice ? fresh.slice(-1) : fresh, isNew);
      }
    }

    await explore([], worthNoting(shown()));
    return lines;
  }

  /** Begins with the screen as it opens, and goes on with what differs for other records and rights. */
  async function describeScreen(route: string) {
    app.askedRights.clear();
    const read = await app.open(route);
    const usual = textsOf(worthNoting(shown()));
    const reread = await app.refresh();
    choices.clear();
    const lines = await goThrough(route, {});
    app.close();
    const chosen = [...choices.values()].slice(-MOST_CHOICES);
    if (reread && reread !== read) lines.push(`(pulled down)${reread}`);
    const told = new Set(lines);
    const knownPages = new Set([read + usual.join('\n')]);
    if (chosen.length > 0) {
      const known = [knownLooks, knownForms] as const;
      [knownLooks, knownForms] = [new Set(), new Set()];
      await openPage(route, { choices: chosen });
      const news = (await goThrough(route, { choices: chosen })).filter(
        (line) => line.includes(' → ') && !told.has(line),
      );
      app.close();
      if (news.length > 0)
        lines.push(`--- after ${chosen.map((steps) => steps.join(' › ')).join(', ')}:`, ...news);
      [knownLooks, knownForms] = known;
    }

    async function compare(cause: string, about: About): Promise<void> {
      const reads = await openPage(route, about);
      const texts = textsOf(worthNoting(shown()));
      const page = reads + texts.join('\n');
      if (!knownPages.has(page)) {
        knownPages.add(page);
        const missing = usual.filter((text) => !texts.includes(text)).join(' | ');
        const news = newsOf(await goThrough(route, about), told);
        const difference = `${reads === read ? '' : reads}${missing && ` without ${missing}`}`;
        if (difference || news.length > 0) lines.push(`--- ${cause}:${difference}`, ...news);
        for (const line of news) told.add(line);
      }
      app.close();
    }

    /** What somebody finds who holds these rights alone. */
    async function linesWith(rights: readonly string[]): Promise<string[]> {
      const giveBack = restrict(rights);
      await app.open(route);
      const found = await goThrough(route, {});
      app.close();
      giveBack();
      const known = new Set([...told].map((line) => line.trim()));
      return found
        .map((line) => line.trim())
        .map((line) => (known.has(line) ? line.replace(/ → .*/, '') : line));
    }

    if (route.includes('['))
      for (let turn = 1; turn < MOST_RECORDS && knownPages.size < MOST_PAGES; turn++)
        await compare('another record', { turn });
    const [area = '', ...name] = route.split('/');
    const entry = Object(screens)[area]?.[name.join('/')];
    if (entry) {
      const { permission, any = [] } = requirementOf(entry, {});
      const held = [permission ?? any[0]].filter((right) => right !== undefined);
      const others = [...app.askedRights].filter((right) => !held.includes(right));
      knownPages.clear();
      const giveBack = restrict(held);
      await compare(`with the right ${held} alone`, {});
      const alone = await linesWith(held);
      giveBack();
      for (const right of others) {
        const more = (await linesWith([...held, right])).filter((line) => !alone.includes(line));
        if (more.length > 0) lines.push(`--- with ${right} as well: ${more.join(' | ')}`);
      }
    }
    return { text: () => [read.trim(), ...lines].join('\n'), compare };
  }

  return async (routes: readonly string[]): Promise<Record<string, string>> => {
    const described = new Map<string, Awaited<ReturnType<typeof describeScreen>>>();
    for (const route of routes) described.set(route, await describeScreen(route));

    const counts = new Map<string, number>();
    for (const [cause, address] of [...app.addresses].sort()) {
      const route = routeAt(address, routes);
      const count = (counts.get(route) ?? 0) + 1;
      counts.set(route, count);
      if (count <= MOST_ADDRESSES) await described.get(route)?.compare(cause, { address });
    }
    return Object.fromEntries([...described].map(([route, { text }]) => [route, text()]));
  };
}

/** The screen at the address; a name of its own goes before a parameter. */
function routeAt(address: string, routes: readonly string[]): string {
  const [path = ''] = address.replace('/(tabs)', '').split('?');
  const fits = (route: string) =>
    new RegExp(`^/${route.replace(/\/index$/, '').replace(/\[\w+\]/g, '[^/]+')}$`).test(path);
  return routes.find((route) => !route.includes('[') && fits(route)) ?? routes.find(fits) ?? '';
}
