/*
 * Edits how thermal labels are printed and prints a test label. The settings are a part of the
 * user's preferences: the form starts from them, and saving writes back just that part. Most
 * controls send their new value through change(), which cleans the whole set before it reaches the
 * form; the content toggles bind to the form directly. A test print uses what stands in the form,
 * so a layout can be tried before it is saved.
 */
import { useUserPreferences } from '@/data';
import { Keyboard, View } from '@/design-system';
import { printLabels } from '@/devices/label-printing';
import {
  PRINT_FONT_FAMILIES,
  type PriceLabelItem,
  printFont,
  sanitizeThermalSettings,
  type ThermalLabelSettings,
  thermalLabelSettingsSchema,
} from '@/domain';
import { MeasureField } from '@/features/inventory/measure-field';
import {
  Button,
  Chip,
  ErrorState,
  FormError,
  kitStyles,
  LoadingSkeleton,
  Muted,
  Panel,
  PickerField,
  Screen,
  SectionTitle,
  Toggle,
  useAction,
  useForm,
} from '@/ui';

/**
 * The net and gross prices differ, so a test label can show which of the two is printed.
 */
const TEST_ITEM: PriceLabelItem = {
  name: 'Deneme ürünü 1 kg',
  code: 'URN-001',
  barcode: '8690000000012',
  unitCode: 'AD',
  price: '100.00',
  priceGross: '120.00',
  currency: 'TRY',
};

/**
 * The picker works with strings, so the width is turned into one for display and back into a
 * number on change. That handler knows only '58' and takes everything else as 80; a further roll
 * needs a change there as well.
 */
const ROLLS = [
  { value: '80', label: '80 mm' },
  { value: '58', label: '58 mm' },
];

/** Width by height, in millimetres. */
const SIZES = [
  [58, 40],
  [50, 30],
  [40, 30],
  [80, 50],
  [72, 100],
] as const;

/**
 * The names are keys of the label settings. "as const" keeps them literal, so field(name) is
 * checked against the form instead of receiving any string.
 */
const CONTENTS = [
  ['showName', 'Ürün adı'],
  ['showPrice', 'Fiyat'],
  ['priceWithTax', 'Fiyat KDV dahil'],
  ['showBarcode', 'Barkod'],
  ['showCode', 'Ürün kodu'],
  ['showUnit', 'Birim'],
  ['showDate', 'Tarih'],
  ['showCompany', 'Şirket adı'],
] as const;

const FONTS = PRINT_FONT_FAMILIES.map(({ key, label }) => ({ value: key, label }));

export default function ThermalSettingsScreen() {
  const { preferences, loaded, error, offline, refresh, update } = useUserPreferences();
  // The hooks run before the check for loaded, as React needs them in the same order on every
  // render, including those that show only the skeleton.
  const form = useForm({
    initialValues: preferences.printSettings.thermal,
    schema: thermalLabelSettingsSchema,
    // Works from the preferences at the time of the update, not those of this render. The spread
    // keeps the other print settings, which would otherwise be lost when the thermal part is
    // replaced.
    submit: (thermal) => update((now) => ({ printSettings: { ...now.printSettings, thermal } })),
    success: 'Termal etiket ayarları kaydedildi.',
    fallback: 'İşlem tamamlanamadı.',
  });
  const { busy, run } = useAction();

  const { values, field } = form;
  // The new values are merged first and cleaned together, because limits may depend on one
  // another: a narrower roll can affect a label width that nobody touched. It builds on the values
  // of this render, so things that belong together must go in one call.
  const change = (changes: Partial<ThermalLabelSettings>) =>
    form.setValues(sanitizeThermalSettings({ ...values, ...changes }));

  // A press leaves the field that is being typed in, so that it shows what counts.
  const save = () => {
    Keyboard.dismiss();
    form.save();
  };
  const printTest = () => {
    Keyboard.dismiss();
    // The form's current values are used, saved or not, with copies forced to 1: a setting of 20
    // copies still prints one test label.
    run('print', () => printLabels([TEST_ITEM], { ...values, copies: 1 }), {
      fallback: 'İşlem tamamlanamadı.',
    });
  };

  // Without loaded preferences there is nothing true to edit, so the form is held back. An error
  // offers a retry; otherwise the skeleton shows.
  if (!loaded) {
    return (
      <Screen>
        {error ? (
          <ErrorState message={error} offline={offline} onRetry={refresh} />
        ) : (
          <LoadingSkeleton rows={6} />
        )}
      </Screen>
    );
  }
  return (
    <Screen
      footer={
        <>
          <FormError form={form} />
          <Button
            label="Kaydet"
            disabled={!form.dirty}
            loading={form.busy}
            onPress={save}
            testID="thermal-save"
          />
          <Button
            label="Deneme etiketi yazdır"
            variant="secondary"
            loading={busy !== null}
            onPress={printTest}
          />
        </>
      }
    >
      <Panel>
        <SectionTitle>Yazıcı</SectionTitle>
        <Muted>
          Android’de yazıcı her baskıda sistem penceresinden seçilir. Bluetooth/Wi-Fi termal yazıcınız listede
          görünmüyorsa üreticinin “yazdırma hizmeti” eklentisini kurun veya etiketi “PDF olarak paylaş” ile
          yazıcının uygulamasına gönderin.
        </Muted>
      </Panel>

      <Panel>
        <SectionTitle>Rulo ve etiket ölçüsü</SectionTitle>
        <PickerField
          label="Rulo genişliği"
          options={ROLLS}
          value={String(values.printerWidthMm)}
          onChange={(width) => change({ printerWidthMm: width === '58' ? 58 : 80 })}
        />
        <View style={kitStyles.wrapRow}>
          {SIZES.filter(([width]) => width <= values.printerWidthMm).map(([width, height]) => (
            <Chip
              key={`${width}×${height}`}
              label={`${width}×${height} mm`}
              selected={width === values.labelWidthMm && height === values.labelHeightMm}
              onPress={() => {
                Keyboard.dismiss();
                // Width and height go in one call. With two calls, the second would start from the
                // old values and put the previous width back.
                change({ labelWidthMm: width, labelHeightMm: height });
              }}
            />
          ))}
        </View>
        <MeasureField
          label="Etiket eni (mm)"
          value={values.labelWidthMm}
          onChange={(labelWidthMm) => change({ labelWidthMm })}
          testID="thermal-width"
        />
        <MeasureField
          label="Etiket boyu (mm)"
          value={values.labelHeightMm}
          onChange={(labelHeightMm) => change({ labelHeightMm })}
        />
        <MeasureField label="Kopya sayısı" value={values.copies} onChange={(copies) => change({ copies })} />
      </Panel>

      <Panel>
        <SectionTitle>Etikette ne yazsın</SectionTitle>
        {CONTENTS.map(([name, label]) => (
          <Toggle key={name} label={label} {...field(name)} />
        ))}
      </Panel>

      <Panel>
        <SectionTitle>Yazı ve barkod</SectionTitle>
        <PickerField
          label="Yazı tipi"
          options={FONTS}
          value={values.fontFamily}
          onChange={(key) => change({ fontFamily: printFont(key).key })}
        />
        <MeasureField
          label="Ad yazı boyutu (pt)"
          value={values.nameFontSize}
          onChange={(nameFontSize) => change({ nameFontSize })}
        />
        <MeasureField
          label="Fiyat yazı boyutu (pt)"
          value={values.priceFontSize}
          onChange={(priceFontSize) => change({ priceFontSize })}
        />
        <MeasureField
          label="Barkod yüksekliği (mm)"
          value={values.barcodeHeightMm}
          onChange={(barcodeHeightMm) => change({ barcodeHeightMm })}
        />
      </Panel>
    </Screen>
  );
}
