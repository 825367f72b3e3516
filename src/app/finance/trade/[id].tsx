import { useLocalSearchParams, useRouter } from 'expo-router';
import { finance, useQuery } from '@/data';
import { TRADE_CONVERSIONS, TRADE_DOCUMENT_KIND_META } from '@/domain';
import { E_DOCUMENT_KEYS } from '@/features/e-documents/e-document-api';
import { EDocumentPanel } from '@/features/e-documents/e-document-panel';
import { DocumentActions } from '@/features/trade/document-actions';
import { DocumentLineCard } from '@/features/trade/document-line-card';
import { DocumentSummary } from '@/features/trade/document-summary';
import { SharePdf } from '@/features/trade/share-pdf';
import { templates } from '@/features/trade/templates-api';
import { Button, QueryScreen, SectionTitle } from '@/ui';

export default function TradeDetailScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const query = useQuery(finance.trade.detail(id));
  const printTemplates = useQuery(templates.forPrint());

  return (
    <QueryScreen query={query} refreshAlso={E_DOCUMENT_KEYS} testID="trade-document">
      {(document) => (
        <>
          <DocumentSummary document={document} />
          <SharePdf document={document} templates={printTemplates.data} />
          <DocumentActions document={document} />
          <EDocumentPanel document={document} />

          <SectionTitle>{`Satırlar (${document.lines.length})`}</SectionTitle>
          {document.lines.map((line) => (
            <DocumentLineCard
              key={line.id}
              line={line}
              currency={document.currency}
              partial={TRADE_CONVERSIONS[document.kind]?.partial ?? false}
            />
          ))}
          {document.sourceDocument && <DocumentLink {...document.sourceDocument} label="Kaynak" />}
          {document.derivedDocuments.map((derived) => (
            <DocumentLink
              key={derived.id}
              {...derived}
              label={TRADE_DOCUMENT_KIND_META[derived.kind].label}
            />
          ))}
        </>
      )}
    </QueryScreen>
  );
}

type DocumentLinkProps = { label: string; id: string; documentNumber: string };

function DocumentLink({ label, id, documentNumber }: DocumentLinkProps) {
  const router = useRouter();
  return (
    <Button
      label={`${label}: ${documentNumber}`}
      variant="secondary"
      onPress={() => router.push(`/finance/trade/${id}`)}
    />
  );
}
