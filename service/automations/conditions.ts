import type { AutomationTrigger } from '@/domain';
import { dottedDay } from '@/lib';
import type { CurrentAccount } from '../current-accounts/accounts';
import { balanceOf } from '../current-accounts/ledger';
import { makeLink, statusOf } from '../finance/payment-links';
import { lowLevelOf, shortageOf, stockOf } from '../inventory/stock-balances';
import { moneyText } from '../money';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import { type OpenInvoice, openInvoices } from '../trade/open-invoices';
import type { Rule } from './run-rules';

/** A record that a rule acts on. */
export type Match = {
  recordId: string;
  /** Names it in what the rule tells. */
  name: string;
  account?: Stored<CurrentAccount>;
  /** What it adds to the placeholders of every message. */
  variables: Record<string, string>;
  /** Where it can be paid by card, if the company takes that. Made only for a message that names it. */
  paymentLink?: () => string | undefined;
};

const quantityText = (quantity: number) => quantity.toLocaleString('tr-TR');

/** How long a link in a message can be paid. */
const validDays = 15;

/** The link by which the invoice can be paid whole: the one that the customer has, or else a new one. */
function linkTo(
  records: CompanyRecords,
  { id, currentAccountId }: { id: string; currentAccountId: string },
  remaining: number,
) {
  if (!records.paymentGateway.isEnabled) return undefined;
  const amount = remaining.toFixed(2);
  const known = records.paymentLinks.with('tradeDocumentId', id);
  const open = known.find((link) => statusOf(link) === 'PENDING' && Number(link.amount) === remaining);
  return (open ?? makeLink(records, { currentAccountId, tradeDocumentId: id, amount, validDays })).url;
}

type Condition = (records: CompanyRecords, rule: Stored<Rule>) => Match[];

const invoices =
  (isMeant: (invoice: OpenInvoice, days: number) => boolean): Condition =>
  (records, { triggerDays }) =>
    openInvoices(records, 'SALES')
      .filter((invoice) => isMeant(invoice, triggerDays))
      .map(({ document, remaining, daysOverdue }) => ({
        recordId: document.id,
        name: document.documentNumber,
        account: records.currentAccounts.get(document.currentAccountId),
        variables: {
          belge: document.documentNumber,
          tutar: moneyText(remaining, document.currency),
          vade: dottedDay(document.dueDate ?? document.documentDate),
          gun: String(Math.abs(daysOverdue)),
        },
        paymentLink: () => linkTo(records, document, remaining),
      }));

const accounts =
  (isMeant: (account: Stored<CurrentAccount>, rule: Stored<Rule>, balance: number) => boolean): Condition =>
  (records, rule) =>
    records.currentAccounts
      .all()
      .filter((account) => isMeant(account, rule, balanceOf(records, account.id)))
      .map((account) => ({ recordId: account.id, name: account.name, account, variables: {} }));

const products =
  (shortage: 'isLow' | 'isOut'): Condition =>
  (records) =>
    records.products
      .all()
      .filter((product) => shortageOf(records, product)[shortage])
      .map((product) => ({
        recordId: product.id,
        name: product.name,
        variables: {
          urun: product.name,
          miktar: quantityText(stockOf(records, product.id).available),
          esik: quantityText(lowLevelOf(product)),
        },
      }));

/** What the triggers look for. A rule with any other one is scanned, and finds nothing here. */
export const conditions: { readonly [Trigger in AutomationTrigger]?: Condition } = {
  INVOICE_DUE_SOON: invoices(({ daysOverdue }, days) => daysOverdue <= 0 && -daysOverdue <= days),
  INVOICE_OVERDUE: invoices(({ daysOverdue }, days) => daysOverdue > 0 && daysOverdue >= days),
  NEW_CURRENT_ACCOUNT: accounts(({ createdAt }, rule) => createdAt > rule.createdAt),
  BALANCE_ABOVE: accounts((_, { triggerAmount }, balance) => balance > (triggerAmount ?? 0)),
  LOW_STOCK: products('isLow'),
  OUT_OF_STOCK: products('isOut'),
};
