/*
 * Writes one message to many accounts and extra recipients, and reports how far the sending has
 * come. Starting a campaign picks the accounts, keeps those with an address for the channel, and
 * stores the campaign and then one message for each recipient, with its text filled in and any
 * fault noted. Nothing is updated afterwards: the state of each delivery is worked out on reading,
 * from the time passed since the campaign was created, and the state of the campaign from its
 * deliveries.
 */
import { z } from 'zod';
import {
  createMessageCampaignRequestSchema,
  messageCampaignPreviewRequestSchema,
  renderMessageTemplate,
} from '@/domain';
import { dottedDay, turkishDay } from '@/lib';
import type { CurrentAccount } from '../current-accounts/accounts';
import { isInGroup } from '../current-accounts/groups';
import { balanceOf } from '../current-accounts/ledger';
import { invalid } from '../http';
import { moneyText } from '../money';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import { requireSender } from './integrations';

type Audience = z.output<typeof messageCampaignPreviewRequestSchema>;
type CampaignRequest = z.output<typeof createMessageCampaignRequestSchema>;

export type MessageCampaign = Pick<CampaignRequest, 'channel' | 'subject' | 'body'>;

/** What one recipient got. */
export type SentMessage = {
  campaignId: string;
  /**
   * Absent for an extra recipient, who has no account.
   */
  currentAccountId?: string;
  recipient: string;
  /**
   * The text with its placeholders already filled in, so a later change of name or balance doesn't
   * alter it.
   */
  body: string;
  /** Why it doesn't arrive. */
  error?: string;
};

/** The accounts chosen or, with none chosen, all that the filter lets through. */
function accountsOf(records: CompanyRecords, { currentAccountIds, filter }: Audience) {
  // Chosen accounts are taken as they are; the filter isn't applied to them.
  if (currentAccountIds.length > 0) return currentAccountIds.map((id) => records.currentAccounts.get(id));
  // An account has to meet all the criteria given, and one left out lets everybody through. An
  // account of type BOTH passes whichever type is asked for, and withBalanceOnly keeps only
  // balances above zero.
  const { groupId, tagId, type, withBalanceOnly } = filter;
  return records.currentAccounts
    .all()
    .filter(
      (account) =>
        isInGroup(records, account, groupId) &&
        (!tagId || account.tagIds.includes(tagId)) &&
        (!type || account.type === type || account.type === 'BOTH') &&
        (!withBalanceOnly || balanceOf(records, account.id) > 0),
    );
}

const addressOf = ({ phone, email }: CurrentAccount, channel: Audience['channel']) =>
  channel === 'EMAIL' ? email : phone;

function preview({ records, body }: MemberContext) {
  const audience = body(messageCampaignPreviewRequestSchema);
  const accounts = accountsOf(records, audience);
  // Uses the same choice of accounts and addresses as startCampaign, so that the preview counts
  // those who would be written to. With 10 accounts, 2 of them without an address, and 3 extra
  // recipients, it gives 11 recipients and 2 skipped.
  const reached = accounts.filter((account) => addressOf(account, audience.channel));
  return {
    recipients: reached.length + audience.extraRecipients.length,
    skipped: accounts.length - reached.length,
    sample: reached.slice(0, 3).map(({ name }) => ({ name })),
  };
}

/** The values of the placeholders that a message may hold. */
export function variablesFor(records: CompanyRecords, companyName: string, account?: Stored<CurrentAccount>) {
  const contacts = account ? records.accountContacts.with('currentAccountId', account.id) : [];
  // Where no contact is marked as primary, the account's own name stands in for the person.
  const contact = contacts.find(({ isPrimary }) => isPrimary);
  // Without an account, the first three values are undefined; startCampaign puts general words in
  // place of the two names.
  return {
    cari: account?.name,
    yetkili: contact ? `${contact.firstName} ${contact.lastName}` : account?.name,
    bakiye: account && moneyText(balanceOf(records, account.id), account.currency),
    sirket: companyName,
    tarih: dottedDay(turkishDay(now())),
  };
}

/** How a message addresses somebody who has no account. */
const stranger = { cari: 'Müşterimiz', yetkili: 'Yetkili' };

/**
 * A light check of form only. A phone number passes by its count of digits, whatever stands
 * between them: "0 (555) 000 00 00" has 11 and passes, "555 00 00" has 7 and doesn't.
 */
const faultOf = (recipient: string, channel: Audience['channel']) => {
  if (channel === 'EMAIL') return /^\S+@\S+\.\S+$/.test(recipient) ? undefined : 'E-posta adresi geçersiz';
  return recipient.replace(/\D/g, '').length >= 10 ? undefined : 'Telefon numarası geçersiz';
};

/** Writes to everybody whom the campaign names. */
export function startCampaign(records: CompanyRecords, companyName: string, campaign: CampaignRequest) {
  const { channel, subject } = campaign;
  // This and the check for recipients come before anything is stored, so a refused campaign leaves
  // no record.
  requireSender(records, channel);
  // Accounts without an address for the channel drop out here and get no message, not even a
  // failed one.
  const accounts = accountsOf(records, campaign).flatMap((account) => {
    const recipient = addressOf(account, channel);
    return recipient ? [{ recipient, account }] : [];
  });
  const recipients = [
    ...accounts,
    ...campaign.extraRecipients.map((recipient) => ({ recipient, account: undefined })),
  ];
  if (recipients.length === 0) throw invalid('Gönderilecek alıcı yok.');

  // Stored before the messages, which need its id.
  const stored = records.messageCampaigns.create({ channel, subject, body: campaign.body });
  // A recipient with a faulty address still gets a record, with the error on it, so that the
  // failure shows among the deliveries.
  for (const { recipient, account } of recipients) {
    records.sentMessages.create({
      campaignId: stored.id,
      currentAccountId: account?.id,
      recipient,
      body: renderMessageTemplate(campaign.body, {
        ...variablesFor(records, companyName, account),
        ...(!account && stranger),
      }),
      error: faultOf(recipient, channel),
    });
  }
  return stored;
}

/** How long a campaign is on its way, however many it goes to. */
const sendingMs = 3000;

/** The campaign's messages, each with what has become of it by now. */
function deliveriesOf(records: CompanyRecords, campaign: Stored<MessageCampaign>) {
  const messages = records.sentMessages.with('campaignId', campaign.id);
  // The part of the sending time that has passed, growing beyond 1 once it is over. After 1500 ms
  // it is 0.5.
  const share = (now().getTime() - Date.parse(campaign.createdAt)) / sendingMs;
  return messages.map(({ id, recipient, currentAccountId, error }, index) => {
    const recipientName = records.currentAccounts.find(currentAccountId ?? '')?.name;
    // Messages are settled in their stored order. With 4 messages and a share of 0.5, the first
    // two are settled and the others wait; from a share of 1 on none waits. A waiting one doesn't
    // give away its error yet.
    if (index + 1 > share * messages.length) return { id, recipient, recipientName, status: 'WAITING' };
    return { id, recipient, recipientName, status: error ? 'FAILED' : 'SENT', error };
  });
}

function campaignView(campaign: Stored<MessageCampaign>, { records, service }: MemberContext) {
  const { id, subject, body, createdAt, createdBy } = campaign;
  const deliveries = deliveriesOf(records, campaign);
  const total = deliveries.length;
  const count = (status: string) => deliveries.filter((delivery) => delivery.status === status).length;
  // The state follows from these counts: queued while all wait, sending while some do.
  const [waiting, failed] = [count('WAITING'), count('FAILED')];
  // One message sent is enough for DONE; only a campaign whose messages all failed ends as FAILED.
  const ended = failed === total ? 'FAILED' : 'DONE';
  return {
    id,
    subject,
    body,
    status: waiting === total ? 'QUEUED' : waiting > 0 ? 'SENDING' : ended,
    sent: count('SENT'),
    total,
    failed,
    createdAt,
    createdByName: service.nameOf(createdBy),
  };
}

export const campaignRoutes = [
  post('message-campaigns/preview', requireMember('crm.manage'), preview),
  post('message-campaigns', requireMember('crm.manage'), ({ records, company, body }) =>
    startCampaign(records, company.name, body(createMessageCampaignRequestSchema)),
  ),
  get('message-campaigns', requireMember('crm.view'), (context) => {
    // The channel is required, so one request lists the campaigns of either e-mail or SMS, not
    // both.
    const { channel } = context.query(z.object({ channel: z.enum(['EMAIL', 'SMS']) }));
    const campaigns = context.records.messageCampaigns.with('channel', channel);
    return campaigns.map((campaign) => campaignView(campaign, context)).reverse();
  }),
  get('message-campaigns/:id/deliveries', requireMember('crm.view'), ({ records, param }) =>
    deliveriesOf(records, records.messageCampaigns.get(param('id'))),
  ),
];
