/*
 * Edits the settings of the Google Maps search, or shows them as stored to users who may not
 * update settings. Both views share the same explanatory texts and the provider record loaded
 * here. The form can also test the connection. The API key travels one way: it is sent when typed,
 * while the record tells the form merely whether one is stored.
 */
import { ProviderForm, ProviderTest, StoredProvider } from '@/business/provider-settings';
import { type MapsProvider, Permission, providers, usePermissions, useQuery } from '@/data';
import { mapsSettingsRequestSchema } from '@/domain';
import { QueryScreen, SecretField, TextField, useEditForm } from '@/ui';

const texts = {
  about:
    'İşletme Ara, Google “Places API (New)” kullanır. Google Cloud Console’da projenize Places API’yi açın, faturalandırmayı etkinleştirin ve yalnızca bu API’ye kısıtlı bir anahtar oluşturun. Arama başına Google ücretlendirmesi uygulanır.',
  switchLabel: 'İşletme Ara açık',
};

export default function GoogleMapsSettingsScreen() {
  const mayChange = usePermissions().can(Permission.SETTINGS_UPDATE);
  return (
    <QueryScreen query={useQuery(providers.maps.settings())} ownScreen={false}>
      {(provider) =>
        mayChange ? (
          <MapsForm provider={provider} />
        ) : (
          <StoredProvider
            provider={provider}
            {...texts}
            values={{ 'Varsayılan bölge': provider.config.defaultRegion }}
          />
        )
      }
    </QueryScreen>
  );
}

function MapsForm({ provider }: { provider: MapsProvider }) {
  const { hasSecret } = provider;
  const form = useEditForm({
    record: provider,
    query: providers.maps.settings(),
    initialValues: { apiKey: '', defaultRegion: '', isActive: true },
    // The key field starts blank even when a key is stored. The switch starts on for a provider
    // not configured yet, and afterwards follows the record: configured and inactive gives false,
    // not configured and inactive gives true.
    toValues: ({ config, configured, isActive }) => ({
      apiKey: '',
      defaultRegion: config.defaultRegion ?? '',
      isActive: isActive || !configured,
    }),
    schema: mapsSettingsRequestSchema,
    // A key is demanded only when the search is switched on and none is stored. Settings can thus
    // be saved while it is off, or with the field left blank to go on with the stored key. A key
    // made of spaces counts as blank.
    validate: ({ apiKey, isActive }) => ({
      apiKey: isActive && !hasSecret && !apiKey.trim() && 'Açmak için API anahtarını girin.',
    }),
    submit: providers.maps.save,
    clearOnSave: true,
    success: 'Kaydedildi.',
    fallback: 'Kaydedilemedi.',
  });
  return (
    <ProviderForm
      provider={provider}
      {...texts}
      form={form}
      test={<ProviderTest kind="maps" label="Bağlantıyı dene" success="Google Maps bağlantısı çalışıyor." />}
      testID="maps-settings"
    >
      <SecretField
        label={hasSecret ? 'API anahtarı (değiştirmek için girin)' : 'API anahtarı'}
        required
        stored={hasSecret}
        maxLength={200}
        {...form.field('apiKey')}
      />
      <TextField
        label="Varsayılan bölge"
        maxLength={100}
        placeholder="ör. Konya"
        {...form.field('defaultRegion')}
      />
    </ProviderForm>
  );
}
