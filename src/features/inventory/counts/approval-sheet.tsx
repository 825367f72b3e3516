/*
 * Asks for a last confirmation before a stock count is approved. It sums up the differences, the
 * scans that didn't get into the count and the lines whose stock has moved since, then hands over
 * to the session and leaves the page when that has succeeded.
 */
import { useState } from 'react';
import { sum } from '@/lib';
import { ConfirmAction, goBack, joinSentences } from '@/ui';
import type { CountList } from './count-list';
import type { CountSession } from './count-session';

type ApprovalSheetProps = { session: CountSession; list: CountList; onClose: () => void };

/** Books what was counted beside the books, after a last save. */
export function ApprovalSheet({ session, list, onClose }: ApprovalSheetProps) {
  // Called once, when the sheet opens. The approval thus names the state that was asked about,
  // even if counting goes on meanwhile.
  const [asked] = useState(session.getCounted);
  const { surplus, deficit, equal, uncounted } = session.countClasses();
  const moved = session.countMoved();
  // Adds the scans that were missed to those still waiting: missed ones of 2 and 1 with 3 waiting
  // make 6.
  const missed = sum([...session.scans.getMissed().values()]) + session.scans.countWaiting();
  const description = joinSentences(
    `Fazla ${surplus}, eksik ${deficit}, eşit ${equal}, sayılmamış ${uncounted}. Onay fark hareketlerini oluşturur.`,
    missed > 0 && `${missed} okuma sayıma girmedi.`,
    moved > 0 && `${moved} satırın stoğu sayıldıktan sonra değişti; o hareketler geçerli kalır.`,
  );
  return (
    <ConfirmAction
      visible
      title="Sayımı onayla"
      description={description}
      confirmLabel="Onayla"
      action={() => session.approve(asked)}
      success={`${list.countNumber} onaylandı.`}
      fallback="Sayım onaylanamadı."
      onClose={onClose}
      movesOn
      onDone={goBack}
    />
  );
}
