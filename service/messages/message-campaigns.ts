/*
 * Works out who a message campaign reaches, previews that audience and records the campaign with
 * one message per recipient. Preview and sending both choose accounts through accountsOf and find
 * the address through addressOf, so the figures shown beforehand follow the same rules as the
 * sending. Accounts without an address for the channel are left out, while extra recipients are
 * addresses given directly and have no account behind them.
 */
import type { z } from 'zod';
import {
  createMessageCampaignRequestSchema,
  messageCampaignPreviewRequestSchema,
  renderMessageTemplate,
} from '@/domain';
import { turkishDay } from '@/lib';
import type { CurrentAccount } from '../current-accounts/accounts';
import { balanceOf } from '../current-accounts/ledger';
import { invalid } from '../http';
import type { CompanyRecords } from '../records';
import { type MemberContext, post, requireMember } from '../route';
import { now, type Stored } from '../store';

type Audience = z.output<typeof messageCampaignPreviewRequestSchema>;
type CampaignRequest = z.output<typeof createMessageCampaignRequestSchema>;

/**
 * Holds the text as written, placeholders included; the filled-in text of each recipient is in
 * SentMessage.
 */
export type MessageCampaign = Pick<CampaignRequest, 'channel' | 'subject' | 'body'>;

/** What one recipient got. */
export type SentMessage = { campaignId: string; currentAccountId?: string; recipient: string; body: string };

/** The accounts chosen or, with none chosen, all that the filter lets through. */
function accountsOf(records: CompanyRecords, { currentAccountIds, filter }: Audience) {
  // Chosen ids override the filter completely; the two are not combined.
  if (currentAccountIds.length > 0) return currentAccountIds.map((id) => records.currentAccounts.get(id));
  const { groupId, tagId, type, withBalanceOnly } = filter;
  return records.currentAccounts
    .all()
    .filter(
      (account) =>
        (!groupId || account.groupId === groupId) &&
        (!tagId || account.tagIds.includes(tagId)) &&
        (!type || account.type === type) &&
        (!withBalanceOnly || balanceOf(records, account.id) !== 0),
    );
}

const addressOf = ({ phone, email }: CurrentAccount, channel: Audience['channel']) =>
  channel === 'EMAIL' ? email : phone;

function preview({ records, body }: MemberContext) {
  const audience = body(messageCampaignPreviewRequestSchema);
  const accounts = accountsOf(records, audience);
  // With five accounts of which two have no phone, and one extra number, an SMS preview gives 4
  // recipients and 2 skipped.
  const reached = accounts.filter((account) => addressOf(account, audience.channel));
  return {
    recipients: reached.length + audience.extraRecipients.length,
    skipped: accounts.length - reached.length,
    sample: reached.slice(0, 3).map(({ name }) => name),
  };
}

/** The values of the placeholders that a message may hold. */
function variablesFor({ records, company }: MemberContext, account?: Stored<CurrentAccount>) {
  // An extra recipient has no account, so cari, yetkili and bakiye stay undefined for it, while
  // sirket and tarih are still filled. The contact is the one marked primary; without one, yetkili
  // is undefined too.
  const contacts = account ? records.accountContacts.with('currentAccountId', account.id) : [];
  const contact = contacts.find(({ isPrimary }) => isPrimary);
  // `format` can be taken off the formatter because Intl.NumberFormat hands it out already bound.
  // The amount is shown in the account's own currency.
  const { format } = new Intl.NumberFormat('tr-TR', {
    style: 'currency',
    currency: account?.currency ?? 'TRY',
  });
  // The keys are the placeholder names used in templates, such as {{cari}}, so renaming one breaks
  // stored texts. The date is turned round, from 2024-05-07 to 07.05.2024.
  return {
    cari: account?.name,
    yetkili: contact && `${contact.firstName} ${contact.lastName}`,
    bakiye: account && format(balanceOf(records, account.id)),
    sirket: company.name,
    tarih: turkishDay(now()).split('-').reverse().join('.'),
  };
}

function send(context: MemberContext) {
  const { records, body } = context;
  const campaign = body(createMessageCampaignRequestSchema);
  // flatMap filters and pairs in one step: an account with no address gives an empty array and
  // disappears.
  const accounts = accountsOf(records, campaign).flatMap((account) => {
    const recipient = addressOf(account, campaign.channel);
    return recipient ? [{ recipient, account }] : [];
  });
  const recipients = [
    ...accounts,
    ...campaign.extraRecipients.map((recipient) => ({ recipient, account: undefined })),
  ];
  // Checked before the campaign is created, so a refused request leaves no campaign without
  // messages.
  if (recipients.length === 0) throw invalid('Gönderilecek alıcı yok.');

  const { channel, subject } = campaign;
  const stored = records.messageCampaigns.create({ channel, subject, body: campaign.body });
  for (const { recipient, account } of recipients) {
    // The text is rendered now and stored per recipient, so a later change of balance or name does
    // not alter what the record says was sent.
    records.sentMessages.create({
      campaignId: stored.id,
      currentAccountId: account?.id,
      recipient,
      body: renderMessageTemplate(campaign.body, variablesFor(context, account)),
    });
  }
  return stored;
}

export const messageCampaignRoutes = [
  post('message-campaigns/preview', requireMember('crm.manage'), preview),
  post('message-campaigns', requireMember('crm.manage'), send),
];
