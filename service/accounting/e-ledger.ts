/*
 * Writes the posted entries of one month as an XML ledger file, either as a journal or as a
 * general ledger. The request's kind picks a row of books, which decides the grouping, the type
 * named in the file and the letter in its name. Posted lines of the month are grouped, each group
 * becomes a header with its lines as details, and the result goes out with totals, counts and
 * warnings. Drafts are left out and only reported.
 */
import type { z } from 'zod';
import { eDefterQuerySchema } from '@/domain';
import { addDays, addMonths, sum } from '@/lib';
import { groupedBy } from '../grouped-by';
import { get, type MemberContext, requireMember } from '../route';
import { escapeXml } from '../trade/xml';
import { accountByCode } from './accounts';
import { lira, type PostedLine, postedLines } from './balances';

/** An element of the ledger's vocabularies, which holds a text or others. */
const element = (name: string, ...content: string[]) => `<${name}>${content.join('')}</${name}>`;
/**
 * Text is escaped here and nowhere else. element joins its content as it is, so pass it finished
 * XML only.
 */
const leaf = (name: string, value: string | number) => element(name, escapeXml(String(value)));

const namespaces = Object.entries({
  edefter: 'http://www.edefter.gov.tr',
  xbrli: 'http://www.xbrl.org/2003/instance',
  'gl-cor': 'http://www.xbrl.org/int/gl/cor/2006-10-25',
  'gl-bus': 'http://www.xbrl.org/int/gl/bus/2006-10-25',
})
  .map(([prefix, address]) => ` xmlns:${prefix}="${address}"`)
  .join('');

type Kind = z.output<typeof eDefterQuerySchema>['kind'];

/**
 * For the ledger, the first three characters give the main account, so 391 and 391.20 share one
 * group.
 */
const books: Record<Kind, { letter: string; type: string; groupOf: (line: PostedLine) => string }> = {
  YEVMIYE: { letter: 'Y', type: 'journal', groupOf: ({ entry }) => entry.id },
  KEBIR: { letter: 'K', type: 'ledger', groupOf: ({ line }) => line.accountCode.slice(0, 3) },
};

/** The journal by entries, or the general ledger by main accounts. */
function eLedger({ records, company, query }: MemberContext) {
  const { year, month, kind } = query(eDefterQuerySchema);
  const { letter, type, groupOf } = books[kind];
  const start = `${year}-${String(month).padStart(2, '0')}-01`;
  // Compares year and month as text: for month 2 of 2026, dates must begin with 2026-02, which is
  // why the month is padded.
  const isInMonth = ({ entryDate }: { entryDate: string }) => entryDate.startsWith(start.slice(0, 7));
  const lines = postedLines(records.journalEntries).filter(({ entry }) => isInMonth(entry));
  const totalDebit = lira(sum(lines.map(({ debit }) => debit)));
  const totalCredit = lira(sum(lines.map(({ credit }) => credit)));
  const drafts = records.journalEntries.with('status', 'DRAFT').filter(isInMonth);
  const { name, taxIdentifier = '' } = company;

  // One amount with D or C stands for both columns, relying on a line that fills one side: debit 0
  // and credit 100 become 100 and C.
  const detail = ({ entry, line, debit, credit }: PostedLine) =>
    element(
      'gl-cor:entryDetail',
      element(
        'gl-cor:account',
        leaf('gl-cor:accountMainID', line.accountCode.slice(0, 3)),
        leaf('gl-cor:accountMainDescription', accountByCode(records, line.accountCode.slice(0, 3)).name),
        element(
          'gl-cor:accountSub',
          leaf('gl-cor:accountSubDescription', accountByCode(records, line.accountCode).name),
          leaf('gl-cor:accountSubID', line.accountCode),
        ),
      ),
      leaf('gl-cor:amount', lira(debit + credit)),
      leaf('gl-cor:debitCreditCode', debit > 0 ? 'D' : 'C'),
      leaf('gl-cor:postingDate', entry.entryDate),
      leaf('gl-cor:documentNumber', line.documentNumber ?? entry.entryNumber),
      leaf('gl-cor:detailComment', line.description || entry.description),
    );
  // Headers are numbered from 1 within this file, independent of the entries' own numbers.
  const groups = groupedBy(lines, groupOf).map(([, group], index) =>
    element('gl-cor:entryHeader', leaf('gl-cor:entryNumber', index + 1), ...group.map(detail)),
  );
  // The last day is found from the next month's first: 2026-02-01, then 2026-03-01, less a day
  // 2026-02-28.
  const content = element(
    'gl-cor:accountingEntries',
    element(
      'gl-cor:documentInfo',
      leaf('gl-cor:entriesType', type),
      leaf('gl-cor:periodCoveredStart', start),
      leaf('gl-cor:periodCoveredEnd', addDays(addMonths(start, 1), -1)),
    ),
    element(
      'gl-cor:entityInformation',
      leaf('gl-bus:organizationIdentifier', name),
      leaf('gl-bus:taxIdentifier', taxIdentifier),
    ),
    ...groups,
  );
  // The entry count is taken from distinct entries, so it also holds for the ledger, where one
  // entry spreads over several headers.
  return {
    xml: `<?xml version="1.0" encoding="UTF-8"?>\n<edefter:defter${namespaces}>${element('xbrli:xbrl', content)}</edefter:defter>\n`,
    fileName: `${taxIdentifier || 'defter'}-${start.slice(0, 7).replace('-', '')}-${letter}-000000.xml`,
    entryCount: new Set(lines.map(({ entry }) => entry)).size,
    lineCount: lines.length,
    totalDebit,
    totalCredit,
    warnings: [
      lines.length === 0 && 'Bu ayda kesinleşmiş yevmiye fişi yok.',
      drafts.length > 0 && `${drafts.length} taslak fiş dosyaya girmedi.`,
      !taxIdentifier && 'Şirketin vergi numarası girilmemiş.',
    ].filter(Boolean),
  };
}

export const eLedgerRoutes = [get('e-documents/e-defter', requireMember('accounting.view'), eLedger)];
