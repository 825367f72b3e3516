export { createDocument, type TradeDocument, totalsOf } from './trade/documents';
export { agingOf, openInvoices } from './trade/open-invoices';
export { postDocument } from './trade/posting';
