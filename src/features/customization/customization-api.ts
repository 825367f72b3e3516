import { apiClient, apiPath, createQueries, finance, type Query } from '@/data';
import {
  type CompanyAppearance,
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
  type UpdateDocumentNumberingRequest,
} from '@/domain';

/**
 * What every write here makes outdated beside its own record: how the whole app looks and which
 * modules its menus offer, and how far the company's set-up is.
 */
export const CUSTOMIZATION_KEYS = ['settings:appearance:', 'setup:status:', 'settings:customization:'];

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

/** One part of the appearance, for whoever edits it: what the company has never set is as the app has it. */
function partOf<Part>(name: string, partIn: (appearance: CompanyAppearance) => Part): Query<Part> {
  const appearance = finance.appearance();
  return {
    key: `${appearance.key}#${name}`,
    fetch: async (options) => partIn(await appearance.fetch(options)),
  };
}

/** How the company has shaped the service: a save replaces its part as a whole, for everybody in the company. */
export const customization = {
  branding: {
    get: () => partOf('branding', ({ branding = NO_BRANDING }) => branding),
    /** An absent `iconFileId` leaves the square icon as it is. */
    update: (body: UpdateBrandingRequest) => apiClient.put<CompanyBranding>('customization/branding', body),
  },
  layout: {
    get: () => partOf('layout', ({ layout = DEFAULT_COMPANY_LAYOUT }) => layout),
    update: (body: CompanyLayout) => apiClient.put<CompanyLayout>('customization/layout', body),
  },
  chartColors: {
    get: () => partOf('chartColors', ({ chartColors = DEFAULT_CHART_COLORS }) => chartColors),
    update: (body: CompanyChartColors) =>
      apiClient.put<CompanyChartColors>('customization/chart-colors', body),
  },
  typography: {
    get: () => partOf('typography', ({ typography = DEFAULT_COMPANY_TYPOGRAPHY }) => typography),
    update: (body: CompanyTypography) => apiClient.put<CompanyTypography>('customization/typography', body),
  },
  modules: {
    get: () => get<CompanyModules>('customization/modules'),
    update: (body: CompanyModules) => apiClient.put<CompanyModules>('customization/modules', body),
  },
  numbering: {
    list: () => get<DocumentNumberingSetting[]>('customization/document-numbering'),
    update: (entityType: DocumentNumberEntityType, body: UpdateDocumentNumberingRequest) =>
      apiClient.put<DocumentNumberingSetting>(apiPath`customization/document-numbering/${entityType}`, body),
  },
};
