import { apiClient, apiPath, createQueries, entryOf } from '@/data';
import type { CreateFiscalPeriodRequest, UpdateCompanyRequest } from '@/domain';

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

export type Company = { id: string; name: string; taxIdentifier: string | null; taxOffice: string | null };

const companyQueries = createQueries('settings:companies:');

export const companies = {
  get: (id: string) => entryOf(companyQueries.get<Company[]>('companies'), id),
  /** What is sent blank stays as it is. */
  update: (id: string, body: UpdateCompanyRequest) => apiClient.patch(apiPath`companies/${id}`, body),
};
