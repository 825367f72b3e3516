/*
 * Builds the calls for vehicles, the stock they carry and the checks in which that stock is
 * counted. Reads are split over three key prefixes: vehicles, single checks and lists of checks.
 * Steps on a check name only the check prefixes, while approval and changes to a vehicle name the
 * wider set with stock, finance reports, warehouses and branches. No order of steps is enforced
 * here: each call just sends its request, and a refusal has to come from the service.
 */
import type {
  CreateReplenishmentTransferRequest,
  CreateVehicleRequest,
  CreateVehicleStockCheckRequest,
  DecimalString,
  PaginationQuery,
  RejectVehicleStockCheckRequest,
  StockMovementListQuery,
  UpdateVehicleRequest,
  UpdateVehicleStockCheckLineRequest,
  UpsertVehicleStockTargetsRequest,
  VehicleListQuery,
  VehicleStockCheckLineStatus,
  VehicleStockCheckListQuery,
  VehicleStockCheckScanRequest,
  VehicleStockCheckStatus,
} from '@/domain';
import { apiPath } from '../../http/api-path';
import { createQueries, type ListFilters } from '../../queries/queries';
import { writesOver } from '../../queries/writes';
import type { InventoryClient } from './client';
import type { StockMovement, StockTransfer } from './stock';

/**
 * Not a part of Vehicle: the stock counts and the branch's name are only here, while version,
 * notes and branchId are only there. A form for editing therefore can't be filled from a list row.
 */
export type VehicleSummary = {
  id: string;
  code: string;
  plateNumber: string;
  displayName: string;
  branchName?: string;
  assignedUserId?: string;
  responsibleUserId?: string;
  productSkuCount: number;
  totalQuantity: DecimalString;
  belowMinimumCount: number;
  isActive: boolean;
};

export type Vehicle = {
  id: string;
  code: string;
  plateNumber: string;
  displayName: string;
  brand?: string;
  model?: string;
  branchId?: string;
  assignedUserId?: string;
  responsibleUserId?: string;
  notes?: string;
  isActive: boolean;
  version: number;
  /**
   * A vehicle comes with a warehouse of its own, so the writes below name 'ref:warehouses:' too.
   */
  warehouseCode: string;
  warehouseName: string;
};

export type VehicleStockRow = {
  productVariantId: string;
  productId: string;
  productCode: string;
  productName: string;
  variantSku: string;
  quantityOnHand: DecimalString;
  quantityAvailable: DecimalString;
  /**
   * Optional, like the target: a variant can lie in the vehicle without either, so don't take a
   * missing value for zero.
   */
  minimumQuantity?: DecimalString;
  targetQuantity?: DecimalString;
  averageCost?: DecimalString;
  /** "OK", "BELOW_MIN" or "ABOVE_MAX"; anything else where the variant has no target. */
  stockStatus: string;
};

export type VehicleStockCheckSummary = {
  id: string;
  sessionNumber: string;
  vehicleDisplayName: string;
  status: VehicleStockCheckStatus;
  startedAt: string;
};

export type VehicleStockCheckLine = {
  id: string;
  productId: string;
  productCode: string;
  productName: string;
  variantSku: string;
  expectedQuantity: DecimalString;
  /**
   * Required, unlike the counted quantity of a StockCountLine. Whether a line was scanned at all
   * must be read from its status, not from a missing number.
   */
  countedQuantity: DecimalString;
  status: VehicleStockCheckLineStatus;
};

export type VehicleStockCheck = VehicleStockCheckSummary & {
  vehicleId: string;
  /** How many lines have each status. */
  summary: { present: number; missing: number; excess: number; unscanned: number };
  lines: VehicleStockCheckLine[];
};

export function vehicleCalls(client: InventoryClient) {
  const vehicleQueries = createQueries('inv:vehicles:', client);
  // Differs from the next prefix by one letter. Because of the closing colon, 'inv:vehicle-check:'
  // is not the start of 'inv:vehicle-checks:', so a write that concerns both must name both.
  const checkQueries = createQueries('inv:vehicle-check:', client);
  const checkListQueries = createQueries('inv:vehicle-checks:', client);
  // For steps that concern the check alone. Stock and finance data aren't named, so they needn't
  // be read again after each corrected line.
  const checkWrites = writesOver(client)('inv:vehicle-checks:', 'inv:vehicle-check:');
  // 'inv:' takes in both check prefixes as well, so these writes needn't list them.
  const { post, put, patch, remove } = writesOver(client)(
    'inv:',
    'finance:reports:',
    'ref:warehouses:',
    'branches:',
  );

  return {
    vehicles: {
      list: (query: ListFilters<VehicleListQuery>) =>
        vehicleQueries.list<VehicleSummary>('vehicles', { query }),
      get: (id: string) => vehicleQueries.get<Vehicle>(apiPath`vehicles/${id}`),
      create: (body: CreateVehicleRequest) => post<{ id: string }>('vehicles', body),
      update: (id: string, body: UpdateVehicleRequest) => patch(apiPath`vehicles/${id}`, body),
      remove: (id: string) => remove(apiPath`vehicles/${id}`),
      stock: (id: string) => vehicleQueries.get<VehicleStockRow[]>(apiPath`vehicles/${id}/stock`),
      movements: (id: string, query: ListFilters<StockMovementListQuery>) =>
        vehicleQueries.list<StockMovement>(apiPath`vehicles/${id}/movements`, { query }),
      // Promises only three fields of a transfer; status and the warehouses aren't among them.
      transfers: (id: string) =>
        vehicleQueries.list<Pick<StockTransfer, 'id' | 'transferNumber' | 'transferDate'>>(
          apiPath`vehicles/${id}/transfers`,
        ),
      // Uses the check lists' prefix although the path is the vehicle's. Under vehicleQueries,
      // submitting or cancelling a check would leave this list out.
      counts: (id: string, query: ListFilters<Partial<PaginationQuery>>) =>
        checkListQueries.list<Omit<VehicleStockCheckSummary, 'vehicleDisplayName'>>(
          apiPath`vehicles/${id}/counts`,
          { query },
        ),
      stockTargets: (id: string) => vehicleQueries.get(apiPath`vehicles/${id}/stock-targets`),
      // Writes to the path that stockTargets reads; 'inv:' covers that key and the vehicle's stock
      // rows, which show the targets.
      upsertStockTargets: (id: string, body: UpsertVehicleStockTargetsRequest) =>
        put(apiPath`vehicles/${id}/stock-targets`, body),
      createReplenishmentTransfer: (id: string, body: CreateReplenishmentTransferRequest) =>
        post(apiPath`vehicles/${id}/create-replenishment-transfer`, body),
    },
    vehicleStockChecks: {
      list: (query: ListFilters<VehicleStockCheckListQuery>) =>
        checkListQueries.list<VehicleStockCheckSummary>('vehicle-stock-checks', { query }),
      get: (id: string) => checkQueries.get<VehicleStockCheck>(apiPath`vehicle-stock-checks/${id}`),
      // The type keeps callers from giving a key themselves, since keyField names that field for
      // the write helper.
      create: (body: Omit<CreateVehicleStockCheckRequest, 'idempotencyKey'>) =>
        checkWrites.post<{ id: string }>('vehicle-stock-checks', body, {
          keyField: { name: 'idempotencyKey', prefix: 'mob-vsc-create' },
        }),
      /** Answers with the check as it stands then: whoever scans shows that, and needn't read it after each code. */
      scan: (id: string, body: VehicleStockCheckScanRequest) =>
        writesOver(client)('inv:vehicle-checks:').post<VehicleStockCheck>(
          apiPath`vehicle-stock-checks/${id}/scan`,
          body,
          { about: null },
        ),
      updateLine: (id: string, lineId: string, body: UpdateVehicleStockCheckLineRequest) =>
        checkWrites.patch(apiPath`vehicle-stock-checks/${id}/lines/${lineId}`, body),
      // The confirmation is fixed in the body, so whoever calls this must have asked the user
      // before.
      markUnscannedMissing: (id: string) =>
        checkWrites.post(
          apiPath`vehicle-stock-checks/${id}/mark-unscanned-missing`,
          { confirm: true },
          { idempotent: true },
        ),
      submit: (id: string) => checkWrites.post(apiPath`vehicle-stock-checks/${id}/submit`),
      // Uses the wide post, unlike the other steps on a check. With checkWrites, stock and finance
      // reports would not be named as changed.
      approve: (id: string) => post(apiPath`vehicle-stock-checks/${id}/approve`),
      reject: (id: string, body: RejectVehicleStockCheckRequest) =>
        checkWrites.post(apiPath`vehicle-stock-checks/${id}/reject`, body),
      // A post to a step of its own, not a removal as for the stock counts of a warehouse.
      cancel: (id: string) => checkWrites.post(apiPath`vehicle-stock-checks/${id}/cancel`),
    },
  };
}
