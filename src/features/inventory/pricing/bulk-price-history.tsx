/*
 * Shows the applied price rules as cards and lets a rule be taken back from its card. `run` is
 * given the entry's id, and the same id is compared with `busy`, so the card that was pressed
 * shows the wait. Once `revertedAt` is set, a badge takes the place of the action.
 */
import type { QueryResult } from '@/data';
import { BULK_PRICE_FIELD_LABELS, BULK_PRICE_OPERATION_LABELS } from '@/domain';
import { dateTime, joinSentences, joinTexts, QueryView, qty, RecordCard, StatusBadge, useAction } from '@/ui';
import { type BulkPriceEntry, bulkPrices } from './bulk-prices-api';

/** The rules that were applied, each with its way back. */
export function BulkPriceHistory({ query }: { query: QueryResult<BulkPriceEntry[]> }) {
  const { busy, run } = useAction();
  const revert = (id: string) =>
    run(id, () => bulkPrices.revert(id), {
      // A revert can be partial. With `reverted` 3 and `skipped` 1 both sentences are passed on;
      // with `skipped` 0 the second one is `false`.
      success: ({ reverted, skipped }) =>
        joinSentences(`${reverted} fiyat eski değerine döndü.`, skipped > 0 && `${skipped} ürün atlandı.`),
    });
  return (
    <QueryView query={query} empty={{ title: 'Henüz toplu güncelleme yapılmadı.' }}>
      {(entries) =>
        entries.map(({ id, field, operation, value, changed, createdAt, createdByName, revertedAt }) => (
          <RecordCard
            key={id}
            title={`${joinTexts(BULK_PRICE_FIELD_LABELS[field], BULK_PRICE_OPERATION_LABELS[operation])} ${qty(value)}`}
            badge={revertedAt && <StatusBadge label="Geri alındı" />}
            lines={[joinTexts(dateTime(createdAt), `${qty(changed)} ürün`, createdByName)]}
            actions={[!revertedAt && { label: 'Geri al', busy: busy === id, onPress: () => revert(id) }]}
          />
        ))
      }
    </QueryView>
  );
}
