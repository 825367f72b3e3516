/*
 * Turns a list of past shipments into history events. An event, when applied, finds the latest
 * posted sales invoice of the account, drafts a shipment from it, parses the request with the
 * schema that the route uses too and moves the new shipment through its statuses. The accounts and
 * their invoices must exist by then, or the event throws.
 */
import { type Carrier, type ShipmentStatus, shipmentRequestSchema } from '@/domain';
import type { HistoryEvent } from '../history';
import { createShipment, draftShipment, moveShipment } from './shipments';

type Sent = {
  daysAgo: number;
  /** The name of the account whose latest invoice is sent. */
  to: string;
  carrier: Carrier;
  number?: string;
  packages?: number;
  cod?: string;
  /**
   * The steps after `PREPARING`, in order. Each must be allowed from the one before; an empty list
   * leaves the shipment in preparation.
   */
  statuses: ShipmentStatus[];
};

const sent: Sent[] = [
  {
    daysAgo: 46,
    to: 'Ege Yapı Market',
    carrier: 'ARAS',
    number: '7300481925530',
    packages: 9,
    statuses: ['SHIPPED', 'IN_TRANSIT', 'DELIVERED'],
  },
  {
    daysAgo: 31,
    to: 'Ilgın Kaplıca Oteli',
    carrier: 'OTHER',
    number: '42 KLV 108',
    packages: 8,
    statuses: ['SHIPPED', 'DELIVERED'],
  },
  {
    daysAgo: 9,
    to: 'Hasan Yıldırım',
    carrier: 'YURTICI',
    number: '104558213377',
    cod: '9200',
    statuses: ['SHIPPED', 'RETURNED'],
  },
  {
    daysAgo: 10,
    to: 'Çağdaş Dekorasyon',
    carrier: 'SURAT',
    number: '13945587201',
    packages: 4,
    statuses: ['SHIPPED', 'IN_TRANSIT', 'DELIVERED'],
  },
  {
    daysAgo: 5,
    to: 'Nordheim Interiors GmbH',
    carrier: 'DHL',
    number: 'JD014600006281230412',
    packages: 2,
    statuses: ['SHIPPED', 'IN_TRANSIT'],
  },
  { daysAgo: 4, to: 'Bosfor Ofis Sistemleri', carrier: 'MNG', packages: 12, statuses: ['CANCELLED'] },
  {
    daysAgo: 2,
    to: 'Ege Yapı Market',
    carrier: 'ARAS',
    number: '7300481990417',
    packages: 10,
    statuses: ['SHIPPED'],
  },
  { daysAgo: 1, to: 'Gülşen Öztürk', carrier: 'HEPSIJET', cod: '1450.50', statuses: [] },
  { daysAgo: 0, to: 'Defne Konutları Site Yönetimi', carrier: 'YURTICI', packages: 13, statuses: [] },
];

export const shipmentHistory: HistoryEvent[] = sent.map(
  ({ daysAgo, to, carrier, number, packages, cod, statuses }) => ({
    daysAgo,
    apply(records, _staff, service) {
      const account = records.currentAccounts.all().find(({ name }) => name === to);
      const [company] = service.companies.all();
      // A collection keeps the order of creation, even after updates, so `findLast` gives the
      // invoice that was made last.
      const invoice = records.tradeDocuments
        .with('currentAccountId', account?.id ?? '')
        .findLast(({ kind, status }) => kind === 'SALES_INVOICE' && status === 'POSTED');
      if (!company || !invoice) throw new Error(`Nothing was sold to "${to}".`);
      // The draft is spread first, so that the entry's own carrier, package count and `codAmount`
      // win over it.
      const request = shipmentRequestSchema.parse({
        ...draftShipment(records, company, invoice.id),
        tradeDocumentId: invoice.id,
        carrier,
        packageCount: packages,
        codAmount: cod,
      });
      let shipment = createShipment(records, request);
      // Each step needs the record that the last one returned: `moveShipment` checks the status of
      // what it is handed, and the first record would still say `PREPARING`.
      for (const status of statuses) {
        shipment = moveShipment(records, shipment, { status, trackingNumber: number });
      }
    },
  }),
);
