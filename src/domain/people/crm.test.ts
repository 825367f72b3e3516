/*
 * Checks the requests that create and move an opportunity: the defaults, the need for an account
 * or a name, and the reason for a loss. The tables compare all issues, so an extra message fails
 * as well.
 */
import { createCrmOpportunityRequestSchema, moveCrmOpportunityRequestSchema } from './crm';

const currentAccountId = 'a3bb189e-8bf9-4888-9912-ace4e6543002';
const nobody = 'Cari seçin veya aday firma/kişi adını yazın.';
const noReason = 'Kaybetme nedeni en az 3 karakter olmalıdır.';

test('an opportunity is completed and cleaned', () => {
  // The amount comes out as text, and no probability is filled in from the stage.
  expect(createCrmOpportunityRequestSchema.parse({ title: 'Depo', currentAccountId, email: '' })).toEqual({
    title: 'Depo',
    currentAccountId,
    email: null,
    stage: 'NEW',
    amount: '0',
    currency: 'TRY',
  });
});

// A name of blanks is trimmed away and counts as nobody. The amount takes no decimal comma.
test.each([
  [{ prospectName: 'Örnek Ltd.' }, []],
  [{}, [['prospectName', nobody]]],
  [{ currentAccountId: null, prospectName: '  ' }, [['prospectName', nobody]]],
  [{ currentAccountId, amount: '12,50' }, [['amount', 'Geçerli bir tutar girin.']]],
  [{ currentAccountId, email: 'abc' }, [['email', 'Geçerli bir e-posta girin.']]],
])('an opportunity with %j', (fields, issues) => {
  const result = createCrmOpportunityRequestSchema.safeParse({ title: 'Depo', ...fields });
  expect(result.error?.issues.map(({ path, message }) => [path[0], message]) ?? []).toEqual(issues);
});

// The reason is measured after trimming: " ab " has four characters, but only two are left.
test.each([
  [{ stage: 'WON' }, []],
  [{ stage: 'LOST', lostReason: 'Fiyat' }, []],
  [{ stage: 'LOST' }, [noReason]],
  [{ stage: 'LOST', lostReason: ' ab ' }, [noReason]],
])('moving to %j', (move, messages) => {
  const result = moveCrmOpportunityRequestSchema.safeParse(move);
  expect(result.error?.issues.map((issue) => issue.message) ?? []).toEqual(messages);
});
