/*
 * Looks up a device by its serial number and shows its warranty and the service tickets it has
 * had. What is typed and what is looked up are separate state: only submitting copies the one into
 * the other, and the query follows the latter. A found device goes down to the history, whose
 * cards open the ticket.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { useQuery } from '@/data';
import { SERVICE_STATUS_LABELS, WARRANTY_LABELS } from '@/domain';
import { type ServiceDevice, type ServiceDeviceTicket, serviceApi } from '@/features/service/service-api';
import { SERVICE_STATUS_TONES } from '@/features/service/status';
import {
  Button,
  date,
  EnumBadge,
  joinTexts,
  KeyValue,
  KeyValues,
  Muted,
  money,
  Panel,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
  TextField,
} from '@/ui';

const WARRANTY_TONES = { IN_WARRANTY: 'success', EXPIRED: 'warning', UNKNOWN: 'neutral' } as const;

export default function ServiceDevicesScreen() {
  const { serial } = useLocalSearchParams<{ serial?: string }>();
  // The key remounts the lookup when the route brings another serial. Without it, both states
  // would keep the values they were first given.
  return <DeviceLookup key={serial} initialSerial={serial} />;
}

function DeviceLookup({ initialSerial }: { initialSerial: string | undefined }) {
  const [typed, setTyped] = useState(initialSerial ?? '');
  // Undefined means nothing was looked up yet, so neither an error nor a query appears on a first
  // visit. Typing " AB1 " and submitting makes this "AB1".
  const [serial, setSerial] = useState(initialSerial?.trim());
  // Judged on the submitted serial, not while typing. Submitting "A" has length 1: it shows the
  // error and keeps the query disabled.
  const isTooShort = serial !== undefined && serial.length < 2;
  // The empty fallback only satisfies the call; the query isn't enabled while the serial is
  // undefined.
  const device = useQuery(serviceApi.device(serial ?? ''), { enabled: serial !== undefined && !isTooShort });
  const lookUp = () => {
    // Setting the same serial again would change no state and so ask nothing; repeating a lookup
    // therefore needs an explicit refresh.
    if (typed.trim() === serial) device.refresh();
    else setSerial(typed.trim());
  };

  return (
    <Screen {...pullToRefresh(device)} testID="service-devices">
      <Panel>
        <TextField
          label="Seri numarası"
          autoCapitalize="characters"
          maxLength={100}
          returnKeyType="search"
          value={typed}
          onChange={setTyped}
          onSubmitEditing={lookUp}
          error={isTooShort ? 'Seri numarası en az 2 karakter olmalıdır.' : null}
        />
        <Button label="Sorgula" loading={device.loading || device.refreshing} onPress={lookUp} />
      </Panel>
      <QueryView query={device} errorTitle="Cihaz sorgulanamadı.">
        {(found) => <DeviceHistory device={found} />}
      </QueryView>
    </Screen>
  );
}

function DeviceHistory({ device }: { device: ServiceDevice }) {
  const { serialNumber, deviceName, warranty, warrantyEndDate, tickets } = device;
  // A device without tickets gets just this sentence, without the warranty panel.
  if (tickets.length === 0) {
    return <Muted>{`“${serialNumber}” seri numaralı cihaz için servis kaydı bulunamadı.`}</Muted>;
  }
  return (
    <>
      <Panel>
        <KeyValue label="Cihaz" value={deviceName} emphasize />
        <KeyValues
          values={{
            'Seri no': serialNumber,
            Garanti: <EnumBadge value={warranty} labels={WARRANTY_LABELS} tones={WARRANTY_TONES} />,
            'Garanti bitişi': warrantyEndDate && date(warrantyEndDate),
            'Servis kaydı': tickets.length,
          }}
        />
      </Panel>
      {tickets.map((ticket) => (
        <DeviceTicketCard key={ticket.id} ticket={ticket} />
      ))}
    </>
  );
}

function DeviceTicketCard({ ticket }: { ticket: ServiceDeviceTicket }) {
  const { id, ticketNumber, status, receivedAt, customerName, complaint, total } = ticket;
  const router = useRouter();
  return (
    <RecordCard
      title={ticketNumber}
      amount={money(total)}
      badge={<EnumBadge value={status} labels={SERVICE_STATUS_LABELS} tones={SERVICE_STATUS_TONES} />}
      lines={[joinTexts(date(receivedAt), customerName), complaint]}
      onPress={() => router.push(`/service/${id}`)}
    />
  );
}
