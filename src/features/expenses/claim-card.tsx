/*
 * Shows an expense claim as a card and offers the actions that the claim's own flags allow.
 * Opening the receipt and cancelling run through the card's action state, while paying has its own
 * state in the nested payment part. That part reads the cash accounts, settles on one and sends
 * its id with the claim's.
 */
import { useState } from 'react';
import { ShortTill } from '@/business/cash-account-field';
import { Decision } from '@/business/decision';
import { openFetchedAddress } from '@/business/open-fetched-address';
import { finance, Permission, toOptions, usePermissions, useQuery } from '@/data';
import { EXPENSE_CLAIM_STATUS_LABELS } from '@/domain';
import { Button, date, EnumBadge, joinTexts, money, PickerField, RecordCard, useAction } from '@/ui';
import { type ExpenseClaim, expenseClaims } from './expenses-api';

/**
 * Has to cover the statuses that a badge can show; a new one needs its tone here.
 */
const TONES = { SUBMITTED: 'warning', APPROVED: 'info', REJECTED: 'error', PAID: 'success' } as const;

/** A claim, with what the user may do about it. */
export function ClaimCard({ claim }: { claim: ExpenseClaim }) {
  const { id, description, status, amount, currency, requestedByName, expenseDate, categoryName } = claim;
  const { decidedByName, decisionNote, hasReceipt, canDecide, canPay, canCancel } = claim;
  const { busy, run } = useAction();

  // The address is fetched at the press, not when the card is drawn. The name given to run is what
  // busy is compared with, so only the pressed button shows as busy.
  const openReceipt = () =>
    run('receipt', () => openFetchedAddress(async () => (await expenseClaims.receiptUrl(id).fetch()).url), {
      fallback: 'Fiş açılamadı.',
    });
  const cancel = () => run('cancel', () => expenseClaims.cancel(id));

  return (
    <RecordCard
      title={description}
      amount={money(amount, currency)}
      badge={<EnumBadge value={status} labels={EXPENSE_CLAIM_STATUS_LABELS} tones={TONES} />}
      lines={[
        joinTexts(requestedByName, date(expenseDate), categoryName),
        decidedByName && (decisionNote ? `${decidedByName}: “${decisionNote}”` : decidedByName),
      ]}
      actions={[
        hasReceipt && { label: 'Fişi aç', busy: busy === 'receipt', onPress: openReceipt },
        canCancel && {
          label: 'Geri çek',
          destructive: true,
          busy: busy === 'cancel',
          onPress: cancel,
        },
      ]}
    >
      {canDecide && (
        <Decision
          decide={(verdict, note) => expenseClaims.decide(id, verdict, note ? { note } : {})}
          disabled={busy === 'cancel'}
        />
      )}
      {canPay && <Payment claim={claim} />}
    </RecordCard>
  );
}

/** Pays the employee back out of a till or bank account in lira. */
function Payment({ claim }: { claim: ExpenseClaim }) {
  const { can } = usePermissions();
  // Paying touches both a claim and a till, so one permission alone is not enough. Without both
  // the summary is not read, no account is found and the button stays disabled.
  const mayPay = can(Permission.EXPENSE_CLAIM_APPROVE) && can(Permission.CASH_TRANSACT);
  const summary = useQuery(finance.cash.summary(), { enabled: mayPay });
  // Closed accounts and those in other currencies are left out; undefined until the summary has
  // arrived.
  const accounts = summary.data?.accounts.filter(({ isActive, currency }) => isActive && currency === 'TRY');
  const [chosen, choose] = useState<string | null>(null);
  // Falls back to the first account while nothing is chosen, and also if the chosen one is no
  // longer in the list.
  const account = accounts?.find(({ id }) => id === chosen) ?? accounts?.[0];
  const { busy, run } = useAction();

  const pay = (accountId: string) => run('pay', () => expenseClaims.pay(claim.id, accountId));
  return (
    <>
      <PickerField
        label="Ödenecek kasa/banka"
        value={account?.id}
        options={toOptions(accounts, ({ name }) => name)}
        source={summary}
        onChange={choose}
      />
      <ShortTill accountId={account?.id} taken={claim.amount} />
      <Button
        label="Öde ve gidere işle"
        loading={busy !== null}
        disabled={!account}
        onPress={() => account && pay(account.id)}
      />
    </>
  );
}
