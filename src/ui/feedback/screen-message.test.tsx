/*
 * Drives a three-screen stack to check how long a success message lives. Saving tells the message
 * and then pushes the next screen, which takes it over because nothing has been pressed since.
 * Leaving that screen, forward or back, must drop it.
 */
import { act } from '@testing-library/react-native';
import { Stack, useRouter } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { DeviceEventEmitter } from 'react-native';
import { Button, Text } from '@/design-system';
import { Screen } from '../screens/screen';
import { press } from '../testing';
import { showSuccess } from './screen-message';

function Draft() {
  const router = useRouter();
  const save = async () => {
    await Promise.resolve();
    showSuccess('Taslak kaydedildi · ₺209,00');
    // Told before the push, so the message is still fresh when the next screen comes to the front.
    router.push('/finance/trade');
  };
  return (
    <Screen>
      <Text>Taslak</Text>
      <Button label="Kaydet" onPress={save} />
    </Screen>
  );
}

function Invoice() {
  const router = useRouter();
  return (
    <Screen>
      <Button label="Sonraki taslak" onPress={() => router.push('/tasks')} />
    </Screen>
  );
}

const Tasks = () => (
  <Screen>
    <Text>Görevler</Text>
  </Screen>
);

// Going back ends on the screen that told the message, so the back press must count as a press
// too.
test.each([
  ['opens next', () => press('Sonraki taslak'), 'Görevler'],
  ['goes back to', async () => act(() => DeviceEventEmitter.emit('hardwareBackPress')), 'Taslak'],
])('a success is told where the action leads, and not on what the user %s', async (_, leave, next) => {
  renderRouter(
    { _layout: () => <Stack />, index: Draft, 'finance/trade': Invoice, tasks: Tasks },
    { initialUrl: '/' },
  );
  await press('Kaydet');
  await screen.findByText(/Taslak kaydedildi/);
  await leave();
  screen.getByText(next);
  expect(screen.queryByText(/Taslak kaydedildi/)).toBeNull();
});
