import { apiPath, createQueries, createWrites, type ListFilters } from '@/data';
import type {
  AddServicePartRequest,
  ChangeServiceStatusRequest,
  CreateServiceTicketRequest,
  DecimalString,
  ServiceFaultTypeRequest,
  ServiceOperation,
  ServiceReportQuery,
  ServiceStatus,
  ServiceTicketListQuery,
  Undoing,
  WarrantyState,
} from '@/domain';

export type ServiceSummary = { open: number; overdue: number; ready: number; deliveredThisMonth: number };

export type ServiceTicketRow = {
  id: string;
  ticketNumber: string;
  deviceName: string;
  customerName: string;
  status: ServiceStatus;
  /** Whether it is still open after the promised day. */
  overdue: boolean;
  receivedAt: string;
};

export type ServicePart = {
  id: string;
  description: string;
  quantity: DecimalString;
  lineTotal: DecimalString;
};

/** A change of a ticket's status; the first one has nothing before it. */
export type ServiceEvent = {
  id: string;
  fromStatus?: ServiceStatus;
  toStatus: ServiceStatus;
  createdAt: string;
  userName: string;
  note?: string;
};

export type ServiceTicket = ServiceTicketRow & {
  customerPhone?: string;
  serialNumber?: string;
  warranty: WarrantyState;
  promisedDate?: string;
  technician?: { name: string };
  complaint: string;
  diagnosis?: string;
  resolution?: string;
  laborAmount: DecimalString;
  /** Parts and labour, without tax. */
  total: DecimalString;
  /** Where the ticket may go now. */
  availableTransitions: ServiceStatus[];
  /** Absent for a customer without an account. */
  currentAccount?: { id: string };
  /** The invoice that was made of it. */
  tradeDocument?: { id: string; documentNumber: string };
  undoing?: Undoing;
  /** Whether parts can be added and removed, and why not. */
  partsAreOpen?: boolean;
  partsRefusal?: string;
  parts: ServicePart[];
  events: ServiceEvent[];
};

export type ServiceDeviceTicket = Pick<
  ServiceTicket,
  'id' | 'ticketNumber' | 'status' | 'receivedAt' | 'customerName' | 'complaint' | 'total'
>;

/** Every repair that a device has had. */
export type ServiceDevice = {
  serialNumber: string;
  deviceName: string;
  warranty: WarrantyState;
  warrantyEndDate?: string;
  tickets: ServiceDeviceTicket[];
};

export type ServiceFaultType = { id: string; name: string; isActive: boolean; usageCount: number };

export type ServiceReport = {
  received: number;
  delivered: number;
  open: number;
  inWarranty: number;
  /** From intake to delivery; missing while nothing has been delivered. */
  averageDays?: number;
  /** Of what was delivered. */
  revenue: DecimalString;
  byFaultType: { id?: string; name: string; count: number }[];
  byOperation: { operation?: ServiceOperation; count: number }[];
  byTechnician: {
    id?: string;
    name: string;
    delivered: number;
    count: number;
    revenue: DecimalString;
  }[];
  byStatus: { status: ServiceStatus; count: number }[];
};

const { get, list } = createQueries('finance:service:');
const { post, put, patch, remove } = createWrites('finance:', 'inv:');

/** The service desk: devices that customers bring in for repair. */
export const serviceApi = {
  summary: () => get<ServiceSummary>('service/summary'),
  list: (query: ListFilters<ServiceTicketListQuery>) =>
    list<ServiceTicketRow>('service/tickets', { query: { pageSize: 30, ...query } }),
  detail: (id: string) => get<ServiceTicket>(apiPath`service/tickets/${id}`),
  create: (body: CreateServiceTicketRequest) => post<{ id: string }>('service/tickets', body),
  changeStatus: (id: string, body: ChangeServiceStatusRequest) =>
    patch(apiPath`service/tickets/${id}/status`, body),
  addPart: (id: string, body: AddServicePartRequest) =>
    post(apiPath`service/tickets/${id}/parts`, body, { about: null }),
  /** Back into the stock, as long as the repair is open and not invoiced. */
  removePart: (id: string, partId: string) => remove(apiPath`service/tickets/${id}/parts/${partId}`),
  invoice: (id: string) => post<{ tradeDocumentId: string }>(apiPath`service/tickets/${id}/invoice`, {}),
  device: (serial: string) => get<ServiceDevice>('service/devices', { query: { serial } }),
  faultTypes: () => get<ServiceFaultType[]>('service/fault-types'),
  createFaultType: (body: ServiceFaultTypeRequest) => post('service/fault-types', body),
  updateFaultType: (id: string, body: ServiceFaultTypeRequest) =>
    put(apiPath`service/fault-types/${id}`, body),
  deleteFaultType: (id: string) => remove(apiPath`service/fault-types/${id}`),
  report: (query: ServiceReportQuery) => get<ServiceReport>('service/report', { query }),
};
