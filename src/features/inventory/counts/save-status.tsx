import { useSyncExternalStore } from 'react';
import { within } from '@/lib';
import { joinTexts, Muted, showAlert, useUnsavedChangesGuard } from '@/ui';
import type { CountSession } from './count-session';

type Props = { session: CountSession };

const useUnsavedLines = ({ subscribe, countUnsaved }: CountSession) =>
  useSyncExternalStore(subscribe, countUnsaved);

/** Says at any time whether the service has what was counted. */
export function SaveStatus({ session }: Props) {
  const { scans } = session;
  const unsaved = useUnsavedLines(session);
  const waiting = useSyncExternalStore(scans.subscribe, scans.countWaiting);
  if (unsaved + waiting === 0) return <Muted>Tümü kaydedildi</Muted>;
  return (
    <Muted>
      {joinTexts(
        'Kaydedilmedi',
        unsaved > 0 && `${unsaved} satır`,
        waiting > 0 && `${waiting} okuma aranıyor`,
      )}
    </Muted>
  );
}

/** How long somebody who leaves waits for the last save. */
const LAST_SAVE_MS = 2000;

/** Saves before the user leaves, and asks only where that fails. */
export function LeaveGuard({ session }: Props) {
  const leaveSaved = async (leave: () => void) => {
    await within(LAST_SAVE_MS, session.save()).catch(() => {});
    if (session.countUnsaved() === 0) return leave();
    showAlert(
      'Kaydedilmemiş değişiklikler',
      'Saydıklarınız henüz gönderilmedi. Bu telefonda kalır; gönderilmesi için sayımı yeniden açın.',
      [
        { text: 'Düzenlemeye devam et', style: 'cancel' },
        { text: 'Çık', style: 'destructive', onPress: leave },
      ],
    );
  };
  useUnsavedChangesGuard(useUnsavedLines(session) > 0, leaveSaved);
  return null;
}
