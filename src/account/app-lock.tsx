import { useEffect, useEffectEvent, useState } from 'react';
import { useAuth } from '@/data';
import { AppState, Modal } from '@/design-system';
import { confirmHolder } from '@/devices/biometrics';
import { showInRecentApps } from '@/devices/recent-apps';
import { useSignOut } from '@/shell/use-sign-out';
import { Button, Notice } from '@/ui';
import { isBiometricLockOn } from './biometric-lock';
import { SignInFrame, TextLink } from './sign-in-frame';

/** How long the user may be in another app, to take a photo or to read a message, without being asked. */
const AWAY_MS = 60_000;

/**
 * Tells from now on whether the user has been away for long. The phone's clock can be set back, and the one that
 * can't be set stands still while the phone sleeps, so either may say so.
 */
function startAbsence(): () => boolean {
  const [time, ticks] = [Date.now(), performance.now()];
  return () => {
    const away = Date.now() - time;
    return away < 0 || away >= AWAY_MS || performance.now() - ticks >= AWAY_MS;
  };
}

/** Covers the signed-in screens until the phone has checked its holder, if the user has chosen so. */
export function AppLock() {
  const { status, isRestored } = useAuth();
  const [lock, setLock] = useState<'unread' | 'closed' | 'open'>('unread');
  const [lastStatus, setLastStatus] = useState(status);
  if (status !== lastStatus) {
    setLastStatus(status);
    // Who signs in proves enough with that.
    if (status === 'authenticated' && !isRestored) setLock('open');
  }

  useEffect(() => {
    isBiometricLockOn().then((on) => {
      setLock((now) => {
        if (now !== 'unread') return now;
        return on ? 'closed' : 'open';
      });
      showInRecentApps(!on).catch(() => {});
    });
    let hasBeenLong = () => false;
    const subscription = AppState.addEventListener('change', async (state) => {
      if (state === 'background') hasBeenLong = startAbsence();
      if (state !== 'active') return;
      const mustProve = hasBeenLong();
      hasBeenLong = () => false;
      if (mustProve && (await isBiometricLockOn())) setLock('closed');
    });
    return () => subscription.remove();
  }, []);

  return (
    <Modal visible={status === 'authenticated' && lock !== 'open'} animationType="none" statusBarTranslucent>
      {lock === 'closed' && <LockScreen onOpen={() => setLock('open')} />}
    </Modal>
  );
}

function LockScreen({ onOpen }: { onOpen: () => void }) {
  const signOut = useSignOut();
  const [refused, setRefused] = useState(false);

  const ask = async () => {
    setRefused(false);
    if (await confirmHolder('Kelvora kilidini açın', { orPasscode: true })) onOpen();
    else setRefused(true);
  };
  const askAtOnce = useEffectEvent(ask);
  useEffect(() => {
    askAtOnce();
  }, []);

  return (
    <SignInFrame title="Kelvora kilitli" subtitle="Devam etmek için kimliğinizi doğrulayın.">
      {refused && <Notice tone="error">Doğrulama tamamlanamadı.</Notice>}
      <Button label="Kilidi aç" onPress={ask} />
      <TextLink label="Çıkış yap" tone="quiet" onPress={signOut} />
    </SignInFrame>
  );
}
