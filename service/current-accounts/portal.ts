/*
 * Grants, lists and revokes links to a customer's statement, and serves the page behind them.
 * Members manage links within their company, while the page is open to anyone who has the link.
 * Whether a link works is decided from its revocation and expiry at each use, so no job has to
 * switch it off.
 */
import type { z } from 'zod';
import { createPortalAccessRequestSchema, portalAccessListQuerySchema } from '@/domain';
import { conflict, FileAnswer } from '../http';
import type { CompanyRecords } from '../records';
import type { RequestContext } from '../request';
import { allowAnyone, get, type MemberContext, post, requireMember } from '../route';
import { notFound, now, type Stored } from '../store';
import type { AccountRecord } from './account-records';
import { statementPdf } from './exports';

/** A link that shows a customer the account without signing in. Its id is the secret. */
export type PortalAccess = AccountRecord & {
  canOrder: boolean;
  canPay: boolean;
  expiresAt: string | null;
  revokedAt: string | null;
  viewCount: number;
  orderCount: number;
};

/**
 * Without an expiry a link works until it is revoked. At the very instant of its expiry it has
 * already ended.
 */
const isActive = ({ revokedAt, expiresAt }: PortalAccess) =>
  !revokedAt && (!expiresAt || Date.parse(expiresAt) > Date.now());

const pageOf = (id: string) => `/api/v1/customer-portal/pages/${id}`;

const accessRow = (access: Stored<PortalAccess>, { service, origin }: MemberContext) => ({
  ...access,
  url: origin + pageOf(access.id),
  active: isActive(access),
  createdByName: service.nameOf(access.createdBy),
});

/**
 * Counts the days from now in milliseconds: 30 days are 30 × 86,400,000 = 2,592,000,000. Without a
 * number of days the link does not expire.
 */
export function grantAccess(
  { currentAccounts, portalAccesses }: CompanyRecords,
  { currentAccountId, canOrder, canPay, validDays }: z.output<typeof createPortalAccessRequestSchema>,
) {
  return portalAccesses.create({
    currentAccountId: currentAccounts.get(currentAccountId).id,
    canOrder,
    canPay,
    expiresAt: validDays ? new Date(now().getTime() + validDays * 86_400_000).toISOString() : null,
    revokedAt: null,
    viewCount: 0,
    orderCount: 0,
  });
}

function create(context: MemberContext) {
  const request = context.body(createPortalAccessRequestSchema);
  const access = grantAccess(context.records, request);
  const { sendEmailTo: to } = request;
  // Sent after the access is stored, because the link contains its id.
  if (to) context.service.send({ to, subject: 'Müşteri portalı bağlantınız', link: pageOf(access.id) });
  return accessRow(access, context);
}

/** The portal itself is no part of this service: its page is the statement of the account. */
function show({ service, param }: RequestContext) {
  // The request comes without a member and so names no company; the id is looked for in one
  // company after another.
  for (const company of service.companies.all()) {
    const records = service.recordsOf(company);
    const access = records.portalAccesses.find(param('id'));
    // Unknown, expired and revoked links all end in the same 404.
    if (!access || !isActive(access)) continue;
    // Counts only openings of a working link, before the PDF is made.
    records.portalAccesses.update(access.id, { viewCount: access.viewCount + 1 });
    const job = { title: 'Hesap ekstresi', accountId: access.currentAccountId };
    return new FileAnswer(statementPdf({ records, company }, job));
  }
  throw notFound();
}

const path = 'customer-portal/accesses';

export const portalRoutes = [
  get(path, requireMember('currentAccount.view'), (context) => {
    const { portalAccesses } = context.records;
    const { currentAccountId } = context.query(portalAccessListQuerySchema);
    const found = currentAccountId
      ? portalAccesses.with('currentAccountId', currentAccountId)
      : portalAccesses.all();
    return found.toReversed().map((access) => accessRow(access, context));
  }),
  post(path, requireMember('currentAccount.update'), create),
  post(`${path}/:id/revoke`, requireMember('currentAccount.update'), (context) => {
    const { id, revokedAt } = context.records.portalAccesses.get(context.param('id'));
    // A second revocation is refused, so the time of the first one stays.
    if (revokedAt) throw conflict('Bu bağlantı zaten iptal edilmiş.');
    return accessRow(context.records.portalAccesses.update(id, { revokedAt: now().toISOString() }), context);
  }),
  get('customer-portal/pages/:id', allowAnyone, show),
];
