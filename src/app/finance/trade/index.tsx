/*
 * Lists the trade documents of one side, sales or purchase, by kind, status and search text. The
 * route parameters are narrowed to known values and seed the state of TradeDocuments; from then on
 * tabs, filter pill and search box change that state, and the paginated query follows it. Rows
 * lead to the document, and the footer button starts a new one of the kind shown.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { TRADE_PERMISSIONS } from '@/business/trade-permissions';
import { finance, usePaginatedQuery, usePermissions } from '@/data';
import {
  TRADE_DOCUMENT_KIND_META,
  TRADE_DOCUMENT_STATUS_LABELS,
  TRADE_DOCUMENT_STATUSES,
  type TradeDocumentKind,
  type TradeDocumentStatus,
  type TradeSide,
} from '@/domain';
import { DocumentStatusBadge } from '@/features/trade/document-status-badge';
import { turkishLowerCase } from '@/lib';
import { Button, ChipRow, date, FilterPill, joinTexts, money, PagedList, RecordCard, ScrollTabs } from '@/ui';

/** What is looked up most comes first. */
const KINDS = {
  SALES: ['SALES_INVOICE', 'SALES_DELIVERY', 'SALES_ORDER', 'SALES_QUOTE', 'SALES_RETURN'],
  PURCHASE: ['PURCHASE_INVOICE', 'PURCHASE_DELIVERY', 'PURCHASE_ORDER', 'PURCHASE_QUOTE', 'PURCHASE_RETURN'],
} as const satisfies Record<TradeSide, readonly TradeDocumentKind[]>;

export default function TradeListScreen() {
  const { side, kind, status } = useLocalSearchParams<{ side?: string; kind?: string; status?: string }>();
  // Anything but 'PURCHASE', a missing parameter included, shows sales. The value is also the key
  // below: the list reads its first kind and status on mount, so a change of side has to mount it
  // anew or a sales kind would stay selected under purchase tabs.
  const shown = side === 'PURCHASE' ? 'PURCHASE' : 'SALES';
  return (
    <TradeDocuments
      key={shown}
      side={shown}
      firstKind={KINDS[shown].find((key) => key === kind)}
      firstStatus={TRADE_DOCUMENT_STATUSES.find((key) => key === status)}
    />
  );
}

type TradeDocumentsProps = {
  side: TradeSide;
  /**
   * Undefined when the route names no kind of this side. With side SALES and kind PURCHASE_ORDER
   * the lookup finds nothing, and the list starts with SALES_INVOICE, the first entry.
   */
  firstKind?: TradeDocumentKind;
  /** What the user has come to see; a press shows the others, too. */
  firstStatus?: TradeDocumentStatus;
};

function TradeDocuments({ side, firstKind, firstStatus }: TradeDocumentsProps) {
  const router = useRouter();
  const { can } = usePermissions();
  const [kind, setKind] = useState<TradeDocumentKind>(firstKind ?? KINDS[side][0]);
  const [status, setStatus] = useState(firstStatus);
  const [search, setSearch] = useState('');
  // An empty search box is sent as undefined, so the query carries no search condition instead of
  // an empty one.
  const documents = usePaginatedQuery(finance.trade.list({ kind, status, search: search || undefined }));

  return (
    <PagedList
      query={documents}
      search={{
        label: 'Belge ara',
        placeholder: 'Belge no veya cari adı',
        value: search,
        onSearch: setSearch,
      }}
      head={
        <ScrollTabs
          tabs={KINDS[side].map((key) => ({ key, label: TRADE_DOCUMENT_KIND_META[key].plural }))}
          active={kind}
          onChange={(next) => {
            setKind(next);
            // Both updates land in one render, so the new kind is not queried with the old status,
            // which might leave its list empty for no visible reason.
            setStatus(undefined);
          }}
        />
      }
      header={
        status && (
          <ChipRow role="group" label="Etkin filtreler">
            <FilterPill label={TRADE_DOCUMENT_STATUS_LABELS[status]} onRemove={() => setStatus(undefined)} />
          </ChipRow>
        )
      }
      filtered={status !== undefined}
      empty={{ title: 'Belge yok', description: 'Bu türde kayıtlı belge bulunmuyor.' }}
      footer={
        can(TRADE_PERMISSIONS[side].manage) && (
          <Button
            label={`Yeni ${turkishLowerCase(TRADE_DOCUMENT_KIND_META[kind].label)}`}
            onPress={() => router.push(`/finance/trade/new?kind=${kind}`)}
          />
        )
      }
      testID="trade-documents"
    >
      {({ id, documentNumber, grandTotal, currency, currentAccountName, documentDate, status }) => (
        <RecordCard
          title={documentNumber}
          amount={money(grandTotal, currency)}
          badge={<DocumentStatusBadge status={status} />}
          lines={[joinTexts(currentAccountName, date(documentDate))]}
          onPress={() => router.push(`/finance/trade/${id}`)}
        />
      )}
    </PagedList>
  );
}
