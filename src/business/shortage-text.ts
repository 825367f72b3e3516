import type { StockShortage } from '@/domain';
import { joinTexts, qty } from '@/ui';

/** What is asked before a record is undone, with the goods of which that would leave less than nothing. */
export function withShortages(question: string, shortages: readonly StockShortage[] = []): string {
  if (shortages.length === 0) return question;
  const goods = shortages.map(({ productName, quantity }) => `${productName} ${qty(quantity)}`);
  return `${question} Stok eksiye düşer: ${joinTexts(...goods)}.`.trim();
}
