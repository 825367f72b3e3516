import { renderHook, waitFor } from '@testing-library/react-native';
import { type CardOptionKind, useCardOptions } from './card-options';
import { cards } from './cards';

test('offers what is in use, and a list that fails leaves the others', async () => {
  const user = { id: 'u1', firstName: '', lastName: '', email: 'ada@ornek.test', status: 'ACTIVE' };
  const users = jest
    .spyOn(cards.options, 'users')
    .mockResolvedValue([user, { ...user, id: 'u2', status: 'PASSIVE' }]);
  jest.spyOn(cards.options, 'employees').mockRejectedValue(new Error('down'));

  const { result, rerender } = renderHook((kinds: CardOptionKind[]) => useCardOptions(kinds), {
    initialProps: ['users'],
  });
  expect(result.current).toMatchObject({ users: [], loaded: false });
  await waitFor(() => expect(result.current.loaded).toBe(true));
  expect(result.current.users).toEqual([{ value: 'u1', label: 'ada@ornek.test' }]);

  rerender(['users']);
  expect(users).toHaveBeenCalledTimes(1);

  rerender(['employees', 'users']);
  expect(result.current.loaded).toBe(false);
  await waitFor(() => expect(users).toHaveBeenCalledTimes(2));
  expect(result.current).toMatchObject({ users: [{ value: 'u1' }], employees: [], loaded: false });
});
