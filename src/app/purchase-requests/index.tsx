/*
 * Lists purchase requests and leads to a single one or to the form for a new one. Permissions
 * decide whether the user can switch between everyone's requests and their own, and the resulting
 * box is what the query asks for.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { PURCHASE_REQUEST_STATUS_LABELS } from '@/domain';
import {
  PURCHASE_REQUEST_TONES,
  type PurchaseRequestSummary,
  purchaseRequests,
} from '@/features/purchase-requests/purchase-requests-api';
import { Button, ChoiceChips, date, EnumBadge, joinTexts, money, QueryList, RecordCard } from '@/ui';

const BOXES = { all: 'Tüm talepler', mine: 'Benim taleplerim' };

export default function PurchaseRequestsScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  // Approvers and buyers work on the requests of others, so either permission opens the full list.
  const maySeeAll = can(Permission.PURCHASE_REQUEST_APPROVE) || can(Permission.PURCHASE_MANAGE);
  const [chosen, choose] = useState<keyof typeof BOXES>('all');
  // The state starts as 'all' for everybody. Without the wider permission it is overruled here, so
  // the query asks for the user's own requests and the chips are not shown.
  const box = maySeeAll ? chosen : 'mine';
  const requests = useQuery(purchaseRequests.list(box));

  return (
    <QueryList
      query={requests}
      header={maySeeAll && <ChoiceChips label="Talepler" labels={BOXES} value={box} onChange={choose} />}
      empty={{ title: 'Talep yok', description: 'İhtiyacınızı yazıp onaya gönderin.' }}
      footer={
        can(Permission.PURCHASE_REQUEST_CREATE) && (
          <Button label="Yeni talep" onPress={() => router.push('/purchase-requests/new')} />
        )
      }
    >
      {(request) => (
        <RequestCard request={request} onPress={() => router.push(`/purchase-requests/${request.id}`)} />
      )}
    </QueryList>
  );
}

/**
 * A total of zero is hidden and not shown as an amount, since it means that no estimate was given.
 */
function RequestCard({ request, onPress }: { request: PurchaseRequestSummary; onPress: () => void }) {
  const { number, status, priority, requestedByName, createdAt, estimatedTotal, lines } = request;
  // Two descriptions keep the card short: of five lines the first two are named. A request with
  // one line simply shows that one.
  const wanted = lines.slice(0, 2).map(({ description }) => description);
  return (
    <RecordCard
      title={joinTexts(number, priority === 'URGENT' && 'ACİL')}
      amount={Number(estimatedTotal) ? money(estimatedTotal) : null}
      badge={
        <EnumBadge value={status} labels={PURCHASE_REQUEST_STATUS_LABELS} tones={PURCHASE_REQUEST_TONES} />
      }
      lines={[joinTexts(requestedByName, date(createdAt), wanted.join(', '))]}
      onPress={onPress}
    />
  );
}
