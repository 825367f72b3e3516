/*
 * Matches bank statement lines with the transactions of the chosen bank account. Choosing an
 * account starts two queries, one for the summary and one for the unmatched lines; before that the
 * account field and a hint appear alone. The user can have lines matched automatically, accept a
 * suggestion on a line or ignore the line, and the three go through one action runner, whose busy
 * state holds their buttons while one runs. Matching and ignoring need the permission to transact
 * cash; without it the screen just shows the state.
 */
import { useState } from 'react';
import { CashAccountField } from '@/business/cash-account-field';
import { Permission, usePaginatedQuery, usePermissions, useQuery } from '@/data';
import { StyleSheet, View } from '@/design-system';
import {
  type BankReconciliationSummary,
  type BankStatementLine,
  bankStatements,
} from '@/features/finance/bank-api';
import {
  Button,
  date,
  joinTexts,
  KeyValues,
  Muted,
  money,
  PagedList,
  Panel,
  QueryView,
  RecordCard,
  Screen,
  SectionTitle,
  SignedAmount,
  StatTile,
  StatTiles,
  s,
  useAction,
} from '@/ui';

/**
 * More suggestions than this are cut off on a card: of five, the first three in the order of the
 * answer appear.
 */
const MOST_SUGGESTIONS = 3;

export default function BankReconciliationScreen() {
  const { can } = usePermissions();
  const [accountId, setAccountId] = useState('');
  // Without an account the hook gets null instead of a request for an empty id. It can't be
  // skipped, since React needs the same hooks in the same order on each render.
  const summary = useQuery(accountId ? bankStatements.summary(accountId) : null);
  const lines = usePaginatedQuery(accountId ? bankStatements.lines(accountId, 'UNMATCHED') : null);
  const { busy, run } = useAction();

  // Runs an action under a key, with the error text that the actions here share. The success text
  // may be a function of the answer, which the type parameter ties to the action's result. Its
  // trailing comma keeps a .tsx file from reading it as a JSX tag.
  const settle = <Answer,>(
    key: string,
    action: () => Promise<Answer>,
    success: string | ((answer: Answer) => string),
  ) => run(key, action, { success, fallback: 'İşlem yapılamadı.' });

  const account = (
    <CashAccountField
      label="Banka hesabı"
      filter={({ kind }) => kind === 'BANK'}
      value={accountId}
      onChange={setAccountId}
    />
  );
  // Comes after the hooks above, because returning earlier would change their number between
  // renders.
  if (!accountId) {
    return (
      <Screen testID="bank-reconciliation">
        {account}
        <Muted>
          Ekstre yükleme web veya masaüstünden yapılır; burada eşleştirme ve takip yapabilirsiniz.
        </Muted>
      </Screen>
    );
  }
  // Replaces the refresh of the list below, so that the counts and balance in its header reload
  // together with the lines.
  const refresh = () => {
    summary.refresh();
    lines.refresh();
  };
  return (
    <PagedList
      query={{ ...lines, refresh }}
      header={
        <>
          {account}
          <QueryView query={summary}>
            {(state) => (
              <>
                <ReconciliationState summary={state} />
                {can(Permission.CASH_TRANSACT) && state.counts.UNMATCHED > 0 && (
                  <Button
                    label="Otomatik eşleştir"
                    loading={busy !== null}
                    onPress={() =>
                      settle(
                        'all',
                        () => bankStatements.autoMatch(accountId),
                        ({ matched }) => `${matched ?? ''} satır eşleştirildi.`,
                      )
                    }
                  />
                )}
              </>
            )}
          </QueryView>
          <SectionTitle>Eşleşmemiş satırlar</SectionTitle>
        </>
      }
      empty={{ title: 'Eşleşmemiş satır yok', description: 'Tüm ekstre satırları eşleştirilmiş.' }}
      testID="bank-reconciliation"
    >
      {(line) => (
        <LineCard
          line={line}
          disabled={busy !== null}
          onMatch={
            can(Permission.CASH_TRANSACT) &&
            ((transactionId) =>
              settle(line.id, () => bankStatements.match(line.id, transactionId), 'Satır eşleştirildi.'))
          }
          onIgnore={() => settle(line.id, () => bankStatements.ignore(line.id), 'Satır yok sayıldı.')}
        />
      )}
    </PagedList>
  );
}

/**
 * The difference is compared as a number, so '0.00' or a missing one stays neutral, while '-12.50'
 * turns the tile to the error tone.
 */
function ReconciliationState({ summary }: { summary: BankReconciliationSummary }) {
  const { counts, difference, account, statement, unreconciledTransactionCount, lastImportAt } = summary;
  const { currency } = account;
  // Falsy without a statement, and spreading that adds no row to the values below.
  const statementLabel = statement && `Ekstre bakiyesi (${date(statement.date)})`;
  return (
    <>
      <StatTiles>
        <StatTile
          label="Eşleşmemiş satır"
          value={counts.UNMATCHED}
          tone={counts.UNMATCHED > 0 ? 'warning' : undefined}
        />
        <StatTile
          label="Bakiye farkı"
          value={money(difference, currency)}
          tone={Number(difference ?? 0) !== 0 ? 'error' : undefined}
        />
      </StatTiles>
      <Panel>
        <KeyValues
          values={{
            'Sistem bakiyesi': money(account.balance, currency),
            ...(statementLabel && { [statementLabel]: money(statement.balance, currency) }),
            'Eşleşen / yok sayılan': `${counts.MATCHED} / ${counts.IGNORED}`,
            'Ekstrede olmayan sistem hareketi': unreconciledTransactionCount,
            'Son yükleme': lastImportAt && date(lastImportAt),
          }}
        />
      </Panel>
    </>
  );
}

type LineCardProps = {
  line: BankStatementLine;
  /** While another action runs. */
  disabled: boolean;
  /** False for those who may only look. */
  onMatch: false | ((transactionId: string) => void);
  /**
   * Reaches the card's button only when onMatch isn't false, so the caller passes it without
   * checking the permission.
   */
  onIgnore: () => void;
};

function LineCard({ line, disabled, onMatch, onIgnore }: LineCardProps) {
  const { description, lineDate, reference, direction, amount, currency, suggestions } = line;
  return (
    <RecordCard
      title={description}
      amount={<SignedAmount direction={direction} amount={amount} currency={currency} />}
      lines={[
        joinTexts(date(lineDate), reference),
        onMatch && suggestions.length > 0 && (
          <View key="suggestions" style={styles.suggestions}>
            <Muted>Önerilen eşleşmeler</Muted>
            {suggestions
              .slice(0, MOST_SUGGESTIONS)
              .map(({ id, documentNumber, transactionDate, currentAccountName }) => (
                <Button
                  key={id}
                  label={joinTexts(documentNumber, date(transactionDate), currentAccountName)}
                  variant="secondary"
                  disabled={disabled}
                  onPress={() => onMatch(id)}
                />
              ))}
          </View>
        ),
      ]}
      actions={[onMatch && { label: 'Yok say', disabled, onPress: onIgnore }]}
    />
  );
}

const styles = StyleSheet.create({ suggestions: { gap: s.sm, paddingTop: s.sm } });
