import { joinTexts, KeyValue, Muted, money, Panel, qty, SectionTitle } from '@/ui';
import type { BulkPriceAnswer } from './bulk-prices-api';

const MOST_ROWS = 50;

/** The first of the prices that a rule would change, old and new. */
export const BulkPricePreview = ({ changed, matched, rows }: BulkPriceAnswer) => (
  <>
    <SectionTitle>{`Önizleme · ${qty(changed)} değişecek`}</SectionTitle>
    <Panel>
      {rows.slice(0, MOST_ROWS).map((row) => (
        <KeyValue
          key={row.variantId ?? row.productId}
          label={joinTexts(row.code, row.name)}
          value={outcomeOf(row)}
        />
      ))}
      {rows.length > MOST_ROWS && (
        // Variants with prices of their own have rows that don't count as products.
        <Muted>{`… ve ${Math.max(matched, rows.length) - MOST_ROWS} ürün daha`}</Muted>
      )}
    </Panel>
  </>
);

function outcomeOf({ skipped, oldPrice, newPrice, currency }: BulkPriceAnswer['rows'][number]): string {
  if (skipped) return newPrice ? 'Değişmez' : 'Hesaplanamaz';
  return `${money(oldPrice, currency)} → ${money(newPrice, currency)}`;
}
