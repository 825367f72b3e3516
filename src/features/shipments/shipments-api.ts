import { apiClient, apiPath, createQueries, createWrites } from '@/data';
import type {
  Carrier,
  DecimalString,
  ShipmentListQuery,
  ShipmentRequest,
  ShipmentStatus,
  ShipmentStatusRequest,
} from '@/domain';

export type Shipment = {
  id: string;
  shipmentNumber: string;
  carrierLabel: string;
  status: ShipmentStatus;
  receiverName: string;
  receiverDistrict?: string;
  receiverCity?: string;
  /** That of the trade document whose goods are sent. */
  documentNumber?: string;
  packageCount: number;
  /** What the carrier collects from the receiver, in lira. */
  codAmount?: DecimalString;
  createdAt: string;
  trackingNumber?: string;
  /** The carrier's own page about the parcel. */
  trackingUrl?: string;
};

/** What the service proposes for a new shipment, of the company and of the document's customer. */
export type ShipmentDraft = {
  carrier: Carrier;
  currentAccountId?: string;
  receiverName: string;
  receiverPhone: string;
  receiverAddress: string;
  receiverDistrict: string;
  receiverCity: string;
  senderName: string;
  senderPhone: string;
  senderAddress: string;
  senderCity: string;
  codAmount?: DecimalString;
};

const { get } = createQueries('shipments:');
const { post } = createWrites('shipments:', 'finance:accounts:timeline:');

export const shipments = {
  list: (query: ShipmentListQuery) => get<Shipment[]>('shipments', { query, staleMs: 0 }),
  /** Read anew each time: an address that has just been put right must not go to the carrier as it was. */
  draft: (tradeDocumentId?: string) =>
    get<ShipmentDraft>('shipments/draft', { query: { tradeDocumentId }, staleMs: 0 }),
  create: (body: ShipmentRequest) => post('shipments', body, { about: body.tradeDocumentId ?? undefined }),
  setStatus: (id: string, body: ShipmentStatusRequest) => post(apiPath`shipments/${id}/status`, body),
  label: (id: string) => apiClient.getBinary(apiPath`shipments/${id}/label`),
};
