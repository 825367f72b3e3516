/*
 * Catalogue of the business reports: for each one its texts, the permissions that open it, its
 * kind of dates and the filters it offers. The key lists at the top give the union types, and
 * `BUSINESS_REPORTS` is typed by them, so the compiler keeps list and catalogue in step. `select`
 * turns a map of labels into the options of one choice while the catalogue is built. An entry's
 * `defaultRange` goes through `defaultReportRange` to become two dates. `turnoverClass` sorts a
 * product into one of the classes that the turnover report can filter by.
 */
import { turkishDay } from '@/lib';
import { labelled } from '../core/common/open-table';
import type { CompanyModuleKey } from '../core/company-modules';

/**
 * A new report needs its id here and an entry in `BUSINESS_REPORTS`; either one without the other
 * does not compile. `as const` keeps the ids as literal types, without which `BusinessReportId`
 * would be plain `string` and that check would be gone.
 */
export const BUSINESS_REPORT_IDS = [
  'current-account-movements',
  'customer-sales',
  'bank-balances',
  'cash-balances',
  'stock-turnover',
  'stock-inventory',
  'invoice-lines',
  'order-lines',
  'order-stock',
  'invoice-profitability',
  'stock-counts',
  'stock-movements',
  'stock-balances',
  'company-status',
] as const;
export type BusinessReportId = (typeof BUSINESS_REPORT_IDS)[number];

/** The filters that pick a record; a panel shows them as pickers. */
export const REPORT_LOOKUP_FILTERS = [
  'warehouseId',
  'categoryId',
  'brandId',
  'groupId',
  'salesRepId',
  'projectId',
  'branchId',
] as const;
export type ReportLookupFilter = (typeof REPORT_LOOKUP_FILTERS)[number];

/**
 * `groupId` and `categoryId` are two separate filters with similar labels. `invoice-lines` and
 * `invoice-profitability` offer both at once, so the labels have to stay distinguishable.
 */
export const REPORT_LOOKUP_LABELS = labelled<ReportLookupFilter>({
  warehouseId: 'Depo',
  categoryId: 'Kategori',
  brandId: 'Marka',
  groupId: 'Cari kategorisi',
  salesRepId: 'Plasiyer',
  projectId: 'Proje',
  branchId: 'Şube',
});

/**
 * One key can stand for different options from report to report. `status` means FAST to DEAD in
 * `stock-turnover` but OPEN, LATE or COMPLETED in `order-lines`, and `direction` is DEBIT or
 * CREDIT for accounts but IN or OUT for stock. A value therefore has a meaning only together with
 * the id of its report.
 */
export const REPORT_SELECT_KEYS = [
  'side',
  'groupBy',
  'mode',
  'type',
  'valuation',
  'status',
  'direction',
] as const;
export type ReportSelectKey = (typeof REPORT_SELECT_KEYS)[number];

/**
 * Unlike the lookups, toggles have no shared map of labels, because the wording depends on the
 * report: `includeZero` speaks of zero quantities in `stock-inventory` and of products without
 * stock or movement in `stock-turnover`.
 */
export const REPORT_TOGGLE_KEYS = [
  'includeZero',
  'onlyOpen',
  'onlyDifferences',
  'onlyShortage',
  'excludeServices',
  'includeInactive',
] as const;
export type ReportToggleKey = (typeof REPORT_TOGGLE_KEYS)[number];

/**
 * One choice from a fixed list, as `select` builds it.
 */
export type ReportSelect = {
  key: ReportSelectKey;
  label: string;
  /**
   * Has to be the `value` of one of the `options`. The type here is only `string`, so that tie is
   * checked in `select` and is lost if an object of this type is written by hand.
   */
  defaultValue: string;
  options: readonly { value: string; label: string }[];
};

/**
 * A switch with two states. `onlyDifferences` in `stock-counts` is the one toggle that starts
 * switched on, so that report opens with the differing lines only; the others start switched off.
 */
export type ReportToggle = { key: ReportToggleKey; label: string; defaultValue: boolean };

/**
 * The names of the starting periods, which `defaultReportRange` turns into dates. Each of them
 * ends today; they differ in where they begin.
 */
export type ReportDefaultRange = 'today' | 'month' | 'year';

/**
 * What a panel needs to know to offer a report and its filters. It holds no query and no columns.
 */
export type BusinessReportDefinition = {
  id: BusinessReportId;
  title: string;
  description: string;
  /** Any one of them is enough to run the report. */
  permissions: readonly string[];
  /**
   * Null for a report that is tied to no single module, as `company-status` is. A report that
   * covers two sides still names one module: `order-lines` can list purchases too, yet carries
   * `sales`.
   */
  module: CompanyModuleKey | null;
  /** A period, the state at one date, or no dates at all. */
  date: 'range' | 'asOf' | 'none';
  /**
   * Required even where `date` is not `range`. The entries with `asOf` and `none` carry `today`,
   * for which both dates of `defaultReportRange` are the same day.
   */
  defaultRange: ReportDefaultRange;
  /**
   * Empty when the report offers no record pickers, as for the bank and cash balances.
   */
  lookups: readonly ReportLookupFilter[];
  /** The placeholder of the search box; null when the report has none. */
  search: string | null;
  /**
   * Each key should occur once within a report, since the key is what tells one choice from
   * another.
   */
  selects: readonly ReportSelect[];
  toggles: readonly ReportToggle[];
};

/**
 * Builds a choice whose default is checked by the compiler. `NoInfer` keeps `defaultValue` out of
 * the inference, so `Value` comes from the keys of `labels` alone. With the keys SALES, PURCHASE
 * and ALL, a default of 'SALE' does not compile.
 */
function select<Value extends string>(
  key: ReportSelectKey,
  label: string,
  defaultValue: NoInfer<Value>,
  labels: Record<Value, string>,
): ReportSelect {
  // `Object.entries` follows the order in which the keys are written, so the order in the
  // catalogue is the order of the options. Keys that look like whole numbers would break this, as
  // JavaScript puts those first.
  const options = Object.entries<string>(labels).map(([value, text]) => ({ value, label: text }));
  // The literal types end here: the result holds plain strings, which lets choices with different
  // values share one array.
  return { key, label, defaultValue, options };
}

/**
 * The `Record` type demands an entry for every id and refuses unknown keys. It does not compare an
 * entry's `id` with its key, since any valid report id fits that field. When an entry is copied to
 * start a new one, both have to be changed.
 */
export const BUSINESS_REPORTS: Record<BusinessReportId, BusinessReportDefinition> = {
  'current-account-movements': {
    id: 'current-account-movements',
    title: 'Cari Hareketleri',
    description:
      'Tüm carilerin borç/alacak hareketleri: fatura, tahsilat, ödeme, çek/senet ve düzeltmeler; hareket sonrası bakiye.',
    permissions: ['currentAccount.viewStatement'],
    module: 'currentAccounts',
    date: 'range',
    defaultRange: 'month',
    lookups: ['groupId', 'branchId'],
    search: 'Cari kodu, adı veya açıklama',
    selects: [
      select('type', 'Hareket türü', 'ALL', {
        ALL: 'Tümü',
        INVOICE: 'Fatura ve iadeler',
        CASH: 'Tahsilat ve ödemeler',
        CHEQUE: 'Çek / senet',
        OTHER: 'Açılış, düzeltme, ters kayıt',
      }),
      select('direction', 'Yön', 'ALL', {
        ALL: 'Borç + alacak',
        DEBIT: 'Yalnız borç',
        CREDIT: 'Yalnız alacak',
      }),
    ],
    toggles: [],
  },
  'customer-sales': {
    id: 'customer-sales',
    title: 'Cari Satışlar',
    description:
      'Cari, kategori, plasiyer, şehir veya aya göre satış, iade, net satış, KDV, maliyet ve kâr; ciro payı.',
    permissions: ['sales.view'],
    module: 'sales',
    date: 'range',
    defaultRange: 'month',
    lookups: ['groupId', 'salesRepId', 'projectId', 'branchId'],
    search: 'Cari kodu veya adı',
    selects: [
      select('groupBy', 'Kırılım', 'ACCOUNT', {
        ACCOUNT: 'Cari',
        GROUP: 'Cari kategorisi',
        SALES_REP: 'Plasiyer',
        CITY: 'Şehir',
        MONTH: 'Ay',
      }),
    ],
    toggles: [],
  },
  'bank-balances': {
    id: 'bank-balances',
    title: 'Banka Bakiye',
    description:
      'Banka hesaplarının dönem devri, girişleri, çıkışları ve bakiyesi; döviz hesaplarında TL karşılığı.',
    permissions: ['cash.view'],
    module: 'finance',
    date: 'range',
    defaultRange: 'month',
    lookups: [],
    search: null,
    selects: [],
    toggles: [{ key: 'includeInactive', label: 'Pasif hesapları da göster', defaultValue: false }],
  },
  'cash-balances': {
    id: 'cash-balances',
    title: 'Kasa Bakiye',
    description: 'Kasaların dönem devri, girişleri, çıkışları ve bakiyesi; döviz kasalarında TL karşılığı.',
    permissions: ['cash.view'],
    module: 'finance',
    date: 'range',
    defaultRange: 'month',
    lookups: [],
    search: null,
    selects: [],
    toggles: [{ key: 'includeInactive', label: 'Pasif hesapları da göster', defaultValue: false }],
  },
  'stock-turnover': {
    id: 'stock-turnover',
    title: 'Stok Devir Hızı',
    description:
      'Dönemde tüketilen/satılan miktarın ortalama stoğa oranı, stokta kalma süresi (gün) ve hızlı/yavaş/hareketsiz sınıfı.',
    permissions: ['stock.movementView', 'warehouse.viewStock'],
    module: 'inventory',
    date: 'range',
    defaultRange: 'year',
    lookups: ['warehouseId', 'categoryId', 'brandId'],
    search: 'Ürün kodu veya adı',
    selects: [
      select('status', 'Sınıf', 'ALL', {
        ALL: 'Tümü',
        FAST: 'Hızlı dönen',
        NORMAL: 'Normal',
        SLOW: 'Yavaş dönen',
        DEAD: 'Hareketsiz',
      }),
    ],
    toggles: [{ key: 'includeZero', label: 'Stoğu ve hareketi olmayanları da göster', defaultValue: false }],
  },
  'stock-inventory': {
    id: 'stock-inventory',
    title: 'Stok Envanter',
    description:
      'Seçilen tarih itibarıyla depo depo stok miktarı ve seçilen değerleme yöntemiyle envanter tutarı.',
    permissions: ['stock.movementView', 'warehouse.viewStock'],
    module: 'inventory',
    date: 'asOf',
    defaultRange: 'today',
    lookups: ['warehouseId', 'categoryId', 'brandId'],
    search: 'Ürün kodu veya adı',
    selects: [
      select('valuation', 'Değerleme', 'AVERAGE_COST', {
        AVERAGE_COST: 'Ağırlıklı ortalama maliyet',
        LAST_PURCHASE: 'Son alış maliyeti',
        PURCHASE_PRICE: 'Kart alış fiyatı',
        SALE_PRICE: 'Kart satış fiyatı',
      }),
      select('groupBy', 'Kırılım', 'PRODUCT', {
        PRODUCT: 'Ürün',
        PRODUCT_WAREHOUSE: 'Ürün + depo',
        CATEGORY: 'Kategori',
        WAREHOUSE: 'Depo',
      }),
    ],
    toggles: [{ key: 'includeZero', label: 'Miktarı sıfır olanları da göster', defaultValue: false }],
  },
  'invoice-lines': {
    id: 'invoice-lines',
    title: 'Fatura Hareketleri',
    description:
      'Kesinleşmiş fatura ve iade satırları: ürün, miktar, fiyat, iskonto, KDV; ürün, cari, kategori veya aya göre özet.',
    permissions: ['sales.view', 'purchase.view'],
    module: 'sales',
    date: 'range',
    defaultRange: 'month',
    lookups: ['warehouseId', 'categoryId', 'groupId', 'salesRepId', 'projectId'],
    search: 'Ürün, cari veya belge no',
    selects: [
      select('side', 'Taraf', 'SALES', { SALES: 'Satış', PURCHASE: 'Alış', ALL: 'Satış + alış' }),
      select('type', 'Belge', 'ALL', {
        ALL: 'Fatura + iade',
        INVOICE: 'Yalnız faturalar',
        RETURN: 'Yalnız iadeler',
      }),
      select('groupBy', 'Gösterim', 'NONE', {
        NONE: 'Satır satır',
        PRODUCT: 'Ürüne göre',
        ACCOUNT: 'Cariye göre',
        CATEGORY: 'Kategoriye göre',
        MONTH: 'Aya göre',
      }),
    ],
    toggles: [{ key: 'excludeServices', label: 'Hizmet / serbest satırları hariç tut', defaultValue: false }],
  },
  'order-lines': {
    id: 'order-lines',
    title: 'Sipariş Hareketleri',
    description:
      'Sipariş satırlarında sipariş edilen, sevk/faturalanan ve kalan miktar; kalan tutar ve teslim gecikmesi.',
    permissions: ['sales.view', 'purchase.view'],
    module: 'sales',
    date: 'range',
    defaultRange: 'year',
    lookups: ['warehouseId', 'salesRepId', 'projectId'],
    search: 'Ürün, cari veya sipariş no',
    selects: [
      select('side', 'Taraf', 'SALES', { SALES: 'Satış', PURCHASE: 'Alış', ALL: 'Satış + alış' }),
      select('status', 'Durum', 'OPEN', {
        OPEN: 'Açık (kalanı olan)',
        LATE: 'Teslimi gecikenler',
        COMPLETED: 'Tamamlananlar',
        ALL: 'Tümü',
      }),
    ],
    toggles: [],
  },
  'order-stock': {
    id: 'order-stock',
    title: 'Sipariş Stokları',
    description:
      'Ürün bazında mevcut stok, açık satış ve alış siparişleri, siparişler sonrası kalacak stok ve eksik miktar.',
    permissions: ['sales.view', 'purchase.view'],
    module: 'sales',
    date: 'none',
    defaultRange: 'today',
    lookups: ['warehouseId', 'categoryId', 'brandId'],
    search: 'Ürün kodu veya adı',
    selects: [],
    toggles: [{ key: 'onlyShortage', label: 'Yalnız eksik çıkanlar', defaultValue: false }],
  },
  'invoice-profitability': {
    id: 'invoice-profitability',
    title: 'Fatura Kârlılık',
    description:
      'Satış faturalarının net tutarı, satılan malın maliyeti, brüt kâr, kâr marjı ve kâr oranı; iadeler düşülür.',
    permissions: ['stock.viewCost', 'product.viewCost'],
    module: 'sales',
    date: 'range',
    defaultRange: 'month',
    lookups: ['categoryId', 'groupId', 'salesRepId', 'projectId'],
    search: 'Fatura no, cari veya ürün',
    selects: [
      select('groupBy', 'Kırılım', 'INVOICE', {
        INVOICE: 'Fatura',
        ACCOUNT: 'Cari',
        PRODUCT: 'Ürün',
        CATEGORY: 'Kategori',
        SALES_REP: 'Plasiyer',
        MONTH: 'Ay',
      }),
    ],
    toggles: [{ key: 'excludeServices', label: 'Hizmet satırlarını hariç tut', defaultValue: false }],
  },
  'stock-counts': {
    id: 'stock-counts',
    title: 'Sayım Raporu',
    description:
      'Sayımlarda sistem ve sayılan miktar, fazla/eksik farkı ve maliyetle fark tutarı; sayım doğruluk oranı.',
    permissions: ['stock.count', 'stock.movementView'],
    module: 'inventory',
    date: 'range',
    defaultRange: 'year',
    lookups: ['warehouseId', 'categoryId'],
    search: 'Ürün veya sayım no',
    selects: [
      select('mode', 'Gösterim', 'LINES', { LINES: 'Ürün satırları', COUNTS: 'Sayım özetleri' }),
      select('status', 'Sayım durumu', 'COMPLETED', {
        COMPLETED: 'Onaylananlar',
        OPEN: 'Devam edenler',
        ALL: 'Tümü (iptal hariç)',
      }),
    ],
    toggles: [{ key: 'onlyDifferences', label: 'Yalnız farklı çıkanlar', defaultValue: true }],
  },
  'stock-movements': {
    id: 'stock-movements',
    title: 'Stok Hareketleri',
    description:
      'Tüm ürünlerin giriş/çıkış hareketleri: fiş, hareket türü, depo, miktar, maliyet ve hareket sonrası bakiye.',
    permissions: ['stock.movementView'],
    module: 'inventory',
    date: 'range',
    defaultRange: 'month',
    lookups: ['warehouseId', 'categoryId', 'brandId'],
    search: 'Ürün, fiş no veya açıklama',
    selects: [
      select('direction', 'Yön', 'ALL', { ALL: 'Giriş + çıkış', IN: 'Yalnız giriş', OUT: 'Yalnız çıkış' }),
      select('type', 'Hareket türü', 'ALL', {
        ALL: 'Tümü',
        TRADE: 'Fatura / irsaliye',
        TRANSFER: 'Depo transferi',
        COUNT: 'Sayım farkı',
        PRODUCTION: 'Üretim',
        MANUAL: 'Fiş / elle giriş-çıkış',
        OPENING: 'Açılış',
        REVERSAL: 'Ters kayıt',
      }),
    ],
    toggles: [],
  },
  'stock-balances': {
    id: 'stock-balances',
    title: 'Stok Bakiyeleri',
    description:
      'Dönem başı devir, dönem içi giriş ve çıkış, dönem sonu kalan; ürün, ürün + depo veya kategori bazında.',
    permissions: ['stock.movementView', 'warehouse.viewStock'],
    module: 'inventory',
    date: 'range',
    defaultRange: 'month',
    lookups: ['warehouseId', 'categoryId', 'brandId'],
    search: 'Ürün kodu veya adı',
    selects: [
      select('groupBy', 'Kırılım', 'PRODUCT', {
        PRODUCT: 'Ürün',
        PRODUCT_WAREHOUSE: 'Ürün + depo',
        CATEGORY: 'Kategori',
      }),
    ],
    toggles: [
      { key: 'includeZero', label: 'Hareketsiz ve sıfır bakiyelileri de göster', defaultValue: false },
    ],
  },
  'company-status': {
    id: 'company-status',
    title: 'Firma / Şube Durum Raporu',
    description:
      'Şube şube satış, alış, tahsilat, ödeme, alacak/borç ve stok değeri; firma geneli kasa, banka, çek, kredi ve demirbaş durumu.',
    permissions: ['financeReport.view'],
    module: null,
    date: 'range',
    defaultRange: 'month',
    lookups: [],
    search: null,
    selects: [],
    toggles: [],
  },
};

/** The period that a report starts with: up to today, as Türkiye's clocks have it. */
export function defaultReportRange(range: ReportDefaultRange, now = new Date()) {
  // The day has to be taken in Türkiye before anything is cut from it. At 22:00Z on 10 June it is
  // 01:00 on 11 June there, and a day read in UTC would end the report one day early.
  const today = turkishDay(now);
  // The first day of a period is never later than today, so the range cannot come out reversed. On
  // the first of a month or year both dates are simply the same.
  switch (range) {
    case 'today':
      return { dateFrom: today, dateTo: today };
    // The day is text in the form 2024-06-11, so its first four characters are the year: '2024'
    // gives '2024-01-01'.
    case 'year':
      return { dateFrom: `${today.slice(0, 4)}-01-01`, dateTo: today };
    // Serves 'month': the first seven characters, '2024-06', give '2024-06-01'. A new member of
    // `ReportDefaultRange` without a case of its own would also land here, with no complaint from
    // the compiler.
    default:
      return { dateFrom: `${today.slice(0, 7)}-01`, dateTo: today };
  }
}

/**
 * The keys are also the values of the `status` choice in `stock-turnover`, next to ALL. That
 * choice has its own, longer labels and is not typed by this map, so a new class has to be added
 * in both places.
 */
export const TURNOVER_CLASS_LABELS = {
  FAST: 'Hızlı',
  NORMAL: 'Normal',
  SLOW: 'Yavaş',
  DEAD: 'Hareketsiz',
} as const;
/**
 * Taken from the keys of the labels, so a class cannot exist without a label.
 */
export type TurnoverClass = keyof typeof TURNOVER_CLASS_LABELS;

/** How quickly a product turns over; `ratio` is null where there was no stock to compare with. */
export function turnoverClass(ratio: number | null, quantity: number): TurnoverClass {
  // Comes first because it overrules the ratio: a ratio of 10 with a quantity of 0 is still DEAD.
  // A ratio of 0 is not the same as null; with a positive quantity it ends up as SLOW.
  if (quantity <= 0 || ratio === null) return 'DEAD';
  // The bounds are inclusive and tested from the top down: 6 is FAST, 5.99 falls through to
  // NORMAL, 2 is still NORMAL and 1.99 is SLOW.
  if (ratio >= 6) return 'FAST';
  return ratio >= 2 ? 'NORMAL' : 'SLOW';
}
