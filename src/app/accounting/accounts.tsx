/*
 * Lists the chart of accounts with search, class and movement filters, and opens sheets to work on
 * an account. The whole chart is loaded once and filtered in memory, so typing sends no request. A
 * tap opens the account's sheet for those who may manage accounting and goes straight to the
 * ledger for others. Deleting starts in the sheet but is confirmed by a dialog that this screen
 * holds, with its own state.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { LEDGER_CLASSES } from '@/domain';
import { AccountSheet, NewAccountSheet } from '@/features/accounting/account-sheet';
import { accountingApi, type LedgerAccount } from '@/features/accounting/accounting-api';
import { accountLabel, signedBalance } from '@/features/accounting/accounts';
import { turkishLowerCase } from '@/lib';
import {
  Button,
  ConfirmAction,
  EmptyState,
  FilterChips,
  GroupedList,
  joinTexts,
  Muted,
  money,
  pullToRefresh,
  QueryView,
  RecordCard,
  SearchField,
  Toggle,
} from '@/ui';

/**
 * Turns each class digit into a chip text such as "1 " plus the label. The digit stays the key
 * because the filter compares it with the start of the account code.
 */
const CLASS_LABELS = Object.fromEntries(
  Object.entries(LEDGER_CLASSES).map(([digit, { label }]) => [digit, `${digit} ${label}`]),
);

/** More rows than anybody reads; whoever looks for one account types a part of it. */
const MOST_SHOWN = 300;

/**
 * Adds both sides instead of taking the balance: an account with debit 100 and credit 100 has a
 * balance of zero and still counts as moved.
 */
const hasMovements = ({ debit, credit }: LedgerAccount) => Number(debit) + Number(credit) > 0;

export default function AccountsScreen() {
  const router = useRouter();
  // Decides both what a tap does and whether the button for a new account is there.
  const mayManage = usePermissions().can(Permission.ACCOUNTING_MANAGE);
  const [search, setSearch] = useState('');
  const [ledgerClass, setLedgerClass] = useState<string | null>(null);
  const [onlyMoved, setOnlyMoved] = useState(false);
  // Holds three cases in one state: undefined for no sheet, "new" for the creation sheet, or the
  // tapped account. The two sheets can therefore never be open together. The account is kept as it
  // was when tapped, even if the chart is reloaded meanwhile.
  const [open, setOpen] = useState<LedgerAccount | 'new'>();
  const close = () => setOpen(undefined);
  // Kept apart from the open sheet, so that the confirmation doesn't depend on the sheet staying
  // open.
  const [deleting, setDeleting] = useState<LedgerAccount>();
  const chart = useQuery(accountingApi.accounts());

  // In small letters once for each chart, and not with each key: every customer and supplier has an account.
  const accounts = (chart.data ?? []).map((account) => ({
    account,
    code: turkishLowerCase(account.code),
    name: turkishLowerCase(account.name),
  }));
  const text = turkishLowerCase(search.trim());
  // A code must begin with the text, while a name may contain it anywhere: "12" finds code 120 but
  // not 312, unless the name of 312 has "12" in it. Empty text and a null class both come down to
  // startsWith(''), which lets every account pass.
  const found = accounts
    .filter(
      ({ account, code, name }) =>
        (code.startsWith(text) || name.includes(text)) &&
        (!onlyMoved || hasMovements(account)) &&
        code.startsWith(ledgerClass ?? ''),
    )
    .map(({ account }) => account);
  const showLedger = ({ id }: LedgerAccount) =>
    router.push({ pathname: '/accounting/ledger', params: { account: id } });

  // The list gets at most MOST_SHOWN rows, but the check for more uses the full result: 350
  // matches give 300 rows and the hint, and exactly 300 give no hint.
  return (
    <>
      <GroupedList
        {...pullToRefresh(chart)}
        header={
          <>
            <SearchField label="Ara" placeholder="Hesap kodu veya adı" value={search} onChange={setSearch} />
            <FilterChips
              label="Hesap sınıfı"
              labels={CLASS_LABELS}
              value={ledgerClass}
              onChange={setLedgerClass}
            />
            <Toggle label="Yalnız hareketli hesaplar" value={onlyMoved} onChange={setOnlyMoved} />
            <QueryView query={chart}>
              {() => found.length === 0 && <EmptyState title="Eşleşen hesap yok" />}
            </QueryView>
          </>
        }
        groups={[{ key: 'accounts', rows: found.slice(0, MOST_SHOWN) }]}
        cards
        listFooter={
          found.length > MOST_SHOWN && (
            <Muted>{`İlk ${MOST_SHOWN} hesap gösteriliyor; daraltmak için arayın.`}</Muted>
          )
        }
        footer={mayManage && <Button label="Alt hesap aç" onPress={() => setOpen('new')} />}
        testID="accounts"
      >
        {(account) => (
          <AccountCard
            account={account}
            onPress={() => (mayManage ? setOpen(account) : showLedger(account))}
          />
        )}
      </GroupedList>
      {open === 'new' && <NewAccountSheet accounts={chart.data ?? []} onClose={close} />}
      {open && open !== 'new' && (
        <AccountSheet
          account={open}
          onShowLedger={() => showLedger(open)}
          onDelete={() => setDeleting(open)}
          onClose={close}
        />
      )}
      {deleting && (
        <ConfirmAction
          visible
          title={`${accountLabel(deleting)} silinsin mi?`}
          confirmLabel="Sil"
          destructive
          action={() => accountingApi.deleteAccount(deleting.id)}
          success={`${accountLabel(deleting)} silindi.`}
          fallback="Hesap silinemedi."
          onClose={() => setDeleting(undefined)}
        />
      )}
    </>
  );
}

type AccountCardProps = { account: LedgerAccount; onPress: () => void };

function AccountCard({ account, onPress }: AccountCardProps) {
  // Level 1 is the top and gets no indent, so level 3 is indented by 2. If an account has both a
  // currentAccountId and a cashAccountId, only the first is named.
  const { level, debit, credit, isPostable, isActive, currentAccountId, cashAccountId } = account;
  return (
    <RecordCard
      title={accountLabel(account)}
      amount={signedBalance(debit, credit)}
      lines={[
        joinTexts(
          hasMovements(account) && `B ${money(debit)} / A ${money(credit)}`,
          !isPostable && 'alt hesaplı',
          !isActive && 'pasif',
          currentAccountId ? 'cari muavini' : cashAccountId && 'kasa/banka',
        ),
      ]}
      indent={level - 1}
      dimmed={!isActive}
      onPress={onPress}
    />
  );
}
