/*
 * Describes the sources that users can build reports from: the fields of each, their types and
 * labels, and the permissions that go with them. REPORT_SOURCE_DEFS is put together from field
 * lists that several sources share, with enum labels taken from the stock, cash and trade document
 * modules. The two predicates read a field's type and decide whether it counts as a number and
 * whether it can group rows. The field keys are also what report specifications and templates
 * refer to, so renaming one breaks the reports that use it.
 */
import { openTable } from '../core/common/open-table';
import { STOCK_MOVEMENT_TYPE_LABELS } from '../inventory/stock';
import { CASH_TRANSACTION_TYPE_LABELS } from './cash';
import { TRADE_DOCUMENT_KIND_META, TRADE_DOCUMENT_STATUS_LABELS } from './trade-documents';

/** What a user can build reports of their own from. */
export const REPORT_SOURCES = [
  'trade_lines',
  'trade_documents',
  'cash_transactions',
  'current_accounts',
  'stock_movements',
  'products',
] as const;
/**
 * Derived from the list above, so a source added there also needs an entry in REPORT_SOURCE_DEFS.
 */
export type ReportSource = (typeof REPORT_SOURCES)[number];

/**
 * The type drives more than display: it decides whether a field can group rows by default, and
 * which totals and filters it is offered with. The last four count as numeric; a new numeric type
 * must be added to isNumericReportField too, or it would be treated like text.
 */
export type ReportFieldType = 'text' | 'enum' | 'date' | 'number' | 'money' | 'quantity' | 'percent';

/**
 * The key has to be unique within a source, since a specification names a field by nothing else.
 * It must also fit the pattern for field names in reportSpecSchema, which takes letters and
 * underscores but no digits.
 */
export type ReportSourceField = {
  /** The field's name in specifications and result rows. */
  key: string;
  /**
   * Shown to the user and free to change, unlike the key. The same key can have another label
   * elsewhere: `quantity` is "Miktar" on trade lines and "Miktar (temel birim)" on stock
   * movements.
   */
  label: string;
  type: ReportFieldType;
  /** The values of an enum field with their labels, in the order in which they are offered. */
  options?: Readonly<Record<string, string>>;
  /** Without it, every field that isn't numeric can group rows. */
  groupable?: boolean;
  /** What a user must hold, beyond the source's own permission, to use the field. */
  permission?: string;
};

/**
 * Joins what is shown of a source with what it takes to use it. Access has two levels: the
 * permissions here open the source, and a field may ask for one more of its own, as the cost
 * fields of stock movements do.
 */
export type ReportSourceDefinition = {
  /**
   * Repeats the key under which the definition is stored, so a definition can be passed around on
   * its own. The two have to be kept equal by hand.
   */
  id: ReportSource;
  label: string;
  description: string;
  /** Any one of them is enough to use the source. */
  permissions: readonly string[];
  /** The field that the report's date range applies to; null when the source has none. */
  dateField: string | null;
  /**
   * A date field named in `dateField` has to be in this list as well. `trade_lines`, for example,
   * names `documentDate` and lists it first.
   */
  fields: readonly ReportSourceField[];
};

/**
 * Counts and rates are numeric as well as amounts, so `discountRate`, a percent, is offered the
 * same totals as `netAmount`.
 */
export const isNumericReportField = ({ type }: ReportSourceField) =>
  type === 'number' || type === 'quantity' || type === 'money' || type === 'percent';

/**
 * An explicit setting wins over the type, and `??` lets `false` count as one. The description of a
 * cash transaction is text and would group by default, but its `groupable: false` rules that out.
 * A numeric field could be opened for grouping in the same way with `true`.
 */
export const isGroupableReportField = (field: ReportSourceField) =>
  field.groupable ?? !isNumericReportField(field);

/**
 * Shared by the trade documents, the trade lines and the cash transactions, so a change here
 * reaches all three. The current accounts list the same keys for themselves, because their account
 * type stands between them.
 */
const accountFields: readonly ReportSourceField[] = [
  { key: 'accountCode', label: 'Cari kodu', type: 'text' },
  { key: 'accountName', label: 'Cari', type: 'text' },
  { key: 'accountGroup', label: 'Cari kategorisi', type: 'text' },
];

/**
 * Spread into both trade sources, where a filter on these keys works the same for lines and whole
 * documents. The options of `kind` are built from the document metadata by keeping just the label
 * of each kind, so a kind added there appears here without a change. The account fields come last
 * and follow the status in both sources.
 */
const documentFields: readonly ReportSourceField[] = [
  { key: 'side', label: 'Taraf', type: 'enum', options: { SALES: 'Satış', PURCHASE: 'Alış' } },
  // DISPATCH is the category that the kinds of waybill call DELIVERY.
  {
    key: 'category',
    label: 'Belge türü',
    type: 'enum',
    options: { QUOTE: 'Teklif', ORDER: 'Sipariş', DISPATCH: 'İrsaliye', INVOICE: 'Fatura' },
  },
  {
    key: 'kind',
    label: 'Belge',
    type: 'enum',
    options: Object.fromEntries(
      Object.entries(TRADE_DOCUMENT_KIND_META).map(([kind, { label }]) => [kind, label]),
    ),
  },
  { key: 'status', label: 'Durum', type: 'enum', options: TRADE_DOCUMENT_STATUS_LABELS },
  ...accountFields,
];

/**
 * Shared by the trade lines and the stock movements. The product category is keyed `category_name`
 * because the trade lines also spread the document fields, where `category` is already the kind of
 * document; with one key for both, a specification couldn't tell them apart.
 */
const stockFields: readonly ReportSourceField[] = [
  { key: 'productCode', label: 'Ürün kodu', type: 'text' },
  { key: 'productName', label: 'Ürün', type: 'text' },
  { key: 'category_name', label: 'Ürün kategorisi', type: 'text' },
  { key: 'brand', label: 'Marka', type: 'text' },
  { key: 'warehouse', label: 'Depo', type: 'text' },
];

/**
 * One object used by both cash and stock movements, so its codes IN and OUT must suit the rows of
 * both.
 */
const directionField: ReportSourceField = {
  key: 'direction',
  label: 'Yön',
  type: 'enum',
  options: { IN: 'Giriş', OUT: 'Çıkış' },
};

/**
 * Builds a definition from nothing but a label. It has no fields to pick and no date range. The
 * `id` has to be one of the known sources to satisfy the type, so it says nothing about which
 * source was asked for; don't read it as a real reference to the trade lines.
 */
const unknownSource = (label: string): ReportSourceDefinition => ({
  id: 'trade_lines',
  label,
  description: '',
  permissions: [],
  dateField: null,
  fields: [],
});

/**
 * The type makes an entry for a known source follow ReportSourceDefinition, but can't check that a
 * key is spelled as the rows have it. Field order matters: a lookup by key takes the first match,
 * and the lists run from dates and texts to numbers. Current accounts and products have a
 * `createdAt` date yet no `dateField`, because they describe present balances and stock, so a
 * report's date range has nothing to apply to; the creation date is still an ordinary field.
 * Amounts in cash transactions are in the account's currency, so `currency` belongs beside totals
 * that span accounts.
 */
export const REPORT_SOURCE_DEFS = openTable<ReportSource, ReportSourceDefinition>(unknownSource, {
  trade_lines: {
    id: 'trade_lines',
    label: 'Satış ve alış satırları',
    description:
      'Fatura, sipariş, teklif ve irsaliyelerin ürün satırları (iadeler eksi). Tutarlar şirket para birimindedir.',
    permissions: ['sales.view', 'purchase.view'],
    dateField: 'documentDate',
    fields: [
      { key: 'documentDate', label: 'Belge tarihi', type: 'date' },
      { key: 'documentNumber', label: 'Belge no', type: 'text' },
      ...documentFields,
      ...stockFields,
      { key: 'salesRep', label: 'Plasiyer', type: 'text' },
      { key: 'project', label: 'Proje', type: 'text' },
      { key: 'quantity', label: 'Miktar', type: 'quantity' },
      { key: 'unitPrice', label: 'Birim fiyat', type: 'money' },
      { key: 'discountRate', label: 'İskonto %', type: 'percent' },
      { key: 'netAmount', label: 'Net tutar', type: 'money' },
      { key: 'taxAmount', label: 'KDV', type: 'money' },
      { key: 'totalAmount', label: 'KDV dahil', type: 'money' },
    ],
  },
  trade_documents: {
    id: 'trade_documents',
    label: 'Satış ve alış belgeleri',
    description:
      'Belge başına bir satır: fatura, sipariş, teklif, irsaliye (iadeler eksi). Tutarlar şirket para birimindedir.',
    permissions: ['sales.view', 'purchase.view'],
    dateField: 'documentDate',
    fields: [
      { key: 'documentDate', label: 'Belge tarihi', type: 'date' },
      { key: 'dueDate', label: 'Vade', type: 'date' },
      { key: 'documentNumber', label: 'Belge no', type: 'text' },
      ...documentFields,
      { key: 'salesRep', label: 'Plasiyer', type: 'text' },
      { key: 'project', label: 'Proje', type: 'text' },
      { key: 'currency', label: 'Döviz', type: 'text' },
      { key: 'subtotal', label: 'Ara toplam', type: 'money' },
      { key: 'discountTotal', label: 'İskonto', type: 'money' },
      { key: 'taxTotal', label: 'KDV', type: 'money' },
      { key: 'grandTotal', label: 'Genel toplam', type: 'money' },
    ],
  },
  cash_transactions: {
    id: 'cash_transactions',
    label: 'Kasa ve banka hareketleri',
    description: 'Tahsilat, ödeme, gelir, gider ve virmanlar. Tutarlar hesabın para birimindedir.',
    permissions: ['cash.view'],
    dateField: 'transactionDate',
    fields: [
      { key: 'transactionDate', label: 'Tarih', type: 'date' },
      { key: 'documentNumber', label: 'Belge no', type: 'text' },
      { key: 'cashAccount', label: 'Kasa / banka', type: 'text' },
      { key: 'cashAccountKind', label: 'Hesap türü', type: 'enum', options: { CASH: 'Kasa', BANK: 'Banka' } },
      { key: 'type', label: 'Hareket türü', type: 'enum', options: CASH_TRANSACTION_TYPE_LABELS },
      directionField,
      { key: 'incomeExpenseCategory', label: 'Gelir/gider kategorisi', type: 'text' },
      ...accountFields,
      { key: 'project', label: 'Proje', type: 'text' },
      { key: 'description', label: 'Açıklama', type: 'text', groupable: false },
      { key: 'currency', label: 'Döviz', type: 'text' },
      { key: 'amountIn', label: 'Giriş', type: 'money' },
      { key: 'amountOut', label: 'Çıkış', type: 'money' },
      { key: 'net', label: 'Net (giriş − çıkış)', type: 'money' },
    ],
  },
  current_accounts: {
    id: 'current_accounts',
    label: 'Cari hesaplar',
    description: 'Müşteri ve tedarikçi kartları, güncel bakiye (+ alacak, − borç) ve risk limiti.',
    permissions: ['currentAccount.view'],
    dateField: null,
    fields: [
      { key: 'accountCode', label: 'Cari kodu', type: 'text' },
      { key: 'accountName', label: 'Cari', type: 'text' },
      {
        key: 'accountType',
        label: 'Cari türü',
        type: 'enum',
        options: { CUSTOMER: 'Müşteri', SUPPLIER: 'Tedarikçi', BOTH: 'Müşteri ve tedarikçi', OTHER: 'Diğer' },
      },
      { key: 'accountGroup', label: 'Cari kategorisi', type: 'text' },
      {
        key: 'status',
        label: 'Durum',
        type: 'enum',
        options: { ACTIVE: 'Aktif', PASSIVE: 'Pasif', BLOCKED: 'Bloke' },
      },
      { key: 'branch', label: 'Şube', type: 'text' },
      { key: 'currency', label: 'Döviz', type: 'text' },
      { key: 'createdAt', label: 'Açılış tarihi', type: 'date' },
      { key: 'balance', label: 'Bakiye', type: 'money' },
      { key: 'riskLimit', label: 'Risk limiti', type: 'money' },
    ],
  },
  stock_movements: {
    id: 'stock_movements',
    label: 'Stok hareketleri',
    description:
      'Depo bazında giriş/çıkış satırları (çıkışlar eksi). Maliyet sütunları maliyet yetkisi ister.',
    permissions: ['stock.movementView'],
    dateField: 'documentDate',
    fields: [
      { key: 'documentDate', label: 'Tarih', type: 'date' },
      { key: 'documentNumber', label: 'Fiş no', type: 'text' },
      { key: 'movementType', label: 'Hareket türü', type: 'enum', options: STOCK_MOVEMENT_TYPE_LABELS },
      directionField,
      ...stockFields,
      { key: 'quantity', label: 'Miktar (temel birim)', type: 'quantity' },
      { key: 'unitCost', label: 'Birim maliyet', type: 'money', permission: 'stock.viewCost' },
      { key: 'totalCost', label: 'Toplam maliyet', type: 'money', permission: 'stock.viewCost' },
    ],
  },
  products: {
    id: 'products',
    label: 'Ürünler ve stok',
    description:
      'Ürün kartları, eldeki stok miktarı ve fiyatlar. Alış fiyatı ve stok değeri maliyet yetkisi ister.',
    permissions: ['product.view'],
    dateField: null,
    fields: [
      { key: 'productCode', label: 'Ürün kodu', type: 'text' },
      { key: 'productName', label: 'Ürün', type: 'text' },
      {
        key: 'productType',
        label: 'Ürün türü',
        type: 'enum',
        options: { STOCKED: 'Stoklu', NON_STOCKED: 'Stoksuz', SERVICE: 'Hizmet' },
      },
      {
        key: 'status',
        label: 'Durum',
        type: 'enum',
        options: { ACTIVE: 'Aktif', PASSIVE: 'Pasif', ARCHIVED: 'Arşiv' },
      },
      { key: 'category_name', label: 'Ürün kategorisi', type: 'text' },
      { key: 'brand', label: 'Marka', type: 'text' },
      { key: 'unit', label: 'Birim', type: 'text' },
      { key: 'createdAt', label: 'Açılış tarihi', type: 'date' },
      { key: 'stockQty', label: 'Eldeki stok', type: 'quantity' },
      { key: 'minStock', label: 'Asgari stok', type: 'quantity' },
      { key: 'salePrice', label: 'Satış fiyatı', type: 'money' },
      { key: 'purchasePrice', label: 'Alış fiyatı', type: 'money', permission: 'product.viewCost' },
      { key: 'stockValue', label: 'Stok değeri (ort. maliyet)', type: 'money', permission: 'stock.viewCost' },
    ],
  },
});
