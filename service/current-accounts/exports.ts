/*
 * Makes the PDF of an account statement, or of the statement an account is asked to confirm.
 * Starting an export stores a job that says which account and period are wanted; nothing is drawn
 * at that point. The job counts as being worked on until a set time has passed since its creation,
 * and a download before then is refused. The PDF is drawn from the records at the moment its link
 * is asked for, so it shows what is booked by then.
 */
import { z } from 'zod';
import { createExportRequestSchema, type ExportJobStatus } from '@/domain';
import { dottedDay } from '@/lib';
import { downloadUrl } from '../company/files';
import { conflict, invalid } from '../http';
import { textPdf } from '../pdf';
import { get, type MemberContext, post, requireMember } from '../route';
import type { Stored } from '../store';
import type { Period } from './ledger';
import { statementOf } from './statement';

/** A document that is being made: the statement of an account, or the one that it is asked to confirm. */
export type ExportJob = { title: string; accountId: string; period?: Period };

/**
 * Two decimals in Turkish style, set to the right of a column 16 characters wide: "1250.5" becomes
 * "1.250,50" with eight spaces before it.
 */
const amount = (value: string) =>
  Number(value).toLocaleString('tr-TR', { minimumFractionDigits: 2, maximumFractionDigits: 2 }).padStart(16);

export function statementPdf(
  { records, company }: Pick<MemberContext, 'records' | 'company'>,
  { title, accountId, period }: ExportJob,
) {
  const { code, name, currency } = records.currentAccounts.get(accountId);
  // A job without a period leaves the choice to the statement, so the heading shows the period it
  // covered, not the one asked for.
  const { period: covered, rows } = statementOf(records, accountId, period);
  // Columns line up by counting characters: 12 for the date, 37 for the text, 16 for each amount.
  // Text is cut at 36, so at least one space stays before the first amount.
  const line = (date: string, text: string, ...amounts: string[]) =>
    date.padEnd(12) + text.slice(0, 36).padEnd(37) + amounts.map(amount).join('');
  const bytes = textPdf([
    company.name,
    `${title} · ${code} ${name}`,
    `${dottedDay(covered.from)} - ${dottedDay(covered.to)} · ${currency}`,
    '',
    line('Tarih', 'Açıklama') + ['Borç', 'Alacak', 'Bakiye'].map((head) => head.padStart(16)).join(''),
    line('', 'Devir', '0', '0', covered.opening),
    ...rows.map(({ date, description, debit, credit, balance }) =>
      line(dottedDay(date), description, debit, credit, balance),
    ),
    line('', 'Toplam', covered.totals.debit, covered.totals.credit, covered.closing),
  ]);
  return { name: `${title}.pdf`, mimeType: 'application/pdf', bytes };
}

const reconciliationFilter = z.object({ reconciliationId: z.guid() });

function start({ records, body }: MemberContext) {
  const { format, accountIds = [], filterJson } = body(createExportRequestSchema);
  if (format === 'STATEMENT_PDF') {
    // One job covers one account, so the first id is the one that counts.
    const [accountId = ''] = accountIds;
    return records.exportJobs.create({
      title: 'Hesap ekstresi',
      accountId: records.currentAccounts.get(accountId).id,
    });
  }
  if (format !== 'RECONCILIATION_PDF') throw invalid('Bu biçim desteklenmiyor.');
  // A filter of the wrong shape does not throw here; it goes on to the lookup without an id of its
  // own.
  const { success, data } = reconciliationFilter.safeParse(filterJson);
  const reconciliation = records.reconciliations.get(success ? data.reconciliationId : '');
  const { currentAccountId: accountId, periodStart: dateFrom, periodEnd: dateTo } = reconciliation;
  // The period comes from the reconciliation, not from the request, so the document covers the
  // same days as the reconciliation it belongs to.
  return records.exportJobs.create({ title: 'Mutabakat', accountId, period: { dateFrom, dateTo } });
}

/** How long a document takes. */
const workMs = 1000;

/**
 * Worked out from the clock on each read, never stored: a job is in progress at 999 ms and done at
 * 1000.
 */
const statusOf = ({ createdAt }: Stored<ExportJob>): ExportJobStatus =>
  Date.now() - Date.parse(createdAt) < workMs ? 'PROCESSING' : 'COMPLETED';

const path = 'current-accounts/export';
const mayExport = requireMember('currentAccount.export');

export const exportRoutes = [
  post(path, mayExport, start),
  get(`${path}/:jobId`, mayExport, ({ records, param }) => {
    const job = records.exportJobs.get(param('jobId'));
    return { id: job.id, status: statusOf(job) };
  }),
  get(`${path}/:jobId/download-url`, mayExport, (context) => {
    const job = context.records.exportJobs.get(context.param('jobId'));
    // Checked here as well, since a client can ask for the link without having waited for the
    // status.
    if (statusOf(job) !== 'COMPLETED') throw conflict('Belge henüz hazır değil.');
    return { url: downloadUrl(context, statementPdf(context, job)) };
  }),
];
