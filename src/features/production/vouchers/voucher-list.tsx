/*
 * Shows the production vouchers of one kind as a paged list of cards, each leading to its voucher.
 * The caller supplies the kind, the introduction and the route for a new voucher, so general and
 * sheet production can share the list.
 */
import { useRouter } from 'expo-router';
import { usePaginatedQuery } from '@/data';
import type { ProductionVoucherKind } from '@/domain';
import { useCanOpen } from '@/shell/screens/can-open';
import { Button, date, Explanation, joinTexts, money, PagedList, percent, RecordCard } from '@/ui';
import { VoucherBadge } from './voucher-badge';
import { productionVouchers } from './vouchers-api';

type ProductionVoucherListProps = {
  kind: ProductionVoucherKind;
  intro: string;
  /**
   * Serves both as the target of the button and as the question to canOpen: users who may not open
   * that route don't see the button.
   */
  newHref: '/production/general-new' | '/production/sheet-new';
  newLabel: string;
};

/** The vouchers of one kind, the newest first. */
export function ProductionVoucherList({ kind, intro, newHref, newLabel }: ProductionVoucherListProps) {
  const router = useRouter();
  const canOpen = useCanOpen();
  // Loads 50 vouchers per page. On the cards, a scrap rate that is missing or zero is left out.
  const vouchers = usePaginatedQuery(productionVouchers.list({ kind, pageSize: 50 }));
  return (
    <PagedList
      query={vouchers}
      header={<Explanation>{intro}</Explanation>}
      empty={{ title: 'Henüz üretim fişi yok' }}
      footer={canOpen(newHref) && <Button label={newLabel} onPress={() => router.push(newHref)} />}
    >
      {({ id, voucherNumber, documentDate, outputSummary, totalCost, scrapRate, status }) => (
        <RecordCard
          title={joinTexts(voucherNumber, date(documentDate))}
          amount={money(totalCost)}
          badge={<VoucherBadge status={status} />}
          lines={[outputSummary || '—', !!scrapRate && `fire ${percent(scrapRate)}`]}
          onPress={() => router.push(`/production/vouchers/${id}`)}
        />
      )}
    </PagedList>
  );
}
