/*
 * Reads and writes the fiscal periods and the companies of the service. Queries and writes of one
 * kind are created with the same prefix string, so a change to it has to be made in both places.
 */
import { apiPath, createQueries, createWrites, entryOf } from '@/data';
import type { CreateFiscalPeriodRequest, UpdateCompanyRequest } from '@/domain';

export type FiscalPeriod = {
  id: string;
  name: string;
  startDate: string;
  endDate: string;
  /**
   * Nothing here leads from CLOSED back to OPEN.
   */
  status: 'OPEN' | 'CLOSED';
};

const fiscalPeriodQueries = createQueries('settings:fiscal-periods:');

const fiscalPeriodWrites = createWrites('settings:fiscal-periods:');

export const fiscalPeriods = {
  list: () => fiscalPeriodQueries.get<FiscalPeriod[]>('fiscal-periods'),
  create: (body: CreateFiscalPeriodRequest) => fiscalPeriodWrites.post('fiscal-periods', body),
  /** From then on the service refuses records dated in it. */
  close: (id: string) => fiscalPeriodWrites.patch(apiPath`fiscal-periods/${id}/close`, {}),
};

export type Company = { id: string; name: string; taxIdentifier?: string; taxOffice?: string };

const companyQueries = createQueries('settings:companies:');

/**
 * One company is picked by its id out of the whole list. An update names two more prefixes besides
 * its own, those of the set-up status and the e-documents.
 */
export const companies = {
  get: (id: string) => entryOf(companyQueries.get<Company[]>('companies'), id),
  /** What is sent blank stays as it is. */
  update: (id: string, body: UpdateCompanyRequest) =>
    createWrites('settings:companies:', 'setup:status:', 'finance:e-documents:').patch(
      apiPath`companies/${id}`,
      body,
    ),
};
