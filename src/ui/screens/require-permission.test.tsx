/*
 * Checks which rights let `RequirePermission` draw its children, and that typed text outlasts the
 * loss of those rights. Both tests hand the rights down through `PermissionsContext`. The second
 * rerenders the same tree with fewer keys, so that the field keeps its state from step to step.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { PermissionsContext, rightsOf, usePermissions } from '@/data';
import { Text, TextInput } from '@/design-system';
import { RequirePermission, useKeepContent } from './require-permission';

const rights = (keys: string[]) => ({
  ...rightsOf(keys),
  loading: false,
  error: null,
  reload: async () => {},
});

// `permission` and `any` must both pass: holding `sales.manage` doesn't help where `any` asks for
// `sales.view`. An empty `any` refuses everyone, while a missing one asks for nothing.
test.each([
  [{}, true],
  [{ permission: 'sales.manage', any: ['sales.view', 'purchase.view'] }, true],
  [{ permission: 'sales.manage', any: ['sales.view'] }, false],
  [{ permission: ['sales.manage', 'sales.view'] }, false],
  [{ any: [] }, false],
])('%j opens the screen: %s', (conditions, opens) => {
  render(
    <PermissionsContext value={rights(['sales.manage', 'purchase.view'])}>
      <RequirePermission {...conditions}>
        <Text>Satışlar</Text>
      </RequirePermission>
    </PermissionsContext>,
  );
  expect(screen.queryByText('Satışlar') !== null).toBe(opens);
  expect(screen.queryByTestId('permission-denied') !== null).toBe(!opens);
});

function Note() {
  const [text, setText] = useState('');
  useKeepContent(text !== '');
  return <TextInput aria-label="Not" value={text} onChangeText={setText} />;
}

const Sales = () => usePermissions().can('sales.manage') && <Note />;

test('what was typed stays on its screen without the rights to either, until it is gone', () => {
  const show = (...keys: string[]) => (
    <PermissionsContext value={rights(keys)}>
      <RequirePermission permission="sales.view">
        <Sales />
      </RequirePermission>
    </PermissionsContext>
  );
  render(show('sales.view', 'sales.manage'));
  const note = () => screen.getByLabelText('Not');
  fireEvent.changeText(note(), 'Kapıda');
  // First the right that `Sales` asks for goes, then the screen's own: the note has to outlive
  // both checks.
  screen.rerender(show('sales.view'));
  screen.rerender(show());
  expect(note().props.value).toBe('Kapıda');
  fireEvent.changeText(note(), '');
  // `getByTestId` throws if the refusal isn't drawn, so this line is the assertion.
  screen.getByTestId('permission-denied');
});
