/*
 * Shows the sheet in which a marketplace connection is set up, saved, tested and synced on demand.
 * The server's record sits in local state: it seeds the form, and the answer to a save replaces
 * it, which is what opens the test and sync buttons after a first save. Saving, testing and
 * syncing each begin by wiping the messages of the step before. Save waits while a test or sync
 * runs, and those two wait for a save and for each other.
 */
import { useState } from 'react';
import { entryOf, type Query } from '@/data';
import {
  ECOMMERCE_PLATFORM_LABELS,
  type MarketplaceApiSpec,
  type MarketplaceCredentialField,
  updateEcommerceIntegrationRequestSchema,
} from '@/domain';
import {
  BottomSheet,
  Button,
  ButtonRow,
  dateTime,
  joinTexts,
  MessageNotice,
  Muted,
  SecretField,
  TextField,
  Toggle,
  useEditForm,
  useLeaveForm,
  useLocalAction,
  VersionConflict,
} from '@/ui';
import {
  type ChannelIntegration,
  type ChannelSyncResult,
  type EcommerceChannel,
  ecommerceApi,
} from './ecommerce-api';

type Credentials = Readonly<Record<string, string>>;

/**
 * Narrows the channel's query to its integration: the entry is kept as it is but for `fetch`,
 * which passes its options on and picks one property from the answer.
 */
const integrationOf = (channelId: string): Query<ChannelIntegration> => {
  const channel = entryOf(ecommerceApi.channels(), channelId);
  return { ...channel, fetch: async (options) => (await channel.fetch(options)).integration };
};

/** A secret that is left empty stays as it is; anything else that is emptied is cleared. */
const changedCredentials = (credentials: Credentials, fields: readonly MarketplaceCredentialField[]) =>
  Object.fromEntries(
    fields
      .map(({ key, secret }) => ({ key, secret, value: (credentials[key] ?? '').trim() }))
      .filter(({ secret, value }) => !secret || value !== '')
      .map(({ key, value }) => [key, value]),
  );

type Values = Pick<ChannelIntegration, 'enabled' | 'autoSync' | 'pushStock'> & { credentials: Credentials };

const notConnected: Values = { enabled: true, autoSync: true, pushStock: false, credentials: {} };

type IntegrationSheetProps = { channel: EcommerceChannel; spec: MarketplaceApiSpec; onClose: () => void };

/** Connects a channel to its marketplace, and tries the connection. It stays open after each step. */
export function IntegrationSheet({ channel, spec, onClose }: IntegrationSheetProps) {
  const { id, platform } = channel;
  const [integration, setIntegration] = useState(channel.integration);
  const { configured, enabled } = integration;
  const form = useEditForm({
    record: integration,
    query: integrationOf(id),
    initialValues: notConnected,
    // A channel that isn't configured yet shows both switches on, as `false || !false` is true.
    // Once it is configured the stored value decides, so a connection that was switched off stays
    // off. Only public fields are filled in, so secrets start out blank.
    toValues: ({ configured, enabled, autoSync, publicFields }) => ({
      enabled: enabled || !configured,
      autoSync: autoSync || !configured,
      credentials: publicFields,
    }),
    schema: updateEcommerceIntegrationRequestSchema,
    // With a public field `a` and a secret `b` both blank, the request carries `{ a: '' }`: `a` is
    // cleared and `b` isn't mentioned. Keys that `spec.fields` doesn't list are left out.
    toRequest: ({ credentials, ...switches }) => ({
      ...switches,
      credentials: changedCredentials(credentials, spec.fields),
    }),
    submit: async (request) => setIntegration((await ecommerceApi.saveIntegration(id, request)).integration),
    // Secrets are forgotten once they are saved.
    clearOnSave: true,
    fallback: 'Kaydedilemedi.',
  });
  const { values } = form;
  const leaveForm = useLeaveForm(form);
  const { busy, run, error, setError } = useLocalAction();
  const [success, setSuccess] = useState<string>();
  const isBusy = form.busy || busy !== null;

  // The sheet shows `form.error ?? error`, so a form error left standing would hide that of a
  // later test or sync.
  const begin = () => {
    setSuccess(undefined);
    setError(null);
    form.setError(null);
  };
  const save = async () => {
    begin();
    if (await form.save()) setSuccess('Bağlantı ayarları kaydedildi.');
  };
  const test = async () => {
    begin();
    const answer = await run('test', () => ecommerceApi.testIntegration(id), {
      fallback: 'Bağlantı denenemedi.',
    });
    setSuccess(answer?.message);
  };
  // A sync can succeed in part: with even one error in the result, the whole text, counts
  // included, is shown as an error.
  const sync = async () => {
    begin();
    const result = await run('sync', () => ecommerceApi.sync(id), {
      fallback: 'Senkron başarısız.',
    });
    if (!result) return;
    if (result.errors.length > 0) setError(syncText(result));
    else setSuccess(syncText(result));
  };

  // While the connection is off, the auto-sync toggle shows off too, but the form keeps its value:
  // with `enabled` false and `autoSync` true it reads off, and comes back on with the connection.
  return (
    <BottomSheet
      visible
      title={`${ECOMMERCE_PLATFORM_LABELS[platform]} API bağlantısı`}
      onClose={() => leaveForm(onClose)}
      error={form.error ?? error}
      footer={
        <>
          {success && <MessageNotice tone="success" text={success} />}
          <Button label="Kaydet" loading={form.busy} disabled={busy !== null} onPress={save} />
        </>
      }
    >
      <VersionConflict conflict={form.conflict} />
      <Muted>
        {`Bilgiler ${spec.where} ekranındadır. Şifreli saklanır; gizli alanlar bir daha gösterilmez, değiştirmek istemiyorsanız boş bırakın.`}
      </Muted>
      {spec.fields.map(({ key, label, secret, optional, hint }) => {
        const field = {
          label,
          hint,
          required: !optional,
          maxLength: 500,
          value: values.credentials[key] ?? '',
          // Spreads the other credentials back in, because the patch holds a whole new
          // `credentials` object: without the spread, typing in one field would lose the rest.
          onChange: (text: string) =>
            form.setValues(({ credentials }) => ({ credentials: { ...credentials, [key]: text } })),
        };
        return secret ? (
          <SecretField key={key} {...field} stored={configured} />
        ) : (
          <TextField key={key} {...field} autoCapitalize="none" autoCorrect={false} />
        );
      })}
      <Toggle label="Bağlantı açık" {...form.field('enabled')} />
      <Toggle
        label="Siparişleri 15 dakikada bir otomatik çek"
        {...form.field('autoSync')}
        value={values.enabled && values.autoSync}
      />
      {spec.pushStock && (
        <Toggle
          label="Her senkronda stok ve kanal fiyatını pazaryerine gönder"
          {...form.field('pushStock')}
        />
      )}
      <Muted>{`Son senkron: ${lastSyncText(integration)}`}</Muted>
      <ButtonRow>
        <Button
          label="Bağlantıyı test et"
          variant="secondary"
          loading={busy === 'test'}
          disabled={!configured || isBusy}
          onPress={test}
        />
        <Button
          label="Siparişleri şimdi çek"
          variant="secondary"
          loading={busy === 'sync'}
          disabled={!enabled || isBusy}
          onPress={sync}
        />
      </ButtonRow>
    </BottomSheet>
  );
}

const lastSyncText = ({ lastSyncAt, lastSyncStatus, lastSyncMessage }: ChannelIntegration) =>
  lastSyncAt
    ? joinTexts(dateTime(lastSyncAt), lastSyncStatus === 'OK' ? 'Başarılı' : 'Hata', lastSyncMessage)
    : 'henüz yapılmadı';

const MOST_ERRORS = 3;

/**
 * 12 orders read, 3 new and 9 updated give "12 sipariş okundu, 3 yeni, 9 güncellendi." The stock
 * part is left out only when `stockPushed` is undefined, so a push of 0 products is still told. Of
 * five errors, the first three are listed.
 */
function syncText({ fetched, created, updated, stockPushed, errors }: ChannelSyncResult): string {
  const done = [
    `${fetched} sipariş okundu`,
    `${created} yeni`,
    `${updated} güncellendi`,
    ...(stockPushed === undefined ? [] : [`${stockPushed} ürünün stok/fiyatı gönderildi`]),
  ];
  const failed = errors.length > 0 ? ` Hatalar: ${joinTexts(...errors.slice(0, MOST_ERRORS))}` : '';
  return `${done.join(', ')}.${failed}`;
}
