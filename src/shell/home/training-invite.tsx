/*
 * Offers the training in a panel that can lead there, step aside for now or be dismissed for good.
 * The stored preferences decide whether it appears, and dismissing writes to them.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { useUserPreferences } from '@/data';
import { Button, useAccent, View } from '@/design-system';
import { kitStyles, Muted, useAction } from '@/ui';
import { TitledPanel } from './titled-panel';

/** Invites a user who has finished no chapter yet into the training. */
export function TrainingInvite() {
  const router = useRouter();
  const { preferences, loaded, update } = useUserPreferences();
  const { fill } = useAccent();
  const { busy, run } = useAction();
  // Lives only as long as this component is mounted, whereas a dismissal is kept in the
  // preferences.
  const [later, setLater] = useState(false);
  const { trainingPrompt, trainingCompleted = [] } = preferences;
  // Waiting for the load keeps the invite from flashing up for someone who has dismissed it. A
  // missing list of completed chapters counts as empty.
  if (!loaded || later || trainingPrompt === 'dismissed' || trainingCompleted.length > 0) return null;

  return (
    <TitledPanel title="🎓 Eğitim modu hazır" style={{ borderColor: fill, borderWidth: 1 }}>
      <Muted>Cariden faturaya, stoktan raporlara kadar sistemi adım adım öğrenin.</Muted>
      <Button label="Eğitime başla" onPress={() => router.push('/training')} />
      <View style={kitStyles.wrapRow}>
        <Button label="Daha sonra" variant="secondary" onPress={() => setLater(true)} />
        <Button
          label="Bir daha gösterme"
          variant="secondary"
          loading={busy !== null}
          onPress={() => run('dismiss', () => update({ trainingPrompt: 'dismissed' }))}
        />
      </View>
    </TitledPanel>
  );
}
