import type {
  AddStockCountExtraLineRequest,
  CreateManualStockMovementRequest,
  CreateReservationRequest,
  CreateStockCountRequest,
  CreateStockTransferRequest,
  DecimalString,
  NamedRecord,
  ReservationListQuery,
  ReservationStatus,
  StockMovementListQuery,
  StockMovementType,
  SubmitStockCountLinesRequest,
  Undoing,
} from '@/domain';
import { apiPath } from '../../http/api-path';
import { createQueries, type ListFilters } from '../../queries/queries';
import { writesOver } from '../../queries/writes';
import type { InventoryClient } from './client';

/** As a list tells of a record: with its lines, or only how many there are. */
type Listed<Whole extends { lines: unknown[] }> = Omit<Whole, 'lines'> &
  Partial<Pick<Whole, 'lines'>> & { lineCount?: number };

export const lineCountOf = ({ lineCount, lines = [] }: Listed<{ lines: unknown[] }>) =>
  lineCount ?? lines.length;

export type StockMovementLine = {
  id: string;
  productId?: string;
  productVariantId?: string;
  warehouseId?: string;
  direction: 'IN' | 'OUT';
  quantity: DecimalString;
  unitCost?: DecimalString;
  currency: string;
  note?: string;
};

export type StockMovementRecord = {
  id: string;
  documentNumber: string;
  type: StockMovementType;
  documentDate: string;
  externalReference?: string;
  description?: string;
  /** The kind of record that the movement was made for; none for one made by hand. */
  referenceType?: string;
  /** On a reversal, the movement that it undoes. */
  reversalOfId?: string;
  /** On a reversed movement, its reversal. */
  reversedById?: string;
  lines: StockMovementLine[];
  /** Missing for what is taken back by itself; a transfer or a count goes as a whole. */
  belongsTo?: NamedRecord;
  undoing?: Undoing;
};

export type StockMovement = Listed<StockMovementRecord>;

export type StockTransfer = {
  id: string;
  transferNumber: string;
  transferDate: string;
  status: 'COMPLETED' | 'CANCELLED';
  sourceWarehouseId: string;
  destinationWarehouseId: string;
};

export type StockTransferRecord = StockTransfer & {
  externalReference?: string;
  description?: string;
  sourceMovementId?: string;
  destinationMovementId?: string;
  undoing?: Undoing;
};

export type StockReservation = {
  id: string;
  productId: string;
  quantity: DecimalString;
  status: ReservationStatus;
  expiresAt?: string;
};

export type StockCountLine = {
  id: string;
  productVariantId: string;
  systemQuantity: DecimalString;
  countedQuantity?: DecimalString;
  note?: string;
};

export type StockCount = {
  id: string;
  countNumber: string;
  /** Only a draft can be changed. */
  status: 'DRAFT' | 'COMPLETED';
  startedAt: string;
  warehouseId: string;
  lines: StockCountLine[];
};

const keyField = (prefix: string) => ({ name: 'idempotencyKey' as const, prefix });

export function stockCalls(client: InventoryClient) {
  const movementQueries = createQueries('inv:movements:', client);
  const transferQueries = createQueries('inv:transfers:', client);
  const reservationQueries = createQueries('inv:reservations:', client);
  const countQueries = createQueries('inv:counts:', client);
  const countWrites = writesOver(client)('inv:counts:', 'inv:reports:');
  const { post } = writesOver(client)('inv:', 'finance:reports:');

  return {
    movements: {
      list: (query: ListFilters<StockMovementListQuery>) =>
        movementQueries.list<StockMovement>('stock-movements', { query }),
      // Somebody may have reversed it since.
      get: (id: string) =>
        movementQueries.get<StockMovementRecord>(apiPath`stock-movements/${id}`, { staleMs: 0 }),
      /** `about` is the key of the stock that the quantity was worked out from, if it was. */
      create: (body: CreateManualStockMovementRequest, about?: string) =>
        post<{ id: string }>('stock-movements', body, { keyField: keyField('mov'), about }),
      reverse: (id: string, reason: string) =>
        post<{ id: string }>(apiPath`stock-movements/${id}/reverse`, { reason }),
    },
    transfers: {
      list: () => transferQueries.list<StockTransfer>('stock-transfers'),
      get: (id: string) => transferQueries.get<StockTransferRecord>(apiPath`stock-transfers/${id}`),
      create: (body: CreateStockTransferRequest) =>
        post<{ id: string }>('stock-transfers', body, { keyField: keyField('trf') }),
    },
    reservations: {
      list: (query: ListFilters<ReservationListQuery> = {}) =>
        reservationQueries.list<StockReservation>('inventory-reservations', { query }),
      create: (body: CreateReservationRequest) =>
        post('inventory-reservations', body, { keyField: keyField('rsv') }),
      release: (id: string) => post(apiPath`inventory-reservations/${id}/release`),
    },
    counts: {
      list: () => countQueries.list<Listed<StockCount>>('stock-counts'),
      get: (id: string) => countQueries.get<StockCount>(apiPath`stock-counts/${id}`),
      create: (body: CreateStockCountRequest) => countWrites.post<{ id: string }>('stock-counts', body),
      submitLines: (id: string, body: SubmitStockCountLinesRequest) =>
        countWrites.post(apiPath`stock-counts/${id}/lines`, body, { idempotent: true, about: null }),
      /** For what was found in the warehouse and isn't on the count's list. */
      addExtraLine: (id: string, body: AddStockCountExtraLineRequest) =>
        countWrites.post(apiPath`stock-counts/${id}/extra-lines`, body, { about: null }),
      approve: (id: string) => post(apiPath`stock-counts/${id}/approve`, undefined, { about: null }),
      cancel: (id: string) => countWrites.remove(apiPath`stock-counts/${id}`),
    },
  };
}
