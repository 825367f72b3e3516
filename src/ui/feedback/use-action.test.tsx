import { act, renderHook } from '@testing-library/react-native';
import { ApiRequestError, TransportError } from '@/data';
import { getOperationStatus } from './operation-status';
import { type Send, useAction, useSubmit } from './use-action';

function deferred<T>() {
  let resolve = (_: T) => {};
  const promise = new Promise<T>((settle) => (resolve = settle));
  return { promise, resolve };
}

test('a control is busy, and takes no second press, until its own action has ended', async () => {
  const { result } = renderHook(useAction);
  const [save, remove] = [deferred<string>(), deferred<string>()];
  const again = jest.fn();

  await act(async () => {
    result.current.run('save', () => save.promise, { pending: 'Kaydediliyor' });
    result.current.run('delete', () => remove.promise, { pending: 'Siliniyor' });
    result.current.run('save', again);
  });
  expect(result.current.busy).toBe('delete');
  expect(again).not.toHaveBeenCalled();

  await act(async () => remove.resolve('deleted'));
  expect(result.current.busy).toBe('save');
  expect(getOperationStatus()).toEqual({ active: true, label: 'Siliniyor' });

  await act(async () => save.resolve('saved'));
  expect(result.current.busy).toBeNull();
  expect(getOperationStatus().active).toBe(false);
});

test('the outcome of the last action shows, and a failure gives no result', async () => {
  const { result } = renderHook(useAction);
  const { run } = result.current;
  const fail = (error: Error) =>
    act(() => run('save', () => Promise.reject(error), { fallback: 'Kaydedilemedi.' }));

  expect(await fail(new ApiRequestError('Bu kod kullanılıyor.', 409, 'ALREADY_EXISTS'))).toBeUndefined();
  expect(result.current.error).toBe('Bu kod kullanılıyor.');
  await fail(new TypeError('x is undefined'));
  expect(result.current.error).toBe('Kaydedilemedi.');

  expect(await act(() => run('save', async () => 7, { success: 'Kaydedildi.' }))).toBe(7);
  expect(result.current).toMatchObject({ error: null, message: 'Kaydedildi.', busy: null });
});

const answered = (status: number) => Promise.reject(new ApiRequestError('Olmadı.', status, 'ANY'));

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
