/*
 * Holds the state of a new message and works out whom it goes to. audienceOf turns the form's
 * values into the recipients' part of a request, and both sending and counting use it, so the
 * number shown belongs to the same audience that the message is sent to. accountsError guards both
 * ways as well.
 */
import type { CurrentAccountRef } from '@/business/current-account-field';
import { type CampaignChannel, messageCampaigns, useQuery } from '@/data';
import { createMessageCampaignRequestSchema, type MessageCampaignPreviewRequest } from '@/domain';
import { useDebounced, useForm } from '@/ui';

export type MessageValues = {
  chosenBy: 'filter' | 'account';
  type: 'CUSTOMER' | 'SUPPLIER' | null;
  groupId: string | null;
  tagId: string | null;
  withBalanceOnly: boolean;
  accounts: CurrentAccountRef[];
  extraRecipients: string;
  subject: string;
  body: string;
};

const newMessage: MessageValues = {
  chosenBy: 'filter',
  type: 'CUSTOMER',
  groupId: null,
  tagId: null,
  withBalanceOnly: false,
  accounts: [],
  extraRecipients: '',
  subject: '',
  body: '',
};

/** A request without accounts would mean everybody whom the filter lets through. */
export const accountsError = ({ chosenBy, accounts }: MessageValues) =>
  chosenBy === 'account' && accounts.length === 0 && 'Cari seçin.';

/**
 * Extra recipients may be separated by line breaks, commas or semicolons. "x, ;y" splits into "x",
 * " " and "y"; trimming empties the middle one and the filter drops it, which leaves x and y.
 */
export function audienceOf(channel: CampaignChannel, values: MessageValues): MessageCampaignPreviewRequest {
  const { chosenBy, type, groupId, tagId, withBalanceOnly, accounts } = values;
  const extraRecipients = values.extraRecipients
    .split(/[\r\n,;]+/)
    .map((recipient) => recipient.trim())
    .filter(Boolean);
  // What was chosen in the filter before is still in the values, so it is left out here on
  // purpose: the accounts alone count, beside the extra recipients.
  if (chosenBy === 'account') {
    return { channel, currentAccountIds: accounts.map(({ id }) => id), filter: {}, extraRecipients };
  }
  // A choice that isn't made becomes undefined, and JSON leaves such keys out. withBalanceOnly
  // uses || because false has to vanish too: switched off, it sets no condition.
  const filter = {
    type: type ?? undefined,
    groupId: groupId ?? undefined,
    tagId: tagId ?? undefined,
    withBalanceOnly: withBalanceOnly || undefined,
  };
  return { channel, currentAccountIds: [], filter, extraRecipients };
}

/** The message that is being written. It stays while the user looks at the other tabs, such as the settings. */
export const useNewMessage = (channel: CampaignChannel) =>
  useForm({
    initialValues: newMessage,
    schema: createMessageCampaignRequestSchema,
    toRequest: (values) => ({
      ...audienceOf(channel, values),
      subject: channel === 'EMAIL' ? values.subject : null,
      body: values.body,
    }),
    validate: (values) => ({ accounts: accountsError(values) }),
    submit: messageCampaigns.send,
    clearOnSave: true,
    fallback: 'Gönderim başlatılamadı.',
  });

/** How many the message reaches as it stands, once nobody changes whom it goes to any more. */
export function useRecipientCount(channel: CampaignChannel, values: MessageValues): number | undefined {
  const request = audienceOf(channel, values);
  // The request is a new object on each render, so only its text can be compared. Subject and body
  // aren't in it, and typing them doesn't hold up the count.
  const audience = JSON.stringify(request);
  const isCounted = useDebounced(audience) === audience && !accountsError(values);
  const { data } = useQuery(messageCampaigns.audience(request), { enabled: isCounted });
  // While the audience is still changing, or accounts are missing, there is no number at all
  // rather than one for an earlier choice.
  return isCounted ? data?.recipients : undefined;
}
