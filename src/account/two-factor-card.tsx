/*
 * Runs two-factor sign-in from one card: the header shows the current status, and below it stands
 * one step at a time. From idle the user goes to setup, renewal or switching off; setup and
 * renewal hand their new codes to the codes step, and each path ends in idle again. The step
 * carries the data it needs, so the setup details and the codes are dropped from the card's state
 * as soon as it moves on.
 */
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import { useState } from 'react';
import { useQuery } from '@/data';
import { StyleSheet, Text, View } from '@/design-system';
import { Badge, Button, IconTile, kitStyles, Muted, Notice, Panel, QueryView, s, useLocalAction } from '@/ui';
import { ownAccountApi, type TwoFactorSetup, type TwoFactorStatus } from './own-account-api';
import { RecoveryCodes } from './recovery-codes';
import { DisableTwoFactor, EnableTwoFactor, RenewRecoveryCodes } from './two-factor-forms';

/** What the card is about to do, or has to show. */
type Step =
  | { name: 'idle' | 'renew' | 'disable' }
  | { name: 'setup'; setup: TwoFactorSetup }
  | { name: 'codes'; codes: readonly string[] };

/** Shows whether sign-in asks for a second factor, and switches it on and off. */
export function TwoFactorCard() {
  // Whether the second factor is on comes from this query alone. The step says what the card is
  // doing, never what the status is, so the two mustn't be derived from each other.
  const status = useQuery(ownAccountApi.twoFactorStatus());
  const start = useLocalAction();
  const [step, setStep] = useState<Step>({ name: 'idle' });
  const toIdle = () => setStep({ name: 'idle' });
  // Shared by setup and renewal, since both end with codes that have to be shown before the card
  // returns to idle.
  const toCodes = (codes: readonly string[]) => setStep({ name: 'codes', codes });

  // Asks the service for a setup first and changes the step once there is one. When the call
  // fails, run yields nothing: the card stays idle, shows start.error under the button, and the
  // user can press again.
  const startSetup = async () => {
    const setup = await start.run('setup', ownAccountApi.startTwoFactorSetup, {
      fallback: 'İşlem tamamlanamadı.',
    });
    if (setup) setStep({ name: 'setup', setup });
  };

  // The header is outside the steps and stays visible throughout. The status query's own loading
  // and failure views appear in idle alone, so a refetch can't push away a form or codes that are
  // on the screen.
  return (
    <Panel testID="two-factor-card">
      <Header status={status.data} />
      {step.name === 'setup' && <EnableTwoFactor setup={step.setup} onCodes={toCodes} onCancel={toIdle} />}
      {step.name === 'codes' && <RecoveryCodes codes={step.codes} onDone={toIdle} />}
      {step.name === 'renew' && <RenewRecoveryCodes onCodes={toCodes} onCancel={toIdle} />}
      {step.name === 'disable' && <DisableTwoFactor onDone={toIdle} />}
      {step.name === 'idle' && (
        <>
          <QueryView query={status}>
            {({ enabled }) =>
              enabled ? (
                <>
                  <Button
                    label="Kurtarma kodlarını yenile"
                    variant="secondary"
                    onPress={() => setStep({ name: 'renew' })}
                  />
                  <Button label="Kapat" variant="quietDanger" onPress={() => setStep({ name: 'disable' })} />
                </>
              ) : (
                <Button label="Kur" loading={start.busy !== null} onPress={startSetup} />
              )
            }
          </QueryView>
          {start.error && <Notice tone="error">{start.error}</Notice>}
        </>
      )}
    </Panel>
  );
}

function Header({ status }: { status: TwoFactorStatus | undefined }) {
  // An unknown status counts as off for the icon and the text, but the badge waits for the answer,
  // so "Kapalı" isn't claimed while it is still loading. Once on, a status with 7 codes left ends
  // the text with "7.".
  const enabled = status?.enabled ?? false;
  return (
    <View style={styles.header}>
      <IconTile icon={ShieldCheck} tone={enabled ? 'green' : 'red'} />
      <View style={[kitStyles.flex, styles.texts]}>
        <View style={kitStyles.row}>
          <Text role="heading" style={[kitStyles.strong, kitStyles.flex]}>
            İki adımlı giriş
          </Text>
          {status && <Badge label={enabled ? 'Açık' : 'Kapalı'} tone={enabled ? 'success' : 'neutral'} />}
        </View>
        <Muted>
          {enabled
            ? `Girişte şifreye ek olarak doğrulayıcı kod da istenir. Kalan kurtarma kodu: ${status?.recoveryCodesRemaining ?? 0}.`
            : 'Şifreniz ele geçse bile hesabınız korunur. Google/Microsoft Authenticator veya 1Password yeterlidir.'}
        </Muted>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', gap: s.md, marginBottom: s.xs },
  texts: { gap: s.xs },
});
