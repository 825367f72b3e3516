/*
 * Builds sample history for cheques and notes: each paper becomes one event that enters it and one
 * for each later step. The events call enterCheque and moveCheque, so ledger entries, cash
 * bookings and status checks come about as in normal use. The events of one paper share a variable
 * with its latest stored state, so the entry must be applied first and the steps in their order.
 * Dates are read from now() when an event is applied, not when the list is built.
 */
import type { ChequeNoteAction } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import { now, type Stored, withAuthor } from '../store';
import { type Cheque, enterCheque, moveCheque } from './cheques';

/**
 * A later move of a paper. The action must be open to the paper in the status that the steps
 * before it have left, or moveCheque throws.
 */
type Step = {
  /**
   * Counted back from today like that of the paper, not from its entry: entered 140 and deposited
   * 96 days ago means 44 days in between. It must be smaller than the paper's own, as a step that
   * finds no paper does nothing.
   */
  daysAgo: number;
  action: ChequeNoteAction;
  /** The cash account that it goes to or through. */
  account?: string;
  /** The current account that it is passed on to. */
  to?: string;
  note?: string;
};

/**
 * The fields taken from Cheque go into the request as they stand; the others are converted or
 * looked up on entry.
 */
type Paper = Pick<Cheque, 'direction' | 'kind' | 'serialNumber'> & {
  /** The name of the current account. */
  with: string;
  amount: number;
  daysAgo: number;
  /**
   * Days from the issue date, not from today. The note entered 260 days ago with 90 days to run
   * fell due 170 days ago, so its bounce 169 days ago comes one day later.
   */
  dueIn: number;
  drawerName?: string;
  bankName?: string;
  bankBranch?: string;
  steps?: Step[];
};

const received = { direction: 'RECEIVED', kind: 'CHEQUE', bankName: 'Örnek Bankası' } as const;
const issued = { ...received, direction: 'ISSUED' } as const;
/**
 * Must be spread after `received` or `issued`, since it replaces their kind and takes their bank
 * name away.
 */
const note = { kind: 'NOTE', bankName: undefined } as const;
const bank = { account: 'Ticari Hesap' };

/**
 * Papers without steps keep the status of their entry, so they are the ones still in the portfolio
 * or issued.
 */
const papers: Paper[] = [
  {
    ...received,
    ...note,
    with: 'Gökkuşağı İnşaat',
    serialNumber: 'S-064',
    amount: 27_600,
    daysAgo: 260,
    dueIn: 90,
    steps: [
      { daysAgo: 169, action: 'BOUNCE', note: 'Vadesinde ödenmedi' },
      { daysAgo: 167, action: 'PROTEST', note: 'Noterden protesto çekildi' },
    ],
  },
  {
    ...received,
    with: 'Şelale Termal Otel',
    serialNumber: '3305112',
    amount: 20_000,
    daysAgo: 140,
    dueIn: 60,
    drawerName: 'Şelale Turizm ve Termal İşletmeleri Anonim Şirketi',
    steps: [
      { daysAgo: 96, action: 'DEPOSIT', ...bank },
      { daysAgo: 80, action: 'COLLECT', ...bank },
    ],
  },
  {
    ...received,
    with: 'Gözde Ev Dünyası',
    serialNumber: '0718840',
    amount: 14_000,
    daysAgo: 90,
    dueIn: 100,
    bankName: 'Deneme Bankası',
    bankBranch: 'Seyhan',
    steps: [{ daysAgo: 72, action: 'ENDORSE', to: 'Toros Orman Ürünleri' }],
  },
  {
    ...received,
    with: 'Zirve Hukuk Bürosu',
    serialNumber: '5520917',
    amount: 11_250,
    daysAgo: 84,
    dueIn: 45,
    steps: [{ daysAgo: 38, action: 'BOUNCE', note: 'Hesapta karşılığı yok' }],
  },
  {
    ...received,
    with: 'Atölye Kuzey Mimarlık',
    serialNumber: '6104475',
    amount: 16_400,
    daysAgo: 49,
    dueIn: 45,
    steps: [{ daysAgo: 12, action: 'DEPOSIT', ...bank }],
  },
  { ...received, with: 'Şirin Çocuk Odaları', serialNumber: '2290316', amount: 6900, daysAgo: 30, dueIn: 30 },
  {
    ...received,
    ...note,
    with: 'Nordheim Interiors GmbH',
    serialNumber: 'W-2041',
    amount: 3200,
    daysAgo: 21,
    dueIn: 60,
  },
  {
    ...received,
    with: 'Bosfor Ofis Sistemleri',
    serialNumber: '4410728',
    amount: 85_000,
    daysAgo: 5,
    dueIn: 35,
  },
  {
    ...received,
    with: 'İpek Mobilya Galerisi',
    serialNumber: '0093315',
    amount: 42_500,
    daysAgo: 5,
    dueIn: 12,
  },
  {
    ...received,
    ...note,
    with: 'Defne Konutları Site Yönetimi',
    serialNumber: 'S-118',
    amount: 30_000,
    daysAgo: 5,
    dueIn: 60,
  },
  {
    ...issued,
    with: 'Dokuma Kumaş Sanayi',
    serialNumber: '7702038',
    amount: 31_980,
    daysAgo: 110,
    dueIn: 60,
    steps: [{ daysAgo: 50, action: 'PAY', ...bank }],
  },
  {
    ...issued,
    with: 'Parlak Vernik ve Boya',
    serialNumber: '7702039',
    amount: 12_400,
    daysAgo: 27,
    dueIn: 30,
  },
  {
    ...issued,
    ...note,
    with: 'Güven Ambalaj',
    serialNumber: 'S-007',
    amount: 1500,
    daysAgo: 18,
    dueIn: 45,
  },
  {
    ...issued,
    with: 'Marmara Sunta ve MDF',
    serialNumber: '7702041',
    amount: 110_000,
    daysAgo: 5,
    dueIn: 25,
  },
  {
    ...issued,
    with: 'Anadolu Sünger, Döşeme Malzemeleri ve Mobilya Aksesuarları Sanayi ve Ticaret Limited Şirketi',
    serialNumber: '7702042',
    amount: 9000,
    daysAgo: 2,
    dueIn: 45,
  },
];

/** The cheques and notes of the last year, each with what became of it. */
export const chequeHistory = papers.flatMap(
  ({ with: account, amount, daysAgo, dueIn, steps = [], ...paper }): HistoryEvent[] => {
    // Filled by the entry and replaced by each step; this is how one event hands the paper to the
    // next.
    let cheque: Stored<Cheque> | undefined;
    const entered: HistoryEvent = {
      daysAgo,
      apply(records, { accountant }) {
        const issueDate = turkishDay(now());
        // The nulls come before the spread, so a paper's own values win. bankName comes after it,
        // because a note carries an explicit undefined that would overwrite a null set earlier.
        const request = {
          drawerName: null,
          bankBranch: null,
          accountNumber: null,
          description: null,
          ...paper,
          bankName: paper.bankName ?? null,
          currentAccountId: findByName(records.currentAccounts, account).id,
          amount: amount.toFixed(2),
          issueDate,
          dueDate: addDays(issueDate, dueIn),
        };
        cheque = withAuthor(accountant.id, () => enterCheque(records, request));
      },
    };
    const moved = steps.map(
      ({ daysAgo, action, note, ...step }): HistoryEvent => ({
        daysAgo,
        apply(records, { accountant }) {
          // A constant keeps the check below valid inside the callback, where TypeScript would
          // again take the shared variable as possibly undefined.
          const paper = cheque;
          if (!paper) return;
          // A step that names no account leaves both ids undefined. For COLLECT and PAY moveCheque
          // then falls back to the account that the paper already has.
          const request = {
            action,
            note,
            date: turkishDay(now()),
            cashAccountId: step.account && findByName(records.cashAccounts, step.account).id,
            endorsedToId: step.to && findByName(records.currentAccounts, step.to).id,
          };
          // Keeps the moved paper, because moveCheque judges an action by the status of the object
          // it is given: COLLECT after DEPOSIT must be checked against the deposited state.
          cheque = withAuthor(accountant.id, () => moveCheque(records, paper, request));
        },
      }),
    );
    return [entered, ...moved];
  },
);
