/*
 * Plays through purchase requests of the last months by calling the same functions as the routes
 * do. Each wish becomes one event, which submits the request and takes it as far as its data goes:
 * decided, quoted, priced, ordered. Suppliers must already be there under the names used here,
 * while a line that matches no product is entered as free text.
 */
import { createPurchaseRequestSchema, type PurchaseRequestPriority } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { findByName, type HistoryEvent, type Staff } from '../history';
import type { CompanyRecords } from '../records';
import { now, type Stored, withAuthor } from '../store';
import {
  askForQuotes,
  decideRequest,
  orderFromQuotes,
  type PurchaseRequest,
  submitRequest,
} from './requests';

/**
 * One request and its fate. The later fields build on the earlier ones: quotes count when there is
 * a decision, and isOrdered when there are quotes.
 */
type Wish = {
  daysAgo: number;
  /**
   * Has to be someone other than the person in decided, as nobody may decide on their own request.
   */
  by: keyof Staff;
  priority?: PurchaseRequestPriority;
  note?: string;
  /**
   * Days from the submission, not from today: asked for 8 days ago and needed in 12, it is due 4
   * days from now.
   */
  neededIn?: number;
  /** Quantities and estimated prices, by the product or whatever else is needed. */
  lines: Record<string, readonly [quantity: string, estimatedUnitPrice?: string]>;
  /** What came of it. Only a request that nobody has decided on is without. */
  decided?: { by: keyof Staff; note?: string; isRejected?: boolean };
  /** What the suppliers ask for each line; a 0 for a line that they don't have. */
  quotes?: Record<string, readonly string[]>;
  /**
   * Orders every line from the supplier that stands first in quotes, who therefore needs a price
   * above 0 for each line.
   */
  isOrdered?: boolean;
};

/**
 * The wishes end at different points: one ordered, one rejected, one with quotes to compare, one
 * approved, and two still waiting for a decision.
 */
const wishes: Wish[] = [
  {
    daysAgo: 96,
    by: 'storekeeper',
    note: 'Eski transpalet yağ kaçırıyor, tamiri yenisinin yarısı tutuyor.',
    lines: { 'Transpalet 2,5 ton': ['1', '14500'] },
    decided: { by: 'manager', note: 'En uygun teklifle alınsın' },
    quotes: { 'Usta Hırdavat': ['13900'], 'Çelik Ayak Profil': ['15250'] },
    isOrdered: true,
  },
  {
    daysAgo: 34,
    by: 'salesperson',
    priority: 'LOW',
    lines: { 'Mağaza girişi için LED tabela': ['1', '38000'], 'Broşür, A4 üç kırım': ['2000', '6.5'] },
    decided: { by: 'manager', note: 'Tabela bu yılın bütçesinde yok', isRejected: true },
  },
  {
    daysAgo: 8,
    by: 'storekeeper',
    priority: 'URGENT',
    neededIn: 12,
    note: 'Palmiye Sahil Oteli siparişine yetişmeli.',
    lines: {
      'MDF Levha 18 mm': ['40', '1450'],
      'Frenli Menteşe': ['300', '38'],
      'Zımpara kâğıdı, 120 kum, 50’lik paket': ['6', '420'],
    },
    decided: { by: 'manager' },
    quotes: {
      'Marmara Sunta ve MDF': ['1410', '0', '0'],
      'Usta Hırdavat': ['1495', '36.5', '390'],
      'Anadolu Sünger, Döşeme Malzemeleri ve Mobilya Aksesuarları Sanayi ve Ticaret Limited Şirketi': [
        '1460',
        '39.9',
        '365',
      ],
    },
  },
  {
    daysAgo: 3,
    by: 'accountant',
    lines: { 'Lazer yazıcı toneri': ['4', '1850'], 'A4 fotokopi kâğıdı, 5’li koli': ['3'] },
    decided: { by: 'owner' },
  },
  {
    daysAgo: 1,
    by: 'storekeeper',
    neededIn: 20,
    lines: { 'Parlak Vernik': ['30', '310'], 'Su Bazlı Tutkal 5 kg': ['10', '455'] },
  },
  { daysAgo: 0, by: 'owner', lines: { 'Showroom için kahve makinesi': ['1', '24900'] } },
];

/**
 * A description that equals a product's name links the line to that product and its base unit.
 * Others, such as the toner, keep both ids undefined, so a misspelt product name turns into free
 * text without an error.
 */
function linesOf({ products }: CompanyRecords, lines: Wish['lines']) {
  return Object.entries(lines).map(([description, [quantity, estimatedUnitPrice]]) => {
    const product = products.all().find(({ name }) => name === description);
    return {
      productId: product?.id,
      unitId: product?.baseUnitId,
      description,
      quantity,
      estimatedUnitPrice,
    };
  });
}

/** Enters the prices that the suppliers have named on their quotes. */
function priceQuotes(
  { tradeDocuments, currentAccounts }: CompanyRecords,
  { documentIds }: Stored<PurchaseRequest>,
  quotes: Record<string, readonly string[]>,
) {
  // Must run before anything is ordered. Afterwards documentIds also holds orders, and their
  // prices would be overwritten too.
  for (const id of documentIds) {
    const { currentAccountId, lines } = tradeDocuments.get(id);
    // Prices belong to lines by position, so they must follow the order of the wish's lines. A
    // supplier or line without a price gets 0, which counts as no offer.
    const prices = quotes[currentAccounts.get(currentAccountId).name] ?? [];
    tradeDocuments.update(id, {
      lines: lines.map((line, index) => ({ ...line, unitPrice: prices[index] ?? '0' })),
    });
  }
}

/**
 * Each early return leaves the request at the stage it has reached. All steps happen in one event,
 * so the quotes and the order fall on the day of the request.
 */
function follow(records: CompanyRecords, staff: Staff, wish: Wish) {
  const { priority, note, neededIn, lines, decided, quotes, isOrdered } = wish;
  const submitted = submitRequest(
    records,
    createPurchaseRequestSchema.parse({
      priority,
      note,
      neededBy: neededIn && addDays(turkishDay(now()), neededIn),
      lines: linesOf(records, lines),
    }),
  );
  if (!decided) return;
  // A rejection needs a note here, or decideRequest throws.
  const request = decideRequest(records, submitted, {
    status: decided.isRejected ? 'REJECTED' : 'APPROVED',
    decidedBy: staff[decided.by].id,
    decisionNote: decided.note,
  });
  if (!quotes) return;
  // The order of the keys is kept through askForQuotes, and the choice below relies on it.
  const suppliers = Object.keys(quotes).map((name) => findByName(records.currentAccounts, name).id);
  const quoted = askForQuotes(records, request, suppliers);
  priceQuotes(records, quoted, quotes);
  // No prices are compared here. This is the first supplier listed, so the cheapest has to be
  // written first, as 13900 is before 15250.
  const [cheapest] = quoted.documentIds;
  if (isOrdered && cheapest) {
    const selections = quoted.lines.map(({ id }) => ({ lineId: id, quoteId: cheapest }));
    // Looks the quotes up again by id, so it finds the prices that priceQuotes has just entered.
    orderFromQuotes(records, quoted, selections);
  }
}

/** What the staff has asked for over the last months. */
export const requestHistory: HistoryEvent[] = wishes.map((wish) => ({
  daysAgo: wish.daysAgo,
  // Everything runs under the name of the person who asks, which is why the one who decides is
  // passed separately.
  apply: (records, staff) => withAuthor(staff[wish.by].id, () => follow(records, staff, wish)),
}));
