/*
 * Lists the entries that the menus show for record cards and for company settings. The arrays are
 * plain data and decide nothing themselves: classicSections passes CARD_MENU through visibleItems
 * and ADMIN_MENU_ITEMS through visibleAdminItems, which drop what the user's permissions or the
 * company's modules rule out. The order here is the order inside the classic section, and a key
 * also picks the icon in iconForItem, so renaming a key without its entry there leaves the item
 * with the fallback icon.
 */
import type { MenuItem, SettingsItem } from '../menu-item';

/**
 * An entry with anyPermission needs just one of the listed keys: a user who holds only cash.view
 * passes that check for projects, departments and fixed assets. An entry with a module disappears
 * when the company's record has the module off or doesn't name it. Entries with neither still have
 * to pass canOpen for their address. The branch card opens the same screen as the branches setting
 * below, under a key of its own.
 */
export const CARD_MENU: readonly MenuItem[] = [
  {
    key: 'settings-branches',
    label: 'Şube',
    description: 'İletişim, sorumlu; bağlı depo ve cariler',
    href: '/settings/branches',
  },
  {
    key: 'card-warehouses',
    label: 'Depo',
    description: 'Depo stokları ve lokasyon ağacı',
    href: '/inventory/warehouses',
    module: 'inventory',
  },
  {
    key: 'sales-reps',
    label: 'Plasiyer',
    description: 'Bölge, prim, hedef; satış ve tahsilat performansı',
    href: '/cards/sales-reps',
    anyPermission: ['sales.view', 'purchase.view', 'currentAccount.view'],
    module: 'sales',
  },
  {
    key: 'projects',
    label: 'Proje',
    description: 'Bütçe, belge ve giderlerden proje kârlılığı',
    href: '/cards/projects',
    anyPermission: ['sales.view', 'purchase.view', 'cash.view'],
  },
  {
    key: 'departments',
    label: 'Departman',
    description: 'Personel, demirbaş, aylık gider ve bütçe',
    href: '/cards/departments',
    anyPermission: ['personnel.view', 'cash.view', 'settings.view'],
  },
  {
    key: 'fixed-assets',
    label: 'Demirbaş',
    description: 'Amortisman, net değer, zimmet ve elden çıkarma',
    href: '/cards/fixed-assets',
    anyPermission: ['cash.view', 'financeReport.view', 'personnel.view'],
  },
  {
    key: 'loans',
    label: 'Kredi',
    description: 'Ödeme planı, taksit ödeme ve erken kapama',
    href: '/cards/loans',
    module: 'finance',
  },
];

/**
 * SettingsItem has no description and no anyPermission, so an entry here can ask for one
 * permission key at most. A module works the other way round than in CARD_MENU: only an explicit
 * false hides the entry, so e-document settings stay reachable for a company whose record doesn't
 * mention that module. The keys get the prefix admin- when classicSections turns the entries into
 * menu items, so 'print' becomes 'admin-print'.
 */
export const ADMIN_MENU_ITEMS: readonly SettingsItem[] = [
  {
    key: 'company',
    label: 'Şirket Bilgileri',
    href: '/settings/company',
  },
  {
    key: 'branches',
    label: 'Şube',
    href: '/settings/branches',
  },
  {
    key: 'fiscal-periods',
    label: 'Mali Dönemler',
    href: '/settings/fiscal-periods',
  },
  {
    key: 'users',
    label: 'Kullanıcılar',
    href: '/settings/users',
  },
  {
    key: 'roles',
    label: 'Roller ve Yetkiler',
    href: '/settings/roles',
  },
  {
    key: 'customization',
    label: 'Kişiselleştirme (şirket)',
    href: '/settings/customization',
    permission: 'settings.view',
  },
  {
    key: 'approval-rules',
    label: 'Onay Kuralları',
    href: '/settings/approvals',
  },
  {
    key: 'data-backup',
    label: 'Veri Yedekleme',
    href: '/settings/backup',
  },
  {
    key: 'access-control',
    label: 'Erişim Kısıtlamaları',
    href: '/settings/access-control',
  },
  {
    key: 'integrations',
    label: 'Webhook ve Takvim',
    href: '/settings/integrations',
  },
  {
    key: 'migration',
    label: 'Başka Programdan Geçiş',
    href: '/settings/migration',
    permission: 'currentAccount.view',
  },
  {
    key: 'automations',
    label: 'Otomasyonlar',
    href: '/settings/automations',
  },
  {
    key: 'custom-fields',
    label: 'Özel Alanlar',
    href: '/settings/custom-fields',
  },
  {
    key: 'messaging',
    label: 'Mesajlaşma Kanalları (Meta)',
    href: '/settings/messaging',
  },
  {
    key: 'payments',
    label: 'Online Ödeme (Sanal POS)',
    href: '/settings/payments',
    module: 'onlinePayments',
  },
  {
    key: 'google-maps',
    label: 'Google Maps Ayarları',
    href: '/settings/google-maps',
  },
  {
    key: 'api-keys',
    label: 'Web Servis (API)',
    href: '/settings/api-keys',
    module: 'apiAccess',
  },
  {
    key: 'edocument-settings',
    label: 'e-Belge Ayarları',
    href: '/e-documents/settings',
    module: 'edocument',
  },
  {
    key: 'offline',
    label: 'Çevrimdışı ve Bekleyen İşlemler',
    href: '/offline',
  },
  {
    key: 'print',
    label: 'Yazdırma ve Termal Yazıcı',
    href: '/inventory/thermal-settings',
  },
  {
    key: 'scanner-devices',
    label: 'Barkod Okuyucu Cihazlar',
    href: '/inventory/scanner-devices',
  },
  {
    key: 'audit-logs',
    label: 'Denetim Kayıtları',
    href: '/settings/audit-logs',
  },
  {
    key: 'leads',
    label: 'Demo Talepleri',
    href: '/settings/leads',
  },
];
