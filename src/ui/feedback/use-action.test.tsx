/*
 * Exercises the hook that runs a control's action, from the press to the message it leaves.
 * Promises settled by hand hold an action or a read open, so that the state in between can be
 * checked. The message and the operation status are read from module state that the tests share,
 * while each rendered hook keeps its own list of running keys.
 */
import { act, renderHook } from '@testing-library/react-native';
import { ApiRequestError, invalidateQueries, useQuery } from '@/data';
import { getOperationStatus } from './operation-status';
import { getScreenMessage } from './screen-message';
import { useAction } from './use-action';

function deferred<T>() {
  // The promise calls its executor at once, so the real resolver has replaced this empty one
  // before the return.
  let resolve = (_: T) => {};
  const promise = new Promise<T>((settle) => (resolve = settle));
  return { promise, resolve };
}

test('a control is busy, and takes no second press, until its own action has ended', async () => {
  const { result } = renderHook(useAction);
  const [save, remove] = [deferred<string>(), deferred<string>()];
  const again = jest.fn();

  // The runs are not awaited, since they can't end before the promises below are settled. The
  // second "save" is refused within the same tick, without waiting for a render.
  await act(async () => {
    result.current.run('save', () => save.promise, { pending: 'Kaydediliyor' });
    result.current.run('delete', () => remove.promise, { pending: 'Siliniyor' });
    result.current.run('save', again);
  });
  expect(result.current.busy).toBe('delete');
  expect(again).not.toHaveBeenCalled();

  await act(async () => remove.resolve('deleted'));
  expect(result.current.busy).toBe('save');
  // The banner stays on for the save, yet keeps the label of the operation that began last.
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
  expect(getScreenMessage()).toMatchObject({ tone: 'error', text: 'Bu kod kullanılıyor.' });
  // An error that is no answer of the service shows the fallback, not its own technical text.
  await fail(new TypeError('x is undefined'));
  expect(getScreenMessage()?.text).toBe('Kaydedilemedi.');

  expect(await act(() => run('save', async () => 7, { success: 'Kaydedildi.' }))).toBe(7);
  expect(getScreenMessage()).toMatchObject({ tone: 'success', text: 'Kaydedildi.' });
  expect(result.current.busy).toBeNull();
});

test('what was done is never told as failed, whatever its text makes of the answer', async () => {
  const { result } = renderHook(useAction);
  const success = (rows: string[]) => `${rows.map(String).length} kayıt`;
  // Has no `map`, so the success text throws; the run still returns the answer and falls back to a
  // general text.
  const answer = {} as string[];
  expect(await act(() => result.current.run('save', async () => answer, { success }))).toBe(answer);
  expect(getScreenMessage()).toMatchObject({ tone: 'success', text: 'İşlem yapıldı.' });
});

test('an action ends once the screen in front shows what it has changed', async () => {
  let stage = 'Teklif';
  const answers: (() => void)[] = [];
  const read = {
    key: 'crm:deal',
    fetch: () =>
      new Promise((resolve) => {
        // Taken when the read starts: the first answer gives "Teklif" even if the stage changes
        // before it arrives.
        const now = stage;
        answers.push(() => resolve(now));
      }),
  };
  const answer = () => act(async () => answers.shift()?.());
  const { result } = renderHook(() => ({ deal: useQuery(read), ...useAction() }));
  await answer();
  await act(async () => {
    result.current.run('move', async () => {
      stage = 'Kazanıldı';
      invalidateQueries('crm:');
    });
  });
  // The action itself is over, but its key stays busy until the read it invalidated has been
  // answered.
  expect(result.current).toMatchObject({ busy: 'move', deal: { data: 'Teklif' } });
  await answer();
  expect(result.current).toMatchObject({ busy: null, deal: { data: 'Kazanıldı' } });
});
