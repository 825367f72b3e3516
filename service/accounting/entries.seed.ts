/*
 * Fills the sample company's books with a history that agrees with its fixed assets. One event
 * opens the books, then posts purchases, sales, monthly depreciation and insurance in order of
 * date; the other leaves a corrected mistake and a draft for today. Builders such as opening, sale
 * and monthEnd only return bookings, with debits above 0 and credits below 0, and the events hand
 * these to the functions that check and store them. Accounts must exist before the first booking
 * names them.
 */
import { accumulatedDepreciationAsOf } from '@/domain';
import { addDays, addMonths, sum, turkishDay } from '@/lib';
import { bookValueOf, type FixedAsset } from '../cards/fixed-assets';
import { companyAge, type HistoryEvent } from '../history';
import { now } from '../store';
import { subsidiaryAccount } from './accounts';
import { type Booking, bookEntry, cancelEntry, draftEntry } from './entries';

/** Where the books keep the assets of a category, and what these have lost in worth. */
const assetAccounts = [
  { category: 'Makine', asset: '253', depreciation: '257.01' },
  { category: 'Kamyon', asset: '254', depreciation: '257.02' },
  { category: 'Bilgisayar', asset: '255.01', depreciation: '257.03' },
  { category: 'Özel maliyet', asset: '264', depreciation: '268' },
];

const subAccounts = {
  '255.01': 'Bilgisayarlar ve çevre birimleri',
  '257.01': 'Makinelerin birikmiş amortismanı',
  '257.02': 'Taşıtların birikmiş amortismanı',
  '257.03': 'Bilgisayarların birikmiş amortismanı',
};

/**
 * Matches by the beginning of the category, so a longer name still finds its row. An unknown or
 * absent category throws, rather than leaving an asset out of the books.
 */
function accountsOf({ category }: FixedAsset) {
  const accounts = assetAccounts.find((known) => category?.startsWith(known.category));
  if (!accounts) throw new Error(`The books have no account for assets of the category "${category}".`);
  return accounts;
}

/**
 * Dates are compared as ISO text. An asset bought after the day has lost nothing yet.
 */
const depreciationOf = (asset: FixedAsset, day: string) =>
  asset.acquisitionDate > day ? 0 : accumulatedDepreciationAsOf(bookValueOf(asset).schedule, day);

const insurance = 'İşyeri ve nakliyat sigortası';
/**
 * The opening sets 13 of these aside on 180, 104000 in all, and each month end moves 8000 to
 * expenses.
 */
const monthlyInsurance = 8000;

/** The books as they are opened: the assets, a year's insurance, and the capital that has paid for them. */
function opening(assets: readonly FixedAsset[], day: string): Booking {
  const lines = [
    { account: '180', amount: 13 * monthlyInsurance, description: insurance },
    ...assets
      .filter(({ acquisitionDate }) => acquisitionDate <= day)
      .flatMap((asset) => [
        { account: accountsOf(asset).asset, amount: Number(asset.cost), description: asset.name },
        {
          account: accountsOf(asset).depreciation,
          amount: -depreciationOf(asset, day),
          description: asset.name,
        },
      ]),
  ];
  // Takes whatever balances the rest. Insurance of 104000 and an asset of 100000 with 20000
  // written off need 184000 of capital in credit.
  const capital = { account: '500', amount: -sum(lines.map(({ amount }) => amount)) };
  return { type: 'OPENING', entryDate: day, description: 'Açılış bilançosu', lines: [...lines, capital] };
}

const purchase = (asset: FixedAsset): Booking => ({
  entryDate: asset.acquisitionDate,
  description: `${asset.name} alımı`,
  lines: [
    { account: accountsOf(asset).asset, amount: Number(asset.cost) },
    { account: '336', amount: -Number(asset.cost) },
  ],
});

function sale(asset: FixedAsset, day: string): Booking {
  const { name, cost, disposalAmount } = asset;
  const { asset: account, depreciation } = accountsOf(asset);
  const written = depreciationOf(asset, day);
  // Cost 100000 with 40000 written off, sold for 70000, gives a gain of 10000, credited to 679.
  // Sold for 50000 it is a loss of 10000, debited to 689.
  const gain = Number(disposalAmount) + written - Number(cost);
  return {
    entryDate: day,
    description: `${name} satışı`,
    lines: [
      { account: '136', amount: Number(disposalAmount) },
      { account: depreciation, amount: written },
      { account, amount: -Number(cost) },
      { account: gain < 0 ? '689' : '679', amount: -gain },
    ],
  };
}

/** What the assets have lost in worth since an earlier day, and the month's share of the insurance. */
function monthEnd(assets: readonly FixedAsset[], before: string, day: string): Booking[] {
  // The earlier value less the later one is negative, hence a credit: 10000 growing to 12000 gives
  // -2000, and the expense takes the opposite sum.
  const losses = assets
    .filter(({ disposalDate }) => !disposalDate || disposalDate > day)
    .map((asset) => ({
      account: accountsOf(asset).depreciation,
      amount: depreciationOf(asset, before) - depreciationOf(asset, day),
      description: asset.name,
    }));
  const expense = { account: '770', amount: -sum(losses.map(({ amount }) => amount)) };
  return [
    { entryDate: day, description: 'Aylık amortisman', lines: [expense, ...losses] },
    {
      entryDate: day,
      description: `${insurance}, aylık gider payı`,
      lines: [
        { account: '770', amount: monthlyInsurance },
        { account: '180', amount: -monthlyInsurance },
      ],
    },
  ];
}

/** The last days of the months from one day to another. */
function monthEnds(from: string, to: string): string[] {
  // From 2026-01-15 to 2026-03-10 this gives 31 January and 28 February. March ends after the last
  // day, so the recursion stops there.
  const end = addDays(addMonths(`${from.slice(0, 7)}-01`, 1), -1);
  return end > to ? [] : [end, ...monthEnds(addDays(end, 1), to)];
}

const keepBooks: HistoryEvent = {
  daysAgo: 1,
  apply(records) {
    const today = turkishDay(now());
    const start = addDays(today, 1 - companyAge);
    const assets = records.fixedAssets.all();
    // The sub-accounts come first, as bookings name them by code and entries are refused on
    // accounts that have others below them.
    for (const [code, name] of Object.entries(subAccounts))
      records.ledgerAccounts.create({ code, name, isActive: true });
    for (const { id, name, kind } of records.cashAccounts.all())
      subsidiaryAccount(records, kind === 'CASH' ? '100' : '102', { name, cashAccountId: id });

    // Purchases start strictly after the first day, because the opening already holds the assets
    // acquired up to and including it.
    const bookings = [
      opening(assets, start),
      ...assets.filter(({ acquisitionDate }) => acquisitionDate > start).map(purchase),
      ...assets.flatMap((asset) => (asset.disposalDate ? [sale(asset, asset.disposalDate)] : [])),
      // What was lost by the first day stands in the opening.
      ...monthEnds(start, today).flatMap((day, index, days) =>
        monthEnd(assets, days[index - 1] ?? start, day),
      ),
    ];
    // The opening may hold all that the first month has taken off the assets.
    const moving = bookings.filter(({ lines }) => lines.some(({ amount }) => amount !== 0));
    // Posting gives each entry the next journal number of its year, so bookings must go in by date
    // for the numbers to follow the calendar.
    for (const booking of moving.sort((a, b) => (a.entryDate < b.entryDate ? -1 : 1)))
      bookEntry(records, booking);
  },
};

/** What lies on the accountant's desk today: an entry that was wrong, its right one, and a draft. */
const workToday: HistoryEvent = {
  daysAgo: 0,
  apply(records) {
    const entryDate = turkishDay(now());
    const severance = (amount: number): Booking => ({
      entryDate,
      description: 'Kıdem tazminatı karşılığı',
      lines: [
        { account: '770', amount },
        { account: '472', amount: -amount },
      ],
    });
    // The wrong entry is posted before it is cancelled and keeps its journal number, so the right
    // one, a tenth of the amount, gets the next.
    cancelEntry(records, bookEntry(records, severance(184500)).id, 'Tutar yanlış girildi');
    bookEntry(records, severance(18450));
    // Stays unposted, so it has no journal number. It still has to balance: 14400 and 20 % VAT of
    // 2880 make 17280.
    draftEntry(records, {
      entryDate,
      description: 'Yazılım lisansı yenileme gideri',
      lines: [
        { account: '770', amount: 14400, documentType: 'invoice', documentNumber: 'YZL2026000418' },
        { account: '191', amount: 2880 },
        { account: '329', amount: -17280 },
      ],
    });
  },
};

export const accountingHistory = [keepBooks, workToday];
