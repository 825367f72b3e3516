import { useSyncExternalStore } from 'react';
import { isOtherUnit, type ProductPick, useBarcodeLookup } from '@/business/use-barcode-lookup';
import { describeError } from '@/data';
import type { ScanMessage } from '@/devices/barcode-scanner-sheet';
import { playFeedback } from '@/devices/scan-feedback';
import { Button, joinTexts, Notice, qty } from '@/ui';
import { UncountedNotice } from '../uncounted-notice';
import { CountLineCard } from './count-line-card';
import type { CountScans, ScanOutcome } from './count-scans';
import type { CountSession } from './count-session';

type Props = { session: CountSession };

/** Counts code after code: what the phone knows at once, the rest once the service has said what it is. */
export function CountScanner({ session }: Props) {
  const { scans, productOf } = session;
  const textOf = ({ variantId, quantity }: Pick<ScanOutcome, 'variantId' | 'quantity'>) =>
    `${joinTexts(productOf(variantId)?.code, productOf(variantId)?.name)}: ${quantity ? qty(quantity) : 'sayılmadı'}`;

  const tell = (outcome: ScanOutcome, pick?: ProductPick): ScanMessage => {
    const { kind, variantId } = outcome;
    const code = productOf(variantId)?.code ?? '';
    const isBox = pick !== undefined && isOtherUnit(pick);
    // Whoever counts by ear has to look up when a box has counted as one piece.
    playFeedback(isBox ? 'error' : kind === 'first' || kind === 'new-line' ? 'success' : 'warn');
    if (kind === 'known-serial') return { tone: 'warning', text: `${code}: bu seri zaten sayıldı.` };
    scans.note(
      kind === 'new-line' ? `Yeni satır ${code}` : `${code} ${pick?.lotCode ?? ''}`.trim(),
      variantId,
    );
    if (!isBox) return { tone: 'success', text: textOf(outcome) };
    return {
      tone: 'warning',
      text: `${textOf(outcome)}. Barkod başka bir birimin; miktarı kontrol edin.`,
    };
  };

  const lookup = useBarcodeLookup(
    {
      takeKnown(code) {
        const outcome = scans.scanCode(code);
        return outcome && tell(outcome);
      },
      async take(pick) {
        try {
          return tell(await scans.scanProduct(pick), pick);
        } catch (error) {
          playFeedback('error');
          scans.miss(pick.product.code);
          return { tone: 'error', text: describeError(error, 'Sayımda olmayan ürün eklenemedi.') };
        }
      },
      footer: (say) => (
        <UndoButton
          scans={scans}
          onUndone={(undone) => say({ tone: 'info', text: `Geri alındı. ${textOf(undone)}` })}
        />
      ),
    },
    (code, reason) => {
      playFeedback(reason === 'not-found' || reason === 'error' ? 'error' : 'warn');
      scans.miss(code);
    },
  );
  return (
    <>
      <Button label="Barkodla bul" onPress={lookup.open} />
      {lookup.sheet}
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
      {isOpen && <UndoButton scans={scans} />}
      {isOpen && line && <CountLineCard session={session} line={line} />}
    </>
  );
}

type Undone = NonNullable<ReturnType<CountScans['undo']>>;
type UndoButtonProps = { scans: CountScans; onUndone?: (undone: Undone) => void };

function UndoButton({ scans, onUndone }: UndoButtonProps) {
  const canUndo = useSyncExternalStore(scans.subscribe, scans.canUndo);
  const undo = () => {
    const undone = scans.undo();
    if (undone) onUndone?.(undone);
  };
  return <Button label="Son işlemi geri al" variant="secondary" disabled={!canUndo} onPress={undo} />;
}
