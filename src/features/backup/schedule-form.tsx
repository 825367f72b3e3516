/*
 * Edits the schedule of automatic backups. The stored recipients are joined into one text for the
 * field, and split again by `addressesIn` both for the limit and for the request. The schema then
 * checks the addresses, and `dataBackups.saveSchedule` stores the whole schedule.
 */
import {
  DATA_BACKUP_FREQUENCY_LABELS,
  type DataBackupFrequency,
  dataBackupScheduleRequestSchema,
} from '@/domain';
import { ChoiceChips, dateTime, FormPanel, Muted, TextField, Toggle, useEditForm } from '@/ui';
import { dataBackups, type StoredSchedule } from './backup-api';

type Values = { frequency: DataBackupFrequency; recipients: string; isActive: boolean };

/**
 * Also stands in for a missing schedule, so a first save starts out weekly and active.
 */
const NOTHING_STORED: Values = { frequency: 'WEEKLY', recipients: '', isActive: true };

function valuesOf({ schedule }: StoredSchedule): Values {
  if (!schedule) return NOTHING_STORED;
  const { frequency, recipients, isActive } = schedule;
  return { frequency, recipients: recipients.join(', '), isActive };
}

/**
 * The label, the check and its message share this number.
 */
const MAX_RECIPIENTS = 5;

/**
 * A run of separators counts as one, and the filter drops the empty pieces at the ends: 'a; b,\n
 * ;c,' gives a, b and c.
 */
const addressesIn = (text: string) => text.split(/[\s,;]+/).filter(Boolean);

/** How often the service makes a backup by itself, and whom it sends it to. */
export function BackupScheduleForm({ stored }: { stored: StoredSchedule }) {
  const query = dataBackups.schedule();
  const form = useEditForm({
    record: stored,
    query,
    initialValues: NOTHING_STORED,
    toValues: valuesOf,
    toRequest: ({ recipients, ...schedule }) => ({
      ...schedule,
      recipients: addressesIn(recipients),
    }),
    // False means no error.
    validate: ({ recipients }) => ({
      recipients:
        addressesIn(recipients).length > MAX_RECIPIENTS && `En fazla ${MAX_RECIPIENTS} alıcı girin.`,
    }),
    schema: dataBackupScheduleRequestSchema,
    submit: dataBackups.saveSchedule,
    success: 'Otomatik yedek kaydedildi.',
    fallback: 'Kaydedilemedi.',
  });
  // Stored as active but shown as paused, so the toggle negates the value both ways.
  const isActive = form.field('isActive');
  // An error may concern a single entry of the list, hence the match by prefix. The one text field
  // shows the first such error.
  const wrongRecipient = form.fieldErrors.find(({ field }) => field.startsWith('recipients'));
  return (
    <FormPanel
      title="Otomatik yedek"
      form={form}
      saveLabel="Kaydet"
      secondary
      canSave={form.values.recipients.trim() !== ''}
    >
      <ChoiceChips label="Sıklık" labels={DATA_BACKUP_FREQUENCY_LABELS} {...form.field('frequency')} />
      <TextField
        label={`Alıcılar (virgülle, en fazla ${MAX_RECIPIENTS})`}
        keyboardType="email-address"
        {...form.field('recipients')}
        error={wrongRecipient?.message}
      />
      {stored.schedule && (
        <>
          <Toggle
            label="Geçici olarak duraklat"
            value={!isActive.value}
            onChange={(isPaused) => isActive.onChange(!isPaused)}
          />
          <Muted>{`Bir sonraki yedek: ${dateTime(stored.schedule.nextRunAt)}`}</Muted>
        </>
      )}
    </FormPanel>
  );
}
