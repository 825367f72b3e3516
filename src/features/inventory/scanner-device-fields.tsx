/*
 * Renders the inputs of a scanner profile and works out what changes when its make does. The form
 * owns the values; the make, the input mode and the terminator among them decide which further
 * fields appear. Picking a make goes through `withBrand`, which replaces the whole profile at once
 * instead of the make alone. The sheet around the fields uses the same function to go back to a
 * make's defaults.
 */
import { Text } from '@/design-system';
import {
  INPUT_MODE_LABELS,
  SCANNER_BRANDS,
  type ScannerBrandKey,
  type ScannerDevice,
  scannerBrandInfo,
  scannerBrandName,
  scannerDeviceSchema,
  TERMINATOR_LABELS,
} from '@/domain';
import {
  ChoiceChips,
  type Form,
  kitStyles,
  Panel,
  PickerField,
  SectionTitle,
  TextField,
  Toggle,
  WholeNumberField,
} from '@/ui';

const brandOptions = SCANNER_BRANDS.map(({ key, label }) => ({ value: key, label }));

/** The profile with what a make brings along; a name that the user has given stays. */
export function withBrand(device: ScannerDevice, brand: ScannerBrandKey): ScannerDevice {
  // The order of the spread matters: the make's defaults override the profile's settings, and what
  // they do not name survives. `brand`, `autoAssign` and `name` come last so that no default can
  // replace them. Automatic assignment is only ever kept, never switched on, and falls away for a
  // make with nothing to match.
  const { defaults, match } = scannerBrandInfo(brand);
  // A blank name, or one equal to the old make's name, counts as not given. A profile called
  // "Sunmi" under that make takes the next make's name, while "Kasa" stays "Kasa".
  const isNamedByUser = device.name.trim() && device.name !== scannerBrandName(device.brand);
  return {
    ...device,
    ...defaults,
    brand,
    autoAssign: device.autoAssign && match.length > 0,
    name: isNamedByUser ? device.name : scannerBrandName(brand),
  };
}

export function ScannerDeviceFields({ form }: { form: Form<ScannerDevice, void> }) {
  // These decide what is shown. The camera needs none of the reader settings, and the silence in
  // milliseconds matters only when no key ends the code. A field that is hidden keeps its value in
  // the form, even an emptied one, so saving has to cope with that.
  const { brand, inputMode, terminator } = form.values;
  // An empty `match` means that devices of this make cannot be recognised, so the toggle for
  // automatic assignment is left out, by the same condition as in `withBrand`.
  const { match, setup } = scannerBrandInfo(brand);
  // Lengths and number limits are read from the schema, so that the inputs and the validation
  // cannot drift apart. A text without a limit yields null, which the `maxLength` prop does not
  // take, hence `?? undefined`.
  const { name, note, prefix, suffix, idleMs, minLength } = scannerDeviceSchema.shape;
  return (
    <>
      <TextField
        label="Cihaz adı"
        required
        maxLength={name.maxLength ?? undefined}
        placeholder="ör. Depo 1 el terminali"
        {...form.field('name')}
      />
      <PickerField
        label="Cihaz / marka profili"
        options={brandOptions}
        value={brand}
        onChange={(chosen) => form.setValues(withBrand(form.values, scannerBrandInfo(chosen).key))}
      />
      <Panel>
        <SectionTitle>Cihazda yapılacak ayar</SectionTitle>
        {setup.map((step, index) => (
          <Text key={step} style={kitStyles.body}>
            {`${index + 1}. ${step}`}
          </Text>
        ))}
      </Panel>
      <SectionTitle>Okuma şekli</SectionTitle>
      <ChoiceChips label="Okuma şekli" labels={INPUT_MODE_LABELS} {...form.field('inputMode')} />
      {inputMode !== 'camera' && (
        <>
          <PickerField
            label="Sonlandırıcı (okuyucunun kod sonuna eklediği tuş)"
            labels={TERMINATOR_LABELS}
            {...form.field('terminator')}
          />
          {terminator === 'none' && (
            <WholeNumberField
              label="Kod bitti sayılacak sessizlik (ms)"
              hint="Genelde 80–150 ms. Kodlar bölünüyorsa artırın."
              limits={idleMs}
              {...form.field('idleMs')}
            />
          )}
          <TextField
            label="Atılacak önek"
            hint="Okuyucu kodun başına sabit bir şey ekliyorsa (ör. ]E0)."
            autoCapitalize="none"
            autoCorrect={false}
            maxLength={prefix.maxLength ?? undefined}
            {...form.field('prefix')}
          />
          <TextField
            label="Atılacak sonek"
            autoCapitalize="none"
            autoCorrect={false}
            maxLength={suffix.maxLength ?? undefined}
            {...form.field('suffix')}
          />
          <WholeNumberField label="En az kod uzunluğu" limits={minLength} {...form.field('minLength')} />
          <Toggle label="Kodu büyük harfe çevir" {...form.field('uppercase')} />
          <Toggle
            label="Okurken ekran klavyesini gizle"
            hint="El terminalinde tetikle okurken klavye ekranı kapatmaz."
            {...form.field('hideKeyboard')}
          />
        </>
      )}
      {match.length > 0 && (
        <Toggle
          label={`${scannerBrandName(brand)} terminallerine otomatik ata`}
          hint="Bu üreticinin cihazları ilk açılışta bu tanımı kendiliğinden kullanır."
          {...form.field('autoAssign')}
        />
      )}
      <TextField
        label="Not"
        maxLength={note.maxLength ?? undefined}
        placeholder="ör. Depo 2 terminalleri"
        {...form.field('note')}
      />
    </>
  );
}
