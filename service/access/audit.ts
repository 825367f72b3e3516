/** What somebody has done in a company; the record's author and time say who and when. */
export type AuditLog = { action: string; module: string };

/** By how the path begins; the first that fits counts. */
const modules: [beginning: string, name: string][] = [
  ['access-control', 'Erişim kısıtlamaları'],
  ['accounting', 'Muhasebe'],
  ['api-keys', 'API anahtarları'],
  ['approvals', 'Onaylar'],
  ['automations', 'Otomasyonlar'],
  ['branches', 'Şubeler'],
  ['budgets', 'Bütçeler'],
  ['campaigns', 'Kampanyalar'],
  ['cash-', 'Kasa ve banka'],
  ['cheque-notes', 'Çek ve senetler'],
  ['companies', 'Şirket bilgileri'],
  ['consignments', 'Konsinye'],
  ['crm', 'Müşteri ilişkileri'],
  ['current-account', 'Cari hesaplar'],
  ['customization', 'Kişiselleştirme'],
  ['data-backups', 'Yedekler'],
  ['e-documents', 'E-belgeler'],
  ['ecommerce', 'E-ticaret'],
  ['expense-', 'Masraflar'],
  ['field-visits', 'Saha ziyaretleri'],
  ['fiscal-periods', 'Mali dönemler'],
  ['hr', 'İzin ve puantaj'],
  ['inventory-', 'Stok'],
  ['loans', 'Krediler'],
  ['messag', 'Mesajlar'],
  ['payroll', 'Bordro'],
  ['personnel', 'Personel'],
  ['price-lists', 'Fiyat listeleri'],
  ['production', 'Üretim'],
  ['product', 'Ürünler'],
  ['projects', 'Projeler'],
  ['purchase-requests', 'Satın alma talepleri'],
  ['quality', 'Kalite'],
  ['recurring-invoices', 'Tekrarlayan faturalar'],
  ['reminders', 'Hatırlatıcılar'],
  ['retail', 'Perakende satış'],
  ['roles', 'Roller ve yetkiler'],
  ['service', 'Teknik servis'],
  ['shipments', 'Sevkiyatlar'],
  ['stock-', 'Stok'],
  ['tasks', 'Görevler'],
  ['trade-', 'Belgeler'],
  ['vehicle', 'Araçlar'],
  ['warehouses', 'Depolar'],
];

const actions: Partial<Record<string, string>> = { POST: 'Ekleme', DELETE: 'Silme' };

/** Names a write by its route; what is done with a stored record, such as "approvals/:id/approve", changes it. */
export function auditLogOf(method: string, path: string): AuditLog {
  const changes = method === 'POST' && path.includes('/:');
  return {
    action: (!changes && actions[method]) || 'Güncelleme',
    module: modules.find(([beginning]) => path.startsWith(beginning))?.[1] ?? 'Tanımlar ve ayarlar',
  };
}
