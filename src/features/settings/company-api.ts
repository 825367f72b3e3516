import { apiClient, apiPath, createQueries } from '@/data';
import type { CreateFiscalPeriodRequest } from '@/domain';

export type FiscalPeriod = {
  id: string;
  name: string;
  startDate: string;
  endDate: string;
  status: 'OPEN' | 'CLOSED';
};

export const FISCAL_PERIOD_KEYS = 'settings:fiscal-periods:';
const fiscalPeriodQueries = createQueries(FISCAL_PERIOD_KEYS);

export const fiscalPeriods = {
  list: () => fiscalPeriodQueries.get<FiscalPeriod[]>('fiscal-periods'),
  create: (body: CreateFiscalPeriodRequest) => apiClient.post('fiscal-periods', body),
  /** From then on the service refuses records dated in it. */
  close: (id: string) => apiClient.patch(apiPath`fiscal-periods/${id}/close`, {}),
};
