import { useRouter } from 'expo-router';
import { extras, pageOf, useQuery } from '@/data';
import type { ProductionVoucherKind } from '@/domain';
import { useCanOpen } from '@/shell/screens/can-open';
import {
  Button,
  date,
  Explanation,
  joinTexts,
  money,
  percent,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
} from '@/ui';
import { VoucherBadge } from './voucher-badge';

type ProductionVoucherListProps = {
  kind: ProductionVoucherKind;
  intro: string;
  newHref: '/production/general-new' | '/production/sheet-new';
  newLabel: string;
};

/** The newest vouchers of one kind. */
export function ProductionVoucherList({ kind, intro, newHref, newLabel }: ProductionVoucherListProps) {
  const router = useRouter();
  const canOpen = useCanOpen();
  const vouchers = useQuery(pageOf(extras.production.list({ kind, pageSize: 50 })));
  return (
    <Screen
      {...pullToRefresh(vouchers)}
      footer={canOpen(newHref) && <Button label={newLabel} onPress={() => router.push(newHref)} />}
    >
      <Explanation>{intro}</Explanation>
      <QueryView query={vouchers} empty={{ title: 'Henüz üretim fişi yok' }}>
        {({ items }) =>
          items.map(({ id, voucherNumber, documentDate, outputSummary, totalCost, scrapRate, status }) => (
            <RecordCard
              key={id}
              title={joinTexts(voucherNumber, date(documentDate))}
              amount={money(totalCost)}
              badge={<VoucherBadge status={status} />}
              lines={[outputSummary || '—', !!scrapRate && `fire ${percent(scrapRate)}`]}
              onPress={() => router.push(`/production/vouchers/${id}`)}
            />
          ))
        }
      </QueryView>
    </Screen>
  );
}
