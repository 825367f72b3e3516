import { isRecord } from '@/lib';

/** Where a record stands, what it is called, what it comes to and in which money, and the days that it covers. */
const DECISIVE =
  /(status|stage|active|cancelled|reversed|costed|name|title|label|description|subject|content|amount|^value|^cost|debit|credit|ledgerAccountId|balance|totalPayable|awaitedPayment|net|remaining|price\d?|quantity|qty|total|currency|exchangeRate|nextRunDate|(document|start|end)Date)$/i;

/** The lists that a record consists of. Others, such as its comments, tell what has happened around it. */
const PARTS: ReadonlySet<string> = new Set(['lines', 'installments', 'parts', 'costs', 'positions']);

/** What others' everyday work moves, though it is called like the above. */
const MOVING = /^(last(?!Name)|month|system|risk|totalQuantity)/;

/** All that counts of another record that this one names, such as the customer or the invoice that it repeats. */
const NAME = /(name|title|grandTotal|currency)$/i;

/**
 * What a decision about a stored record rests on, whatever it decides: it is known by the names of the members.
 * Counters, stock, plans, comments and versions aren't among it, as they change while nobody touches the record.
 */
export function decisiveParts(record: unknown, decisive = DECISIVE): unknown {
  if (!isRecord(record)) return record;
  const parts = Object.entries(record).flatMap(([name, value]) => {
    if (value === null || value === undefined || MOVING.test(name)) return [];
    if (isRecord(value)) return [[name, decisiveParts(value, NAME)]];
    if (Array.isArray(value))
      return PARTS.has(name) ? [[name, value.map((part) => decisiveParts(part))]] : [];
    return decisive.test(name) ? [[name, value]] : [];
  });
  return Object.fromEntries(parts);
}
