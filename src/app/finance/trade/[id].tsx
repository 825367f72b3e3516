/*
 * Shows one trade document with its summary, lines, linked documents and the steps that can
 * follow. RecordRoute reads the document and hands it to TradeDetail, which holds the screen's
 * state: the step being taken, the values held for it and the print layout choice.
 * useDocumentActions gets the document and setStep, so a step it puts into that state opens
 * DocumentStepSheet, and closing the sheet clears it. PDF sharing runs beside this and uses the
 * chosen layout.
 */
import { useRouter } from 'expo-router';
import Share from 'lucide-react-native/icons/share-2';
import { useState } from 'react';
import { OwningRecordRow } from '@/business/owning-record-row';
import { finance, type TradeDocument } from '@/data';
import { shareFile } from '@/devices/share';
import { TRADE_CONVERSIONS, TRADE_DOCUMENT_KIND_META } from '@/domain';
import { EDocumentPanel } from '@/features/e-documents/e-document-panel';
import { DocumentLineCard } from '@/features/trade/document-line-card';
import { DocumentStatusBadge } from '@/features/trade/document-status-badge';
import { type DocumentStep, DocumentStepSheet } from '@/features/trade/document-step-sheet';
import { DocumentSummary } from '@/features/trade/document-summary';
import type { PostValues } from '@/features/trade/post-sheet';
import { useDocumentActions, useMayTransact } from '@/features/trade/use-document-actions';
import { usePrintLayout } from '@/features/trade/use-print-layout';
import {
  LinkRow,
  money,
  Notice,
  OptionSheet,
  RecordRoute,
  RecordScreen,
  SectionTitle,
  useAction,
} from '@/ui';

export default function TradeDetailScreen() {
  return (
    <RecordRoute read={finance.trade.detail}>{(document) => <TradeDetail document={document} />}</RecordRoute>
  );
}

/**
 * A missing awaitedPayment shows no notice, since Number(null) is 0 and Number(undefined) is NaN,
 * and neither is above zero. A kind without an entry in TRADE_CONVERSIONS gives its line cards
 * partial as false.
 */
function TradeDetail({ document }: { document: TradeDocument }) {
  const {
    id,
    kind,
    status,
    documentNumber,
    currency,
    lines,
    sourceDocument,
    derivedDocuments,
    awaitedPayment,
  } = document;
  // Where accountDirection is null the step sheet allows no payment, whatever the user's
  // permissions.
  const { label, accountDirection } = TRADE_DOCUMENT_KIND_META[kind];
  const { busy, run } = useAction();
  const [step, setStep] = useState<DocumentStep>();
  // Kept here and not in the sheet, because the sheet is unmounted whenever step is undefined.
  // Values passed to onHeld thus outlive a closing and are handed back at the next opening.
  const [held, setHeld] = useState<PostValues>();
  const { next, actions } = useDocumentActions(document, setStep);
  const mayTransact = useMayTransact();

  const { options, layout, choose } = usePrintLayout(kind);
  const [choosingLayout, setChoosingLayout] = useState(false);
  const sharePdf = async () => {
    // The PDF is awaited as an argument, so the share starts after it has come, and a failed
    // request shares nothing. A falsy layout value is sent as undefined, which names no layout.
    await shareFile(`${documentNumber}.pdf`, await finance.trade.pdf(id, layout.value || undefined));
  };
  return (
    <RecordScreen
      refreshAlso="finance:e-documents:"
      title={`${label} ${documentNumber}`}
      subtitle={document.currentAccountName}
      badge={<DocumentStatusBadge status={status} />}
      amount={money(document.grandTotal, currency)}
      next={next}
      actions={[
        {
          label: 'PDF paylaş',
          icon: Share,
          busy: busy === 'pdf',
          // The key 'pdf' must match the one compared with busy above, or this action would not
          // show that it is running.
          onPress: () => run('pdf', sharePdf, { fallback: 'PDF oluşturulamadı.' }),
        },
        ...actions,
        options.length > 1 && {
          label: `Yazdırma şablonu: ${layout.label}`,
          // With one layout or none there is nothing to choose, and the entry becomes false
          // instead of an action.
          onPress: () => setChoosingLayout(true),
        },
      ]}
      testID="trade-document"
    >
      {document.awaitsApproval && <Notice>Bu belge onay bekliyor. Onaylanınca devam edebilirsiniz.</Notice>}
      {Number(awaitedPayment) > 0 && (
        <Notice>{`${money(awaitedPayment, currency)} ödeme onay bekliyor; onaylanınca yapılır.`}</Notice>
      )}
      <DocumentSummary document={document} />
      {document.belongsTo && <OwningRecordRow record={document.belongsTo} />}
      <EDocumentPanel document={document} />

      <SectionTitle>{`Satırlar (${lines.length})`}</SectionTitle>
      {lines.map((line) => (
        <DocumentLineCard
          key={line.id}
          line={line}
          currency={currency}
          partial={TRADE_CONVERSIONS[kind]?.partial ?? false}
        />
      ))}
      {sourceDocument && <DocumentLink {...sourceDocument} label="Kaynak" />}
      {derivedDocuments.map((derived) => (
        <DocumentLink key={derived.id} {...derived} label={TRADE_DOCUMENT_KIND_META[derived.kind].label} />
      ))}

      {step && (
        <DocumentStepSheet
          document={document}
          next={step}
          allowPayment={mayTransact && accountDirection !== null}
          held={held}
          onHeld={setHeld}
          onClose={() => setStep(undefined)}
        />
      )}
      <OptionSheet
        visible={choosingLayout}
        title="Yazdırma şablonu"
        options={options}
        selected={layout.value}
        onClose={() => setChoosingLayout(false)}
        onSelect={(value) => {
          choose(value);
          setChoosingLayout(false);
        }}
      />
    </RecordScreen>
  );
}

type DocumentLinkProps = { label: string; id: string; documentNumber: string };

/**
 * Uses push, not replace, so going back returns to the document the link was pressed on.
 */
function DocumentLink({ label, id, documentNumber }: DocumentLinkProps) {
  const router = useRouter();
  return (
    <LinkRow title={`${label}: ${documentNumber}`} onPress={() => router.push(`/finance/trade/${id}`)} />
  );
}
