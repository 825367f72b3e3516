/** For tests alone: writes down what screens show and do, and what differs for other records and rights. */
import { restrict } from '@/data/testing';
import { requirementOf } from '@/ui';
import { screens } from '../screens';
import { type About, screenExplorer } from './explore-screen';
import type { MarkedApp } from './marked-app';
import { shown, textsOf, worthNoting } from './pieces';

const MOST_RECORDS = 20;
/** How many records are gone through that make the screen look different. */
const MOST_PAGES = 16;
const MOST_ADDRESSES = 12;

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

/** What was pressed, as it stands in a line. */
const nameIn = (line: string) => /^ *\[(.*)\]/.exec(line)?.[1];

/** The right that opens the screen, if it names any. */
function rightOf(route: string): string | undefined {
  const [area = '', ...name] = route.split('/');
  const entry = Object(screens)[area]?.[name.join('/')];
  const { permission, any = [] } = entry ? requirementOf(entry, {}) : {};
  return permission ?? any[0];
}

/** Describes the screens one after the other. */
export function screenDescriber(app: MarkedApp) {
  const { open, explore } = screenExplorer(app);

  /** Begins with the screen as it opens, and goes on with what differs. */
  async function describeScreen(route: string) {
    app.askedRights.clear();
    const read = await open(route);
    const usual = textsOf(worthNoting(shown()));
    const reread = await app.refresh();
    const { lines, choices } = await explore(route);
    if (reread !== undefined && reread !== read) lines.push(`(pulled down)${reread}`);
    const told = new Set(lines);
    const knownPages = new Set([read + usual.join('\n')]);

    async function compare(cause: string, about: About): Promise<string[]> {
      const reads = await open(route, about);
      const texts = textsOf(worthNoting(shown()));
      const page = reads + texts.join('\n');
      if (knownPages.has(page)) {
        await app.close();
        return [];
      }
      knownPages.add(page);
      const missing = about.company ? '' : usual.filter((text) => !texts.includes(text)).join(' | ');
      const difference = `${reads === read ? '' : reads}${missing && ` without ${missing}`}`;
      const found = await explore(route, about);
      const news = newsOf(found.lines, told);
      if (difference || news.length > 0) lines.push(`--- ${cause}:${difference}`, ...news);
      // What others offer as well may have no place here.
      const offers = new Set(found.lines.map(nameIn).filter((name) => name && !name.includes('‹')));
      if (about.turn) lines.push(`(offers ${[...offers].join(' | ')})`);
      for (const line of news) told.add(line);
      return found.lines;
    }

    /** What figures below zero change beside their signs. */
    async function compareDebts(): Promise<void> {
      await open(route, { company: 'in debt' });
      const unsigned = (text: string) => text.replaceAll('-', '');
      const known = usual.map(unsigned);
      const news = textsOf(worthNoting(shown())).filter((text) => !known.includes(unsigned(text)));
      await app.close();
      if (news.length > 0) lines.push(`--- with figures below zero: ${news.join(' | ')}`);
    }

    /** What is sent and opened once something else is chosen on the page. */
    async function compareChoices(): Promise<void> {
      await open(route, { choices });
      const isDone = (text: string) => text.includes('‹') || choices.some(([first]) => first === text);
      const found = await explore(route, { choices }, isDone);
      const news = found.lines.filter((line) => line.includes(' → ') && !told.has(line));
      const steps = choices.map((path) => path.join(' › ')).join(', ');
      if (news.length > 0) lines.push(`--- after ${steps}:`, ...news);
    }

    /** What somebody finds with the right that opens the screen, and what each other one adds. */
    async function compareRights(right: string | undefined): Promise<void> {
      const held = right ? [right] : [];
      const others = [...app.askedRights].filter((one) => one !== right);
      knownPages.clear();
      let giveBack = restrict(held);
      const found = await compare(`with the right ${held} alone`, {});
      giveBack();
      const leadsOn = (line: string, next = '') => next.search(/\S/) > line.search(/\S/);
      const ends = found.filter((line, index) => !leadsOn(line, found[index + 1])).map(nameIn);
      const alone = new Set([...found.map((line) => line.trim()), ...ends.map((name) => `[${name}]`)]);
      const known = new Set([...told].map((line) => line.trim()));
      for (const other of others) {
        giveBack = restrict([...held, other]);
        await open(route);
        const { lines: all } = await explore(route, {}, (text) => ends.includes(text));
        giveBack();
        const more = all.map((line) => line.trim()).filter((line) => !alone.has(line));
        const news = more.map((line) => (known.has(line) ? line.replace(/ → .*/, '') : line));
        if (news.length > 0) lines.push(`--- with ${other} as well: ${news.join(' | ')}`);
      }
    }

    if (choices.length > 0) await compareChoices();
    await compare('in a company without records', { company: 'empty' });
    await compareDebts();
    if (route.includes('['))
      for (let turn = 1; turn < MOST_RECORDS && knownPages.size < MOST_PAGES; turn++)
        await compare('another record', { turn });
    if (app.askedRights.size > 0) await compareRights(rightOf(route));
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
