/*
 * Mounts a small form on a page of nested stacks and checks which ways of leaving it are held up
 * by a question and which go straight on. The mocked `Alert.alert` shows nothing, so a test reads
 * a question from its recorded calls and answers by calling a button's `onPress`. `create` plays
 * the save, and each test decides when its promise settles and with what. The path of the router
 * then tells whether the user stayed, left or reached the saved record.
 */
import { router, Stack } from 'expo-router';
import { act, fireEvent, renderRouter, screen, testRouter } from 'expo-router/testing-library';
import { useState } from 'react';
import { Alert, DeviceEventEmitter, Text, TextInput } from 'react-native';
import { Button } from '@/design-system';
import { useSaveAndLeave } from './unsaved-changes';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use an outer variable only if the
 * name starts with `mock`. The value is read at each render, so a test sets it before it opens the
 * form.
 */
let mockStatus = 'authenticated';
jest.mock('@/data', () => ({ ...jest.requireActual('@/data'), useAuth: () => ({ status: mockStatus }) }));

const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
const create = jest.fn<Promise<{ id: string } | undefined>, []>();

function Form() {
  const [name, setName] = useState('');
  const saveAndLeave = useSaveAndLeave({ dirty: name !== '' });
  return (
    <>
      <TextInput aria-label="Ad" value={name} onChangeText={setName} />
      <Button label="Kaydet" onPress={() => saveAndLeave(create, ({ id }) => `./${id}`)} />
    </>
  );
}

const page = () => <Text>page</Text>;

/** Opens the form, types into it, and gives what tells where the user is. */
function openForm(typed: string) {
  // The area has a stack of its own inside the root stack, so replacing it with `/login` takes the
  // form away together with the stack around it.
  const area = { 'area/_layout': () => <Stack />, 'area/index': page, 'area/[id]': page, 'area/new': Form };
  const { getPathname } = renderRouter(
    { _layout: () => <Stack />, index: page, login: page, ...area },
    { initialUrl: '/' },
  );
  // Both pushes matter: they leave `/` and `/area` beneath the form, where the tests expect to
  // land.
  testRouter.push('/area');
  testRouter.push('/area/new');
  fireEvent.changeText(screen.getByLabelText('Ad'), typed);
  return getPathname;
}

const save = () =>
  act(async () => {
    fireEvent.press(screen.getByRole('button', { name: 'Kaydet' }));
  });

beforeEach(() => {
  mockStatus = 'authenticated';
  jest.clearAllMocks();
});

test.each([
  ['going back', () => router.back(), '/area'],
  ['the back button of the device', () => DeviceEventEmitter.emit('hardwareBackPress'), '/area'],
  ['a replacement of its whole area', () => router.replace('/login'), '/login'],
  ['a return to the start', () => router.dismissTo('/'), '/'],
])('%s waits until the user gives up the changes, and then goes on', (_, go, destination) => {
  const pathname = openForm('Ayşe');
  act(() => void go());
  expect(pathname()).toBe('/area/new');

  const [title, , buttons = []] = alert.mock.calls[0] ?? [];
  expect(title).toBe('Kaydedilmemiş değişiklikler');
  act(() => buttons.find(({ text }) => text === 'Çık')?.onPress?.());
  expect(pathname()).toBe(destination);
  // One question in all: the action sent again after "Çık" must pass the guard without asking
  // anew.
  expect(alert).toHaveBeenCalledTimes(1);
});

test.each([
  ['an untouched form', '', 'authenticated'],
  ['a session that has ended', 'Ayşe', 'unauthenticated'],
])('%s stops nobody', (_, typed, status) => {
  mockStatus = status;
  const pathname = openForm(typed);
  act(() => router.replace('/login'));
  expect(pathname()).toBe('/login');
  expect(alert).not.toHaveBeenCalled();
});

test('a saved form gives way to the record, a refused one stays', async () => {
  const pathname = openForm('Ayşe');
  create.mockResolvedValueOnce(undefined);
  await save();
  expect(pathname()).toBe('/area/new');

  create.mockResolvedValueOnce({ id: '7' });
  await save();
  expect(pathname()).toBe('/area/7');
  act(() => router.back());
  expect(pathname()).toBe('/area');
  expect(alert).not.toHaveBeenCalled();
});

test('whoever goes back during a save is asked once it has failed or hangs, or at once if they insist', async () => {
  jest.useFakeTimers();
  const pathname = openForm('Ayşe');
  const goBack = () => act(() => router.back());
  const titles = () => alert.mock.calls.map(([title]) => title);
  const savePending = async () => {
    let answer = (_?: { id: string }) => {};
    create.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
    await save();
    return (saved?: { id: string }) => act(async () => answer(saved));
  };
  // Going back during the save only waits. The refusal ends the wait, and as the typed name is
  // still unsaved, the question is the one about lost changes.
  const refuse = await savePending();
  goBack();
  expect(titles()).toEqual([]);
  await refuse();
  expect(titles()).toEqual(['Kaydedilmemiş değişiklikler']);

  const refuseLate = await savePending();
  goBack();
  act(() => jest.advanceTimersByTime(2000));
  expect(titles().at(-1)).toBe('İşlem yapılmış olabilir');
  await refuseLate();
  // Android's dialog is still there.
  const pressLeave = () => act(() => alert.mock.lastCall?.[2]?.at(-1)?.onPress?.());
  pressLeave();
  expect(pathname()).toBe('/area/new');

  alert.mockClear();
  const accept = await savePending();
  // The first press waits for the save, the second finds it waiting and asks at once, without the
  // 2000 ms.
  goBack();
  goBack();
  expect(titles()).toEqual(['İşlem yapılmış olabilir']);
  await accept({ id: '7' });
  expect(pathname()).toBe('/area/7');
  // The record's page is already open, so the late answer to the old question must not move the
  // user again.
  pressLeave();
  expect(pathname()).toBe('/area/7');
  jest.useRealTimers();
});

test('a save that ends behind another screen closes the form when the user comes back', async () => {
  const pathname = openForm('Ayşe');
  let answer = (_: { id: string }) => {};
  create.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await save();
  // The form stays mounted beneath the sign-in page, where its save ends. It may only lead on to
  // `/area/7` once it has the focus again, or it would pull the user off the other screen.
  act(() => router.push('/login'));
  await act(async () => answer({ id: '7' }));
  expect(pathname()).toBe('/login');
  act(() => router.back());
  expect(pathname()).toBe('/area/7');
});
