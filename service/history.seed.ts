/*
 * Makes up the past of the seeded companies by booking it anew through the functions for documents
 * and cash. Deals, habits and expenses are first turned into events that only say how many days
 * ago they happened. replayHistory then applies them from the oldest to the newest under a clock
 * set to their day, and they take their dates from now(). Applied outside of it, they would be
 * dated by whatever the clock says. Invoices and their payments share a variable, so the invoice
 * has to come first.
 */
import { createTradeDocumentRequestSchema, type TradeDocumentKind } from '@/domain';
import { addDays, turkishDay } from '@/domain/core/calendar';
import { bookCash } from './cash';
import type { Opening } from './current-accounts/accounts.seed';
import type { CompanyRecords } from './records';
import { now, type Stored, withTime } from './store';
import { createDocument, type TradeDocument, totalsOf } from './trade/documents';
import { postDocument } from './trade/posting';

/** How many days ago the companies opened their books. */
export const companyAge = 365;

/** Something that happened so many days ago. */
export type HistoryEvent = { daysAgo: number; apply: (records: CompanyRecords) => void };

/**
 * The days of a payment count back from today as well, not from the invoice: a deal of 82 days ago
 * paid 65 days ago was paid after 17 days. A payment needs a number no higher than its deal's, or
 * it would come up before there is an invoice.
 */
export type Deal = {
  daysAgo: number;
  /** The name of the current account. */
  with: string;
  /** Days from the document to its due date. */
  dueIn: number;
  /** Quantities by product, at the prices of the product cards. */
  lines?: Record<string, number>;
  /** Prices by what was made or bought to order, which no product card stands for. */
  toOrder?: Record<string, number>;
  /** When which share of the invoice was paid, and into or from which cash account. */
  paid?: { daysAgo: number; share?: number; by?: string }[];
};

/**
 * Takes the first record with exactly this name. It throws rather than returning nothing, so that
 * a misspelt name in the history stops the replay instead of leaving a gap in the books.
 */
export function findByName<T extends { name: string }>(
  records: { all(): Stored<T>[] },
  name: string,
): Stored<T> {
  const record = records.all().find((one) => one.name === name);
  if (!record) throw new Error(`The history speaks of "${name}", which there isn't.`);
  return record;
}

/** What a unit of the other currencies is worth in lira. */
const exchangeRates: Record<string, string> = { EUR: '48.25', USD: '41.5' };

/** Writes a deal down as a draft of this kind. */
export function draftDocument(records: CompanyRecords, kind: TradeDocumentKind, deal: Deal) {
  // The kind decides both the tax rate and which price of the product card is used. Any kind that
  // doesn't start with SALES is treated as a purchase.
  const isSale = kind.startsWith('SALES');
  const documentDate = turkishDay(now());
  const taxRate = isSale ? '10' : '20';
  // The product must exist by the time the deal is applied. One without a price on its card goes
  // in at 0.
  const goods = Object.entries(deal.lines ?? {}).map(([name, quantity]) => {
    const product = findByName(records.products, name);
    return {
      productId: product.id,
      unitId: product.baseUnitId,
      description: name,
      quantity: String(quantity),
      unitPrice: (isSale ? product.defaultSalePrice : product.defaultPurchasePrice) ?? '0',
      taxRate,
    };
  });
  // These lines carry no product or unit, only a description, and the price stands for the whole
  // job because the quantity is 1.
  const toOrder = Object.entries(deal.toOrder ?? {}).map(([description, price]) => ({
    description,
    quantity: '1',
    unitPrice: String(price),
    taxRate,
  }));
  const account = findByName(records.currentAccounts, deal.with);
  // Goes through the same schema as a request, so a deal that breaks its rules fails here. The
  // exchange rate is undefined for a currency that the table above doesn't list, such as the lira.
  const request = createTradeDocumentRequestSchema.parse({
    kind,
    currentAccountId: account.id,
    exchangeRate: exchangeRates[account.currency],
    warehouseId: records.warehouses.all().find(({ isMain }) => isMain)?.id,
    documentDate,
    dueDate: addDays(documentDate, deal.dueIn),
    lines: [...goods, ...toOrder],
  });
  return createDocument(records, request);
}

/**
 * Turns each deal into one event for the invoice and one for each payment. Sales bring money in as
 * collections, purchases send it out as payments.
 */
function invoices(kind: 'SALES_INVOICE' | 'PURCHASE_INVOICE', deals: Deal[]): HistoryEvent[] {
  const [type, direction, verb] =
    kind === 'SALES_INVOICE'
      ? (['COLLECTION', 'IN', 'tahsilatı'] as const)
      : (['PAYMENT', 'OUT', 'ödemesi'] as const);
  return deals.flatMap((deal) => {
    // Set when the invoice is applied and read by the payments of the same deal, which can't know
    // its id and total any earlier.
    let invoice: Stored<TradeDocument> | undefined;
    const payments = (deal.paid ?? []).map(({ daysAgo, share = 1, by = 'Ticari Hesap' }) => ({
      daysAgo,
      apply(records: CompanyRecords) {
        // A payment that comes up before its invoice is skipped silently.
        if (!invoice) return;
        // The amount is a share of the invoice's total with tax: 0.5 of 12,000 books 6,000.00.
        // Shares that add up to less than 1 leave the rest open. The invoice id ties the payment
        // to what it settles.
        bookCash(records, {
          cashAccountId: findByName(records.cashAccounts, by).id,
          type,
          direction,
          amount: (share * totalsOf(invoice).grandTotal).toFixed(2),
          transactionDate: turkishDay(now()),
          description: `${invoice.documentNumber} ${verb}`,
          currentAccountId: invoice.currentAccountId,
          tradeDocumentId: invoice.id,
        });
      },
    }));
    const written = {
      daysAgo: deal.daysAgo,
      apply(records: CompanyRecords) {
        // Posted at once; only orders stay unposted.
        invoice = postDocument(records, draftDocument(records, kind, deal));
      },
    };
    // The invoice stands before its payments because sorting by day keeps this order among equals.
    // A sale that is paid on the spot depends on that.
    return [written, ...payments];
  });
}

/**
 * Descriptions for deals by habit, taken in turn. Accounts of the type SUPPLIER use the shorter
 * list below.
 */
const madeToOrder = [
  'Özel ölçü mutfak dolabı',
  'Resepsiyon bankosu',
  'Duvar kaplama paneli',
  'Vestiyer ve portmanto',
  'Kapı ve pervaz takımı',
  'Koltuk yenileme',
  'Banyo dolabı',
  'Raf sistemi',
];
const boughtToOrder = ['Aylık sevkiyat', 'Proje malzemesi', 'Ek sipariş'];

/** What an account has bought or sold by habit in the last year. */
function dealsByHabit({ name, type, currency, habit }: Opening, index: number): Deal[] {
  if (!habit) return [];
  const { amount, every, pays } = habit;
  const what = type === 'SUPPLIER' ? boughtToOrder : madeToOrder;
  // Leaves out the day on which the books were opened: a deal every 30 days fits 12 times into
  // 364.
  const count = Math.floor((companyAge - 1) / every);
  // The price swings between 0.7 and 1.29 times the usual amount, in steps of 50. For an amount of
  // 10,000 at index 2, turn 0 gives a factor of 0.72 and 7,200, turn 1 gives 0.89 and 8,900. It
  // uses no random numbers, only the index and the turn.
  return Array.from({ length: count }, (_, turn) => {
    // Runs from the oldest deal to the newest, and the index shifts each account so that they
    // don't all trade on the same days. With every at 30 and index 2 the shift is 22, so the 12
    // deals fall from 338 to 8 days ago.
    const daysAgo = every * (count - turn) - ((index * 11) % every);
    // No two deals are alike, yet every start of the service tells the same story.
    const price = 50 * Math.round((amount * (0.7 + ((index * 31 + turn * 17) % 60) / 100)) / 50);
    const description = what[(index + turn) % what.length] ?? '';
    // An account with a currency of its own is settled through the euro account.
    const by = currency ? 'Avro Hesabı' : 'Ticari Hesap';
    // A deal is paid only if that day lies before today. With pays at 40, one of 60 days ago was
    // paid 20 days ago, and one of 30 days ago is still open.
    return {
      daysAgo,
      with: name,
      dueIn: 30,
      toOrder: { [description]: price },
      paid: daysAgo > pays ? [{ daysAgo: daysAgo - pays, by }] : [],
    };
  }).filter(({ daysAgo }) => daysAgo > 0);
}

/** What all accounts have traded by habit. */
export const habitualTrade = (accounts: readonly Opening[]): HistoryEvent[] =>
  accounts.flatMap((account, index) =>
    invoices(
      account.type === 'SUPPLIER' ? 'PURCHASE_INVOICE' : 'SALES_INVOICE',
      dealsByHabit(account, index),
    ),
  );

/**
 * Orders are drafted like invoices, but they are confirmed by their status instead of being
 * posted, and a paid list in the deal is not looked at.
 */
const orders = (deals: Deal[]): HistoryEvent[] =>
  deals.map((deal) => ({
    daysAgo: deal.daysAgo,
    apply(records) {
      const { id } = draftDocument(records, 'SALES_ORDER', deal);
      records.tradeDocuments.update(id, { status: 'CONFIRMED' });
    },
  }));

/** An expense that comes back after so many days, until today. */
const expenses = (category: string, amount: number, first: number, every: number, by = 'Ticari Hesap') =>
  Array.from(
    { length: Math.ceil(first / every) },
    (_, index): HistoryEvent => ({
      daysAgo: first - index * every,
      // Booked straight as cash, without an invoice or a current account. The category's name
      // serves as the description too and must exist in the company's records.
      apply(records) {
        bookCash(records, {
          cashAccountId: findByName(records.cashAccounts, by).id,
          type: 'EXPENSE',
          direction: 'OUT',
          amount: amount.toFixed(2),
          transactionDate: turkishDay(now()),
          description: category,
          categoryId: findByName(records.incomeExpenseCategories, category).id,
        });
      },
    }),
  );

/**
 * The order of the entries is free, since the replay sorts them by day. Expenses repeat from their
 * first day for as long as they stay before today: 351 and 30 give 12 of them, the last 21 days
 * ago. Whoever changes a day should keep goods bought before they are needed, as the events see
 * only what came before them.
 */
export const furnitureHistory: HistoryEvent[] = [
  ...invoices('SALES_INVOICE', [
    {
      daysAgo: 82,
      with: 'Akasya Otelcilik A.Ş.',
      dueIn: 30,
      lines: { 'Otel Baza ve Başlık Seti': 24, Montaj: 24 },
      paid: [
        { daysAgo: 65, share: 0.5 },
        { daysAgo: 37, share: 0.5 },
      ],
    },
    {
      daysAgo: 79,
      with: 'Beyaz Ev Mobilya',
      dueIn: 30,
      lines: { 'Üçlü Kanepe Bergama': 3, 'Berjer Göreme': 6 },
      paid: [{ daysAgo: 51 }],
    },
    {
      daysAgo: 74,
      with: 'Ege Yapı Market',
      dueIn: 45,
      lines: { 'Kitaplık 5 Raflı': 12, 'TV Ünitesi 160 cm': 6 },
      paid: [{ daysAgo: 30 }],
    },
    {
      daysAgo: 68,
      with: 'Güneş Koleji',
      dueIn: 60,
      lines: { 'Çalışma Masası 140 cm': 30, 'Ofis Dolabı Kilitli': 10, Montaj: 10 },
      paid: [{ daysAgo: 44, share: 0.6 }],
    },
    {
      daysAgo: 61,
      with: 'İpek Mobilya Galerisi',
      dueIn: 30,
      lines: { 'Gardırop 3 Kapılı': 3, 'Meşe Sandalye': 24 },
      paid: [{ daysAgo: 23 }],
    },
    {
      daysAgo: 55,
      with: 'Bosfor Ofis Sistemleri',
      dueIn: 45,
      lines: { 'Toplantı Masası 300 cm': 2, 'Ofis Dolabı Kilitli': 12 },
      paid: [{ daysAgo: 16 }],
    },
    {
      daysAgo: 58,
      with: 'Ayşe Demir',
      dueIn: 0,
      lines: { 'Meşe Yemek Masası 180 cm': 1, 'Meşe Sandalye': 6, 'Yerine Teslim': 1 },
      paid: [{ daysAgo: 58, by: 'Mağaza Kasası' }],
    },
    {
      daysAgo: 44,
      with: 'Öz Anadolu Mobilya',
      dueIn: 30,
      lines: { 'Meşe Yemek Masası 180 cm': 3, 'Meşe Sandalye': 18 },
    },
    {
      daysAgo: 38,
      with: 'Beyaz Ev Mobilya',
      dueIn: 30,
      lines: { 'Üçlü Kanepe Bergama': 4, 'Berjer Göreme': 8 },
      paid: [{ daysAgo: 9 }],
    },
    {
      daysAgo: 33,
      with: 'Ilgın Kaplıca Oteli',
      dueIn: 30,
      lines: { 'Otel Baza ve Başlık Seti': 8, 'Yerine Teslim': 1 },
      paid: [{ daysAgo: 12, share: 0.5 }],
    },
    {
      daysAgo: 27,
      with: 'Çağdaş Dekorasyon',
      dueIn: 30,
      lines: { 'Ceviz Yemek Masası 220 cm': 3, 'Meşe Sandalye': 24 },
      paid: [{ daysAgo: 5, share: 0.4 }],
    },
    {
      daysAgo: 21,
      with: 'Akasya Otelcilik A.Ş.',
      dueIn: 45,
      lines: { 'Berjer Göreme': 8, 'TV Ünitesi 160 cm': 4 },
    },
    {
      daysAgo: 11,
      with: 'Hasan Yıldırım',
      dueIn: 0,
      lines: { 'Üçlü Kanepe Bergama': 1, 'Yerine Teslim': 1 },
      paid: [{ daysAgo: 11, by: 'Mağaza Kasası' }],
    },
    {
      daysAgo: 6,
      with: 'Bosfor Ofis Sistemleri',
      dueIn: 45,
      lines: { 'Çalışma Masası 140 cm': 6, 'Kitaplık 5 Raflı': 6 },
    },
    {
      daysAgo: 3,
      with: 'Ege Yapı Market',
      dueIn: 45,
      lines: { 'Kitaplık 5 Raflı': 10 },
    },
    {
      daysAgo: 1,
      with: 'Defne Konutları Site Yönetimi',
      dueIn: 15,
      lines: { 'Meşe Yemek Masası 180 cm': 1, 'Meşe Sandalye': 12 },
    },
  ]),
  ...invoices('PURCHASE_INVOICE', [
    {
      daysAgo: 80,
      with: 'Toros Orman Ürünleri',
      dueIn: 45,
      lines: { 'Meşe Kereste': 6 },
      paid: [{ daysAgo: 36 }],
    },
    {
      daysAgo: 66,
      with: 'Marmara Sunta ve MDF',
      dueIn: 30,
      lines: { 'MDF Levha 18 mm': 80, 'Suntalam Levha 18 mm': 60 },
      paid: [{ daysAgo: 35 }],
    },
    {
      daysAgo: 52,
      with: 'Dokuma Kumaş Sanayi',
      dueIn: 30,
      lines: { 'Döşemelik Kumaş': 240 },
      paid: [{ daysAgo: 19 }],
    },
    { daysAgo: 39, with: 'Toros Orman Ürünleri', dueIn: 45, lines: { 'Meşe Kereste': 5 } },
    { daysAgo: 28, with: 'Marmara Sunta ve MDF', dueIn: 30, lines: { 'MDF Levha 18 mm': 60 } },
    { daysAgo: 25, with: 'Parlak Vernik ve Boya', dueIn: 30, lines: { 'Parlak Vernik': 60 } },
    { daysAgo: 14, with: 'Usta Hırdavat', dueIn: 30, lines: { 'Frenli Menteşe': 120 } },
  ]),
  ...orders([
    { daysAgo: 8, with: 'Akasya Otelcilik A.Ş.', dueIn: 21, lines: { 'Otel Baza ve Başlık Seti': 16 } },
    { daysAgo: 4, with: 'İpek Mobilya Galerisi', dueIn: 14, lines: { 'Gardırop 3 Kapılı': 2 } },
    { daysAgo: 2, with: 'Güneş Koleji', dueIn: 30, lines: { 'Kitaplık 5 Raflı': 20 } },
  ]),
  ...expenses('Personel maaşları', 214_000, 351, 30),
  ...expenses('SGK ve vergi ödemeleri', 68_400, 333, 30),
  ...expenses('Kira', 48_000, 346, 30),
  ...expenses('Elektrik', 11_640, 339, 30),
  ...expenses('Akaryakıt', 4_850, 78, 10, 'Merkez Kasa'),
];

/**
 * A shorter past for a company that sells services. Its rent falls 74, 44 and 14 days ago.
 */
export const designHistory: HistoryEvent[] = [
  ...invoices('SALES_INVOICE', [
    {
      daysAgo: 70,
      with: 'Liman Kafe',
      dueIn: 15,
      lines: { 'İç Mekân Projesi': 1, 'Üç Boyutlu Görsel': 4 },
      paid: [{ daysAgo: 54 }],
    },
    {
      daysAgo: 34,
      with: 'Zeytin Butik Otel',
      dueIn: 30,
      lines: { 'İç Mekân Projesi': 2, 'Uygulama Takibi': 1 },
      paid: [{ daysAgo: 20, share: 0.5 }],
    },
  ]),
  ...expenses('Kira', 22_000, 74, 30),
];

/** Lets it all happen in order, each on its day during working hours. */
export function replayHistory(records: CompanyRecords, history: HistoryEvent[]) {
  // Read before the clock is moved, so that each event counts back from the same day.
  const today = turkishDay(now());
  // Sorts a copy, because sort would otherwise reorder the caller's list. Events of the same day
  // keep the order in which they were given.
  const inOrder = [...history].sort((a, b) => b.daysAgo - a.daysAgo);
  for (const [index, { daysAgo, apply }] of inOrder.entries()) {
    // How many events of the same day have already been applied: the place in the sorted list less
    // that of the day's first event.
    const earlierThatDay = index - inOrder.findIndex((other) => other.daysAgo === daysAgo);
    // Minutes since midnight. A day starts somewhere between 9:00 and 13:59, and each further
    // event follows 40 minutes later. For 58 days ago the remainder is 226, so the first event is
    // at 12:46 and the second at 13:26.
    const minutes = 9 * 60 + ((daysAgo * 97) % 300) + 40 * earlierThatDay;
    // Midnight in Turkey, whatever the time zone of the machine, so that turkishDay(now()) gives
    // the intended date inside an event.
    const morning = Date.parse(`${addDays(today, -daysAgo)}T00:00:00+03:00`);
    // An error in an event isn't caught here, so it ends the replay with the later events not
    // applied.
    withTime(new Date(morning + minutes * 60_000), () => apply(records));
  }
}
