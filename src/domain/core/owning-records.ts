import type { DecimalString } from './common';

/** The records that book goods, debts and money, and what hangs on them, by what people call them. */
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
  SHIPMENT: 'Kargo gönderisi',
  E_DOCUMENT: 'e-Belge',
  PAYMENT_LINK: 'Ödeme linki',
  APPROVAL_REQUEST: 'Onay isteği',
  EXPENSE_CLAIM: 'Masraf beyanı',
} as const;

export type OwningRecordType = keyof typeof OWNING_RECORD_LABELS;

/**
 * The record that an entry belongs to: it is undone there alone, and with it all that the record has
 * booked. For an entry of a till or bank account `id` is the account's, and `number` the entry's own. A
 * receipt stands in the list of its `day`.
 */
export type OwningRecord = { type: OwningRecordType; id: string; number: string; day?: string };

/** What undoing a record comes to, as the record and the stock stand. */
export type Undoing = {
  /** Why the service refuses it for now, and the record that stands in the way, if one does. */
  obstacle?: { reason: string; record?: OwningRecord };
  /** What is booked back, where that differs between records of one kind. */
  effects?: UndoneEffect[];
  /** The records that are cancelled with it. */
  cancelled?: OwningRecord[];
  /** Those that can be changed again, as it has closed them. */
  reopened?: OwningRecord[];
  /** Those that have come of it and stay. */
  kept?: OwningRecord[];
  /** What was collected or paid for it and stays, to the credit of one side of a current account. */
  keptMoney?: KeptMoney;
  /** Goods of which there would be less than nothing, and how much that is. */
  shortages?: { productName: string; quantity: string }[];
};

export type KeptMoney = {
  amount: DecimalString;
  currency: string;
  isCollected: boolean;
  currentAccount: { id: string; name: string };
};

export type UndoneEffect = 'STOCK' | 'ACCOUNT' | 'CASH';
