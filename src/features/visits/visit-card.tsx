import { useState } from 'react';
import { callPhone, openAddress } from '@/business/contact';
import { useAuth } from '@/data';
import { POSITION_REFUSED, readPosition } from '@/devices/position';
import { FIELD_VISIT_OUTCOME_LABELS, FIELD_VISIT_STATUS_LABELS } from '@/domain';
import { EnumBadge, joinTexts, RecordCard, showError, useAction } from '@/ui';
import { VisitResultSheet } from './visit-result-sheet';
import { type FieldVisit, useWaitingSteps, visits, waitingSteps } from './visits-api';

const TONES = { CHECKED_IN: 'info', COMPLETED: 'success', MISSED: 'error' } as const;

const directionsUrl = (address: string) =>
  `https://www.google.com/maps/dir/?api=1&destination=${encodeURIComponent(address)}`;

type VisitCardProps = { visit: FieldVisit; position: number };

/** A stop of the route. Whoever it is planned for goes on from here. */
export function VisitCard({ visit, position }: VisitCardProps) {
  const { status, currentAccountName, plannedTime, purpose, address, phone, outcome, resultNote } = visit;
  const isOwn = useAuth().user?.id === visit.assignedTo;
  const waiting = useWaitingSteps(visit);
  const { busy, run } = useAction();
  const [isEnding, setEnding] = useState(false);

  const checkIn = () =>
    run('check-in', async () => {
      const occurredAt = new Date().toISOString();
      const place = await readPosition();
      if (!place) return showError(POSITION_REFUSED);
      // Finding the place takes a while indoors. After its result, the service would refuse the entry.
      if (!waitingSteps(visit).result) await visits.checkIn(visit, { ...place, occurredAt });
    });

  const mayGoOn = isOwn && !waiting.result;
  const isAhead = mayGoOn && !waiting.hasCheckedIn && (status === 'PLANNED' || status === 'MISSED');
  const isOpen = mayGoOn && ['PLANNED', 'MISSED', 'CHECKED_IN'].includes(status);
  const result = waiting.result ?? { outcome, note: resultNote };
  return (
    <>
      <RecordCard
        title={`${position}. ${currentAccountName}`}
        name={currentAccountName}
        badge={<EnumBadge value={status} labels={FIELD_VISIT_STATUS_LABELS} tones={TONES} />}
        lines={[
          joinTexts(plannedTime, purpose, address, !isOwn && visit.assignedToName),
          result.outcome &&
            [FIELD_VISIT_OUTCOME_LABELS[result.outcome], result.note].filter(Boolean).join(' — '),
          (waiting.hasCheckedIn || waiting.result) && 'Gönderilmeyi bekliyor',
        ]}
        actions={[
          isAhead && { label: 'Müşterideyim', busy: busy !== null, onPress: checkIn },
          isAhead &&
            Boolean(address) && {
              label: 'Yol tarifi',
              onPress: () => void openAddress(directionsUrl(address ?? '')),
            },
          isAhead && Boolean(phone) && { label: 'Ara', onPress: () => void callPhone(phone ?? '') },
          isOpen && { label: 'Tamamla', onPress: () => setEnding(true) },
        ]}
      />
      {isEnding && <VisitResultSheet visit={visit} onClose={() => setEnding(false)} />}
    </>
  );
}
