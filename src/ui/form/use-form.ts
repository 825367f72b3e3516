import { useContext, useState } from 'react';
import type { z } from 'zod';
import { ApiRequestError } from '@/data';
import type { FieldError } from '@/domain';
import { checkRequest } from '@/domain/core/common/check-request';
import { changedFields } from '@/lib';
import { type ActionOutcome, ScreenMessageContext } from '../feedback/notice';
import { type SendOptions, type SubmitOptions, useSubmit } from '../feedback/use-action';

export type FormOptions<Values, Input, Request, Saved> = SubmitOptions & {
  /**
   * What the form shows before anybody touches it, each value under the name of its field in the
   * request. It may change as answers arrive: whatever the user has changed by then stays.
   */
  initialValues: Values;
  /** The contract of the request. */
  schema: z.ZodType<Request, Input>;
  /** Makes the request of the values where they are not the request already. */
  toRequest?: (values: Values) => Input;
  /** What the form asks for in words of its own: a message by the name of its field. */
  validate?: (values: Values) => Messages<Values>;
  /**
   * Gets the request as the contract reads it: texts trimmed, blank ones null, numbers as numbers.
   * The values beside it tell what the request has no room for, such as the name of what was chosen.
   */
  submit: (request: Request, options: SendOptions, values: Values) => Promise<Saved>;
};

type Changes<Values> = Partial<Values> | ((values: Values) => Partial<Values>);

type Messages<Values> = { readonly [Name in keyof Values]?: string | false };

/** Asks for `toRequest` where the values are no request by themselves. */
export type MakesRequest<Values, Input> = [Values] extends [Input]
  ? unknown
  : { toRequest: (values: Values) => Input };

type FieldProps<Value> = { value: Value; onChange: (value: Value) => void; error?: string };

export type Form<Values, Saved = unknown> = ActionOutcome & {
  values: Values;
  /** Whether leaving the form would lose something. */
  dirty: boolean;
  busy: boolean;
  /** Changes some values. An answer that arrives late passes a function, which gets the values as they are by then. */
  setValues: (changes: Changes<Values>) => void;
  /** Binds a field to the value of this name. */
  field: <Name extends keyof Values & string>(name: Name) => FieldProps<Values[Name]>;
  /** The error of a field that is part of a value, such as "lines.2.quantity". */
  errorOf: (path: string) => string | undefined;
  /** What the last save was refused for; a new list for each refusal. */
  fieldErrors: readonly FieldError[];
  /** Gives the service's answer, or nothing when the request was refused or got none. */
  save: () => Promise<{ saved: Saved } | undefined>;
  /** Takes back every change. */
  reset: () => void;
};

/** Holds what the fields of a form show, and sends it once its contract agrees. */
export function useForm<Values extends object, Input, Request, Saved>({
  initialValues,
  schema,
  toRequest,
  validate,
  submit,
  ...options
}: FormOptions<Values, Input, Request, Saved> & MakesRequest<Values, Input>): Form<Values, Saved> {
  const [state, setState] = useState({ initial: initialValues, kept: initialValues, values: initialValues });
  const { kept, values } = state;
  const changes = changedFields(kept, values);
  if (!isEmpty(changedFields(state.initial, initialValues)))
    setState({ initial: initialValues, kept: initialValues, values: { ...initialValues, ...changes } });

  const [refusal, setRefusal] = useState<Refusal<Values>>({ fields: [], values });
  const refuse = (fields: readonly FieldError[] = []) => setRefusal({ fields: firstOfEach(fields), values });
  const errorOf = (path: string) => {
    const error = refusal.fields.find(({ field }) => field === path);
    const isEdited = error && textAt(refusal.values, path) !== textAt(values, path);
    return isEdited ? undefined : error?.message;
  };

  const tellSuccess = useContext(ScreenMessageContext);
  const { submit: sendOnce, ...outcome } = useSubmit<Request, { saved: Saved }>(
    async (request, sendOptions) => {
      try {
        return { saved: await submit(request, sendOptions, values) };
      } catch (error) {
        if (error instanceof ApiRequestError) refuse(error.fieldErrors);
        throw error;
      }
    },
    options,
  );

  const setValues = (next: Changes<Values>) =>
    setState((last) => ({
      ...last,
      values: { ...last.values, ...(typeof next === 'function' ? next(last.values) : next) },
    }));
  const set = <Name extends keyof Values>(name: Name, value: Values[Name]) => {
    const changed: Partial<Values> = {};
    changed[name] = value;
    setValues(changed);
  };

  return {
    ...outcome,
    values,
    dirty: !isEmpty(changes),
    setValues,
    field: (name) => ({ value: values[name], onChange: (value) => set(name, value), error: errorOf(name) }),
    errorOf,
    fieldErrors: refusal.fields,
    async save() {
      const { request, fieldErrors = [] } = checkRequest(schema, toRequest ? toRequest(values) : values);
      const errors = [...errorsOf(validate?.(values)), ...fieldErrors];
      refuse(errors);
      if (request === undefined || errors.length > 0) {
        outcome.setError('Girilen bilgileri kontrol edin.');
        return undefined;
      }
      const answer = await sendOnce(request);
      if (!answer) return undefined;
      setState((last) => ({ ...last, kept: values }));
      if (options.success) tellSuccess(options.success);
      return answer;
    },
    reset: () => setState({ initial: initialValues, kept: initialValues, values: initialValues }),
  };
}

/** The fields that were refused, and the values for which they were. */
type Refusal<Values> = { fields: readonly FieldError[]; values: Values };

const errorsOf = <Values>(messages: Messages<Values> = {}): FieldError[] =>
  Object.entries<string | false | undefined>(messages).flatMap(([field, message]) =>
    message ? { field, message } : [],
  );

/** A field shows one error at a time. */
const firstOfEach = (errors: readonly FieldError[]) =>
  errors.filter(({ field }, index) => errors.findIndex((error) => error.field === field) === index);

/** What stands at the path, as a text to compare; all values, if it leads to none of them. */
function textAt(values: object, path: string): string | undefined {
  const [name = '', ...rest] = path.split('.');
  const value = rest.reduce((outer, key) => Object(outer)[key], Reflect.get(values, name));
  return JSON.stringify(name in values ? value : values);
}

const isEmpty = (fields: object) => Object.keys(fields).length === 0;
