/*
 * Lists the message templates of one channel and lets those with CRM_MANAGE add, edit and delete
 * them. CrudScreen gets the query, the texts and the callbacks, and calls back with a template, or
 * null for a new one, when a sheet is needed. TemplateSheet then builds the form and turns its
 * values into a request for messageTemplates. The channel runs through all of it: it picks the
 * list, decides whether there is a subject, and goes into each request.
 */
import type { ReactNode } from 'react';
import { type CampaignChannel, entryOf, Permission, usePermissions, useQuery } from '@/data';
import { MESSAGE_VARIABLES, upsertMessageTemplateRequestSchema } from '@/domain';
import { turkishLowerCase } from '@/lib';
import { CrudScreen, FormSheet, Muted, RecordCard, TextField, useEditForm } from '@/ui';
import { type MessageTemplate, messageTemplates } from './messages-api';

/** How much of a text the list shows. */
const EXCERPT = 300;

/** The messages that the company sends again and again. */
export function TemplatesTab({ channel, head }: { channel: CampaignChannel; head: ReactNode }) {
  const { can } = usePermissions();
  // Without this right the list is still loaded and shown. Only adding, editing and deleting fall
  // away, as false is handed on in their place.
  const mayManage = can(Permission.CRM_MANAGE);
  const templates = useQuery(messageTemplates.list(channel));
  return (
    <CrudScreen
      query={templates}
      head={head}
      empty={{
        title: 'Şablon yok',
        description:
          'Sık gönderdiğiniz mesajları şablon olarak kaydedin; değişkenler her alıcı için doldurulur.',
      }}
      addLabel={mayManage && 'Şablon ekle'}
      canEdit={mayManage}
      deletion={({ id, name }) =>
        mayManage && {
          title: 'Şablon silinsin mi?',
          description: name,
          action: () => messageTemplates.remove(id),
          fallback: 'Silinemedi.',
        }
      }
      sheet={(template, onClose) => <TemplateSheet template={template} channel={channel} onClose={onClose} />}
      testID="message-templates"
    >
      {({ name, subject, body }, actions) => (
        <RecordCard title={name} lines={[subject, body.slice(0, EXCERPT)]} actions={actions} />
      )}
    </CrudScreen>
  );
}

/**
 * Built once when the module loads, as the variables don't depend on the channel. Lowering the
 * labels needs the Turkish rules, because the plain toLowerCase makes "i" of "I" where Turkish has
 * "ı".
 */
const VARIABLES = MESSAGE_VARIABLES.map(({ key, label }) => `${key} (${turkishLowerCase(label)})`).join(', ');

type TemplateSheetProps = {
  /** Null for a new one. */
  template: MessageTemplate | null;
  channel: CampaignChannel;
  onClose: () => void;
};

function TemplateSheet({ template, channel, onClose }: TemplateSheetProps) {
  const isMail = channel === 'EMAIL';
  const form = useEditForm({
    record: template,
    query: template && entryOf(messageTemplates.list(channel), template.id),
    initialValues: { name: '', subject: '', body: '' },
    schema: upsertMessageTemplateRequestSchema,
    // The channel comes from the prop, as the form has no field for it. The subject is null for
    // anything but mail: its field is hidden there, so the form's own value, such as the initial
    // '', must not go out.
    toRequest: ({ subject, ...values }) => ({ ...values, channel, subject: isMail ? subject : null }),
    create: messageTemplates.create,
    update: (request, { id }) => messageTemplates.update(id, request),
    fallback: 'Şablon kaydedilemedi.',
  });
  // Name and text count as missing when they hold nothing but spaces. A mail can be saved without
  // a subject.
  const { name, body } = form.values;
  return (
    <FormSheet
      title={form.record ? 'Şablonu düzenle' : 'Yeni şablon'}
      form={form}
      canSave={name.trim() !== '' && body.trim() !== ''}
      onClose={onClose}
    >
      <TextField label="Şablon adı" required maxLength={120} {...form.field('name')} />
      {isMail && <TextField label="Konu" maxLength={200} {...form.field('subject')} />}
      <TextField label="Metin" required multiline maxLength={10_000} {...form.field('body')} />
      <Muted>{`Değişkenler: ${VARIABLES}`}</Muted>
    </FormSheet>
  );
}
