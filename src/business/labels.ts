import {
  labelled,
  type ProductStatus,
  type ProductType,
  RECORD_LABELS,
  STOCK_MOVEMENT_TYPE_LABELS,
} from '@/domain';

export const MOVEMENT_TYPE_LABELS = labelled({
  ...STOCK_MOVEMENT_TYPE_LABELS,
  RESERVATION_RELEASE: 'Rezervasyon Çözme',
});

/** What moves goods. A sale at the till does so as the invoice that it makes. */
const MOVEMENT_SOURCE_LABELS: Record<string, string> = {
  TRADE_DOCUMENT: 'Belge veya perakende satış',
  EXPENSE_VOUCHER: RECORD_LABELS.EXPENSE_VOUCHER,
  PRODUCTION_VOUCHER: RECORD_LABELS.PRODUCTION_VOUCHER,
  PRODUCTION_ORDER: RECORD_LABELS.PRODUCTION_ORDER,
  ECOMMERCE_ORDER: RECORD_LABELS.ECOMMERCE_ORDER,
  SERVICE_TICKET: RECORD_LABELS.SERVICE_TICKET,
  TRADE_FILE: RECORD_LABELS.TRADE_FILE,
  STOCK_TRANSFER: 'Transfer',
  STOCK_COUNT: 'Sayım',
  INVENTORY_IMPORT: 'İçe aktarma',
};

/** The service names the sources; one that has no label stands as it came. */
export const movementSourceLabel = (source: string) => MOVEMENT_SOURCE_LABELS[source] ?? source;

export const PRODUCT_TYPE_LABELS = labelled<ProductType>({
  STOCKED: 'Stoklu Ürün',
  NON_STOCKED: 'Stoksuz Ürün',
  SERVICE: 'Hizmet',
});

export const PRODUCT_STATUS_LABELS = labelled<ProductStatus>({
  ACTIVE: 'Aktif',
  PASSIVE: 'Pasif',
  ARCHIVED: 'Arşiv',
});
