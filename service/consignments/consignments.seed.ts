/*
 * Turns a short table of consignments into dated events for the sample company's history. For each
 * entry, eventsOf builds one event that opens the consignment and one for each shipment, sale and
 * return. They all work on the same stored consignment through a shared variable, so the opening
 * has to run first. Requests go through the same schemas and functions as the consignments module
 * provides.
 */
import {
  type ConsignmentDirection,
  consignmentReturnSchema,
  consignmentSettleSchema,
  consignmentShipmentSchema,
  createConsignmentSchema,
} from '@/domain';
import { turkishDay } from '@/lib';
import { findByName, type HistoryEvent } from '../history';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import { postDocument } from '../trade/posting';
import { type Consignment, openConsignment, settle, ship, takeBack } from './consignments';

/**
 * Quantities by product name.
 */
type Goods = Record<string, number>;

type File = {
  direction: ConsignmentDirection;
  with: string;
  title?: string;
  /** What was sent, sold and taken back, each with how many days ago. */
  sent: [daysAgo: number, goods: Goods][];
  sold?: [daysAgo: number, goods: Goods];
  returned?: [daysAgo: number, goods: Goods];
  isClosed?: boolean;
};

/**
 * In the first entry 4 are sent, 3 sold and 1 returned, so nothing is left and it can be closed.
 * The second still has 1 cabinet and 2 bookcases out, the third has only been sent, and of the
 * last one's 100 pieces 60 are left.
 */
const files: File[] = [
  {
    direction: 'OUT',
    with: 'Ege Yapı Market',
    title: 'Bahar vitrini',
    sent: [[120, { 'Çalışma Masası 140 cm': 4 }]],
    sold: [88, { 'Çalışma Masası 140 cm': 3 }],
    returned: [87, { 'Çalışma Masası 140 cm': 1 }],
    isClosed: true,
  },
  {
    direction: 'OUT',
    with: 'Beyaz Ev Mobilya',
    title: 'Mağaza teşhiri',
    sent: [
      [46, { 'Ofis Dolabı Kilitli': 2, 'Kitaplık 5 Raflı': 3 }],
      [18, { 'Ofis Dolabı Kilitli': 1 }],
    ],
    sold: [11, { 'Ofis Dolabı Kilitli': 2, 'Kitaplık 5 Raflı': 1 }],
  },
  { direction: 'OUT', with: 'Palmiye Sahil Oteli', sent: [[4, { 'Otel Baza ve Başlık Seti': 2 }]] },
  {
    direction: 'IN',
    with: 'Anadolu Sünger, Döşeme Malzemeleri ve Mobilya Aksesuarları Sanayi ve Ticaret Limited Şirketi',
    sent: [[33, { 'Frenli Menteşe': 100 }]],
    sold: [9, { 'Frenli Menteşe': 40 }],
  },
];

function linesOf(records: CompanyRecords, direction: ConsignmentDirection, goods: Goods) {
  return Object.entries(goods).map(([name, quantity]) => {
    // Found by name, so the products must exist by the day of the event.
    const { id, baseUnitId, defaultSalePrice, defaultPurchasePrice } = findByName(records.products, name);
    return {
      productId: id,
      unitId: baseUnitId,
      description: name,
      quantity: String(quantity),
      unitPrice: (direction === 'OUT' ? defaultSalePrice : defaultPurchasePrice) ?? '0',
      taxRate: direction === 'OUT' ? 10 : 20,
    };
  });
}

function eventsOf({ direction, with: name, title, sent, sold, returned, isClosed }: File): HistoryEvent[] {
  // Set when the opening event runs, not when the list is built. The later steps read it only
  // inside their own work.
  let file: Stored<Consignment>;
  const step = (
    [daysAgo, goods]: [number, Goods],
    work: (records: CompanyRecords, request: object) => void,
  ): HistoryEvent => ({
    daysAgo,
    // The date and the lines are worked out when the event is applied, from the clock and the
    // records of that moment.
    apply: (records) =>
      work(records, { documentDate: turkishDay(now()), lines: linesOf(records, direction, goods) }),
  });
  // One day before the earliest shipment: with shipments 46 and 18 days ago it opens 47 days ago.
  const opened: HistoryEvent = {
    daysAgo: Math.max(...sent.map(([daysAgo]) => daysAgo)) + 1,
    apply(records) {
      const request = createConsignmentSchema.parse({
        direction,
        currentAccountId: findByName(records.currentAccounts, name).id,
        warehouseId: records.warehouses.all().find(({ isMain }) => isMain)?.id,
        title,
      });
      file = openConsignment(records, request);
    },
  };
  const steps = sent.map((shipment) =>
    step(shipment, (records, request) => ship(records, file, consignmentShipmentSchema.parse(request))),
  );
  if (sold) {
    steps.push(
      step(sold, (records, request) =>
        postDocument(records, settle(records, file, consignmentSettleSchema.parse(request))),
      ),
    );
  }
  if (returned) {
    steps.push(
      step(returned, (records, request) => {
        takeBack(records, file, consignmentReturnSchema.parse(request));
        // Closing belongs to the return, after the goods are taken back, so isClosed has an effect
        // only in an entry with returned.
        if (isClosed) records.consignments.update(file.id, { status: 'CLOSED' });
      }),
    );
  }
  return [opened, ...steps];
}

/**
 * Grouped by consignment and not sorted by day overall: the first one's events are 121, 120, 88
 * and 87 days ago, then the second starts at 47.
 */
export const consignmentHistory = files.flatMap(eventsOf);
