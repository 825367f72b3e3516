/*
 * Checks which key the second of two presses carries, depending on how the first one ended and
 * whether the entry changed in between. The keys are read from the options that the mocked `send`
 * received.
 */
import { act, renderHook } from '@testing-library/react-native';
import { ApiRequestError, TransportError } from '@/data';
import { type Send, useSubmit } from './use-submit';

const answered = (status: number) => Promise.reject(new ApiRequestError('Olmadı.', status, 'ANY'));

// 408 and 422 are both 4xx, but `isRefusal` leaves 408 out: the record may exist after a time-out,
// so an equal entry must keep its key.
test.each([
  ['a lost connection', () => Promise.reject(new TransportError()), 'Ayşe', 'same'],
  ['a time-out', () => answered(408), 'Ayşe', 'same'],
  ['a failure of the service', () => answered(503), 'Ayşe', 'same'],
  ['a lost connection and a correction', () => Promise.reject(new TransportError()), 'Ayşe Kaya', 'new'],
  ['a refusal', () => answered(422), 'Ayşe', 'new'],
  ['a success', () => Promise.resolve({ id: '7' }), 'Ayşe', 'new'],
])('after %s the next press carries the %s… key', async (_, firstAnswer, secondName, expected) => {
  const send = jest.fn<Promise<unknown>, Parameters<Send<{ name: string }, unknown>>>();
  send.mockImplementationOnce(firstAnswer);
  const { result } = renderHook(() => useSubmit(send));
  await act(() => result.current.submit({ name: 'Ayşe' }));
  await act(() => result.current.submit({ name: secondName }));

  const [first, second] = send.mock.calls.map(([, { idempotencyKey }]) => idempotencyKey);
  expect(second === first ? 'same' : 'new').toBe(expected);
});
