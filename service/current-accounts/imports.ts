/*
 * Imports accounts from a table in two steps: a preview, which suggests what each column holds and
 * stores a job, and a start, which imports the rows with the mapping and strategy the client
 * chose. Each row is matched with the accounts there are, then creates one, updates one or is
 * skipped; a row that throws is refused and counted as an error. The outcome is stored on the job,
 * where it also keeps the job from being started twice. All work is done during the start, and the
 * status that follows depends on the clock.
 */
import type { z } from 'zod';
import {
  createCurrentAccountAddressRequestSchema,
  createCurrentAccountRequestSchema,
  createImportPreviewRequestSchema,
  IMPORT_FIELD_LABELS,
  IMPORT_TARGET_FIELDS,
  type ImportJobStatus,
  type ImportTargetField,
  setOpeningBalanceRequestSchema,
  startImportRequestSchema,
  updateCurrentAccountRequestSchema,
} from '@/domain';
import { downloadUrl } from '../company/files';
import { columnCalled, decimal, fold, type ImportedRow, importRows } from '../file-import';
import { checked, conflict, invalid } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { readSheet } from '../sheet';
import { notFound, type Stored } from '../store';
import { openAccount, requireSameCurrency } from './accounts';
import { bookOnAccount } from './ledger';

type Outcome = { successCount: number; updatedCount: number; skippedCount: number; errorCount: number };

/** A file of accounts, and what came of it once it was imported. */
export type ImportJob = {
  fileId: string;
  startedAt?: string;
  /**
   * Missing until the import has run, which is how a job that is still a preview is told from one
   * that was started.
   */
  outcome?: Outcome;
  /** Lists the rows that were refused. */
  errorReportFileId?: string;
};

type Row = ImportedRow<ImportTargetField>;

/** What people call the columns beside the names that the app shows. */
const headings: Partial<Record<ImportTargetField, readonly string[]>> = {
  code: ['cari kodu'],
  type: ['cari tipi'],
  name: ['ad', 'unvan', 'cari', 'cari adı', 'firma', 'firma adı', 'müşteri'],
  taxIdentifier: ['vergi no', 'vergi numarası', 'vkn', 'tckn'],
  phone: ['tel', 'gsm'],
  email: ['mail', 'e-mail'],
  currency: ['döviz'],
  groupName: ['grup'],
  paymentTermName: ['vade', 'ödeme vadesi'],
  addressLine1: ['adres'],
  city: ['şehir'],
  tags: ['etiketler'],
  openingDebit: ['borç'],
  openingCredit: ['alacak'],
};

function preview({ records, body }: MemberContext) {
  const { fileAssetId } = body(createImportPreviewRequestSchema);
  // The first row holds the headings and is not counted as data.
  const [columns = [], ...rows] = readSheet(records.files.get(fileAssetId));
  const suggestion = (field: ImportTargetField) => {
    const names = [field, IMPORT_FIELD_LABELS[field], ...(headings[field] ?? [])];
    // A field that no heading matches is suggested as null, so the client sees that it is open.
    return [field, columns[columnCalled(columns, names)] ?? null];
  };
  return {
    jobId: records.importJobs.create({ fileId: fileAssetId }).id,
    totalRows: rows.length,
    detectedColumns: columns,
    sampleRows: rows
      .slice(0, 10)
      .map((row) => Object.fromEntries(columns.map((column, index) => [column, row[index] ?? '']))),
    suggestedMapping: Object.fromEntries(IMPORT_TARGET_FIELDS.map(suggestion)),
  };
}

/** The record that a row calls by its name. */
function idOf(records: { all(): Stored<{ name: string }>[] }, name: string | undefined) {
  if (name === undefined) return undefined;
  const found = records.all().find((record) => fold(record.name) === fold(name));
  // An unknown name refuses the row instead of leaving the field empty, so a typing error in a
  // category does not go unnoticed.
  if (!found) throw invalid(`"${name}" adlı kayıt yok.`);
  return found.id;
}

/** What the row says of its account; what it leaves open is undefined. */
function accountOf({ accountGroups, paymentTerms, accountTags }: CompanyRecords, row: Row) {
  // Names become ids here. Tags stand in one cell, parted by commas; "Bayi,Proje bazlı" gives two
  // ids, and one unknown tag refuses the whole row.
  return {
    ...row,
    riskLimit: decimal(row.riskLimit),
    groupId: idOf(accountGroups, row.groupName),
    paymentTermId: idOf(paymentTerms, row.paymentTermName),
    tagIds: row.tags?.split(',').map((tag) => idOf(accountTags, tag)),
  };
}

/** The balance that the account brings along. */
const openingOf = ({ openingDebit, openingCredit }: Row) =>
  Object.entries({ DEBIT: openingDebit, CREDIT: openingCredit })
    .map(([direction, text]) =>
      checked(setOpeningBalanceRequestSchema, {
        amount: decimal(text) ?? '0',
        direction,
        description: 'Açılış bakiyesi',
      }),
    )
    .filter(({ amount }) => Number(amount) > 0);

function createAccount(records: CompanyRecords, row: Row, isKnown: boolean) {
  // Everything that can refuse the row is checked before openAccount takes a number and the first
  // record is written, so a bad address or amount does not leave half an account behind.
  const request = checked(createCurrentAccountRequestSchema, accountOf(records, row));
  // Holds an entry for each side with an amount above zero: a row with just 1.250,50 in credit
  // gives one CREDIT entry, and a row with neither gives none.
  const opening = openingOf(row);
  const { addressLine1: line1, city, district } = row;
  const address =
    line1 &&
    checked(createCurrentAccountAddressRequestSchema, {
      label: 'Merkez',
      line1,
      city,
      district,
      isDefaultBilling: true,
      isDefaultShipping: true,
    });

  const account = openAccount(records, request);
  // A copy of a known account always takes the fresh number, as the code in its row may be the one
  // already in use. Otherwise the code from the file goes first.
  const code = isKnown ? account.code : (row.code ?? account.code);
  const { id: currentAccountId } = records.currentAccounts.create({ ...account, code });
  // Booked after the account is created, since the entries need its id. The direction also picks
  // the type, so CREDIT is booked as OPENING_CREDIT.
  for (const { direction, ...entry } of opening) {
    bookOnAccount(records, { ...entry, currentAccountId, direction, type: `OPENING_${direction}` });
  }
  if (address) records.accountAddresses.create({ ...address, currentAccountId });
}

type Strategy = z.output<typeof startImportRequestSchema>['duplicateStrategy'];

function importRow(records: CompanyRecords, row: Row, strategy: Strategy): keyof Outcome {
  // Read anew for each row, so a row also matches an account that an earlier row of the same file
  // created. Tax numbers are compared if the account has one; otherwise two missing numbers would
  // count as equal.
  const known = records.currentAccounts
    .all()
    .find(
      ({ code, taxIdentifier }) =>
        code === row.code || (taxIdentifier !== undefined && taxIdentifier === row.taxIdentifier),
    );
  if (!known || strategy === 'CREATE_NEW') {
    createAccount(records, row, known !== undefined);
    return 'successCount';
  }
  if (strategy === 'SKIP') return 'skippedCount';
  // Blank cells are left out, so an update changes what the file states and keeps the rest.
  // Opening balances and addresses are written for new accounts alone.
  const said = Object.entries(accountOf(records, row)).filter(([, value]) => value !== undefined);
  // The version is that of the account as just read, since a file has none to offer.
  const changes = checked(updateCurrentAccountRequestSchema, {
    ...Object.fromEntries(said),
    version: known.version,
  });
  // Before the update, so that a row with another currency for an account in use is refused with
  // nothing changed.
  requireSameCurrency(records, known, changes);
  records.currentAccounts.update(known.id, changes);
  return 'updatedCount';
}

function start({ records, param, body }: MemberContext) {
  const job = records.importJobs.get(param('jobId'));
  if (job.outcome) throw conflict('Bu aktarma zaten başlatıldı.');
  const { columnMapping, duplicateStrategy } = body(startImportRequestSchema);
  // Accounts can't do without a name, so a mapping that lacks one is turned away before any row is
  // read.
  if (!columnMapping.name) throw invalid('Ad / Unvan için bir sütun seçin.');

  const { results, errorCount, errorReportFileId } = importRows(
    records,
    { fileId: job.fileId, fields: IMPORT_TARGET_FIELDS, columnMapping },
    (row) => importRow(records, row, duplicateStrategy),
  );
  const outcome: Outcome = { successCount: 0, updatedCount: 0, skippedCount: 0, errorCount };
  // Each accepted row yields the name of the counter it belongs to: two new accounts and one
  // skipped give 2, 0 and 1. Refused rows were counted by importRows.
  for (const result of results) outcome[result] += 1;
  // The three are written together, so statusOf can count on a start time wherever there is an
  // outcome.
  records.importJobs.update(job.id, { outcome, errorReportFileId, startedAt: new Date().toISOString() });
}

/** How long an import takes. */
const workMs = 2000;

function statusOf({ outcome, startedAt = '' }: ImportJob): ImportJobStatus {
  if (!outcome) return 'PREVIEW_READY';
  if (Date.now() - Date.parse(startedAt) < workMs) return 'PROCESSING';
  // Skipped rows count as handled: a file of five known accounts under SKIP is completed. It fails
  // when not one row got through.
  return outcome.successCount + outcome.updatedCount + outcome.skippedCount > 0 ? 'COMPLETED' : 'FAILED';
}

const path = 'current-accounts/import';
const mayImport = requireMember('currentAccount.import');

export const importRoutes = [
  post(`${path}/preview`, mayImport, preview),
  post(`${path}/:jobId/start`, mayImport, start),
  get(`${path}/:jobId`, mayImport, ({ records, param }) => {
    const job = records.importJobs.get(param('jobId'));
    const status = statusOf(job);
    const errorMessage = status === 'FAILED' ? 'Dosyadaki hiçbir satır aktarılamadı.' : undefined;
    const { id, outcome, errorReportFileId } = job;
    // Before the start there is no outcome, and spreading undefined adds nothing, so the counts
    // are simply absent.
    return { id, status, ...outcome, errorMessage, errorReportFileId };
  }),
  get(`${path}/:jobId/error-report-url`, mayImport, (context) => {
    const { records, param } = context;
    const { errorReportFileId } = records.importJobs.get(param('jobId'));
    // A job that was not started, or that refused no rows, has no report to link to.
    if (!errorReportFileId) throw notFound();
    return { url: downloadUrl(context, records.files.get(errorReportFileId)) };
  }),
];
