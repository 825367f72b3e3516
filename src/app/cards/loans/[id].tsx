/*
 * Shows one loan with its remaining debt, terms, repayment plan and payments, and offers paying an
 * instalment, closing early or cancelling. The loaded loan decides what is offered: status,
 * permissions and the payments made so far are combined on the page. One state value says which
 * dialog is open, and for a payment it holds the instalment's id, so the instalment itself is
 * looked up again in the current loan on each render. The terms, plan and payments are plain views
 * of the same loan object.
 */
import CheckCheck from 'lucide-react-native/icons/check-check';
import { useState } from 'react';
import { Permission, usePermissions } from '@/data';
import { LOAN_REPAYMENT_LABELS, LOAN_STATUS_LABELS, roundMoney } from '@/domain';
import { type LoanDetail, loans } from '@/features/cards/assets-and-loans-api';
import { LoanPaymentSheet } from '@/features/cards/loan-payment-sheet';
import { isOpen, LOAN_STATUS_TONES, shownStatus } from '@/features/cards/loan-status';
import {
  ConfirmAction,
  date,
  EnumBadge,
  joinTexts,
  KeyValues,
  money,
  Panel,
  percent,
  RecordRoute,
  RecordScreen,
  ReportRow,
  SectionTitle,
  StatTile,
  StatTiles,
} from '@/ui';

export default function LoanScreen() {
  return <RecordRoute read={loans.get}>{(loan) => <LoanPage loan={loan} />}</RecordRoute>;
}

/**
 * Holds the rules for what may be done and leaves the display to the parts below. In the cancel
 * dialog, the text about reversing the disbursement appears when there is a cash account and
 * disburse is not false; a missing disburse therefore counts as disbursed.
 */
function LoanPage({ loan }: { loan: LoanDetail }) {
  const { id, code, name, status, currency, termMonths, paidCount, installments, payments } = loan;
  const { can } = usePermissions();
  // Covers both a normal instalment and early closing, as each takes money from an account. An
  // active loan is required as well as the permission.
  const mayPay = can(Permission.CASH_TRANSACT) && status === 'ACTIVE';
  // A single payment is enough to rule out cancelling. It needs a different permission from
  // paying, so a user may have one action without the other.
  const mayCancel = can(Permission.CASH_MANAGE) && status !== 'CANCELLED' && payments.length === 0;
  // Takes the first open instalment in the order given, so the plan must come sorted by sequence
  // for the button to offer the earliest one. With 1 and 2 paid it offers the third; with none
  // open, the button is left out.
  const next = installments.find(isOpen);
  /** By its id, the instalment that the sheet was opened for: the next one is another. */
  const [open, setOpen] = useState<'close' | 'cancel' | { pay: string }>();
  const close = () => setOpen(undefined);
  // The instalment is searched for by id and must still be open. Say the sheet was opened for the
  // third: once the reloaded loan shows it as no longer open, this becomes undefined and the sheet
  // goes away, instead of moving on to the fourth and inviting a second payment. For 'close' and
  // 'cancel' the state is text, so nothing is looked up.
  const paying =
    typeof open === 'object'
      ? installments.find((instalment) => instalment.id === open.pay && isOpen(instalment))
      : undefined;

  return (
    <RecordScreen
      title={name}
      subtitle={code}
      badge={<EnumBadge value={status} labels={LOAN_STATUS_LABELS} tones={LOAN_STATUS_TONES} />}
      next={
        mayPay && next && { label: `${next.sequence}. taksiti öde`, onPress: () => setOpen({ pay: next.id }) }
      }
      actions={[
        mayPay && { label: 'Erken kapat', icon: CheckCheck, onPress: () => setOpen('close') },
        mayCancel && { label: 'İptal et', destructive: true, onPress: () => setOpen('cancel') },
      ]}
    >
      <StatTiles>
        <StatTile
          label="Kalan anapara"
          value={money(loan.remainingPrincipal, currency)}
          hint={`Kalan toplam ${money(loan.remainingTotal, currency)}`}
        />
        <StatTile
          label="Ödenen"
          value={money(loan.paidTotal, currency)}
          hint={`${paidCount}/${termMonths} taksit`}
        />
      </StatTiles>
      <Terms loan={loan} />
      <Installments loan={loan} />
      {payments.length > 0 && <Payments loan={loan} />}
      {paying && <LoanPaymentSheet loan={loan} instalment={paying} onClose={close} />}
      {open === 'close' && status === 'ACTIVE' && <LoanPaymentSheet loan={loan} onClose={close} />}
      <ConfirmAction
        visible={open === 'cancel'}
        title="Kredi iptal edilsin mi?"
        description={
          loan.cashAccountId && loan.disburse !== false
            ? 'Ödeme planı iptal edilir; kullanım tutarı banka hesabından ters kayıtla çıkarılır.'
            : 'Ödeme planı iptal edilir.'
        }
        confirmLabel="İptal et"
        destructive
        reasonLabel="İptal nedeni"
        reasonMinLength={3}
        action={(reason) => loans.cancel(id, reason)}
        success="Kredi iptal edildi."
        fallback="İptal edilemedi."
        onClose={close}
      />
    </RecordScreen>
  );
}

type LoanProps = { loan: LoanDetail };

/**
 * The three rates are shown side by side as given, without being added up. The yearly cost is
 * tested against undefined, so a cost of 0 is still shown and just a missing one is left out.
 */
function Terms({ loan }: LoanProps) {
  const { currency, principal, fees, annualRate, bsmvRate, kkdfRate, effectiveAnnualCost } = loan;
  // Fees are mentioned when there are any: "0.00" is zero as a number and adds nothing, while
  // "150.00" puts the amount in brackets after the principal. The leading space belongs to this
  // text because it is joined on directly.
  const feesText = Number(fees) === 0 ? '' : ` (masraf ${money(fees, currency)})`;
  return (
    <Panel>
      <KeyValues
        values={{
          'Banka / hesap': joinTexts(loan.bankName, loan.cashAccountName),
          Tutar: money(principal, currency) + feesText,
          Faiz: `${percent(annualRate)} · BSMV ${percent(bsmvRate)} · KKDF ${percent(kkdfRate)}`,
          'Ödeme tipi': joinTexts(LOAN_REPAYMENT_LABELS[loan.repayment], `${loan.termMonths} ay`),
          'Yıllık maliyet': effectiveAnnualCost !== undefined && percent(effectiveAnnualCost),
          'İptal nedeni': loan.cancelReason,
        }}
      />
    </Panel>
  );
}

/**
 * Lists the whole plan, paid instalments included, in the order the loan gives them.
 */
function Installments({ loan }: LoanProps) {
  const { installments, currency } = loan;
  return (
    <Panel>
      <SectionTitle>Ödeme planı</SectionTitle>
      {installments.map((instalment) => {
        // Interest and tax are shown as one figure. They are turned into numbers before adding, as
        // the texts "0.1" and "0.2" would join into "0.10.2", and the sum is rounded because it
        // comes to 0.30000000000000004 otherwise.
        const { id, sequence, dueDate, principal, interest, tax, total } = instalment;
        // The label and tone depend on the loan as well as on the instalment, so both are passed
        // on; the same helper module supplies isOpen and the status tones above.
        const { label, tone } = shownStatus(loan, instalment);
        return (
          <ReportRow
            key={id}
            title={`${sequence}. ${joinTexts(date(dueDate), label)}`}
            tone={tone}
            amount={['Taksit', money(total, currency)]}
            values={[
              [
                'Anapara / faiz+vergi',
                `${money(principal, currency)} / ${money(roundMoney(Number(interest) + Number(tax)), currency)}`,
              ],
            ]}
          />
        );
      })}
    </Panel>
  );
}

/**
 * An early closing is named as such, since it does not stand for one instalment. Other payments
 * give their instalment's number when they have one, and otherwise the title is the date alone.
 * The page leaves this part out when there are no payments, so it has no empty text.
 */
function Payments({ loan: { payments, currency } }: LoanProps) {
  return (
    <Panel>
      <SectionTitle>Ödemeler</SectionTitle>
      {payments.map((payment) => (
        <ReportRow
          key={payment.id}
          title={joinTexts(
            date(payment.paymentDate),
            payment.kind === 'EARLY_CLOSE'
              ? 'Erken kapama'
              : payment.installmentSequence && `${payment.installmentSequence}. taksit`,
          )}
          subtitle={joinTexts(payment.cashAccountName, payment.documentNumber)}
          amount={money(payment.amount, currency)}
        />
      ))}
    </Panel>
  );
}
