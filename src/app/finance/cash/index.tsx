/*
 * Shows the cash and bank totals per currency and the accounts behind them, and leads on to an
 * account's page, a new entry or the sheet that adds an account. One summary query feeds both the
 * tiles and the list, so the two come from the same answer. The permissions work apart from each
 * other: CASH_TRANSACT brings the entry shortcuts and CASH_MANAGE the add button, while tiles and
 * list ask for neither here.
 */
import { useRouter } from 'expo-router';
import Landmark from 'lucide-react-native/icons/landmark';
import Wallet from 'lucide-react-native/icons/wallet';
import { useState } from 'react';
import { ADD_CASH_ACCOUNTS } from '@/business/cash-account-field';
import { NewCashAccountSheet } from '@/business/new-cash-account';
import { finance, Permission, usePermissions, useQuery } from '@/data';
import { EmptyState } from '@/design-system';
import {
  Button,
  ButtonRow,
  joinTexts,
  ListGroup,
  ListItem,
  money,
  QueryScreen,
  SectionTitle,
  StatTile,
  StatTiles,
} from '@/ui';

/** The entries that are made most come first. */
const SHORTCUTS = {
  COLLECTION: 'Tahsilat',
  PAYMENT: 'Ödeme',
  EXPENSE: 'Gider',
  INCOME: 'Gelir',
  TRANSFER: 'Virman',
};

/**
 * The keys of SHORTCUTS travel in the address as `type`, where the entry form reads its kind; a
 * key unknown to that form would open as an expense. Object.entries keeps the written order, so
 * moving a line in the constant moves its button.
 */
export default function CashAccountsScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const summary = useQuery(finance.cash.summary());
  // Held above QueryScreen, so a new answer to the query does not reset it. The sheet is mounted
  // only while this is true, which drops its state on closing.
  const [isAdding, setAdding] = useState(false);
  return (
    <QueryScreen query={summary} testID="cash-accounts">
      {({ accounts, totals }) => (
        <>
          {totals.map(({ currency, cash, bank }) => (
            <StatTiles key={currency}>
              <StatTile label={`Kasa (${currency})`} value={money(cash, currency)} />
              <StatTile label={`Banka (${currency})`} value={money(bank, currency)} />
            </StatTiles>
          ))}
          {can(Permission.CASH_TRANSACT) && (
            <>
              <SectionTitle>Yeni kayıt</SectionTitle>
              <ButtonRow>
                {Object.entries(SHORTCUTS).map(([type, label]) => (
                  <Button
                    key={type}
                    label={label}
                    variant="secondary"
                    onPress={() => router.push(`/finance/cash/new?type=${type}`)}
                  />
                ))}
              </ButtonRow>
            </>
          )}
          <SectionTitle>Hesaplar</SectionTitle>
          {accounts.length === 0 && <EmptyState title="Hesap yok" description={ADD_CASH_ACCOUNTS} />}
          <ListGroup>
            {accounts.map((account) => (
              <ListItem
                key={account.id}
                icon={account.kind === 'BANK' ? Landmark : Wallet}
                tone={account.kind === 'BANK' ? 'blue' : 'green'}
                title={account.isActive ? account.name : `${account.name} (pasif)`}
                subtitle={account.kind === 'BANK' ? joinTexts('Banka', account.bankName) : 'Kasa'}
                value={money(account.balance, account.currency)}
                onPress={() => router.push(`/finance/cash/${account.id}`)}
              />
            ))}
          </ListGroup>
          {can(Permission.CASH_MANAGE) && (
            <Button label="Hesap ekle" variant="secondary" onPress={() => setAdding(true)} />
          )}
          {isAdding && <NewCashAccountSheet onClose={() => setAdding(false)} />}
        </>
      )}
    </QueryScreen>
  );
}
