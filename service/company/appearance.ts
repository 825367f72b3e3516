import {
  COMPANY_MODULES,
  type CompanyAppearance,
  type CompanyModules,
  companyModulesUpdateSchema,
  DEFAULT_CHART_COLORS,
  DEFAULT_COMPANY_LAYOUT,
  DEFAULT_COMPANY_MODULES,
  DEFAULT_COMPANY_TYPOGRAPHY,
  findModuleDependencyViolation,
  type UpdateCompanyModulesRequest,
} from '@/domain';
import { invalid } from '../http';
import { get, put, requireMember } from '../route';

export const defaultAppearance: Required<CompanyAppearance> = {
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

/** A module that the request doesn't name goes off with what it needs. */
function switched(now: CompanyModules, request: UpdateCompanyModulesRequest): CompanyModules {
  const modules = { ...now, ...request };
  for (const { key, requires } of COMPANY_MODULES) {
    if (request[key] === undefined && requires.some((needed) => !modules[needed])) modules[key] = false;
  }
  const violation = findModuleDependencyViolation(modules);
  if (violation) throw invalid(`${violation.module} modülü için ${violation.requires} açık olmalıdır.`);
  return modules;
}

export const appearanceRoutes = [
  get('customization/appearance', requireMember(), ({ records }) => records.appearance),
  get('customization/modules', requireMember(), ({ records }) => records.appearance.modules),
  put('customization/modules', requireMember('settings.update'), ({ records, body }) => {
    const modules = switched(records.appearance.modules, body(companyModulesUpdateSchema));
    records.appearance = { ...records.appearance, modules };
    return modules;
  }),
];
