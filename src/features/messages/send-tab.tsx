/*
 * Composes a message for many recipients: one panel chooses whom it goes to, the other what it
 * says. The values live in a form handed in from outside, and the parts below read and set them
 * through it. The number of recipients comes in two ways: a total that follows the values, and a
 * fuller preview that is fetched at a press and disappears once the audience changes. Templates
 * and variable chips only fill in the text, which can still be edited before it is sent.
 */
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
import { MESSAGE_VARIABLES } from '@/domain';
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
} from '@/ui';
import { messageTemplates } from './messages-api';
import { smsParts } from './sms-parts';
import {
  accountsError,
  audienceOf,
  type MessageValues,
  type useNewMessage,
  useRecipientCount,
} from './use-new-message';

const TEXTS = {
  EMAIL: {
    unit: 'e-posta',
    further: 'Ek e-posta adresleri (virgülle)',
    skipped: 'e-postası',
  },
  SMS: { unit: 'SMS', further: 'Ek telefonlar (virgülle)', skipped: 'telefonu' },
} as const;

/**
 * With 3 recipients, one sample name and nobody skipped this gives '3 alıcı (Ada Mimarlık Ltd.
 * Şti.…)'. The dots follow the names however many there are, and the part on skipped accounts is
 * false, not a text, when there are none.
 */
function previewText({ recipients, skipped, sample }: CampaignPreview, channel: CampaignChannel) {
  const names = sample.length > 0 ? ` (${sample.map(({ name }) => name).join(', ')}…)` : '';
  return joinTexts(
    `${recipients} alıcı${names}`,
    skipped > 0 && `${skipped} cari ${TEXTS[channel].skipped} olmadığı için atlanacak`,
  );
}

type SendTabProps = {
  channel: CampaignChannel;
  /**
   * Made by the parent, so that what was typed outlasts this tab when another one is opened.
   */
  form: ReturnType<typeof useNewMessage>;
  head: ReactNode;
  /**
   * Serves as the form screen's onClose, so it is what leads away from this tab.
   */
  onSent: () => void;
};

export function SendTab({ channel, form, head, onSent }: SendTabProps) {
  const isMail = channel === 'EMAIL';
  const { unit, further } = TEXTS[channel];
  const { body } = form.values;
  // Undefined means that no count is known, and then no total is shown; a count of 0 is shown as
  // such.
  const recipientCount = useRecipientCount(channel, form.values);

  // A text of spaces alone can't be sent. A variable chip adds its key at the end of the text, not
  // at the cursor, and starts from the values the form passes in, so presses in quick succession
  // build on each other.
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

/**
 * Measures the text with its variables unfilled: '{{cari}}' counts as 8 characters though the name
 * put there may be longer, which is why the hint warns that the length can change.
 */
function lengthHint(text: string) {
  const { length, parts } = smsParts(text);
  return `${length} karakter · ${parts} SMS (değişkenler doldurulunca uzunluk değişebilir)`;
}

/**
 * Asks for field alone, so these parts can set single fields but neither submit the form nor
 * replace several values together.
 */
type FieldsProps = { form: Pick<Form<MessageValues>, 'field'> };

function FilterFields({ form }: FieldsProps) {
  const groups = useAccountGroups();
  const tags = useAccountTags();
  // Shared by the three pickers: one that is left empty or cleared reads as all.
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
  // The right side runs only if no chosen account has this id, so picking Ada, Akasya and Ada
  // again leaves two. The comparison is by id because a second pick may bring a different object.
  const add = (account: CurrentAccountRef) =>
    accounts.some(({ id }) => id === account.id) || onChange([...accounts, account]);
  // The picker's value stays null, which leaves it ready for the next account; the chosen ones
  // show as pills below, each with its own removal.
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
function AudiencePreview({ channel, values }: { channel: CampaignChannel; values: MessageValues }) {
  const { busy, run } = useAction();
  // Keeps the audience beside the text, so a result can be told from one that no longer applies.
  const [counted, setCounted] = useState<{ audience: string; text: string; failed?: boolean }>();
  const request = audienceOf(channel, values);
  // Serves as a key, as text compares by content where objects would not. It includes chosenBy
  // because a request without accounts means everybody, and so could equal that of an unset
  // filter.
  const audience = JSON.stringify([values.chosenBy, request]);

  const count = async () => {
    // Comes before the request, which would otherwise count everybody when no account is chosen.
    const error = accountsError(values);
    if (error) return setCounted({ audience, text: error, failed: true });
    const preview = await run('count', () => messageCampaigns.audience(request).fetch(), {
      fallback: 'Alıcılar hesaplanamadı.',
    });
    // The audience here is still that of the press. If an account is removed while the answer is
    // on its way, the result is stored under the old key and stays hidden. After a failed request
    // there is no preview, and the earlier result remains.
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
  /**
   * The caller replaces the text in any case but the subject only if the template has one, so a
   * typed subject outlasts a template without.
   */
  onPick: (template: { subject?: string | null; body: string }) => void;
};

/** Fills the message from a template; there is no field while there are none. */
function TemplateField({ channel, onPick }: TemplateFieldProps) {
  const templates = useQuery(messageTemplates.list(channel));
  // Only a list that has loaded and is empty hides the field. While it loads or after a failure
  // data is undefined, and the picker stays with the query as its source.
  if (templates.data?.length === 0) return null;
  // The value stays null since a template is copied, not linked: the same one can be picked again
  // to fill the text afresh.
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
