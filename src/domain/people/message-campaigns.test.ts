/*
 * Covers how placeholders are found and filled in a message, and when a campaign must have a
 * subject.
 */
import { createMessageCampaignRequestSchema, renderMessageTemplate } from './message-campaigns';

// A digit or İ keeps a placeholder from matching, so it stays as written. Values go in literally:
// "$&" has no special meaning, and a placeholder inside a value is not filled again. Inherited
// names such as "constructor" count as missing.
test.each([
  ['Sayın {{ cari }}, iyi günler. {{sirket}}', 'Sayın Örnek A.Ş., iyi günler. '],
  ['{{Cari}} {{\ncari\n}}', 'Örnek A.Ş. Örnek A.Ş.'],
  // The capital of i is İ, so this one names "carı".
  ['[{{CARI}}]', '[]'],
  ['{{ŞUBE}}', 'Şişli'],
  ['{{tarih2}} {cari} {{CARİ}}', '{{tarih2}} {cari} {{CARİ}}'],
  ['{{ucret}}', "$& ve $' {{cari}}"],
  ['[{{constructor}}{{__proto__}}{{bos}}]', '[]'],
])('%s', (template, text) => {
  const variables = { cari: 'Örnek A.Ş.', şube: 'Şişli', ucret: "$& ve $' {{cari}}", bos: null };
  expect(renderMessageTemplate(template, variables)).toBe(text);
});

test('a campaign by e-mail needs a subject', () => {
  const campaign = { channel: 'SMS', body: 'Merhaba' } as const;
  expect(createMessageCampaignRequestSchema.parse(campaign)).toEqual({
    ...campaign,
    subject: null,
    currentAccountIds: [],
    filter: {},
    extraRecipients: [],
  });
  // The blank subject becomes null, which only e-mail refuses.
  const { error } = createMessageCampaignRequestSchema.safeParse({
    ...campaign,
    channel: 'EMAIL',
    subject: ' ',
  });
  expect(error?.issues).toMatchObject([{ path: ['subject'], message: 'E-posta konusu zorunludur.' }]);
});
