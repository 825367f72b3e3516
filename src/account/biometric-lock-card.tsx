/*
 * Shows the switch for the biometric lock and stores what the user picks. The state is read once,
 * after the phone has reported biometrics; until then, and on phones without them, the card stays
 * away.
 */
import { useEffect, useState } from 'react';
import { confirmHolder, hasBiometrics } from '@/devices/biometrics';
import { Panel, showAlert, Toggle } from '@/ui';
import { isBiometricLockOn, setBiometricLock } from './biometric-lock';

/** Switches the lock of `AppLock`, on phones that know their holder. */
export function BiometricLockCard() {
  const [on, setOn] = useState<boolean>();

  useEffect(() => {
    hasBiometrics().then(async (available) => {
      if (available) setOn(await isBiometricLockOn());
    });
  }, []);

  const change = async (next: boolean) => {
    // A failed check returns before anything is stored, so the switch stays off.
    if (next && !(await confirmHolder('Biyometrik kilidi etkinleştir'))) {
      showAlert('Doğrulanamadı', 'Biyometrik doğrulama tamamlanamadı.');
      return;
    }
    // `on` follows the stored choice, not the press: a rejection leaves the switch as it was.
    await setBiometricLock(next).then(
      () => setOn(next),
      () => showAlert('Kaydedilemedi', 'Seçiminiz bu cihazda saklanamadı.'),
    );
  };

  if (on === undefined) return null;
  return (
    <Panel>
      <Toggle
        label="Biyometrik Kilit"
        hint="Uygulamayı açarken Face ID / parmak izi ile ek doğrulama iste."
        value={on}
        onChange={change}
      />
    </Panel>
  );
}
