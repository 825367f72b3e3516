import { type NamedRecord, type NamedRecordType, RECORD_LABELS } from '@/domain';
import { useWayTo } from '@/shell/screens/can-open';
import { type Action, LinkRow, Notice } from '@/ui';
import { addressOf, nameOf } from './record-link';

/** How a record takes back what it has booked, where it isn't cancelled for that. */
const WAYS_BACK: Partial<Record<NamedRecordType, string>> = {
  TRADE_FILE: 'Geri almak için dosyada masrafları stoktan çıkarın',
  SERVICE_TICKET: 'Geri almak için parçayı kayıttan çıkarın',
};

/** Leads from an entry to the record that has booked it, as it is undone there alone. */
export function OwningRecordRow({ record }: { record: NamedRecord }) {
  const open = useWayTo()(addressOf(record));
  const name = nameOf(record);
  if (!open) return <Notice>{`${name} ile oluştu; yalnızca oradan geri alınır.`}</Notice>;
  const subtitle = WAYS_BACK[record.type] ?? 'Geri almak için bu kaydı iptal edin';
  return <LinkRow title={name} subtitle={subtitle} onPress={open} />;
}

/** The same way for the card of an entry in a list, in place of what would undo it by itself. */
export function useOwnerAction(): (record: NamedRecord) => Action | undefined {
  const wayTo = useWayTo();
  return (record) => {
    const onPress = wayTo(addressOf(record));
    return onPress && { label: RECORD_LABELS[record.type], onPress };
  };
}
