/*
 * Checks which allow-list entries count as valid, then which clients they admit.
 */
import { ipAllowed, isValidIpRule } from './access-policy';

test.each([
  ['85.105.10.20', true],
  [' 85.105.10.0/24 ', true],
  ['85.105.10.0/24/7', true],
  ['0.0.0.0/0', true],
  ['::1', true],
  ['2001:DB8::1', true],
  ['256.1.1.1', false],
  ['85.105.10.0/33', false],
  ['85.105.10.0/', false],
  ['2001:db8::/32', false],
  ['::ffff:1.2.3.4', false],
  ['', false],
])('allow-list entry "%s"', (rule, valid) => {
  expect(isValidIpRule(rule)).toBe(valid);
});

// The /1 row has addresses above 2^31, where signed 32-bit arithmetic would turn negative.
test.each([
  ['::FFFF:85.105.10.77', '85.105.10.0/24', true],
  ['85.105.11.1', '85.105.10.0/24', false],
  ['200.0.0.1', '128.0.0.0/1', true],
  ['1.2.3.4', '0.0.0.0/0', true],
  ['85.105.10.20', '85.105.10.20', true],
  ['85.105.10.21', '85.105.10.20', false],
  ['2001:db8::a', '2001:DB8::A', true],
  // An unfinished range must not open the door to everybody.
  ['1.2.3.4', '85.105.10.0/', false],
])('%s against %s', (client, rule, allowed) => {
  // The first rule matches none of these clients, so the second one decides, and has to be
  // reached.
  expect(ipAllowed(client, ['10.0.0.1', rule])).toBe(allowed);
});

test('an empty list admits nobody', () => {
  expect(ipAllowed('1.2.3.4', [])).toBe(false);
});
