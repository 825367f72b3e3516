import { useRouter } from 'expo-router';
import { takeOrHold } from '@/business/hold';
import { INVOICE_UNDONE, UndoAction } from '@/business/undo-action';
import { finance, type TradeDocument } from '@/data';
import { TRADE_DOCUMENT_STATUS_LABELS, type TradeDocumentKind, type TradeDocumentStatus } from '@/domain';
import { ConfirmAction, goBack } from '@/ui';
import { PostSheet, type PostValues } from './post-sheet';
import { TransferSheet } from './transfer-sheet';

/** What changes a document, or makes another one of it. */
export type DocumentStep =
  | { step: 'post' | 'remove' | 'cancel' }
  | { step: 'setStatus'; status: TradeDocumentStatus }
  | { step: 'transfer'; targetKind: TradeDocumentKind };

type DocumentStepSheetProps = {
  document: TradeDocument;
  next: DocumentStep;
  /** Whether money may be collected or paid together with the posting. */
  allowPayment: boolean;
  /** What was entered for a posting that has to be approved. */
  held?: PostValues;
  onHeld: (entered: PostValues) => void;
  onClose: () => void;
};

/** Asks before the next step of a document, and takes it. */
export function DocumentStepSheet({
  document,
  next,
  allowPayment,
  held,
  onHeld,
  onClose,
}: DocumentStepSheetProps) {
  const router = useRouter();
  const { id } = document;
  const sheet = { visible: true, onClose };
  switch (next.step) {
    case 'post':
      // A colleague may have posted it meanwhile.
      if (document.status !== 'DRAFT') return null;
      return (
        <PostSheet
          document={document}
          allowPayment={allowPayment}
          entered={held}
          onHeld={onHeld}
          onClose={onClose}
        />
      );
    case 'transfer':
      return (
        <TransferSheet
          document={document}
          targetKind={next.targetKind}
          onClose={onClose}
          onSaved={(created) => router.replace(`/finance/trade/${created.id}`)}
        />
      );
    case 'setStatus':
      return (
        <ConfirmAction
          {...sheet}
          title="Durum değiştirilsin mi?"
          description={`Yeni durum: ${TRADE_DOCUMENT_STATUS_LABELS[next.status]}`}
          confirmLabel="Onayla"
          action={() => takeOrHold(finance.trade.status(id, next.status))}
          success={(answer) => answer.held}
        />
      );
    case 'remove':
      return (
        <ConfirmAction
          {...sheet}
          title="Taslak silinsin mi?"
          confirmLabel="Sil"
          destructive
          action={() => finance.trade.remove(id)}
          movesOn
          onDone={goBack}
        />
      );
    case 'cancel':
      // A colleague was first, or the answer to it was lost.
      if (document.status === 'CANCELLED') return null;
      return (
        <UndoAction
          title="Belge iptal edilsin mi?"
          undoing={document.undoing ?? INVOICE_UNDONE}
          reasonLabel="İptal nedeni"
          reasonMinLength={3}
          confirmLabel="İptal et"
          action={(reason) => finance.trade.cancel(id, reason)}
          onClose={onClose}
        />
      );
  }
}
