import { renderHook, waitFor } from '@testing-library/react-native';
import { apiClient } from '../http/api-client';
import { type CardOptionKind, useCardOptions } from './card-options';

test('offers what is in use or chosen already, and a list that fails leaves the others', async () => {
  const user = { id: 'u1', firstName: '', lastName: '', email: 'ada@ornek.test', status: 'ACTIVE' };
  const get = jest.spyOn(apiClient, 'get').mockImplementation(async (path) => {
    if (path !== 'users') throw new Error('down');
    return [user, { ...user, id: 'u2', status: 'PASSIVE' }];
  });

  const { result, rerender } = renderHook((kinds: CardOptionKind[]) => useCardOptions(kinds), {
    initialProps: ['users'],
  });
  expect(result.current.users).toBeUndefined();
  await waitFor(() => expect(result.current.users).toEqual([{ value: 'u1', label: 'ada@ornek.test' }]));

  rerender(['employees', 'users']);
  await waitFor(() => expect(get).toHaveBeenCalledTimes(2));
  expect(result.current).toMatchObject({ users: [{ value: 'u1' }], employees: undefined });

  const { result: ofVan } = renderHook(() => useCardOptions(['users'], { assignedUserId: 'u2' }));
  expect(ofVan.current.users).toHaveLength(2);
});
