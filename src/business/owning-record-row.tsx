import { Text } from '@/design-system';
import type { NamedRecord, NamedRecordType } from '@/domain';
import { RECORD_LABELS } from '@/domain';
import { type Address, useWayTo } from '@/shell/screens/can-open';
import { type Action, joinTexts, kitStyles, LinkRow, Notice } from '@/ui';

const ADDRESSES: Record<NamedRecordType, (record: NamedRecord) => Address> = {
  TRADE_DOCUMENT: ({ id }) => `/finance/trade/${id}`,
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

/** How a record takes back what it has booked, where it isn't cancelled for that. */
const WAYS_BACK: Partial<Record<NamedRecordType, string>> = {
  TRADE_FILE: 'Geri almak için dosyada masrafları stoktan çıkarın',
  SERVICE_TICKET: 'Geri almak için parçayı kayıttan çıkarın',
};

export const nameOf = ({ type, number }: NamedRecord) => `${RECORD_LABELS[type]} ${number}`.trim();

/** The same way for the card of an entry in a list, in place of what would undo it by itself. */
export function useOwnerAction(): (record: NamedRecord) => Action | undefined {
  const wayTo = useWayTo();
  return (record) => {
    const onPress = wayTo(ADDRESSES[record.type](record));
    return onPress && { label: RECORD_LABELS[record.type], onPress };
  };
}

/** Leads from an entry to the record that has booked it, as it is undone there alone. */
export function OwningRecordRow({ record }: { record: NamedRecord }) {
  const open = useWayTo()(ADDRESSES[record.type](record));
  const name = nameOf(record);
  if (!open) return <Notice>{`${name} ile oluştu; geri almak için o kayıt iptal edilir.`}</Notice>;
  const subtitle = WAYS_BACK[record.type] ?? 'Geri almak için bu kaydı iptal edin';
  return <LinkRow title={name} subtitle={subtitle} onPress={open} />;
}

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
  const leave = () => {
    onOpen();
    open();
  };
  return <LinkRow title={title} subtitle={subtitle} onPress={leave} />;
}

type RecordLinkProps = Pick<SheetLinkProps, 'subtitle' | 'onOpen'> & { record: NamedRecord };

export const RecordLink = ({ record, ...link }: RecordLinkProps) => (
  <SheetLink {...link} address={ADDRESSES[record.type](record)} title={nameOf(record)} />
);
