/*
 * Reads and writes quality inspections and the plans behind them, and gives their answers a shape.
 * The open call creates an inspection and answers with its id alone; by that id the details are
 * read, and decide records the outcome. All reads share one staleness setting, and reads and
 * writes share one key prefix. Quantities travel as decimal texts, so whoever calculates with them
 * has to convert them first.
 */
import { apiPath, createQueries, createWrites } from '@/data';
import type {
  DecimalString,
  QualityCriterion,
  QualityInspectionCreate,
  QualityInspectionDecide,
  QualityInspectionStatus,
  QualityPlanUpsert,
  QualityTrigger,
} from '@/domain';

/** Goods that have come in, or were made, and wait for their inspection. */
export type PendingInspection = {
  /** The line of the goods receipt. */
  documentLineId?: string;
  productionOrderId?: string;
  /**
   * Inspections opened by hand have nothing waiting for them, so their trigger can't occur here.
   */
  trigger: Exclude<QualityTrigger, 'MANUAL'>;
  productId: string;
  productCode: string;
  productName: string;
  warehouseId: string;
  quantity: DecimalString;
  unitCode?: string;
  sourceNumber: string;
  sourceDate: string;
  supplierName?: string;
  planId: string;
};

export type InspectionSummary = {
  id: string;
  number: string;
  productCode: string;
  trigger: QualityTrigger;
  sourceNumber?: string;
  createdAt: string;
  /** Absent until somebody has decided. */
  inspectedAt?: string;
  quantity: DecimalString;
  rejectedQuantity?: DecimalString;
  status: QualityInspectionStatus;
};

export type CriterionResult = QualityCriterion & {
  /** What was measured. */
  value?: DecimalString;
  passed?: boolean;
};

/**
 * Has no id of its own, unlike the summary: whoever holds the details has asked for them by id and
 * must pass that id along, as the decision form does.
 */
export type Inspection = Omit<InspectionSummary, 'id'> & {
  productName: string;
  supplierName?: string;
  warehouseId: string;
  warehouseName: string;
  unitCode?: string;
  sampleSize?: DecimalString;
  planName?: string;
  /**
   * The order counts: a decision names each criterion by its position in this list, from 0.
   */
  results: CriterionResult[];
  acceptedQuantity?: DecimalString;
  /** The transfer that has taken what was rejected out of the way. */
  transferNumber?: string;
  quarantineWarehouseName?: string;
  inspectorName?: string;
  note?: string;
};

export type RejectRate = {
  key: string;
  name: string;
  inspections: number;
  /** In percent. */
  rejectRate: DecimalString | number;
};

export type QualitySummary = { bySupplier: RejectRate[]; byProduct: RejectRate[] };

export type QualityPlan = {
  id: string;
  name: string;
  active: boolean;
  /** Absent for a general plan. */
  productId?: string;
  productCode?: string;
  productName?: string;
  triggers: QualityTrigger[];
  samplePercent: DecimalString | number;
  criteria: QualityCriterion[];
  inspectionCount: number;
};

const { get } = createQueries('inv:quality:');
const { post, put } = createWrites('inv:quality:');
/**
 * Given to every read below, so that no list or detail differs from the others in how old its
 * answer may be.
 */
const staleMs = 0;

export const quality = {
  pending: () => get<PendingInspection[]>('quality/pending', { staleMs }),
  inspections: () => get<InspectionSummary[]>('quality/inspections', { staleMs }),
  summary: (query: { dateFrom: string; dateTo: string }) =>
    get<QualitySummary>('quality/summary', { query, staleMs }),
  inspection: (id: string) => get<Inspection>(apiPath`quality/inspections/${id}`, { staleMs }),
  open: (body: QualityInspectionCreate) => post<{ id: string }>('quality/inspections', body),
  // Names wider prefixes than the quality one, because a decision may also cause a transfer of the
  // rejected goods, whose number then comes back. Without a transfer the number is absent.
  decide: (id: string, body: QualityInspectionDecide) =>
    post<{ transferNumber?: string }>(apiPath`quality/inspections/${id}/decide`, body, {
      changes: ['inv:', 'finance:reports:'],
    }),
  plans: () => get<QualityPlan[]>('quality/plans', { staleMs }),
  createPlan: (body: QualityPlanUpsert) => post('quality/plans', body),
  updatePlan: (id: string, body: QualityPlanUpsert) => put(apiPath`quality/plans/${id}`, body),
};

/**
 * The constant assertion keeps each tone a literal type; otherwise they would widen to plain
 * strings.
 */
export const INSPECTION_TONES = {
  PENDING: 'info',
  ACCEPTED: 'success',
  PARTIAL: 'warning',
  REJECTED: 'error',
} as const;
