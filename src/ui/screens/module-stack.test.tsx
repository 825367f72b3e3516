import { Stack } from 'expo-router';
import { act, fireEvent, renderRouter, screen } from 'expo-router/testing-library';
import { useState } from 'react';
import { PermissionsContext, rightsOf } from '@/data';
import { TextInput } from '@/design-system';
import { createEmitter } from '@/lib';
import { ModuleStack } from './module-stack';

/**
 * The mock prefix matters: Jest hoists the factory below above the imports and rejects outside
 * variables named otherwise.
 */
let mockCompanyId = 'a';
const mockSwitched = createEmitter();
jest.mock('@/data', () => {
  const { useSyncExternalStore } = jest.requireActual('react');
  const useTenant = () => ({
    selection: { companyId: useSyncExternalStore(mockSwitched.subscribe, () => mockCompanyId) },
  });
  return { ...jest.requireActual('@/data'), useTenant };
});

function Search() {
  const [text, setText] = useState('');
  return <TextInput aria-label="Ara" value={text} onChangeText={setText} />;
}

test('nothing that a screen holds outlives a change of company', () => {
  const area = {
    'area/_layout': () => <ModuleStack screens={{ index: { title: 'Cari Hesaplar' } }} />,
    'area/index': Search,
  };
  const rights = { ...rightsOf([]), loading: false, error: null, reload: async () => {} };
  const root = () => (
    <PermissionsContext value={rights}>
      <Stack />
    </PermissionsContext>
  );
  renderRouter({ _layout: root, ...area }, { initialUrl: '/area' });
  fireEvent.changeText(screen.getByLabelText('Ara'), 'Kaya');
  // The id must change before the emit, because React compares snapshots when notified and would
  // see 'a' again. The switch to 'b' raises the stack's key from 0 to 1, which mounts an empty
  // field.
  act(() => {
    mockCompanyId = 'b';
    mockSwitched.emit();
  });
  expect(screen.getByLabelText('Ara').props.value).toBe('');
});
