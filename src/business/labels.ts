import {
  OWNING_RECORD_LABELS,
  type ProductStatus,
  type ProductType,
  STOCK_MOVEMENT_TYPE_LABELS,
} from '@/domain';

export const MOVEMENT_TYPE_LABELS = {
  ...STOCK_MOVEMENT_TYPE_LABELS,
  RESERVATION_RELEASE: 'Rezervasyon Çözme',
};

/** What moves goods. A sale at the till does so as the invoice that it makes. */
export const MOVEMENT_SOURCE_LABELS: Record<string, string> = {
  TRADE_DOCUMENT: 'Belge veya perakende satış',
  EXPENSE_VOUCHER: OWNING_RECORD_LABELS.EXPENSE_VOUCHER,
  PRODUCTION_VOUCHER: OWNING_RECORD_LABELS.PRODUCTION_VOUCHER,
  PRODUCTION_ORDER: OWNING_RECORD_LABELS.PRODUCTION_ORDER,
  ECOMMERCE_ORDER: OWNING_RECORD_LABELS.ECOMMERCE_ORDER,
  SERVICE_TICKET: OWNING_RECORD_LABELS.SERVICE_TICKET,
  TRADE_FILE: OWNING_RECORD_LABELS.TRADE_FILE,
  STOCK_TRANSFER: 'Transfer',
  STOCK_COUNT: 'Sayım',
  INVENTORY_IMPORT: 'İçe aktarma',
};

export const PRODUCT_TYPE_LABELS: Record<ProductType, string> = {
  STOCKED: 'Stoklu Ürün',
  NON_STOCKED: 'Stoksuz Ürün',
  SERVICE: 'Hizmet',
};

export const PRODUCT_STATUS_LABELS: Record<ProductStatus, string> = {
  ACTIVE: 'Aktif',
  PASSIVE: 'Pasif',
  ARCHIVED: 'Arşiv',
};
