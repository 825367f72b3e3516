import { type ReactNode, useRef } from 'react';
import { Button, type ScrollView } from '@/design-system';
import { askBeforeLoss } from './ask-before-loss';
import { BottomSheet } from './bottom-sheet';
import { FormBody } from './form-body';
import type { Form } from './use-form';

export type FormSheetProps<Values, Saved> = {
  title: string;
  form: Form<Values, Saved>;
  /** The sheet is open while it is drawn; here its owner stops drawing it. */
  onClose: () => void;
  /** Runs after a save, once the sheet is closed. */
  onSaved?: (saved: Saved) => void;
  saveLabel?: string;
  /** False while there is too little to save. */
  canSave?: boolean;
  children: ReactNode;
};

/** Creates or edits a small record above the screen that lists it. */
export function FormSheet<Values, Saved>({
  title,
  form,
  onClose,
  onSaved,
  saveLabel = 'Kaydet',
  canSave = true,
  children,
}: FormSheetProps<Values, Saved>) {
  const scrollRef = useRef<ScrollView>(null);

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
      onClose={form.dirty ? () => askBeforeLoss(onClose) : onClose}
      error={form.error}
      footer={<Button label={saveLabel} loading={form.busy} disabled={!canSave} onPress={save} />}
      scrollRef={scrollRef}
    >
      <FormBody refused={form.refused} scrollRef={scrollRef}>
        {children}
      </FormBody>
    </BottomSheet>
  );
}
