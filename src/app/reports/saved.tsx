/*
 * Lists the saved reports with their e-mail schedules. A tap on a card opens the report with the
 * id of the record in the saved parameter, from which the report screen takes the filters. The
 * CRUD screen supplies the common actions of a card; these pass through a hook that withholds them
 * from everybody but the owner and puts the schedule actions in front.
 */
import { useRouter } from 'expo-router';
import { entryOf, useQuery } from '@/data';
import { describeReportSchedule, REPORT_RANGE_MODE_LABELS, savedReportRequestSchema } from '@/domain';
import { type StoredReport, savedReports } from '@/features/reports/reports-api';
import { SaveReportSheet } from '@/features/reports/save-report-sheet';
import {
  type Actions,
  CrudScreen,
  dateTime,
  EnumBadge,
  Explanation,
  Highlight,
  joinTexts,
  Muted,
  RecordCard,
  StatusBadge,
  useAction,
} from '@/ui';

/**
 * Editing is switched on for the whole screen, because ownership differs from card to card and is
 * checked where the actions of a card are put together. The sheet is drawn only for an existing
 * record, as new ones are saved from within a report.
 */
export default function SavedReportsScreen() {
  return (
    <CrudScreen
      query={useQuery(savedReports.list())}
      header={
        <Explanation>
          Raporlarda filtreleri ayarlayıp “Kaydet” ile kaydedin; zamanlananlar e-postayla (CSV ekiyle) gelir.
        </Explanation>
      }
      empty={{
        title: 'Kayıtlı rapor yok',
        description: 'Herhangi bir raporda filtreleri ayarlayıp Kaydet’e basın.',
      }}
      canEdit
      deletion={({ id, name }) => ({
        title: 'Kayıt silinsin mi?',
        description: `"${name}" ve varsa e-posta zamanlaması silinecek.`,
        action: () => savedReports.remove(id),
        success: `"${name}" silindi.`,
        fallback: 'Silinemedi.',
      })}
      sheet={(report, onClose) =>
        report && <SaveReportSheet reportId={report.reportId} existing={report} onClose={onClose} />
      }
      testID="saved-reports"
    >
      {(report, actions) => <SavedReportCard report={report} actions={actions} />}
    </CrudScreen>
  );
}

const STATUS_LABELS = { SENT: 'Gönderildi', EMPTY: 'Boş gönderildi', ERROR: 'Hata' };
/**
 * EMPTY is left out on purpose of the typing as well: it has a label but no tone of its own here.
 */
const STATUS_TONES = { SENT: 'success', ERROR: 'error' } as const;

function SavedReportCard({ report, actions }: { report: StoredReport; actions: Actions }) {
  const router = useRouter();
  const { id, reportId, reportTitle, name, isShared, isOwner, ownerName, schedule } = report;
  return (
    <RecordCard
      title={name}
      badge={
        schedule && (
          <>
            {schedule.isActive ? (
              <StatusBadge label="E-posta açık" tone="info" />
            ) : (
              <StatusBadge label="Durduruldu" />
            )}
            {schedule.lastStatus && (
              <EnumBadge value={schedule.lastStatus} labels={STATUS_LABELS} tones={STATUS_TONES} />
            )}
          </>
        )
      }
      lines={[
        joinTexts(reportTitle, !isOwner && ownerName, isShared && 'paylaşılan'),
        schedule && joinTexts(describeReportSchedule(schedule), REPORT_RANGE_MODE_LABELS[schedule.rangeMode]),
        schedule?.lastRunAt && `Son: ${dateTime(schedule.lastRunAt)}`,
        schedule?.lastError && (
          <Muted key="error">
            <Highlight error>{schedule.lastError}</Highlight>
          </Muted>
        ),
      ]}
      onPress={() => router.push(`/reports/${reportId}?saved=${id}`)}
      actions={useOwnActions(report, actions)}
    />
  );
}

/** What the owner of a report can do with it; the others only see it. */
function useOwnActions({ id, name, isOwner, schedule }: StoredReport, actions: Actions): Actions {
  // The hook has to run before the early returns, since React needs the same hooks in the same
  // order on each render.
  const { run, busy } = useAction();
  if (!isOwner) return [];
  // Without a schedule there is nothing to send or to pause, so only the common actions remain.
  if (!schedule) return actions;

  const sendNow = () =>
    run('send', () => savedReports.sendNow(id), {
      success: `"${name}" gönderilmek üzere kuyruğa alındı.`,
      fallback: 'Gönderilemedi.',
    });
  // The update sends the whole record, so it starts from a fresh read and changes isActive alone.
  // If the schedule was removed in the meantime, it stays empty and is not created again by the
  // switch.
  const setActive = async (isActive: boolean) => {
    // Somebody may have changed the filters or the recipients since the list was read.
    const current = await entryOf(savedReports.list(), id).fetch({ fresh: true });
    const changed = { ...current, schedule: current.schedule && { ...current.schedule, isActive } };
    // The parse comes before the request, so a record that does not fit the schema throws here and
    // nothing is sent.
    return savedReports.update(id, savedReportRequestSchema.parse(changed));
  };
  return [
    { label: 'Şimdi gönder', busy: busy === 'send', onPress: sendNow },
    {
      label: schedule.isActive ? 'Durdur' : 'Başlat',
      busy: busy === 'toggle',
      // The wanted state follows from the card that the user sees, not from the fresh record.
      // Pressing the button to stop therefore ends in a stopped schedule even if somebody else has
      // just stopped it.
      onPress: () => run('toggle', () => setActive(!schedule.isActive), { fallback: 'Güncellenemedi.' }),
    },
    ...actions,
  ];
}
