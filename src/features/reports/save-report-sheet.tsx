/*
 * Shows a form that stores a report's filters under a name, with a mailing schedule if one is
 * wanted. A stored report passes through toValues, which turns its numbers and its list of
 * recipients into the strings that the fields work with, and toRequest builds the request body
 * from the form again. The schedule is one value of the form, which ScheduleFields edits and hands
 * back whole. Switching the mailing off hides those fields but keeps their value, so switching it
 * on again brings back what was chosen.
 */
import { entryOf } from '@/data';
import {
  type BusinessReportId,
  REPORT_RANGE_MODE_LABELS,
  REPORT_SCHEDULE_FREQUENCY_LABELS,
  type ReportRangeMode,
  type ReportScheduleFrequency,
  savedReportRequestSchema,
  WEEKDAY_SHORT_LABELS,
} from '@/domain';
import { twoDigits } from '@/lib';
import { FormSheet, Muted, PickerField, TextField, Toggle, useEditForm } from '@/ui';
import type { ReportFilters } from './report-filters';
import { type StoredReport, savedReports } from './reports-api';

type Values = {
  name: string;
  isShared: boolean;
  query: ReportFilters;
  isScheduled: boolean;
  /** Stays as it is while it is switched off. */
  schedule: Schedule;
};

type Schedule = {
  frequency: ReportScheduleFrequency;
  hour: string;
  weekday: string;
  monthDay: string;
  rangeMode: ReportRangeMode;
  recipients: string;
  isActive: boolean;
};

const NEW_SCHEDULE: Schedule = {
  frequency: 'WEEKLY',
  hour: '8',
  weekday: '1',
  monthDay: '1',
  rangeMode: 'PREVIOUS',
  recipients: '',
  isActive: true,
};

/**
 * Gives just the values whose shape differs from the stored report. A missing weekday or month day
 * becomes '1', so that its picker has a choice as soon as the frequency asks for one: a monthly
 * report on day 15 gives weekday '1' and monthDay '15'.
 */
const toValues = ({ schedule }: StoredReport) => ({
  isScheduled: Boolean(schedule),
  schedule: schedule
    ? {
        frequency: schedule.frequency,
        hour: String(schedule.hour),
        weekday: String(schedule.weekday ?? 1),
        monthDay: String(schedule.monthDay ?? 1),
        rangeMode: schedule.rangeMode,
        recipients: schedule.recipients.join(', '),
        isActive: schedule.isActive,
      }
    : NEW_SCHEDULE,
});

/**
 * The way back from toValues. Only the day that belongs to the frequency goes along; the other
 * becomes null, even if it was picked earlier. Recipients may be parted by commas, semicolons,
 * blanks or line breaks: 'one, two;' splits into 'one', 'two' and an empty text, which the filter
 * drops.
 */
const toSchedule = ({ frequency, weekday, monthDay, recipients, ...schedule }: Schedule) => ({
  ...schedule,
  frequency,
  weekday: frequency === 'WEEKLY' ? weekday : null,
  monthDay: frequency === 'MONTHLY' ? monthDay : null,
  recipients: recipients.split(/[,;\s]+/).filter(Boolean),
});

type SaveReportSheetProps = {
  reportId: BusinessReportId;
  /** The filters to store; without them a stored report keeps its own. */
  filters?: ReportFilters;
  /** The report to change; none for a new one. */
  existing: StoredReport | null;
  onClose: () => void;
  onSaved?: (saved: StoredReport) => void;
};

/** Keeps the filters of a report under a name, and has the report mailed if somebody wants it so. */
export function SaveReportSheet({ reportId, filters, existing, onClose, onSaved }: SaveReportSheetProps) {
  const form = useEditForm({
    record: existing,
    query: existing && entryOf(savedReports.list(reportId), existing.id),
    initialValues: {
      name: '',
      isShared: false,
      query: {},
      isScheduled: false,
      schedule: NEW_SCHEDULE,
    } as Values,
    toValues,
    schema: savedReportRequestSchema,
    // isScheduled itself isn't sent; the request tells it by a schedule that is null or not.
    toRequest: ({ isScheduled, schedule, query, ...values }) => ({
      ...values,
      reportId,
      query: filters ?? query,
      schedule: isScheduled ? toSchedule(schedule) : null,
    }),
    create: savedReports.create,
    update: (request, { id }) => savedReports.update(id, request),
    fallback: 'Rapor kaydedilemedi.',
    // A schedule whose isActive is off is stored too, so the mailing is mentioned only when both
    // switches are on.
    success: (_, { name, isScheduled, schedule }) =>
      `"${name.trim()}" kaydedildi${isScheduled && schedule.isActive ? '; e-posta gönderimi açık' : ''}.`,
  });
  // The prefix also catches an error on a single recipient, whose path is longer than that of the
  // list. The first one found stands under the field.
  const recipientsError = form.fieldErrors.find(({ field }) => field.startsWith('schedule.recipients'));
  return (
    <FormSheet
      title={existing ? `Kaydı güncelle: ${existing.name}` : 'Raporu kaydet'}
      form={form}
      onClose={onClose}
      onSaved={onSaved}
    >
      <TextField
        label="Kayıt adı"
        required
        maxLength={100}
        placeholder="Ör. Haftalık bayi satışları"
        {...form.field('name')}
      />
      <Muted>Ekrandaki filtreler, kırılım ve seçenekler kaydedilir.</Muted>
      <Toggle label="Şirketle paylaş" {...form.field('isShared')} />
      <Toggle label="E-postayla düzenli gönder" {...form.field('isScheduled')} />
      {form.values.isScheduled && (
        <ScheduleFields {...form.field('schedule')} recipientsError={recipientsError?.message} />
      )}
    </FormSheet>
  );
}

const HOURS = Array.from({ length: 24 }, (_, hour) => ({
  value: String(hour),
  label: `${twoDigits(hour)}:00`,
}));
/**
 * Ends at 28, the last day that every month has.
 */
const MONTH_DAYS = Array.from({ length: 28 }, (_, index) => ({
  value: String(index + 1),
  label: `${index + 1}.`,
}));
/**
 * The place in the list is the value, so it is taken before blank labels drop out: a label at
 * place 3 keeps '3' when place 0 is blank.
 */
const WEEKDAYS = WEEKDAY_SHORT_LABELS.flatMap((label, day) => (label ? [{ value: String(day), label }] : []));

type ScheduleFieldsProps = {
  value: Schedule;
  onChange: (schedule: Schedule) => void;
  recipientsError: string | undefined;
};

function ScheduleFields({ value, onChange, recipientsError }: ScheduleFieldsProps) {
  // Binds a field to one key of the schedule. A change sends up a copy of the whole schedule with
  // that key replaced, so the days hidden by the frequency aren't lost. Name ties the type of the
  // new value to its key.
  const field = <Name extends keyof Schedule>(name: Name) => ({
    value: value[name],
    onChange: (changed: Schedule[Name]) => onChange({ ...value, [name]: changed }),
  });
  return (
    <>
      <PickerField label="Sıklık" labels={REPORT_SCHEDULE_FREQUENCY_LABELS} {...field('frequency')} />
      {value.frequency === 'WEEKLY' && <PickerField label="Gün" options={WEEKDAYS} {...field('weekday')} />}
      {value.frequency === 'MONTHLY' && (
        <PickerField label="Ayın günü" options={MONTH_DAYS} {...field('monthDay')} />
      )}
      <PickerField label="Saat" options={HOURS} {...field('hour')} />
      <PickerField label="Rapor dönemi" labels={REPORT_RANGE_MODE_LABELS} {...field('rangeMode')} />
      <TextField
        label="Alıcılar"
        required
        multiline
        keyboardType="email-address"
        placeholder="muhasebe@firma.com, satis@firma.com"
        hint="Virgülle ayırın; en fazla 10 adres"
        error={recipientsError}
        {...field('recipients')}
      />
      <Toggle label="Gönderim açık" {...field('isActive')} />
    </>
  );
}
