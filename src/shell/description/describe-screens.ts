/** For tests alone: writes down what screens show, and what comes of each press on them. */
import { requirementOf } from '@/ui';
import { sheets } from '@/ui/walk';
import * as rules from '../../../service/access/rules';
import { screens } from '../screens';
import type { MarkedApp } from './marked-app';
import { bareName, canUse, fieldNames, openForm, type Piece, shown, textsOf, worthNoting } from './pieces';
import { tryForm } from './try-form';

const MOST_STEPS = 4;
const MOST_RECORDS = 12;
const MOST_ADDRESSES = 12;
/** How often an action such as "düzenle" is tried on one screen. */
const MOST_ALIKE = 6;

const looksOf = (pieces: readonly Piece[]) => textsOf(pieces).map(bareName).join('\n');

/** Describes the screens one after the other. What several share, such as a sheet, is gone through once. */
export function screenDescriber(app: MarkedApp) {
  const knownLooks = new Set<string>();
  const knownForms = new Set<string>();

  /** Begins with the screen as it opens, and goes on with what differs for other records and rights. */
  async function describeScreen(route: string) {
    const lines: string[] = [];
    const note = (depth: number, text: string) => {
      if (text) lines.push('  '.repeat(depth) + text);
    };
    let about = { turn: 0 };
    let isComparing = false;
    const tried = new Set<string>();
    const openers = new Set<string>();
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

    async function openAt(path: readonly string[]): Promise<string> {
      const read = await app.open(route, about);
      for (const step of path) {
        const piece = app.find(step);
        if (piece) await press(piece);
      }
      return read;
    }

    /** Writes the pieces down that the steps have brought up, and uses those that can be used. */
    async function explore(path: readonly string[], pieces: readonly Piece[], isNew = true) {
      const depth = path.length;
      const isInSheet = sheets().length > 0;
      if (isInSheet && isNew && knownLooks.has(looksOf(pieces))) return note(depth, '(as above)');
      knownLooks.add(looksOf(pieces));
      const form = isNew && openForm();
      const fields = form ? fieldNames(form) : '';
      const isNewForm = form && !knownForms.has(fields);
      knownForms.add(fields);

      const names = pieces.map((piece) => ({ text: piece.text, isUsed: canUse(piece) }));
      // Filters count together, once they are applied.
      const filters = names.slice(
        0,
        names.findIndex(({ text }) => text === 'Uygula'),
      );
      const applies = names.some(({ text }) => text === 'Uygula');
      for (const { text } of applies ? filters : []) {
        const filter = app.find(text);
        if (filter) await app.choose(filter, () => shown().findLast(canUse));
      }

      const start = looksWith(shown());
      for (const { text, isUsed } of names) {
        // What stands on the page does the same whatever has been pressed there before.
        const step = isInSheet ? [...path, text].join('\n') : bareName(text);
        const action = / (\p{Ll}+)$/u.exec(text)?.[1] ?? text;
        const isKnown = tried.has(step) || actions.filter((one) => one === action).length >= MOST_ALIKE;
        // What opens a sheet may offer something else for another record.
        const isRepeated = isComparing && openers.has(step);
        if (!isUsed || (isKnown && !isRepeated) || (applies && text !== 'Uygula')) {
          note(depth, isUsed ? `[${text}]` : text);
          continue;
        }
        tried.add(step);
        actions.push(action);
        if (looksWith(shown()) !== start) {
          app.close();
          await openAt(path);
        }
        const piece = app.find(text);
        if (!piece) {
          note(depth, `[${text}] is gone`);
          continue;
        }
        const isChoice = piece.element.props.accessibilityHint === 'Seçenekleri açar';
        const depthBefore = sheets().length;
        let { outcome, fresh, isNew } = await press(piece);
        if (sheets().length > depthBefore) openers.add(step);
        const steps = [...path, text];
        if (isRepeated && isChoice) {
          const option = fresh.findLast(canUse);
          if (!option) continue;
          steps.push(option.text);
          ({ outcome, fresh, isNew } = await press(option));
        }
        if (isRepeated && knownLooks.has(looksOf(fresh))) continue;
        note(depth, `[${steps.slice(depth).join('] [')}]${outcome}`);
        if (depth < MOST_STEPS)
          await explore(steps, isChoice && !isRepeated ? fresh.slice(-1) : fresh, isNew);
      }
      if (!isNewForm || applies) return;
      app.close();
      await openAt(path);
      for (const line of await tryForm(app)) note(depth, line);
    }

    const read = await openAt([]);
    const usual = worthNoting(shown());
    const usualTexts = textsOf(usual);
    note(0, read.trim());
    await explore([], usual);
    app.close();

    /** Writes down what differs from the screen as it opens. */
    async function compare(cause: string) {
      isComparing = true;
      const reads = await openAt([]);
      const pieces = worthNoting(shown());
      const missing = usualTexts.filter((text) => !textsOf(pieces).includes(text));
      const more = pieces.filter(({ text }) => !usualTexts.includes(text));
      const without = missing.length > 0 ? ` without ${missing.join(' | ')}` : '';
      const difference = `${reads === read ? '' : reads}${without}`;
      const linesBefore = lines.length;
      note(0, `--- ${cause}:${difference}`);
      const sameOpeners = pieces.filter(
        (piece) => openers.has(bareName(piece.text)) && !more.includes(piece),
      );
      await explore([], [...more, ...sameOpeners]);
      if (!difference && lines.length === linesBefore + 1) lines.pop();
      app.close();
    }

    if (route.includes('['))
      for (let turn = 1; turn < MOST_RECORDS; turn++) {
        about = { turn };
        await compare('another record');
      }
    about = { turn: 0 };
    const [area = '', ...name] = route.split('/');
    const entry = Object(screens)[area]?.[name.join('/')];
    if (entry) {
      const { permission, any = [] } = requirementOf(entry, {});
      const held = [permission ?? any[0]].filter((right) => right !== undefined);
      const rights = jest.spyOn(rules, 'permissionsOf').mockReturnValue(held);
      await compare(`with the right ${held} alone`);
      rights.mockRestore();
    }
    return {
      lines,
      /** Goes on with an address to which a control has led. */
      async openFrom(cause: string, address: string) {
        about = Object.assign({ turn: 0 }, { address });
        await compare(cause);
      },
    };
  }

  return async (routes: readonly string[]): Promise<Record<string, string>> => {
    const described = new Map<string, Awaited<ReturnType<typeof describeScreen>>>();
    for (const route of routes) described.set(route, await describeScreen(route));

    const counts = new Map<string, number>();
    for (const [cause, address] of [...app.addresses].sort()) {
      const route = routeAt(address, routes);
      const count = (counts.get(route) ?? 0) + 1;
      counts.set(route, count);
      if (count <= MOST_ADDRESSES) await described.get(route)?.openFrom(cause, address);
    }
    return Object.fromEntries([...described].map(([route, { lines }]) => [route, lines.join('\n')]));
  };
}

/** The pieces with what they hold. */
const looksWith = (pieces: readonly Piece[]) => textsOf(pieces).join('\n');

/** The screen at the address; a name of its own goes before a parameter. */
function routeAt(address: string, routes: readonly string[]): string {
  const [path = ''] = address.replace('/(tabs)', '').split('?');
  const fits = (route: string) =>
    new RegExp(`^/${route.replace(/\/index$/, '').replace(/\[\w+\]/g, '[^/]+')}$`).test(path);
  return routes.find((route) => !route.includes('[') && fits(route)) ?? routes.find(fits) ?? '';
}
