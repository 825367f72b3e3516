import { labelled } from './common/open-table';

/** The records that book goods, debts and money, and what hangs on them, by what people call them. */
export const RECORD_LABELS = labelled({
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
  SHIPMENT: 'Kargo gönderisi',
  E_DOCUMENT: 'e-Belge',
  PAYMENT_LINK: 'Ödeme linki',
  APPROVAL_REQUEST: 'Onay isteği',
  EXPENSE_CLAIM: 'Masraf beyanı',
});

export type NamedRecordType = keyof typeof RECORD_LABELS;

/**
 * A record as another one names it, such as that by which alone an entry is undone. For an entry of a till or bank
 * account `id` is the account's, and `number` the entry's own. A receipt stands in the list of its `day`.
 */
export type NamedRecord = { type: NamedRecordType; id: string; number: string; day?: string };
