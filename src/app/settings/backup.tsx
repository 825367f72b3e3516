/*
 * Starts data backups, offers finished ones for download and shows the form for the automatic
 * schedule. The list drives the screen: as long as it holds a queued or processing backup it is
 * fetched again at an interval and the start button stays disabled. Backups and schedule are
 * separate queries, each with its own view, so one can show without the other.
 */
import { openFetchedAddress } from '@/business/open-fetched-address';
import { useQuery } from '@/data';
import { DATA_BACKUP_STATUS_LABELS } from '@/domain';
import { type DataBackup, dataBackups } from '@/features/backup/backup-api';
import { BackupScheduleForm } from '@/features/backup/schedule-form';
import {
  Button,
  dateTime,
  EnumBadge,
  FormPanels,
  joinTexts,
  Muted,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
  SectionTitle,
  useAction,
} from '@/ui';

const isUnfinished = ({ status }: DataBackup) => status === 'QUEUED' || status === 'PROCESSING';

/**
 * The default covers the time before the list has loaded; no list counts as nothing unfinished.
 */
const hasUnfinished = (backups: readonly DataBackup[] = []) => backups.some(isUnfinished);

export default function DataBackupScreen() {
  const backups = useQuery(dataBackups.list(), {
    // Gives 4000 while something is unfinished, else false, which ends the polling once the last
    // backup has completed or failed.
    refetchInterval: (list) => hasUnfinished(list) && 4000,
  });
  const schedule = useQuery(dataBackups.schedule(), { fresh: true });
  const { busy, run } = useAction();

  const start = () =>
    run('start', dataBackups.start, {
      success: 'Yedek hazırlanıyor; birkaç dakika içinde indirebilirsiniz.',
      fallback: 'Yedek başlatılamadı.',
    });
  // The backup's id is the action key, so just the pressed card turns busy. The address is fetched
  // at the press, not along with the list.
  const download = ({ id }: DataBackup) =>
    run(id, () => openFetchedAddress(async () => (await dataBackups.downloadUrl(id).fetch()).url), {
      fallback: 'İndirilemedi.',
    });

  // Read from the list and not from the action, so the button is also locked by a backup begun
  // elsewhere, such as a scheduled one.
  const isPreparing = hasUnfinished(backups.data);
  return (
    <Screen
      {...pullToRefresh(backups, schedule)}
      footer={
        <Button
          label={isPreparing ? 'Yedek hazırlanıyor…' : 'Şimdi yedekle'}
          loading={busy === 'start'}
          disabled={isPreparing}
          onPress={start}
        />
      }
      testID="data-backup"
    >
      <Muted>
        Tüm kayıtlarınız tek Excel dosyasında, her tablo ayrı sayfada hazırlanır. Entegrasyon anahtarları ve
        parolalar yedeğe girmez.
      </Muted>
      <SectionTitle>Yedekler</SectionTitle>
      <QueryView query={backups}>
        {(list) =>
          list.length === 0 ? (
            <Muted>Henüz yedek alınmadı.</Muted>
          ) : (
            list.map((backup) => (
              <BackupCard
                key={backup.id}
                backup={backup}
                busy={busy === backup.id}
                onDownload={() => download(backup)}
              />
            ))
          )
        }
      </QueryView>
      <QueryView query={schedule} errorTitle="Otomatik yedek">
        {(stored) => (
          <FormPanels>
            <BackupScheduleForm stored={stored} />
          </FormPanels>
        )}
      </QueryView>
    </Screen>
  );
}

const STATUS_TONES = {
  QUEUED: 'info',
  PROCESSING: 'warning',
  COMPLETED: 'success',
  FAILED: 'error',
} as const;

type BackupCardProps = { backup: DataBackup; busy: boolean; onDownload: () => void };

function BackupCard({ backup, busy, onDownload }: BackupCardProps) {
  const { createdAt, status, trigger, requestedByName, sizeBytes, errorMessage } = backup;
  // A scheduled backup is shown as automatic, whatever requestedByName holds.
  const source = trigger === 'SCHEDULED' ? 'Otomatik' : requestedByName;
  // 5242880 bytes give '5.0 MB' and 10240 give '0.0 MB'. A missing or zero size gives null, so no
  // figure is shown for it.
  const size = sizeBytes ? `${(sizeBytes / 1024 / 1024).toFixed(1)} MB` : null;
  return (
    <RecordCard
      small
      title={dateTime(createdAt)}
      badge={<EnumBadge value={status} labels={DATA_BACKUP_STATUS_LABELS} tones={STATUS_TONES} />}
      lines={[joinTexts(source, size, errorMessage)]}
      actions={[status === 'COMPLETED' && { label: 'İndir (.xlsx)', busy, onPress: onDownload }]}
    />
  );
}
