/*
 * Edits the company's e-document settings: sender address, registration and the series for each
 * document type. The screen reads the settings first and mounts the form only with a loaded
 * record, because the form takes its starting values from it. Saving sends the whole record back
 * through the same API object that read it.
 */
import { useQuery } from '@/data';
import {
  EDOCUMENT_TYPE_LABELS,
  EDOCUMENT_TYPES,
  type EDocumentSettings,
  eDocumentSettingsSchema,
} from '@/domain';
import { eDocumentApi } from '@/features/e-documents/e-document-api';
import {
  CodeField,
  FieldRow,
  FormScreen,
  Muted,
  Panel,
  QueryScreen,
  SectionTitle,
  TextField,
  Toggle,
  useEditForm,
} from '@/ui';

/**
 * Asks for a fresh read, since the form later returns the complete record: starting from an old
 * copy could put back values that were changed elsewhere in the meantime. The form brings its own
 * FormScreen, so the query wrapper is told not to add a screen.
 */
export default function EDocumentSettingsScreen() {
  const query = useQuery(eDocumentApi.settings(), { fresh: true });
  return (
    <QueryScreen query={query} ownScreen={false}>
      {(settings) => <SettingsForm settings={settings} />}
    </QueryScreen>
  );
}

/**
 * A component of its own so that useEditForm runs only once the settings are there; hooks can't be
 * called conditionally inside the screen.
 */
function SettingsForm({ settings }: { settings: EDocumentSettings }) {
  const form = useEditForm({
    record: settings,
    query: eDocumentApi.settings(),
    // Also what the form doesn't show goes back to the service.
    initialValues: settings,
    schema: eDocumentSettingsSchema,
    submit: eDocumentApi.saveSettings,
    success: 'e-Belge ayarları kaydedildi.',
    fallback: 'Kaydedilemedi.',
  });
  // The series are one nested object with a text for each document type. An edit therefore copies
  // the other entries and replaces one: typing "abc" for EARSIV leaves the rest alone and stores
  // "ABC". Without the spread the other series would be lost. toUpperCase ignores the locale, so
  // "i" becomes "I" and not the Turkish "İ". Errors are looked up by path, such as series.EARSIV.
  // The example under the fields follows the typing: "ABC" gives ABC2026000000001, which is 3 + 4
  // + 9 = 16 characters.
  const { series } = form.values;

  return (
    <FormScreen form={form} stayOpen testID="e-document-settings">
      <Panel>
        <SectionTitle>Şirket adresi ve kimlik</SectionTitle>
        <Muted>
          Unvan, VKN ve vergi dairesi Şirket Bilgileri’nden gelir. Buradaki adres ve bilgiler e-belgelerde
          gönderici olarak yazılır.
        </Muted>
        <TextField label="Cadde / sokak" maxLength={200} {...form.field('street')} />
        <FieldRow>
          <TextField label="Bina no" maxLength={20} {...form.field('buildingNumber')} />
          <TextField label="İlçe" required maxLength={100} {...form.field('district')} />
        </FieldRow>
        <FieldRow>
          <TextField label="İl" required maxLength={100} {...form.field('city')} />
          <TextField
            label="Posta kodu"
            keyboardType="number-pad"
            maxLength={10}
            {...form.field('postalCode')}
          />
        </FieldRow>
        <TextField label="Telefon" keyboardType="phone-pad" maxLength={32} {...form.field('phone')} />
        <TextField label="E-posta" keyboardType="email-address" maxLength={200} {...form.field('email')} />
        <TextField label="Web sitesi" autoCapitalize="none" maxLength={200} {...form.field('website')} />
        <TextField label="MERSİS no" keyboardType="number-pad" maxLength={16} {...form.field('mersisNo')} />
        <TextField label="Ticaret sicil no" maxLength={30} {...form.field('tradeRegistryNo')} />
      </Panel>
      <Panel>
        <SectionTitle>Mükellefiyet ve gönderim</SectionTitle>
        <Toggle label="Şirket e-Fatura (ve e-İrsaliye) mükellefidir" {...form.field('eInvoiceRegistered')} />
        <Muted>
          Gönderim yöntemi: XML indir ve entegratör/GİB portalına yükle. Belgeler UBL-TR 1.2 biçiminde,
          imzasız üretilir; imza ve GİB iletimi özel entegratörünüzde yapılır.
        </Muted>
      </Panel>
      <Panel>
        <SectionTitle>Belge serileri (3 karakter)</SectionTitle>
        {EDOCUMENT_TYPES.map((type) => (
          <CodeField
            key={type}
            label={EDOCUMENT_TYPE_LABELS[type]}
            maxLength={3}
            value={series[type]}
            onChange={(typed) =>
              form.setValues((values) => ({ series: { ...values.series, [type]: typed.toUpperCase() } }))
            }
            error={form.errorOf(`series.${type}`)}
          />
        ))}
        <Muted>{`Belge numarası: seri + yıl + 9 haneli sıra (ör. ${series.EARSIV}2026000000001).`}</Muted>
      </Panel>
    </FormScreen>
  );
}
