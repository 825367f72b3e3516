/*
 * Lists e-documents with search, status chips and a type filter, and lets the user share the XML
 * of a document or move it to another status. The filters make up one paged query, so changing any
 * of them asks for a new list. Sharing runs straight from the card, while a status step first
 * opens StatusSheet. Pressing the card opens the trade document that the e-document was made from.
 * Status steps and the link to the settings depend on separate permissions.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePaginatedQuery, usePermissions } from '@/data';
import {
  EDOCUMENT_STATUS_LABELS,
  EDOCUMENT_TYPE_LABELS,
  type EDocumentListQuery,
  type EDocumentStatus,
  knownTo,
} from '@/domain';
import {
  EDOCUMENT_STATUS_ACTIONS,
  EDOCUMENT_STATUS_TONE,
  type EDocument,
  eDocumentApi,
  shareEDocumentXml,
} from '@/features/e-documents/e-document-api';
import { StatusSheet } from '@/features/e-documents/status-sheet';
import {
  type Actions,
  Button,
  date,
  EnumBadge,
  Explanation,
  FilterChips,
  FilterPicker,
  FilterSheet,
  FiltersButton,
  joinTexts,
  money,
  PagedList,
  RecordCard,
  useAction,
} from '@/ui';

export default function EDocumentsScreen() {
  const router = useRouter();
  const params = useLocalSearchParams<{ search?: string }>();
  const { can } = usePermissions();
  // Null means that no chip is chosen. It is turned into undefined for the query.
  const [status, setStatus] = useState<EDocumentStatus | null>(null);
  // Holds only what the filter sheet edits. The status has its own chips outside the sheet, which
  // is why `filtered` has to look at both.
  const [filters, setFilters] = useState<Pick<EDocumentListQuery, 'type'>>({});
  // The sheet is mounted only while this is true, so it starts again from the applied filters each
  // time it opens.
  const [isFiltering, setFiltering] = useState(false);
  // The link's search text is only the starting value. Later changes to the parameter don't reach
  // this state, so what the user types is not overwritten.
  const [search, setSearch] = useState(params.search?.trim() ?? '');
  // Document and wished status are kept in one value, so the sheet can't open with one of them
  // missing. Undefined means that the sheet is closed.
  const [change, setChange] = useState<{ eDocument: EDocument; status: EDocumentStatus }>();
  const { busy, run } = useAction();

  // An unset status and an empty search both become undefined, so neither '' nor null reaches the
  // query as a filter value.
  const query = { ...filters, status: status ?? undefined, search: search || undefined };
  const list = usePaginatedQuery(eDocumentApi.list(query));
  // The document's id is the key of the action. A card compares it with `busy`, so only the card
  // whose XML is being prepared shows as busy.
  const shareXml = (id: string) => run(id, () => shareEDocumentXml(id), { fallback: 'XML indirilemedi.' });

  return (
    <PagedList
      query={list}
      search={{
        label: 'Ara',
        placeholder: 'Belge no, alıcı, VKN',
        value: search,
        onSearch: setSearch,
        action: <FiltersButton filters={filters} onPress={() => setFiltering(true)} />,
      }}
      header={
        <>
          <Explanation>
            Belgeler, kesinleşmiş fatura/irsaliyenin detayındaki “e-Belge oluştur” ile GİB numarası ve ETTN
            alarak UBL-TR XML olarak üretilir. XML’i paylaşıp entegratörünüzün veya GİB portalına yükleyin,
            ardından durumunu buradan güncelleyin.
          </Explanation>
          <FilterChips label="Durum" labels={EDOCUMENT_STATUS_LABELS} value={status} onChange={setStatus} />
        </>
      }
      filtered={status !== null || filters.type !== undefined}
      empty={{
        title: 'e-Belge yok',
        description: 'Kesinleşmiş bir faturayı açıp “e-Belge oluştur” deyin.',
      }}
      sheet={
        <>
          {change && <StatusSheet {...change} onClose={() => setChange(undefined)} />}
          {isFiltering && (
            <FilterSheet
              filters={filters}
              onApply={setFilters}
              onClear={() => setFilters({})}
              onClose={() => setFiltering(false)}
            >
              {(field) => <FilterPicker label="Tür" labels={EDOCUMENT_TYPE_LABELS} {...field('type')} />}
            </FilterSheet>
          )}
        </>
      }
      footer={
        can(Permission.SETTINGS_UPDATE) && (
          <Button
            label="e-Belge ayarları"
            variant="secondary"
            onPress={() => router.push('/e-documents/settings')}
          />
        )
      }
      testID="e-documents"
    >
      {(eDocument) => (
        <EDocumentCard
          eDocument={eDocument}
          onPress={() => router.push(`/finance/trade/${eDocument.tradeDocument.id}`)}
          actions={[
            {
              label: 'XML paylaş',
              busy: busy === eDocument.id,
              // Sharing asks for no permission on this screen, unlike the status steps after it.
              onPress: () => shareXml(eDocument.id),
            },
            ...(can(Permission.SALES_MANAGE)
              ? knownTo(EDOCUMENT_STATUS_ACTIONS, eDocument.availableTransitions)
              : []
            ).map((next) => ({
              label: EDOCUMENT_STATUS_ACTIONS[next],
              destructive: next === 'CANCELLED',
              // The press changes nothing yet: it remembers the document and the next status, and
              // StatusSheet takes over from there. Which steps are offered is decided by the
              // document's own availableTransitions, passed through knownTo so that each has a
              // label in EDOCUMENT_STATUS_ACTIONS. Without SALES_MANAGE the list is empty and only
              // sharing remains.
              onPress: () => setChange({ eDocument, status: next }),
            })),
          ]}
        />
      )}
    </PagedList>
  );
}

type EDocumentCardProps = { eDocument: EDocument; onPress: () => void; actions: Actions };

/**
 * Without a tax id of the receiver, the second line holds just the number of the source document.
 * The type and status are codes, so they are shown through their label tables.
 */
function EDocumentCard({ eDocument, onPress, actions }: EDocumentCardProps) {
  const { type, status, statusMessage, documentNumber, issueDate, tradeDocument } = eDocument;
  const { receiverName, receiverTaxId, payableAmount, currency } = eDocument;
  return (
    <RecordCard
      title={receiverName}
      amount={money(payableAmount, currency)}
      badge={<EnumBadge value={status} labels={EDOCUMENT_STATUS_LABELS} tones={EDOCUMENT_STATUS_TONE} />}
      lines={[
        joinTexts(documentNumber, EDOCUMENT_TYPE_LABELS[type], date(issueDate)),
        joinTexts(receiverTaxId && `VKN/TCKN ${receiverTaxId}`, `Kaynak ${tradeDocument.documentNumber}`),
        statusMessage,
      ]}
      name={documentNumber}
      onPress={onPress}
      actions={actions}
    />
  );
}
