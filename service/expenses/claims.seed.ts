/*
 * Turns a table of sample expenses into history events, one per expense. Each event submits a
 * claim as the employee who spent the money and, where the table says so, has it decided and then
 * paid. It goes through the functions that the routes call as well, so sample claims pass the same
 * status checks as real ones. The steps depend on their order, since each takes the claim that the
 * step before it returned.
 */
import { createExpenseClaimRequestSchema } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { findByName, type HistoryEvent, type Staff } from '../history';
import { textPdf } from '../pdf';
import type { CompanyRecords } from '../records';
import { now, withAuthor } from '../store';
import { decideClaim, payClaim, submitClaim } from './claims';

type Expense = {
  daysAgo: number;
  by: keyof Staff;
  description: string;
  category?: string;
  amount: string;
  /**
   * VAT contained in the amount, not added to it: 208.42 of 1250.50 leaves 1042.08 net, at 20
   * percent.
   */
  taxAmount?: string;
  hasReceipt?: boolean;
  /** What came of it. Only a claim that nobody has decided on is without. */
  decided?: { by: keyof Staff; note?: string; isRejected?: boolean };
  /** The till that has paid it back. */
  paidFrom?: string;
};

/**
 * Between them the entries end in each state that `follow` can reach: paid, rejected, approved but
 * unpaid, and still submitted.
 */
const expenses: Expense[] = [
  {
    daysAgo: 47,
    by: 'salesperson',
    description: 'Ankara fuarı için otopark ve köprü geçişi',
    amount: '640.00',
    decided: { by: 'manager' },
    paidFrom: 'Merkez Kasa',
  },
  {
    daysAgo: 21,
    by: 'storekeeper',
    description: 'Depo kapısının kilidi',
    amount: '1250.50',
    taxAmount: '208.42',
    hasReceipt: true,
    decided: { by: 'owner', note: 'Yedek anahtar muhasebeye bırakılsın' },
    paidFrom: 'Merkez Kasa',
  },
  {
    daysAgo: 13,
    by: 'salesperson',
    description: 'Telefon kılıfı',
    amount: '450.00',
    decided: { by: 'manager', note: 'Kişisel harcama', isRejected: true },
  },
  {
    daysAgo: 4,
    by: 'owner',
    description: 'Palmiye Sahil Oteli ile öğle yemeği',
    category: 'Yemek',
    amount: '3180.00',
    taxAmount: '289.09',
    hasReceipt: true,
    decided: { by: 'manager' },
  },
  {
    daysAgo: 2,
    by: 'salesperson',
    description: 'Müşteri ziyaretleri için yakıt: Konya, Karaman ve Ereğli bayileri, iki gün',
    amount: '2975.40',
    taxAmount: '495.90',
    hasReceipt: true,
  },
  { daysAgo: 1, by: 'storekeeper', description: 'Koli bandı ve etiket', amount: '385.00' },
];

function follow(records: CompanyRecords, staff: Staff, expense: Expense) {
  const { description, category, amount, taxAmount, hasReceipt, decided, paidFrom } = expense;
  // Built for each expense, but stored only when `hasReceipt` is set.
  const receipt = { name: 'Fiş.pdf', mimeType: 'application/pdf', bytes: textPdf([description, amount]) };
  const submitted = submitClaim(
    records,
    createExpenseClaimRequestSchema.parse({
      expenseDate: addDays(turkishDay(now()), -1),
      amount,
      taxAmount,
      description,
      categoryId: category && findByName(records.incomeExpenseCategories, category).id,
      receiptFileId: hasReceipt ? records.files.create(receipt).id : undefined,
    }),
  );
  // Without a decision the claim stays SUBMITTED.
  if (!decided) return;
  // This still runs under the submitter as author, so whoever decides has to be named in
  // `decidedBy`.
  const claim = decideClaim(records, submitted, {
    status: decided.isRejected ? 'REJECTED' : 'APPROVED',
    decidedBy: staff[decided.by].id,
    decisionNote: decided.note,
  });
  // `payClaim` accepts approved claims only, so an entry with `isRejected` must not have a
  // `paidFrom`; it would throw a conflict.
  if (paidFrom) payClaim(records, claim, { cashAccountId: findByName(records.cashAccounts, paidFrom).id });
}

/** What the staff has paid for the company over the last weeks. */
export const claimHistory: HistoryEvent[] = expenses.map((expense) => ({
  daysAgo: expense.daysAgo,
  // The name in `by` becomes a user id only here, when the event is applied and the staff is
  // known.
  apply: (records, staff) => withAuthor(staff[expense.by].id, () => follow(records, staff, expense)),
}));
