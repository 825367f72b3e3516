/*
 * Describes sales representatives and their performance report, and offers the calls that read and
 * write them. One queries object serves the list, the report and the calls that crudCalls adds,
 * such as the create, update and nextCode that the sheet uses.
 */
import { apiPath, createQueries, createWrites, crudCalls, type LinkedDocument } from '@/data';
import type {
  DecimalString,
  SalesRepCommissionBasis,
  SalesRepPerformanceQuery,
  SalesRepRequest,
} from '@/domain';

/**
 * Amounts are DecimalString while rates are plain numbers, so an amount has to be converted before
 * it is calculated with.
 */
export type SalesRepCard = {
  id: string;
  code: string;
  name: string;
  userId?: string;
  userName?: string;
  region?: string;
  phone?: string;
  email?: string;
  notes?: string;
  /** In percent, like every rate and usage here. */
  commissionRate: number;
  commissionBasis: SalesRepCommissionBasis;
  monthlyTarget?: DecimalString;
  isActive: boolean;
  monthNetSales: DecimalString;
  monthTargetRate?: number;
};

/** Net sales are without tax and returns. */
export type SalesRepPerformance = {
  /**
   * Picked from the card's type, so a change to one of these fields there applies here too.
   */
  rep: Pick<SalesRepCard, 'code' | 'name' | 'region' | 'userName' | 'commissionRate' | 'commissionBasis'>;
  currency?: string;
  netSales: DecimalString;
  returns: DecimalString;
  invoiceCount: number;
  /** Absent for users who may not see costs. */
  grossProfit?: DecimalString;
  cost: DecimalString;
  collections: DecimalString;
  commission?: DecimalString;
  commissionBase: DecimalString;
  target?: DecimalString;
  targetRate?: number;
  months: { month: string; netSales: DecimalString; collections: DecimalString }[];
  topAccounts: { id: string; code: string; name: string; invoiceCount: number; netSales: DecimalString }[];
  topProducts: { id: string; code: string; name: string; quantity: DecimalString; netSales: DecimalString }[];
  documents: LinkedDocument[];
};

const queries = createQueries('finance:sales-reps:');

export const salesReps = {
  // False is turned into undefined, so list() and list(false) build the same query; only
  // list(true) carries a value for includeInactive.
  list: (includeInactive = false) =>
    queries.get<SalesRepCard[]>('sales-reps', { query: { includeInactive: includeInactive || undefined } }),
  // The id goes through the apiPath tag as part of the path, while the query's filters stay
  // separate from it.
  performance: (id: string, query: SalesRepPerformanceQuery) =>
    queries.get<SalesRepPerformance>(apiPath`sales-reps/${id}/performance`, { query }),
  /** A representative named in documents is made inactive instead of removed. */
  ...crudCalls<SalesRepRequest, SalesRepCard, { deactivated: boolean } | undefined>(
    queries,
    createWrites('finance:'),
    'sales-reps',
  ),
};
