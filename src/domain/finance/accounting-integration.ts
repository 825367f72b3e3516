/*
 * Sets which commercial records can be posted to the journal and which main account each purpose
 * uses. Two constant tuples, the sources and the mapping keys, drive the rest: their union types
 * key the labels and the default codes, and the request schemas check input against the same
 * tuples. A run is requested with a range of days and a list of sources, while the settings
 * request carries the mapping of accounts.
 */
import { labelled } from '../core/common/open-table';
import { schema } from '../core/common/schema';
import { z } from '../core/common/zod';
import { accountingRangeQuerySchema } from './accounting-reports';
import { forEvery } from './field-rules';

/** The commercial records that the integration turns into journal entries. */
export const ACCOUNTING_SOURCES = ['SALES', 'PURCHASE', 'CASH', 'CHEQUE'] as const;
export type AccountingSource = (typeof ACCOUNTING_SOURCES)[number];

export const ACCOUNTING_SOURCE_LABELS = labelled<AccountingSource>({
  SALES: 'Satış faturaları, iadeler ve irsaliyeler',
  PURCHASE: 'Alış faturaları ve iadeler',
  CASH: 'Kasa ve banka hareketleri',
  CHEQUE: 'Çek / senet işlemleri',
});

/**
 * Both days are required. Leaving `sources` out selects all four, but an empty list is refused
 * with the message instead of being read as all. The default is a copy, since the tuple is
 * readonly. Repeated sources are not merged.
 */
export const integrateRequestSchema = schema(() =>
  z.object({
    ...accountingRangeQuerySchema.shape,
    sources: z
      .array(z.enum(ACCOUNTING_SOURCES))
      .min(1, 'En az bir kaynak seçilmelidir.')
      .default([...ACCOUNTING_SOURCES]),
  }),
);
export type IntegrateRequest = z.input<typeof integrateRequestSchema>;

/** What the integration needs a main account for. */
export const ACCOUNTING_MAPPING_KEYS = [
  'customers',
  'suppliers',
  'cash',
  'banks',
  'salesRevenue',
  'salesReturns',
  'serviceRevenue',
  'merchandise',
  'costOfSales',
  'purchaseServices',
  'inputVat',
  'outputVat',
  'withholdingPayable',
  'otherIncome',
  'otherExpense',
  'chequesReceived',
  'notesReceived',
  'chequesIssued',
  'notesIssued',
  'openingEquity',
  'bankLoans',
  'financeExpense',
  'profitLossSummary',
  'currentProfit',
  'currentLoss',
] as const;
/**
 * The default codes are a Record over this union, so a key added to the tuple does not compile
 * until it has a default code too.
 */
export type AccountingMappingKey = (typeof ACCOUNTING_MAPPING_KEYS)[number];

export const ACCOUNTING_MAPPING_LABELS = labelled<AccountingMappingKey>({
  customers: 'Müşteriler (alıcılar)',
  suppliers: 'Tedarikçiler (satıcılar)',
  cash: 'Kasalar',
  banks: 'Bankalar',
  salesRevenue: 'Yurt içi satışlar (mal)',
  salesReturns: 'Satıştan iadeler',
  serviceRevenue: 'Hizmet satışları',
  merchandise: 'Ticari mallar',
  costOfSales: 'Satılan ticari mallar maliyeti',
  purchaseServices: 'Alınan hizmetler (gider)',
  inputVat: 'İndirilecek KDV',
  outputVat: 'Hesaplanan KDV',
  withholdingPayable: 'Ödenecek vergi (sorumlu sıfatıyla KDV)',
  otherIncome: 'Diğer gelirler',
  otherExpense: 'Genel giderler',
  chequesReceived: 'Alınan çekler',
  notesReceived: 'Alacak senetleri',
  chequesIssued: 'Verilen çekler',
  notesIssued: 'Borç senetleri',
  openingEquity: 'Açılış karşılığı (sermaye)',
  bankLoans: 'Banka kredileri',
  financeExpense: 'Finansman giderleri (kredi faizi, BSMV, masraf)',
  profitLossSummary: 'Dönem kâr/zarar hesabı',
  currentProfit: 'Dönem net kârı',
  currentLoss: 'Dönem net zararı',
});

/** The main accounts of the uniform chart. */
export const ACCOUNTING_MAPPING_DEFAULTS: Record<AccountingMappingKey, string> = {
  customers: '120',
  suppliers: '320',
  cash: '100',
  banks: '102',
  salesRevenue: '600',
  salesReturns: '610',
  serviceRevenue: '600',
  merchandise: '153',
  costOfSales: '621',
  purchaseServices: '770',
  inputVat: '191',
  outputVat: '391',
  withholdingPayable: '360',
  otherIncome: '649',
  otherExpense: '770',
  chequesReceived: '101',
  notesReceived: '121',
  chequesIssued: '103',
  notesIssued: '321',
  openingEquity: '500',
  bankLoans: '300',
  financeExpense: '780',
  profitLossSummary: '690',
  currentProfit: '590',
  currentLoss: '591',
};

/**
 * Trims first, then wants exactly three digits: " 120 " becomes "120", while "12" and "120.01"
 * fail. The code stays text, so a leading zero would survive.
 */
const mainAccountCode = () =>
  z
    .string()
    .trim()
    .regex(/^\d{3}$/, 'Ana hesap kodu 3 haneli olmalıdır.');

/**
 * Different keys may hold the same code, and the defaults rely on it: salesRevenue and
 * serviceRevenue both use 600, purchaseServices and otherExpense both 770. A code therefore can
 * not be traced back to one key. Neither field has a default, so a request has to carry both.
 */
export const updateAccountingSettingsRequestSchema = schema(() =>
  z.object({
    mapping: z.object(forEvery(ACCOUNTING_MAPPING_KEYS, mainAccountCode)),
    /** Posts the cost of the goods with every sale. */
    perpetualInventory: z.boolean(),
  }),
);
export type UpdateAccountingSettingsRequest = z.input<typeof updateAccountingSettingsRequestSchema>;
