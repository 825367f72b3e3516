import { render, screen } from '@testing-library/react-native';
import { Text } from '@/design-system';
import { RequirePermission, useKeepContent } from './require-permission';

jest.mock('@/data', () => {
  const data = jest.requireActual<typeof import('@/data')>('@/data');
  const held = ['sales.manage', 'purchase.view'];
  const usePermissions = () => ({
    loading: false,
    can: (keys: string | string[]) => data.hasPermission(held, keys),
    canAny: (keys: string[]) => data.hasAnyPermission(held, keys),
  });
  return { ...data, usePermissions };
});

test.each([
  [{}, true],
  [{ permission: 'sales.manage', any: ['sales.view', 'purchase.view'] }, true],
  [{ permission: 'sales.manage', any: ['sales.view'] }, false],
  [{ permission: ['sales.manage', 'sales.view'] }, false],
  [{ any: [] }, false],
])('%j opens the screen: %s', (conditions, opens) => {
  render(
    <RequirePermission {...conditions}>
      <Text>Satışlar</Text>
    </RequirePermission>,
  );
  expect(screen.queryByText('Satışlar') !== null).toBe(opens);
  expect(screen.queryByTestId('permission-denied') !== null).toBe(!opens);
});

function Form({ holds }: { holds: boolean }) {
  useKeepContent(holds);
  return <Text>Satışlar</Text>;
}

test('a screen stays without the right to open it, as long as it holds something typed', () => {
  const show = (permission: string, holds: boolean) => (
    <RequirePermission permission={permission}>
      <Form holds={holds} />
    </RequirePermission>
  );
  render(show('sales.manage', true));
  screen.rerender(show('cash.view', true));
  screen.getByText('Satışlar');
  screen.rerender(show('cash.view', false));
  screen.getByTestId('permission-denied');
});
