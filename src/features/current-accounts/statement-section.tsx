/*
 * Shows the ledger of one account page by page, with a PDF export above it, a button for manual
 * entries and a confirmation for reversals. Two queries feed it: the page of entries, and whether
 * an opening entry exists, which decides what the manual button offers. `StatementSection` holds
 * the page, the open sheet and the entry to be reversed, while `EntryCard` only draws one entry
 * and calls back when its reversal is asked for. Each part that changes or exports something
 * depends on its own permission.
 */
import { useContext, useState } from 'react';
import { useOwnerAction } from '@/business/owning-record-row';
import { Permission, pageOf, usePermissions, useQuery } from '@/data';
import { CURRENT_ACCOUNT_TRANSACTION_TYPE_LABELS } from '@/domain';
import {
  Button,
  ButtonRow,
  ConfirmAction,
  date,
  Highlight,
  joinTexts,
  money,
  Panel,
  QueryView,
  RecordCard,
  ScrollToSectionContext,
  SectionTitle,
} from '@/ui';
import { type AccountTransaction, transactions } from './ledger-api';
import { LedgerEntrySheet, ledgerEntry } from './ledger-entry-sheet';
import { usePdfExport } from './use-pdf-export';

/**
 * `currency` is used for the amounts and balances of all the cards, as the section reads none from
 * the entries themselves.
 */
type StatementSectionProps = { accountId: string; currency: string };

/** The entries on an account, the latest first, and those that are made by hand. */
export function StatementSection({ accountId, currency }: StatementSectionProps) {
  // Counted from 1. Changing it makes `entries` read another page, and saving a manual entry sets
  // it back to 1, where the newest entries are.
  const [page, setPage] = useState(1);
  const entries = useQuery(pageOf(transactions.list(accountId), page));
  const opening = useQuery(transactions.hasOpening(accountId));
  const [adding, setAdding] = useState(false);
  // The id of the entry whose reversal is being confirmed. The dialog exists only while this is
  // set, so closing it has to clear the id.
  const [reversing, setReversing] = useState<string>();
  const { busy, exportPdf } = usePdfExport();
  const { can } = usePermissions();
  // Worked out once for the list: without this permission the cards get no `onReverse`, and so
  // offer no reversal.
  const mayReverse = can(Permission.CURRENT_ACCOUNT_REVERSE_TRANSACTION);
  const showStart = useContext(ScrollToSectionContext);

  // The buttons stand below the entries, so after a turn the section is scrolled back to its
  // start; otherwise the reader would be left at the end of the new page.
  const turnTo = (other: number) => {
    setPage(other);
    showStart();
  };
  // The key 'statement' is what `busy` is compared with to show the button as loading. With 40
  // polls and 1500 ms after each, the waits add up to 40 × 1.5 s = 60 s before the timeout
  // message, not counting the requests.
  const exportStatement = () =>
    exportPdf('statement', {
      request: { format: 'STATEMENT_PDF', accountIds: [accountId] },
      fileName: 'cari-hesap-ekstre.pdf',
      polls: 40,
      intervalMs: 1500,
      failure: 'Ekstre oluşturulamadı.',
      timeout: 'Ekstre oluşturma zaman aşımına uğradı.',
    });

  return (
    <>
      {can(Permission.CURRENT_ACCOUNT_EXPORT) && (
        <Panel>
          <SectionTitle>Ekstre Dışa Aktar</SectionTitle>
          <Button
            label="PDF Olarak Dışa Aktar"
            variant="secondary"
            loading={busy === 'statement'}
            onPress={exportStatement}
          />
        </Panel>
      )}
      {/* Where neither could be read, the entries below say it for both. */}
      {(opening.data !== undefined || (opening.error && entries.data)) && (
        <QueryView query={opening}>
          {(hasOpening) => {
            // Title, permission and sheet all come from this one value, so the button can't offer
            // one kind of entry and open another.
            const entry = ledgerEntry(hasOpening);
            // The check has to wait until here, because the permission needed depends on whether
            // an opening entry exists.
            if (!can(entry.permission)) return null;
            return (
              <>
                <Button label={entry.title} variant="secondary" onPress={() => setAdding(true)} />
                {adding && (
                  <LedgerEntrySheet
                    accountId={accountId}
                    currency={currency}
                    entry={entry}
                    onClose={() => setAdding(false)}
                    onSaved={() => setPage(1)}
                  />
                )}
              </>
            );
          }}
        </QueryView>
      )}
      <QueryView query={entries} errorTitle="Ekstre yüklenemedi." empty={{ title: 'Henüz hareket yok' }}>
        {({ items, meta: { totalPages } }) => (
          <>
            {items.map((entry) => (
              <EntryCard
                key={entry.id}
                entry={entry}
                currency={currency}
                onReverse={mayReverse ? () => setReversing(entry.id) : undefined}
              />
            ))}
            <ButtonRow>
              <Button
                label="Önceki"
                variant="secondary"
                disabled={page === 1}
                onPress={() => turnTo(page - 1)}
              />
              <Button
                label="Sonraki"
                variant="secondary"
                disabled={page >= totalPages}
                onPress={() => turnTo(page + 1)}
              />
            </ButtonRow>
          </>
        )}
      </QueryView>
      {reversing && (
        <ConfirmAction
          visible
          title="Ters Kayıt Oluştur"
          description="Bu hareketi tersine çeviren yeni bir kayıt oluşturulacak. Bu işlem geri alınamaz. Devam etmek istiyor musunuz?"
          confirmLabel="Ters Kayıt Oluştur"
          destructive
          action={() => transactions.reverse(accountId, reversing)}
          success="Ters kayıt oluşturuldu."
          fallback="Ters kayıt başarısız."
          onClose={() => setReversing(undefined)}
        />
      )}
    </>
  );
}

/**
 * `onReverse` is left out when the user may not reverse entries.
 */
type EntryCardProps = { entry: AccountTransaction; currency: string; onReverse?: () => void };

/**
 * Debits are shown with a plus; any other direction gets a minus and the error highlight. An entry
 * that belongs to another record offers the action of that record instead of a reversal. The
 * others can be reversed only if they aren't reversals themselves and haven't been reversed yet.
 */
function EntryCard({ entry, currency, onReverse }: EntryCardProps) {
  const { type, direction, amount, description, balanceAfter, createdByName, createdAt, isReversed } = entry;
  // Called for every card, even where `belongsTo` is empty, since hooks must run in the same order
  // on each render.
  const ownerAction = useOwnerAction();
  return (
    <RecordCard
      title={CURRENT_ACCOUNT_TRANSACTION_TYPE_LABELS[type]}
      amount={
        direction === 'DEBIT' ? (
          `+${money(amount, currency)}`
        ) : (
          <Highlight error>{`-${money(amount, currency)}`}</Highlight>
        )
      }
      lines={[
        description,
        joinTexts(`Bakiye: ${money(balanceAfter, currency)}`, createdByName, date(createdAt)),
      ]}
      dimmed={isReversed}
      small
      actions={[
        entry.belongsTo
          ? ownerAction(entry.belongsTo)
          : onReverse &&
            type !== 'REVERSAL' &&
            !isReversed && { label: 'Ters Kayıt', destructive: true, onPress: onReverse },
      ]}
    />
  );
}
