/*
 * Sets up the gateway that collects online payments, or shows the stored setup to users who may
 * not change it. The gateway and the credentials typed for it move through the form as one value
 * and are flattened into the request on saving. Stored credentials are known here by their keys
 * alone, which is enough to mark fields as stored and to tell what is still missing. The update's
 * answer is written back to the query that the screen reads, so the form's checks follow what was
 * saved.
 */
import { CashAccountField } from '@/business/cash-account-field';
import {
  type CashAccount,
  finance,
  type PaymentGatewaySetting,
  Permission,
  setQueryData,
  usePermissions,
  useQuery,
} from '@/data';
import { shareText } from '@/devices/share';
import {
  MAX_INSTALLMENT_OPTIONS,
  PAYMENT_GATEWAY_INFO,
  type PaymentGateway,
  updatePaymentGatewaySettingRequestSchema,
} from '@/domain';
import {
  Button,
  ChoiceField,
  FormScreen,
  KeyValues,
  Muted,
  Panel,
  PickerField,
  QueryScreen,
  Screen,
  SecretField,
  SelectableText,
  showError,
  Toggle,
  useEditForm,
} from '@/ui';

export default function PaymentSettingsScreen() {
  const mayChange = usePermissions().can(Permission.SETTINGS_UPDATE);
  return (
    <QueryScreen query={useQuery(finance.paymentLinks.setting())} ownScreen={false}>
      {(setting) => (mayChange ? <SettingForm setting={setting} /> : <StoredSetting setting={setting} />)}
    </QueryScreen>
  );
}

const GATEWAY_LABELS = {
  IYZICO: PAYMENT_GATEWAY_INFO.IYZICO.label,
  PAYTR: PAYMENT_GATEWAY_INFO.PAYTR.label,
};
/**
 * Used as a field label in the form and as a key in the read-only list, so both views name the
 * account alike.
 */
const ACCOUNT_LABEL = 'Tahsilatların gireceği banka hesabı';

const installmentLabel = (count: number) => (count === 1 ? 'Tek çekim' : `${count} taksit`);
/**
 * The picker works with strings, so the counts are converted here and turned back with Number when
 * one is picked.
 */
const installments = MAX_INSTALLMENT_OPTIONS.map((count) => ({
  value: String(count),
  label: installmentLabel(count),
}));

/**
 * Limits the account field to bank accounts, in keeping with its label.
 */
const isBank = ({ kind }: CashAccount) => kind === 'BANK';

/** One value, so that what has been typed never goes to another gateway that a colleague has chosen meanwhile. */
type Gateway = {
  provider: PaymentGateway;
  /** What has been typed, by the keys of the gateway's fields. */
  credentials: Record<string, string>;
};

/**
 * Begins without credentials each time, so choosing another gateway drops what was typed for the
 * previous one. Without a provider it starts at IYZICO.
 */
const gatewayOf = (provider?: PaymentGateway | null): Gateway => ({
  provider: provider ?? 'IYZICO',
  credentials: {},
});

type Values = {
  gateway: Gateway;
  testMode: boolean;
  isEnabled: boolean;
  cashAccountId: string | null;
  maxInstallment: number;
};

/**
 * Starts in test mode with payments switched off, so nothing is collected until someone turns both
 * around on purpose.
 */
const noSetting: Values = {
  gateway: gatewayOf(),
  testMode: true,
  isEnabled: false,
  cashAccountId: null,
  maxInstallment: 1,
};

/**
 * Stored keys belong to the gateway that was saved. If IYZICO is saved and PAYTR is picked in the
 * form, the list is empty, even if the two gateways have fields with equal keys.
 */
const storedKeysOf = ({ provider }: Gateway, setting: PaymentGatewaySetting) =>
  provider === setting.provider ? setting.storedCredentialKeys : [];

/** The fields without which the gateway takes no payment. */
const missingKeys = (gateway: Gateway, setting: PaymentGatewaySetting) =>
  PAYMENT_GATEWAY_INFO[gateway.provider].fields
    .filter(({ key }) => !gateway.credentials[key]?.trim() && !storedKeysOf(gateway, setting).includes(key))
    .map(({ label }) => label);

type SettingProps = { setting: PaymentGatewaySetting };

const About = () => (
  <Muted>
    Ödeme linkleri bu sağlayıcı üzerinden tahsil edilir. Kart bilgileri sağlayıcının güvenli sayfasında
    girilir. API anahtarlarını sağlayıcının mağaza panelinden alırsınız; anahtarlar şifreli saklanır ve bir
    daha gösterilmez.
  </Muted>
);

function SettingForm({ setting }: SettingProps) {
  const query = finance.paymentLinks.setting();
  const form = useEditForm({
    record: setting,
    query,
    initialValues: noSetting,
    // The record has the provider at its top level while the form nests it, so it is folded in
    // here with blank credentials.
    toValues: ({ provider }) => ({ gateway: gatewayOf(provider) }),
    // The reverse of the nesting: a gateway of PAYTR with its credentials becomes provider and
    // credentials beside testMode, isEnabled and the rest, which is the shape the schema receives.
    toRequest: ({ gateway, ...values }: Values) => ({ ...values, ...gateway }),
    schema: updatePaymentGatewaySettingRequestSchema,
    // Missing credentials stop the save only while payments are switched on, so an incomplete
    // setup can be stored as long as it is off. The error sits on the switch, not on the secret
    // fields.
    validate: ({ isEnabled, gateway }) => {
      // A field counts as supplied when text other than spaces is typed or its key is stored. With
      // two fields, one stored and nothing typed, the label of the other is returned. After a
      // change of gateway nothing counts as stored, so all its fields have to be typed.
      const missing = missingKeys(gateway, setting);
      return {
        isEnabled:
          isEnabled && missing.length > 0 && `Online ödemeyi açmak için girin: ${missing.join(', ')}.`,
      };
    },
    // The answer replaces the cached setting, so the stored keys are up to date by the time the
    // typed credentials are cleared.
    submit: async (request) => setQueryData(query, await finance.paymentLinks.updateSetting(request)),
    // The credentials are forgotten once they are saved.
    clearOnSave: true,
    success: 'Kaydedildi.',
    fallback: 'Ayarlar kaydedilemedi.',
  });
  // Read from the form and not from the saved setting, so the description, the secret fields and
  // the PayTR address follow a choice that has not been saved yet.
  const { gateway, maxInstallment } = form.values;
  const { provider, credentials } = gateway;
  const { description, fields } = PAYMENT_GATEWAY_INFO[provider];
  const storedKeys = storedKeysOf(gateway, setting);

  return (
    <FormScreen form={form} stayOpen testID="payment-settings">
      <About />
      <Panel>
        <ChoiceField
          label="Sağlayıcı"
          labels={GATEWAY_LABELS}
          value={provider}
          onChange={(next) => next !== provider && form.setValues({ gateway: gatewayOf(next) })}
        />
        <Muted>{description}</Muted>
        {fields.map(({ key, label }) => {
          // Tells the field that a value exists, though the value itself is not here to show; its
          // text stays blank until something new is typed.
          const isStored = storedKeys.includes(key);
          return (
            <SecretField
              key={key}
              label={label}
              stored={isStored}
              placeholder="Kayıtlı — değiştirmek için yeni değer girin"
              maxLength={500}
              value={credentials[key] ?? ''}
              onChange={(text) =>
                form.setValues({ gateway: { provider, credentials: { ...credentials, [key]: text } } })
              }
            />
          );
        })}
      </Panel>
      <Panel>
        <CashAccountField label={ACCOUNT_LABEL} filter={isBank} {...form.field('cashAccountId')} />
        <PickerField
          label="En fazla taksit"
          options={installments}
          value={String(maxInstallment)}
          onChange={(count) => form.setValues({ maxInstallment: Number(count) })}
          error={form.errorOf('maxInstallment')}
        />
        <Toggle
          label="Test modu"
          hint="Sağlayıcının test ortamı; gerçek para çekilmez."
          {...form.field('testMode')}
        />
        <Toggle
          label="Online ödeme açık"
          hint="Müşteriler linklerden ödeme yapabilir."
          {...form.field('isEnabled')}
        />
      </Panel>
      {provider === 'PAYTR' && <NotificationAddress setting={setting} />}
    </FormScreen>
  );
}

/** For those who may not change the settings. */
function StoredSetting({ setting }: SettingProps) {
  const { provider, cashAccountId, maxInstallment, testMode, isEnabled } = setting;
  // Needed just to turn the account id into a name, so it is not requested when no account is set.
  // Until it arrives, or if the id is not among the accounts, the name is undefined.
  const { data } = useQuery(finance.cash.summary(), { enabled: Boolean(cashAccountId) });
  return (
    <Screen testID="payment-settings">
      <About />
      <Panel>
        <KeyValues
          values={{
            Sağlayıcı: provider && GATEWAY_LABELS[provider],
            [ACCOUNT_LABEL]: data?.accounts.find(({ id }) => id === cashAccountId)?.name,
            'En fazla taksit': installmentLabel(maxInstallment),
            'Test modu': testMode ? 'Açık' : 'Kapalı',
            'Online ödeme': isEnabled ? 'Açık' : 'Kapalı',
          }}
        />
      </Panel>
      {provider === 'PAYTR' && <NotificationAddress setting={setting} />}
    </Screen>
  );
}

/** Where PayTR reports the payments, which it has to be told in its own panel. */
function NotificationAddress({ setting: { paytrNotificationUrl: url } }: SettingProps) {
  // The setting may come without an address; the panel is then left out, as its instruction would
  // have nothing to point at.
  if (!url) return null;
  const share = () => shareText(url).catch(() => showError('Adres paylaşılamadı.'));
  return (
    <Panel>
      <Muted>PayTR mağaza panelinde “Bildirim URL” alanına şunu girin:</Muted>
      <SelectableText small>{url}</SelectableText>
      <Button label="Adresi paylaş" variant="secondary" onPress={share} />
    </Panel>
  );
}
