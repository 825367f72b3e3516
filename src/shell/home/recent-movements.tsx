/*
 * Lists the first few current account movements of the dashboard summary, each row leading to its
 * account. With no movements it shows a placeholder row or nothing at all, depending on the user's
 * right to view statements.
 */
import ArrowDownLeft from 'lucide-react-native/icons/arrow-down-left';
import ArrowUpRight from 'lucide-react-native/icons/arrow-up-right';
import { Permission, usePermissions } from '@/data';
import { formatMoney, ListGroup, ListItem, shortDateTime } from '@/ui';
import { useWayTo } from '../screens/can-open';
import type { DashboardSummary } from './dashboard-summary';

/**
 * Rows are cut, not sorted: of 9 transactions the first 6 appear, in the order in which they came.
 */
const SHOWN = 6;

type RecentMovementsProps = {
  transactions: NonNullable<DashboardSummary['currentAccountSummary']>['recentTransactions'];
};

export function RecentMovements({ transactions }: RecentMovementsProps) {
  const open = useWayTo();
  // An empty list means nothing to those who don't see the movements.
  const mayView = usePermissions().can(Permission.CURRENT_ACCOUNT_VIEW_STATEMENT);
  if (transactions.length === 0 && !mayView) return null;
  return (
    <ListGroup title="Son cari hareketler">
      {transactions.length === 0 && (
        <ListItem title="Henüz hareket yok" subtitle="Tahsilat, ödeme ve faturalar burada görünür" />
      )}
      {transactions.slice(0, SHOWN).map((transaction) => {
        // A debit gets a plus sign and the arrow pointing up; whatever else the direction holds is
        // shown as a credit, with a minus sign and in red.
        const isDebit = transaction.direction === 'DEBIT';
        return (
          <ListItem
            key={transaction.id}
            icon={isDebit ? ArrowUpRight : ArrowDownLeft}
            tone={isDebit ? 'slate' : 'red'}
            title={`${transaction.accountName} — ${transaction.description}`}
            subtitle={shortDateTime(Date.parse(transaction.createdAt))}
            value={`${isDebit ? '+' : '-'}${formatMoney(transaction.amount, transaction.currency)}`}
            valueBelow
            onPress={open(`/current-accounts/${transaction.accountId}`)}
          />
        );
      })}
    </ListGroup>
  );
}
