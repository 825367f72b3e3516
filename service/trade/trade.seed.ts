/*
 * Writes the trade part of the history: quotes and orders that are still open, two deliveries, the
 * e-documents of recent invoices, and the templates and address of the company. Each piece is an
 * event with its age in days and a function that changes the records when it is applied. The
 * events go through the same functions that convert, post and issue documents elsewhere, so stock,
 * links and statuses follow from them. They find accounts and products by name, which therefore
 * have to be in the records first.
 */
import {
  createEDocumentRequestSchema,
  DOCUMENT_TEMPLATE_PRESETS,
  documentTemplateUpsertSchema,
  type EDocumentStatus,
  type EDocumentType,
  type TradeDocumentKind,
  type TradeDocumentStatus,
  upsertTradeTemplateRequestSchema,
} from '@/domain';
import { findByName, type HistoryEvent } from '../history';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import { convertDocument } from './conversions';
import { type Deal, draftDocument } from './deals.seed';
import type { TradeDocument } from './documents';
import { createEDocument, setEDocumentStatus } from './e-documents';
import { postDocument } from './posting';

/** What was written down and not posted, each with the status that it came to. */
const waiting: [kind: TradeDocumentKind, status: TradeDocumentStatus, deal: Deal][] = [
  [
    'SALES_QUOTE',
    'REJECTED',
    { daysAgo: 40, with: 'Palmiye Sahil Oteli', dueIn: 15, lines: { 'Otel Baza ve Başlık Seti': 30 } },
  ],
  [
    'SALES_QUOTE',
    'ACCEPTED',
    {
      daysAgo: 13,
      with: 'Umut Özel Hastanesi',
      dueIn: 20,
      lines: { 'Ofis Dolabı Kilitli': 14, 'Çalışma Masası 140 cm': 8, Montaj: 8 },
    },
  ],
  [
    'SALES_QUOTE',
    'SENT',
    {
      daysAgo: 5,
      with: 'Anka Yazılım A.Ş.',
      dueIn: 15,
      lines: { 'Çalışma Masası 140 cm': 12, 'Toplantı Masası 300 cm': 1 },
    },
  ],
  ['SALES_QUOTE', 'DRAFT', { daysAgo: 0, with: 'Ayşe Demir', dueIn: 10, lines: { 'Gardırop 3 Kapılı': 1 } }],
  [
    'SALES_INVOICE',
    'DRAFT',
    {
      daysAgo: 0,
      with: 'Öz Anadolu Mobilya',
      dueIn: 30,
      lines: { 'Meşe Sandalye': 12, 'Berjer Göreme': 2, 'Yerine Teslim': 1 },
    },
  ],
  [
    'PURCHASE_ORDER',
    'CONFIRMED',
    { daysAgo: 6, with: 'Dokuma Kumaş Sanayi', dueIn: 12, lines: { 'Döşemelik Kumaş': 180 } },
  ],
  [
    'PURCHASE_QUOTE',
    'SENT',
    { daysAgo: 2, with: 'Batı Karadeniz Kereste', dueIn: 10, lines: { 'Meşe Kereste': 8 } },
  ],
];

/**
 * The status is written straight onto the draft, so nothing is posted for these documents.
 */
const written = waiting.map(
  ([kind, status, deal]): HistoryEvent => ({
    daysAgo: deal.daysAgo,
    apply(records) {
      const { id } = draftDocument(records, kind, deal);
      records.tradeDocuments.update(id, { status });
    },
  }),
);

/** An order of which a part has been delivered so far, and one that came as ordered. */
const delivered: HistoryEvent[] = [
  {
    daysAgo: 9,
    apply(records) {
      const order = draftDocument(records, 'SALES_ORDER', {
        daysAgo: 9,
        with: 'Selçuklu Mobilya Center',
        dueIn: 20,
        lines: { 'Meşe Sandalye': 24, 'Kitaplık 5 Raflı': 6 },
      });
      // The order is confirmed before it is converted, and the conversion gets the updated record
      // rather than the draft.
      const confirmed = records.tradeDocuments.update(order.id, { status: 'CONFIRMED' });
      // The chairs are the first line because the deal above names them first; changing that order
      // would deliver something else.
      const [chairs] = confirmed.lines;
      // Ten of the 24 chairs leave 14 of them and all 6 shelves open, so the order isn't used up.
      const lines = chairs && [{ sourceLineId: chairs.id, quantity: '10' }];
      postDocument(records, convertDocument(records, confirmed, { targetKind: 'SALES_DELIVERY', lines }));
    },
  },
  {
    daysAgo: 7,
    apply(records) {
      const deal = { daysAgo: 7, with: 'Usta Hırdavat', dueIn: 0, lines: { 'Çekmece Rayı 45 cm': 60 } };
      postDocument(records, draftDocument(records, 'PURCHASE_DELIVERY', deal));
    },
  },
];

/** What became of the e-documents of the latest invoices. */
const sent: [EDocumentType, ...EDocumentStatus[]][] = [
  ['EFATURA', 'SENT', 'ACCEPTED'],
  ['EFATURA', 'SENT', 'ERROR'],
  ['EARSIV', 'SENT', 'ACCEPTED'],
  ['EFATURA', 'SENT', 'REJECTED'],
  ['EFATURA', 'SENT', 'ACCEPTED'],
  ['EFATURA', 'SENT'],
  ['EARSIV'],
];

/**
 * A status without an entry here is set without a message.
 */
const messages: Partial<Record<EDocumentStatus, string>> = {
  REJECTED: 'Alıcı faturayı reddetti: sipariş numarası eksik.',
  ERROR: 'Alıcının posta kutusu bulunamadı.',
};

const issued: HistoryEvent = {
  daysAgo: 0,
  apply(records) {
    // Invoices that belong to a retail sale are left out, so what remains are posted invoices
    // written for an account. With seven entries in the list above, the slice below takes the
    // seven before the newest: out of ten invoices, those at positions 2 to 8 counted from 0. The
    // first entry goes to the oldest of them.
    const posted = records.tradeDocuments
      .with('kind', 'SALES_INVOICE')
      .filter(
        (invoice) =>
          isPosted(invoice) && records.retailSales.with('tradeDocumentId', invoice.id).length === 0,
      );
    // The newest invoice still waits for its e-document.
    for (const [index, invoice] of posted.slice(-1 - sent.length, -1).entries()) {
      // The slice is never longer than the list, so the fallback only satisfies the type of an
      // indexed read.
      const [type, ...statuses] = sent[index] ?? ['EARSIV'];
      const request = createEDocumentRequestSchema.parse({ type, tradeDocumentId: invoice.id });
      let eDocument = createEDocument(records, request);
      // The statuses are passed through one after the other, each from the document that the step
      // before returned, instead of jumping to the last one.
      for (const status of statuses) {
        eDocument = setEDocumentStatus(records, eDocument, { status, message: messages[status] });
      }
    }
  },
};

/**
 * The event above may use this constant although it is declared later, because it is read only
 * when the event is applied, after the module has loaded.
 */
const isPosted = ({ status }: Stored<TradeDocument>) => status === 'POSTED';

/**
 * The keys have to match the names of products exactly, since they are looked up by them.
 */
const roomOfAHotel = { 'Otel Baza ve Başlık Seti': '1', 'Berjer Göreme': '1', 'TV Ünitesi 160 cm': '1' };

function keepTemplates(records: CompanyRecords) {
  const lines = Object.entries(roomOfAHotel).map(([name, quantity]) => {
    // A product without a sale price goes into the template at zero.
    const { id, baseUnitId, defaultSalePrice = '0' } = findByName(records.products, name);
    return {
      productId: id,
      unitId: baseUnitId,
      description: name,
      quantity,
      unitPrice: defaultSalePrice,
      taxRate: '10',
    };
  });
  // Both kinds get the same lines, but each is a template of its own.
  for (const kind of ['SALES_QUOTE', 'SALES_INVOICE'] as const) {
    records.lineTemplates.create(
      upsertTradeTemplateRequestSchema.parse({ name: 'Otel odası takımı', kind, lines }),
    );
  }
  // The presets are picked by their position, and the first one is skipped. Reordering that list
  // would change the look of the two templates below without any error here.
  const [, proforma, band] = DOCUMENT_TEMPLATE_PRESETS;
  for (const template of [
    { name: 'Antetli', isDefault: true, config: band?.config },
    { name: 'Proforma', kinds: ['SALES_QUOTE'], isDefault: true, config: proforma?.config },
  ]) {
    records.printTemplates.create(documentTemplateUpsertSchema.parse(template));
  }
}

/** Where the company sends its e-documents and parcels from. */
function keepAddress(records: CompanyRecords) {
  // Settings that aren't named here keep their values.
  records.eDocumentSettings = {
    ...records.eDocumentSettings,
    street: 'Büsan Sanayi Sitesi, Fevzi Çakmak Mahallesi 10670. Sokak',
    buildingNumber: '14',
    district: 'Karatay',
    city: 'Konya',
    postalCode: '42050',
    phone: '0332 555 00 14',
    email: 'muhasebe@cinarmobilya.test',
    eInvoiceRegistered: true,
  };
}

/**
 * The e-documents belong to the present day because their event picks the newest invoices that are
 * posted when it is applied; an invoice posted after that would get none.
 */
export const tradeHistory: HistoryEvent[] = [
  { daysAgo: 300, apply: keepAddress },
  { daysAgo: 300, apply: keepTemplates },
  ...written,
  ...delivered,
  issued,
];
