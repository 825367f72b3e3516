/*
 * Holds the menu entries for reports, grouped into lists by subject, along with two single entries
 * for the report builder and the saved reports. Most entries are written out in place. Those of
 * the business report screen are built by businessReport from BUSINESS_REPORTS, and three entries
 * that stand in two lists are constants of their own. An entry can carry a permission, a set of
 * permissions and a module, which travel with it as plain data; nothing is checked here.
 */
import { BUSINESS_REPORTS, type BusinessReportId } from '@/domain';
import type { MenuItem } from '../menu-item';

/**
 * Stands in GENERAL_REPORTS and, under a shorter label, in BUSINESS_REPORT_MENU. It draws on
 * several areas, so it names a set of permissions and no single module.
 */
const dailyActivity: MenuItem = {
  key: 'daily-activity',
  label: 'Günlük Faaliyet Raporu',
  description: 'Günün belgeleri, kasa, stok, cari ve çek hareketleri',
  href: '/finance/daily-activity',
  anyPermission: ['financeReport.view', 'cash.view', 'sales.view', 'purchase.view', 'stock.movementView'],
};

/**
 * Also shared by the general and the business list. A change to its address or permission here
 * reaches both, while the label is replaced in the second.
 */
const currentAccountBalances: MenuItem = {
  key: 'current-account-balances',
  label: 'Cari Bakiye Listesi',
  description: 'Tarih itibarıyla borçlu/alacaklı cariler',
  href: '/current-accounts/balances',
  permission: 'currentAccount.viewBalance',
  module: 'currentAccounts',
};

/**
 * Shared by FINANCE_REPORTS and BUSINESS_REPORT_MENU, again with a label of its own in the latter.
 */
const vatReport: MenuItem = {
  key: 'vat-report',
  label: 'KDV Raporu',
  description: 'Hesaplanan, indirilecek, ödenecek KDV',
  href: '/finance/vat-report',
  permission: 'financeReport.view',
  module: 'finance',
};

/**
 * The order here is the order of the list. The last two entries name only their module and no
 * permission.
 */
export const GENERAL_REPORTS: readonly MenuItem[] = [
  dailyActivity,
  currentAccountBalances,
  {
    key: 'ecommerce-report',
    label: 'E-Ticaret Kanal Raporu',
    description: 'Kanal bazında ciro, komisyon, net',
    href: '/ecommerce/report',
    module: 'ecommerce',
  },
  {
    key: 'service-report',
    label: 'Servis Raporu',
    description: 'Arıza, işlem, teknisyen ve durum kırılımı',
    href: '/service/report',
    module: 'service',
  },
];

/**
 * Every entry belongs to the finance module; the budgets and the shared VAT report ask for the
 * right to view finance reports as well.
 */
export const FINANCE_REPORTS: readonly MenuItem[] = [
  {
    key: 'cash-forecast',
    label: 'Nakit Akışı Tahmini',
    description: '30/60/90 günlük bakiye tahmini',
    href: '/finance/cash-forecast',
    module: 'finance',
  },
  {
    key: 'profit-loss',
    label: 'Kâr / Zarar',
    description: 'Dönem gelir, maliyet, gider ve kâr',
    href: '/finance/profit-loss',
    module: 'finance',
  },
  {
    key: 'budgets',
    label: 'Bütçe Planlama',
    description: 'Yıllık gelir/gider bütçesi ve gerçekleşen karşılaştırması',
    href: '/finance/budgets',
    permission: 'financeReport.view',
    module: 'finance',
  },
  vatReport,
  {
    key: 'collection-report',
    label: 'Tahsilat / Ödeme Raporu',
    description: 'Cari bazında nakit, havale, kart, çek',
    href: '/finance/collections',
    module: 'finance',
  },
  {
    key: 'cheque-report',
    label: 'Çek / Senet Raporu',
    description: 'Durum, cari, vade ve banka kırılımı',
    href: '/finance/cheques/report',
    module: 'finance',
  },
  {
    key: 'currency-position',
    label: 'Döviz Pozisyonu',
    description: 'Para birimi bazında net pozisyon',
    href: '/finance/currency-position',
    module: 'finance',
  },
];

/**
 * Both entries depend on the inventory module alone and lie under the same address prefix.
 */
export const INVENTORY_REPORTS: readonly MenuItem[] = [
  {
    key: 'low-stock',
    label: 'Düşük Stok',
    description: 'Yeniden sipariş seviyesinin altındaki ürünler',
    href: '/inventory/reports/low-stock',
    module: 'inventory',
  },
  {
    key: 'stock-value',
    label: 'Stok Değeri',
    description: 'Ortalama maliyetle stok değeri',
    href: '/inventory/reports/stock-value',
    module: 'inventory',
  },
];

/**
 * All entries hang on the accounting module and name no permission. Their keys start with
 * "accounting-", which keeps them apart from similar names in the other lists.
 */
export const ACCOUNTING_REPORTS: readonly MenuItem[] = [
  {
    key: 'accounting-journal-book',
    label: 'Yevmiye Defteri',
    description: 'Madde sırasıyla kesinleşmiş fişler',
    href: '/accounting/journal-book',
    module: 'accounting',
  },
  {
    key: 'accounting-ledger',
    label: 'Defteri Kebir / Muavin',
    description: 'Hesap dökümü ve yürüyen bakiye',
    href: '/accounting/ledger',
    module: 'accounting',
  },
  {
    key: 'accounting-trial-balance',
    label: 'Mizan',
    description: 'Devreden, dönem içi ve bakiye',
    href: '/accounting/trial-balance',
    module: 'accounting',
  },
  {
    key: 'accounting-balance-sheet',
    label: 'Bilanço',
    description: 'Aktif ve pasif grupları',
    href: '/accounting/balance-sheet',
    module: 'accounting',
  },
  {
    key: 'accounting-income-statement',
    label: 'Gelir Tablosu',
    description: 'Tekdüzen gelir tablosu',
    href: '/accounting/income-statement',
    module: 'accounting',
  },
  {
    key: 'accounting-ba-bs',
    label: 'BA / BS Formları',
    description: 'Sınırı aşan alım ve satışlar',
    href: '/accounting/ba-bs',
    module: 'accounting',
  },
];

/** A report of the business report screen, with the title and the rights that it has there. */
function businessReport(id: BusinessReportId, description: string): MenuItem {
  // Title, permissions and module come from the shared definition, so a change there reaches the
  // menu too. Only the description is given by the caller.
  const { title, permissions, module } = BUSINESS_REPORTS[id];
  // For the id "bank-balances" this gives the key "report-bank-balances" and the address
  // "/reports/bank-balances". An id "builder" or "saved" would collide with the addresses of the
  // two single entries below. A module of null becomes undefined, the form that an entry without a
  // module has elsewhere in these lists.
  return {
    key: `report-${id}`,
    label: title,
    description,
    href: `/reports/${id}`,
    anyPermission: permissions,
    module: module ?? undefined,
  };
}

/**
 * Mixes built entries with the three shared ones in a fixed order. The spread makes a copy, so the
 * new label leaves the original as it is: the VAT report reads "KDV Raporu" among the finance
 * reports and "KDV Rapor" here. Key and address stay the same in both lists, so keys are unique
 * within a list but not across them.
 */
export const BUSINESS_REPORT_MENU: readonly MenuItem[] = [
  businessReport('current-account-movements', 'Tüm carilerin borç/alacak hareketleri'),
  { ...currentAccountBalances, label: 'Cari Bakiye' },
  businessReport('customer-sales', 'Cari, plasiyer, şehir veya aya göre satış ve kâr'),
  businessReport('bank-balances', 'Devir, giriş, çıkış, bakiye ve TL karşılığı'),
  businessReport('cash-balances', 'Kasaların devir, giriş, çıkış ve bakiyesi'),
  businessReport('stock-turnover', 'Hızlı, yavaş ve hareketsiz stoklar'),
  businessReport('stock-inventory', 'Tarih itibarıyla miktar ve envanter tutarı'),
  businessReport('invoice-lines', 'Fatura ve iade satırları; ürün, cari, ay özeti'),
  businessReport('order-lines', 'Sevk edilen, kalan ve geciken sipariş satırları'),
  businessReport('order-stock', 'Açık siparişler sonrası stok ve eksikler'),
  businessReport('invoice-profitability', 'Maliyet, brüt kâr ve kâr marjı'),
  { ...dailyActivity, label: 'Günlük Rapor' },
  businessReport('stock-counts', 'Sayım farkları, fark tutarı ve doğruluk'),
  businessReport('stock-movements', 'Tüm ürünlerin giriş/çıkış hareketleri'),
  businessReport('stock-balances', 'Devir, giriş, çıkış ve kalan'),
  { ...vatReport, label: 'KDV Rapor' },
  businessReport('company-status', 'Şube şube satış, tahsilat, alacak ve stok değeri'),
];

/**
 * A single entry, not a list. It names no module, only the permissions of the areas that a user's
 * own report may draw on.
 */
export const REPORT_BUILDER_MENU: MenuItem = {
  key: 'report-builder',
  label: 'Rapor Oluşturucu',
  description: 'Kendi raporunuz: gruplama, toplam, filtre; tablo ya da grafik',
  href: '/reports/builder',
  anyPermission: [
    'sales.view',
    'purchase.view',
    'cash.view',
    'currentAccount.view',
    'stock.movementView',
    'product.view',
  ],
};

/**
 * Names a wider set of permissions than the builder in some areas, such as statements, balances,
 * stock counts and finance reports, and likewise no module.
 */
export const SAVED_REPORTS_MENU: MenuItem = {
  key: 'saved-reports',
  label: 'Kayıtlı ve Zamanlanmış Raporlar',
  description: 'Filtreli görünümler ve e-postayla düzenli gönderim',
  href: '/reports/saved',
  anyPermission: [
    'currentAccount.viewStatement',
    'currentAccount.viewBalance',
    'sales.view',
    'purchase.view',
    'cash.view',
    'stock.movementView',
    'warehouse.viewStock',
    'stock.count',
    'financeReport.view',
  ],
};
