/*
 * Asks for confirmation and a note, then sends the new status of an e-document. The status alone
 * decides the title, the label of the note and whether the note is required.
 */
import type { EDocumentStatus } from '@/domain';
import { ConfirmAction } from '@/ui';
import { EDOCUMENT_STATUS_ACTIONS, type EDocument, eDocumentApi } from './e-document-api';

/** What is noted with a change of status. */
const NOTE_LABELS: Partial<Record<EDocumentStatus, string>> = {
  CANCELLED: 'İptal nedeni',
  REJECTED: 'Açıklama (entegratör mesajı)',
  ERROR: 'Açıklama (entegratör mesajı)',
};

type StatusSheetProps = { eDocument: EDocument; status: EDocumentStatus; onClose: () => void };

/** Records what became of an e-document outside the app. */
export function StatusSheet({ eDocument: { id, documentNumber }, status, onClose }: StatusSheetProps) {
  // Turns on three things at once: the warning text, the destructive look and a minimum of one
  // character for the note. Otherwise the note may be empty, and is then sent as undefined and not
  // as ''.
  const isCancellation = status === 'CANCELLED';
  return (
    <ConfirmAction
      visible
      title={`${documentNumber} · ${EDOCUMENT_STATUS_ACTIONS[status]}`}
      description={
        isCancellation &&
        'Gönderilmiş e-Faturayı alıcı reddetmediyse iptal için GİB portalından veya entegratörden de iptal/itiraz işlemi yapılmalıdır.'
      }
      reasonLabel={NOTE_LABELS[status] ?? 'Not (isteğe bağlı)'}
      reasonMinLength={isCancellation ? 1 : 0}
      confirmLabel="Kaydet"
      destructive={isCancellation}
      action={(note) => eDocumentApi.setStatus(id, status, note || undefined)}
      fallback="Durum güncellenemedi."
      onClose={onClose}
    />
  );
}
