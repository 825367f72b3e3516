/*
 * Works out late interest on overdue sales invoices and bills the ticked ones. The terms exist
 * twice: as typed in the fields, and as last found complete, which is what the query and the
 * request use. Ticked rows and tax terms join them in the form's request. The button is held back
 * while the typed terms are incomplete, so what is billed matches what the fields show.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { createLateInterestSchema, lateInterestQuerySchema } from '@/domain';
import { ClaimList, listDrafts, requireTaxRate, USUAL_TERMS } from '@/features/claims/claim-list';
import { claims, type LateInterest } from '@/features/claims/claims-api';
import { sum } from '@/lib';
import {
  DateField,
  date,
  FieldRow,
  Highlight,
  money,
  RateField,
  RecordCard,
  type RecordCardProps,
  useForm,
  useTickedRows,
  useToday,
  WholeNumberField,
} from '@/ui';

/** As many as the service takes at once. */
const MAX_INVOICES = 500;

/**
 * The rate stays text, as typed in its field, while the days of grace are a number.
 */
type Terms = { asOf: string; monthlyRate: string; graceDays: number };

const isComplete = (terms: Terms) => lateInterestQuerySchema.safeParse(terms).success;
/**
 * Checks one field by its own rule, so that an error stands under the field that caused it and not
 * under both.
 */
const isGood = (terms: Terms, name: keyof Terms) =>
  lateInterestQuerySchema.shape[name].safeParse(terms[name]).success;

export default function LateInterestScreen() {
  const { can } = usePermissions();
  const usual: Terms = { asOf: useToday('turkey'), monthlyRate: '3', graceDays: 0 };
  // Holds only the fields that were changed. With just the rate set to 4, the date and the days of
  // grace still come from the usual terms.
  const [typed, setTyped] = useState<Partial<Terms>>({});
  const terms = { ...usual, ...typed };
  // While the terms are being typed the list stays as it was asked for last.
  const [lastComplete, setLastComplete] = useState(typed);
  // Equal to the typed terms whenever those are complete. If a rate of 4 was accepted and the next
  // input is not, the field shows the new input while the list stays at 4.
  const asked = { ...usual, ...lastComplete };
  const change = (changes: Partial<Terms>) => {
    const next = { ...typed, ...changes };
    setTyped(next);
    // The usual terms are merged in before the check, since the changes alone may lack fields the
    // schema asks for.
    if (isComplete({ ...usual, ...next })) setLastComplete(next);
  };

  const read = claims.lateInterest(asked);
  const invoices = useQuery(read);
  const { ticked, tick } = useTickedRows(invoices.data, {
    keyOf: ({ documentId }) => documentId,
    // Every invoice starts out ticked; the user takes away those that are not to be billed.
    isTickedFirst: () => true,
    filters: read.key,
    limit: MAX_INVOICES,
  });
  const form = useForm({
    initialValues: USUAL_TERMS,
    schema: createLateInterestSchema,
    // Uses the terms of the list on screen, not the typed ones, so the request names the same
    // date, rate and grace that produced the interest shown.
    toRequest: (tax) => ({ ...asked, documentIds: ticked.map(({ documentId }) => documentId), ...tax }),
    validate: requireTaxRate,
    submit: (request) => claims.chargeInterest(request, read.key),
    fallback: 'Vade farkı faturası oluşturulamadı.',
  });
  // Serves the button label alone. The request carries document ids and terms but no amounts.
  const interest = sum(ticked.map((row) => Number(row.interest)));

  return (
    <ClaimList
      explanation="Vadesi geçen TL satış faturalarının ödenmemiş bakiyesine aylık basit faiz. Seçtiklerinize cari başına taslak vade farkı faturası kesilir."
      filters={
        <>
          <DateField label="Hesap tarihi" value={terms.asOf} onChange={(asOf) => change({ asOf })} />
          <FieldRow>
            <RateField
              label="Aylık faiz (%)"
              value={terms.monthlyRate}
              onChange={(monthlyRate) => change({ monthlyRate })}
              error={isGood(terms, 'monthlyRate') ? null : '0,01 ile 50 arasında bir oran girin.'}
            />
            <WholeNumberField
              label="Muafiyet (gün)"
              placeholder="0"
              value={terms.graceDays}
              onChange={(graceDays) => change({ graceDays })}
              error={isGood(terms, 'graceDays') ? null : 'En çok 365 gün girin.'}
            />
          </FieldRow>
        </>
      }
      query={invoices}
      empty={{
        title: 'Vade farkı yok',
        description: 'Bu tarihte vadesi geçmiş ödenmemiş satış faturası yok.',
      }}
      keyOf={({ documentId }) => documentId}
      form={form}
      includedLabel="Tutar KDV dahil"
      claimLabel={`Vade farkı faturası kes (${ticked.length}) · ${money(interest, 'TRY')}`}
      canClaim={can(Permission.SALES_MANAGE) && ticked.length > 0 && isComplete(terms)}
      describe={({ documents }) => `Taslak vade farkı faturası: ${listDrafts(documents)}.`}
      testID="late-interest"
    >
      {(row) => <InterestCard row={row} asOf={asked.asOf} ticking={tick(row)} />}
    </ClaimList>
  );
}

type InterestCardProps = {
  row: LateInterest;
  /**
   * The date the list was asked for, which may differ from the one in the field while the terms
   * are incomplete.
   */
  asOf: string;
  ticking: Pick<RecordCardProps, 'checked' | 'onPress'>;
};

/**
 * The period shown ends at the row's own end date if it has one, and otherwise at the date of the
 * calculation.
 */
function InterestCard({ row, asOf, ticking }: InterestCardProps) {
  const router = useRouter();
  const { documentId, documentNumber, currentAccountName, dueDate, remaining, interest } = row;
  return (
    <RecordCard
      {...ticking}
      title={currentAccountName}
      name={documentNumber}
      amount={<Highlight success>{money(interest, 'TRY')}</Highlight>}
      lines={[
        `${documentNumber} · vade ${date(dueDate)} · kalan ${money(remaining, 'TRY')}`,
        `${date(row.startDate)} – ${date(row.until ?? asOf)} · ${row.days} gün`,
      ]}
      actions={[{ label: 'Faturayı aç', onPress: () => router.push(`/finance/trade/${documentId}`) }]}
    />
  );
}
