/*
 * Turns three tables of sample rows into history events that write an employee's transactions,
 * assets and documents. The rows name people by their full name, and employeeNamed looks them up
 * only when an event is applied, so hiring has to come first. The dates come from now() and not
 * from daysAgo, so the clock must stand at the event's day while apply runs.
 */
import {
  createEmployeeAssetRequestSchema,
  createEmployeeDocumentRequestSchema,
  type EmployeeTransactionType,
} from '@/domain';
import { addDays, turkishDay } from '@/lib';
import type { HistoryEvent } from '../history';
import { textPdf } from '../pdf';
import { now } from '../store';
import { employeeNamed } from './people';

type Transaction = [
  daysAgo: number,
  of: string,
  type: EmployeeTransactionType,
  amount: string,
  description?: string,
];

/**
 * The advances add up per person: Cemal Taş took 15000 and paid back 5000 twice, so 5000 is still
 * open. Oya Tuncer's 6000 is paid back 150 days ago, before her last day 140 days ago.
 */
const transactions: Transaction[] = [
  [171, 'Oya Tuncer', 'ADVANCE', '6000'],
  // Before the first payroll run, which would withhold it at once.
  [165, 'Cemal Taş', 'ADVANCE', '15000', 'Düğün masrafları için, üç taksitte geri ödenecek'],
  [150, 'Oya Tuncer', 'ADVANCE_REPAYMENT', '6000', 'Çıkış öncesi kapatıldı'],
  [95, 'Cemal Taş', 'ADVANCE_REPAYMENT', '5000'],
  [92, 'Can Özdemir', 'BONUS', '8500', 'Satış primi'],
  [64, 'Cemal Taş', 'ADVANCE_REPAYMENT', '5000'],
  [61, 'Hüseyin Avni Karaosmanoğlu', 'BONUS', '12000', 'Otel siparişinin zamanında teslimi'],
  [58, 'Kemal Bozkurt', 'DEDUCTION', '1250.50', 'Trafik cezası'],
  [33, 'Can Özdemir', 'BONUS', '11200', 'Satış primi'],
  [27, 'Yusuf Ergin', 'ADVANCE', '7500'],
  [12, 'Nurcan Polat', 'ADVANCE', '4000', 'Okul kaydı'],
  [6, 'Murat Aydın', 'BONUS', '3000', 'Yıl sonu sayımı'],
  [3, 'Kemal Bozkurt', 'ADVANCE', '2750.75'],
];

type Asset = {
  daysAgo: number;
  of: string;
  name: string;
  category?: string;
  serialNumber?: string;
  /**
   * Counted from the handover; absent while the employee still has the item.
   */
  returnedDaysLater?: number;
};

/**
 * The tablet with one serial number appears twice. Oya Tuncer gets it 182 days ago and returns it
 * 42 days later, which is 140 days ago, the very day Melike Nur Yıldız Hacıömeroğlu receives it.
 * Change these numbers together, or two people hold it at once.
 */
const assets: Asset[] = [
  {
    daysAgo: 185,
    of: 'Kemal Bozkurt',
    name: 'Ford Transit kamyonet',
    category: 'Araç',
    serialNumber: '42 KLV 118',
  },
  {
    daysAgo: 184,
    of: 'Can Özdemir',
    name: 'Dizüstü bilgisayar',
    category: 'Bilgisayar',
    serialNumber: 'PF3K7Q2M',
  },
  { daysAgo: 183, of: 'Can Özdemir', name: 'Kurumsal telefon ve hattı', category: 'Telefon' },
  {
    daysAgo: 182,
    of: 'Oya Tuncer',
    name: 'Tablet',
    category: 'Tablet',
    serialNumber: 'DMPX9021',
    returnedDaysLater: 42,
  },
  {
    daysAgo: 140,
    of: 'Melike Nur Yıldız Hacıömeroğlu',
    name: 'Tablet',
    category: 'Tablet',
    serialNumber: 'DMPX9021',
  },
  {
    daysAgo: 118,
    of: 'Murat Aydın',
    name: 'El terminali',
    category: 'El terminali',
    serialNumber: 'ET-0447',
  },
  { daysAgo: 75, of: 'Yusuf Ergin', name: 'İş ayakkabısı ve koruyucu kulaklık', category: 'İş kıyafeti' },
  { daysAgo: 20, of: 'İbrahim Sarı', name: 'CNC atölyesi anahtarı' },
];

type Document = {
  daysAgo: number;
  of: string;
  title: string;
  category?: string;
  /** In days from the upload. */
  expiresIn?: number;
};

/**
 * The expiry days give different states: a certificate uploaded 180 days ago for 150 days ran out
 * 30 days ago, while the one from 179 days ago for 540 days has 361 left.
 */
const documents: Document[] = [
  { daysAgo: 181, of: 'Kemal Bozkurt', title: 'İş sözleşmesi', category: 'Sözleşme' },
  { daysAgo: 180, of: 'Kemal Bozkurt', title: 'SRC belgesi', category: 'Sertifika', expiresIn: 150 },
  {
    daysAgo: 179,
    of: 'Murat Aydın',
    title: 'Forklift operatör belgesi',
    category: 'Sertifika',
    expiresIn: 540,
  },
  {
    daysAgo: 178,
    of: 'Recep Uslu',
    title: 'Solunum fonksiyon testi',
    category: 'Sağlık raporu',
    expiresIn: 365,
  },
  { daysAgo: 90, of: 'Murat Aydın', title: 'İş sözleşmesi', category: 'Sözleşme' },
  { daysAgo: 55, of: 'Murat Aydın', title: 'İkametgâh' },
];

/**
 * The events do not stand in order of time: the transactions run from 171 days ago to 3, then the
 * assets start again at 185. Whatever plays them has to go by daysAgo.
 */
export const employeeRecordHistory: HistoryEvent[] = [
  ...transactions.map(
    ([daysAgo, of, type, amount, description = null]): HistoryEvent => ({
      daysAgo,
      apply(records) {
        const employeeId = employeeNamed(records, of).id;
        const date = turkishDay(now());
        // No schema is applied here, unlike for assets and documents, so the null for a missing
        // description comes from the default in the parameters above.
        records.employeeTransactions.create({ employeeId, type, amount, date, description });
      },
    }),
  ),
  ...assets.map(
    ({ daysAgo, of, returnedDaysLater, ...asset }): HistoryEvent => ({
      daysAgo,
      apply(records) {
        const assignedAt = turkishDay(now());
        // The return day is written at the handover already, though it then lies ahead of now(),
        // so no second event is needed for it.
        records.employeeAssets.create({
          ...createEmployeeAssetRequestSchema.parse({ ...asset, assignedAt }),
          employeeId: employeeNamed(records, of).id,
          returnedAt: returnedDaysLater === undefined ? null : addDays(assignedAt, returnedDaysLater),
        });
      },
    }),
  ),
  ...documents.map(
    ({ daysAgo, of, expiresIn, ...document }): HistoryEvent => ({
      daysAgo,
      apply(records) {
        const { title } = document;
        const bytes = textPdf([title, of]);
        // The file has to exist before the document, which refers to it by id. Its content is a
        // page with two lines, the title and the name.
        const file = records.files.create({ name: 'Tarama.pdf', mimeType: 'application/pdf', bytes });
        const expiresAt = expiresIn === undefined ? null : addDays(turkishDay(now()), expiresIn);
        records.employeeDocuments.create({
          ...createEmployeeDocumentRequestSchema.parse({ ...document, expiresAt, fileAssetId: file.id }),
          employeeId: employeeNamed(records, of).id,
        });
      },
    }),
  ),
];
