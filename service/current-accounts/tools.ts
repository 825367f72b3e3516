/*
 * Finds accounts that look like one being asked about, and records the sending of a statement or
 * reconciliation request. The search holds the asked values against each account by a ranked table
 * of marks and changes nothing; the sending works out a recipient and leaves a note on the
 * account.
 */
import { duplicateAccountQuerySchema, sendStatementRequestSchema } from '@/domain';
import { turkishLowerCase } from '@/lib';
import { invalid } from '../http';
import { requireSender } from '../messages/integrations';
import { get, type MemberContext, post, requireMember } from '../route';

type Known = { taxIdentifier?: string; phone?: string; email?: string; name?: string };

/** What tells that two accounts are one, each as it is compared. */
const marks: { reason: string; of: (account: Known) => string | undefined }[] = [
  { reason: 'aynı vergi numarası', of: ({ taxIdentifier }) => taxIdentifier },
  // Without the country code and the leading zero.
  { reason: 'aynı telefon', of: ({ phone }) => phone?.replace(/\D/g, '').slice(-10) },
  { reason: 'aynı e-posta', of: ({ email }) => email && turkishLowerCase(email) },
  { reason: 'aynı ad', of: ({ name }) => name && turkishLowerCase(name) },
];

function duplicates({ records, query }: MemberContext) {
  const { excludeId, ...asked } = query(duplicateAccountQuerySchema);
  return records.currentAccounts.all().flatMap((account) => {
    // The first mark that fits gives the reason, so a shared tax number outranks a shared name. An
    // empty asked value never matches, or two accounts without a phone would count as one. Both
    // +90 555 010 20 30 and 0555 010 20 30 are compared as 5550102030.
    const match = marks.find(({ of }) => of(asked) && of(asked) === of(account));
    // An account that is being edited must not turn up as its own duplicate.
    if (!match || account.id === excludeId) return [];
    return [{ code: account.code, name: account.name, reason: match.reason }];
  });
}

const sent = { STATEMENT: 'Hesap ekstresi', RECONCILIATION: 'Mutabakat isteği' };

/** Nothing leaves this service: the account's notes tell what would have. */
function sendStatement({ records, param, body }: MemberContext) {
  const account = records.currentAccounts.get(param('id'));
  const { kind, channel, to, dateFrom, dateTo, note } = body(sendStatementRequestSchema);
  // An empty recipient falls back to the account's as well, not just a missing one.
  const sentTo = to || (channel === 'EMAIL' ? account.email : account.phone);
  if (!sentTo) {
    throw invalid(`Carinin ${channel === 'EMAIL' ? 'e-posta adresi' : 'telefonu'} yok; alıcıyı yazın.`);
  }
  // Has to come before the note, or a refusal here would leave a note of something never sent.
  if (channel !== 'WHATSAPP') requireSender(records, channel);
  const text = `${sent[kind]} gönderildi: ${sentTo} (${dateFrom} - ${dateTo})`;
  records.accountNotes.create({
    currentAccountId: account.id,
    content: note ? `${text}\n${note}` : text,
    privacyLevel: 'PUBLIC',
    isPinned: false,
  });
  return { sentTo };
}

export const toolRoutes = [
  get('current-account-tools/duplicates', requireMember('currentAccount.view'), duplicates),
  post(
    'current-account-tools/:id/send-statement',
    requireMember('currentAccount.viewStatement'),
    sendStatement,
  ),
];
