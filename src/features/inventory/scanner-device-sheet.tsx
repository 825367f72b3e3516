/*
 * Puts the profile's fields and the scan test into one sheet, which either saves or only shows.
 * Both forms of the sheet use the same form state, and the test gets the current values, so a
 * setting can be tried before it is saved. One scroll ref is shared by the sheet and the test,
 * which uses it to bring its results into view.
 */
import { useRef, useState } from 'react';
import { type ScrollView, StyleSheet, View } from '@/design-system';
import { saveScannerDevice } from '@/devices/scanner-store';
import { type ScannerDevice, scannerBrandInfo, scannerDeviceSchema } from '@/domain';
import { BottomSheet, FormSheet, kitStyles, LinkRow, Notice, s, Toggle, useForm, withinLimits } from '@/ui';
import { ScanTest } from './scan-test';
import { ScannerDeviceFields, withBrand } from './scanner-device-fields';

type ScannerDeviceSheetProps = {
  device: ScannerDevice;
  isNew: boolean;
  mayChange: boolean;
  onClose: () => void;
};

/** Edits a scanner profile of the company, and lets anybody try it out. */
export function ScannerDeviceSheet({ device, isNew, mayChange, onClose }: ScannerDeviceSheetProps) {
  const scrollRef = useRef<ScrollView>(null);
  const [useHere, setUseHere] = useState(true);
  const form = useForm({
    initialValues: device,
    schema: scannerDeviceSchema,
    // Brings both numbers within their limits before sending. Their fields may be hidden when they
    // hold no valid value, and the user could then not see what blocks the save. An emptied
    // silence goes out as 40, for example.
    toRequest: (values) => ({
      ...values,
      idleMs: withinLimits(values.idleMs, scannerDeviceSchema.shape.idleMs),
      minLength: withinLimits(values.minLength, scannerDeviceSchema.shape.minLength),
    }),
    // `useHere` starts as true even when an existing profile is edited, where its toggle is not
    // shown; `isNew` keeps such an edit from changing this device's choice.
    submit: (changed) => saveScannerDevice(changed, isNew && useHere),
    success: 'Tanım kaydedildi; tüm cihazlara dağıtılır.',
    fallback: 'Tanım kaydedilemedi.',
  });
  const { values } = form;
  // False for the camera, which renders nothing.
  const test = values.inputMode !== 'camera' && <ScanTest device={values} scrollRef={scrollRef} />;

  // The test stands outside the disabled view, so it still works for users who may only look.
  if (!mayChange) {
    return (
      <BottomSheet visible title={device.name} onClose={onClose} scrollRef={scrollRef}>
        <Notice>
          Tanımı yalnız ayar yetkisi olan kullanıcılar değiştirebilir. Okuma testini yine de yapabilirsiniz.
        </Notice>
        <View aria-disabled style={[kitStyles.locked, styles.readOnly]}>
          <ScannerDeviceFields form={form} />
        </View>
        {test}
      </BottomSheet>
    );
  }
  // Going back to the defaults applies the current make once more, so a name that the user has
  // given survives it.
  return (
    <FormSheet
      title={isNew ? 'Okuyucu tanımı ekle' : 'Okuyucu tanımını düzenle'}
      form={form}
      canSave={values.name.trim() !== ''}
      onClose={onClose}
      scrollRef={scrollRef}
    >
      <ScannerDeviceFields form={form} />
      {isNew && <Toggle label="Kaydedince bu cihazda kullan" value={useHere} onChange={setUseHere} />}
      <LinkRow
        title="Varsayılanlara dön"
        subtitle={scannerBrandInfo(values.brand).label}
        onPress={() => form.setValues(withBrand(values, values.brand))}
      />
      {test}
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  readOnly: { gap: s.md },
});
