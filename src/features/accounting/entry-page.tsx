import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { JOURNAL_DOCUMENT_TYPE_LABELS, JOURNAL_ENTRY_TYPE_LABELS } from '@/domain';
import { date, goBackTo, KeyValues, money, Notice, Panel, RecordScreen, ReportRow, SectionTitle } from '@/ui';
import { accountingApi, type JournalEntry, type JournalLine } from './accounting-api';
import { accountLabel } from './accounts';
import { headOf } from './entry-head';
import { type EntryStep, EntryStepSheet, endingsOf } from './entry-step';
import { EntryTotals } from './entry-totals';

/** An entry that can no longer be changed, or not by this user. */
export function EntryPage({ entry }: { entry: JournalEntry }) {
  const { type, entryDate, description, cancelReason, lines } = entry;
  const { can } = usePermissions();
  const { data: accounts } = useQuery(accountingApi.accounts());
  const [step, setStep] = useState<EntryStep>();
  return (
    <RecordScreen
      {...headOf(entry)}
      actions={can(Permission.ACCOUNTING_MANAGE) ? endingsOf(entry, setStep) : []}
      testID="entry-page"
    >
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
      <SectionTitle>Fiş satırları</SectionTitle>
      <Panel>
        {lines.map((line, index) => {
          const account = accounts?.find(({ id }) => id === line.ledgerAccountId);
          return (
            <ReportRow
              // biome-ignore lint/suspicious/noArrayIndexKey: the lines of this entry never change
              key={index}
              title={`${index + 1}. ${account ? accountLabel(account) : '—'}`}
              subtitle={line.description}
              values={valuesOf(line)}
            />
          );
        })}
      </Panel>
      {step && (
        <EntryStepSheet
          entry={entry}
          step={step}
          onClose={() => setStep(undefined)}
          onDeleted={() => goBackTo('/accounting/entries')}
        />
      )}
    </RecordScreen>
  );
}

function valuesOf({ debit, credit, documentType, documentNumber, documentDate }: JournalLine) {
  const values: [string, string][] = [];
  if (Number(debit) !== 0) values.push(['Borç', money(debit)]);
  if (Number(credit) !== 0) values.push(['Alacak', money(credit)]);
  if (documentType) {
    const type = JOURNAL_DOCUMENT_TYPE_LABELS[documentType] ?? documentType;
    values.push([
      'Belge',
      [type, documentNumber, documentDate && date(documentDate)].filter(Boolean).join(' '),
    ]);
  }
  return values;
}
