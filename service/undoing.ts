import type { Undoing } from '@/domain';
import { isReversed } from './current-accounts/ledger';
import { isStandingCash } from './finance/cash-transactions';
import { undoingOfMovements } from './inventory/stock';
import type { CompanyRecords } from './records';

/** What undoing a record comes to, by what it has booked under its id and its number. */
export function undoingOf(records: CompanyRecords, { id, number }: { id: string; number?: string }): Undoing {
  const stock = undoingOfMovements(records, records.stockMovements.with('referenceId', id));
  const { accountTransactions, cashTransactions } = records;
  const isOwed =
    number &&
    accountTransactions
      .with('documentNumber', number)
      .some((entry) => !entry.reversedId && !isReversed(records, entry.id));
  const isPaid =
    number && cashTransactions.with('documentNumber', number).some((one) => isStandingCash(records, one));
  return {
    ...stock,
    effects: [
      ...(stock.effects ?? []),
      ...(isOwed ? (['ACCOUNT'] as const) : []),
      ...(isPaid ? (['CASH'] as const) : []),
    ],
  };
}

/** What has moved, without what was taken back among it and what has taken that back. */
export function withoutUndone<Moved extends { id: string; reversalOfId?: string }>(moved: readonly Moved[]) {
  const ids = new Set(moved.map(({ id }) => id));
  const undone = new Set(
    moved.flatMap(({ id, reversalOfId }) =>
      reversalOfId && ids.has(reversalOfId) ? [id, reversalOfId] : [],
    ),
  );
  return moved.filter(({ id }) => !undone.has(id));
}
