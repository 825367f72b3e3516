import { z } from './zod';

/**
 * What every request schema is written with: zod, and the few places where its own
 * defaults differ from what the service accepts.
 *
 * Use `z.string().trim()`, `.min()`, `.optional()` and the like directly. Reach for this
 * module for ids (`id`), whole numbers (`wholeNumber`), numbers that may arrive as text
 * (`coercedNumber`, `coercedWholeNumber`), flags from a query (`queryFlag`), tables keyed by an
 * enumeration (`z.partialRecord`), blank texts that count as missing (`blankToAbsent`,
 * `blankToNull`, `emptyToAbsent`, `emptyToNull`) and updates (`partialOf`). The usual texts and
 * decimals stand in `texts.ts` and `decimals.ts`.
 */

/**
 * Declares a schema that is built the first time somebody uses it. The contracts hold
 * hundreds of schemas and a start of the app needs a handful, so building them all while
 * the modules load would cost a phone seconds.
 */
export function schema<T extends z.ZodType>(build: () => T): T {
  let built: T | undefined;
  const target = () => {
    built ??= build();
    return built;
  };
  return new Proxy({} as T, {
    get: (_, key) => Reflect.get(target(), key),
    has: (_, key) => Reflect.has(target(), key),
    getPrototypeOf: () => Reflect.getPrototypeOf(target()),
  });
}

/** A record id: any 8-4-4-4-12 hexadecimal text, whatever its version digits say. */
export const id = (message?: string) => z.guid(message);

/**
 * A whole number. `z.int()` would count a fraction as a wrong type, and the cross-field
 * rules of the record would then not run.
 */
export const wholeNumber = (message = 'Tam sayı giriniz.') => z.number().refine(Number.isInteger, message);

/** A number that may arrive as text. */
export const coercedNumber = () => z.coerce.number<number | string>();

export const coercedWholeNumber = (message = 'Tam sayı giriniz.') =>
  coercedNumber().refine(Number.isInteger, message);

/** A flag read by truthiness: the text "false" is on, too. So one that is off is left out. */
export const queryFlag = () => z.coerce.boolean<true>().default(false);

const isBlank = (value: unknown) => typeof value === 'string' && value.trim() === '';

/** Replaces a value before `rule` sees it; callers still see the rule's own type. */
const prepared = <T extends z.ZodType>(rule: T, prepare: (value: unknown) => unknown) =>
  z.preprocess<unknown, T, z.input<T>>(prepare, rule);

/** Reads a blank text as a missing field. */
export const blankToAbsent = <T extends z.ZodType>(rule: T) =>
  prepared(rule, (value) => (isBlank(value) ? undefined : value));

/** Reads a blank text as null. */
export const blankToNull = <T extends z.ZodType>(rule: T) =>
  prepared(rule, (value) => (isBlank(value) ? null : value));

/** Reads the empty text, but not one of spaces, as null. */
export const emptyToNull = <T extends z.ZodType>(rule: T) =>
  prepared(rule, (value) => (value === '' ? null : value));

/** Reads the empty text, but not one of spaces, as a missing field. */
export const emptyToAbsent = <T extends z.ZodType>(rule: T) =>
  prepared(rule, (value) => (value === '' ? undefined : value));

type WithoutDefault<Field> =
  Field extends z.ZodDefault<infer Inner>
    ? WithoutDefault<Inner>
    : Field extends z.ZodPreprocess<infer Inner, infer Input>
      ? z.ZodPreprocess<WithoutDefault<Inner>, Input>
      : Field;

type PartialShape<Shape extends z.ZodRawShape> = {
  [Key in keyof Shape]: z.ZodOptional<WithoutDefault<Shape[Key]>>;
};

function withoutDefault(field: z.core.$ZodType): z.core.$ZodType {
  if (field instanceof z.ZodDefault) return withoutDefault(field.unwrap());
  if (field instanceof z.ZodPreprocess) {
    return z.core.clone(field, { ...field.def, out: withoutDefault(field.def.out) });
  }
  return field;
}

/**
 * The update of a record: every field of `base` may be absent, and an absent one stays so.
 * `.partial()` would fill in the defaults, and an update holding only `version` would then
 * reset stored fields. Cross-field rules of `base` do not carry over.
 */
export function partialOf<Shape extends z.ZodRawShape>(base: z.ZodObject<Shape>) {
  const fields = Object.entries(base.shape).map(([key, field]) => [key, z.optional(withoutDefault(field))]);
  return z.object(Object.fromEntries(fields) as PartialShape<Shape>);
}
