/*
 * Checks which webhook addresses the request schema takes and which message a refused one gets
 * first.
 */
import { webhookEndpointRequestSchema } from './webhooks';

test.each([
  [' https://ornek.test/olay ', undefined],
  ['http://ornek.test', 'Adres https:// ile başlamalı.'],
  ['HTTPS://ornek.test', 'Adres https:// ile başlamalı.'],
  ['ornek', 'Geçerli bir adres girin.'],
])('webhook address "%s"', (url, message) => {
  // One valid event is given, so that only the address can cause an issue.
  const result = webhookEndpointRequestSchema.safeParse({ url, events: ['cash.payment'] });
  // 'ornek' is no address and lacks the prefix too; the address message comes first because that
  // check stands earlier in the chain.
  expect(result.error?.issues[0]?.message).toBe(message);
});
