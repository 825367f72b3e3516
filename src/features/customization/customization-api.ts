import { apiClient, apiPath, createQueries, finance, type Query } from '@/data';
import {
  type CompanyBranding,
  type CompanyChartColors,
  type CompanyLayout,
  type CompanyModules,
  type CompanyTypography,
  DEFAULT_CHART_COLORS,
  DEFAULT_COMPANY_LAYOUT,
  DEFAULT_COMPANY_TYPOGRAPHY,
  type DocumentNumberEntityType,
  type DocumentNumberingSetting,
  type UpdateBrandingRequest,
  type UpdateCompanyModulesRequest,
  type UpdateDocumentNumberingRequest,
} from '@/domain';
import { SETUP_KEYS } from '@/shell/setup-status';

/**
 * What every write here makes outdated beside its own record: how the whole app looks and which
 * modules its menus offer, and how far the company's set-up is.
 */
export const CUSTOMIZATION_KEYS = ['settings:appearance:', SETUP_KEYS, 'settings:customization:'];

const { get } = createQueries('settings:customization:');

const NO_BRANDING: CompanyBranding = {
  logoFileId: null,
  logoUrl: null,
  iconFileId: null,
  iconUrl: null,
  primaryColor: null,
  documentFooter: null,
  displayName: null,
  tagline: null,
};

/** What an answer holds for whoever edits that part of it. */
const within = <Answer, Part>(
  { key, fetch }: Query<Answer>,
  name: string,
  partIn: (answer: Answer) => Part,
): Query<Part> => ({ key: `${key}#${name}`, fetch: async (options) => partIn(await fetch(options)) });

export type NumberingSetting = DocumentNumberingSetting & { id: DocumentNumberEntityType };

/** How the company has shaped the service: a save replaces its part as a whole, for everybody in the company. */
export const customization = {
  branding: {
    get: () => within(finance.appearance(), 'branding', ({ branding = NO_BRANDING }) => branding),
    /** An absent `iconFileId` leaves the square icon as it is. */
    update: (body: UpdateBrandingRequest) => apiClient.put<CompanyBranding>('customization/branding', body),
  },
  layout: {
    get: () => within(finance.appearance(), 'layout', ({ layout = DEFAULT_COMPANY_LAYOUT }) => layout),
    update: (body: CompanyLayout) => apiClient.put<CompanyLayout>('customization/layout', body),
  },
  chartColors: {
    get: () =>
      within(finance.appearance(), 'chartColors', ({ chartColors = DEFAULT_CHART_COLORS }) => chartColors),
    update: (body: CompanyChartColors) =>
      apiClient.put<CompanyChartColors>('customization/chart-colors', body),
  },
  typography: {
    get: () =>
      within(finance.appearance(), 'typography', ({ typography = DEFAULT_COMPANY_TYPOGRAPHY }) => typography),
    update: (body: CompanyTypography) => apiClient.put<CompanyTypography>('customization/typography', body),
  },
  modules: {
    get: () => get<CompanyModules>('customization/modules'),
    update: (body: UpdateCompanyModulesRequest) =>
      apiClient.put<CompanyModules>('customization/modules', body),
  },
  numbering: {
    list: () =>
      within(get<DocumentNumberingSetting[]>('customization/document-numbering'), 'rows', (rows) =>
        rows.map((row): NumberingSetting => ({ ...row, id: row.entityType })),
      ),
    update: (entityType: DocumentNumberEntityType, body: UpdateDocumentNumberingRequest) =>
      apiClient.put<DocumentNumberingSetting>(apiPath`customization/document-numbering/${entityType}`, body),
  },
};
