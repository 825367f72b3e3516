/** For tests alone: goes through a screen, and writes down what it shows and what comes of each press. */
import { isPicker } from '@/ui/form/testing';
import { alerts, sheets } from '@/ui/walk';
import type { MarkedApp, Opening } from './marked-app';
import {
  bareName,
  canUse,
  fieldsOf,
  holdRecord,
  looksOf,
  openForm,
  type Piece,
  shown,
  textsOf,
  worthNoting,
} from './pieces';
import { tryForm } from './try-form';

const MOST_STEPS = 4;
const MOST_CHOICES = 6;
/** How often an action such as "düzenle" is tried on one screen. */
const MOST_ALIKE = 6;

/** What leads to a piece: the names of all that is pressed before. */
type Steps = readonly string[];

/** What the screen is about, and what has been chosen there since it opened. */
export type About = Opening & { choices?: readonly Steps[] };

const allShown = () => textsOf(shown()).join('\n');

/** What several screens share, such as a sheet, is gone through once. */
export function screenExplorer(app: MarkedApp) {
  const knownEverywhere = { looks: new Set<string>(), forms: new Set<string>() };

  /** Opens the screen, and tells what it reads. */
  async function open(route: string, { choices = [], ...about }: About = {}): Promise<string> {
    const read = await app.open(route, about);
    const start = allShown();
    for (const step of choices.flat()) {
      await app.pressNamed(step);
      // The next day after the previous one is no choice yet.
      if (allShown() === start) await app.pressNamed(step);
    }
    return read;
  }

  /** Describes the open screen, and names what can be chosen on it. What is done with isn't pressed again. */
  async function explore(route: string, about: About = {}, isDone = (_text: string) => false) {
    const known = about.choices ? { looks: new Set<string>(), forms: new Set<string>() } : knownEverywhere;
    const start = allShown();
    const lines: string[] = [];
    const note = (depth: number, text: string) => void lines.push('  '.repeat(depth) + text);
    const tried = new Set<string>();
    const actions: string[] = [];
    const found = new Map<string | undefined, Steps>();
    /** What the page, and each sheet above it, held when it was last in front. */
    let seen: (ReadonlySet<string> | undefined)[] = [];

    /** Uses the piece, and tells what that has brought up: on the page, or a sheet as a whole. */
    async function press(piece: Piece) {
      const depth = sheets().length;
      seen = [...seen.slice(0, depth), new Set(textsOf(shown()).map(bareName))];
      const outcome = await app.use(piece);
      const before = sheets().length > depth ? undefined : seen[sheets().length];
      const fresh = worthNoting(shown()).filter(({ text }) => !before?.has(bareName(text)));
      return { outcome, fresh, isNew: before === undefined };
    }

    async function reopenAt(steps: Steps): Promise<void> {
      await app.close();
      await open(route, about);
      for (const step of steps) {
        const piece = app.find(step);
        if (piece) await press(piece);
      }
    }

    /** Filters count together, once they are applied. */
    async function chooseFilters(names: readonly string[]): Promise<void> {
      for (const name of names) {
        const filter = app.find(name);
        if (filter) await app.choose(filter, () => shown().findLast(canUse));
      }
    }

    /** Whether the page now shows something else, and nothing has been changed or refused. */
    const isChoice = (outcome: string) =>
      sheets().length === 0 &&
      !/(→|,) (?!GET)/.test(outcome) &&
      alerts().length === 0 &&
      allShown() !== start;

    /** Describes what the steps have brought up: the pieces, and the form around them. */
    async function describe(steps: Steps, pieces: readonly Piece[], isNew = true): Promise<void> {
      const depth = steps.length;
      const form = openForm();
      const fields = form && !textsOf(pieces).includes('Uygula') ? fieldsOf(form) : [];
      const formLooks = `${looksOf(fields)} ${holdRecord(fields)}`;
      const isFormNew = fields.length > 0 && !known.forms.has(formLooks);
      known.forms.add(formLooks);
      const looks = looksOf(pieces);
      // What a list of actions does depends on the record.
      const isMenu = /diğer işlemler$/i.test(steps.at(-1) ?? '');
      if (sheets().length > 0 && isNew && !isMenu && known.looks.has(looks)) note(depth, '(as above)');
      else {
        known.looks.add(looks);
        await pressAll(steps, pieces);
      }
      if (!isFormNew) return;
      await reopenAt(steps);
      for (const line of await tryForm(app)) note(depth, line);
    }

    async function pressAll(steps: Steps, pieces: readonly Piece[]): Promise<void> {
      const depth = steps.length;
      const isInSheet = sheets().length > 0;
      const texts = textsOf(pieces);
      const applies = texts.includes('Uygula');
      if (applies) await chooseFilters(texts.slice(0, texts.indexOf('Uygula')));
      const before = allShown();

      /** Whether the piece has been tried, or does what others like it do. */
      const isKnown = (text: string) => {
        // What stands on the page does the same whatever has been pressed there before.
        const step = isInSheet ? [...steps, text].join('\n') : bareName(text);
        const action = / (\p{Ll}+)$/u.exec(text)?.[1] ?? text;
        if (tried.has(step) || isDone(text) || actions.filter((one) => one === action).length >= MOST_ALIKE)
          return true;
        tried.add(step);
        actions.push(action);
        return false;
      };

      for (const one of pieces) {
        const { text } = one;
        if (!canUse(one) || (applies && text !== 'Uygula') || isKnown(text)) {
          note(depth, canUse(one) ? `[${text}]` : text);
          continue;
        }
        if (allShown() !== before) await reopenAt(steps);
        const piece = app.find(text);
        if (!piece) {
          note(depth, `[${text}] is gone`);
          continue;
        }
        const isOption = isPicker(piece.element);
        const { outcome, fresh, isNew } = await press(piece);
        const path = [...steps, text];
        if (piece.kind === 'control' && isChoice(outcome)) found.set(path[0], path);
        note(depth, `[${text}]${outcome}`);
        if (depth < MOST_STEPS) await describe(path, isOption ? fresh.slice(-1) : fresh, isNew);
      }
    }

    await describe([], worthNoting(shown()));
    await app.close();
    return { lines, choices: [...found.values()].slice(-MOST_CHOICES) };
  }

  return { open, explore };
}
