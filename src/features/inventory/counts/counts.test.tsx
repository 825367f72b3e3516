import { act, screen, waitFor, within } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { clearQueryCache, inventory } from '@/data';
import { setConnected, startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';

async function openCount(warehouse = 'Selçuklu') {
  const signedIn = await startSignedIn();
  const warehouses = await inventory.warehouses.list().fetch();
  const { id: warehouseId = '' } = warehouses.find(({ name }) => name.includes(warehouse)) ?? {};
  const count = await inventory.counts.create({ warehouseId });
  renderRouter('./src/app', { initialUrl: `/inventory/counts/${count.id}` });
  await screen.findByText(count.countNumber);
  return { ...signedIn, count, warehouseId };
}

test('x', async () => {
  await openCount();
  screen.debug();
});
