/*
 * Tells the past of a sample service desk as a list of events, each with its distance from today
 * and a function that applies it. A repair becomes one intake event and one event for each step.
 * They go through the same functions that serve the routes, so ticket numbers, status events and
 * refusals come about as in daily use. The fault types come first, because the intakes look them
 * up by name.
 */
import {
  addServicePartRequestSchema,
  createServiceTicketRequestSchema,
  type ServiceOperation,
  type ServiceStatus,
} from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { findByName, type HistoryEvent, type Staff } from '../history';
import type { CompanyRecords } from '../records';
import { now, withAuthor } from '../store';
import { addPart, changeStatus, openTicket } from './tickets';

/**
 * The days count back from today, not from the intake. With an intake 96 days ago, a step at 95
 * falls on the day after it. The numbers should therefore shrink from step to step.
 */
type Step = readonly [daysAgo: number, status: ServiceStatus, note?: string];

type Repair = {
  daysAgo: number;
  /** A current account, or somebody who has none. */
  account?: string;
  customer?: string;
  phone?: string;
  device: string;
  serial?: string;
  accessories?: string;
  complaint: string;
  fault?: string;
  /**
   * Without one the ticket has no technician, and its steps are written down in the salesperson's
   * name.
   */
  technician?: keyof Staff;
  /** Days from the intake to the end of the warranty, and to the promised day. */
  warranty?: number;
  promised?: number;
  /**
   * Without steps the ticket stays as received, and its operation, findings, labour and parts are
   * never written, since the first step brings them in.
   */
  steps?: readonly Step[];
  operation?: ServiceOperation;
  diagnosis?: string;
  resolution?: string;
  labor?: string;
  /** Prices of single pieces by what they are. */
  parts?: Readonly<Record<string, string>>;
};

/**
 * Repairs refer to these by name, so a name changed here has to change there too.
 */
const faults = [
  'Motor arızası',
  'Mekanizma gevşemesi',
  'Döşeme yırtığı',
  'Elektronik kart',
  'Nakliye hasarı',
];

/**
 * The steps of a repair must follow the allowed transitions, or changeStatus throws while the
 * history is applied. The report test counts on this list: seven intakes, two of them delivered
 * and one cancelled. A repair added or moved here changes its figures.
 */
const repairs: Repair[] = [
  {
    daysAgo: 96,
    customer: 'Nermin Aktaş',
    phone: '0532 555 04 21',
    device: 'Motorlu TV Koltuğu Efes',
    serial: 'TVK-25-0418',
    complaint: 'Sırt kısmı yatmıyor, motordan ses geliyor.',
    fault: 'Motor arızası',
    technician: 'storekeeper',
    warranty: 60,
    promised: 10,
    steps: [
      [95, 'DIAGNOSING'],
      [94, 'WAITING_PARTS', 'Motor üreticiden istendi.'],
      [89, 'IN_REPAIR'],
      [88, 'READY'],
      [87, 'DELIVERED'],
    ],
    operation: 'REPAIR',
    diagnosis: 'Sırt motorunun dişlisi kırılmış.',
    resolution: 'Motor garanti kapsamında değiştirildi.',
  },
  {
    daysAgo: 40,
    account: 'Zirve Hukuk Bürosu',
    phone: '0212 555 04 22',
    device: 'Toplantı Masası 300 cm',
    complaint: 'Taşınma sırasında tablanın köşesi kırıldı.',
    fault: 'Nakliye hasarı',
    steps: [
      [39, 'DIAGNOSING'],
      [38, 'WAITING_APPROVAL', '6.500 TL teklif verildi.'],
      [35, 'CANCELLED', 'Müşteri masayı yenilemeye karar verdi.'],
    ],
  },
  {
    daysAgo: 18,
    customer: 'Tahsin Güler',
    phone: '0535 555 04 23',
    device: 'Yükseklik Ayarlı Çalışma Masası',
    serial: 'MMA-24-0052',
    complaint: 'Masa yarı yolda duruyor.',
    fault: 'Elektronik kart',
    technician: 'storekeeper',
    warranty: -120,
    promised: 12,
    steps: [
      [17, 'DIAGNOSING'],
      [16, 'IN_REPAIR'],
      [9, 'READY'],
      [0, 'DELIVERED'],
    ],
    operation: 'REPAIR',
    diagnosis: 'Kumanda kartı nem almış.',
    resolution: 'Kart değiştirildi, ayaklar eşitlendi.',
    labor: '850',
    parts: { 'Kumanda kartı': '1640.5' },
  },
  {
    daysAgo: 12,
    account: 'Kitap Evi Kafe',
    phone: '0222 555 04 24',
    device: 'Bar Taburesi Ihlara (6 adet)',
    complaint: 'Oturma yerleri sallanıyor, ikisinin döşemesi yırtık.',
    fault: 'Mekanizma gevşemesi',
    technician: 'manager',
    promised: 8,
    steps: [
      [11, 'DIAGNOSING'],
      [10, 'WAITING_PARTS', 'Döşemelik deri bekleniyor.'],
    ],
    diagnosis: 'Bağlantı plakaları gevşemiş.',
    labor: '1200',
    parts: { 'Bağlantı plakası takımı': '960' },
  },
  {
    daysAgo: 7,
    account: 'Deniz Diş Polikliniği',
    phone: '0533 555 03 12',
    device: 'Motorlu TV Koltuğu Efes',
    serial: 'TVK-25-0533',
    accessories: 'Kumanda, güç kablosu',
    complaint: 'Ayak desteği geri kapanmıyor.',
    fault: 'Motor arızası',
    technician: 'storekeeper',
    warranty: -30,
    promised: 9,
    steps: [
      [6, 'DIAGNOSING'],
      [5, 'IN_REPAIR'],
      [1, 'READY'],
    ],
    operation: 'REPAIR',
    diagnosis: 'Ayak motorunun sınır anahtarı bozuk.',
    resolution: 'Anahtar ve yay değiştirildi.',
    labor: '750',
    parts: { 'Sınır anahtarı': '285.9', 'Çekme yayı': '120' },
  },
  {
    daysAgo: 4,
    account: 'Umut Özel Hastanesi',
    device: 'Refakatçi koltuğu, açılır yataklı, silinebilir döşemeli (3. kat, 312 numaralı oda)',
    serial: 'RFK-23-1107',
    complaint: 'Yatak konumunda kilitlenmiyor.',
    technician: 'manager',
    warranty: 200,
    promised: 6,
    steps: [[3, 'DIAGNOSING']],
  },
  {
    daysAgo: 1,
    customer: 'Nermin Aktaş',
    phone: '0532 555 04 21',
    device: 'Motorlu TV Koltuğu Efes',
    serial: 'TVK-25-0418',
    complaint: 'Kol döşemesi dikişten açıldı.',
    fault: 'Döşeme yırtığı',
    warranty: -35,
    promised: 7,
  },
];

/**
 * Opens the ticket through the request schema, so an entry that a real request couldn't contain
 * fails here. Account and fault type are given by name and turned into ids.
 */
const receive = (records: CompanyRecords, repair: Repair, technicianId: string | undefined) => {
  const today = turkishDay(now());
  // Only undefined means that there is no date; 0 would be the day of intake itself. This relies
  // on now() standing at the day of the event while it is applied. For the intake 18 days ago, 12
  // promised days then end 6 days before today, and a warranty of -120 had run out 120 days before
  // the device came in.
  const dayIn = (days: number | undefined) => (days === undefined ? undefined : addDays(today, days));
  return openTicket(
    records,
    createServiceTicketRequestSchema.parse({
      currentAccountId: repair.account && findByName(records.currentAccounts, repair.account).id,
      customerName: repair.customer,
      customerPhone: repair.phone,
      deviceName: repair.device,
      serialNumber: repair.serial,
      accessories: repair.accessories,
      complaint: repair.complaint,
      faultTypeId: repair.fault && findByName(records.faultTypes, repair.fault).id,
      technicianId,
      warrantyEndDate: dayIn(repair.warranty),
      promisedDate: dayIn(repair.promised),
    }),
  );
};

/**
 * Builds the events of one repair without touching any records; the work happens when they are
 * applied.
 */
function eventsOf(repair: Repair): HistoryEvent[] {
  const { daysAgo, technician, steps = [], parts = {}, operation, diagnosis, resolution, labor } = repair;
  // Shared by the events of this repair: the intake fills it and the steps read it, so the intake
  // has to be applied before them. Each repair has its own, as each call makes a new one.
  let id = '';
  return [
    {
      daysAgo,
      apply(records, staff) {
        // The intake is the salesperson's, even where a technician is named for the repair.
        withAuthor(staff.salesperson.id, () => {
          id = receive(records, repair, technician && staff[technician].id).id;
        });
      },
    },
    ...steps.map(
      ([stepDaysAgo, status, note], index): HistoryEvent => ({
        daysAgo: stepDaysAgo,
        apply(records, staff) {
          withAuthor(staff[technician ?? 'salesperson'].id, () => {
            // The ticket is fetched again for each step, because the transition is checked against
            // the status that the step before left behind.
            changeStatus(records, records.serviceTickets.get(id), { status, note: note ?? null });
            // Later steps end here. Otherwise each of them would add the same parts once more and
            // raise the total.
            if (index > 0) return;
            // What was found and done is written down with the first look at the device.
            const ticket = records.serviceTickets.update(id, {
              operation,
              diagnosis,
              resolution,
              laborAmount: labor ?? '0',
            });
            // These parts name no product, so they count towards the total but move no stock. Each
            // is added once, in a quantity of 1.
            for (const [description, unitPrice] of Object.entries(parts)) {
              addPart(
                records,
                ticket,
                addServicePartRequestSchema.parse({ description, quantity: '1', unitPrice }),
              );
            }
          });
        },
      }),
    ),
  ];
}

export const ticketHistory: HistoryEvent[] = [
  {
    daysAgo: 120,
    // 120 days ago lies before the earliest intake at 96, so the names are there when the repairs
    // look for them.
    apply({ faultTypes }) {
      for (const name of faults) faultTypes.create({ name, isActive: true });
      // No repair uses this one, so the history has an inactive type with no tickets.
      faultTypes.create({ name: 'Boya soyulması', isActive: false });
    },
  },
  ...repairs.flatMap(eventsOf),
];
