/*
 * Checks what the mail settings convert, keep untouched and refuse.
 */
import { mailSettingsRequestSchema } from './integration-settings';

test('the mail server takes an optional reply address and keeps the password as typed', () => {
  const settings = { host: 'smtp.ornek.test', port: '587', fromEmail: 'bilgi@ornek.test', password: ' a b ' };
  expect(mailSettingsRequestSchema.parse({ ...settings, replyTo: '' })).toMatchObject({
    port: 587,
    password: ' a b ',
    replyTo: '',
  });
  // The address side of the union trims the blank and finds no address, and the literal side
  // compares it untrimmed, so neither takes it.
  expect(mailSettingsRequestSchema.safeParse({ ...settings, replyTo: ' ' }).success).toBe(false);
  expect(mailSettingsRequestSchema.safeParse({ ...settings, port: 65_536 }).success).toBe(false);
});
