/*
 * Shows a list whose rows can be claimed in one go, with the VAT terms folded above it and a
 * single button below. Rows come from `query`; terms, errors, busy and locked state come from the
 * caller's `form`, and the component itself keeps just the text of the last outcome. A press
 * clears that text, saves the form and lets `describe` word the answer. Callers supply the row
 * content, the filters and the labels, so one component serves different kinds of claim.
 */
import { type ReactNode, useState } from 'react';
import type { QueryResult } from '@/data';
import {
  BAD_NUMBER,
  Button,
  Explanation,
  FoldedFields,
  type Form,
  FormError,
  GroupedList,
  joinTexts,
  money,
  NOT_A_NUMBER,
  percent,
  pullToRefresh,
  QueryView,
  type QueryViewProps,
  RateField,
  Toggle,
} from '@/ui';
import type { DraftInvoice } from './claims-api';

/** How the VAT of a claim is reckoned. */
type ClaimTerms = { taxRate: string; taxIncluded: boolean };
/**
 * The rate is text, so that an emptied field stays apart from a typed zero: `requireTaxRate` gives
 * its message for '', but false, thus no error, for '20'.
 */
export const USUAL_TERMS: ClaimTerms = { taxRate: '20', taxIncluded: true };

/** An empty rate would count as 0 and make invoices without VAT. */
export const requireTaxRate = ({ taxRate }: ClaimTerms) => ({
  taxRate: taxRate === NOT_A_NUMBER ? BAD_NUMBER : !taxRate && 'KDV oranını girin.',
});

type ClaimListProps<Row, Saved> = {
  explanation: string;
  filters: ReactNode;
  query: QueryResult<Row[]>;
  empty: QueryViewProps<Row[]>['empty'];
  /**
   * Becomes the `id` of the row in the list, so it must differ between rows.
   */
  keyOf: (row: Row) => string;
  /** Claims the ticked rows. */
  form: Form<ClaimTerms, Saved>;
  includedLabel: string;
  claimLabel: string;
  /**
   * When false it blocks a new claim, but not a press while the form is locked.
   */
  canClaim: boolean;
  /** What the claim came to. */
  describe: (saved: Saved) => string;
  children: (row: Row) => ReactNode;
  testID: string;
};

/** What can be claimed, and the button that claims what is ticked. */
export function ClaimList<Row, Saved>({
  explanation,
  filters,
  query,
  empty,
  keyOf,
  form,
  includedLabel,
  claimLabel,
  canClaim,
  describe,
  children,
  testID,
}: ClaimListProps<Row, Saved>) {
  const [outcome, setOutcome] = useState<string>();
  // Without data there are no rows, which also hides the VAT fields and, unless the form has an
  // error or is locked, the button.
  const rows = query.data ?? [];
  const { taxRate, taxIncluded } = form.values;

  // The old outcome goes first, so that it can't stand beside the error of a new attempt. A falsy
  // answer from `save` leaves it empty.
  const claim = async () => {
    setOutcome(undefined);
    const answer = await form.save();
    if (answer) setOutcome(describe(answer.saved));
  };
  // `QueryView` renders nothing for loaded data, since `GroupedList` draws the rows. The footer
  // outlives the last row while the form has an error or is locked: a claim may empty the list and
  // still have something to report.
  return (
    <GroupedList
      {...pullToRefresh(query)}
      cards
      locked={form.locked}
      outcome={outcome}
      header={
        <>
          <Explanation>{explanation}</Explanation>
          {filters}
          {rows.length > 0 && (
            <FoldedFields
              title="KDV"
              holds={joinTexts(taxRate && percent(taxRate), taxIncluded ? 'Tutara dahil' : 'Tutara eklenir')}
              errors={[form.errorOf('taxRate')]}
            >
              <RateField label="KDV oranı (%)" {...form.field('taxRate')} />
              <Toggle label={includedLabel} {...form.field('taxIncluded')} />
            </FoldedFields>
          )}
          <QueryView query={query} empty={empty}>
            {() => null}
          </QueryView>
        </>
      }
      groups={[{ key: 'all', rows: rows.map((row) => ({ id: keyOf(row), row })) }]}
      footer={
        (rows.length > 0 || form.error || form.locked) && (
          <>
            <FormError form={form} />
            {(rows.length > 0 || form.locked) && (
              <Button
                label={claimLabel}
                loading={form.busy}
                disabled={!form.locked && (!canClaim || query.refreshing)}
                onPress={claim}
              />
            )}
          </>
        )
      }
      testID={testID}
    >
      {({ row }) => children(row)}
    </GroupedList>
  );
}

/** "SFT000223 (Ada Mimarlık, ₺1.200,00), …" */
export const listDrafts = (drafts: readonly DraftInvoice[]) =>
  drafts
    .map(
      ({ documentNumber, currentAccountName, total }) =>
        `${documentNumber} (${currentAccountName}, ${money(total, 'TRY')})`,
    )
    .join(', ');
