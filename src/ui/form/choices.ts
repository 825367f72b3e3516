import type { PickerOption } from '../constants';

/** The values that hold an id. */
export type ChoiceName<Values> = {
  [Name in keyof Values]: string extends Values[Name] ? Name : never;
}[keyof Values] &
  string;

/** The options of a form's pickers by the name of their field; undefined until they have been read. */
export type Choices<Values> = { readonly [Name in ChoiceName<Values>]?: readonly PickerOption[] };

/**
 * What can be chosen, and what has been chosen already: a manager who has left, or who isn't among the first
 * hundred, stays until somebody chooses another.
 */
export function keepChoice(
  options: readonly PickerOption[] | undefined,
  value: string | null | undefined,
  label: string | null | undefined,
): readonly PickerOption[] | undefined {
  if (!options || !value || options.some((option) => option.value === value)) return options;
  return [...options, { value, label: label ?? 'Adı bilinmiyor' }];
}

/** The options with what a stored record has chosen, under the name that it has there. */
export function withStoredChoices<Values extends object>(
  choices: Choices<Values>,
  values: Values,
  record: object,
): Choices<Values> {
  const kept = Object.entries<readonly PickerOption[] | undefined>(choices).map(([name, options]) => {
    const value = Object(values)[name];
    return [name, keepChoice(options, value, name.endsWith('Id') ? nameInRecord(record, name) : value)];
  });
  return { ...choices, ...Object.fromEntries(kept) };
}

/** Beside its `branchId` a record has a `branchName` or a `branch`, beside its `managerUserId` a `managerName`. */
function nameInRecord(record: object, id: string) {
  const subject = id.replace(/(User|Employee)?Id$/, '');
  return Reflect.get(record, `${subject}Name`) ?? Object(Reflect.get(record, subject)).name;
}

/** The values without what their pickers no longer offer. */
export function offeredValues<Values extends object>(values: Values, choices: Choices<Values>): Values {
  const lost = Object.entries<readonly PickerOption[] | undefined>(choices).filter(([name, options]) =>
    options?.every(({ value }) => value !== Reflect.get(values, name)),
  );
  return lost.length > 0 ? { ...values, ...Object.fromEntries(lost.map(([name]) => [name, ''])) } : values;
}

/** The fields of a contract that describes a record. */
export const shapeOf = (schema: object) => Object(Reflect.get(schema, 'shape'));

/** The request with each empty choice as its contract has it: null, or left out. */
export function withEmptyChoices(request: unknown, choices: object, schema: object): unknown {
  const shape = shapeOf(schema);
  const none = (name: string) => (shape[name]?.safeParse(null).success ? null : undefined);
  const empty = Object.keys(choices).filter((name) => Object(request)[name] === '');
  if (empty.length === 0) return request;
  return { ...Object(request), ...Object.fromEntries(empty.map((name) => [name, none(name)])) };
}
