/** For tests alone: tells whether a form stores what is typed in it, each entry in its own place. */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { startSignedIn } from '@/data/testing';
import { addDays, isRecord } from '@/lib';
import { todayIso } from '../format';
import {
  alerts,
  buttonsIn,
  type Element,
  given,
  inFront,
  isChosen,
  isDrawn,
  named,
  nameOf,
  sheets,
  tap,
  tapNamed,
  tapOnce,
  type Way,
  walk,
} from '../walk';
import { FoldedFields } from './folded-fields';
import { FormBody } from './form-body';

/**
 * The member of the stored record that holds what stands under each label. An entry that the form
 * needs stands beside it; all others are made up. A field with null is left as it is.
 */
type Members = Readonly<Record<string, string | readonly [member: string, entry: string] | null>>;

type Service = Awaited<ReturnType<typeof startSignedIn>>['service'];

/** The owner fills in the form unless the row names somebody else. */
export type FormRow = [way: Way, members: Members, email?: string];

export const isPicker = ({ props }: Element) => props.accessibilityHint === 'Seçenekleri açar';

const isField = (element: Element) =>
  isDrawn(element) &&
  (element.type === 'TextInput'
    ? element.props.editable !== false
    : ['switch', 'radiogroup'].includes(String(element.props.role)) || isPicker(element));

export const formInFront = (): Element | undefined => screen.UNSAFE_queryAllByType(FormBody).at(-1);
const fields = () => formInFront()?.findAll(isField) ?? [];

/** A picker's name also says what it holds. */
const labelOf = (field: Element) => (isPicker(field) ? nameOf(field).replace(/: .*/, '') : nameOf(field));

function shownIn(field: Element): unknown {
  if (field.type === 'TextInput') return field.props.value;
  if (field.props.role === 'radiogroup') return buttonsIn(field).filter(isChosen).map(nameOf);
  return isPicker(field) ? nameOf(field) : isChosen(field);
}

const shownFields = () => Object.fromEntries(fields().map((field) => [labelOf(field), shownIn(field)]));

/** A text that the field takes. Days follow each other, and what is counted or costs grows less. */
export function textFor({ props }: Element, position: number): string {
  const kind = props.keyboardType ?? props.inputMode;
  if (props.placeholder === '18:00') return `10:${position}`;
  if (props.placeholder === 'YYYY-AA-GG') return addDays(todayIso(), position - 60);
  if (kind === 'decimal-pad' || kind === 'numeric') return `${90 - position}${props.inputMode ? '' : ',5'}`;
  if (kind === 'number-pad') return `${90 - position}`;
  if (kind === 'email-address') return `kisi${position}@ornek.test`;
  if (kind === 'phone-pad') return `0532 000 00 ${position}`;
  return props.autoCapitalize === 'characters' ? `KOD${position}` : `Metin ${position}`;
}

/** Chooses what no other field of the form holds. */
async function choose(picker: Element, taken: unknown[], wanted: string): Promise<unknown> {
  await tap(picker);
  const find = () =>
    buttonsIn(inFront()).find((option) => {
      const item = given(option, 'item');
      return (
        isRecord(item) &&
        (wanted
          ? JSON.stringify(item).includes(wanted)
          : !isChosen(option) && !taken.includes(item.value ?? item.id))
      );
    });
  await waitFor(() => expect(find()).toBeDefined());
  const item = Object(given(find() ?? null, 'item'));
  await tapOnce(find);
  return item.value ?? item.id;
}

async function chooseInSight(group: Element, wanted: string): Promise<unknown> {
  const option = buttonsIn(group).find((one) => (wanted ? nameOf(one).includes(wanted) : !isChosen(one)));
  if (!option) throw new Error(`"${nameOf(group)}" has nothing to choose.`);
  const labels = Object.entries(Object(given(group, 'labels')));
  const chosen = labels.find(([, label]) => label === nameOf(option))?.[0];
  await tap(option);
  return chosen;
}

/** Opens the parts of the form that are folded up. */
async function unfold() {
  const parts = formInFront()?.findAll(({ type }) => type === FoldedFields) ?? [];
  const isClosed = ({ props }: Element) => Object(props.accessibilityState).expanded === false;
  for (const head of parts.flatMap(buttonsIn).filter(isClosed)) await tap(head);
}

/** Gives the field the entry that is wanted, or one that no other field has, and tells it. */
async function enter(
  field: Element,
  entries: Map<string, unknown>,
  wanted?: string | null,
): Promise<unknown> {
  if (field.type === 'TextInput') {
    const text = wanted ?? textFor(field, entries.size + 11);
    fireEvent.changeText(field, text);
    fireEvent(field, 'blur');
    return text;
  }
  if (field.props.role === 'radiogroup') return chooseInSight(field, wanted ?? '');
  if (field.props.role !== 'switch') return choose(field, [...entries.values()], wanted ?? '');
  const switchedOn = [...entries.values()].filter((entry) => typeof entry === 'boolean').length % 2 === 0;
  const entry = wanted ? wanted === 'true' : switchedOn;
  if (isChosen(field) !== entry) await tap(field);
  return entry;
}

type Filling = {
  /** Whether a field that offers nothing to choose may stay as it is, where it would be an error otherwise. */
  mayStay?: boolean;
  /** Enters what stands beside the label. */
  watch?: (label: string, enter: () => Promise<void>) => Promise<void>;
};

/** Fills in the fields from above, also those that an entry brings up, and tells what each was given. */
export async function fillIn(
  members: Members,
  { mayStay = false, watch = (_, enter) => enter() }: Filling = {},
): Promise<Map<string, unknown>> {
  const entries = new Map<string, unknown>();
  const left = new Set<string>();
  const next = async () => {
    await unfold();
    const isDone = (label: string) => members[label] === null || entries.has(label) || left.has(label);
    return fields().find((field) => !isDone(labelOf(field)));
  };
  for (let field = await next(); field; field = await next()) {
    const label = labelOf(field);
    const depth = sheets().length;
    try {
      const wanted = [members[label]].flat()[1];
      await watch(label, async () => void entries.set(label, await enter(field, entries, wanted)));
    } catch (error) {
      if (!mayStay) throw error;
      left.add(label);
      if (sheets().length > depth) await tapNamed('Kapat');
    }
  }
  return entries;
}

export const isSame = (stored: unknown, entry: unknown) =>
  stored === entry ||
  (['string', 'number'].includes(typeof stored) &&
    typeof entry === 'string' &&
    Number(stored) === Number(entry.replace(',', '.') || Number.NaN));

/** The members that hold the entry, such as "lines.quantity". */
function membersWith(entry: unknown, stored: unknown, path: string[] = []): string[] {
  if (Array.isArray(stored)) return stored.flatMap((one) => membersWith(entry, one, path));
  if (isRecord(stored))
    return Object.entries(stored).flatMap(([name, value]) => membersWith(entry, value, [...path, name]));
  return isSame(stored, entry) ? [path.join('.')] : [];
}

export const saveLabelOf = (form: Element | null = null) => String(given(form, 'saveLabel') ?? 'Kaydet');

/** Saves the form in front, after the service has refused that once: the form says so and keeps what it holds. */
async function saveAtLast(service: Service) {
  const form = formInFront() ?? null;
  const saveLabel = saveLabelOf(form);
  const asksFirst = given(form, 'confirm');
  const save = async () => {
    await tapNamed(saveLabel);
    if (asksFirst) await tapNamed('Kaydet');
  };
  service.fail({ outcome: 422, on: /^(POST|PUT|PATCH)/ });
  await save();
  await waitFor(() => expect(nameOf(screen.root)).toContain('Hizmet şu anda yanıt veremiyor.'));
  await save();
}

/** Opens a form, gives each field an entry of its own, saves it, and finds the entries in what the service holds. */
export async function tryForm(way: Way, members: Members, email = 'sahip@ornek.test') {
  const { service } = await startSignedIn({ email });
  await walk(way);
  await waitFor(() => expect(fields()).not.toEqual([]));
  const entries = await fillIn(members);
  const shown = shownFields();

  const before = new Set(service.records());
  await saveAtLast(service);

  const memberOf = (label: string) => [members[label]].flat()[0];
  const found = () => {
    // Where a save makes several records, such as the two sides of a transfer, their type tells them apart.
    const stored = service
      .records()
      .filter((record) => !before.has(record))
      .flatMap((record) => ('type' in record ? [record, { [String(record.type)]: record }] : [record]));
    const places = [...entries].map(([label, entry]) => {
      const holding = membersWith(entry, stored);
      return [label, holding.find((member) => member === memberOf(label)) ?? holding[0] ?? `none: ${entry}`];
    });
    return Object.fromEntries(places);
  };
  const filled = Object.keys(members).filter((label) => members[label] !== null);
  const expected = Object.fromEntries(filled.map((label) => [label, memberOf(label)]));
  await waitFor(() => expect(found()).toEqual(expected)).catch((mismatch) => {
    const refusals = alerts();
    throw refusals.length > 0 ? new Error(`The form says: ${refusals.join(' ')}`) : mismatch;
  });
  return { service, entries, shown };
}

/** Changes a text of the record in front while a colleague changes another one, and finds both changes stored. */
async function changeBesideColleague(service: Service, members: Members) {
  const isText = (field: Element) => /^Metin \d+$/.test(String(shownIn(field)));
  const [own, other] = fields().filter(isText);
  const [ownMember, otherMember] = [own, other].map((field) => field && [members[labelOf(field)]].flat()[0]);
  if (!own || !ownMember || !otherMember) return;
  const holding = (text: unknown) =>
    service.records().find((record) => Reflect.get(record, ownMember) === text);
  const record = Object(holding(shownIn(own)));
  Object.assign(record, { [otherMember]: 'Metin 98', version: record.version + 1 });

  fireEvent.changeText(own, 'Metin 99');
  await saveAtLast(service);
  const mine = 'Değişikliklerimi güncel sürüme uygula';
  await waitFor(() => expect(holding('Metin 99') ?? named(mine)).toBeDefined());
  if (named(mine)) {
    await tapNamed(mine);
    await saveAtLast(service);
  }
  await waitFor(() => expect(holding('Metin 99')).toMatchObject({ [otherMember]: 'Metin 98' }));
}

/**
 * Does the same, opens the record again as a user would, sees each entry under its label, and changes it beside a
 * colleague.
 */
export async function tryEditedForm(way: Way, members: Members) {
  const { service, entries, shown } = await tryForm(way, members);
  const texts = [...entries.values()].map(String).filter((text) => /^(Metin |KOD)/.test(text));
  const next = () => {
    const about = buttonsIn(inFront()).filter(
      (button) =>
        /^(Düzenle|Diğer işlemler)$/.test(nameOf(button)) ||
        texts.some((text) => nameOf(button).includes(text)),
    );
    return (
      about.findLast((button) => /düzenle$/i.test(nameOf(button))) ??
      about.findLast((button) => /diğer işlemler$/i.test(nameOf(button))) ??
      about.at(-1)
    );
  };
  await waitFor(() => expect(fields()).toEqual([]));
  for (let presses = 0; presses < 3 && fields().length === 0; presses++) await tapOnce(next);
  await waitFor(() => {
    const again = shownFields();
    expect(Object.keys(again)).not.toEqual([]);
    const both = Object.entries(shown).filter(([label]) => label in again);
    expect(again).toMatchObject(Object.fromEntries(both));
  });
  await changeBesideColleague(service, members);
}
