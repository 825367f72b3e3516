/*
 * Serves the leads to two kinds of callers with one set of routes, built once for the members of a
 * company and once for the operators of the service. The two differ in their guards and in
 * leadsOf, which sets the leads a caller can reach. The list, the export, the single lead and the
 * change all start from leadsOf.
 */
import type { z } from 'zod';
import {
  type createLeadRequestSchema,
  type LeadStatus,
  leadListQuerySchema,
  updateLeadRequestSchema,
} from '@/domain';
import { turkishDay } from '@/lib';
import { FileAnswer } from '../http';
import type { RequestContext } from '../request';
import { get, patch, requireMember } from '../route';
import { writeCsv } from '../sheet';
import { matching, notFound, Page, type Stored } from '../store';
import { requireOperator } from './operators';

/** What somebody sent by the form of a public site, and what became of it. */
export type Lead = Omit<z.output<typeof createLeadRequestSchema>, 'consentAccepted' | 'website'> & {
  /** Whom they wrote to; null for the service itself. */
  companyId: string | null;
  status: LeadStatus;
  assignedToUserId?: string | null;
  internalNote?: string | null;
  consentAcceptedAt: string;
  ip: string;
  userAgent: string;
};

/**
 * What a guard returns is joined to the request context, which is how leadsOf comes by the company
 * of a member.
 */
type Access<Caller> = {
  view: (request: RequestContext) => Caller;
  manage: (request: RequestContext) => Caller;
  export: (request: RequestContext) => Caller;
  /** Those that the caller reaches, the oldest first. */
  leadsOf: (context: RequestContext & Caller) => readonly Stored<Lead>[];
};

function routesAt<Caller extends object>(path: string, may: Access<Caller>) {
  // The list and the export share this, so the same query selects the same leads in both. The list
  // then wraps them in a Page, while the export writes them all.
  const found = (context: RequestContext & Caller) => {
    const query = context.query(leadListQuerySchema);
    const leads = matching([...may.leadsOf(context)], query, {
      search: ({ fullName, companyName, email }) => [fullName, companyName, email],
      filters: {
        // The moment of creation is turned into a day before the comparison, so both end days are
        // included. The export prints that same day.
        dateFrom: ({ createdAt }, day) => turkishDay(new Date(createdAt)) >= day,
        dateTo: ({ createdAt }, day) => turkishDay(new Date(createdAt)) <= day,
      },
    });
    return { query, leads };
  };
  const leadOf = (context: RequestContext & Caller) => {
    // The search stays within the caller's own leads, so a lead of another company is answered
    // like one that does not exist. The change goes through here too before it updates anything.
    const lead = may.leadsOf(context).find(({ id }) => id === context.param('id'));
    if (!lead) throw notFound();
    return lead;
  };
  // The export stands before the route with the id, since its last part would fit that pattern as
  // well.
  return [
    get(path, may.view, (context) => {
      const { query, leads } = found(context);
      return new Page(leads, query);
    }),
    get(`${path}/export`, may.export, (context) => {
      const rows = found(context).leads.map(({ createdAt, fullName, companyName, email, phone, status }) => [
        turkishDay(new Date(createdAt)),
        fullName,
        companyName ?? '',
        email,
        phone ?? '',
        status,
      ]);
      // The headings must keep the order of the six values in the rows above.
      const bytes = writeCsv([['Tarih', 'Ad Soyad', 'Firma', 'E-posta', 'Telefon', 'Durum'], ...rows]);
      return new FileAnswer({ name: 'demo-talepleri.csv', mimeType: 'text/csv', bytes });
    }),
    get(`${path}/:id`, may.view, leadOf),
    patch(`${path}/:id`, may.manage, (context) =>
      context.service.leads.update(leadOf(context).id, context.body(updateLeadRequestSchema)),
    ),
  ];
}

export const leadRoutes = [
  ...routesAt('leads', {
    view: requireMember('lead.view'),
    manage: requireMember('lead.manage'),
    export: requireMember('lead.export'),
    leadsOf: ({ service, company }) => service.leads.with('companyId', company.id),
  }),
  ...routesAt('platform/leads', {
    view: requireOperator,
    manage: requireOperator,
    export: requireOperator,
    // This includes the leads whose companyId is null, which no company's list holds.
    leadsOf: ({ service }) => service.leads.all(),
  }),
];
