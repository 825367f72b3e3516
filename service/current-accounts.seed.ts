/*
 * Fills a company's records with sample current accounts and their opening balances. Each entry is
 * an ordinary creation request plus a status and a signed opening amount; openCurrentAccounts
 * separates these, creates the account under the next code and books the opening as a transaction.
 * The balance is not stored on the account, so it exists through that transaction alone.
 */
import {
  type CreateCurrentAccountRequest,
  type CurrentAccountStatus,
  createCurrentAccountRequestSchema,
} from '@/domain';
import { takeNumber } from './numbering';
import type { CompanyRecords } from './records';

/**
 * The two added fields are not part of the request that the schema parses: openCurrentAccounts
 * takes them out first.
 */
type Opening = CreateCurrentAccountRequest & {
  status?: CurrentAccountStatus;
  /** Above 0 the account owes the company. */
  opening?: number;
};

/**
 * Codes are taken in list order, so moving an entry changes which account gets which code.
 * Suppliers that the company owes have a negative opening. An entry without a type or currency
 * leaves that to the request schema.
 */
export const furnitureAccounts: Opening[] = [
  { name: 'Ada Mimarlık Ltd. Şti.', taxIdentifier: '9981001378', phone: '0332 555 01 01', opening: 48250.5 },
  { name: 'Akasya Otelcilik A.Ş.', taxIdentifier: '9981042641', phone: '0242 555 01 02', opening: 186400 },
  { name: 'Beyaz Ev Mobilya', taxIdentifier: '9981083917', phone: '0312 555 01 03', opening: 22175.9 },
  { name: 'Bosfor Ofis Sistemleri', taxIdentifier: '9981125188', phone: '0212 555 01 04', opening: 91300 },
  { name: 'Çağdaş Dekorasyon', taxIdentifier: '9981166459', phone: '0332 555 01 05' },
  { name: 'Defne Konutları Site Yönetimi', taxIdentifier: '9981207726', opening: 7640 },
  { name: 'Ege Yapı Market', taxIdentifier: '9981248998', phone: '0232 555 01 07', opening: 35820.25 },
  { name: 'Güneş Koleji', taxIdentifier: '9981290261', phone: '0332 555 01 08', opening: 124000 },
  { name: 'Ilgın Kaplıca Oteli', taxIdentifier: '9981331538', phone: '0332 555 01 09', opening: 15990 },
  { name: 'İpek Mobilya Galerisi', taxIdentifier: '9981372803', phone: '0352 555 01 10', opening: 58700 },
  { name: 'Kapadokya Taş Konak', taxIdentifier: '9981414076', phone: '0384 555 01 11', status: 'PASSIVE' },
  { name: 'Öz Anadolu Mobilya', taxIdentifier: '9981455348', phone: '0332 555 01 12', opening: 3450.75 },
  {
    name: 'Şahin İnşaat Taahhüt',
    taxIdentifier: '9981496610',
    phone: '0332 555 01 13',
    riskLimit: '50000',
    opening: 62400,
    status: 'BLOCKED',
  },
  {
    name: 'Nordheim Interiors GmbH',
    email: 'einkauf@nordheim.test',
    currency: 'EUR',
    riskLimit: '40000',
    opening: 12850,
  },
  { kind: 'INDIVIDUAL', name: 'Ayşe Demir', taxIdentifier: '99887700110', phone: '0555 555 01 15' },
  {
    kind: 'INDIVIDUAL',
    name: 'Hasan Yıldırım',
    taxIdentifier: '99887823284',
    phone: '0555 555 01 16',
    opening: 9200,
  },
  {
    type: 'SUPPLIER',
    name: 'Toros Orman Ürünleri',
    taxIdentifier: '9981537887',
    phone: '0324 555 01 17',
    iban: 'TR900009900000000012345601',
    opening: -143600,
  },
  { type: 'SUPPLIER', name: 'Marmara Sunta ve MDF', taxIdentifier: '9981579150', opening: -87250.4 },
  { type: 'SUPPLIER', name: 'Usta Hırdavat', taxIdentifier: '9981620421', phone: '0332 555 01 19' },
  { type: 'SUPPLIER', name: 'Dokuma Kumaş Sanayi', taxIdentifier: '9981661695', opening: -31980 },
  { type: 'SUPPLIER', name: 'Parlak Vernik ve Boya', taxIdentifier: '9981702965', opening: -12415.6 },
  { type: 'SUPPLIER', name: 'Konya Hızlı Nakliyat', taxIdentifier: '9981744230', phone: '0332 555 01 22' },
  { type: 'BOTH', name: 'Usta Eller Döşeme Atölyesi', taxIdentifier: '9981785500', opening: -5400 },
  { type: 'OTHER', name: 'Organize Sanayi Bölge Müdürlüğü', taxIdentifier: '9981826773' },
];

/**
 * A second, smaller set of the same shape, opened by the same function.
 */
export const designAccounts: Opening[] = [
  { name: 'Liman Kafe', taxIdentifier: '9981868047', phone: '0232 555 02 01', opening: 18500 },
  { name: 'Zeytin Butik Otel', taxIdentifier: '9981909314', phone: '0286 555 02 02', opening: 43750 },
  { type: 'SUPPLIER', name: 'Çınar Mobilya', taxIdentifier: '9982033126', opening: -26900 },
];

/**
 * Running it twice on the same records would create every account again, since nothing looks for
 * an existing one.
 */
export function openCurrentAccounts(records: CompanyRecords, accounts: Opening[]) {
  // Pulling out status and opening here leaves account with request fields only. A missing status
  // becomes ACTIVE and a missing opening 0. An entry that the schema rejects throws and ends the
  // loop, with the earlier accounts already created.
  for (const { status = 'ACTIVE', opening = 0, ...account } of accounts) {
    const { id } = records.currentAccounts.create({
      ...createCurrentAccountRequestSchema.parse(account),
      code: takeNumber(records, 'CURRENT_ACCOUNT'),
      status,
    });
    // No transaction is written for a zero balance, so the account starts with an empty history.
    if (opening === 0) continue;
    // The sign turns into the direction and the amount is stored without it: -143600 becomes
    // CREDIT with 143600.00, and 48250.5 becomes DEBIT with 48250.50.
    const direction = opening > 0 ? 'DEBIT' : 'CREDIT';
    records.accountTransactions.create({
      currentAccountId: id,
      type: `OPENING_${direction}`,
      direction,
      amount: Math.abs(opening).toFixed(2),
      description: 'Açılış bakiyesi',
    });
  }
}
