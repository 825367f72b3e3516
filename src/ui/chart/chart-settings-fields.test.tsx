/*
 * Renders the fields with fixed settings, presses buttons by name and compares the value keys that
 * onChange received last. The mock hands nothing back to the component, so a press always meets
 * the settings it was first rendered with.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ChartField, ChartSettings, DataViewType } from '@/domain';
import { ChartSettingsFields } from './chart-settings-fields';

/**
 * One text field to group by and seven money fields, one more than a chart takes.
 */
const fields: ChartField[] = [
  { key: 'name', label: 'Ürün', kind: 'text' },
  ...'abcdefg'.split('').map((key): ChartField => ({ key, label: key.toUpperCase(), kind: 'money' })),
];

function choose(view: DataViewType, valueKeys: string[], ...presses: string[]): string[] | undefined {
  const settings: ChartSettings = { labelKey: 'name', valueKeys, limit: 8, sort: 'desc' };
  const onChange = jest.fn<void, [ChartSettings]>();
  render(<ChartSettingsFields fields={fields} settings={settings} view={view} onChange={onChange} />);
  for (const name of presses) fireEvent.press(screen.getByRole('button', { name }));
  // Stays undefined when no press led to a change, which is how the case of the last value shows
  // that onChange was not called.
  return onChange.mock.lastCall?.[0].valueKeys;
}

test.each<[string, DataViewType, string[], string[], string[] | undefined]>([
  ['a pie puts its value first', 'pie', ['a', 'b', 'c'], ['Değer: A', 'C'], ['c', 'a', 'b']],
  ['another value joins the chart', 'bar', ['a'], ['B'], ['a', 'b']],
  ['a chosen value leaves it', 'bar', ['a', 'b'], ['A'], ['b']],
  ['the last value stays', 'bar', ['a'], ['A'], undefined],
  ['a seventh value finds no place', 'bar', [...'abcdef'], ['G'], [...'abcdef']],
])('%s', (_, view, valueKeys, presses, expected) => {
  expect(choose(view, valueKeys, ...presses)).toEqual(expected);
});
