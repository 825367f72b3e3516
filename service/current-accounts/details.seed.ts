/*
 * Fills the example company with details around its accounts: people, addresses, tags, custom
 * fields, notes, files and payment plans. Each piece is a history event that says how many days
 * ago it happened and changes the records when it is applied. Values are picked by the position of
 * an account in the list instead of at random, so the same accounts give the same details. The
 * events find accounts, branches and cash accounts by name, so those must exist before an event
 * that names them is applied.
 */
import { buildInstallmentSchedule, createPaymentPlanRequestSchema } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { companyAge, findByName, type HistoryEvent } from '../history';
import { textPdf } from '../pdf';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import { type PaymentPlan, payPlan, startPlan } from './payment-plans';

const firstNames = ['Selin', 'Burak', 'Derya', 'Emre', 'Nazlı', 'Onur', 'Pınar', 'Serkan', 'Gamze', 'Tolga'];
const lastNames = ['Aksoy', 'Tekin', 'Güneş', 'Korkmaz', 'Yalçın', 'Bulut', 'Özkan'];
const titles = ['Satın alma sorumlusu', 'Muhasebe', 'Genel müdür', 'Proje yöneticisi'];
const streets = ['Ankara Caddesi', 'Sanayi Sokak', 'İstasyon Caddesi', 'Çarşı Sokak', 'Yeni Yol Caddesi'];

/** Whom to call and where to deliver. */
function addPeopleAndPlaces({ currentAccounts, accountContacts, accountAddresses }: CompanyRecords) {
  for (const [index, { id: currentAccountId, kind, taxOffice: city = 'Konya' }] of currentAccounts
    .all()
    .entries()) {
    // Wraps round at the end of the list, so any index gives an item: of the ten first names,
    // index 12 takes the third.
    const pick = (items: readonly string[], from = index) => items[from % items.length] ?? '';
    const isCompany = kind === 'CORPORATE';
    // Companies alternate between one and two contacts, by even and odd index; private persons
    // have none.
    const contacts = isCompany ? 1 + (index % 2) : 0;
    for (let number = 0; number < contacts; number += 1) {
      // Written straight to the store, past the routes that keep the marks unique, so the loop
      // itself must mark no more than one contact: the first. The step of 3 in the first name and
      // 1 in the last keeps two contacts of one company from sharing either.
      accountContacts.create({
        currentAccountId,
        firstName: pick(firstNames, index + 3 * number),
        lastName: pick(lastNames, index + number),
        title: pick(titles, index + number),
        phone: `0555 555 ${10 + number} ${String(index).padStart(2, '0')}`,
        isPrimary: number === 0,
      });
    }
    // Every third place in the list gets a depot if it is a company: index 0, 3, 6 and so on.
    // Deliveries then go there, and the main address keeps the invoices alone, which leaves one
    // default of each kind.
    const hasDepot = isCompany && index % 3 === 0;
    const place = { currentAccountId, city, country: 'TR' };
    accountAddresses.create({
      ...place,
      label: isCompany ? 'Merkez' : 'Ev',
      line1: `${pick(streets)} No: ${3 * index + 2}`,
      isDefaultBilling: true,
      isDefaultShipping: !hasDepot,
    });
    if (!hasDepot) continue;
    accountAddresses.create({
      ...place,
      label: 'Depo',
      line1: `Organize Sanayi Bölgesi ${index + 1}. Sokak No: ${index + 4}`,
      isDefaultBilling: false,
      isDefaultShipping: true,
    });
  }
}

/**
 * A tag goes to one account in so many, as `every` says.
 */
const tags = {
  'VIP müşteri': { color: '#B45309', every: 9 },
  Bayi: { color: '#2563EB', every: 4 },
  'Proje bazlı': { color: '#15803D', every: 5 },
  'Yakın takip': { color: '#C8102E', every: 11 },
};

function addTags({ currentAccounts, accountTags }: CompanyRecords) {
  for (const [name, { color, every }] of Object.entries(tags)) {
    const { id } = accountTags.create({ name, color });
    // The accounts are read again for each tag, because the new list of tags is built from the one
    // the account has by then. Index 1 matches every tag and ends up with all four; index 10 gets
    // the first alone, as 10 % 9 is 1 while 10 % 4, 10 % 5 and 10 % 11 are not.
    for (const [index, account] of currentAccounts.all().entries()) {
      if (index % every === 1) currentAccounts.update(account.id, { tagIds: [...account.tagIds, id] });
    }
  }
}

function addCustomFields({ customFields }: CompanyRecords) {
  const shared = { entityType: 'CURRENT_ACCOUNT', isRequired: false };
  const regions = ['İç Anadolu', 'Ege', 'Akdeniz', 'Marmara', 'Karadeniz'];
  const fields = [
    { key: 'bolge', label: 'Sevkiyat bölgesi', fieldType: 'SELECT', options: regions },
    { key: 'sozlesmeBitisi', label: 'Sözleşme bitişi', fieldType: 'DATE' },
    { key: 'yillikHedef', label: 'Yıllık ciro hedefi', fieldType: 'NUMBER' },
    { key: 'eFatura', label: 'e-Fatura mükellefi', fieldType: 'BOOLEAN' },
    { key: 'bayiKodu', label: 'Bayi kodu', fieldType: 'TEXT' },
  ] as const;
  for (const [index, field] of fields.entries()) {
    // The lists above are read-only because of `as const`; the copy is an ordinary array. Fields
    // that offer no choice have undefined here.
    const options = 'options' in field ? [...field.options] : undefined;
    // Steps of ten, 10 to 50, leave room to put a field between two others without renumbering.
    customFields.create({ ...shared, ...field, options, sortOrder: 10 * (index + 1) });
  }
}

const notes: [account: string, daysAgo: number, content: string, isPrivate?: boolean][] = [
  [
    'Akasya Otelcilik A.Ş.',
    8,
    'Yaz sezonu öncesi 16 oda için ek sipariş verecekler; numune kumaş gönderildi.',
  ],
  ['Akasya Otelcilik A.Ş.', 41, 'Ödemeleri her ayın 20’sinden sonra yapıyorlar.'],
  ['Güneş Koleji', 15, 'Fatura, okul aile birliği adına kesilecek.'],
  ['Şahin İnşaat Taahhüt', 60, 'Limit aşıldığı için sevkiyat durduruldu.'],
  ['Şahin İnşaat Taahhüt', 58, 'Avukatla görüşüldü; ay sonuna kadar beklenecek.', true],
  ['Karadeniz Mobilya Pazarı', 20, 'Ödeme planı teklif edildi.'],
  ['Toros Orman Ürünleri', 33, 'Meşe kerestede ton başına indirim için yıl sonunda yeniden görüşülecek.'],
];

/**
 * The account is looked up when the event is applied, not when this list is built, since no
 * records exist at that point.
 */
const written = notes.map(
  ([account, daysAgo, content, isPrivate = false]): HistoryEvent => ({
    daysAgo,
    apply(records) {
      const { id: currentAccountId } = findByName(records.currentAccounts, account);
      const privacyLevel = isPrivate ? 'PRIVATE' : 'PUBLIC';
      // The age of 41 days singles out one note to be pinned; a change to that number in the list
      // above would unpin it.
      records.accountNotes.create({ currentAccountId, content, privacyLevel, isPinned: daysAgo === 41 });
    },
  }),
);

/**
 * The three contracts lie 300, 260 and 220 days back, in the order of the names.
 */
const filed = ['Akasya Otelcilik A.Ş.', 'Güneş Koleji', 'Toros Orman Ürünleri'].map(
  (account, index): HistoryEvent => ({
    daysAgo: 300 - 40 * index,
    apply(records) {
      const bytes = textPdf(['Çerçeve sözleşmesi', '', `Taraflar: Çınar Mobilya ve ${account}`]);
      const file = { name: 'Çerçeve sözleşmesi.pdf', mimeType: 'application/pdf', bytes };
      // The file itself is stored first, while the arguments are put together, because the entry
      // on the account refers to it by id.
      records.accountFiles.create({
        currentAccountId: findByName(records.currentAccounts, account).id,
        fileAssetId: records.files.create(file).id,
        archivedAt: null,
      });
    },
  }),
);

/** Monthly instalments, of which so many have been paid. */
const plans = [
  {
    account: 'Karadeniz Mobilya Pazarı',
    title: 'Geciken faturalar',
    daysAgo: 75,
    amount: 60_000,
    count: 6,
    paid: 1,
  },
  { account: 'Güneş Koleji', title: 'Sınıf mobilyaları', daysAgo: 50, amount: 120_000, count: 4, paid: 2 },
  { account: 'Hasan Yıldırım', title: 'Oturma grubu', daysAgo: 130, amount: 9200, count: 3, paid: 3 },
  { account: 'Toros Orman Ürünleri', title: 'Kereste alımı', daysAgo: 20, amount: 90_000, count: 3, paid: 0 },
];

/**
 * Each plan becomes one event that starts it and one for each payment made. They share the
 * variable `plan`, so the start must be applied before the payments, and the payments in order.
 */
const agreed = plans.flatMap(({ account, title, daysAgo, amount, count, paid }): HistoryEvent[] => {
  let plan: Stored<PaymentPlan> | undefined;
  const start: HistoryEvent = {
    daysAgo,
    apply(records) {
      // The type of the account decides who pays: a plan with a supplier is money the company
      // owes, any other is money it is owed.
      const { id: currentAccountId, type } = findByName(records.currentAccounts, account);
      const terms = { frequency: 'MONTHLY', principal: amount, downPayment: 0, monthlyRate: 0 } as const;
      const firstDueDate = addDays(turkishDay(now()), 15);
      const { installments } = buildInstallmentSchedule({ ...terms, count, firstDueDate });
      // Parsed by the schema of the request, so the plan has the shape that startPlan expects.
      // Amounts are numbers in the schedule and become text here.
      const request = createPaymentPlanRequestSchema.parse({
        currentAccountId,
        direction: type === 'SUPPLIER' ? 'PAYABLE' : 'RECEIVABLE',
        title,
        principalAmount: String(amount),
        frequency: terms.frequency,
        installments: installments.map((one) => ({ ...one, amount: String(one.amount) })),
      });
      plan = records.paymentPlans.create(startPlan(records, request));
    },
  };
  // The first payment falls on the first due date, 15 days after the start, and the next ones 31
  // days apart, the length of the longest month. A plan of 130 days ago with three payments has
  // them 115, 84 and 53 days ago. One of 50 days ago has room for two, at 35 and 4; a third would
  // lie in the future.
  const payments = Array.from(
    { length: paid },
    (_, index): HistoryEvent => ({
      daysAgo: daysAgo - 15 - 31 * index,
      apply(records) {
        if (!plan) return;
        // Keeps the plan that payPlan returns, so that the next payment starts from what this one
        // left. Each pays the full amount of the instalment at its own index.
        plan = payPlan(records, plan, {
          cashAccountId: findByName(records.cashAccounts, 'Ticari Hesap').id,
          amount: plan.installments[index]?.amount ?? '0',
          transactionDate: turkishDay(now()),
        });
      },
    }),
  );
  return [start, ...payments];
});

/** What was noted, filed and agreed with accounts. */
export const accountHistory: HistoryEvent[] = [...written, ...filed, ...agreed];

/** One point for every 100 lira, each worth half a lira. */
const loyalty = { enabled: true, pointsPer100: 1, pointValue: 0.5, minRedeemPoints: 100 };

/** What the cards of the first accounts hold beside their names. */
export const fillCards: HistoryEvent = {
  daysAgo: companyAge + 1,
  apply(records, { owner, manager, salesperson }) {
    // Six slots dealt out in turn, two of them empty, so that some customers have nobody in
    // charge. The index counts suppliers as well, though they are passed over: a customer at index
    // 8 takes slot 2 and so has none.
    const salesReps = [salesperson.id, manager.id, undefined, owner.id, manager.id, undefined];
    const shopId = findByName(records.branches, 'Selçuklu mağazası').id;
    for (const [index, { id, type, kind }] of records.currentAccounts.all().entries()) {
      if (type !== 'CUSTOMER') continue;
      const salesRepId = salesReps[index % salesReps.length];
      // Those who buy for their own home do so in the shop.
      const branchId = kind === 'INDIVIDUAL' ? shopId : undefined;
      records.currentAccounts.update(id, { salesRepId, branchId });
    }
    // These go through the accounts that exist when this event is applied; one that is added later
    // gets no tags, contacts or addresses from here.
    addTags(records);
    addCustomFields(records);
    addPeopleAndPlaces(records);
    records.loyalty = loyalty;
  },
};
