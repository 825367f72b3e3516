/*
 * Checks that each screen puts the right member of the service's answer under the right label. The
 * test wraps fetch so that the figures in matching answers are replaced by distinct numbers, and a
 * map remembers which member each number came from. It then walks to the screen, reads the numbers
 * that follow each label and turns them back into member names. Two members swapped on the screen
 * therefore show up as a wrong name, even where the service's own figures happen to be equal.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { startSignedIn } from '@/data/testing';
import { isRecord } from '@/lib';
import { type Element, isDrawn, nameOf, type Way, walk } from '@/ui/walk';

/** The members of the service's answer whose figures follow each label on the screen. */
type Row = [way: Way, answer: string, figures: Readonly<Record<string, string>>];

/** Gives every figure of an answer a value of its own, and notes whose it is. */
function withOwnFigures(value: unknown, name: string, members: Map<number, string>): unknown {
  // Elements take the name of their list without an index, so the debit of the first and of the
  // fifth row are both 'rows.debit', though their numbers differ. A row of the table thus needn't
  // know which element is drawn first.
  if (Array.isArray(value)) return value.map((one) => withOwnFigures(one, name, members));
  if (isRecord(value)) {
    // Names grow into dotted paths on the way down: 'net' inside 'totals' becomes 'totals.net'.
    // The root has an empty name, so its own members get no leading dot.
    const entries = Object.entries(value).map(([member, part]) => [
      member,
      withOwnFigures(part, name ? `${name}.${member}` : member, members),
    ]);
    return Object.fromEntries(entries);
  }
  // Amounts may come as decimal text, so '12.50' counts as a figure. Text without a fraction, such
  // as '12', and dates such as '2026-03-05' don't, and stay as they are.
  const isFigure = typeof value === 'number' || (typeof value === 'string' && /^-?\d+\.\d+$/.test(value));
  // Periods, versions and paging keep their values, since a month or page numbered 5001 would make
  // no sense to the screen. The pattern looks at the end of the path: 'wonThisMonth.amount' is
  // still replaced.
  if (!isFigure || /(month|year|version|page|pages|pageSize)$/i.test(name)) return value;
  // The size is read before the new entry goes in, so the numbers run 5001, 5008, 5015 and never
  // repeat within one map. They also lie above years such as 2026, which may stand in the same
  // text.
  const figure = 5001 + 7 * members.size;
  members.set(figure, name);
  // The kind of the value is kept: 5001 replaces a number and '5001.00' a decimal text, so the
  // screen parses and formats it as it would the real one.
  return typeof value === 'string' ? `${figure}.00` : figure;
}

// In each row come the way to the screen, the start of the address after /api/v1/, and for each
// label the members expected behind it, parted by spaces in the order they are drawn. Labels are
// found as parts of a text, case included, so their punctuation matters: 'Net ₺' isn't found in
// 'Net satış'. Two names under one label mean that two figures must follow it.
test.each<Row>([
  [
    ['/'],
    'dashboard',
    {
      'Tahsil Edilecek': 'tradeSummary.sales.receivableTotal',
      Ödenecek: 'tradeSummary.purchases.payableTotal',
      'Net Nakit': 'financeSummary.netTotal',
      Kasa: 'financeSummary.cashTotal',
      Banka: 'financeSummary.bankTotal',
    },
  ],
  [
    ['/finance/vat-report'],
    'finance-reports/vat',
    {
      'Ödenecek KDV': 'payable',
      'Hesaplanan KDV (satış)': 'outputVat',
      'İndirilecek KDV (alış)': 'inputVat',
      'Satış faturaları KDV': 'sales.netTax',
      'Alış faturaları KDV': 'purchases.netTax',
      'Gelir kayıtları KDV': 'cash.incomeTax',
      'Gider kayıtları KDV': 'cash.expenseTax',
      matrah: 'sales.invoices.base sales.invoices.tax',
    },
  ],
  [
    ['/finance/profit-loss'],
    'finance-reports/profit-loss',
    {
      'Net satış': 'revenue.net',
      'Satış faturaları': 'revenue.salesInvoices',
      'Satış iadeleri': 'revenue.salesReturns',
      'Satılan malın maliyeti': 'costOfSales',
      'Brüt kâr': 'grossProfit',
      'Diğer gelirler': 'otherIncome.total',
      Giderler: 'expenses.total',
      'Net kâr / zarar': 'netProfit',
    },
  ],
  [
    ['/accounting/trial-balance'],
    'accounting/',
    {
      'Devreden B / A': 'rows.openingDebit rows.openingCredit',
      'Dönem B / A': 'rows.debit rows.credit',
      'Devreden borç / alacak': 'totals.openingDebit totals.openingCredit',
      'Dönem borç / alacak': 'totals.debit totals.credit',
      'Bakiye borç / alacak': 'totals.balanceDebit totals.balanceCredit',
    },
  ],
  [
    ['/accounting/balance-sheet'],
    'accounting/',
    { 'Aktif (Varlıklar) toplamı': 'totalAssets', 'Pasif (Kaynaklar) toplamı': 'totalLiabilities' },
  ],
  [
    ['/accounting/journal-book'],
    'accounting/',
    { 'Dönem toplamı borç': 'totalDebit', 'Dönem toplamı alacak': 'totalCredit' },
  ],
  [['/finance/cash'], 'cash-accounts', { 'Kasa (TRY)': 'totals.cash', 'Banka (TRY)': 'totals.bank' }],
  [
    ['/finance/cash-forecast'],
    'cash-forecast',
    {
      'Bugünkü kasa/banka': 'openingBalance',
      'gün tahmini': 'closingBalance',
      'Beklenen giriş': 'totalInflow',
      'Beklenen çıkış': 'totalOutflow',
      Fatura: 'bySource.invoice.inflow bySource.invoice.outflow',
      'Vadesi geçmiş alacak': 'overdueReceivables',
      'Vadesi geçmiş borç': 'overduePayables',
    },
  ],
  [
    ['/finance/currency-position'],
    'currency-rates/position',
    {
      'Net pozisyon (TL karşılığı)': 'totalNetTry',
      Kasa: 'rows.cash',
      Banka: 'rows.bank',
      'Cari alacak': 'rows.receivables',
      'Cari borç': 'rows.payables',
      'Portföydeki çek/senet': 'rows.chequesReceivable',
      'Verilen çek/senet': 'rows.chequesPayable',
      'TL karşılığı ₺': 'rows.netTry',
    },
  ],
  [
    ['/finance/daily-activity'],
    'operations-reports/daily',
    { Devreden: 'cash.opening', Giriş: 'cash.totalIn', Çıkış: 'cash.totalOut', Kalan: 'cash.closing' },
  ],
  [
    ['/finance/collections'],
    'operations-reports/collections',
    { 'Nakit:': 'totals.byChannel.CASH', 'Havale:': 'totals.byChannel.TRANSFER', 'Toplam:': 'totals.total' },
  ],
  [
    ['/finance/income-expense'],
    'income-expense/summary',
    { 'Gelir:': 'income', 'Gider:': 'expense', 'Net ₺': 'net', "Gider KDV'si": 'expenseTax' },
  ],
  [
    ['/finance/invoices'],
    'invoice-tracking/aging',
    {
      'Açık alacak': 'total count',
      'Vadesi geçmiş': 'overdueTotal overdueCount',
      '7 gün içinde vadesi gelen': 'due7Total due7Count',
    },
  ],
  [
    ['/finance/cheques'],
    'cheque-notes/summary',
    {
      Portföyde: 'received.openTotal received.openCount',
      'Vadesi geçmiş': 'received.overdueTotal received.overdueCount',
    },
  ],
  [
    ['/finance/budgets'],
    'budgets',
    {
      'Yıllık bütçe (gelir / gider)': 'totalIncome totalExpense',
      'Gerçekleşen / bütçe': 'lines.actualToDate lines.budgetToDate',
    },
  ],
  [
    ['/finance/trade', 'SFT'],
    'trade-documents/',
    {
      'Ödenecek tutar': 'grandTotal',
      'Ara toplam': 'subtotal',
      İskonto: 'discountTotal',
      'KDV:': 'taxTotal',
      Tevkifat: 'withholdingTotal',
    },
  ],
  [
    ['/current-accounts', 'Ada Mimarlık'],
    'current-account-tools',
    {
      'Bakiye:': 'balance',
      'Vadesi geçen': 'overdueAmount overdueCount maxOverdueDays',
      'Bu yıl satış': 'yearSales openOrderCount',
    },
  ],
  [
    ['/current-accounts/summary'],
    'current-account-summary',
    {
      Alacağımız: 'totals.debtorTotal',
      Borcumuz: 'totals.creditorTotal',
      Devir: 'rows.opening rows.debit rows.credit',
      'Vadesi geçen ₺': 'rows.overdue',
    },
  ],
  [
    ['/current-accounts/summary', 'Akasya'],
    'current-account-summary/',
    {
      'Güncel bakiye': 'currentBalance',
      'Devir (': 'period.opening',
      'Dönem borç': 'period.totals.debit',
      'Dönem alacak': 'period.totals.credit',
      'Vadesi gelmemiş': 'aging.receivable.current aging.payable.current',
      '31–60 gün': 'aging.receivable.d31_60 aging.payable.d31_60',
      '90+ gün': 'aging.receivable.d90_plus aging.payable.d90_plus',
    },
  ],
  [
    ['/current-accounts/balances'],
    'operations-reports/current-account-balances',
    {
      'Alacaklarımız (TRY)': 'totals.receivable',
      'Borçlarımız (TRY)': 'totals.payable',
      'Net (TRY)': 'totals.balance',
      'Borç / Alacak': 'groups.rows.debit groups.rows.credit',
    },
  ],
  [
    ['/current-accounts/payment-plans'],
    'current-account-payment-plans',
    {
      'Tahsil edilecek': 'receivable.remaining receivable.overdue',
      Ödenecek: 'payable.remaining payable.overdue',
      'Kalan ₺': 'remainingAmount totalAmount paidInstallmentCount installmentCount',
      Sıradaki: 'nextDueAmount',
    },
  ],
  [
    ['/cards/loans', 'KRD0002'],
    'loans/',
    {
      'Kalan anapara': 'remainingPrincipal activeCount',
      'Geciken taksit': 'overdueAmount overdueCount',
      'Yıllık maliyet': 'effectiveAnnualCost',
      'Kalan toplam': 'remainingTotal',
      Ödenen: 'paidTotal paidCount termMonths',
    },
  ],
  [
    ['/cards/projects', 'Akasya Otel'],
    'projects/',
    {
      'Gelir:': 'revenue salesReturns',
      'Maliyet:': 'costs expenses',
      'Kâr ₺': 'profit',
      'Bütçe kullanımı': 'budgetUsage',
    },
  ],
  [
    ['/cards/fixed-assets'],
    'fixed-assets',
    {
      'Net defter değeri': 'netBookValue activeCount',
      'Bu yıl amortisman': 'currentYearDepreciation totalCost',
    },
  ],
  [
    ['/inventory'],
    'inventory/dashboard',
    {
      'Aktif ürün': 'totalActiveProducts',
      'Stoklu ürün': 'stockedProductCount',
      Hizmet: 'serviceProductCount',
      'Düşük stok': 'lowStockCount',
      'Stokta olmayan': 'outOfStockCount',
      'Aktif rezervasyon': 'activeReservationCount',
      'Açık sayım': 'draftCountCount',
      'Toplam stok değeri': 'totalStockValue',
    },
  ],
  [
    ['/ecommerce/report'],
    'ecommerce/report',
    { 'Ciro (KDV dahil)': 'totals.gross', 'Komisyon:': 'totals.commission', 'Net:': 'totals.net' },
  ],
  [['/service'], 'service/summary', { 'Açık kayıt': 'open overdue', 'Teslime hazır:': 'ready' }],
  [
    ['/crm'],
    'crm/summary',
    { 'Açık fırsatlar': 'openAmount weightedAmount', 'Bu ay kazanılan': 'wonThisMonth.amount winRate' },
  ],
  [['/tasks'], 'tasks/summary', { Açık: 'open', Gecikmiş: 'overdue' }],
  [['/hr/payroll'], 'payroll/runs', { Ödenecek: 'totalPayable', Maliyet: 'totalEmployerCost' }],
])('%j shows the figures of %s under their labels', async (way, path, expected) => {
  await startSignedIn();
  // One map serves all matching answers of a test, so figures from two requests can't be mistaken
  // for each other.
  const members = new Map<number, string>();
  // The wrapper hands requests on to this earlier fetch; calling global.fetch from inside would
  // call the wrapper itself without end.
  const send = global.fetch;
  global.fetch = async (input, init) => {
    const answer = await send(input, init);
    // The path is matched as a part of the address, so 'accounting/' takes in whatever lies below
    // it. Failed answers pass through untouched, as do those of other endpoints.
    if (!`${input}`.includes(`/api/v1/${path}`) || !answer.ok) return answer;
    const body = await answer.json();
    // Reading the body has used it up, so a new response must carry it. What stands beside `data`
    // in the body is kept as it was.
    return Response.json({ ...body, data: withOwnFigures(body.data, '', members) });
  };
  // Comes after the wrapper is in place: figures fetched earlier would have numbers that the map
  // doesn't know.
  await walk(way);

  /** What follows the label in the smallest piece of the screen that has as many figures behind it. */
  const membersAfter = (label: string, texts: string[]) => {
    // The number of names tells how many figures to look for: 'overdueAmount overdueCount
    // maxOverdueDays' asks for three.
    const count = expected[label]?.split(' ').length;
    // Reads what follows the first occurrence of the label, so digits within a label such as
    // '31–60 gün' don't count. From '₺5.001,00' the pattern takes '5.001' and '00'; without its
    // points the first is 5001, which the map knows, while 0 belongs to no member and drops out.
    // Other stray numbers vanish in the same way.
    const followed = texts
      .filter((text) => text.includes(label))
      .map((text) =>
        [...text.slice(text.indexOf(label) + label.length).matchAll(/\d[\d.]*/g)].flatMap(
          ([figure]) => members.get(Number(figure.replaceAll('.', ''))) ?? [],
        ),
      );
    // The texts come shortest first, so the tightest piece with enough figures wins. With two
    // names expected, pieces holding none, one and three figures lead to the third, cut to its
    // first two. A piece with the bare label is passed over.
    return followed
      .find(({ length }) => length >= (count ?? 1))
      ?.slice(0, count)
      .join(' ');
  };
  // Tree and texts are read afresh at each attempt, because the figures appear once the answers
  // have arrived.
  await waitFor(() => {
    const page: Element = screen.root;
    // Sorting by length puts a single line before the containers whose text includes it, which
    // membersAfter relies on.
    const texts = page
      .findAll(isDrawn)
      .map(nameOf)
      .sort((a, b) => a.length - b.length);
    const labels = Object.keys(expected);
    // A label that is missing or has too few figures gives undefined, which differs from the
    // expected names and so makes waitFor try again until its time is up. Comparing the whole
    // object shows all wrong labels of a screen at once.
    expect(Object.fromEntries(labels.map((label) => [label, membersAfter(label, texts)]))).toEqual(expected);
  });
});
