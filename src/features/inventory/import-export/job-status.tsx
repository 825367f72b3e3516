import type { InventoryImportJobStatus } from '@/domain';
import { EnumBadge } from '@/ui';

const LABELS: Record<InventoryImportJobStatus, string> = {
  PENDING: 'Bekliyor',
  VALIDATING: 'Denetleniyor',
  PREVIEW_READY: 'Önizleme hazır',
  PROCESSING: 'İşleniyor',
  COMPLETED: 'Tamamlandı',
  FAILED: 'Başarısız',
};

const TONES = {
  PENDING: 'info',
  VALIDATING: 'info',
  PREVIEW_READY: 'info',
  PROCESSING: 'info',
  COMPLETED: 'success',
  FAILED: 'error',
} as const;

type Job = { status: InventoryImportJobStatus };

/** How far an import or an export has come. */
export const JobStatusBadge = ({ status }: Job) => <EnumBadge value={status} labels={LABELS} tones={TONES} />;

/** Whether the service works on a job. One with a preview waits for the user. */
export const isRunning = ({ status }: Job) => ['PENDING', 'VALIDATING', 'PROCESSING'].includes(status);

/** How often a list of jobs is read again. */
export const whileRunning = (jobs: readonly Job[] | undefined) => (jobs?.some(isRunning) ?? false) && 3000;

/** The lists show the last jobs only. */
export const SHOWN_JOBS = 8;
