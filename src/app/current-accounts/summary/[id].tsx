/*
 * Shows the statement of one current account: balances, the movements of a period, then aging and
 * whatever falls due. The account id comes from the route, and the period from the route or from
 * what the user picks; together with the toggle for reversed entries they form a single query. Its
 * answer feeds the panels in the header, the movement cards and the sections after the list. The
 * header waits for the answer inside QueryView, while the list and its footer read `data` directly
 * and stay empty until it is there.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { useQuery } from '@/data';
import { AGING_LABELS, CHEQUE_NOTE_KIND_LABELS } from '@/domain';
import { type AccountStatementData, accountSummaries } from '@/features/current-accounts/summaries-api';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  balanceText,
  type DateRange,
  date,
  FoldedFields,
  GroupedList,
  Highlight,
  joinTexts,
  KeyValue,
  KeyValues,
  labelOptions,
  Muted,
  money,
  Panel,
  PeriodFields,
  percent,
  pullToRefresh,
  QueryView,
  RecordCard,
  SectionTitle,
  SpaceBetween,
  Toggle,
  usePeriod,
} from '@/ui';

export default function AccountStatementScreen() {
  const wayTo = useWayTo();
  // The id is split off so that `requested` holds just the optional dates. The account summary
  // list puts both into its link, so the statement opens on the period the user was looking at.
  const { id, ...requested } = useLocalSearchParams<{ id: string; dateFrom?: string; dateTo?: string }>();
  const thisYear = usePeriod('this-year').range;
  // Stays undefined until the user picks a period. Until then the period is worked out on each
  // render from the link and the current year, and after that the picked one wins as a whole.
  const [chosen, setPeriod] = useState<DateRange>();
  // Each end falls back on its own: a link with dateFrom=2025-03-01 and no dateTo gives a period
  // from 1 March 2025 to the end of the this-year range. `||` is used rather than `??` so that an
  // empty text in the link falls back too.
  const period = chosen ?? {
    dateFrom: requested.dateFrom || thisYear.dateFrom,
    dateTo: requested.dateTo || thisYear.dateTo,
  };
  const [hidesReversed, setHidesReversed] = useState(false);

  // The toggle travels as the text 'true' or 'false', not as a boolean. `as const` keeps those two
  // literal types, which would otherwise widen to string.
  const query = { ...period, hideReversed: hidesReversed ? 'true' : 'false' } as const;
  const statement = useQuery(accountSummaries.statement(id, query));
  const { data } = statement;
  // The result is both the press handler and the condition for the button: when wayTo gives
  // nothing, the footer shows no button.
  const addPlan = wayTo(`/current-accounts/payment-plans/new?accountId=${id}`);

  return (
    <GroupedList
      {...pullToRefresh(statement)}
      header={
        <>
          <FoldedFields
            title="Dönem"
            holds={joinTexts(
              `${date(period.dateFrom)} – ${date(period.dateTo)}`,
              hidesReversed && 'ters kayıtlar gizli',
            )}
          >
            <PeriodFields value={period} onChange={setPeriod} />
            <Toggle label="Ters kayıtları gizle" value={hidesReversed} onChange={setHidesReversed} />
          </FoldedFields>
          <QueryView query={statement} errorTitle="Ekstre yüklenemedi.">
            {(answer) => (
              <>
                <AccountPanel {...answer} />
                <PeriodPanel {...answer} />
              </>
            )}
          </QueryView>
        </>
      }
      groups={data ? [{ key: 'movements', title: `Hareketler (${data.rows.length})`, rows: data.rows }] : []}
      listFooter={
        data && (
          <>
            <Aging {...data} />
            <Dues {...data} />
          </>
        )
      }
      footer={
        addPlan && <Button label="Ödeme / tahsilat planı oluştur" variant="secondary" onPress={addPlan} />
      }
      cards
      testID="account-statement"
    >
      {(row) => data && <MovementCard row={row} currency={data.account.currency} />}
    </GroupedList>
  );
}

/**
 * An empty legal name falls back to the short name, because `||` also skips ''. The current
 * balance is a field of its own in the answer, not the closing balance that PeriodPanel shows, so
 * the two may differ when the period ends in the past. The risk row appears only when the account
 * has a limit.
 */
function AccountPanel({ account, currentBalance, riskUsage }: AccountStatementData) {
  const { legalName, name, code, groupName, taxIdentifier, currency, riskLimit } = account;
  return (
    <Panel>
      <SectionTitle>{legalName || name}</SectionTitle>
      <Muted>{joinTexts(code, groupName, taxIdentifier)}</Muted>
      <KeyValue label="Güncel bakiye" value={balanceText(currentBalance, currency)} emphasize />
      {riskLimit && (
        <KeyValue label="Risk limiti" value={joinTexts(money(riskLimit, currency), percent(riskUsage))} />
      )}
    </Panel>
  );
}

/**
 * The dates in the labels come from the answer and not from the screen's state, so they belong to
 * the figures next to them. The opening label is used as an object key, so it must differ from the
 * other two labels, or one row would replace the other.
 */
function PeriodPanel({ account: { currency }, period }: AccountStatementData) {
  const { from, to, opening, closing, totals } = period;
  const openingLabel = `Devir (${date(from)})`;
  return (
    <Panel>
      <KeyValues
        values={{
          [openingLabel]: balanceText(opening, currency),
          'Dönem borç': money(totals.debit, currency),
          'Dönem alacak': money(totals.credit, currency),
        }}
      />
      <KeyValue label={`Bakiye (${date(to)})`} value={balanceText(closing, currency)} emphasize />
    </Panel>
  );
}

type MovementCardProps = { row: AccountStatementData['rows'][number]; currency: string };

/**
 * Shows one side of the movement: the debit with a plus unless it is zero, otherwise the credit
 * with a minus. Number() matters because an amount given as text, such as "0.00", is truthy: debit
 * "0.00" and credit "250.00" must end up as −250. The running balance is taken from the row as it
 * stands and not added up here.
 */
function MovementCard({ row, currency }: MovementCardProps) {
  const { typeLabel, documentNumber, description, debit, credit, balance, reversed } = row;
  return (
    <RecordCard
      title={joinTexts(date(row.date), typeLabel)}
      amount={
        Number(debit) !== 0 ? (
          `+${money(debit, currency)}`
        ) : (
          <Highlight success>{`−${money(credit, currency)}`}</Highlight>
        )
      }
      lines={[
        <SpaceBetween key="balance" end={balanceText(balance, currency)}>
          {joinTexts(documentNumber, description)}
        </SpaceBetween>,
      ]}
      dimmed={reversed}
    />
  );
}

/**
 * AGING_LABELS decides which buckets appear and in what order. Each bucket key is then looked up
 * in both `receivable` and `payable`, so a key added to the labels needs an amount on both sides.
 */
function Aging({ account: { currency }, aging }: AccountStatementData) {
  return (
    <>
      <SectionTitle>Vade yaşlandırma</SectionTitle>
      <Panel>
        {labelOptions(AGING_LABELS).map(({ value: bucket, label }) => (
          <KeyValue
            key={bucket}
            label={label}
            value={`${money(aging.receivable[bucket], currency)} / ${money(aging.payable[bucket], currency)}`}
          />
        ))}
        <Muted>Alacak (satış) / borç (alış)</Muted>
      </Panel>
    </>
  );
}

/** What is to be paid on a certain day. */
function Dues({ account: { currency }, openInvoices, upcomingInstallments, cheques }: AccountStatementData) {
  // Called once here, outside the loops, because a hook may not run inside map; the function it
  // returns is free of that rule. Each of the three sections shows its title only when its list
  // has entries, so an empty one leaves no heading behind.
  const wayTo = useWayTo();
  return (
    <>
      {openInvoices.length > 0 && <SectionTitle>{`Açık faturalar (${openInvoices.length})`}</SectionTitle>}
      {openInvoices.map(({ id, documentNumber, dueDate, remaining, daysOverdue }) => (
        <RecordCard
          key={id}
          title={joinTexts(documentNumber, `vade ${date(dueDate)}`)}
          amount={money(remaining, currency)}
          lines={[
            daysOverdue > 0 && (
              <Muted key="overdue">
                <Highlight error>{`${daysOverdue} gün gecikti`}</Highlight>
              </Muted>
            ),
          ]}
        />
      ))}

      {upcomingInstallments.length > 0 && <SectionTitle>Plan taksitleri</SectionTitle>}
      {upcomingInstallments.map(({ id, planId, planNumber, dueDate, remaining, overdue }) => (
        <RecordCard
          key={id}
          title={<Highlight error={overdue}>{joinTexts(planNumber, date(dueDate))}</Highlight>}
          amount={<Highlight error={overdue}>{money(remaining, currency)}</Highlight>}
          onPress={wayTo(`/current-accounts/payment-plans/${planId}`)}
        />
      ))}

      {cheques.length > 0 && <SectionTitle>Çek / senet</SectionTitle>}
      {cheques.map(({ id, kind, number, dueDate, amount }) => (
        <RecordCard
          key={id}
          title={joinTexts(`${CHEQUE_NOTE_KIND_LABELS[kind]} ${number ?? ''}`.trim(), date(dueDate))}
          amount={money(amount, currency)}
        />
      ))}
    </>
  );
}
