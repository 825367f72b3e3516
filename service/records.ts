import {
  type CompanyAppearance,
  DEFAULT_CHART_COLORS,
  DEFAULT_COMPANY_LAYOUT,
  DEFAULT_COMPANY_MODULES,
  DEFAULT_COMPANY_TYPOGRAPHY,
} from '@/domain';
import type { Auth, User } from './auth';
import type { AccountTransaction, CurrentAccount } from './current-accounts';
import { createNumbering } from './numbering';
import { atomically, Collection, type Stored } from './store';
import type { Company, Membership, Organization } from './tenants';

/** What one company keeps: a line for each kind of record. */
export class CompanyRecords {
  readonly numbering = createNumbering();
  readonly currentAccounts = new Collection<CurrentAccount>();
  readonly accountTransactions = new Collection<AccountTransaction>();

  appearance: Required<CompanyAppearance> = {
    branding: {
      logoFileId: null,
      logoUrl: null,
      iconFileId: null,
      iconUrl: null,
      primaryColor: null,
      documentFooter: null,
      displayName: null,
      tagline: null,
    },
    layout: DEFAULT_COMPANY_LAYOUT,
    modules: DEFAULT_COMPANY_MODULES,
    typography: DEFAULT_COMPANY_TYPOGRAPHY,
    chartColors: DEFAULT_CHART_COLORS,
  };
}

/** All that the service keeps: what belongs to nobody or to a user here, the rest by company. */
export class ServiceRecords {
  readonly users = new Collection<User>();
  readonly organizations = new Collection<Organization>();
  readonly companies = new Collection<Company>();
  readonly memberships = new Collection<Membership>();
  /** The answers of writes that may come again. */
  readonly answers = new Map<string, unknown>();
  private readonly byCompany = new Map<string, CompanyRecords>();

  constructor(readonly auth: Auth) {}

  recordsOf(company: Stored<Company>): CompanyRecords {
    const records = this.byCompany.get(company.id) ?? new CompanyRecords();
    this.byCompany.set(company.id, records);
    return records;
  }

  atomically<T>(work: () => T): T {
    return atomically([this, ...this.byCompany.values()], work);
  }
}
