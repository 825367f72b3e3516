import { useSyncExternalStore } from 'react';
import { useBarcodeLookup } from '@/business/use-barcode-lookup';
import { describeError } from '@/data';
import type { ScanMessage } from '@/devices/barcode-scanner-sheet';
import { playFeedback } from '@/devices/scan-feedback';
import { Button, joinTexts, Notice, qty } from '@/ui';
import type { CountSession, ScanOutcome } from './count-session';

type Props = { session: CountSession };

/** Counts code after code: what the phone knows at once, the rest once the service has said what it is. */
export function CountScanner({ session }: Props) {
  const titleOf = (variantId: string) => {
    const product = session.productOf(variantId);
    return joinTexts(product?.code, product?.name);
  };
  const tell = (variantId: string, { kind, quantity }: ScanOutcome, lotCode?: string | null): ScanMessage => {
    const code = session.productOf(variantId)?.code ?? '';
    playFeedback(kind === 'first' || kind === 'new-line' ? 'success' : 'warn');
    if (kind === 'known-serial') return { tone: 'warning', text: `${code}: bu seri zaten sayıldı.` };
    session.noteScan(kind === 'new-line' ? `Yeni satır ${code}` : `${code} ${lotCode ?? ''}`.trim());
    return { tone: 'success', text: `${titleOf(variantId)}: ${qty(quantity)}` };
  };

  const lookup = useBarcodeLookup(
    {
      takeKnown(code) {
        const known = session.knows(code);
        const outcome = known && session.scan(known);
        return outcome && tell(known.variantId, outcome);
      },
      async take(pick) {
        try {
          const told = tell(pick.variantId, await session.scanProduct(pick), pick.lotCode);
          if (!pick.unitId || pick.unitId === pick.product.baseUnitId) return told;
          return { tone: 'warning', text: `${told.text}. Barkod başka bir birimin; miktarı kontrol edin.` };
        } catch (error) {
          playFeedback('error');
          return { tone: 'error', text: describeError(error, 'Sayımda olmayan ürün eklenemedi.') };
        }
      },
      footer: (say) => (
        <UndoButton
          session={session}
          onUndone={(variantId, quantity) =>
            say({ tone: 'info', text: `Geri alındı. ${titleOf(variantId)}: ${qty(quantity) || 'sayılmadı'}` })
          }
        />
      ),
    },
    (_, reason) => playFeedback(reason === 'not-found' || reason === 'error' ? 'error' : 'warn'),
  );
  return (
    <>
      <Button label="Barkodla bul" onPress={lookup.open} />
      {lookup.sheet}
    </>
  );
}

/** The last codes, with the way back from the last one. */
export function RecentScans({ session }: Props) {
  const recent = useSyncExternalStore(session.subscribe, session.getRecentScans);
  if (recent.length === 0) return null;
  return (
    <>
      <Notice>{`Son tarananlar: ${recent.join(' · ')}`}</Notice>
      {session.isOpen() && <UndoButton session={session} />}
    </>
  );
}

type UndoButtonProps = Props & { onUndone?: (variantId: string, quantity: string) => void };

function UndoButton({ session, onUndone }: UndoButtonProps) {
  const canUndo = useSyncExternalStore(session.subscribe, session.canUndo);
  const undo = () => {
    const undone = session.undo();
    if (undone) onUndone?.(undone.variantId, undone.quantity);
  };
  return <Button label="Son işlemi geri al" variant="secondary" disabled={!canUndo} onPress={undo} />;
}
