/*
 * Shows the e-documents of one trade document and offers to create one when that is allowed. The
 * document's kind decides which types are possible, and the query's answer decides whether there
 * is room for another. The create sheet reports back through refresh, which reads the list again.
 * The cards below share the XML and keep their own busy state.
 */
import { useState } from 'react';
import { Permission, pageOf, type TradeDocument, usePermissions, useQuery } from '@/data';
import {
  EDOCUMENT_SOURCE_KINDS,
  EDOCUMENT_STATUS_LABELS,
  EDOCUMENT_TYPE_LABELS,
  EDOCUMENT_TYPES,
} from '@/domain';
import {
  Button,
  date,
  EnumBadge,
  joinTexts,
  Muted,
  Panel,
  QueryView,
  RecordCard,
  SectionTitle,
  useAction,
} from '@/ui';
import { CreateSheet } from './create-sheet';
import { EDOCUMENT_STATUS_TONE, type EDocument, eDocumentApi, shareEDocumentXml } from './e-document-api';

type EDocumentPanelProps = { document: TradeDocument };

/** The e-documents that were made from a trade document. */
export function EDocumentPanel({ document }: EDocumentPanelProps) {
  const { id, kind, status } = document;
  const { can } = usePermissions();
  // A kind that is no source for an e-document leaves this empty, and the panel then neither shows
  // nor asks for anything.
  const types = EDOCUMENT_TYPES.filter((type) => EDOCUMENT_SOURCE_KINDS[type].includes(kind));
  const isShown = types.length > 0 && can(Permission.SALES_VIEW);
  // The hook has to run on every render, so the request is held back by enabled and not by an
  // early return.
  const query = useQuery(pageOf(eDocumentApi.list({ tradeDocumentId: id })), {
    enabled: isShown,
  });
  const [creating, setCreating] = useState(false);
  // This must stay below the hooks: returning earlier would change their number between renders
  // when the permission changes.
  if (!isShown) return null;

  const { data, error, refresh } = query;
  // Without a fresh answer there may be one already, and a document has no more than one that is valid.
  const items = error === null ? data?.items : undefined;
  // An empty list counts as free, because every is true for no items. One CANCELLED beside one
  // SENT gives false. While items is undefined so is this, and the create button stays hidden.
  const isFree = items?.every((eDocument) => eDocument.status === 'CANCELLED');
  // A draft has none, but is posted in a moment: then the answer is there.
  const isDraft = status === 'DRAFT';

  return (
    <>
      <SectionTitle>e-Belge</SectionTitle>
      {!isDraft && (
        <QueryView query={query}>
          {(list) =>
            list.items.map((eDocument) => <EDocumentCard key={eDocument.id} eDocument={eDocument} />)
          }
        </QueryView>
      )}
      {(isDraft || items?.length === 0) && (
        <Panel>
          <Muted>
            {isDraft
              ? 'e-Belge, belge kesinleştirildikten sonra oluşturulur.'
              : 'Bu belge için henüz e-belge oluşturulmadı.'}
          </Muted>
        </Panel>
      )}
      {status === 'POSTED' && isFree && can(Permission.SALES_MANAGE) && (
        <Button label="e-Belge oluştur" variant="secondary" onPress={() => setCreating(true)} />
      )}
      {creating && (
        <CreateSheet
          document={document}
          types={types}
          onCreated={refresh}
          onClose={() => setCreating(false)}
        />
      )}
    </>
  );
}

type EDocumentCardProps = { eDocument: EDocument };

function EDocumentCard({ eDocument }: EDocumentCardProps) {
  const { busy, run } = useAction();
  const { id, type, status, documentNumber, issueDate } = eDocument;
  return (
    <RecordCard
      title={documentNumber}
      badge={<EnumBadge value={status} labels={EDOCUMENT_STATUS_LABELS} tones={EDOCUMENT_STATUS_TONE} />}
      lines={[joinTexts(EDOCUMENT_TYPE_LABELS[type], date(issueDate))]}
      actions={[
        {
          label: 'XML paylaş',
          busy: busy === id,
          // The id serves as the key of the running action: run gets it, and busy is compared with
          // it to show progress on this button.
          onPress: () => run(id, () => shareEDocumentXml(id), { fallback: 'XML indirilemedi.' }),
        },
      ]}
    />
  );
}
