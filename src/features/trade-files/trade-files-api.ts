import { noTradePermissions, TRADE_PERMISSIONS } from '@/business/trade-permissions';
import { apiPath, createQueries, createWrites } from '@/data';
import {
  type AllocationMethod,
  type DecimalString,
  type INCOTERMS,
  openTable,
  type TradeFileCost,
  type TradeFileCostKind,
  type TradeFileStatus,
  type TradeFileType,
  type TradeFileUpsert,
} from '@/domain';

/** A shipment from or to abroad. All its amounts are in lira, those of goods without tax. */
export type TradeFileSummary = {
  id: string;
  number: string;
  title: string;
  type: TradeFileType;
  status: TradeFileStatus;
  /** Whether the costs have gone into the stock, also once the file is closed. */
  isCosted?: boolean;
  currentAccountName?: string;
  incoterm?: (typeof INCOTERMS)[number];
  allocationMethod: AllocationMethod;
  goodsTotal: DecimalString;
  costTotal: DecimalString;
  /** The costs of an import in percent of its goods. */
  costRatio?: DecimalString;
  exportProfit?: DecimalString;
  /** The invoices of its goods. */
  documentIds?: string[];
  createdAt: string;
};

export type TradeFileInvoice = {
  id: string;
  documentNumber: string;
  currentAccountName: string;
  netTotal: DecimalString;
};

export type TradeFileCostEntry = {
  id: string;
  kind: TradeFileCostKind;
  amount: DecimalString;
  costDate: string;
  description?: string;
  /** The invoice that carries the cost. */
  documentId?: string;
  documentNumber?: string;
};

export type TradeFile = TradeFileSummary & { documents: TradeFileInvoice[]; costs: TradeFileCostEntry[] };

/** What the costs do to a unit of the goods. */
type LandedCost = {
  documentLineId: string;
  productCode: string;
  description: string;
  quantity: DecimalString;
  unitCode: string;
  addedCost: DecimalString;
  baseUnitCost: DecimalString;
  landedUnitCost: DecimalString;
};

const { get } = createQueries('finance:trade-files:');
const { post, remove } = createWrites('finance:trade-files:');

export const tradeFiles = {
  list: (type: TradeFileType) => get<TradeFileSummary[]>('trade-files', { query: { type }, staleMs: 0 }),
  get: (id: string) => get<TradeFile>(apiPath`trade-files/${id}`, { staleMs: 0 }),
  allocation: (id: string) => get<LandedCost[]>(apiPath`trade-files/${id}/allocation`, { staleMs: 0 }),
  create: (body: TradeFileUpsert) => post<{ id: string }>('trade-files', body),
  link: (id: string, documentId: string) =>
    post(apiPath`trade-files/${id}/documents`, { documentId }, { about: null }),
  unlink: (id: string, documentId: string) => remove(apiPath`trade-files/${id}/documents/${documentId}`),
  addCost: (id: string, body: TradeFileCost) => post(apiPath`trade-files/${id}/costs`, body, { about: null }),
  removeCost: (id: string, costId: string) => remove(apiPath`trade-files/${id}/costs/${costId}`),
  /** Adds the costs to those of the goods in stock. */
  apply: (id: string) => post(apiPath`trade-files/${id}/apply`, {}, { changes: ['finance:', 'inv:'] }),
  /** Takes them out again, so that the file can be changed. */
  release: (id: string) => remove(apiPath`trade-files/${id}/apply`, { changes: ['finance:', 'inv:'] }),
  setStatus: (id: string, status: 'OPEN' | 'CLOSED') =>
    post(apiPath`trade-files/${id}/status`, { status }, { idempotent: true }),
};

export const TRADE_FILE_PERMISSIONS = openTable(noTradePermissions, {
  IMPORT: TRADE_PERMISSIONS.PURCHASE,
  EXPORT: TRADE_PERMISSIONS.SALES,
});

export const TRADE_FILE_TONES = { OPEN: 'info', COSTED: 'success' } as const;
