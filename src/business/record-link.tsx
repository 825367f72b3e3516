/*
 * Knows on which screen each type of record is shown, and draws links there. A record is turned
 * into an address and a title, which `RecordLink` hands to `SheetLink`. That one asks for a way to
 * the address and shows plain text where there is none.
 */
import { Text } from '@/design-system';
import { type NamedRecord, type NamedRecordType, RECORD_LABELS } from '@/domain';
import { type Address, useWayTo } from '@/shell/screens/can-open';
import { joinTexts, kitStyles, LinkRow } from '@/ui';

/**
 * Every type needs an entry, so a new one doesn't compile until it has an address. Those that
 * ignore the record lead to a general screen and not to the record itself.
 */
const ADDRESSES: Record<NamedRecordType, (record: NamedRecord) => Address> = {
  TRADE_DOCUMENT: ({ id }) => `/finance/trade/${id}`,
  // Sales are looked up by day and not by id. Without a day the parameter stays, but empty:
  // `/retail/sales?day=`.
  RETAIL_SALE: ({ day = '' }) => `/retail/sales?day=${day}`,
  EXPENSE_VOUCHER: ({ id }) => `/finance/expense-vouchers?id=${id}`,
  PRODUCTION_VOUCHER: ({ id }) => `/production/vouchers/${id}`,
  PRODUCTION_ORDER: ({ id }) => `/production/${id}`,
  ECOMMERCE_ORDER: ({ id }) => `/ecommerce/${id}`,
  SERVICE_TICKET: ({ id }) => `/service/${id}`,
  TRADE_FILE: ({ id }) => `/trade-files/${id}`,
  CHEQUE: ({ id }) => `/finance/cheques/${id}`,
  LOAN: ({ id }) => `/cards/loans/${id}`,
  CASH_ACCOUNT: ({ id, number }) => `/finance/cash/${id}?entry=${number}`,
  SHIPMENT: () => '/finance/shipments',
  E_DOCUMENT: () => '/e-documents',
  PAYMENT_LINK: () => '/finance/payment-links',
  APPROVAL_REQUEST: () => '/approvals',
  EXPENSE_CLAIM: () => '/expenses',
};

/** Where a record is shown. */
export const addressOf = (record: NamedRecord) => ADDRESSES[record.type](record);

/**
 * An empty number would leave a space at the end, which `trim` removes.
 */
export const nameOf = ({ type, number }: NamedRecord) => `${RECORD_LABELS[type]} ${number}`.trim();

type SheetLinkProps = {
  address: Address;
  title: string;
  subtitle?: string;
  /** Closes the sheet in which the link stands. */
  onOpen: () => void;
};

/** Leads from a question to what it names. */
export function SheetLink({ address, title, subtitle, onOpen }: SheetLinkProps) {
  const open = useWayTo()(address);
  if (!open) return <Text style={kitStyles.body}>{joinTexts(title, subtitle)}</Text>;
  // The sheet is told to close before the new screen opens, so that it isn't left standing over
  // it.
  const leave = () => {
    onOpen();
    open();
  };
  return <LinkRow title={title} subtitle={subtitle} onPress={leave} />;
}

type RecordLinkProps = Pick<SheetLinkProps, 'subtitle' | 'onOpen'> & { record: NamedRecord };

export const RecordLink = ({ record, ...link }: RecordLinkProps) => (
  <SheetLink {...link} address={addressOf(record)} title={nameOf(record)} />
);
