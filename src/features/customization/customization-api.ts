import { apiPath, createQueries, createWrites, finance, type Query } from '@/data';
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

const { get } = createQueries('settings:customization:');
/** How the whole app looks and which modules its menus offer follows from them, and how far the set-up is. */
const { put } = createWrites('settings:appearance:', 'settings:customization:', 'setup:status:');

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
    update: (body: UpdateBrandingRequest) => put<CompanyBranding>('customization/branding', body),
  },
  layout: {
    get: () => within(finance.appearance(), 'layout', ({ layout = DEFAULT_COMPANY_LAYOUT }) => layout),
    update: (body: CompanyLayout) => put<CompanyLayout>('customization/layout', body),
  },
  chartColors: {
    get: () =>
      within(finance.appearance(), 'chartColors', ({ chartColors = DEFAULT_CHART_COLORS }) => chartColors),
    update: (body: CompanyChartColors) => put<CompanyChartColors>('customization/chart-colors', body),
  },
  typography: {
    get: () =>
      within(finance.appearance(), 'typography', ({ typography = DEFAULT_COMPANY_TYPOGRAPHY }) => typography),
    update: (body: CompanyTypography) => put<CompanyTypography>('customization/typography', body),
  },
  modules: {
    get: () => get<CompanyModules>('customization/modules'),
    update: (body: UpdateCompanyModulesRequest) => put<CompanyModules>('customization/modules', body),
  },
  numbering: {
    list: () =>
      within(
        get<DocumentNumberingSetting[]>('customization/document-numbering', { staleMs: 0 }),
        'rows',
        (rows) => rows.map((row): NumberingSetting => ({ ...row, id: row.entityType })),
      ),
    update: (entityType: DocumentNumberEntityType, body: UpdateDocumentNumberingRequest) =>
      put<DocumentNumberingSetting>(apiPath`customization/document-numbering/${entityType}`, body),
  },
};
