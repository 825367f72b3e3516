import { apiClient, apiPath, createQueries } from '@/data';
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
  receiverDistrict?: string | null;
  receiverCity?: string | null;
  /** That of the trade document whose goods are sent. */
  documentNumber?: string | null;
  packageCount: number;
  /** What the carrier collects from the receiver, in lira. */
  codAmount?: DecimalString | null;
  createdAt: string;
  trackingNumber?: string | null;
  /** The carrier's own page about the parcel. */
  trackingUrl?: string | null;
};

/** What the service proposes for a new shipment, of the company and of the document's customer. */
export type ShipmentDraft = {
  carrier: Carrier;
  currentAccountId?: string | null;
  receiverName: string;
  receiverPhone: string;
  receiverAddress: string;
  receiverDistrict: string;
  receiverCity: string;
  senderName: string;
  senderPhone: string;
  senderAddress: string;
  senderCity: string;
  codAmount?: DecimalString | null;
};

/** How the query keys of all that is read of shipments begin. */
export const SHIPMENT_KEYS = 'shipments:';

const { get } = createQueries(SHIPMENT_KEYS);

export const shipments = {
  list: (query: ShipmentListQuery) => get<Shipment[]>('shipments', { query, staleMs: 0 }),
  /** Read anew each time: an address that has just been put right must not go to the carrier as it was. */
  draft: (tradeDocumentId?: string) =>
    get<ShipmentDraft>('shipments/draft', { query: { tradeDocumentId }, staleMs: 0 }),
  create: (body: ShipmentRequest) => apiClient.post('shipments', body),
  setStatus: (id: string, body: ShipmentStatusRequest) =>
    apiClient.post(apiPath`shipments/${id}/status`, body),
  label: (id: string) => apiClient.getBinary(apiPath`shipments/${id}/label`),
};
