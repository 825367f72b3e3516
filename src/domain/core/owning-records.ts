/** The records that book goods, debts and money, by what people call them. */
export const OWNING_RECORD_LABELS = {
  TRADE_DOCUMENT: 'Belge',
  RETAIL_SALE: 'Perakende satış',
  EXPENSE_VOUCHER: 'Gider pusulası',
  PRODUCTION_VOUCHER: 'Üretim fişi',
  PRODUCTION_ORDER: 'İş emri',
  ECOMMERCE_ORDER: 'E-ticaret siparişi',
  SERVICE_TICKET: 'Servis kaydı',
  TRADE_FILE: 'İthalat dosyası',
  CHEQUE: 'Çek / senet',
  LOAN: 'Kredi',
  CASH_ACCOUNT: 'Kasa / banka',
} as const;

export type OwningRecordType = keyof typeof OWNING_RECORD_LABELS;

/**
 * The record that an entry belongs to: it is undone there alone, and with it all that the record has
 * booked. For an entry of a till or bank account `id` is the account's, and `number` the entry's own. A
 * receipt stands in the list of its `day`.
 */
export type OwningRecord = { type: OwningRecordType; id: string; number: string; day?: string };

/** Goods of which there would be less than nothing once a record is undone, and how much that is. */
export type StockShortage = { productName: string; quantity: string };
