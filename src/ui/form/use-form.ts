import { type Dispatch, type SetStateAction, useEffect, useState } from 'react';
import type { z } from 'zod';
import {
  ApiRequestError,
  isChangedMeanwhile,
  isConflict,
  isRefusal,
  keepOpenWrites,
  mayDouble,
} from '@/data';
import type { FieldError } from '@/domain';
import { checkRequest } from '@/domain/core/common/check-request';
import { changedFields, hasChanges, mergeChanges } from '@/lib';
import type { PickerOption } from '../constants';
import { clearMessage } from '../feedback/screen-message';
import { type ActionOptions, type LocalAction, useLocalAction } from '../feedback/use-action';
import { useScreenTitle } from '../screens/navigation';
import { useKeepContent } from '../screens/require-permission';
import { type ChoiceName, type Choices, offeredValues, withEmptyChoices } from './choices';
import { sendDraft, useDraft, withDraft } from './drafts';
import { keyedError, messageFor, standingErrors } from './field-errors';
import { type Edits, fitTexts } from './fit-texts';

export type FormOptions<Values, Input, Request, Saved> = Omit<ActionOptions, 'success'> & {
  /** What the screen says once it is saved: this one, or the one that the save leads to. */
  success?: string | ((saved: Saved, values: Values) => string | undefined);
  /**
   * What the form shows before anybody touches it, each value under the name of its field in the
   * request. It may change as answers arrive: whatever the user has changed by then stays.
   */
  initialValues: Values;
  /** What the pickers offer. A choice that isn't among it, or not any more, counts as none. */
  choices?: Choices<Values>;
  /** The contract of the request. */
  schema: z.ZodType<Request, Input>;
  /** How the request edits a stored record, so that a text that is blank there empties it. */
  edits?: Edits;
  /** The stored record that the user's changes are made to. */
  record?: object | null;
  /** Makes the request of the values where they are not the request already. Blank texts are the form's affair. */
  toRequest?: (values: Values) => Input;
  /** What the form asks for in words of its own: a message by the name of its field. */
  validate?: (values: Values) => Messages<Values>;
  /**
   * Gets the request as the contract reads it: texts trimmed, blank ones null, numbers as numbers.
   * The values beside it tell what the request has no room for, such as the name of what was chosen.
   */
  submit: (request: Request, values: Values) => Promise<Saved>;
  /**
   * For a form that stays open for the next record: a save empties it, but for what has been entered
   * while the save was on its way.
   */
  clearOnSave?: boolean;
  /**
   * Whether an entry made without a connection waits on the device, as `sendOrQueue` keeps it. Any other form
   * says that it needs a connection.
   */
  canWait?: boolean;
};

type Messages<Values> = { readonly [Name in keyof Values]?: string | false };

/** Asks for `toRequest` where the values are no request by themselves. */
export type MakesRequest<Values, Input> = [Values] extends [Input]
  ? unknown
  : { toRequest: (values: Values) => Input };

type Changes<Values> = Partial<Values> | ((values: Values) => Partial<Values>);

type FieldProps<Value> = { value: Value; onChange: (value: Value) => void; error?: string };

type ChoiceProps = {
  value: string;
  onChange: (value: string | null) => void;
  error?: string;
  options: readonly PickerOption[] | undefined;
};

export type Form<Values, Saved = unknown> = Pick<LocalAction, 'error' | 'setError'> &
  Pick<FormOptions<Values, unknown, unknown, Saved>, 'canWait'> & {
    values: Values;
    /** Whether leaving the form would lose something. */
    dirty: boolean;
    /** Whether a save is on its way, or has to wait for what is still read for the form. */
    busy: boolean;
    /** Whether a save is on its way. */
    isSaving: boolean;
    /** Counts what is still read, such as a scanned product: see `useHoldSave`. */
    setHolds: Dispatch<SetStateAction<number>>;
    /** Changes some values. What an answer brings goes in as a function of the values as they are by then. */
    setValues: (changes: Changes<Values>) => void;
    /** Binds a field to the value of this name. */
    field: <Name extends keyof Values & string>(name: Name) => FieldProps<Values[Name]>;
    /** Binds a `PickerField` to the value of this name and to its `choices`. */
    choice: (name: ChoiceName<Values>) => ChoiceProps;
    /** The error of a part of a value: `errorOf('lines')`, or of a line by its `key`: `errorOf(line.key, 'quantity')`. */
    errorOf: (path: string, name?: string) => string | undefined;
    /** What the last save was refused for and nobody has changed since. */
    fieldErrors: readonly FieldError[];
    /**
     * Whether the service may have done what was sent, and would do it a second time if it were changed: the
     * form stays as it was, and each further save repeats that until the service has said yes or no.
     */
    locked: boolean;
    /** Whether the app has ended over a save of this form: the next one finishes that. */
    isInterrupted: boolean;
    /** Gives the service's answer, or nothing when the request was refused or got none. */
    save: () => Promise<{ saved: Saved } | undefined>;
    /** The same for a form that is left then: it needn't show first what has changed. */
    saveAndMoveOn: () => Promise<{ saved: Saved } | undefined>;
    /** Takes back every change. */
    reset: () => void;
  };

/** Holds what the fields of a form show, and sends it once its contract agrees. */
export function useForm<Values extends object, Input, Request, Saved>({
  initialValues,
  choices = {},
  schema,
  toRequest,
  validate,
  submit,
  clearOnSave = false,
  edits,
  record,
  canWait = false,
  success,
  ...options
}: FormOptions<Values, Input, Request, Saved>): Form<Values, Saved> {
  const untouched: State<Values, Request> = {
    initial: initialValues,
    kept: initialValues,
    entered: initialValues,
  };
  const [state, setState] = useState<State<Values, Request>>({
    ...untouched,
    ...withDraft(initialValues, record),
  });
  const { kept, entered, errors = NO_ERRORS } = state;
  const dirty = hasChanges(kept, entered);
  const locked = state.repeat !== undefined;
  if (!locked && hasChanges(state.initial, initialValues))
    setState({ ...state, ...untouched, entered: mergeChanges(kept, entered, initialValues).merged });
  const values = offeredValues(entered, choices);

  useEffect(() => (locked ? keepOpenWrites() : undefined), [locked]);

  const setValues = (next: Changes<Values>) =>
    setState((last) => {
      if (last.repeat) return last;
      const changed = typeof next === 'function' ? next(last.entered) : next;
      const entered = { ...last.entered, ...changed };
      return {
        ...last,
        entered,
        interrupted: undefined,
        errors: last.errors && standingErrors(last.errors, last.entered, entered),
      };
    });
  const errorOf = (path: string, name?: string) =>
    errors.find(({ field }) => (name ? field.endsWith(`.${path}.${name}`) : field === path))?.message;

  const toBody = () => {
    const request = toRequest ? toRequest(values) : values;
    return fitTexts(withEmptyChoices(request, choices, schema), schema, edits);
  };
  /** Shows the errors, but for those of values that have been changed since they were sent. */
  const refuse = (fieldErrors: readonly FieldError[]) => {
    const keyed = fieldErrors.map((error) => keyedError(error, toBody(), entered));
    setState((last) => {
      const standing = standingErrors(firstOfEach(keyed), entered, last.entered);
      return { ...last, errors: standing.length > 0 ? standing : undefined };
    });
  };

  const { busy, run, error, setError } = useLocalAction();
  const screenTitle = useScreenTitle();
  const [holds, setHolds] = useState(0);
  /** Ends together with what a save has changed, and not a moment earlier, as `busy` does. */
  const [saves, setSaves] = useState(0);
  const isSending = busy !== null || locked;
  useKeepContent(dirty || locked);
  // What can wait lies on the device by itself, and would be entered twice if it came back.
  useDraft({ kept, entered, record }, canWait ? dirty && !isSending : dirty || isSending, isSending);
  /** Makes the request of the values, or tells what is wrong with them. */
  const prepare = () => {
    const checked = checkRequest(schema, toBody(), (value, issue) => messageFor(value, issue, edits));
    const own = errorsOf(validate?.(values)).map((error) => keyedError(error, values, values));
    if (checked.fieldErrors || own.length > 0) {
      refuse([...own, ...(checked.fieldErrors ?? [])]);
      setError('Girilen bilgileri kontrol edin.');
      return undefined;
    }
    const { request } = checked;
    return { request, values };
  };
  const noteFailure = (error: unknown, sent: Sent<Values, Request>) => {
    setState((last) => ({ ...last, repeat: repeatAfter(error, sent, last.repeat) }));
    if (error instanceof ApiRequestError) refuse(error.fieldErrors ?? []);
  };
  const send = (sent: Sent<Values, Request>) => {
    const submitSent = () => submit(sent.request, sent.values);
    return canWait ? submitSent() : sendDraft(sent, kept, submitSent, screenTitle());
  };
  const attempt = async (sent: Sent<Values, Request>) => {
    try {
      const saved = await send(sent);
      setState((last) => ({ ...last, repeat: undefined }));
      return { saved };
    } catch (error) {
      noteFailure(error, sent);
      throw error;
    }
  };
  const save = async ({ movesOn = false } = {}) => {
    clearMessage();
    const sent = state.repeat?.sent ?? state.interrupted ?? prepare();
    if (!sent) return undefined;
    setState((last) => ({ ...last, errors: undefined, interrupted: undefined }));
    setSaves((count) => count + 1);
    const answer = await run('submit', () => attempt(sent), {
      ...options,
      movesOn,
      success: typeof success === 'function' ? ({ saved }) => success(saved, values) : success,
    });
    setSaves((count) => count - 1);
    if (!answer) return undefined;
    setState((last) =>
      clearOnSave
        ? { ...untouched, entered: { ...initialValues, ...changedFields(entered, last.entered) } }
        : { ...last, kept: entered },
    );
    return answer;
  };

  return {
    // A message goes with its cause.
    error: state.errors?.length === 0 ? null : error && state.repeat?.isUnanswered ? UNANSWERED : error,
    setError,
    busy: busy !== null || holds > 0,
    isSaving: saves > 0,
    setHolds,
    values,
    dirty,
    setValues,
    field: (name) => ({
      value: values[name],
      onChange: (value) => setValues((last) => ({ ...last, [name]: value })),
      error: errorOf(name),
    }),
    choice: (name) => ({
      value: String(values[name]),
      onChange: (value) => setValues((last) => ({ ...last, [name]: value ?? '' })),
      error: errorOf(name),
      options: choices[name],
    }),
    errorOf,
    fieldErrors: errors,
    locked,
    isInterrupted: state.interrupted !== undefined,
    canWait,
    save: () => save(),
    saveAndMoveOn: () => save({ movesOn: true }),
    reset: () => setState(untouched),
  };
}

const NO_ERRORS: readonly FieldError[] = [];

type State<Values, Request> = {
  /** The initial values as they came last. */
  initial: Values;
  /** What the user's changes are counted from: the initial values, or those that were saved last. */
  kept: Values;
  entered: Values;
  /** Of the last save's errors, those whose values are unchanged; undefined if there were none. */
  errors?: readonly FieldError[];
  repeat?: Repeat<Values, Request>;
  interrupted?: Sent<Values, Request>;
};

type Sent<Values, Request> = { request: Request; values: Values };

type Repeat<Values, Request> = {
  /** What got no answer. */
  sent: Sent<Values, Request>;
  /** Whether the last attempt got none, either. */
  isUnanswered: boolean;
  /** Since when the service has answered with a conflict. */
  conflictSince?: number;
};

/** How long the service may say that it is still at the first attempt. Then the conflict is with the record. */
const LONGEST_WORK_MS = 5 * 60_000;

/** What has to be sent again as it was, after this failure and those before it. */
function repeatAfter<Values, Request>(
  error: unknown,
  sent: Sent<Values, Request>,
  last?: Repeat<Values, Request>,
): Repeat<Values, Request> | undefined {
  if (mayDouble(error)) return { sent, isUnanswered: true };
  // Nothing was sent, and the first attempt may have arrived.
  if (isChangedMeanwhile(error)) return last && { ...last, isUnanswered: false };
  if (!last || isRefusal(error)) return undefined;
  const { conflictSince = Date.now() } = last;
  if (!isConflict(error)) return { ...last, isUnanswered: false };
  return Date.now() - conflictSince > LONGEST_WORK_MS
    ? undefined
    : { sent, isUnanswered: false, conflictSince };
}

const UNANSWERED = 'Yanıt alınamadı; işlem yapılmış olabilir. Yeniden deneyin: ikinci kez yapılmaz.';

const errorsOf = <Values>(messages: Messages<Values> = {}): FieldError[] =>
  Object.entries<string | false | undefined>(messages).flatMap(([field, message]) =>
    message ? { field, message } : [],
  );

/** A field shows one error at a time. */
const firstOfEach = (errors: readonly FieldError[]) =>
  errors.filter(({ field }, index) => errors.findIndex((error) => error.field === field) === index);
