/*
 * Runs the hook against a mocked client in which users load, employees are refused with a 403 and
 * other paths fail, to tell an empty list from an absent one.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import { apiClient } from '../http/api-client';
import { ApiRequestError } from '../http/errors';
import { type CardOptionKind, useCardOptions } from './card-options';

test('offers what is in use or chosen already; a list that fails leaves the others, and a refused one is empty', async () => {
  // Without a first or last name, the label falls back to the email.
  const user = { id: 'u1', firstName: '', lastName: '', email: 'ada@ornek.test', status: 'ACTIVE' };
  const get = jest.spyOn(apiClient, 'get').mockImplementation(async (path) => {
    if (path === 'personnel/employees') throw new ApiRequestError('Yetkiniz yok.', 403, 'FORBIDDEN');
    if (path !== 'users') throw new Error('down');
    return [user, { ...user, id: 'u2', status: 'PASSIVE' }];
  });

  const { result, rerender } = renderHook((kinds: CardOptionKind[]) => useCardOptions(kinds), {
    initialProps: ['users'],
  });
  expect(result.current.users).toBeUndefined();
  await waitFor(() => expect(result.current.users).toEqual([{ value: 'u1', label: 'ada@ornek.test' }]));

  rerender(['branches', 'employees', 'users']);
  await waitFor(() => expect(result.current.employees).toEqual([]));
  // One call each for users, employees and branches: the rerender doesn't read the users again.
  expect(get).toHaveBeenCalledTimes(3);
  expect(result.current).toMatchObject({ users: [{ value: 'u1' }], branches: undefined });

  // The stored record names the passive u2, so it is offered beside the active u1.
  const { result: ofVan } = renderHook(() => useCardOptions(['users'], { assignedUserId: 'u2' }));
  expect(ofVan.current.users).toHaveLength(2);
});
