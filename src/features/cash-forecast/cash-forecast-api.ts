/*
 * Describes the cash forecast and builds the query for it. The result holds the balance of each
 * day, the single events behind the movements, and totals both overall and by source.
 */
import { createQueries } from '@/data';
import type { DecimalString } from '@/domain';

/**
 * bySource below is a Record over these, so a source added here needs its own totals there.
 */
export type ForecastSource = 'invoice' | 'cheque' | 'recurring';

export type ForecastDay = {
  date: string;
  balance: DecimalString;
  inflow: DecimalString;
  outflow: DecimalString;
};

export type ForecastEvent = {
  date: string;
  source: ForecastSource;
  label: string;
  amount: DecimalString;
  direction: 'IN' | 'OUT';
  counterparty?: string;
};

export type CashForecastResult = {
  currency?: string;
  horizonDays: number;
  openingBalance: DecimalString;
  /** Accounts in other currencies, which the forecast leaves out. */
  excludedForeignAccounts: number;
  closingBalance: DecimalString;
  totalInflow: DecimalString;
  totalOutflow: DecimalString;
  /**
   * Optional, so a reader has to handle a forecast without such a date.
   */
  firstNegativeDate?: string;
  lowest: { date: string; balance: DecimalString };
  days: ForecastDay[];
  bySource: Record<ForecastSource, { inflow: DecimalString; outflow: DecimalString }>;
  /** What is overdue may come any day, so the forecast leaves it out. */
  overdueReceivables: DecimalString;
  overduePayables: DecimalString;
  events: ForecastEvent[];
};

/**
 * Returns a query for the caller to run; the number of days is part of its parameters.
 */
export const cashForecast = (days: number) =>
  createQueries('finance:reports:').get<CashForecastResult>('cash-forecast', { query: { days } });
