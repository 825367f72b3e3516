/*
 * Logs a contact with a customer, either under the given opportunity or, without one, under a
 * current account that may be left out. The account field appears only in the second case, and
 * toRequest sends only the reference that applies. Saving needs a subject of two characters or
 * more.
 */
import { CurrentAccountField } from '@/business/current-account-field';
import { type CrmActivityType, createCrmActivityRequestSchema } from '@/domain';
import { ChoiceField, FormSheet, TextField, useForm } from '@/ui';
import { ACTIVITY_CHOICES } from './activity';
import { crmApi } from './crm-api';

/**
 * The name is kept only so that the account field can show it; the request carries the id alone.
 * An empty id stands for no account.
 */
const newActivity = {
  type: 'CALL' as CrmActivityType,
  subject: '',
  notes: '',
  currentAccountId: '',
  currentAccountName: '',
};

type ActivitySheetProps = {
  /** What was talked about. Without it the activity may belong to a current account. */
  opportunityId?: string;
  onClose: () => void;
};

/** Records what has just been agreed with a customer. */
export function ActivitySheet({ opportunityId, onClose }: ActivitySheetProps) {
  const form = useForm({
    initialValues: newActivity,
    schema: createCrmActivityRequestSchema,
    // With an opportunity the body has no currentAccountId at all. Without one, an empty id is
    // sent as null.
    toRequest: ({ type, subject, notes, currentAccountId }) => ({
      type,
      subject,
      notes,
      ...(opportunityId ? { opportunityId } : { currentAccountId: currentAccountId || null }),
    }),
    submit: crmApi.logActivity,
    success: 'Görüşme kaydedildi.',
    fallback: 'Görüşme kaydedilemedi.',
  });
  // The subject is measured after trimming, so ' K ' counts as one character and keeps the button
  // disabled.
  const { subject, currentAccountId, currentAccountName } = form.values;
  return (
    <FormSheet title="Görüşme ekle" form={form} canSave={subject.trim().length >= 2} onClose={onClose}>
      <ChoiceField label="Tür" labels={ACTIVITY_CHOICES} {...form.field('type')} />
      <TextField label="Konu" required maxLength={200} {...form.field('subject')} />
      <TextField label="Notlar" multiline maxLength={4000} {...form.field('notes')} />
      {!opportunityId && (
        <CurrentAccountField
          label="Cari (isteğe bağlı)"
          required={false}
          value={currentAccountId ? { name: currentAccountName } : null}
          onChange={({ id, name }) => form.setValues({ currentAccountId: id, currentAccountName: name })}
        />
      )}
    </FormSheet>
  );
}
