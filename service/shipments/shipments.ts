/*
 * Drafts shipments, stores them under a running number, moves them from status to status, and
 * lists or prints them. A draft is only an answer; nothing is stored until a request is posted to
 * `shipments`. The stored shipment holds its own texts for receiver and sender, so a later change
 * of the account leaves it alone, while the carrier's label, the document number and the tracking
 * link are worked out anew for each row.
 */
import { z } from 'zod';
import {
  CARRIER_META,
  SHIPMENT_TRANSITIONS,
  type ShipmentStatus,
  shipmentListQuerySchema,
  shipmentRequestSchema,
  shipmentStatusRequestSchema,
  TRADE_DOCUMENT_KIND_META,
  trackingUrlOf,
} from '@/domain';
import { conflict, FileAnswer } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { matching, type Stored } from '../store';
import type { Company } from '../users/tenants';
import { shipmentLabel } from './label';

export type Shipment = z.output<typeof shipmentRequestSchema> & {
  shipmentNumber: string;
  status: ShipmentStatus;
};

/**
 * Looks the document up with `find`, not `get`, so that a shipment without one still makes a row,
 * just with no document number.
 */
const shipmentRow = ({ tradeDocuments }: CompanyRecords, shipment: Stored<Shipment>) => ({
  ...shipment,
  carrierLabel: CARRIER_META[shipment.carrier].label,
  documentNumber: tradeDocuments.find(shipment.tradeDocumentId ?? '')?.documentNumber,
  trackingUrl: trackingUrlOf(shipment.carrier, shipment.trackingNumber),
});

/** Where the goods of a document go: to its account's address for deliveries, if it has one. */
function receiverOf(records: CompanyRecords, documentId: string) {
  const document = records.tradeDocuments.get(documentId);
  const account = records.currentAccounts.get(document.currentAccountId);
  const addresses = records.accountAddresses.with('currentAccountId', account.id);
  // Without a default for shipping, the address that was made first counts. An account with no
  // address at all leaves the address texts empty.
  const address = addresses.find(({ isDefaultShipping }) => isDefaultShipping) ?? addresses[0];
  return {
    currentAccountId: account.id,
    receiverName: account.name,
    receiverPhone: account.phone ?? '',
    receiverAddress: [address?.line1, address?.line2].filter(Boolean).join(' '),
    receiverDistrict: address?.district ?? '',
    receiverCity: address?.city ?? '',
  };
}

/**
 * Has the same members as the answer of `receiverOf`, so that a draft keeps its shape with and
 * without a document.
 */
const nobody = {
  currentAccountId: null,
  receiverName: '',
  receiverPhone: '',
  receiverAddress: '',
  receiverDistrict: '',
  receiverCity: '',
};

/** What a new shipment begins with. */
export function draftShipment(records: CompanyRecords, company: Company, documentId?: string) {
  // The carrier is that of the shipment made last. Street `Çınar Sokak`, number `12` and district
  // `Kadıköy` become the sender address `Çınar Sokak No: 12 Kadıköy`; an empty part leaves no gap.
  const { street, buildingNumber, district, city, phone } = records.eDocumentSettings;
  return {
    carrier: records.shipments.all().at(-1)?.carrier ?? ('YURTICI' as const),
    ...(documentId ? receiverOf(records, documentId) : nobody),
    senderName: company.name,
    senderPhone: phone,
    senderAddress: [street, buildingNumber && `No: ${buildingNumber}`, district].filter(Boolean).join(' '),
    senderCity: city,
    codAmount: null,
  };
}

/**
 * Numbers by count: after 41 shipments the next one is `KRG000042`. The numbers stay unique as
 * long as no shipment is deleted, since a smaller count would give one out again.
 */
export const createShipment = (records: CompanyRecords, request: z.output<typeof shipmentRequestSchema>) =>
  records.shipments.create({
    ...request,
    shipmentNumber: `KRG${String(records.shipments.all().length + 1).padStart(6, '0')}`,
    status: 'PREPARING',
  });

/**
 * The record handed in decides which moves are allowed, so it must be the current one. A change
 * without a tracking number keeps the one already there.
 */
export function moveShipment(
  { shipments }: CompanyRecords,
  { id, status, trackingNumber }: Stored<Shipment>,
  change: z.output<typeof shipmentStatusRequestSchema>,
) {
  if (!SHIPMENT_TRANSITIONS[status].includes(change.status)) throw conflict('Gönderi bu duruma geçirilemez.');
  return shipments.update(id, {
    status: change.status,
    trackingNumber: change.trackingNumber ?? trackingNumber,
  });
}

function list({ records, query }: MemberContext) {
  // Builds the rows first, since `matching` filters and sorts by members of the row. When the
  // query names no order, the newest shipments come first.
  const rows = records.shipments.all().map((shipment) => shipmentRow(records, shipment));
  return matching(rows, query(shipmentListQuerySchema), {
    search: ({ shipmentNumber, trackingNumber, receiverName }) => [
      shipmentNumber,
      trackingNumber,
      receiverName,
    ],
  });
}

export const shipmentRoutes = [
  get('shipments', requireMember('sales.view'), list),
  get('shipments/draft', requireMember('sales.manage'), ({ records, company, query }) => {
    const { tradeDocumentId } = query(z.object({ tradeDocumentId: z.guid().optional() }));
    return draftShipment(records, company, tradeDocumentId);
  }),
  post('shipments', requireMember('sales.manage'), ({ records, body }) => {
    const request = body(shipmentRequestSchema);
    // A shipment may go out without a document, but one that is named must exist and be on the
    // sales side.
    if (request.tradeDocumentId) {
      const { kind } = records.tradeDocuments.get(request.tradeDocumentId);
      if (TRADE_DOCUMENT_KIND_META[kind].side !== 'SALES')
        throw conflict('Yalnızca satış belgeleri kargoya verilir.');
    }
    return shipmentRow(records, createShipment(records, request));
  }),
  post('shipments/:id/status', requireMember('sales.manage'), ({ records, param, body }) =>
    shipmentRow(
      records,
      moveShipment(records, records.shipments.get(param('id')), body(shipmentStatusRequestSchema)),
    ),
  ),
  get('shipments/:id/label', requireMember('sales.view'), ({ records, param }) => {
    const shipment = records.shipments.get(param('id'));
    return new FileAnswer({
      name: `${shipment.shipmentNumber}.pdf`,
      mimeType: 'application/pdf',
      bytes: shipmentLabel(shipment),
    });
  }),
];
