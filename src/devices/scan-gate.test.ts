/*
 * Drives the gate with a clock set by hand.
 */
import { createScanGate } from './scan-gate';

test('a code passes once, and again only after a window without it', () => {
  let time = 0;
  const gate = createScanGate(2000, () => time);
  expect([gate.accept('  '), gate.accept(' A '), gate.accept('B')]).toEqual([false, true, false]);

  time = 5000;
  gate.reset();
  // The reset at 5000 restarts the window: 1999 ms later "A" is refused, at 2000 it passes.
  time = 6999;
  expect([gate.accept('A'), gate.locked]).toEqual([false, false]);
  time = 7000;
  expect(gate.accept('A')).toBe(true);
  gate.reset();
  expect(gate.accept('B')).toBe(true);
});
