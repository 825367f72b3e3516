/*
 * Fills a company with sample visits for yesterday, today and tomorrow, counted from the moment
 * the seed is applied. The table names customers by name and staff by key; `apply` turns both into
 * ids and creates one visit for each stop. The current accounts have to be there already, since
 * they are looked up by name. Visits go straight into the collection, without the checks that the
 * routes make.
 */
import type { FieldVisitOutcome, FieldVisitStatus } from '@/domain';
import { addDays } from '@/lib';
import { findByName, type HistoryEvent, type Staff } from '../history';
import { now } from '../store';

/**
 * In this table an outcome stands only beside a COMPLETED stop, while the other statuses go
 * without.
 */
type Stop = {
  /**
   * Has to fit the name of a current account, as `findByName` gets nothing else to go by.
   */
  customer: string;
  time?: string;
  purpose?: string;
  /**
   * Left out, it means PLANNED.
   */
  status?: FieldVisitStatus;
  outcome?: FieldVisitOutcome;
  note?: string;
};

/** Each one's routes, by how many days from today they are. */
const routes: [by: keyof Staff, inDays: number, stops: Stop[]][] = [
  [
    'salesperson',
    -1,
    [
      {
        customer: 'Öz Anadolu Mobilya',
        time: '10:00',
        purpose: 'Sonbahar kataloğu',
        status: 'COMPLETED',
        outcome: 'ORDER',
        note: '3 kitaplık, 2 ofis dolabı; teslim ay sonu',
      },
      { customer: 'Bilge Çocuk Kreşi', time: '14:30', status: 'MISSED' },
    ],
  ],
  ['owner', -1, [{ customer: 'Defne Konutları Site Yönetimi', status: 'COMPLETED', outcome: 'NO_CONTACT' }]],
  [
    'owner',
    0,
    [
      { customer: 'Ada Mimarlık Ltd. Şti.', time: '09:30', purpose: 'Otel projesinin numuneleri' },
      { customer: 'Güneş Koleji', time: '11:00', purpose: 'Hakediş görüşmesi' },
      { customer: 'Hasan Yıldırım' },
    ],
  ],
  [
    'salesperson',
    0,
    [
      {
        customer: 'Selçuklu Mobilya Center',
        time: '09:00',
        status: 'COMPLETED',
        outcome: 'COLLECTION',
        note: 'Çek alındı, muhasebeye teslim edilecek',
      },
      { customer: 'Sağlam Yapı Malzemeleri', time: '10:30', purpose: 'Fiyat listesi', status: 'CHECKED_IN' },
      { customer: 'Çağdaş Dekorasyon', time: '13:00', purpose: 'Yeni kumaş kartelası' },
      { customer: 'Gülşen Öztürk', time: '16:00', status: 'CANCELLED' },
    ],
  ],
  ['salesperson', 1, [{ customer: 'İpek Mobilya Galerisi', time: '11:00', purpose: 'Teşhir yenileme' }]],
];

export const visitHistory: HistoryEvent = {
  daysAgo: 0,
  apply: (records, staff) => {
    // Routes go by the day in UTC, as the app asks for them.
    const today = now().toISOString().slice(0, 10);
    // The day is read once, before the loops, so that all stops count from the same one. Stops are
    // created in the order of the table, and their times rise within a route.
    for (const [by, inDays, stops] of routes) {
      for (const { customer, time, purpose, status = 'PLANNED', outcome, note } of stops) {
        // With today the 1st of a month, -1 falls on the last day of the month before.
        records.fieldVisits.create({
          currentAccountId: findByName(records.currentAccounts, customer).id,
          assignedTo: staff[by].id,
          plannedDate: addDays(today, inDays),
          plannedTime: time,
          purpose,
          status,
          outcome,
          resultNote: note,
        });
      }
    }
  },
};
