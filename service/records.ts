import {
  type CompanyAppearance,
  DEFAULT_CHART_COLORS,
  DEFAULT_COMPANY_LAYOUT,
  DEFAULT_COMPANY_MODULES,
  DEFAULT_COMPANY_TYPOGRAPHY,
  DEFAULT_LOYALTY_SETTINGS,
  DEFAULT_PRICE_LEVEL_NAMES,
  type EDocumentSettings,
  EMPTY_SCANNER_SETTINGS,
  eDocumentSettingsSchema,
  type LoyaltySettings,
} from '@/domain';
import type { Auth, User } from './auth';
import type { Branch } from './branches';
import { type CashAccount, type CashTransaction, createIncomeExpenseCategories } from './cash';
import type { Cheque } from './cheques';
import type { CurrentAccount } from './current-accounts/accounts';
import type { AccountAddress, AccountContact } from './current-accounts/contacts';
import type { ExportJob } from './current-accounts/exports';
import type { AccountGroup } from './current-accounts/groups';
import type { ImportJob } from './current-accounts/imports';
import type { AccountTransaction } from './current-accounts/ledger';
import type { LoyaltyRedemption } from './current-accounts/loyalty';
import type { AccountFile, AccountNote } from './current-accounts/notes-and-files';
import type { PaymentPlan } from './current-accounts/payment-plans';
import type { PortalAccess } from './current-accounts/portal';
import type { Reconciliation } from './current-accounts/reconciliations';
import type { AccountTag, PaymentTerm } from './current-accounts/terms-and-tags';
import type { CustomField } from './custom-fields';
import type { FileContent } from './files';
import type { MessageCampaign, SentMessage } from './message-campaigns';
import type { Notification } from './notifications';
import { createNumbering } from './numbering';
import type { Department, Project } from './organization';
import type { Device, Preferences } from './preferences';
import type { PriceList, PriceListItem, TaxRate } from './price-lists';
import type { Lot, Product, Serial, Unit } from './products';
import type { StoredReport } from './report-builder';
import type { Scanners } from './scanners';
import type { Setup } from './setup';
import type { Mail, MailedLink, SignUpRules } from './sign-up';
import type { StockMovement } from './stock';
import { atomically, Collection, type Stored } from './store';
import type { Company, Membership, Organization } from './tenants';
import type { TradeDocument } from './trade/documents';
import type { EDocument } from './trade/e-documents';
import type { LineTemplate, PrintTemplate } from './trade/templates';
import type { Warehouse } from './warehouses';

/** What one company keeps: a line for each kind of record. */
export class CompanyRecords {
  readonly numbering = createNumbering();
  readonly branches = new Collection<Branch>();
  readonly customFields = new Collection<CustomField>();
  readonly currentAccounts = new Collection<CurrentAccount>();
  readonly accountTransactions = new Collection<AccountTransaction>();
  readonly accountGroups = new Collection<AccountGroup>();
  readonly accountTags = new Collection<AccountTag>();
  readonly paymentTerms = new Collection<PaymentTerm>();
  readonly accountContacts = new Collection<AccountContact>();
  readonly accountAddresses = new Collection<AccountAddress>();
  readonly accountNotes = new Collection<AccountNote>();
  readonly accountFiles = new Collection<AccountFile>();
  readonly reconciliations = new Collection<Reconciliation>();
  readonly exportJobs = new Collection<ExportJob>();
  readonly importJobs = new Collection<ImportJob>();
  readonly paymentPlans = new Collection<PaymentPlan>();
  readonly loyaltyRedemptions = new Collection<LoyaltyRedemption>();
  readonly portalAccesses = new Collection<PortalAccess>();
  readonly messageCampaigns = new Collection<MessageCampaign>();
  readonly sentMessages = new Collection<SentMessage>();
  readonly warehouses = new Collection<Warehouse>();
  readonly units = new Collection<Unit>();
  readonly products = new Collection<Product>();
  readonly taxRates = new Collection<TaxRate>();
  readonly priceLists = new Collection<PriceList>();
  readonly priceListItems = new Collection<PriceListItem>();
  readonly lots = new Collection<Lot>();
  readonly serials = new Collection<Serial>();
  readonly stockMovements = new Collection<StockMovement>();
  readonly tradeDocuments = new Collection<TradeDocument>();
  readonly lineTemplates = new Collection<LineTemplate>();
  readonly printTemplates = new Collection<PrintTemplate>();
  readonly eDocuments = new Collection<EDocument>();
  readonly cashAccounts = new Collection<CashAccount>();
  readonly cashTransactions = new Collection<CashTransaction>();
  readonly projects = new Collection<Project>();
  readonly departments = new Collection<Department>();
  readonly cheques = new Collection<Cheque>();
  readonly files = new Collection<FileContent>();
  readonly customReports = new Collection<StoredReport>();
  readonly incomeExpenseCategories = createIncomeExpenseCategories();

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

  setup: Setup = { dismissed: false, acknowledged: [] };
  loyalty: LoyaltySettings = DEFAULT_LOYALTY_SETTINGS;
  eDocumentSettings: EDocumentSettings = eDocumentSettingsSchema.parse({});
  scanners: Scanners = EMPTY_SCANNER_SETTINGS;
  priceLevelNames: readonly string[] = DEFAULT_PRICE_LEVEL_NAMES;
}

/** All that the service keeps: what belongs to nobody or to a user here, the rest by company. */
export class ServiceRecords {
  readonly users = new Collection<User>();
  readonly organizations = new Collection<Organization>();
  readonly companies = new Collection<Company>();
  readonly memberships = new Collection<Membership>();
  readonly mailedLinks = new Collection<MailedLink>();
  readonly preferences = new Collection<Preferences>();
  readonly devices = new Collection<Device>();
  readonly notifications = new Collection<Notification>();
  /** The files that open for whoever knows their address. */
  readonly downloads = new Collection<FileContent>();
  /** The answers of writes that may come again. */
  readonly answers = new Map<string, unknown>();
  private readonly byCompany = new Map<string, CompanyRecords>();

  constructor(
    readonly auth: Auth,
    readonly signUp: SignUpRules,
    readonly send: (mail: Mail) => void,
  ) {}

  /** What a user is called; nothing, when it is nobody. */
  nameOf(userId: string | null | undefined): string {
    const user = this.users.find(userId ?? '');
    return user ? `${user.firstName} ${user.lastName}` : '';
  }

  recordsOf(company: Stored<Company>): CompanyRecords {
    const records = this.byCompany.get(company.id) ?? new CompanyRecords();
    this.byCompany.set(company.id, records);
    return records;
  }

  atomically<T>(work: () => T): T {
    return atomically([this, ...this.byCompany.values()], work);
  }
}
