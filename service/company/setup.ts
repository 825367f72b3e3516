/*
 * Tells how far a company has come with its first set-up. Nothing stores that a step is done by
 * the records: status looks at them anew each time and adds the steps that users have
 * acknowledged. Only the dismissal and those acknowledgements are kept, and the PUT answers with
 * the status that results.
 */
import {
  DEFAULT_COMPANY_LAYOUT,
  DEFAULT_COMPANY_MODULES,
  DEFAULT_COMPANY_TYPOGRAPHY,
  DOCUMENT_NUMBER_TYPES,
  type DocumentNumberingSetting,
  SETUP_STEPS,
  type SetupStepKey,
  updateSetupRequestSchema,
} from '@/domain';
import { get, type MemberContext, put, requireMember } from '../route';

/** What a company's users have said about its first set-up. */
export type Setup = { dismissed: boolean; acknowledged: readonly SetupStepKey[] };

/**
 * The numbering step counts as done as soon as one type's prefix or padding differs from its
 * default.
 */
const isUsualNumbering = ({ entityType, prefix, padding }: DocumentNumberingSetting) =>
  DOCUMENT_NUMBER_TYPES.some(
    (type) =>
      type.entityType === entityType && type.defaultPrefix === prefix && type.defaultPadding === padding,
  );

/** The steps that the company's records show as done. */
function doneInRecords({ service, company, records }: MemberContext): Partial<Record<SetupStepKey, boolean>> {
  // Typography, layout and modules are compared with the defaults by identity. Saving puts a new
  // object in place, so the step is done even when the saved values equal the defaults.
  const { branding, typography, layout, modules } = records.appearance;
  // More than one member is needed for the team step, so a company with a single user hasn't done
  // it.
  const members = service.memberships.all().filter(({ companyId }) => companyId === company.id);
  return {
    company: Boolean(company.taxIdentifier),
    logo: branding.logoFileId !== null,
    brand: Boolean(branding.displayName || branding.tagline || branding.primaryColor),
    typography: typography !== DEFAULT_COMPANY_TYPOGRAPHY,
    layout: layout !== DEFAULT_COMPANY_LAYOUT,
    modules: modules !== DEFAULT_COMPANY_MODULES,
    warehouse: records.warehouses.all().length > 0,
    cashAccount: records.cashAccounts.all().length > 0,
    currentAccount: records.currentAccounts.all().length > 0,
    numbering: !records.numbering.all().every(isUsualNumbering),
    product: records.products.all().length > 0,
    team: members.length > 1,
  };
}

function status(context: MemberContext) {
  const { setup, appearance } = context.records;
  const done = doneInRecords(context);
  // Steps of a module that is switched off are left out, and so don't count in the total either.
  // The module key is dropped from the answer.
  const steps = SETUP_STEPS.filter(({ module }) => module === null || appearance.modules[module]).map(
    ({ module: _, ...step }) => ({
      ...step,
      done: done[step.key] === true || setup.acknowledged.includes(step.key),
    }),
  );
  // Optional steps are listed but not counted: with five steps, two of them optional, the total is
  // 3.
  const required = steps.filter(({ optional }) => !optional);
  return {
    completed: required.filter((step) => step.done).length,
    total: required.length,
    dismissed: setup.dismissed,
    steps,
  };
}

export const setupRoutes = [
  get('customization/setup', requireMember('settings.update'), status),
  put('customization/setup', requireMember('settings.update'), (context) => {
    const { dismissed, acknowledge } = context.body(updateSetupRequestSchema);
    const { setup } = context.records;
    // A request may carry either field alone: what is left out stays, and dismissed: false is kept
    // as an answer because ?? replaces only null and undefined.
    context.records.setup = {
      dismissed: dismissed ?? setup.dismissed,
      acknowledged: acknowledge ? [...setup.acknowledged, acknowledge] : setup.acknowledged,
    };
    // Has to follow the assignment, since status reads the set-up from the records again.
    return status(context);
  }),
];
