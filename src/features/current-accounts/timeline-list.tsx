/*
 * Lists the events of an account as cards, with chips that narrow them to one kind. All events
 * come from a single query and are filtered on the device, so choosing a chip sends no request.
 * Cards of documents get a button that opens the document.
 */
import { useState } from 'react';
import { useQuery } from '@/data';
import { View } from '@/design-system';
import { useWayTo } from '@/shell/screens/can-open';
import { dateTime, FilterChips, money, QueryView, RecordCard, s } from '@/ui';
import { accounts } from './accounts-api';

/**
 * A kind that isn't listed here still gets a chip, labelled with its raw name.
 */
const KIND_LABELS: Readonly<Record<string, string>> = {
  DOCUMENT: 'Belgeler',
  CASH: 'Tahsilat / ödeme',
  NOTE: 'Notlar',
  TASK: 'Görevler',
  ACTIVITY: 'Görüşmeler',
  MESSAGE: 'Mesajlar',
  SERVICE: 'Servis',
  CHEQUE: 'Çek / senet',
  SHIPMENT: 'Kargo',
};

/** Everything that has happened with an account, the latest first. */
export function TimelineList({ accountId }: { accountId: string }) {
  const wayTo = useWayTo();
  // Null shows all kinds. The chips are built from the unfiltered events, so the others stay
  // available after a choice; five events of kind DOCUMENT still give one chip, as equal keys fall
  // together.
  const [kind, setKind] = useState<string | null>(null);
  const timeline = useQuery(accounts.timeline(accountId));
  return (
    <QueryView
      query={timeline}
      empty={{
        title: 'Henüz hareket yok',
        description: 'Fatura, tahsilat, not ve görüşmeler burada tarih sırasıyla görünür.',
      }}
    >
      {(events) => (
        <View style={{ gap: s.md }} testID="cari-timeline">
          <FilterChips
            label="Tür"
            labels={Object.fromEntries(
              events.map((event) => [event.kind, KIND_LABELS[event.kind] ?? event.kind]),
            )}
            value={kind}
            onChange={setKind}
          />
          {events
            .filter((event) => kind === null || event.kind === kind)
            .map(({ id, title, amount, currency, detail, at, ...event }) => {
              // Needs both the kind and a `refId`. Where it ends up undefined, the card has no
              // button.
              const openDocument =
                event.kind === 'DOCUMENT' && event.refId ? wayTo(`/finance/trade/${event.refId}`) : undefined;
              return (
                <RecordCard
                  key={id}
                  title={title}
                  amount={amount && money(amount, currency)}
                  lines={[detail, dateTime(at)]}
                  small
                  actions={[openDocument && { label: 'Belgeyi aç', onPress: openDocument }]}
                />
              );
            })}
        </View>
      )}
    </QueryView>
  );
}
