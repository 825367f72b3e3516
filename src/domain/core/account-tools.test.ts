/*
 * Checks what the statement and payment term requests accept, refuse and fill in.
 */
import { bulkPaymentTermRequestSchema, sendStatementRequestSchema } from './account-tools';

test('a statement needs plain days, in any order', () => {
  const request = { channel: 'SMS', dateFrom: '2026-02-01', dateTo: '2026-01-01' };
  // The dates run backwards and still pass, and the absent kind becomes STATEMENT.
  expect(sendStatementRequestSchema.parse(request)).toEqual({ kind: 'STATEMENT', ...request });
  for (const dateFrom of [' 2026-02-01', '1.2.2026']) {
    expect(sendStatementRequestSchema.safeParse({ ...request, dateFrom }).error?.issues[0]?.message).toBe(
      'Başlangıç tarihi geçersiz.',
    );
  }
});

test('taking a payment term away has to be said', () => {
  const accountIds = ['11111111-1111-1111-1111-111111111111'];
  expect(bulkPaymentTermRequestSchema.safeParse({ accountIds, paymentTermId: null }).success).toBe(true);
  // The field is nullable but not optional, so forgetting it can't pass for a removal.
  expect(bulkPaymentTermRequestSchema.safeParse({ accountIds }).success).toBe(false);
});
