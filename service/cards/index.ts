/*
 * Joins the routes, collections and sample history of the company's cards into one area. Each kind
 * of card also gets a route that proposes its next code, with a prefix of its own. The order of
 * the history matters to a reader: the organization comes before the assets, which look up
 * departments and employees by name.
 */
import type { Area } from '../area';
import { nextCode } from '../company/numbering';
import type { CompanyRecords } from '../records';
import { get, requireMember } from '../route';
import { Collection } from '../store';
import { type Department, departmentRoutes } from './departments';
import { type FixedAsset, fixedAssetRoutes } from './fixed-assets';
import { buyAssets } from './fixed-assets.seed';
import { loanRoutes } from './loan-routes';
import type { Loan, LoanPayment } from './loans';
import { loanHistory } from './loans.seed';
import { organize } from './organization.seed';
import { type Project, projectRoutes } from './projects';
import { type SalesRep, salesRepRoutes } from './sales-reps';

/**
 * Handed to the area as a class and not as an instance, so that whoever creates one gets empty
 * collections of its own.
 */
class CardRecords {
  readonly departments = new Collection<Department>();
  readonly projects = new Collection<Project>();
  readonly salesReps = new Collection<SalesRep>();
  readonly fixedAssets = new Collection<FixedAsset>();
  readonly loans = new Collection<Loan>();
  /**
   * Kept apart from the instalments, which sit inside their loan; a loan's card brings the two
   * together.
   */
  readonly loanPayments = new Collection<LoanPayment>();
}

/** Offers the code after the highest one in use. */
const codes = (
  path: string,
  cards: (records: CompanyRecords) => { all(): { code: string }[] },
  prefix: string,
) => get(`${path}/next-code`, requireMember(), ({ records }) => ({ code: nextCode(cards(records), prefix) }));

/** What the company has and is made of: departments, projects, representatives, assets and loans. */
export const cards: Area<CardRecords> = {
  records: CardRecords,
  routes: [
    ...departmentRoutes,
    ...projectRoutes,
    ...salesRepRoutes,
    ...fixedAssetRoutes,
    ...loanRoutes,
    codes('departments', ({ departments }) => departments, 'DEP'),
    codes('projects', ({ projects }) => projects, 'PRJ-'),
    codes('sales-reps', ({ salesReps }) => salesReps, 'PLS'),
    codes('fixed-assets', ({ fixedAssets }) => fixedAssets, 'DMR'),
    codes('loans', ({ loans }) => loans, 'KRD'),
  ],
  history: { furniture: [organize, buyAssets, ...loanHistory] },
};
