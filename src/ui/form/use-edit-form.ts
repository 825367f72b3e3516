import { useRef, useState } from 'react';
import type { z } from 'zod';
import {
  ApiRequestError,
  alreadyMerged,
  getOfflineCacheScope,
  isMissing,
  isRefusal,
  type Query,
} from '@/data';
import { checkRequest } from '@/domain/core/common/check-request';
import { changedFields, hasChanges, isRecord, isSame, mergeChanges } from '@/lib';
import { shapeOf, withEmptyChoices, withStoredChoices } from './choices';
import { recordOfDraft } from './drafts';
import { fitTexts } from './fit-texts';
import { type Form, type FormOptions, type MakesRequest, useForm } from './use-form';
import type { VersionConflictState } from './version-conflict';

type EditFormOptions<Row, Values, Input, Request, Saved> = Omit<
  FormOptions<Values, Input, Request, Saved>,
  'toRequest' | 'submit' | 'edits' | 'record'
> &
  Saving<Row, Values, Request, Saved> & {
    /** The record as the screen has read it, or null for a new one. What others change in it waits for the next save. */
    record: Row | null;
    /** Reads the record as it stands by then: another one than the user has seen is never overwritten unsaid. */
    query: Query<Row> | null;
    toRequest?: (values: Values) => Omit<Input, 'version'>;
  } & ([UnlikeRecord<Row, Values>] extends [never]
    ? { toValues?: (record: Row) => Partial<Values> }
    : {
        /** What the form shows of the record where that has it under another name, or in another form. */
        toValues: (record: Row) => Partial<Values> & Pick<Values, UnlikeRecord<Row, Values>>;
      });

type Saving<Row, Values, Request, Saved> =
  | {
      create: (request: Request, values: Values) => Promise<Saved>;
      update: (request: Request, record: Row, values: Values) => Promise<Saved>;
      submit?: undefined;
    }
  | {
      /** In place of both, for a form that only edits. */
      submit: (request: Request, values: Values) => Promise<Saved>;
      create?: undefined;
      update?: undefined;
    };

/** The values that can't be taken from the record as they are. */
type UnlikeRecord<Row, Values> = {
  [Name in keyof Values]: Name extends keyof Row
    ? Row[Name] extends Values[Name] | null | undefined
      ? never
      : Name
    : Name;
}[keyof Values];

export type EditForm<Values, Saved = unknown, Row = unknown> = Form<Values, Saved> & {
  /** The record that the user's changes are made to; null for a new one. */
  record: Row | null;
  conflict: VersionConflictState;
};

/**
 * The form of a record that somebody else may change at the same time, or of a new one. Of a stored record it
 * sends what the user has changed. A service that wants the record whole gets it as it stands by then, with
 * those changes.
 */
export function useEditForm<Row extends object, Values extends object, Input, Request, Saved>({
  record,
  query,
  toValues,
  initialValues,
  toRequest,
  submit,
  create,
  update,
  canWait = false,
  ...options
}: EditFormOptions<Row, Values, Input, Request, Saved> &
  MakesRequest<Values, Omit<Input, 'version'>>): EditForm<Values, Saved, Row> {
  const { schema, choices = {} } = options;
  const [given, setGiven] = useState(() => recordOfDraft(initialValues, record));
  const [base, setBase] = useState(given);
  const [refusal, setRefusal] = useState<{ message: string; isOver: boolean } | null>(null);
  const [outcome, setOutcome] = useState<VersionConflictState['outcome']>(null);
  const isCopy = outcome === 'copied';
  const stored = isCopy ? null : base;

  const valuesOf = (row: Row | null): Values => ({
    ...initialValues,
    ...(row && { ...alike(initialValues, row), ...toValues?.(row) }),
  });
  const original = valuesOf(base);
  const toBody = (values: Values): object => toRequest?.(values) ?? values;
  const isVersioned = 'version' in shapeOf(schema);
  const isWhole = !stored || !(isVersioned || takesChanges(schema));
  const edits = stored ? (isWhole ? 'whole' : 'changes') : undefined;

  /** What the user has entered, together with what others have changed since. */
  const merge = (fresh: Row, values: Values) => {
    const { merged, clashes } = mergeChanges(original, values, valuesOf(fresh));
    return { merged, clashes, isSame: clashes.length === 0 && !hasChanges(values, merged) };
  };
  const bodyFor = (row: Row | null, values: Values) =>
    isWhole
      ? toBody(values)
      : { ...changedFields(toBody(valuesOf(row)), toBody(values)), ...(isVersioned && versionOf(row)) };

  const checked = (body: object) =>
    checkRequest(schema, fitTexts(withEmptyChoices(body, choices, schema), schema, edits));

  /** The last request that was sent as the user had it. */
  const lastSent = useRef<Request>(undefined);
  const requestOf = (row: Row | null) => checked(toBody(valuesOf(row))).request;
  /**
   * Whether all that has changed in the record is the user's own last save, be its answer lost or not
   * read again yet. Passwords and keys were sent, too, but no record ever shows them.
   */
  const isAsSent = (fresh: Row) => {
    const request = requestOf(fresh);
    if (request === undefined || lastSent.current === undefined) return false;
    const changes = changedFields(Object(requestOf(base)), Object(request));
    return isPartOf(changes, lastSent.current);
  };

  const form: Form<Values, Saved> = useForm<Values, unknown, Request, Saved>({
    ...options,
    initialValues: original,
    choices: stored ? withStoredChoices(choices, original, stored) : choices,
    edits,
    record: stored,
    canWait: canWait && !stored,
    toRequest: (values) => bodyFor(stored, values),
    async submit(request, values) {
      if (!stored || !query) return create ? create(request, values) : submit(request, values);
      setOutcome(null);
      const save = (request: Request) =>
        alreadyMerged(() => (update ? update(request, stored, values) : submit(request, values)));
      const readFresh = () => query.fetch({ fresh: true });
      const send = async () => {
        if (isVersioned) return save(request);
        const owner = getOfflineCacheScope();
        const fresh = await readFresh();
        // A company has one record of its settings: this save would change those of the one chosen meanwhile.
        if (getOfflineCacheScope() !== owner) throw new Error('Bu arada başka bir şirket seçildi.');
        const { merged, clashes, isSame } = merge(fresh, values);
        const isUntouched = isSame || isAsSent(fresh);
        lastSent.current = isUntouched ? request : undefined;
        if (isUntouched) return save(request);
        const both = checked(bodyFor(fresh, merged)).request;
        if (!both || clashes.length > 0) throw changedByColleague;
        return save(both);
      };
      return send().catch(async (error: unknown) => {
        const isAnswered = error instanceof ApiRequestError && (isRefusal(error) || isStale(error));
        if (!isAnswered || error.fieldErrors?.length) throw error;
        const fresh = await readFresh().catch((failure: unknown) => (isMissing(failure) ? null : undefined));
        const isOver = fresh === null || (fresh !== undefined && hasMovedOn(stored, fresh, initialValues));
        // Whoever knows of no versions refuses for a reason of their own.
        const isConflict = isVersioned ? isStale(error) : error === changedByColleague;
        if (!isOver && !isConflict) throw error;
        // The record has moved on by the user's own save, whose answer was lost.
        if (!isOver && isVersioned && fresh && merge(fresh, values).isSame)
          return save({ ...request, ...versionOf(fresh) });
        const { message } = fresh === null ? deletedByColleague : error;
        setRefusal({ message, isOver });
        throw error;
      });
    },
  });
  const isNewer = record && given && hasChanges(given, record);
  if (isNewer && (!form.dirty || merge(record, form.values).isSame)) {
    setGiven(record);
    setBase(record);
  }

  const end = (next: VersionConflictState['outcome']) => {
    setOutcome(next);
    setRefusal(null);
    form.setError(null);
  };
  return {
    ...form,
    // What makes up a new record is lost with the form, even if nobody has changed it.
    dirty: form.dirty || isCopy,
    record: stored,
    conflict: {
      message: refusal?.message ?? null,
      isOver: refusal?.isOver ?? false,
      outcome,
      async resolve(winner) {
        const fresh = (await query?.fetch({ fresh: true })) ?? base;
        if (winner === 'theirs') form.reset();
        setBase(fresh);
        end(winner === 'mine' ? 'merged' : null);
      },
      copy: create && (() => end('copied')),
      close: () => setRefusal(null),
    },
  };
}

/** What the record holds under the names of the form's values. */
const alike = (values: object, record: object) =>
  Object.fromEntries(Object.entries(record).filter(([name, value]) => name in values && value !== null));

const versionOf = (record: object | null) =>
  record && 'version' in record ? { version: record.version } : {};

/** Whether the contract takes changes alone: it asks for no field, and fills none in. */
const takesChanges = (schema: z.ZodType) => {
  const { success, data } = schema.safeParse({});
  return success && isEmpty(Object(data)) && !isEmpty(shapeOf(schema));
};

/** Whether the record has another status by now, where that is none of the form's own values. */
const hasMovedOn = (record: object, fresh: object, values: object) =>
  !('status' in values) && Reflect.get(record, 'status') !== Reflect.get(fresh, 'status');

const isPartOf = (part: unknown, whole: unknown): boolean =>
  isRecord(part) && isRecord(whole)
    ? Object.entries(part).every(([name, value]) => isPartOf(value, whole[name]))
    : isSame(part, whole);

const isEmpty = (fields: object) => Object.keys(fields).length === 0;

const changedByColleague = new ApiRequestError(
  'Bu kaydı siz düzenlerken başka biri değiştirdi.',
  409,
  'CONFLICT',
);

const deletedByColleague = { message: 'Bu kaydı siz düzenlerken başka biri sildi.' };

/** A code or name that is taken has the same status, but no fresh record would help there. */
const isStale = (error: unknown): error is ApiRequestError =>
  error instanceof ApiRequestError && error.statusCode === 409 && error.errorCode !== 'ALREADY_EXISTS';
