import { type ReactNode, useState } from 'react';
import { CurrentAccountField, type CurrentAccountRef } from '@/business/current-account-field';
import {
  type CampaignChannel,
  type CampaignPreview,
  messageCampaigns,
  toOptions,
  useAccountGroups,
  useAccountTags,
  useQuery,
} from '@/data';
import { View } from '@/design-system';
import {
  createMessageCampaignRequestSchema,
  MESSAGE_VARIABLES,
  type MessageCampaignPreviewRequest,
} from '@/domain';
import {
  Button,
  Chip,
  ChipRow,
  ChoiceField,
  FilterPill,
  type Form,
  FormScreen,
  joinTexts,
  kitStyles,
  Notice,
  Panel,
  PickerField,
  SectionTitle,
  TextField,
  Toggle,
  useAction,
  useDebounced,
  useForm,
} from '@/ui';
import { messageTemplates } from './messages-api';
import { smsParts } from './sms-parts';

const TEXTS = {
  EMAIL: {
    unit: 'e-posta',
    further: 'Ek e-posta adresleri (virgülle)',
    skipped: 'e-postası',
  },
  SMS: { unit: 'SMS', further: 'Ek telefonlar (virgülle)', skipped: 'telefonu' },
} as const;

type Values = {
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

const newMessage: Values = {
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
const accountsError = ({ chosenBy, accounts }: Values) =>
  chosenBy === 'account' && accounts.length === 0 && 'Cari seçin.';

function audienceOf(channel: CampaignChannel, values: Values): MessageCampaignPreviewRequest {
  const { chosenBy, type, groupId, tagId, withBalanceOnly, accounts } = values;
  const extraRecipients = values.extraRecipients
    .split(/[\r\n,;]+/)
    .map((recipient) => recipient.trim())
    .filter(Boolean);
  if (chosenBy === 'account') {
    return { channel, currentAccountIds: accounts.map(({ id }) => id), filter: {}, extraRecipients };
  }
  const filter = {
    type: type ?? undefined,
    groupId: groupId ?? undefined,
    tagId: tagId ?? undefined,
    withBalanceOnly: withBalanceOnly || undefined,
  };
  return { channel, currentAccountIds: [], filter, extraRecipients };
}

function previewText({ recipients, skipped, sample }: CampaignPreview, channel: CampaignChannel) {
  const names = sample.length > 0 ? ` (${sample.map(({ name }) => name).join(', ')}…)` : '';
  return joinTexts(
    `${recipients} alıcı${names}`,
    skipped > 0 && `${skipped} cari ${TEXTS[channel].skipped} olmadığı için atlanacak`,
  );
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
function useRecipientCount(channel: CampaignChannel, values: Values): number | undefined {
  const request = audienceOf(channel, values);
  const audience = JSON.stringify(request);
  const isCounted = useDebounced(audience) === audience && !accountsError(values);
  const { data } = useQuery(messageCampaigns.audience(request), { enabled: isCounted });
  return isCounted ? data?.recipients : undefined;
}

type SendTabProps = {
  channel: CampaignChannel;
  form: ReturnType<typeof useNewMessage>;
  head: ReactNode;
  onSent: () => void;
};

export function SendTab({ channel, form, head, onSent }: SendTabProps) {
  const isMail = channel === 'EMAIL';
  const { unit, further } = TEXTS[channel];
  const { body } = form.values;
  const recipientCount = useRecipientCount(channel, form.values);

  return (
    <FormScreen
      form={form}
      head={head}
      onClose={onSent}
      saveLabel={`${unit} gönderimini başlat`}
      canSave={body.trim() !== ''}
      total={recipientCount === undefined ? undefined : `${recipientCount} alıcı`}
      testID="send-message"
    >
      <Panel>
        <SectionTitle>Alıcılar</SectionTitle>
        <ChoiceField
          label="Cariler"
          labels={{ filter: 'Filtreye uyan cariler', account: 'Cari seç' }}
          {...form.field('chosenBy')}
        />
        {form.values.chosenBy === 'filter' ? <FilterFields form={form} /> : <AccountFields form={form} />}
        <TextField
          label={further}
          multiline
          autoCapitalize="none"
          keyboardType={isMail ? 'email-address' : 'default'}
          {...form.field('extraRecipients')}
        />
        <AudiencePreview channel={channel} values={form.values} />
      </Panel>
      <Panel>
        <SectionTitle>Mesaj</SectionTitle>
        <TemplateField
          channel={channel}
          onPick={({ subject, body }) => form.setValues({ body, ...(subject && { subject }) })}
        />
        {isMail && <TextField label="Konu" required maxLength={200} {...form.field('subject')} />}
        <TextField
          label="Metin"
          required
          multiline
          maxLength={10_000}
          hint={isMail ? undefined : lengthHint(body)}
          {...form.field('body')}
        />
        <ChipRow role="group" label="Değişkenler">
          {MESSAGE_VARIABLES.map(({ key, label }) => (
            <Chip
              key={key}
              label={label}
              selected={false}
              onPress={() => form.setValues((values) => ({ body: values.body + key }))}
            />
          ))}
        </ChipRow>
      </Panel>
    </FormScreen>
  );
}

function lengthHint(text: string) {
  const { length, parts } = smsParts(text);
  return `${length} karakter · ${parts} SMS (değişkenler doldurulunca uzunluk değişebilir)`;
}

type FieldsProps = { form: Pick<Form<Values>, 'field'> };

function FilterFields({ form }: FieldsProps) {
  const groups = useAccountGroups();
  const tags = useAccountTags();
  const all = { placeholder: 'Tümü', allowClear: true };
  return (
    <>
      <PickerField
        label="Tür"
        labels={{ CUSTOMER: 'Müşteriler', SUPPLIER: 'Tedarikçiler' }}
        {...all}
        {...form.field('type')}
      />
      <PickerField
        label="Grup"
        options={toOptions(groups.data, ({ name }) => name)}
        source={groups}
        {...all}
        {...form.field('groupId')}
      />
      <PickerField
        label="Etiket"
        options={toOptions(tags.data, ({ name }) => name)}
        source={tags}
        {...all}
        {...form.field('tagId')}
      />
      <Toggle label="Yalnız borcu (bakiyesi) olanlar" {...form.field('withBalanceOnly')} />
    </>
  );
}

function AccountFields({ form }: FieldsProps) {
  const { value: accounts, onChange, error } = form.field('accounts');
  const add = (account: CurrentAccountRef) =>
    accounts.some(({ id }) => id === account.id) || onChange([...accounts, account]);
  return (
    <>
      <CurrentAccountField label="Cari ekle" value={null} onChange={add} error={error} />
      {accounts.length > 0 && (
        <View style={kitStyles.wrapRow}>
          {accounts.map(({ id, name }) => (
            <FilterPill
              key={id}
              label={name}
              onRemove={() => onChange(accounts.filter((account) => account.id !== id))}
            />
          ))}
        </View>
      )}
    </>
  );
}

/** Tells how many a message would reach, until somebody changes whom it goes to. */
function AudiencePreview({ channel, values }: { channel: CampaignChannel; values: Values }) {
  const { busy, run } = useAction();
  const [counted, setCounted] = useState<{ audience: string; text: string; failed?: boolean }>();
  const request = audienceOf(channel, values);
  const audience = JSON.stringify([values.chosenBy, request]);

  const count = async () => {
    const error = accountsError(values);
    if (error) return setCounted({ audience, text: error, failed: true });
    const preview = await run('count', () => messageCampaigns.audience(request).fetch(), {
      fallback: 'Alıcılar hesaplanamadı.',
    });
    if (preview) setCounted({ audience, text: previewText(preview, channel) });
  };
  return (
    <>
      <Button label="Alıcıları hesapla" variant="secondary" loading={busy !== null} onPress={count} />
      {counted?.audience === audience && (
        <Notice tone={counted.failed ? 'error' : 'info'}>{counted.text}</Notice>
      )}
    </>
  );
}

type TemplateFieldProps = {
  channel: CampaignChannel;
  onPick: (template: { subject?: string | null; body: string }) => void;
};

/** Fills the message from a template; there is no field while there are none. */
function TemplateField({ channel, onPick }: TemplateFieldProps) {
  const templates = useQuery(messageTemplates.list(channel));
  if (templates.data?.length === 0) return null;
  return (
    <PickerField
      label="Şablondan doldur"
      placeholder="Şablon seçin"
      options={toOptions(templates.data, ({ name }) => name)}
      source={templates}
      value={null}
      onChange={(id) => {
        const template = templates.data?.find((one) => one.id === id);
        if (template) onPick(template);
      }}
    />
  );
}
