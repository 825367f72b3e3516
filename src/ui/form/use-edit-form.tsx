import { useRef, useState } from 'react';
import { ApiRequestError, getOfflineCacheScope, type Query } from '@/data';
import { Button, Text } from '@/design-system';
import { checkRequest } from '@/domain/core/common/check-request';
import { changedFields } from '@/lib';
import { BottomSheet } from '../feedback/bottom-sheet';
import { Notice } from '../feedback/notice';
import { useLocalAction } from '../feedback/use-action';
import { kit } from '../styles';
import { offeredValues, shapeOf, withEmptyChoices } from './choices';
import { type Form, type FormOptions, type MakesRequest, useForm } from './use-form';

type EditFormOptions<Row, Values, Input, Request, Saved> = Omit<
  FormOptions<Values, Input, Request, Saved>,
  'toRequest'
> & {
  /** The record as the screen has read it, or null for a new one. What others change in it waits for the next save. */
  record: Row | null;
  /** Reads the record. Asked for by records with a `version`, and by services that take a record whole (PUT). */
  query?: Query<Row> | null;
  toRequest?: (values: Values) => Omit<Input, 'version'>;
} & (Row extends { version: number } ? { query: Query<Row> | null } : unknown) &
  ([UnlikeRecord<Row, Values>] extends [never]
    ? { toValues?: (record: Row) => Partial<Values> }
    : {
        /** What the form shows of the record where that has it under another name, or in another form. */
        toValues: (record: Row) => Partial<Values> & Pick<Values, UnlikeRecord<Row, Values>>;
      });

/** The values that can't be taken from the record as they are. */
type UnlikeRecord<Row, Values> = {
  [Name in keyof Values]: Name extends keyof Row
    ? Row[Name] extends Values[Name] | null | undefined
      ? never
      : Name
    : Name;
}[keyof Values];

export type VersionConflictState = {
  /** Why the save was refused; null while there is no conflict. */
  message: string | null;
  /** The last conflict ended with the user's changes on the fresh record. */
  merged: boolean;
  /** Takes the fresh record, with the user's changes or without them. */
  resolve: (winner: 'mine' | 'theirs') => Promise<void>;
  close: () => void;
};

export type EditForm<Values, Saved = unknown, Row = unknown> = Form<Values, Saved> & {
  /** The record that the user's changes are made to. */
  record: Row | null;
  conflict: VersionConflictState;
};

/**
 * The form of a record that somebody else may change at the same time, or of a new one. Of a stored
 * record it sends what the user has changed. A service that wants the record whole gets it as it
 * stands by then, with those changes.
 */
export function useEditForm<Row extends object, Values extends object, Input, Request, Saved>({
  record,
  query,
  toValues,
  initialValues,
  toRequest,
  submit,
  ...options
}: EditFormOptions<Row, Values, Input, Request, Saved> &
  MakesRequest<Values, Omit<Input, 'version'>>): EditForm<Values, Saved, Row> {
  const { schema, choices = {} } = options;
  const [given, setGiven] = useState(record);
  const [base, setBase] = useState(record);
  const [message, setMessage] = useState<string | null>(null);
  const [merged, setMerged] = useState(false);

  const valuesOf = (row: Row | null): Values =>
    offeredValues(
      { ...initialValues, ...(row && { ...alike(initialValues, row), ...toValues?.(row) }) },
      choices,
    );
  const original = valuesOf(base);
  const toBody = (values: Values): object => toRequest?.(values) ?? values;
  const isVersioned = 'version' in shapeOf(schema);
  const isWhole = !base || (query && !isVersioned);

  /** What others have changed since, but for what the user has entered as well. */
  const changedByOthers = (fresh: Row, values: Values) =>
    changedFields(values, { ...values, ...changedFields(original, valuesOf(fresh)) });

  /** The last whole record that was sent as the user had it. */
  const lastSent = useRef<Request>(undefined);
  const requestOf = (row: Row | null) =>
    checkRequest(schema, withEmptyChoices(toBody(valuesOf(row)), choices, schema)).request;
  /**
   * Whether all that has changed in the record is the user's own last save, be its answer lost or not
   * read again yet. Passwords and keys were sent, too, but no record ever shows them.
   */
  const isAsSent = (fresh: Row) => {
    const request = requestOf(fresh);
    if (request === undefined || lastSent.current === undefined) return false;
    const changes = changedFields(Object(requestOf(base)), Object(request));
    return isEmpty(changedFields(Object(lastSent.current), changes));
  };

  const form: Form<Values, Saved> = useForm<Values, unknown, Request, Saved>({
    ...options,
    initialValues: original,
    toRequest: (values) =>
      isWhole
        ? toBody(values)
        : { ...changedFields(toBody(original), toBody(values)), ...(isVersioned && versionOf(base)) },
    async submit(request, values) {
      setMerged(false);
      if (!base || !query) return submit(request, values);
      const readFresh = () => query.fetch({ fresh: true });
      const send = async () => {
        if (!isWhole) return submit(request, values);
        const owner = getOfflineCacheScope();
        const fresh = await readFresh();
        // A company has one record of its settings: this save would change those of the one chosen meanwhile.
        if (getOfflineCacheScope() !== owner) throw new Error('Bu arada başka bir şirket seçildi.');
        const theirs = isAsSent(fresh) ? {} : changedByOthers(fresh, values);
        lastSent.current = isEmpty(theirs) ? request : undefined;
        if (isEmpty(theirs)) return submit(request, values);
        const mine = changedFields(original, values);
        const both = withEmptyChoices(toBody({ ...values, ...theirs }), choices, schema);
        const checked = checkRequest(schema, both);
        if (!checked.request || Object.keys(theirs).some((name) => name in mine)) throw changedMeanwhile;
        return submit(checked.request, values);
      };
      return send().catch(async (error: unknown) => {
        // Whoever takes a record whole knows of no versions, and refuses for a reason of their own.
        if (!isStale(error) || (isWhole && error !== changedMeanwhile)) throw error;
        const fresh = await readFresh().catch(() => undefined);
        // The record has moved on by the user's own save, whose answer was lost.
        if (!isWhole && fresh && isEmpty(changedByOthers(fresh, values)))
          return submit({ ...request, ...versionOf(fresh) }, values);
        setMessage(error.message);
        throw error;
      });
    },
  });
  const isNewer = record && given && !isEmpty(changedFields(given, record));
  if (isNewer && (!form.dirty || isEmpty(changedByOthers(record, form.values)))) {
    setGiven(record);
    setBase(record);
  }

  return {
    ...form,
    record: base,
    conflict: {
      message,
      merged,
      async resolve(winner) {
        const fresh = (await query?.fetch({ fresh: true })) ?? base;
        if (winner === 'theirs') form.reset();
        setBase(fresh);
        setMerged(winner === 'mine');
        setMessage(null);
        form.setError(null);
      },
      close: () => setMessage(null),
    },
  };
}

/** What the record holds under the names of the form's values. */
const alike = (values: object, record: object) =>
  Object.fromEntries(Object.entries(record).filter(([name, value]) => name in values && value !== null));

const versionOf = (record: object) => ('version' in record ? { version: record.version } : {});

const isEmpty = (fields: object) => Object.keys(fields).length === 0;

const changedMeanwhile = new ApiRequestError(
  'Bu kaydı siz düzenlerken başka biri değiştirdi.',
  409,
  'CONFLICT',
);

/** A code or name that is taken has the same status, but no fresh record would help there. */
const isStale = (error: unknown): error is ApiRequestError =>
  error instanceof ApiRequestError && error.statusCode === 409 && error.errorCode !== 'ALREADY_EXISTS';

export type VersionConflictProps = {
  conflict: VersionConflictState;
  /** Where a screen has its own words for the same thing. */
  texts?: Partial<typeof defaultTexts>;
};

const defaultTexts = {
  /** In place of what the service says. */
  message: '',
  mine: 'Değişikliklerimi güncel sürüme uygula',
  theirs: 'Sunucudaki güncel hali yükle',
  /** What dropping the changes means. */
  loss: 'Güncel hali yüklerseniz yaptığınız değişiklikler silinir.',
  merged: 'Güncel sürüm alındı; değişiklikleriniz korunarak tekrar kaydedebilirsiniz.',
  failed: 'Güncel kayıt alınamadı.',
};

/** Lets the user choose what becomes of their changes when somebody else has saved the record first. */
export function VersionConflict({ conflict, texts }: VersionConflictProps) {
  const { message, mine, theirs, loss, merged, failed } = { ...defaultTexts, ...texts };
  const { busy, error, run } = useLocalAction();
  const settle = (winner: 'mine' | 'theirs') =>
    run(winner, () => conflict.resolve(winner), { fallback: failed });

  return (
    <>
      {conflict.merged && <Notice>{merged}</Notice>}
      <BottomSheet
        visible={conflict.message !== null}
        title="Kayıt bu arada değişti"
        onClose={conflict.close}
        error={error}
        footer={
          <>
            <Button
              label={mine}
              loading={busy === 'mine'}
              disabled={busy !== null}
              onPress={() => settle('mine')}
            />
            <Button
              label={theirs}
              variant="secondary"
              loading={busy === 'theirs'}
              disabled={busy !== null}
              onPress={() => settle('theirs')}
            />
          </>
        }
      >
        <Text style={kit.strong}>{message || conflict.message}</Text>
        <Text style={kit.body}>
          Değişikliklerinizi uygularsanız yalnızca sizin değiştirdiğiniz alanlar güncel kayda yazılır. {loss}
        </Text>
      </BottomSheet>
    </>
  );
}
