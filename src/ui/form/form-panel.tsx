import { type ReactNode, useContext, useEffect } from 'react';
import { Button } from '@/design-system';
import { Notice } from '../feedback/notice';
import { Panel } from '../panel';
import { UnsavedFormsContext } from '../screens/record-screen';
import { SectionTitle, SpaceBetween } from '../text/texts';
import { useFormTitle } from './drafts';
import { ConnectionNotice, FormBody } from './form-body';
import { useUnsavedForms } from './unsaved-changes';
import type { EditForm } from './use-edit-form';
import type { Form } from './use-form';
import { VersionConflict } from './version-conflict';

type InlineFormProps<Values, Saved> = {
  form: Form<Values, Saved> | EditForm<Values, Saved>;
  onSaved?: (saved: Saved) => void;
  /** What the user knows it by, if not by its button. */
  title?: string;
  saveLabel: string;
  /** For one of several forms on a screen: its button stands back. */
  secondary?: boolean;
  /** What the entries come to, in a few words beside the button. */
  outcome?: string;
  /** False while there is too little to save. */
  canSave?: boolean;
  children: ReactNode;
};

/** A small form within a card that holds more than that. */
export function InlineForm<Values, Saved>({
  form,
  onSaved,
  saveLabel,
  title = saveLabel,
  secondary = false,
  outcome,
  canSave = true,
  children,
}: InlineFormProps<Values, Saved>) {
  const setUnsaved = useContext(UnsavedFormsContext);
  const { dirty, locked, isSaving } = form;
  useFormTitle(Object(form.values), title);
  useEffect(() => {
    if (!dirty && !locked) return;
    const unsaved = { locked, isSaving };
    setUnsaved((forms) => [...forms, unsaved]);
    return () => setUnsaved((forms) => forms.filter((form) => form !== unsaved));
  }, [dirty, locked, isSaving, setUnsaved]);

  const save = async () => {
    const answer = await form.save();
    if (answer) onSaved?.(answer.saved);
  };
  const button = (
    <Button
      label={saveLabel}
      variant={secondary ? 'secondary' : 'primary'}
      loading={form.busy}
      disabled={!canSave && !locked}
      onPress={save}
    />
  );
  return (
    <>
      <FormBody form={form}>{children}</FormBody>
      {form.error && <Notice tone="error">{form.error}</Notice>}
      {'conflict' in form && <VersionConflict conflict={form.conflict} />}
      {outcome ? <SpaceBetween end={button}>{outcome}</SpaceBetween> : button}
      {!form.error && <ConnectionNotice form={form} />}
    </>
  );
}

type FormPanelProps<Values, Saved> = InlineFormProps<Values, Saved> & { title: string };

/** A small form that is always open, as a part of a screen. */
export const FormPanel = <Values, Saved>({ title, ...form }: FormPanelProps<Values, Saved>) => (
  <Panel>
    <SectionTitle>{title}</SectionTitle>
    <InlineForm title={title} {...form} />
  </Panel>
);

/** The part of a screen that holds its `FormPanel`s: one that is half filled is asked about before the screen is left. */
export function FormPanels({ children }: { children: ReactNode }) {
  const { setForms } = useUnsavedForms();
  return <UnsavedFormsContext value={setForms}>{children}</UnsavedFormsContext>;
}
