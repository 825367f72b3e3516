/*
 * Shows one stop of the day's route and lets its assigned user enter the visit, record its result
 * or mark it as missed. What is offered depends on the loaded status together with the steps that
 * still wait on the device, so a step taken without a connection changes the card at once.
 * Entering happens here, after the position has been read; the other two steps open a sheet that
 * sends them.
 */
import { useState } from 'react';
import { callPhone, openAddress } from '@/business/contact';
import { useAuth } from '@/data';
import { POSITION_REFUSED } from '@/devices/position';
import { readPositionWithin } from '@/devices/read-position-within';
import { FIELD_VISIT_OUTCOME_LABELS, FIELD_VISIT_STATUS_LABELS } from '@/domain';
import {
  Button,
  ButtonRow,
  EnumBadge,
  joinTexts,
  RecordCard,
  showError,
  useAction,
  useSpokenAction,
} from '@/ui';
import { MissedVisitSheet, VisitResultSheet } from './visit-result-sheet';
import { type FieldVisit, useWaitingSteps, visits, waitingSteps } from './visits-api';

/**
 * A planned visit has no tone of its own here.
 */
const TONES = { CHECKED_IN: 'info', COMPLETED: 'success', MISSED: 'error' } as const;

/** How long an entry waits for the position: indoors the device may never find out. */
const PATIENCE_MS = 30_000;

/**
 * The address is encoded because a character such as "&" or "#" would otherwise cut the
 * destination short.
 */
const directionsUrl = (address: string) =>
  `https://www.google.com/maps/dir/?api=1&destination=${encodeURIComponent(address)}`;

/**
 * `position` is the number of the stop, shown before the customer's name.
 */
type VisitCardProps = { visit: FieldVisit; position: number };

/** A stop of the route. Whoever it is planned for goes on from here. */
export function VisitCard({ visit, position }: VisitCardProps) {
  const { status, currentAccountName, plannedTime, purpose, address, phone, outcome, resultNote } = visit;
  const isOwn = useAuth().user?.id === visit.assignedTo;
  const waiting = useWaitingSteps(visit);
  const { busy, run } = useAction();
  // Which sheet is open; undefined while none is.
  const [ending, setEnding] = useState<'result' | 'missed'>();

  // The time is taken before the search for the position, so a wait of 20 seconds doesn't make the
  // arrival 20 seconds later. Without a position nothing is sent and an error is shown. The
  // waiting steps are read anew afterwards, since `waiting` dates from the render in which the
  // button was pressed and a result may have been saved since.
  const checkIn = () =>
    run('check-in', async () => {
      const occurredAt = new Date().toISOString();
      const place = await readPositionWithin(PATIENCE_MS);
      if (!place) return showError(POSITION_REFUSED);
      // Finding the place takes a while indoors. After its result, the service would refuse the entry.
      if (!waitingSteps(visit).result) await visits.checkIn(visit, { ...place, occurredAt });
    });

  // Once a result waits to be sent, no further step is offered, even though the loaded status is
  // still the old one.
  const mayGoOn = isOwn && !waiting.result;
  // A missed visit can still be entered later. An entry that waits on the device counts as made,
  // so it can't be made twice.
  const isAhead = mayGoOn && !waiting.hasCheckedIn && (status === 'PLANNED' || status === 'MISSED');
  // Wider than `isAhead`: a result can be given with or without an entry before it.
  const isOpen = mayGoOn && ['PLANNED', 'MISSED', 'CHECKED_IN'].includes(status);
  const close = () => setEnding(undefined);
  // The result on the device goes before the loaded one, which doesn't know of it yet.
  const result = waiting.result ?? { outcome, note: resultNote };
  return (
    <>
      <RecordCard
        title={`${position}. ${currentAccountName}`}
        name={currentAccountName}
        badge={<EnumBadge value={status} labels={FIELD_VISIT_STATUS_LABELS} tones={TONES} />}
        lines={[
          joinTexts(plannedTime, purpose, address, !isOwn && visit.assignedToName),
          [result.outcome && FIELD_VISIT_OUTCOME_LABELS[result.outcome], result.note]
            .filter(Boolean)
            .join(' — '),
          (waiting.hasCheckedIn || waiting.result) && 'Gönderilmeyi bekliyor',
        ]}
        actions={[
          isAhead && { label: 'Müşterideyim', busy: busy !== null, onPress: checkIn },
          isOpen && { label: 'Tamamla', onPress: () => setEnding('result') },
          isAhead && status === 'PLANNED' && { label: 'Gidilemedi', onPress: () => setEnding('missed') },
        ]}
      >
        {isAhead && Boolean(address || phone) && <OnTheWay address={address} phone={phone} />}
      </RecordCard>
      {ending === 'result' && <VisitResultSheet visit={visit} onClose={close} />}
      {ending === 'missed' && <MissedVisitSheet visit={visit} onClose={close} />}
    </>
  );
}

/** What one needs before the visit. */
function OnTheWay({ address, phone }: Pick<FieldVisit, 'address' | 'phone'>) {
  const spoken = useSpokenAction();
  return (
    <ButtonRow>
      {address && (
        <Button
          label="Yol tarifi"
          aria-label={spoken('Yol tarifi')}
          variant="secondary"
          onPress={() => openAddress(directionsUrl(address))}
        />
      )}
      {phone && (
        <Button label="Ara" aria-label={spoken('Ara')} variant="secondary" onPress={() => callPhone(phone)} />
      )}
    </ButtonRow>
  );
}
