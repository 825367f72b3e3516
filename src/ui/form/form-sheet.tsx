import { type ReactNode, type RefObject, useRef } from 'react';
import { Button, type ScrollView } from '@/design-system';
import { BottomSheet } from '../feedback/bottom-sheet';
import { useFormTitle } from './drafts';
import { ConnectionNotice, FormBody } from './form-body';
import { useLeaveForm } from './unsaved-changes';
import type { EditForm } from './use-edit-form';
import type { Form } from './use-form';
import { VersionConflict } from './version-conflict';

type FormSheetProps<Values, Saved> = {
  title: string;
  /** What the save is called when it is told of later, where the title is a question. */
  saveTitle?: string;
  form: Form<Values, Saved> | EditForm<Values, Saved>;
  /** The sheet is open while it is drawn; here its owner stops drawing it. */
  onClose: () => void;
  /** Runs after a save, once the sheet is closed. */
  onSaved?: (saved: Saved) => void;
  saveLabel?: string;
  saveTestID?: string;
  /** Whether the save cancels or ends something: its button is red. */
  destructive?: boolean;
  /** False while there is too little to save. */
  canSave?: boolean;
  /** For a sheet that scrolls by itself to what it shows. */
  scrollRef?: RefObject<ScrollView | null>;
  children: ReactNode;
};

/** Creates or edits a small record above the screen that lists it. */
export function FormSheet<Values, Saved>({
  title,
  saveTitle = title,
  form,
  onClose,
  onSaved,
  saveLabel = 'Kaydet',
  saveTestID,
  destructive = false,
  canSave = true,
  scrollRef: givenRef,
  children,
}: FormSheetProps<Values, Saved>) {
  const ownRef = useRef<ScrollView>(null);
  const scrollRef = givenRef ?? ownRef;
  useFormTitle(Object(form.values), saveTitle);
  const leaveForm = useLeaveForm(form);

  const save = async () => {
    const answer = await form.save();
    if (!answer) return;
    onClose();
    onSaved?.(answer.saved);
  };
  return (
    <BottomSheet
      visible
      title={title}
      onClose={() => leaveForm(onClose)}
      error={form.error}
      footer={
        <Button
          label={saveLabel}
          variant={destructive ? 'danger' : 'primary'}
          loading={form.busy}
          disabled={!canSave && !form.locked}
          onPress={save}
          testID={saveTestID}
        />
      }
      scrollRef={scrollRef}
    >
      {'conflict' in form && <VersionConflict conflict={form.conflict} />}
      {/* A sheet grows upwards, and leaves its fields where they are. */}
      <ConnectionNotice form={form} />
      <FormBody form={form} scrollRef={scrollRef}>
        {children}
      </FormBody>
    </BottomSheet>
  );
}
