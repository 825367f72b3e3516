/** What somebody has done in a company; the record's author and time say who and when. */
export type AuditLog = { action: string; module: string };

/** By the first part of the path. */
const modules: Partial<Record<string, string>> = {
  'access-control': 'Erişim kısıtlamaları',
  accounting: 'Muhasebe',
  'api-keys': 'API anahtarları',
  approvals: 'Onaylar',
  branches: 'Şubeler',
  'cash-transactions': 'Kasa ve banka',
  companies: 'Şirket bilgileri',
  crm: 'Müşteri ilişkileri',
  'current-accounts': 'Cari hesaplar',
  customization: 'Kişiselleştirme',
  'expense-claims': 'Masraflar',
  'fiscal-periods': 'Mali dönemler',
  production: 'Üretim',
  products: 'Ürünler',
  'purchase-requests': 'Satın alma talepleri',
  retail: 'Perakende satış',
  roles: 'Roller ve yetkiler',
  service: 'Teknik servis',
  'stock-counts': 'Stok sayımları',
  'stock-movements': 'Stok hareketleri',
  tasks: 'Görevler',
  'trade-documents': 'Belgeler',
};

const actions: Partial<Record<string, string>> = { POST: 'Ekleme', DELETE: 'Silme' };

/** Names a write by its route; what is done with a stored record, such as "approvals/:id/approve", changes it. */
export function auditLogOf(method: string, path: string): AuditLog {
  const [module = path] = path.split('/');
  const changes = method === 'POST' && path.includes('/:');
  return {
    action: (!changes && actions[method]) || 'Güncelleme',
    module: modules[module] ?? module,
  };
}
