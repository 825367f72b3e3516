/*
 * Records that somebody enters or leaves work, with a scanned code or with the position alone.
 * Both ways end in `punch`, which reads the position, sends the request and blocks the buttons
 * until a new `status` arrives from the parent. The scanner hands its text to `take`, which turns
 * it into a code first.
 */
import { useState } from 'react';
import { BarcodeScannerSheet } from '@/devices/barcode-scanner-sheet';
import { POSITION_REFUSED } from '@/devices/position';
import { readPositionWithin } from '@/devices/read-position-within';
import { timeClockCodeFromUrl } from '@/domain';
import { Button, showError, useAction } from '@/ui';
import { clockTime, PUNCH_LABELS } from './punch-texts';
import { type TimeClockStatus, timeClock } from './time-clock-api';

const WORDS = { IN: 'giriş', OUT: 'çıkış' };

/** How long a punch waits for the position: with a code it goes without one. */
const PATIENCE_MS = { QR: 10_000, GPS: 30_000 };

/** Enters or leaves work, by the code at the door or by the device's position. */
export function PunchButtons({ status }: { status: TimeClockStatus }) {
  const { nextType, locations, today } = status;
  const { busy, run } = useAction();
  const [isScanning, setScanning] = useState(false);
  // After a punch the buttons name the way that was just taken, until the status has been read again.
  const [shown, setShown] = useState(status);
  const [isOutdated, setOutdated] = useState(false);
  // Setting state while rendering makes React render again at once, before the children. The
  // comparison is by identity, and storing the new status ends the loop.
  if (shown !== status) {
    setShown(status);
    setOutdated(false);
  }
  const isWaiting = busy !== null || isOutdated;

  const punch = (method: 'QR' | 'GPS', code?: string) =>
    run(
      method,
      async () => {
        const reading = readPositionWithin(PATIENCE_MS[method]);
        // With a code, a failed reading counts as no position; without one, the failure goes on to
        // `run`.
        const position = await (method === 'QR' ? reading.catch(() => null) : reading);
        if (!position && method === 'GPS') return showError(POSITION_REFUSED);
        // Spreading a null position adds nothing. The last known punch goes along as identity,
        // undefined on a day without any.
        const answer = await timeClock.punch({ method, code, ...position }, today.at(-1));
        // Reached only after an answer, so a failed attempt leaves the buttons usable for another.
        setOutdated(true);
        return answer;
      },
      {
        success(answer) {
          const made = answer?.today.at(-1);
          return made && `${PUNCH_LABELS[made.type]} kaydedildi (${clockTime(made.at)}).`;
        },
        fallback: 'Kaydedilemedi.',
      },
    );
  const take = (text: string) => {
    setScanning(false);
    const code = timeClockCodeFromUrl(text);
    if (code) punch('QR', code);
  };
  return (
    <>
      <Button
        label={`QR okutarak ${WORDS[nextType]}`}
        size="large"
        loading={busy === 'QR'}
        disabled={isWaiting}
        onPress={() => setScanning(true)}
      />
      {locations.length > 0 && (
        <Button
          label={`Konumla ${WORDS[nextType]}`}
          variant="secondary"
          loading={busy === 'GPS'}
          disabled={isWaiting}
          onPress={() => punch('GPS')}
        />
      )}
      <BarcodeScannerSheet
        visible={isScanning}
        title="Mesai QR kodunu okut"
        onClose={() => setScanning(false)}
        onCode={take}
      />
    </>
  );
}
