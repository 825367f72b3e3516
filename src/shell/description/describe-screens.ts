/** For tests alone: writes down what screens show, and what comes of each press on them. */
import { restrict } from '@/data/testing';
import { requirementOf } from '@/ui';
import { isPicker } from '@/ui/form/testing';
import { sheets } from '@/ui/walk';
import { screens } from '../screens';
import type { MarkedApp } from './marked-app';
import {
  bareName,
  canUse,
  fieldNames,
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
const MOST_PAGES = 8;
const MOST_ADDRESSES = 12;
/** How often an action such as "düzenle" is tried on one screen. */
const MOST_ALIKE = 6;

type About = { turn?: number; address?: string };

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
  const knownLooks = new Set<string>();
  const knownForms = new Set<string>();

  /** Writes down the screen as it opens about this. */
  async function goThrough(route: string, about: About): Promise<string[]> {
    const lines: string[] = [];
    const note = (depth: number, text: string) => void lines.push('  '.repeat(depth) + text);
    const tried = new Set<string>();
    const actions: string[] = [];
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
      await app.open(route, about);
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
      if (isInSheet && isNew && !isMenu && knownLooks.has(looksOf(pieces))) return note(depth, '(as above)');
      knownLooks.add(looksOf(pieces));

      const names = pieces.map((piece) => ({ text: piece.text, isUsed: canUse(piece) }));
      const applies = names.some(({ text }) => text === 'Uygula');
      if (applies) await chooseFilters(names.map(({ text }) => text));
      const start = textsOf(shown()).join('\n');
      for (const { text, isUsed } of names) {
        // What stands on the page does the same whatever has been pressed there before.
        const step = isInSheet ? [...path, text].join('\n') : bareName(text);
        const action = / (\p{Ll}+)$/u.exec(text)?.[1] ?? text;
        const isKnown = tried.has(step) || actions.filter((one) => one === action).length >= MOST_ALIKE;
        if (!isUsed || isKnown || (applies && text !== 'Uygula')) {
          note(depth, isUsed ? `[${text}]` : text);
          continue;
        }
        tried.add(step);
        actions.push(action);
        if (textsOf(shown()).join('\n') !== start) {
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
        note(depth, `[${text}]${outcome}`);
        if (depth < MOST_STEPS) await explore([...path, text], isChoice ? fresh.slice(-1) : fresh, isNew);
      }

      const form = isNew && !applies && openForm();
      if (!form) return;
      const fields = fieldNames(form);
      if (knownForms.has(fields)) return;
      knownForms.add(fields);
      app.close();
      await openAt(path);
      for (const line of await tryForm(app)) note(depth, line);
    }

    await explore([], worthNoting(shown()));
    return lines;
  }

  /** Begins with the screen as it opens, and goes on with what differs for other records and rights. */
  async function describeScreen(route: string) {
    const read = await app.open(route);
    const usual = textsOf(worthNoting(shown()));
    const reread = await app.refresh();
    const lines = await goThrough(route, {});
    app.close();
    if (reread && reread !== read) lines.push(`(pulled down)${reread}`);
    const told = new Set(lines);
    const knownPages = new Set([read + usual.join('\n')]);

    async function compare(cause: string, about: About): Promise<void> {
      const reads = await app.open(route, about);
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

    if (route.includes('['))
      for (let turn = 1; turn < MOST_RECORDS && knownPages.size < MOST_PAGES; turn++)
        await compare('another record', { turn });
    const [area = '', ...name] = route.split('/');
    const entry = Object(screens)[area]?.[name.join('/')];
    if (entry) {
      const { permission, any = [] } = requirementOf(entry, {});
      const held = [permission ?? any[0]].filter((right) => right !== undefined);
      const giveBack = restrict(held);
      knownPages.clear();
      await compare(`with the right ${held} alone`, {});
      giveBack();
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
