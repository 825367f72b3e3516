import { apiPath, createQueries, createWrites } from '@/data';
import type {
  BomListQuery,
  CompleteProductionOrderRequest,
  CreateBomRequest,
  CreateProductionOrderRequest,
  DecimalString,
  ProductionOrderKind,
  ProductionOrderListQuery,
  ProductionOrderStatus,
  Undoing,
  UpdateBomRequest,
} from '@/domain';

export type ProductionSummary = {
  planned: number;
  inProgress: number;
  overdue: number;
  completedThisMonth: number;
};

/** A product as production names it, be it made or used. */
export type ProductRef = { name: string; unitCode: string };
export type ProductCard = ProductRef & { id: string; code: string };

export type ProductionOrderSummary = {
  id: string;
  orderNumber: string;
  status: ProductionOrderStatus;
  /** Whether the product is made or taken apart; made, unless the answer says otherwise. */
  kind?: ProductionOrderKind;
  overdue: boolean;
  plannedDate: string;
  product: ProductRef;
  quantity: DecimalString;
  /** None until the order is completed. */
  producedQuantity?: DecimalString;
};

export type ProductionOrderLine = {
  id: string;
  component: ProductRef;
  plannedQuantity: DecimalString;
  /** What lies in the warehouse. */
  available: DecimalString;
  /** Whether that is less than planned. */
  shortage: boolean;
  consumedQuantity: DecimalString;
};

export type ProductionOrder = ProductionOrderSummary & {
  sourceWarehouse: { name: string };
  targetWarehouse: { name: string };
  /** In lira; none until the order is completed, and for users who may not see costs. */
  unitCost?: DecimalString;
  cancelReason?: string;
  undoing?: Undoing;
  /** How much of the product the stock allows for. */
  maxProducible: DecimalString;
  lines: ProductionOrderLine[];
};

/** A bill of materials. */
export type BomSummary = {
  id: string;
  name: string;
  isActive: boolean;
  notes?: string;
  /** How much of the product its components make. */
  outputQuantity: DecimalString;
  product: ProductCard;
  lineCount: number;
  /** In lira; absent for users who may not see costs. */
  estimatedUnitCost?: DecimalString;
};

export type BomLine = {
  component: ProductCard;
  quantity: DecimalString;
  /** In percent of the quantity. */
  wastageRate: DecimalString;
  note?: string;
};

export type Bom = BomSummary & { lines: BomLine[] };

/** What all open orders together need of a component in one warehouse. */
export type MaterialRequirement = {
  component: ProductRef & { id: string };
  warehouse: { id: string; name: string };
  required: DecimalString;
  available: DecimalString;
  shortage: DecimalString;
};

const { get, list } = createQueries('inv:production:');
const { post, put, patch, remove } = createWrites('inv:', 'finance:reports:');

export const productionApi = {
  summary: () => get<ProductionSummary>('production/summary'),
  list: (status?: ProductionOrderListQuery['status']) =>
    list<ProductionOrderSummary>('production/orders', { query: { status, pageSize: 30 } }),
  detail: (id: string) => get<ProductionOrder>(apiPath`production/orders/${id}`),
  create: (body: CreateProductionOrderRequest) => post<{ id: string }>('production/orders', body),
  start: (id: string) => patch(apiPath`production/orders/${id}/start`, {}),
  complete: (id: string, body: CompleteProductionOrderRequest) =>
    post(apiPath`production/orders/${id}/complete`, body),
  /** Ends an open order, and takes back what a completed one has done to the stock. */
  cancel: (id: string, reason: string) => post(apiPath`production/orders/${id}/cancel`, { reason }),
  requirements: () => get<MaterialRequirement[]>('production/requirements'),

  /** The recipes that an order can follow. */
  boms: (search: BomListQuery['search']) =>
    list<BomSummary>('production/boms', { query: { active: 'true', search, pageSize: 100 } }),
  bomList: (search: BomListQuery['search']) =>
    list<BomSummary>('production/boms', { query: { search, pageSize: 30 } }),
  bom: (id: string) => get<Bom>(apiPath`production/boms/${id}`),
  createBom: (body: CreateBomRequest) => post<Bom>('production/boms', body),
  updateBom: (id: string, body: UpdateBomRequest) => put<Bom>(apiPath`production/boms/${id}`, body),
  deleteBom: (id: string) => remove(apiPath`production/boms/${id}`),
};

export const ORDER_TONES = {
  PLANNED: 'info',
  IN_PROGRESS: 'info',
  COMPLETED: 'success',
  CANCELLED: 'error',
} as const;
