/*
 * Opens customer and supplier accounts, works out what a member may see of them, and serves the
 * routes that list, change and number them. A listed row is the stored account plus values worked
 * out on each read from the ledger and the categories, and the list filters test that row, not the
 * bare record. The card of one account builds on the same row and adds the names behind its ids.
 * Changes pass through the request schemas first, and a change of currency also has to pass a
 * check against the records booked on the account.
 */
import type { z } from 'zod';
import {
  bulkPaymentTermRequestSchema,
  bulkStatusUpdateRequestSchema,
  type CurrentAccountStatus,
  createCurrentAccountRequestSchema,
  currentAccountListQuerySchema,
  type SetCustomFieldValueRequest,
  setCurrentAccountCustomFieldsRequestSchema,
  updateCurrentAccountRequestSchema,
} from '@/domain';
import { readCustomValue } from '../company/custom-fields';
import { nextNumber, takeNumber } from '../company/numbering';
import { invalidField } from '../http';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { get, type MemberContext, post, requireMember } from '../route';
import type { Stored } from '../store';
import { groupLine } from './groups';
import { balanceOf, transactionsOf } from './ledger';

/**
 * What the request gives, plus three fields that openAccount sets itself: a new account starts
 * active, with a number from the company's sequence and no custom values.
 */
export type CurrentAccount = z.output<typeof createCurrentAccountRequestSchema> & {
  code: string;
  status: CurrentAccountStatus;
  customFields: SetCustomFieldValueRequest[];
};

/**
 * Builds the account but does not store it; the caller creates the record, and the import may put
 * another code in place of this one first. The request is spread first, so the fields below it win
 * over anything of the same name in it.
 */
export const openAccount = (
  records: CompanyRecords,
  request: z.output<typeof createCurrentAccountRequestSchema>,
): CurrentAccount => ({
  ...request,
  code: takeNumber(records, 'CURRENT_ACCOUNT'),
  status: 'ACTIVE',
  customFields: [],
});

/** Amounts on an account are in its currency, and would come to something else in another. */
export function requireSameCurrency(
  records: CompanyRecords,
  { id, currency }: Stored<CurrentAccount>,
  changes: Pick<Partial<CurrentAccount>, 'currency'>,
) {
  // A change that leaves the currency out, or repeats the present one, passes without a look at
  // the records.
  if (changes.currency === undefined || changes.currency === currency) return;
  const inUse = [
    transactionsOf(records, id),
    records.tradeDocuments.with('currentAccountId', id),
    records.paymentPlans.with('currentAccountId', id),
    records.paymentLinks.with('currentAccountId', id),
    records.paymentSubscriptions.with('currentAccountId', id),
  ];
  // One entry in one of these lists is enough to fix the currency: an account with no transactions
  // but a single payment link is refused too.
  if (inUse.every((entries) => entries.length === 0)) return;
  throw invalidField(
    'currency',
    `Carinin kayıtları ${currency} cinsinden; para birimi artık değiştirilemez.`,
  );
}

/**
 * The limit itself is still within bounds: with a limit of 1000, a balance of 1000 is normal and
 * 1000.01 is risky. Without a limit no balance is risky.
 */
export const isRisky = ({ riskLimit }: CurrentAccount, balance: number) =>
  Boolean(riskLimit) && balance > Number(riskLimit);

/** The balance in percent of the limit; null without one. */
export const riskUsageOf = ({ riskLimit }: CurrentAccount, balance: number) =>
  Number(riskLimit) > 0 ? Math.max(0, Math.round((100 * balance) / Number(riskLimit))) : null;

function accountRow(account: Stored<CurrentAccount>, { records, can }: MemberContext) {
  // Stays a number here, because the risk status is worked out even for a member who may not see
  // the balance; that member gets null in its place.
  const balance = balanceOf(records, account.id);
  return {
    ...account,
    groupIds: groupLine(records, account.groupId).map(({ id }) => id),
    balance: can('currentAccount.viewBalance') ? balance.toFixed(2) : null,
    riskStatus: isRisky(account, balance) ? 'RISKY' : 'NORMAL',
    lastTransactionDate: transactionsOf(records, account.id).at(-1)?.date ?? null,
  };
}

function accountCard(account: Stored<CurrentAccount>, context: MemberContext) {
  const { records, service } = context;
  const { tagIds, groupId, paymentTermId, branchId, salesRepId } = account;
  // The row is spread whole, so the card hides the balance by the same rule as the list. A tag
  // that is no longer found drops out of the list instead of leaving a gap.
  return {
    ...accountRow(account, context),
    groupName: records.accountGroups.find(groupId ?? '')?.name,
    paymentTermName: records.paymentTerms.find(paymentTermId ?? '')?.name,
    branchName: records.branches.find(branchId ?? '')?.name,
    salesRepName: service.nameOf(salesRepId),
    tags: tagIds.flatMap((id) => records.accountTags.find(id) ?? []),
  };
}

/** Changes many accounts alike. */
function changeAll({ currentAccounts }: CompanyRecords, ids: string[], changes: Partial<CurrentAccount>) {
  for (const id of ids) currentAccounts.update(id, changes);
}

function setCustomFields({ records, param, body }: MemberContext) {
  const account = records.currentAccounts.get(param('id'));
  // Keyed by field, so a new value replaces the old one in its place, and fields that the request
  // leaves out keep what they had.
  const values = new Map(account.customFields.map((field) => [field.fieldDefinitionId, field]));
  for (const { fieldDefinitionId, value } of body(setCurrentAccountCustomFieldsRequestSchema)) {
    const field = records.customFields.get(fieldDefinitionId);
    values.set(fieldDefinitionId, { fieldDefinitionId, value: readCustomValue(field, value) });
  }
  // A null value clears a field: it overwrites the old entry in the map and is then dropped here,
  // so no nulls are stored.
  const customFields = [...values.values()].filter(({ value }) => value !== null);
  return records.currentAccounts.update(account.id, { customFields });
}

export const accountRoutes = [
  ...resource('current-accounts', {
    collection: ({ currentAccounts }) => currentAccounts,
    view: accountRow,
    card: accountCard,
    can: {
      read: 'currentAccount.view',
      create: 'currentAccount.create',
      update: 'currentAccount.update',
      delete: 'currentAccount.delete',
    },
    query: currentAccountListQuerySchema,
    search: ({ name, code, taxIdentifier, phone }) => [name, code, taxIdentifier, phone],
    filters: {
      ids: ({ id }, ids) => ids.includes(id),
      // With those of the categories below it.
      groupId: ({ groupIds }, groupId) => groupIds.includes(groupId),
      tagId: ({ tagIds }, tagId) => tagIds.includes(tagId),
      // A hidden balance is null and counts as 0 here, so this filter and the one for the
      // direction tell such a member nothing about it.
      hasBalance: ({ balance }) => Number(balance) !== 0,
      // Compares text: a full timestamp sorts after its own bare date, so the first day is
      // included. The upper bound has to cut the time off, or the last day would fall out.
      dateFrom: ({ createdAt }, from) => createdAt >= from,
      dateTo: ({ createdAt }, to) => createdAt.slice(0, 10) <= to,
      lastTransactionFrom: ({ lastTransactionDate: date }, from) => date !== null && date >= from,
      lastTransactionTo: ({ lastTransactionDate: date }, to) => date !== null && date <= to,
      balanceDirection: ({ balance }, side) => (side === 'DEBIT' ? Number(balance) > 0 : Number(balance) < 0),
    },
    sortBy: ({ name }) => name,
    create: ({ records, body }) => openAccount(records, body(createCurrentAccountRequestSchema)),
    update({ records, body }, account) {
      const changes = body(updateCurrentAccountRequestSchema);
      // Has to throw before the changes are returned, since what is returned is what gets saved.
      requireSameCurrency(records, account, changes);
      return changes;
    },
    // Transactions refer to their account by id, so an account that has any must stay.
    deletable: ({ id }, { records }) => transactionsOf(records, id).length === 0,
  }),
  get('current-accounts/next-code', requireMember('currentAccount.view'), ({ records }) => ({
    code: nextNumber(records, 'CURRENT_ACCOUNT'),
  })),
  post('current-accounts/bulk/status', requireMember('currentAccount.update'), ({ records, body }) => {
    const { accountIds, status } = body(bulkStatusUpdateRequestSchema);
    changeAll(records, accountIds, { status });
  }),
  post(
    'current-account-tools/bulk/payment-term',
    requireMember('currentAccount.update'),
    ({ records, body }) => {
      const { accountIds, paymentTermId } = body(bulkPaymentTermRequestSchema);
      changeAll(records, accountIds, { paymentTermId });
      return { updated: accountIds.length };
    },
  ),
  post('current-accounts/:id/custom-fields', requireMember('currentAccount.update'), setCustomFields),
];
