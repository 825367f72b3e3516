/*
 * Edits the lines of an entry inside its form. bindLines ties the form's lines to the shared
 * LineList, which is given the summary, the heading and the fields of a line from here. Changes go
 * back into the same form that the totals and the checks read, and the message for the lines as a
 * whole stands below the list.
 */
import { LineList } from '@/business/lines/line-list';
import { addLine, bindLines } from '@/business/lines/lines';
import { toOptions, useQuery } from '@/data';
import { Button } from '@/design-system';
import { JOURNAL_DOCUMENT_TYPE_LABELS } from '@/domain';
import {
  AmountField,
  DateField,
  FieldMessage,
  FieldRow,
  joinTexts,
  money,
  PickerField,
  TextField,
} from '@/ui';
import { accountingApi } from './accounting-api';
import { accountLabel } from './accounts';
import { type EntryLineDraft, isBlankLine, newEntryLine } from './entry-lines';
import type { useEntryForm } from './use-entry-form';

type EntryLineListProps = { form: ReturnType<typeof useEntryForm> };

export function EntryLineList({ form }: EntryLineListProps) {
  const accounts = useQuery(accountingApi.accounts());
  // Only postable and active accounts are offered. Until the accounts have arrived there may be no
  // options at all, hence the optional chaining in nameOf.
  const options = toOptions(
    accounts.data?.filter(({ isPostable, isActive }) => isPostable && isActive),
    accountLabel,
  );
  const lines = bindLines(form, 'lines');
  // A line whose account isn't among the options, because it was closed since, keeps its id but is
  // titled "Hesap seçin".
  const nameOf = ({ ledgerAccountId }: EntryLineDraft) =>
    options?.find(({ value }) => value === ledgerAccountId)?.label ?? 'Hesap seçin';
  // A line holds one side. Typing 100 into "Borç" changes the line to debit 100 and credit '', so
  // an earlier credit goes. Emptying a field changes that side alone, or it would wipe the amount
  // on the other. The summary picks its side by the text of the debit: when that is empty it shows
  // the credit, or 0 if there is none. The minimum of two lines matches the one in entryErrors.
  return (
    <>
      <LineList
        {...lines}
        summary={(line, position) => ({
          title: `${position}. ${nameOf(line)}`,
          detail: joinTexts(line.description, line.documentNumber),
          value: line.debit ? `Borç ${money(line.debit)}` : `Alacak ${money(line.credit || '0')}`,
        })}
        heading={(_, position) => `${position}. satır`}
        isBlank={isBlankLine}
        minLines={2}
      >
        {({ documentType }, { position, field, change }) => (
          <>
            <PickerField
              label={`${position}. satır hesap`}
              placeholder={accounts.loading ? 'Hesaplar yükleniyor…' : 'Hesap seçin'}
              searchable
              options={options}
              source={accounts}
              {...field('ledgerAccountId')}
            />
            <TextField label="Açıklama" maxLength={500} {...field('description')} />
            <FieldRow>
              <AmountField
                label="Borç"
                {...field('debit')}
                onChange={(debit) => change(debit ? { debit, credit: '' } : { debit })}
              />
              <AmountField
                label="Alacak"
                {...field('credit')}
                onChange={(credit) => change(credit ? { credit, debit: '' } : { credit })}
              />
            </FieldRow>
            <PickerField
              label="Belge türü"
              placeholder="—"
              labels={JOURNAL_DOCUMENT_TYPE_LABELS}
              allowClear
              value={documentType}
              onChange={(type) => change({ documentType: type ?? '' })}
            />
            {documentType && (
              <FieldRow>
                <TextField label="Belge no" maxLength={60} {...field('documentNumber')} />
                <DateField label="Belge tarihi" {...field('documentDate')} />
              </FieldRow>
            )}
          </>
        )}
      </LineList>
      <FieldMessage error={form.errorOf('lines')} />
      <Button
        label="Satır ekle"
        variant="secondary"
        onPress={() => lines.updateLines(addLine(newEntryLine()))}
      />
    </>
  );
}
