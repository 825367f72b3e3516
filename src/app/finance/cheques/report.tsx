/*
 * Reports cheques and notes in groups, narrowed by direction, kind, status and due period. The
 * filters are kept twice: as they stand in the fields, and as they were last asked for, and only
 * the second set reaches the query. Each edit passes through `change`, which decides whether it
 * moves on to the report. The answer feeds the totals in the header and the groups in the list.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { useQuery } from '@/data';
import {
  CHEQUE_NOTE_DIRECTION_LABELS,
  CHEQUE_NOTE_KIND_LABELS,
  CHEQUE_NOTE_STATUS_LABELS,
  CHEQUE_REPORT_GROUP_LABELS,
  type ChequeNoteDirection,
  type ChequeNoteKind,
  type ChequeNoteStatus,
  type ChequeReportGroup,
} from '@/domain';
import { type ChequeNote, type ChequeReport, cheques } from '@/features/cheques/cheques-api';
import { turkishLowerCase } from '@/lib';
import {
  DateField,
  date,
  ENDS_TOO_EARLY,
  FieldRow,
  FilterPicker,
  FoldedFields,
  GroupedList,
  isIsoDate,
  joinTexts,
  Muted,
  money,
  Notice,
  PickerField,
  pullToRefresh,
  QueryView,
  ReportRow,
} from '@/ui';

/**
 * Both dates hold the raw text of their fields and may be empty or half typed, so they must be
 * checked before use. A choice that is undefined does not narrow the report, whereas `groupBy` has
 * to be set.
 */
type Filters = {
  groupBy: ChequeReportGroup;
  direction?: ChequeNoteDirection;
  kind?: ChequeNoteKind;
  status?: ChequeNoteStatus;
  dueFrom: string;
  dueTo: string;
};

/**
 * A date that is not complete is left out of the request, so that side of the period stays open
 * while it is being typed.
 */
const wholeDay = (typed: string) => (isIsoDate(typed) ? typed : undefined);

/**
 * ISO dates have a fixed width and run from year to day, so comparing them as text puts them in
 * the order of time. A period that starts and ends on the same day is allowed, and one with an
 * incomplete date is not judged yet.
 */
const isBackwards = ({ dueFrom, dueTo }: Filters) =>
  isIsoDate(dueFrom) && isIsoDate(dueTo) && dueFrom > dueTo;

export default function ChequeReportScreen() {
  const router = useRouter();
  const [filters, setFilters] = useState<Filters>({ groupBy: 'STATUS', dueFrom: '', dueTo: '' });
  // Until the period makes sense the report stays as it was asked for last.
  const [asked, setAsked] = useState(filters);
  // `next` is the full set of filters, not just the change. A status picked while the period runs
  // backwards therefore waits as well, and goes into the report together with the corrected date.
  const change = (next: Filters) => {
    setFilters(next);
    if (!isBackwards(next)) setAsked(next);
  };
  const { dueFrom, dueTo, ...chosen } = asked;
  // The grouping and the choices go out as they are; only the dates are replaced by their checked
  // form.
  const report = useQuery(cheques.report({ ...chosen, dueFrom: wholeDay(dueFrom), dueTo: wholeDay(dueTo) }));

  // The groups are built outside QueryView, so they have to cope with data that has not come and
  // fall back to an empty list. Loading, errors and the "nothing found" line are left to the
  // header.
  return (
    <GroupedList
      {...pullToRefresh(report)}
      header={
        <>
          <ReportFilters filters={filters} onChange={change} />
          <QueryView query={report}>
            {({ totals, groups }) => (
              <>
                <Notice>{`Toplam: ${describeTotals(totals)}`}</Notice>
                {groups.length === 0 && <Muted>Kritere uyan çek/senet yok.</Muted>}
              </>
            )}
          </QueryView>
        </>
      }
      groups={(report.data?.groups ?? []).map(({ key, label, count, totals, items }) => ({
        key,
        title: `${label} · ${count} belge`,
        subtitle: totals.map(({ amount, currency }) => money(amount, currency)).join(' + '),
        rows: items,
      }))}
      testID="cheque-report"
    >
      {(cheque) => <ChequeRow cheque={cheque} onPress={() => router.push(`/finance/cheques/${cheque.id}`)} />}
    </GroupedList>
  );
}

/**
 * There is one total per currency, and they are set side by side, since sums in different
 * currencies cannot be added. An empty list joins to an empty text, which `||` replaces and `??`
 * would let through.
 */
const describeTotals = (totals: ChequeReport['totals']) =>
  totals.map(({ count, amount, currency }) => `${count} belge · ${money(amount, currency)}`).join(' / ') ||
  'kayıt yok';

type ReportFiltersProps = { filters: Filters; onChange: (filters: Filters) => void };

function ReportFilters({ filters, onChange }: ReportFiltersProps) {
  // Lays one changed field over the current filters, so the parent gets a whole set each time. The
  // pickers can hand over null when cleared; that is turned into undefined, the only "no choice"
  // the Filters type allows.
  const change = (changed: Partial<Filters>) => onChange({ ...filters, ...changed });
  const { groupBy, direction, kind, status, dueFrom, dueTo } = filters;
  // The folded line names a date only once it is complete. The error looks at the typed filters,
  // not at those the report was asked with, because a backwards period never gets that far.
  return (
    <FoldedFields
      title="Filtreler"
      holds={joinTexts(
        CHEQUE_REPORT_GROUP_LABELS[groupBy],
        direction && CHEQUE_NOTE_DIRECTION_LABELS[direction],
        kind && CHEQUE_NOTE_KIND_LABELS[kind],
        status && CHEQUE_NOTE_STATUS_LABELS[status],
        isIsoDate(dueFrom) && `${date(dueFrom)} –`,
        isIsoDate(dueTo) && `– ${date(dueTo)}`,
      )}
    >
      <PickerField
        label="Gruplama"
        labels={CHEQUE_REPORT_GROUP_LABELS}
        value={groupBy}
        onChange={(groupBy) => change({ groupBy })}
      />
      <FieldRow>
        <FilterPicker
          label="Yön"
          labels={CHEQUE_NOTE_DIRECTION_LABELS}
          value={direction}
          onChange={(direction) => change({ direction: direction ?? undefined })}
        />
        <PickerField
          label="Tür"
          placeholder="Çek ve senet"
          allowClear
          labels={CHEQUE_NOTE_KIND_LABELS}
          value={kind}
          onChange={(kind) => change({ kind: kind ?? undefined })}
        />
      </FieldRow>
      <FilterPicker
        label="Durum"
        labels={CHEQUE_NOTE_STATUS_LABELS}
        value={status}
        onChange={(status) => change({ status: status ?? undefined })}
      />
      <FieldRow>
        <DateField label="Vade başlangıç" value={dueFrom} onChange={(dueFrom) => change({ dueFrom })} />
        <DateField
          label="Vade bitiş"
          value={dueTo}
          onChange={(dueTo) => change({ dueTo })}
          error={isBackwards(filters) ? ENDS_TOO_EARLY : null}
        />
      </FieldRow>
    </FoldedFields>
  );
}

function ChequeRow({ cheque, onPress }: { cheque: ChequeNote; onPress: () => void }) {
  const { portfolioNumber, currentAccount, direction, kind, status, endorsedTo, bankName } = cheque;
  const type = `${CHEQUE_NOTE_DIRECTION_LABELS[direction]} ${turkishLowerCase(CHEQUE_NOTE_KIND_LABELS[kind])}`;
  return (
    <ReportRow
      title={`${portfolioNumber} · ${currentAccount.name}`}
      subtitle={joinTexts(
        `Vade ${date(cheque.dueDate)}`,
        type,
        CHEQUE_NOTE_STATUS_LABELS[status],
        endorsedTo && `ciro: ${endorsedTo.name}`,
        bankName,
      )}
      amount={money(cheque.amount, cheque.currency)}
      onPress={onPress}
    />
  );
}
