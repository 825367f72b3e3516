/*
 * Offers to store the lines of an unsaved document as a named template. It starts as a button and
 * opens into a small form, where only the name is typed; kind, account, notes and lines are taken
 * from the document at the time of the request. Saving closes the form and clears the name.
 */
import { useState } from 'react';
import { type CreateTradeDocumentRequest, upsertTradeTemplateRequestSchema } from '@/domain';
import { FormPanel, NOT_A_NUMBER, TextButton, TextField, useForm } from '@/ui';
import { toTemplateLine } from './template-line';
import { templates } from './templates-api';

type SaveTemplatePanelProps = { document: CreateTradeDocumentRequest };

/** Keeps the lines of a document that is being written, for others of its kind. */
export function SaveTemplatePanel({ document }: SaveTemplatePanelProps) {
  const [open, setOpen] = useState(false);
  const { kind, currentAccountId, notes, lines } = document;
  // A single unreadable number in any line blocks the whole template. The message appears at the
  // name, the one field this form has.
  const isUnreadable = lines.some((line) => Object.values(line).includes(NOT_A_NUMBER));

  const form = useForm({
    initialValues: { name: '' },
    schema: upsertTradeTemplateRequestSchema,
    toRequest: ({ name }) => ({
      name,
      kind,
      currentAccountId,
      notes,
      lines: lines.map(toTemplateLine),
    }),
    validate: () => ({ name: isUnreadable && 'Önce satırlardaki sayıları düzeltin.' }),
    submit: templates.storeLines,
    clearOnSave: true,
    success: (_, saved) => `"${saved.name.trim()}" şablonu kaydedildi.`,
    fallback: 'Şablon kaydedilemedi.',
  });
  // Trimmed so that a name of nothing but spaces leaves the save button disabled.
  const name = form.values.name.trim();

  if (!open) return <TextButton label="Şablon olarak kaydet" onPress={() => setOpen(true)} />;
  return (
    <FormPanel
      title="Şablon olarak kaydet"
      form={form}
      saveLabel="Şablonu kaydet"
      canSave={name !== ''}
      onSaved={() => setOpen(false)}
    >
      <TextField label="Şablon adı" autoFocus maxLength={120} {...form.field('name')} />
    </FormPanel>
  );
}
