/*
 * Shows one cash or bank account with its entries and lets the user undo an entry or enter the
 * opening balance again. The account and the paged entries are separate queries, joined by one
 * refresh for the list. A tap on either of those actions stores the entry in state, which opens
 * the matching sheet; closing the sheet clears it. Entries that belong to another record get that
 * record's action instead of a reversal here.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { ShortTill } from '@/business/cash-account-field';
import { useOwnerAction } from '@/business/owning-record-row';
import { UndoAction } from '@/business/undo-action';
import {
  type CashAccount,
  type CashTransaction,
  finance,
  Permission,
  usePaginatedQuery,
  usePermissions,
  useQuery,
} from '@/data';
import { View } from '@/design-system';
import { CASH_TRANSACTION_TYPE_LABELS, type CashTransactionType } from '@/domain';
import { OpeningSheet } from '@/features/finance/opening-sheet';
import {
  type Actions,
  Button,
  ButtonRow,
  date,
  joinSentences,
  joinTexts,
  kitStyles,
  money,
  PagedList,
  RecordCard,
  RecordHead,
  RefreshError,
  SectionTitle,
  SignedAmount,
  StatusBadge,
  TextButton,
} from '@/ui';

export default function CashAccountDetailScreen() {
  // The optional entry narrows the list by search; clearing the parameter from the header button
  // brings back the full list.
  const { id, entry } = useLocalSearchParams<{ id: string; entry?: string }>();
  const router = useRouter();
  const { can } = usePermissions();
  const account = useQuery(finance.cash.account(id));
  const transactions = usePaginatedQuery(finance.cash.transactions(id, { search: entry }));
  // The entry to reverse, while its sheet is open. The till check there concerns money leaving the
  // account: reversing an IN entry of 500 passes 500 as taken, while another direction passes
  // null, since its reversal brings money back.
  const [reversed, setReversed] = useState<CashTransaction>();
  // A reversed opening entry, kept while the sheet for a new opening is shown.
  const [formerOpening, setFormerOpening] = useState<CashTransaction>();
  const ownerAction = useOwnerAction();

  // A reversal changes both the balance in the head and the entries, so the list must not be
  // reloaded alone.
  const refresh = () => {
    account.refresh();
    transactions.refresh();
  };
  // The type and the account travel in the address; the payment button opens the form with
  // EXPENSE.
  const open = (type: string) => router.push(`/finance/cash/new?type=${type}&cashAccountId=${id}`);
  return (
    <PagedList
      query={{ ...transactions, refresh }}
      head={<AccountHead account={account.data} />}
      header={
        <>
          {account.error && <RefreshError message={account.error} onRetry={account.refresh} />}
          <SectionTitle
            action={
              entry && (
                <TextButton label="Tüm hareketler" onPress={() => router.setParams({ entry: undefined })} />
              )
            }
          >
            {joinTexts('Hareketler', entry)}
          </SectionTitle>
        </>
      }
      empty={{ title: 'Hareket yok', description: 'Bu hesapta henüz kayıt yok.' }}
      footer={
        can(Permission.CASH_TRANSACT) &&
        account.data?.isActive && (
          <ButtonRow>
            <Button label="Tahsilat" variant="secondary" onPress={() => open('COLLECTION')} />
            <Button label="Ödeme / Gider" onPress={() => open('EXPENSE')} />
          </ButtonRow>
        )
      }
      sheet={
        <>
          {reversed && (
            <UndoAction
              title="Ters kayıt"
              effect={joinSentences(
                `${reversed.documentNumber} kaydı ters kayıtla geri alınacak; bakiye düzeltilir.`,
                REVERSED_WITH[reversed.type],
              )}
              undoing={reversed.undoing}
              reasonLabel="Neden"
              reasonMinLength={3}
              confirmLabel="Ters kayıt yap"
              action={(reason) => finance.cash.reverse(reversed.id, reason)}
              fallback="Ters kayıt yapılamadı."
              onClose={() => setReversed(undefined)}
            >
              <ShortTill accountId={id} taken={reversed.direction === 'IN' ? reversed.amount : null} />
            </UndoAction>
          )}
          {formerOpening && (
            <OpeningSheet accountId={id} former={formerOpening} onClose={() => setFormerOpening(undefined)} />
          )}
        </>
      }
      testID="cash-account"
    >
      {(transaction) => (
        <TransactionCard
          transaction={transaction}
          actions={[
            transaction.belongsTo
              ? ownerAction(transaction.belongsTo)
              : can(Permission.CASH_REVERSE) &&
                !transaction.isReversed &&
                !transaction.reversalOfId &&
                // It may be a receipt's, which would stand without its money, unless the service says what goes back.
                (transaction.undoing || !transaction.tradeDocument) && {
                  label: 'Ters kayıt',
                  destructive: true,
                  // Reached for an entry without an owner that isn't reversed and isn't itself a
                  // reversal, so a reversed entry isn't offered for reversal again. The undoing
                  // information, if there is some, goes on to the sheet with the entry.
                  onPress: () => setReversed(transaction),
                },
            transaction.type === 'OPENING' &&
              transaction.isReversed &&
              account.data?.lacksOpening &&
              can(Permission.CASH_MANAGE) && {
                label: 'Açılış bakiyesini yeniden gir',
                // Needs the loaded account to say that it lacks an opening. Once the account no
                // longer reports that, the old reversed entry loses this action.
                onPress: () => setFormerOpening(transaction),
              },
          ]}
        />
      )}
    </PagedList>
  );
}

/** What else goes back with an entry. */
const REVERSED_WITH: Partial<Record<CashTransactionType, string>> = {
  COLLECTION: 'Cari hesaptaki karşılığı da geri alınır; kapattığı tutar yeniden açılır.',
  PAYMENT: 'Cari hesaptaki karşılığı da geri alınır; kapattığı tutar yeniden açılır.',
  TRANSFER_IN: 'Virmanın iki tarafı birlikte geri alınır.',
  TRANSFER_OUT: 'Virmanın iki tarafı birlikte geri alınır.',
};

/** Has its room before the account has come. */
function AccountHead({ account }: { account?: CashAccount }) {
  if (!account) return <RecordHead title=" " subtitle=" " amount=" " />;
  // The kind decides between two words: what isn't BANK is shown as Kasa.
  const { name, kind, bankName, iban, balance, currency } = account;
  return (
    <RecordHead
      title={name}
      subtitle={joinTexts(kind === 'BANK' ? 'Banka' : 'Kasa', bankName, iban)}
      amount={money(balance, currency)}
    />
  );
}

type TransactionCardProps = { transaction: CashTransaction; actions: Actions };

function TransactionCard({ transaction, actions }: TransactionCardProps) {
  const { type, transactionDate, documentNumber, currentAccount, description, category } = transaction;
  // A reversed entry still gets its card, marked with a badge. The badge needs a key, since it's
  // an element inside an array of lines.
  const { direction, amount, currency, balanceAfter, isReversed } = transaction;
  return (
    <RecordCard
      title={CASH_TRANSACTION_TYPE_LABELS[type]}
      amount={<SignedAmount direction={direction} amount={amount} currency={currency} />}
      lines={[
        joinTexts(date(transactionDate), documentNumber, currentAccount?.name),
        description,
        category && `Kategori: ${category.name}`,
        `Bakiye ${money(balanceAfter, currency)}`,
        isReversed && (
          <View key="reversed" style={kitStyles.row}>
            <StatusBadge label="Ters kayıt yapıldı" />
          </View>
        ),
      ]}
      name={documentNumber}
      small
      actions={actions}
    />
  );
}
