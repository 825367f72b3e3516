import { sum } from '@/lib';
import { waybillsOf } from '../finance/accruals';
import { valueAnew } from '../inventory/stock';
import { COST_DIGITS } from '../money';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import { netOf, type TradeDocument, type TradeLine } from './documents';
import { derivedFrom } from './taken-over';

/** What a unit of a purchase has cost. */
export const unitCostOf = (document: TradeDocument, line: TradeLine) =>
  (netOf(document, line) / Number(line.quantity)).toFixed(COST_DIGITS);

/**
 * Goods that came with a waybill cost what their invoice says, and what the waybill says as long as there is
 * none: it often names no prices.
 */
export function valueDelivered(records: CompanyRecords, invoice: Stored<TradeDocument>) {
  if (invoice.kind !== 'PURCHASE_INVOICE') return;
  const waybills = waybillsOf(records, invoice).filter(({ kind }) => kind === 'PURCHASE_DELIVERY');
  const costs = waybills.flatMap((waybill) => {
    const invoiced = derivedFrom(records, waybill)
      .filter(({ kind, status }) => kind === 'PURCHASE_INVOICE' && status === 'POSTED')
      .flatMap((document) => document.lines.map((line) => ({ line, amount: netOf(document, line) })));
    return waybill.lines.map((line): [string, string] => {
      const parts = invoiced.filter((part) => part.line.sourceLineId === line.id);
      if (parts.length === 0) return [line.id, unitCostOf(waybill, line)];
      const quantity = Number(line.quantity);
      const left = quantity - sum(parts.map((part) => Number(part.line.quantity)));
      const amount = sum(parts.map((part) => part.amount)) + (netOf(waybill, line) * left) / quantity;
      return [line.id, (amount / quantity).toFixed(COST_DIGITS)];
    });
  });
  if (costs.length > 0) valueAnew(records, [], new Map(costs));
}
