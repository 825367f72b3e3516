/*
 * Drives the scanner's field as a device would, by changing its text, submitting it or taking its
 * focus away. What the component hands on is gathered in two lists, one for raw input and one for
 * cleaned codes. Time is faked, so a pause lasts exactly as long as a test says.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { CAMERA_DEVICE, type ScannerDevice } from '@/domain';
import { HardwareScanInput } from './hardware-scan-input';

beforeEach(() => {
  jest.useFakeTimers();
});
afterEach(() => {
  jest.useRealTimers();
});

const scanner: ScannerDevice = { ...CAMERA_DEVICE, id: 'a', name: 'Depo', inputMode: 'hardware' };
const field = () => screen.getByLabelText('Barkod okuma alanı');
const type = (text: string) => fireEvent.changeText(field(), text);
const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));

/**
 * The lists fill up as the callbacks run, and disabling renders the same profile again, so the
 * field keeps its state.
 */
function show(profile: Partial<ScannerDevice> = {}) {
  const scans: string[] = [];
  const raws: string[] = [];
  const input = (disabled = false) => (
    <HardwareScanInput
      device={{ ...scanner, ...profile }}
      disabled={disabled}
      onRaw={(raw) => raws.push(raw)}
      onScan={(code) => scans.push(code)}
    />
  );
  render(input());
  return { scans, raws, disable: (disabled: boolean) => screen.rerender(input(disabled)) };
}

// The submit right after the line break adds no empty scan. "86" is reported raw but yields no
// code.
test('an end key ends a scan, and two of them end one', () => {
  const { scans, raws } = show({ prefix: ']C1' });
  type(']C1869001\n');
  fireEvent(field(), 'submitEditing');
  type('86');
  fireEvent(field(), 'submitEditing');
  expect(raws).toEqual([']C1869001\n', '86']);
  expect(scans).toEqual(['869001']);
  expect(field()).toHaveProp('value', '');
});

// Both the dotless "ı" and the dotted "İ" must end as a plain "I". The set compares the codes, not
// how many scans came.
test('a Turkish keyboard and capitals leave a code as it is printed', () => {
  const { scans } = show({ uppercase: true });
  type('kb-cevız\n');
  type('KB-CEVİZ\n');
  type('kb-ceviz\n');
  expect(new Set(scans)).toEqual(new Set(['KB-CEVIZ']));
});

test.each<Partial<ScannerDevice>>([{ terminator: 'tab' }, { terminator: 'enter', hideKeyboard: true }])(
  'a tab that moves the focus ends the scan too: %j',
  (profile) => {
    const { scans } = show(profile);
    for (const code of ['869001', '869002']) {
      type(code);
      fireEvent(field(), 'blur');
    }
    expect(scans).toEqual(['869001', '869002']);
  },
);

// New text starts the pause afresh: 100 ms pass after "869", yet "869001" still needs its full
// 120. Once the keyboard is switched on, even 5000 ms end nothing and only submitting does.
test('without an end key a pause ends the scan, unless somebody types by hand', () => {
  const { scans } = show({ terminator: 'none', idleMs: 120, hideKeyboard: true });
  type('869');
  pass(100);
  type('869001');
  pass(119);
  expect(scans).toEqual([]);
  pass(1);
  expect(scans).toEqual(['869001']);

  fireEvent.press(screen.getByText('Klavyeyle yaz'));
  type('869002');
  pass(5000);
  expect(scans).toHaveLength(1);
  fireEvent(field(), 'submitEditing');
  expect(scans).toEqual(['869001', '869002']);
});

test('a code that was cut off when the field was disabled does not join the next', () => {
  const { scans, disable } = show();
  type('8690');
  disable(true);
  disable(false);
  expect(field()).toHaveProp('value', '');
  type('869002\n');
  expect(scans).toEqual(['869002']);
});
