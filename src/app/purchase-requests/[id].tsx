/*
 * Shows one purchase request and carries it from approval through quotes to orders or
 * cancellation. Status and permissions together decide which steps are offered. The quote
 * comparison is a query of its own; it is combined with the user's choices on each render to give
 * the lines that can be ordered and those without a price. An order goes out directly when no line
 * is left over, and otherwise after a confirmation that names the leftovers.
 */
import { useState } from 'react';
import { Decision } from '@/business/decision';
import { Permission, usePermissions, useQuery } from '@/data';
import { PURCHASE_REQUEST_PRIORITY_LABELS, PURCHASE_REQUEST_STATUS_LABELS } from '@/domain';
import {
  PURCHASE_REQUEST_TONES,
  type PurchaseRequest,
  purchaseRequests,
} from '@/features/purchase-requests/purchase-requests-api';
import {
  type Choices,
  chosenQuote,
  QuoteComparisonSection,
} from '@/features/purchase-requests/quote-comparison';
import { QuoteRequestPanel } from '@/features/purchase-requests/quote-request-panel';
import { useWayTo } from '@/shell/screens/can-open';
import {
  ConfirmAction,
  date,
  EnumBadge,
  joinTexts,
  KeyValue,
  KeyValues,
  Muted,
  money,
  Panel,
  qty,
  RecordCard,
  RecordRoute,
  RecordScreen,
  SectionTitle,
  useAction,
} from '@/ui';

export default function PurchaseRequestScreen() {
  return (
    <RecordRoute read={purchaseRequests.get}>{(request) => <RequestDetail request={request} />}</RecordRoute>
  );
}

function RequestDetail({ request }: { request: PurchaseRequest }) {
  const { id, number, status, estimatedTotal, isMine, documents } = request;
  const { can } = usePermissions();
  const { busy, run } = useAction();
  // Maps a line id to the quote picked for it by hand. `chosenQuote` settles what counts for a
  // line, so the code below asks it and does not read this map itself. The choices are dropped
  // when further quotes are asked for.
  const [choices, setChoices] = useState<Choices>({});
  const [isCancelling, setCancelling] = useState(false);
  // Whether the question about lines without a price is showing.
  const [isLeavingOut, setLeavingOut] = useState(false);

  const mayDecide = can(Permission.PURCHASE_REQUEST_APPROVE);
  const mayBuy = can(Permission.PURCHASE_MANAGE);
  const isSubmitted = status === 'SUBMITTED';
  // Approved or already collecting quotes: the two states in which quotes can be asked for, chosen
  // and ordered.
  const isOpen = status === 'APPROVED' || status === 'QUOTING';
  // Runs for those who approve or buy, from approval onwards. A request already ordered still
  // loads its comparison, but as something to read: without `isOpen` there is no `onChoose`.
  // Submitted, rejected and cancelled requests do not ask for it.
  const comparison = useQuery(purchaseRequests.comparison(id), {
    enabled: (mayDecide || mayBuy) && (isOpen || status === 'ORDERED'),
  });
  // Empty until the comparison has loaded, which leaves both lists below empty as well.
  const comparedLines = comparison.data?.lines ?? [];
  // A line without a quote yields an empty array and so disappears. Of three lines with quotes for
  // two, two are selected and the third turns up in `unpriced`.
  const selections = comparedLines.flatMap((line) => {
    const quoteId = chosenQuote(line, choices);
    return quoteId ? [{ lineId: line.lineId, quoteId }] : [];
  });
  // Uses the same test as `selections`, so that a line is in exactly one of the two lists. This
  // keeps the confirmation text true to what the order leaves out.
  const unpriced = comparedLines.filter((line) => !chosenQuote(line, choices));

  // Shared by the direct order and the confirmed one, so both send the selections of the current
  // render.
  const order = () => purchaseRequests.order(id, selections);
  const ordered = 'Alış siparişleri oluşturuldu (taslak).';

  // The order button needs at least one quote in the loaded comparison and is disabled without a
  // selection. Approving and rejecting are not offered to the person who made the request, even
  // with the permission; cancelling is open to both the requester and an approver. `onChoose`
  // copies the last choices and replaces one line's entry, so the other lines keep theirs. The
  // question about leftovers also depends on `isOpen`, which closes it once the request has been
  // ordered.
  return (
    <RecordScreen
      refreshAlso="finance:purchase-requests:"
      title={number}
      amount={Number(estimatedTotal) ? money(estimatedTotal) : null}
      badge={
        <EnumBadge value={status} labels={PURCHASE_REQUEST_STATUS_LABELS} tones={PURCHASE_REQUEST_TONES} />
      }
      next={
        isOpen &&
        mayBuy &&
        comparison.data !== undefined &&
        comparison.data.quotes.length > 0 && {
          label: 'Seçilenlerle sipariş oluştur',
          busy: busy === 'order',
          disabled: selections.length === 0,
          // Lines left out cannot get quotes again within this request, as the confirmation says,
          // so the user is asked first.
          onPress: () =>
            unpriced.length > 0 ? setLeavingOut(true) : run('order', order, { success: ordered }),
        }
      }
      actions={[
        (isSubmitted || isOpen) &&
          (isMine || mayDecide) && {
            label: 'Talebi iptal et',
            destructive: true,
            onPress: () => setCancelling(true),
          },
      ]}
    >
      <RequestFacts request={request} />
      {isSubmitted && mayDecide && !isMine && (
        <Panel>
          <Decision
            decide={(verdict, note) =>
              verdict === 'approve'
                ? purchaseRequests.approve(id, note || undefined)
                : purchaseRequests.reject(id, note)
            }
            noteLabel="Not (reddederken zorunlu)"
            success={{ approve: 'Talep onaylandı.', reject: 'Talep reddedildi.' }}
          />
        </Panel>
      )}
      {isOpen && mayBuy && <QuoteRequestPanel requestId={id} onAsked={() => setChoices({})} />}
      <QuoteComparisonSection
        query={comparison}
        isOpen={isOpen}
        choices={choices}
        onChoose={
          isOpen && mayBuy
            ? (lineId, quoteId) => setChoices((last) => ({ ...last, [lineId]: quoteId }))
            : undefined
        }
      />
      {documents.length > 0 && <RequestDocuments documents={documents} />}
      <ConfirmAction
        visible={isLeavingOut && isOpen}
        title="Fiyatsız kalemler olmadan sipariş verilsin mi?"
        description={`Sipariş edilmez ve bu talepte bir daha teklif istenemez: ${unpriced.map(({ description }) => description).join(', ')}`}
        confirmLabel="Kalanlarla sipariş oluştur"
        action={order}
        success={ordered}
        onClose={() => setLeavingOut(false)}
      />
      <ConfirmAction
        visible={isCancelling}
        title="Talep iptal edilsin mi?"
        description="İptal edilen talep yeniden açılamaz."
        confirmLabel="Talebi iptal et"
        destructive
        action={() => purchaseRequests.cancel(id)}
        success="Talep iptal edildi."
        onClose={() => setCancelling(false)}
      />
    </RecordScreen>
  );
}

/**
 * The request as it was written, with the decision once there is one. Totals go through `Number`
 * because they are decimal text: "0.00" would count as present, yet stands for no estimate. A
 * line's estimated price is marked with "~" to set it apart from a real one.
 */
function RequestFacts({ request }: { request: PurchaseRequest }) {
  const { status, priority, requestedByName, createdAt, neededBy, note, lines } = request;
  const { estimatedTotal, decidedByName, decisionNote } = request;
  // Serves as a computed key below. A request without a decision gets the approver's label too,
  // but with no name as its value.
  const decidedBy = status === 'REJECTED' ? 'Reddeden' : 'Onaylayan';
  return (
    <>
      <Panel>
        <KeyValues
          values={{
            'Talep eden': requestedByName,
            Tarih: date(createdAt),
            Öncelik: PURCHASE_REQUEST_PRIORITY_LABELS[priority],
            'İhtiyaç tarihi': neededBy && date(neededBy),
            'Tahmini tutar': Number(estimatedTotal) ? money(estimatedTotal) : null,
            [decidedBy]: decidedByName && [decidedByName, decisionNote].filter(Boolean).join(' — '),
          }}
        />
        {note ? <Muted>{note}</Muted> : null}
      </Panel>
      <SectionTitle>Kalemler</SectionTitle>
      <Panel>
        {lines.map(({ id, description, quantity, unitCode, estimatedUnitPrice }) => (
          <KeyValue
            key={id}
            label={description}
            value={joinTexts(qty(quantity, unitCode), estimatedUnitPrice && `~${money(estimatedUnitPrice)}`)}
          />
        ))}
      </Panel>
    </>
  );
}

/**
 * Documents that came out of this request, both quotes and orders. A kind other than
 * PURCHASE_ORDER is titled as a quote, and both lead to the same trade page.
 */
function RequestDocuments({ documents }: Pick<PurchaseRequest, 'documents'>) {
  // The hook runs once up here; the function it returns can then be called for each document
  // inside `map`, where a hook must not be.
  const wayTo = useWayTo();
  return (
    <>
      <SectionTitle>Oluşan belgeler</SectionTitle>
      {documents.map(({ id, kind, documentNumber, supplierName, grandTotal, currency }) => (
        <RecordCard
          key={id}
          title={`${kind === 'PURCHASE_ORDER' ? 'Sipariş' : 'Teklif'} ${documentNumber}`}
          amount={money(grandTotal, currency)}
          lines={[supplierName]}
          onPress={wayTo(`/finance/trade/${id}`)}
        />
      ))}
    </>
  );
}
