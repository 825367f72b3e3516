/*
 * Serves and changes how a company looks and which modules it has switched on. A handler reads the
 * company's one appearance object from its records, and each PUT checks the body against a schema,
 * then goes through change, which puts a new object in place of the old one. Branding is stored
 * with file ids only, and the image addresses are worked out for each answer from the origin of
 * the request. Reading needs a member, changing needs the settings right, and the images
 * themselves are open to anyone.
 */
import {
  COMPANY_MODULES,
  type CompanyAppearance,
  type CompanyBranding,
  type CompanyModules,
  companyChartColorsSchema,
  companyLayoutSchema,
  companyModulesUpdateSchema,
  companyTypographySchema,
  DEFAULT_CHART_COLORS,
  DEFAULT_COMPANY_LAYOUT,
  DEFAULT_COMPANY_MODULES,
  DEFAULT_COMPANY_TYPOGRAPHY,
  findModuleDependencyViolation,
  type UpdateCompanyModulesRequest,
  updateBrandingRequestSchema,
} from '@/domain';
import { FileAnswer, invalid } from '../http';
import { allowAnyone, get, type MemberContext, put, requireMember } from '../route';
import { notFound } from '../store';

type StoredBranding = Omit<CompanyBranding, 'logoUrl' | 'iconUrl'>;
/**
 * Required means that a stored appearance has every part, so readers need no fallbacks of their
 * own.
 */
type StoredAppearance = Required<Omit<CompanyAppearance, 'branding'>> & { branding: StoredBranding };

/**
 * Every company starts with this same object, so it must never be changed in place; change builds
 * a new one instead.
 */
export const defaultAppearance: StoredAppearance = {
  branding: {
    logoFileId: null,
    iconFileId: null,
    primaryColor: null,
    documentFooter: null,
    displayName: null,
    tagline: null,
    logoBackground: 'light',
  },
  layout: DEFAULT_COMPANY_LAYOUT,
  modules: DEFAULT_COMPANY_MODULES,
  typography: DEFAULT_COMPANY_TYPOGRAPHY,
  chartColors: DEFAULT_CHART_COLORS,
};

/** The branding with the addresses of its images, which stay the same for as long as the images do. */
function brandingView({ records, company, origin }: MemberContext): CompanyBranding {
  const { branding } = records.appearance;
  const addressOf = (fileId: string | null) =>
    fileId && `${origin}/api/v1/brand-images/${company.id}/${fileId}`;
  return { ...branding, logoUrl: addressOf(branding.logoFileId), iconUrl: addressOf(branding.iconFileId) };
}

/** A module that the request doesn't name goes off with what it needs. */
function switched(now: CompanyModules, request: UpdateCompanyModulesRequest): CompanyModules {
  const modules = { ...now, ...request };
  // One pass in the order of the list: a module that goes off here already counts as off for those
  // after it. If B requires A and the request says only A: false, B goes off too.
  for (const { key, requires } of COMPANY_MODULES) {
    if (request[key] === undefined && requires.some((needed) => !modules[needed])) modules[key] = false;
  }
  // What is left to refuse is a module left on without what it needs, such as a request with A:
  // false and B: true where B requires A.
  const violation = findModuleDependencyViolation(modules);
  if (violation) throw invalid(`${violation.module} modülü için ${violation.requires} açık olmalıdır.`);
  return modules;
}

/**
 * Merges the top level only, so a caller that changes one field of a part has to pass that part
 * whole.
 */
function change({ records }: MemberContext, part: Partial<StoredAppearance>) {
  records.appearance = { ...records.appearance, ...part };
  return records.appearance;
}

const mayChange = requireMember('settings.update');

export const appearanceRoutes = [
  get('customization/appearance', requireMember(), (context) => ({
    ...context.records.appearance,
    branding: brandingView(context),
  })),
  get('customization/modules', requireMember(), ({ records }) => records.appearance.modules),
  put('customization/branding', mayChange, (context) => {
    const { files, appearance } = context.records;
    // A name or tagline that is left out becomes null and so is cleared, while other fields left
    // out keep their stored values.
    const { displayName = null, tagline = null, ...request } = context.body(updateBrandingRequestSchema);
    // The files are looked up before anything is stored, so a lookup that throws leaves the
    // branding as it was.
    for (const fileId of [request.logoFileId, request.iconFileId]) if (fileId) files.get(fileId);
    change(context, { branding: { ...appearance.branding, ...request, displayName, tagline } });
    return brandingView(context);
  }),
  put(
    'customization/layout',
    mayChange,
    (context) => change(context, { layout: context.body(companyLayoutSchema) }).layout,
  ),
  put(
    'customization/chart-colors',
    mayChange,
    (context) => change(context, { chartColors: context.body(companyChartColorsSchema) }).chartColors,
  ),
  put(
    'customization/typography',
    mayChange,
    (context) => change(context, { typography: context.body(companyTypographySchema) }).typography,
  ),
  put('customization/modules', mayChange, (context) => {
    const modules = switched(context.records.appearance.modules, context.body(companyModulesUpdateSchema));
    return change(context, { modules }).modules;
  }),
  get('brand-images/:companyId/:fileId', allowAnyone, ({ service, param }) => {
    const { appearance, files } = service.recordsOf(service.companies.get(param('companyId')));
    const { logoFileId, iconFileId } = appearance.branding;
    // Only the current logo and icon are open without signing in. The id of another file of the
    // company, or of a replaced logo, is answered as not found.
    if (![logoFileId, iconFileId].includes(param('fileId'))) throw notFound();
    return new FileAnswer(files.get(param('fileId')));
  }),
];
