/*
 * Offers one sheet for two bulk jobs on the selected accounts: assigning a payment term and
 * sending a message. The permissions decide which jobs can be picked, and the picked one decides
 * which of two forms is drawn. Both forms exist side by side and take the same account ids from
 * the props, so the ids are added to the request and are not a field. Saving either one reports
 * back through the same callback.
 */
import { useState } from 'react';
import { messageCampaigns, Permission, toOptions, usePaymentTerms, usePermissions, useQuery } from '@/data';
import { bulkPaymentTermRequestSchema, createMessageCampaignRequestSchema } from '@/domain';
import { FormSheet, Muted, Notice, PickerField, QueryView, TextField, useForm } from '@/ui';
import { NO_TERMS } from './account-fields';
import { accounts } from './accounts-api';

const ASSIGN_TERM = { value: 'term', label: 'Vade ata' };
const SEND_MESSAGE = { value: 'message', label: 'SMS / e-posta gönder' };

/**
 * The type is written out so that the channel can become 'EMAIL' later; inferred from the value it
 * would be a plain string.
 */
const newMessage: { channel: 'SMS' | 'EMAIL'; subject: string; body: string } = {
  channel: 'SMS',
  subject: '',
  body: '',
};

/** What the user may do to several accounts at once. */
export function useBulkActions() {
  // The order matters, because the sheet starts with the first job in this list.
  const { can } = usePermissions();
  return [
    ...(can(Permission.CURRENT_ACCOUNT_UPDATE) ? [ASSIGN_TERM] : []),
    ...(can(Permission.CRM_MANAGE) ? [SEND_MESSAGE] : []),
  ];
}

type BulkActionsSheetProps = {
  accountIds: string[];
  onClose: () => void;
  onDone: () => void;
};

/** Gives the selected accounts a payment term, or writes to all of them at once. */
export function BulkActionsSheet({ accountIds, onClose, onDone }: BulkActionsSheetProps) {
  const options = useBulkActions();
  // Someone who may only send messages starts at "message", as the term job is not in the options.
  const [action, setAction] = useState(options[0]?.value);
  const sheet = { title: `${accountIds.length} cari için toplu işlem`, onClose, onSaved: onDone };
  const actionField = <PickerField label="İşlem" options={options} value={action} onChange={setAction} />;

  const terms = usePaymentTerms();
  // An empty term is a valid choice here: it takes the payment term away from the accounts, and
  // the success text tells the two outcomes apart.
  const term = useForm({
    initialValues: { paymentTermId: '' },
    choices: { paymentTermId: toOptions(terms.data, ({ name }) => name) },
    schema: bulkPaymentTermRequestSchema,
    toRequest: ({ paymentTermId }) => ({ accountIds, paymentTermId }),
    submit: accounts.setPaymentTerm,
    success: (_, { paymentTermId }) => (paymentTermId ? 'Ödeme vadesi atandı.' : 'Ödeme vadesi kaldırıldı.'),
    fallback: 'Vade atanamadı.',
  });
  // Set up even while the term form is shown, since hooks must run in the same order on each
  // render.
  const message = useForm({
    initialValues: newMessage,
    schema: createMessageCampaignRequestSchema,
    // A subject typed for an e-mail stays in the form after switching to SMS, so it is left out of
    // the request here.
    toRequest: ({ channel, subject, body }) => ({
      channel,
      subject: channel === 'EMAIL' ? subject : undefined,
      body,
      currentAccountIds: accountIds,
    }),
    submit: messageCampaigns.send,
    success: 'Mesajlar gönderime alındı.',
    fallback: 'Gönderilemedi.',
  });
  const { channel, body } = message.values;
  // Asked only while the message job is picked. The channel is part of the query, so switching it
  // counts the recipients anew.
  const audience = useQuery(messageCampaigns.audience({ channel, currentAccountIds: accountIds }), {
    enabled: action === SEND_MESSAGE.value,
  });

  // Saving waits for the terms to load. Until then the field is empty for lack of choices, and
  // saving it would remove the terms of all these accounts.
  if (action === ASSIGN_TERM.value) {
    return (
      <FormSheet {...sheet} form={term} saveLabel="Vadeyi ata" canSave={terms.data !== undefined}>
        {actionField}
        <QueryView query={terms}>
          {() => (
            <>
              <PickerField
                label="Vade"
                placeholder="Vade yok"
                allowClear
                empty={NO_TERMS}
                {...term.choice('paymentTermId')}
              />
              {!term.values.paymentTermId && (
                <Notice tone="warning">Vade seçmezseniz bu carilerin ödeme vadesi kaldırılır.</Notice>
              )}
            </>
          )}
        </QueryView>
      </FormSheet>
    );
  }
  // A message of spaces alone cannot be sent. The length limit follows the channel, 900 for SMS
  // and 10.000 for e-mail. The skipped count appears only above zero: "· 8 alıcı, 2 atlanacak",
  // but just "· 8 alıcı" when none is skipped.
  return (
    <FormSheet {...sheet} form={message} saveLabel="Gönder" canSave={body.trim() !== ''}>
      {actionField}
      <PickerField label="Kanal" labels={{ SMS: 'SMS', EMAIL: 'E-posta' }} {...message.field('channel')} />
      {channel === 'EMAIL' && (
        <TextField label="Konu" required maxLength={200} {...message.field('subject')} />
      )}
      <TextField
        label="Mesaj"
        required
        multiline
        maxLength={channel === 'SMS' ? 900 : 10_000}
        {...message.field('body')}
      />
      <Muted>
        {'Değişkenler: {{cari}}, {{yetkili}}, {{bakiye}}, {{sirket}}'}
        {audience.data && ` · ${audience.data.recipients} alıcı`}
        {audience.data && audience.data.skipped > 0 && `, ${audience.data.skipped} atlanacak`}
      </Muted>
    </FormSheet>
  );
}
