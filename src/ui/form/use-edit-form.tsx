import { useState } from 'react';
import { ApiRequestError } from '@/data';
import { Button, Text } from '@/design-system';
import { changedFields } from '@/lib';
import { MAX_FONT_SCALE } from '../constants';
import { BottomSheet } from '../feedback/bottom-sheet';
import { Notice } from '../feedback/notice';
import { useAction } from '../feedback/use-action';
import { kit } from '../styles';
import { offeredValues } from './choices';
import { type Form, type FormOptions, type MakesRequest, useForm } from './use-form';

export type EditFormOptions<Row, Values, Input, Request, Saved> = Omit<
  FormOptions<Values, Input, Request, Saved>,
  'initialValues' | 'toRequest' | 'submit'
> & {
  /** The record as the screen has read it. A newer one fills the form only while it is untouched. */
  record: Row;
  toValues: (record: Row) => Values;
  /** Reads the record from the service, past every cache. */
  reload: () => Promise<Row>;
  toRequest?: (values: Values) => Omit<Input, 'version'>;
  /** A save of several requests hands what each has stored to `hold`: the next attempt goes on from there. */
  submit: (request: Request, options: { hold: (stored: Partial<Row>) => void }) => Promise<Saved>;
};

export type VersionConflictState = {
  /** What the service said when it refused the save; null while there is no conflict. */
  message: string | null;
  /** The last conflict ended with the user's changes on the fresh record. */
  merged: boolean;
  /** Takes the fresh record, with or without the changes that the user has made. */
  resolve: (changes: 'keep' | 'drop') => Promise<true>;
  close: () => void;
};

export type EditForm<Values, Saved = unknown, Row = unknown> = Form<Values, Saved> & {
  /** The record that the user's changes are made to. */
  record: Row;
  conflict: VersionConflictState;
};

/**
 * The form of a record that somebody else may change at the same time. It sends the fields that
 * the user has changed, and the version that they were changed in.
 */
export function useEditForm<Row extends { version: number }, Values extends object, Input, Request, Saved>({
  record,
  toValues,
  reload,
  toRequest,
  submit,
  ...options
}: EditFormOptions<Row, Values, Input, Request, Saved> &
  MakesRequest<Values, Omit<Input, 'version'>>): EditForm<Values, Saved, Row> {
  const [state, setState] = useState(record);
  const [message, setMessage] = useState<string | null>(null);
  const [merged, setMerged] = useState(false);

  const hold = (stored: Partial<Row>) => setState((last) => ({ ...last, ...stored }));

  const original = offeredValues(toValues(state), options.choices ?? {});
  const toBody = (values: Values): object => toRequest?.(values) ?? values;
  const form: Form<Values, Saved> = useForm<Values, unknown, Request, Saved>({
    ...options,
    initialValues: original,
    toRequest: (values) => ({ ...changedFields(toBody(original), toBody(values)), version: state.version }),
    async submit(request) {
      setMerged(false);
      try {
        return await submit(request, { hold });
      } catch (error) {
        if (!isStaleVersion(error)) throw error;
        const fresh = await reload().catch(() => undefined);
        if (fresh && holdsNothingNew(fresh)) {
          return submit({ ...request, version: fresh.version }, { hold });
        }
        setMessage(error.message);
        throw error;
      }
    },
  });
  /** Whether the record has only moved on by what the user entered here, as after a save whose answer was lost. */
  const holdsNothingNew = (fresh: Row) => {
    const moved = changedFields(original, toValues(fresh));
    return Object.keys(changedFields({ ...form.values, ...moved }, form.values)).length === 0;
  };
  if (!form.dirty && record.version > state.version) setState(record);

  return {
    ...form,
    record: state,
    conflict: {
      message,
      merged,
      async resolve(changes) {
        const fresh = await reload();
        if (changes === 'drop') form.reset();
        setState(fresh);
        setMerged(changes === 'keep');
        setMessage(null);
        form.setError(null);
        return true;
      },
      close: () => setMessage(null),
    },
  };
}

/** A code or name that is taken has the same status, but no fresh record would help there. */
const isStaleVersion = (error: unknown): error is ApiRequestError =>
  error instanceof ApiRequestError && error.statusCode === 409 && error.errorCode !== 'ALREADY_EXISTS';

export type VersionConflictProps = {
  conflict: VersionConflictState;
  /** Where a screen has its own words for the same thing. */
  texts?: Partial<typeof defaultTexts>;
};

const defaultTexts = {
  /** In place of what the service says. */
  message: '',
  keep: 'Değişikliklerimi güncel sürüme uygula',
  drop: 'Sunucudaki güncel hali yükle',
  /** What dropping the changes means. */
  loss: 'Güncel hali yüklerseniz yaptığınız değişiklikler silinir.',
  merged: 'Güncel sürüm alındı; değişiklikleriniz korunarak tekrar kaydedebilirsiniz.',
  failed: 'Güncel kayıt alınamadı.',
};

/** Lets the user choose what becomes of their changes when somebody else has saved the record first. */
export function VersionConflict({ conflict, texts }: VersionConflictProps) {
  const { message, keep, drop, loss, merged, failed } = { ...defaultTexts, ...texts };
  const { busy, error, run } = useAction();
  const settle = (changes: 'keep' | 'drop') =>
    run(changes, () => conflict.resolve(changes), { fallback: failed });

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
              label={keep}
              loading={busy === 'keep'}
              disabled={busy !== null}
              onPress={() => settle('keep')}
            />
            <Button
              label={drop}
              variant="secondary"
              loading={busy === 'drop'}
              disabled={busy !== null}
              onPress={() => settle('drop')}
            />
          </>
        }
      >
        <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={kit.strong}>
          {message || conflict.message}
        </Text>
        <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={kit.body}>
          Değişikliklerinizi uygularsanız yalnızca sizin değiştirdiğiniz alanlar güncel kayda yazılır. {loss}
        </Text>
      </BottomSheet>
    </>
  );
}
