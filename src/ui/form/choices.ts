import type { PickerOption } from '../constants';

/** The values that hold an id. */
export type ChoiceName<Values> = {
  [Name in keyof Values]: string extends Values[Name] ? Name : never;
}[keyof Values] &
  string;

/** The options of a form's pickers by the name of their field; undefined until they have been read. */
export type Choices<Values> = { readonly [Name in ChoiceName<Values>]?: readonly PickerOption[] };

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
