/** The workspaces and their screens, named by menu item keys. Every item stands in one section of one workspace. */

export const WORKSPACE_CATEGORIES = ['Anasayfa', 'Ticaret', 'Finans', 'Operasyon', 'Sistem'] as const;
/**
 * The union of the five texts above. It depends on `as const`: without that the list would widen
 * to plain strings, and a misspelt category in WORKSPACES would compile. Since the Turkish text is
 * itself the value, renaming a category means changing the list and the entries that use it
 * together; the compiler points to each entry left behind.
 */
export type WorkspaceCategory = (typeof WORKSPACE_CATEGORIES)[number];

/**
 * The label is kept apart from the item because one screen can play a different part in each
 * process: 'cash-bulk' is 'Tahsilat' in the sales flow and 'Ödeme' in the purchasing flow. A step
 * only points at an item and gives the workspace no ownership of it, so the item also has to stand
 * in a section somewhere. The catalog test looks for it there and reports the key if it is
 * missing.
 */
export type WorkspaceFlowStep = { item: string; label: string };
/**
 * Sections decide which workspace owns an item: workspaceItemKeys reads nothing else, and the
 * lookup from item to workspace is built on its result. The label is only a heading and is not
 * unique in the catalog. 'Raporlar' heads a section in sales, inventory, accounts and finance, so
 * a section can't be found by its label alone.
 */
export type WorkspaceSection = { label: string; items: readonly string[] };

/**
 * Screens are named here with different weight: `sections` hold the items that the workspace owns,
 * while `flow`, `related` and `home` only refer to items. 'cash-bulk' stands in a section of
 * finance, and sales reaches it through both its flow and its related list. To move a screen, move
 * its key from one section to another, then look at the related lists: the new owner no longer
 * needs the link, and the old one may now want it.
 */
export type WorkspaceDefinition = {
  /**
   * Names the workspace, not a screen. The keys have to be kept unique by hand, since the catalog
   * test compares item keys and not these. Some words occur in both sets: 'home' and 'settings'
   * are also items, while 'crm', 'sales', 'production' and 'service' are also mobile menu keys.
   * Looking up 'crm' as an item finds nothing; as a menu key it first becomes 'crm-opportunities',
   * which does lead to this workspace key.
   */
  key: string;
  /**
   * Text for display only. 'Raporlar' and 'Cariler' label a workspace and also head sections, so
   * code that has to tell them apart must compare keys.
   */
  label: string;
  /**
   * Entries of one category stand side by side in WORKSPACES, and the categories follow the order
   * of WORKSPACE_CATEGORIES: one entry for 'Anasayfa', five for 'Ticaret', four for 'Finans',
   * three for 'Operasyon' and one for 'Sistem'. Code that walks the list meets the groups in order
   * without sorting, as long as a new entry is put next to the others of its category.
   */
  category: WorkspaceCategory;
  /**
   * Tells what the work covers, which can be more than the workspace owns: the sales text runs up
   * to 'tahsilat', though the screen for that step, 'cash-bulk', belongs to finance. The text is
   * written by hand, so it has to be revised when screens are added or moved.
   */
  description: string;
  /** The item that the workspace opens with. */
  home: string;
  /** The process strip; its steps may belong to other workspaces. */
  flow?: readonly WorkspaceFlowStep[];
  /**
   * Both the sections and the items in them are kept in order, and workspaceItemKeys joins them in
   * that order: for sales 5 + 2 + 6 + 3 + 5 = 21 keys, from 'sales-quotes' to
   * 'report-invoice-profitability'. The first key is not necessarily the opening screen. Sales
   * opens with 'sales-invoices', the fourth item of its first section, and purchasing with
   * 'purchase-invoices', which stands in its second section. Reordering a section therefore leaves
   * `home` as it is.
   */
  sections: readonly WorkspaceSection[];
  /** Items of other workspaces that this one links to. */
  related?: readonly string[];
};

/**
 * Item keys are plain strings to the compiler, so the rules between entries rest on the catalog
 * test. It fails when a key stands in two sections, and when a `home`, flow step or related link
 * names a key that no section holds. It doesn't check that `home` lies in the same workspace,
 * though that is so for each entry here. When adding a screen, put its key in one section first
 * and then link to it from elsewhere. Renaming a key also means changing the alias table, the
 * simple theme's lists and the profiles' favourites, which repeat these keys as text.
 */
export const WORKSPACES: readonly WorkspaceDefinition[] = [
  {
    key: 'home',
    label: 'Anasayfa',
    category: 'Anasayfa',
    description: 'Başlangıç ekranı, genel bakış, uygulamalar ve eğitim modu.',
    home: 'home',
    sections: [
      { label: 'Anasayfa', items: ['home', 'dashboard', 'apps', 'all-screens', 'training', 'notifications'] },
    ],
  },
  {
    key: 'sales',
    label: 'Satış',
    category: 'Ticaret',
    description:
      'Tekliften tahsilata satış süreci: teklif, sipariş, irsaliye, fatura, iade, kargo ve e-belge.',
    home: 'sales-invoices',
    flow: [
      { item: 'sales-quotes', label: 'Teklif' },
      { item: 'sales-orders', label: 'Sipariş' },
      { item: 'sales-deliveries', label: 'İrsaliye' },
      { item: 'sales-invoices', label: 'Fatura' },
      { item: 'cash-bulk', label: 'Tahsilat' },
      { item: 'sales-returns', label: 'İade' },
    ],
    sections: [
      {
        label: 'Belgeler',
        items: ['sales-quotes', 'sales-orders', 'sales-deliveries', 'sales-invoices', 'sales-documents'],
      },
      { label: 'İadeler', items: ['sales-returns', 'sales-delivery-returns'] },
      {
        label: 'Takip',
        items: [
          'invoice-tracking',
          'recurring-invoices',
          'shipments',
          'late-interest',
          'exchange-differences',
          'consignments',
        ],
      },
      { label: 'e-Belge', items: ['edocuments', 'ubl-import', 'edocument-settings'] },
      {
        label: 'Raporlar',
        items: [
          'report-customer-sales',
          'report-invoice-lines',
          'report-order-lines',
          'report-order-stock',
          'report-invoice-profitability',
        ],
      },
    ],
    related: ['current-accounts', 'cash-bulk', 'collection-report', 'payment-links', 'products'],
  },
  {
    key: 'purchasing',
    label: 'Satın Alma',
    category: 'Ticaret',
    description:
      'Talepten ödemeye alım süreci: talep, teklif, sipariş, irsaliye, fatura, iade, gider pusulası ve ithalat.',
    home: 'purchase-invoices',
    flow: [
      { item: 'purchase-requests', label: 'Talep' },
      { item: 'purchase-quotes', label: 'Teklif' },
      { item: 'purchase-orders', label: 'Sipariş' },
      { item: 'purchase-deliveries', label: 'İrsaliye' },
      { item: 'purchase-invoices', label: 'Fatura' },
      { item: 'cash-bulk', label: 'Ödeme' },
      { item: 'purchase-returns', label: 'İade' },
    ],
    sections: [
      { label: 'Talep ve öneri', items: ['purchase-requests', 'purchase-suggestions'] },
      {
        label: 'Belgeler',
        items: [
          'purchase-quotes',
          'purchase-orders',
          'purchase-deliveries',
          'purchase-invoices',
          'purchase-documents',
        ],
      },
      { label: 'İadeler', items: ['purchase-returns', 'purchase-delivery-returns'] },
      { label: 'Özel alımlar', items: ['expense-vouchers', 'trade-files'] },
    ],
    related: ['current-accounts', 'cash-bulk', 'inventory-report-low-stock', 'products'],
  },
  {
    key: 'inventory',
    label: 'Stok ve Depo',
    category: 'Ticaret',
    description:
      'Ürünler, stok fişleri, hareket, sayım, transfer, fiyatlar, depolar, araçlar ve stok raporları.',
    home: 'products',
    flow: [
      { item: 'products', label: 'Ürün' },
      { item: 'stock-vouchers', label: 'Stok fişi' },
      { item: 'stock-transfers', label: 'Transfer' },
      { item: 'stock-counts', label: 'Sayım' },
      { item: 'report-stock-balances', label: 'Bakiye' },
    ],
    sections: [
      {
        label: 'Ürünler',
        items: [
          'products',
          'inventory-detailed',
          'product-form',
          'quick-stock',
          'grouped-products',
          'grouped-product-form',
          'services-expenses',
          'price-check',
        ],
      },
      {
        label: 'Stok işlemleri',
        items: [
          'inventory-dashboard',
          'stock-vouchers',
          'stock-movements',
          'stock-transfers',
          'stock-counts',
          'stock-reservations',
        ],
      },
      { label: 'Fiyat', items: ['price-lists', 'bulk-prices', 'campaigns'] },
      { label: 'Depo ve araç', items: ['warehouses', 'vehicles', 'vehicle-stock-control'] },
      {
        label: 'Tanımlar',
        items: [
          'settings-categories',
          'settings-brands',
          'settings-units',
          'settings-tax-rates',
          'qr-labels',
          'inventory-import',
        ],
      },
      {
        label: 'Raporlar',
        items: [
          'report-stock-balances',
          'report-stock-movements',
          'report-stock-inventory',
          'report-stock-turnover',
          'report-stock-counts',
          'inventory-report-low-stock',
          'inventory-report-stock-value',
        ],
      },
    ],
    related: ['purchase-orders', 'sales-orders', 'production-orders'],
  },
  {
    key: 'store',
    label: 'Mağaza ve E-Ticaret',
    category: 'Ticaret',
    description: 'Hızlı satış (POS), gün sonu ve pazaryeri siparişleri.',
    home: 'retail-pos',
    sections: [
      { label: 'Perakende', items: ['retail-pos', 'retail-sales', 'retail-daily', 'retail-settings'] },
      { label: 'E-Ticaret', items: ['ecommerce-orders', 'ecommerce-channels', 'ecommerce-report'] },
    ],
    related: ['products', 'price-lists', 'campaigns', 'settings-loyalty'],
  },
  {
    key: 'production',
    label: 'Üretim ve Kalite',
    category: 'Ticaret',
    description: 'Reçeteden kalite kontrole üretim: malzeme ihtiyacı, iş emri, kapasite ve kontrol planları.',
    home: 'production-orders',
    flow: [
      { item: 'production-boms', label: 'Reçete' },
      { item: 'production-requirements', label: 'Malzeme' },
      { item: 'production-orders', label: 'İş emri' },
      { item: 'quality', label: 'Kalite' },
    ],
    sections: [
      {
        label: 'Üretim',
        items: [
          'production-orders',
          'production-boms',
          'production-requirements',
          'production-general',
          'production-sheet',
        ],
      },
      { label: 'Planlama', items: ['production-capacity', 'production-work-centers', 'production-routings'] },
      { label: 'Kalite', items: ['quality', 'quality-plans'] },
    ],
    related: ['products', 'stock-vouchers', 'purchase-requests'],
  },
  {
    key: 'accounts',
    label: 'Cariler',
    category: 'Finans',
    description: 'Cari kartlar, ekstre, ödeme planları, sözleşmeler, müşteri portalı ve cari raporları.',
    home: 'current-accounts',
    sections: [
      {
        label: 'Cariler',
        items: [
          'current-accounts',
          'account-summary',
          'current-account-categories',
          'current-account-import',
        ],
      },
      { label: 'Anlaşmalar', items: ['payment-plans', 'contracts', 'customer-portal', 'loyalty-accounts'] },
      { label: 'Raporlar', items: ['report-current-account-movements', 'current-account-balances'] },
      { label: 'Tanımlar', items: ['sales-reps'] },
    ],
    related: ['sales-invoices', 'cash-bulk', 'crm-opportunities'],
  },
  {
    key: 'finance',
    label: 'Kasa ve Banka',
    category: 'Finans',
    description:
      'Kasa ve banka hareketleri, tahsilat/ödeme, çek-senet, gelir-gider, online tahsilat, döviz ve krediler.',
    home: 'cash-accounts',
    sections: [
      {
        label: 'Kasa ve banka',
        items: ['cash-accounts', 'bank-accounts', 'cash-bulk', 'cash-handover', 'bank-reconciliation'],
      },
      { label: 'Çek ve senet', items: ['cheque-notes', 'cheque-report'] },
      { label: 'Gelir ve gider', items: ['income-expense'] },
      { label: 'Online tahsilat', items: ['payment-links', 'payment-subscriptions'] },
      { label: 'Döviz ve kredi', items: ['currency-rates', 'currency-position', 'loans'] },
      {
        label: 'Raporlar',
        items: [
          'collection-report',
          'report-cash-balances',
          'report-bank-balances',
          'cash-forecast',
          'vat-report',
        ],
      },
    ],
    related: ['current-accounts', 'invoice-tracking', 'expenses'],
  },
  {
    key: 'accounting',
    label: 'Muhasebe',
    category: 'Finans',
    description:
      'Resmî muhasebe: yevmiye, hesap planı, defterler, mizan, bilanço, BA/BS, e-Defter ve demirbaşlar.',
    home: 'accounting-entries',
    flow: [
      { item: 'accounting-integration', label: 'Muhasebeleştir' },
      { item: 'accounting-entries', label: 'Yevmiye' },
      { item: 'accounting-trial-balance', label: 'Mizan' },
      { item: 'accounting-balance-sheet', label: 'Bilanço' },
    ],
    sections: [
      {
        label: 'Kayıtlar',
        items: ['accounting-entries', 'accounting-integration', 'accounting-accounts', 'fixed-assets'],
      },
      {
        label: 'Defterler',
        items: ['accounting-journal-book', 'accounting-ledger', 'accounting-trial-balance'],
      },
      {
        label: 'Mali tablolar ve beyan',
        items: [
          'accounting-balance-sheet',
          'accounting-income-statement',
          'accounting-ba-bs',
          'accounting-edefter',
        ],
      },
    ],
    related: ['vat-report', 'profit-loss'],
  },
  {
    key: 'reports',
    label: 'Raporlar',
    category: 'Finans',
    description:
      'Yönetim raporları, kâr/zarar, bütçe, rapor oluşturucu, zamanlanmış raporlar ve denetim kayıtları.',
    home: 'daily-activity',
    sections: [
      { label: 'Yönetim', items: ['daily-activity', 'report-company-status', 'profit-loss', 'budgets'] },
      { label: 'Kendi raporlarınız', items: ['report-builder', 'saved-reports'] },
      { label: 'Kayıtlar', items: ['audit-logs'] },
    ],
    related: [
      'current-account-balances',
      'report-stock-balances',
      'collection-report',
      'report-invoice-profitability',
      'cash-forecast',
    ],
  },
  {
    key: 'crm',
    label: 'Müşteri İlişkileri',
    category: 'Operasyon',
    description:
      'Satış hunisi, fırsatlar, görüşmeler, saha ziyaretleri, hedefler, mesaj kutusu, e-posta ve SMS.',
    home: 'crm-pipeline',
    flow: [
      { item: 'business-search', label: 'Müşteri bul' },
      { item: 'crm-opportunities', label: 'Fırsat' },
      { item: 'crm-activities', label: 'Görüşme' },
      { item: 'sales-quotes', label: 'Teklif' },
    ],
    sections: [
      {
        label: 'Satış hunisi',
        items: [
          'crm-pipeline',
          'crm-opportunities',
          'crm-activities',
          'crm-visits',
          'crm-goals',
          'business-search',
        ],
      },
      { label: 'İletişim', items: ['crm-inbox', 'mail-center', 'sms-center', 'reminders'] },
    ],
    related: ['current-accounts', 'sales-quotes', 'settings-automations'],
  },
  {
    key: 'service',
    label: 'Teknik Servis',
    category: 'Operasyon',
    description: 'Servis kayıtları, seri no sorgulama, arıza sebepleri ve servis raporu.',
    home: 'service-tickets',
    sections: [
      {
        label: 'Servis',
        items: ['service-tickets', 'service-devices', 'service-fault-types', 'service-report'],
      },
    ],
    related: ['current-accounts', 'products', 'sales-invoices'],
  },
  {
    key: 'team',
    label: 'Ekip ve Personel',
    category: 'Operasyon',
    description: 'Görevler, onaylar, masraf beyanı, personel, izin, puantaj, mesai ve bordro.',
    home: 'tasks',
    sections: [
      { label: 'Görevler', items: ['tasks', 'tasks-board', 'tasks-calendar', 'approvals', 'expenses'] },
      {
        label: 'Personel',
        items: ['personnel', 'personnel-transactions', 'personnel-assets', 'departments'],
      },
      { label: 'İK', items: ['hr-leaves', 'hr-attendance', 'time-clock', 'time-clock-admin', 'hr-payroll'] },
    ],
    related: ['settings-approvals', 'reminders'],
  },
  {
    key: 'settings',
    label: 'Ayarlar',
    category: 'Sistem',
    description:
      'Profil, görünüm, şirket, kullanıcılar, yetkiler, otomasyonlar, entegrasyonlar ve tanım kartları.',
    home: 'settings-preferences',
    sections: [
      {
        label: 'Kişisel',
        items: [
          'settings',
          'profile',
          'settings-profile',
          'settings-preferences',
          'settings-security',
          'settings-print',
          'settings-scanner-devices',
        ],
      },
      {
        label: 'Şirket',
        items: [
          'settings-company',
          'settings-branches',
          'card-warehouses',
          'projects',
          'settings-fiscal-periods',
          'settings-customization',
          'settings-document-templates',
        ],
      },
      {
        label: 'Kullanıcı ve güvenlik',
        items: [
          'settings-users',
          'settings-roles',
          'settings-access-control',
          'settings-approvals',
          'settings-backup',
        ],
      },
      {
        label: 'Otomasyon ve entegrasyon',
        items: [
          'settings-automations',
          'settings-custom-fields',
          'settings-loyalty',
          'settings-integrations',
          'settings-messaging',
          'settings-payments',
          'settings-google-maps',
          'settings-api-keys',
          'settings-migration',
          'settings-leads',
        ],
      },
    ],
  },
];
