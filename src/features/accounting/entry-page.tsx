/*
 * Shows one entry for reading: its head, the reason if it was cancelled, its main values and
 * totals, then a row for each line. Names of accounts come from a query of their own and are
 * matched by id. Users who may manage accounting also get the endings below the list; choosing one
 * sets the step that opens the confirmation sheet.
 */
import { useState } from 'react';
import { Permission, type QueryResult, usePermissions, useQuery } from '@/data';
import { JOURNAL_DOCUMENT_TYPE_LABELS, JOURNAL_ENTRY_TYPE_LABELS } from '@/domain';
import {
  date,
  EndingButtons,
  GroupedList,
  goBackTo,
  KeyValues,
  money,
  Notice,
  offeredActions,
  Panel,
  pullToRefresh,
  RecordHead,
  RefreshError,
  ReportRow,
  type ReportRowProps,
} from '@/ui';
import { accountingApi, type JournalEntry, type JournalLine } from './accounting-api';
import { accountLabel } from './accounts';
import { headOf } from './entry-head';
import { type EntryStep, EntryStepSheet, endingsOf } from './entry-step';
import { EntryTotals } from './entry-totals';

/**
 * The page draws `entry`; `query` serves to pull for a refresh, and to show and retry one that
 * failed.
 */
type EntryPageProps = { entry: JournalEntry; query: QueryResult<JournalEntry> };

/**
 * An entry that can no longer be changed, or not by this user. That which closes or opens a year has
 * a line for each customer and supplier.
 */
export function EntryPage({ entry, query }: EntryPageProps) {
  const { type, entryDate, description, cancelReason, lines } = entry;
  const { can } = usePermissions();
  const { data: accounts = [] } = useQuery(accountingApi.accounts());
  // A map, since an entry may have very many lines and searching the whole array for each row
  // would add up. It is empty until the accounts are there, and a row without a match shows "—".
  const labels = new Map(accounts.map((account) => [account.id, accountLabel(account)]));
  const [step, setStep] = useState<EntryStep>();
  // Without the permission the list is empty, and the footer isn't drawn.
  const endings = can(Permission.ACCOUNTING_MANAGE) ? offeredActions(endingsOf(entry, setStep)) : [];
  // Rows are numbered from their place, starting at "1", and that number is both the row's id and
  // the start of its title. After a deletion the user is sent back to the list of entries, as this
  // one no longer exists.
  return (
    <>
      <GroupedList
        {...pullToRefresh(query)}
        head={<RecordHead {...headOf(entry)} />}
        header={
          <>
            {query.error && <RefreshError message={query.error} onRetry={query.refresh} />}
            {cancelReason && <Notice tone="warning">{`İptal nedeni: ${cancelReason}`}</Notice>}
            <Panel>
              <KeyValues
                values={{
                  'Fiş türü': JOURNAL_ENTRY_TYPE_LABELS[type],
                  'Fiş tarihi': date(entryDate),
                  Açıklama: description,
                }}
              />
              <EntryTotals lines={lines} />
            </Panel>
          </>
        }
        groups={[
          {
            key: 'lines',
            title: 'Fiş satırları',
            rows: lines.map((line, index) => ({ id: String(index + 1), line })),
          },
        ]}
        listFooter={endings.length > 0 && <EndingButtons actions={endings} />}
        testID="entry-page"
      >
        {({ id, line }) => (
          <ReportRow
            title={`${id}. ${labels.get(line.ledgerAccountId) ?? '—'}`}
            subtitle={line.description}
            amount={amountOf(line)}
            values={valuesOf(line)}
          />
        )}
      </GroupedList>
      {step && (
        <EntryStepSheet
          entry={entry}
          step={step}
          onClose={() => setStep(undefined)}
          onDeleted={() => goBackTo('/accounting/entries')}
        />
      )}
    </>
  );
}

/**
 * Shows the one side that holds an amount. The credit is compared as a number because '0.00' is a
 * truthy text; a line with nothing on either side comes out as "Borç".
 */
const amountOf = ({ debit, credit }: JournalLine): ReportRowProps['amount'] =>
  Number(credit) === 0 ? ['Borç', money(debit)] : ['Alacak', money(credit)];

/**
 * The document type decides whether there is a "Belge" value at all. A missing number or date is
 * filtered out before joining, so it leaves no gap in the text.
 */
function valuesOf({ documentType, documentNumber, documentDate }: JournalLine): ReportRowProps['values'] {
  if (!documentType) return [];
  const type = JOURNAL_DOCUMENT_TYPE_LABELS[documentType];
  return [['Belge', [type, documentNumber, documentDate && date(documentDate)].filter(Boolean).join(' ')]];
}
