/*
 * Prints the journal of a period: each entry with its lines below it, and the period's totals at
 * the end. Every entry becomes one group, whose rows are the entry itself followed by its lines,
 * and the list draws either kind from the same array. A tap on an entry's row opens that entry;
 * the lines don't react.
 */
import { useRouter } from 'expo-router';
import { useQuery } from '@/data';
import { JOURNAL_ENTRY_TYPE_LABELS } from '@/domain';
import {
  accountingApi,
  type JournalBookEntry,
  type JournalBookLine,
} from '@/features/accounting/accounting-api';
import {
  date,
  EmptyState,
  GroupedList,
  joinTexts,
  KeyValue,
  money,
  Panel,
  PeriodChips,
  pullToRefresh,
  QueryView,
  ReportRow,
  usePeriod,
} from '@/ui';

/** An entry's own row, or one of its lines. */
type Row = { id: string } & ({ entry: JournalBookEntry } | { line: JournalBookLine });

/**
 * The entry's own row comes first as the heading: an entry with two lines gives three rows. Each
 * row takes the id of its record.
 */
const rowsOf = (entry: JournalBookEntry): Row[] => [
  { id: entry.id, entry },
  ...entry.lines.map((line) => ({ id: line.id, line })),
];

export default function JournalBookScreen() {
  const router = useRouter();
  const { range, chips } = usePeriod('this-month', 'whole');
  const book = useQuery(accountingApi.journalBook(range));
  // Before an answer the list is empty and the totals are undefined, which is why the footer waits
  // for the data.
  const { entries = [], totalDebit, totalCredit } = book.data ?? {};
  // The kind of a row is told by whether the "entry" property exists, so a line's row must not
  // carry one, not even undefined.
  return (
    <GroupedList
      {...pullToRefresh(book)}
      header={
        <>
          <PeriodChips {...chips} />
          <QueryView query={book}>
            {() => entries.length === 0 && <EmptyState title="Bu dönemde kesinleşmiş fiş yok" />}
          </QueryView>
        </>
      }
      groups={entries.map((entry) => ({ key: entry.id, rows: rowsOf(entry) }))}
      listFooter={
        book.data && (
          <Panel>
            <KeyValue sum label="Dönem toplamı borç" value={money(totalDebit)} emphasize />
            <KeyValue sum label="Dönem toplamı alacak" value={money(totalCredit)} emphasize />
          </Panel>
        )
      }
      testID="journal-book"
    >
      {(row) =>
        'entry' in row ? (
          <EntryRow entry={row.entry} onPress={() => router.push(`/accounting/entries/${row.id}`)} />
        ) : (
          <LineRow {...row.line} />
        )
      }
    </GroupedList>
  );
}

type EntryRowProps = { entry: JournalBookEntry; onPress: () => void };

/**
 * Missing parts are filtered out before joining, so an entry without a journalNo begins with its
 * date and no stray dash.
 */
const EntryRow = ({ entry, onPress }: EntryRowProps) => (
  <ReportRow
    strong
    title={[entry.journalNo && `${entry.journalNo}. madde`, date(entry.entryDate), entry.entryNumber]
      .filter(Boolean)
      .join(' — ')}
    subtitle={`(${JOURNAL_ENTRY_TYPE_LABELS[entry.type]}) ${entry.description}`}
    onPress={onPress}
  />
);

function LineRow({
  ledgerAccountCode,
  ledgerAccountName,
  description,
  documentNumber,
  debit,
  credit,
}: JournalBookLine) {
  // A line shows one side only. Credit "150.00" is indented and labelled "Alacak"; with credit at
  // zero the debit is shown instead, even if that is zero too.
  const isCredit = Number(credit) > 0;
  return (
    <ReportRow
      indent={isCredit ? 1 : 0}
      title={`${ledgerAccountCode} ${ledgerAccountName}`}
      subtitle={joinTexts(description, documentNumber)}
      amount={isCredit ? ['Alacak', money(credit)] : ['Borç', money(debit)]}
    />
  );
}
