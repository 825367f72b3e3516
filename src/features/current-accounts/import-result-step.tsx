/*
 * Polls an import job until it has ended, then shows its counts and the ways to go on. While the
 * job runs, a failed request only adds a notice below the skeleton. The end of the job also
 * invalidates the cached queries, because the imported accounts can appear throughout the app.
 */
import { useRouter } from 'expo-router';
import { useEffect } from 'react';
import { invalidateQueries, useQuery } from '@/data';
import { shareFile } from '@/devices/share';
import { Button, LoadingSkeleton, Notice, Screen, StatTile, StatTiles, StatusBadge, useAction } from '@/ui';
import { accountImports, type ImportJob } from './import-api';

/**
 * A job that hasn't loaded yet, or has another status, counts as still running.
 */
const hasEnded = (job?: ImportJob) => job?.status === 'COMPLETED' || job?.status === 'FAILED';

type ImportResultStepProps = { jobId: string; onRetry: () => void };

/** The last step: waits for the import, however often it can't be asked, and tells what came of it. */
export function ImportResultStep({ jobId, onRetry }: ImportResultStepProps) {
  const { data: job, error } = useQuery(accountImports.job(jobId), {
    fresh: true,
    // Asks again every 1500 ms while the job runs; false ends the polling once it has completed or
    // failed.
    refetchInterval: (latest) => !hasEnded(latest) && 1500,
  });
  const isDone = hasEnded(job);

  // Depends on isDone alone, so further renders of the finished job don't invalidate the queries
  // again.
  useEffect(() => {
    if (isDone) invalidateQueries('');
  }, [isDone]);

  // The result comes before the error notice, so an error can't hide a job that is known to have
  // ended.
  if (job && isDone) return <ImportResult job={job} onRetry={onRetry} />;
  return (
    <Screen>
      <LoadingSkeleton label="İçe aktarma işleniyor, lütfen bekleyin…" />
      {error && <Notice tone="error">İş durumu sorgulanamadı. Yeniden deneniyor…</Notice>}
    </Screen>
  );
}

type ImportResultProps = { job: ImportJob; onRetry: () => void };

function ImportResult({ job, onRetry }: ImportResultProps) {
  const router = useRouter();
  const { run } = useAction();
  // A completed import may still have an error report for the rows that failed. Both that case and
  // a failed import offer onRetry, under different labels: uploading the corrected report, or
  // trying again.
  const { id, status, errorMessage, errorCount, errorReportFileId } = job;

  const shareReport = async () => {
    // The address of the report is requested on the press, and a failure there reaches the
    // fallback message of run.
    await shareFile('ice-aktarma-raporu.csv', await accountImports.errorReportUrl(id).fetch());
  };
  return (
    <Screen
      footer={
        <>
          {errorReportFileId && (
            <Button
              label="Hata Raporunu İndir"
              variant="secondary"
              onPress={() => run('report', shareReport, { fallback: 'Rapor indirilemedi.' })}
            />
          )}
          {status === 'FAILED' && <Button label="Tekrar Dene" variant="secondary" onPress={onRetry} />}
          {status === 'COMPLETED' && errorReportFileId && (
            <Button label="Düzeltilen Raporu Yükle" variant="secondary" onPress={onRetry} />
          )}
          <Button label="Listeye Dön" onPress={() => router.dismissTo('/current-accounts')} />
        </>
      }
    >
      {status === 'COMPLETED' ? (
        <StatusBadge label="Tamamlandı" tone="success" />
      ) : (
        <StatusBadge label="Başarısız" tone="error" />
      )}
      {status === 'COMPLETED' && errorReportFileId && (
        <Notice tone="warning">
          Hata raporunda yalnızca aktarılamayan satırlar var: onları düzeltip o dosyayı yükleyin. Dosyanın
          tamamı, kodu ve vergi no’su olmayan carileri ikinci kez açar.
        </Notice>
      )}
      {status === 'FAILED' && errorMessage && <Notice tone="error">{errorMessage}</Notice>}
      <StatTiles>
        <StatTile label="Oluşturulan" value={job.successCount} />
        <StatTile label="Güncellenen" value={job.updatedCount} />
        <StatTile label="Atlanan" value={job.skippedCount} />
        <StatTile label="Hatalı" value={errorCount} tone={errorCount > 0 ? 'error' : undefined} />
      </StatTiles>
    </Screen>
  );
}
