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

/** What a movement was made for. */
export const MOVEMENT_SOURCE_LABELS: Record<string, string> = {
  ...OWNING_RECORD_LABELS,
  STOCK_TRANSFER: 'Transfer',
  STOCK_COUNT: 'Sayım',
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
