import { useState, useSyncExternalStore } from 'react';
import { UncountedNotice } from '@/business/uncounted-notice';
import { Matches } from '@/business/use-barcode-lookup';
import { BarcodeScannerSheet } from '@/devices/barcode-scanner-sheet';
import { Button, Notice } from '@/ui';
import { CountLineCard } from './count-line-card';
import type { CountSession } from './count-session';

type Props = { session: CountSession };

/** Counts code after code. It holds up no scan while another one is looked up. */
export function CountScanner({ session: { scans } }: Props) {
  const [isOpen, setOpen] = useState(false);
  const message = useSyncExternalStore(scans.subscribe, scans.getMessage);
  const question = useSyncExternalStore(scans.subscribe, scans.getQuestion);
  return (
    <>
      <Button label="Barkodla bul" onPress={() => setOpen(true)} />
      <BarcodeScannerSheet
        visible={isOpen}
        onClose={() => setOpen(false)}
        onCode={scans.scan}
        many
        message={message}
        question={
          question && {
            title: `Eşleşen ürünler · ${question.code}`,
            choices: <Matches matches={question.matches} answer={scans.answer} />,
            onClose: () => scans.answer(null),
          }
        }
        footer={<UndoButton session={{ scans }} />}
      />
    </>
  );
}

/** The codes that were scanned in vain, so that none of the goods behind them is forgotten. */
export function MissedScans({ session: { scans } }: Props) {
  const missed = useSyncExternalStore(scans.subscribe, scans.getMissed);
  if (missed.size === 0) return null;
  const codes = [...missed].map(([code, count]) => `${code} (${count} kez)`);
  return (
    <UncountedNotice text={`Sayıma girmeyen okumalar:\n${codes.join('\n')}`} onSeen={scans.forgetMissed} />
  );
}

/** The last codes, with the line of the last one: whoever has found it so can type how many there are. */
export function RecentScans({ session }: Props) {
  const { scans } = session;
  const isOpen = useSyncExternalStore(session.subscribe, session.isOpen);
  const recent = useSyncExternalStore(scans.subscribe, scans.getRecent);
  const latest = useSyncExternalStore(scans.subscribe, scans.getLatest);
  const line = useSyncExternalStore(session.subscribe, () => latest && session.lineOf(latest));
  if (recent.length === 0) return null;
  return (
    <>
      <Notice>{`Son tarananlar: ${recent.join(' · ')}`}</Notice>
      {isOpen && <UndoButton session={session} />}
      {isOpen && line && <CountLineCard session={session} line={line} />}
    </>
  );
}

function UndoButton({ session: { scans } }: { session: Pick<CountSession, 'scans'> }) {
  const canUndo = useSyncExternalStore(scans.subscribe, scans.canUndo);
  return <Button label="Son işlemi geri al" variant="secondary" disabled={!canUndo} onPress={scans.undo} />;
}
