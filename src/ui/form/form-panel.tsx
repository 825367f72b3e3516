import { type ReactNode, useContext, useEffect } from 'react';
import { Button } from '@/design-system';
import { Notice } from '../feedback/notice';
import { Panel } from '../panel';
import { UnsavedFormsContext } from '../screens/record-screen';
import { SectionTitle } from '../text/texts';
import { FormBody } from './form-body';
import type { Form } from './use-form';

export type FormPanelProps<Values, Saved> = {
  title: string;
  form: Form<Values, Saved>;
  onSaved?: (saved: Saved) => void;
  saveLabel: string;
  /** False while there is too little to save. */
  canSave?: boolean;
  children: ReactNode;
};

/** A small form that is always open, as a part of a screen. */
export function FormPanel<Values, Saved>({
  title,
  form,
  onSaved,
  saveLabel,
  canSave = true,
  children,
}: FormPanelProps<Values, Saved>) {
  const countUnsaved = useContext(UnsavedFormsContext);
  useEffect(() => {
    if (!form.dirty) return;
    countUnsaved((count) => count + 1);
    return () => countUnsaved((count) => count - 1);
  }, [form.dirty, countUnsaved]);

  const save = async () => {
    const answer = await form.save();
    if (answer) onSaved?.(answer.saved);
  };
  return (
    <Panel>
      <SectionTitle>{title}</SectionTitle>
      <FormBody fieldErrors={form.fieldErrors}>{children}</FormBody>
      {form.error && <Notice tone="error">{form.error}</Notice>}
      <Button label={saveLabel} loading={form.busy} disabled={!canSave} onPress={save} />
    </Panel>
  );
}
