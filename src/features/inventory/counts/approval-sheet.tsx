import { ConfirmAction, goBack } from '@/ui';
import type { CountList } from './count-list';
import type { CountSession } from './count-session';

type ApprovalSheetProps = { session: CountSession; list: CountList; onClose: () => void };

/** Books what was counted beside the books, after a last save. */
export function ApprovalSheet({ session, list, onClose }: ApprovalSheetProps) {
  const { surplus, deficit, equal, uncounted } = session.countClasses();
  return (
    <ConfirmAction
      visible
      title="Sayımı onayla"
      description={`Fazla ${surplus}, eksik ${deficit}, eşit ${equal}, sayılmamış ${uncounted}. Onay fark hareketlerini oluşturur.`}
      confirmLabel="Onayla"
      action={session.approve}
      success={`${list.countNumber} onaylandı.`}
      fallback="Sayım onaylanamadı."
      invalidate={['inv:']}
      onClose={onClose}
      onDone={goBack}
    />
  );
}
