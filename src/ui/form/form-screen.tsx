import type { Href } from 'expo-router';
import { type ReactNode, useRef, useState } from 'react';
import { decidedOn, getOfflineCacheScope, type Sight, takeSight } from '@/data';
import { Button, type ScrollView, StyleSheet, View } from '@/design-system';
import { isRecord } from '@/lib';
import { TextButton } from '../buttons';
import { ConfirmSheet, type ConfirmSheetProps } from '../feedback/confirm-action';
import { ClosableError } from '../feedback/notice';
import { getScreenMessage, showSuccess } from '../feedback/screen-message';
import { goBackTo } from '../screens/navigation';
import { Screen, type ScreenProps } from '../screens/screen';
import { kitStyles } from '../styles';
import { Muted, Strong } from '../text/texts';
import { handOver, useInterruptedSave, useLastingDraft } from './drafts';
import { ConnectionNotice, FormBody } from './form-body';
import { useLeaveForm, useSaveAndLeave } from './unsaved-changes';
import type { EditForm } from './use-edit-form';
import type { Form } from './use-form';
import { VersionConflict, type VersionConflictProps } from './version-conflict';

type Question = Pick<ConfirmSheetProps, 'title' | 'description'>;

type FormScreenProps<Values, Saved> = Pick<ScreenProps, 'head' | 'refreshing' | 'onRefresh'> & {
  form: Form<Values, Saved> | EditForm<Values, Saved>;
  /** Where a save leads; without a page the screen goes back. */
  redirectTo?: (saved: Saved) => Href | undefined;
  /** For settings: the screen stays open after a save and tells its success. */
  stayOpen?: boolean;
  /** For a form that takes the place of what its screen shows: ends it, after a save or when the user gives up. */
  onClose?: (saved?: Saved) => void;
  /** Where a record's form goes back to: the record's page, be it below or not. */
  backTo?: Href;
  saveLabel?: string;
  /** Offers a way back beside the save. */
  cancelLabel?: string;
  /** What the form comes to, such as the sum of its lines; it stays in sight beside the save. */
  total?: string;
  /** Asks before the save, where much follows from it. */
  confirm?: Question | false;
  /** False while there is too little to save. */
  canSave?: boolean;
  conflictTexts?: VersionConflictProps['texts'];
  /** Where new records are made, if not here: what was typed goes there when a colleague has deleted this one. */
  newPage?: Href;
  children: ReactNode;
  testID?: string;
};

/** What is told of a save that has no text of its own: not every answer names what was saved. */
function savedText(...named: readonly unknown[]): string {
  const names = named.flatMap((record) => (isRecord(record) && record.name ? [record.name] : []));
  return names.length > 0 ? `${names[0]} kaydedildi.` : 'Kaydedildi.';
}

/** A screen that is one form. It asks before changes are lost, and leaves once they are saved. */
export function FormScreen<Values extends object, Saved>({
  form,
  redirectTo,
  stayOpen = false,
  onClose,
  backTo,
  saveLabel = 'Kaydet',
  cancelLabel,
  total,
  confirm,
  canSave = true,
  conflictTexts,
  newPage,
  children,
  testID,
  ...screen
}: FormScreenProps<Values, Saved>) {
  const scrollRef = useRef<ScrollView>(null);
  useLastingDraft(form.values, !onClose);
  const saveAndLeave = useSaveAndLeave({ ...form, backTo });
  /** The page that it leads to says so, but for a record that waits on the device: that has its own banner. */
  const saveAndTell = async () => {
    const scope = getOfflineCacheScope();
    const answer = await form.saveAndMoveOn();
    const isWaiting = answer && Object(answer.saved).queued === true;
    if (answer && !isWaiting && !getScreenMessage()) showSuccess(savedText(answer.saved, form.values), scope);
    return answer;
  };
  const save = async () => {
    if (stayOpen || onClose) {
      const answer = await form.save();
      if (answer) onClose?.(answer.saved);
    } else await saveAndLeave(saveAndTell, redirectTo && (({ saved }) => redirectTo(saved)));
  };
  useInterruptedSave(form, save);
  const beginAnew = async () => {
    handOver(Object(form.values));
    return true;
  };
  const copy = newPage ? () => void saveAndLeave(beginAnew, () => newPage) : undefined;
  /** What was asked stands until it is answered, and the answer counts for what the user saw with it. */
  const [asked, setAsked] = useState<{ question: Question; sight: Sight }>();
  const confirmAndSave = async () => {
    if (asked) await decidedOn(asked.sight, save);
    setAsked(undefined);
  };
  const leaveForm = useLeaveForm(form);
  const cancel = () => {
    if (onClose) leaveForm(onClose);
    else goBackTo(backTo);
  };

  return (
    <Screen
      {...screen}
      footer={
        <>
          <FormError form={form} />
          <View style={kitStyles.row}>
            {cancelLabel && <TextButton label={cancelLabel} onPress={cancel} />}
            {total && (
              <View accessible aria-label={`Toplam: ${total}`} style={styles.total}>
                <Muted>Toplam</Muted>
                <Strong>{total}</Strong>
              </View>
            )}
            <View style={kitStyles.flex}>
              <Button
                label={saveLabel}
                loading={form.busy}
                disabled={!canSave && !form.locked}
                onPress={
                  confirm && !form.locked ? () => setAsked({ question: confirm, sight: takeSight() }) : save
                }
              />
            </View>
          </View>
        </>
      }
      scrollRef={scrollRef}
      testID={testID}
    >
      {'conflict' in form && (
        <VersionConflict
          conflict={{ ...form.conflict, copy: form.conflict.copy ?? copy }}
          texts={conflictTexts}
        />
      )}
      <FormBody form={form} scrollRef={scrollRef}>
        {children}
      </FormBody>
      {asked && (
        <ConfirmSheet
          {...asked.question}
          visible
          confirmLabel="Kaydet"
          loading={form.busy}
          onCancel={() => form.busy || setAsked(undefined)}
          onConfirm={confirmAndSave}
        />
      )}
    </Screen>
  );
}

/** Why the last save failed or the next one will have to wait, in the footer or beside the button. */
export function FormError({ form }: { form: Pick<Form<object>, 'error' | 'setError' | 'canWait'> }) {
  if (!form.error) return <ConnectionNotice form={form} />;
  return <ClosableError onClose={() => form.setError(null)}>{form.error}</ClosableError>;
}

// The button takes what is left, and as much as the total at least.
const styles = StyleSheet.create({ total: { maxWidth: '50%' } });
