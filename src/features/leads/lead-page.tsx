/*
 * Renders one lead as a record screen: contact details, company context and the message to read,
 * then the caller's children, then a panel that changes the lead, then technical data. Picking a
 * status or an assignee writes at once, while the internal note waits for the form's save button.
 * All three go through leads.update, which also puts the returned lead into the detail query that
 * the note form is tied to. Lead, API and assignees come from the caller, so the page can serve a
 * company as well as the operators.
 */
import Mail from 'lucide-react-native/icons/mail';
import Phone from 'lucide-react-native/icons/phone';
import type { ReactNode } from 'react';
import { callPhone, writeEmail } from '@/business/contact';
import {
  LEAD_CONTACT_PREFERENCE_LABELS,
  LEAD_MODULE_LABELS,
  LEAD_STATUS_LABELS,
  LEAD_TYPE_LABELS,
  type LeadStatus,
  updateLeadRequestSchema,
} from '@/domain';
import {
  dateTime,
  FormPanel,
  KeyValues,
  keepChoice,
  Panel,
  PickerField,
  type PickerOption,
  RecordScreen,
  SectionTitle,
  SelectableText,
  TextField,
  useAction,
  useEditForm,
  useFormGuard,
} from '@/ui';
import { LeadStatusBadge } from './lead-status-badge';
import type { Lead, LeadsApi } from './leads-api';

/**
 * Everything except children is handed on whole to WorkPanel, so a prop added to WorkPanelProps
 * has to be supplied by the callers of LeadPage as well.
 */
type LeadPageProps = WorkPanelProps & {
  /** Stands between what the lead wrote and what becomes of it. */
  children?: ReactNode;
};

/** Who wrote and why, and what becomes of it. */
export function LeadPage({ children, ...work }: LeadPageProps) {
  const { lead } = work;
  // The phone is taken out as a constant so that the check for its presence still holds inside the
  // onPress callback; TypeScript forgets such a check on lead.phone there.
  const { phone, email, contactPreference } = lead;
  return (
    <RecordScreen
      title={lead.fullName}
      subtitle={`${LEAD_TYPE_LABELS[lead.type]} · oluşturulma ${dateTime(lead.createdAt)}`}
      badge={<LeadStatusBadge status={lead.status} />}
      actions={[
        phone ? { label: 'Ara', icon: Phone, onPress: () => void callPhone(phone) } : null,
        { label: 'E-posta gönder', icon: Mail, onPress: () => void writeEmail(email) },
      ]}
      testID="lead"
    >
      <Facts
        title="İletişim Bilgileri"
        values={{
          Firma: lead.companyName,
          'E-posta': email,
          Telefon: phone,
          'İletişim tercihi': contactPreference && LEAD_CONTACT_PREFERENCE_LABELS[contactPreference],
        }}
      />
      <Facts
        title="Şirket Bağlamı"
        values={{
          Sektör: lead.industry,
          'Çalışan sayısı': lead.employeeRange,
          'Tahmini kullanıcı': lead.estimatedUserCount,
          'Mevcut program': lead.currentSoftware,
          'İlgilenilen modüller': lead.interestedModules
            .map((module) => LEAD_MODULE_LABELS.get(module) ?? module)
            .join(', '),
        }}
      />
      <Panel>
        <SectionTitle>Mesaj</SectionTitle>
        <SelectableText>{lead.message || 'Mesaj girilmemiş.'}</SelectableText>
      </Panel>
      {children}
      <WorkPanel {...work} />
      <Facts
        title="Teknik Kayıt"
        values={{
          Kaynak: lead.source,
          'KVKK onayı': dateTime(lead.consentAcceptedAt),
          'IP adresi': lead.ip,
          Tarayıcı: lead.userAgent,
          'Son güncelleme': dateTime(lead.updatedAt),
        }}
      />
    </RecordScreen>
  );
}

/**
 * The keys are the labels, so each can stand only once in a block. An empty text, zero, null and
 * undefined all become a dash: no chosen modules join to '' and show '—'.
 */
type FactsProps = { title: string; values: Record<string, string | number | null | undefined> };

/** What isn't known stands there, too: it is what to ask about. */
const Facts = ({ title, values }: FactsProps) => (
  <Panel>
    <SectionTitle>{title}</SectionTitle>
    <KeyValues
      values={Object.fromEntries(Object.entries(values).map(([label, value]) => [label, value || '—']))}
    />
  </Panel>
);

type WorkPanelProps = {
  /**
   * Must come from the same API as leads, because its id is put into that API's own path.
   */
  lead: Lead;
  leads: LeadsApi;
  /** Whom the lead can be given to; absent until that is known, and empty for whom may not see it. */
  assignees: readonly PickerOption[] | undefined;
};

/** How far the lead has come, who works on it, and what those who do tell each other. */
function WorkPanel({ lead, leads, assignees }: WorkPanelProps) {
  const { run } = useAction();
  // Sends the status alone, so a note that is typed but not yet saved stays out of the request.
  const moveTo = (status: LeadStatus) =>
    run('status', () => leads.update(lead.id, { status }), {
      fallback: 'Durum güncellenemedi.',
    });
  // Null takes the assignment away and has to be sent as null, since an undefined value is dropped
  // from JSON and would change nothing.
  const assignTo = (assignedToUserId: string | null) =>
    run('assignee', () => leads.update(lead.id, { assignedToUserId }), {
      fallback: 'Atama güncellenemedi.',
    });
  // Covers the note only: the pickers in the same panel take their values from the lead and never
  // enter the form.
  const form = useEditForm({
    record: lead,
    query: leads.detail(lead.id),
    initialValues: { internalNote: '' },
    schema: updateLeadRequestSchema,
    submit: (request) => leads.update(lead.id, request),
    success: 'Not kaydedildi.',
    fallback: 'Not kaydedilemedi.',
  });
  useFormGuard(form);
  // The picker for assignees is left out both while the list is undefined and when it is empty.
  return (
    <FormPanel title="Durum ve atama" form={form} saveLabel="Notu kaydet" secondary>
      <PickerField
        label="Durumu değiştir"
        labels={LEAD_STATUS_LABELS}
        value={lead.status}
        onChange={moveTo}
      />
      {assignees && assignees.length > 0 && (
        <PickerField
          label="Kişi ata"
          placeholder="Atanmadı"
          allowClear
          options={keepChoice(assignees, lead.assignedToUserId, null)}
          value={lead.assignedToUserId}
          onChange={assignTo}
        />
      )}
      <TextField
        label="Dahili not (yalnızca ekip içinde görünür)"
        multiline
        maxLength={2000}
        {...form.field('internalNote')}
      />
    </FormPanel>
  );
}
