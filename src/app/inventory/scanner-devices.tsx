/*
 * Manages the company's barcode scanner definitions and picks the one this device uses. Two levels
 * meet here: the definitions and their default are shared by the company, while the selected
 * scanner and the sound and vibration switches belong to the device. useScannerDevices supplies
 * the definitions, the selection and the resolved active scanner, which the panels below receive
 * as props. Changing definitions needs the settings right; choosing a scanner for this device and
 * opening a definition to test it do not.
 */
import { manufacturer, modelName } from 'expo-device';
import { useEffect, useState } from 'react';
import { Permission, usePermissions } from '@/data';
import { View } from '@/design-system';
import {
  type FeedbackSwitches,
  loadFeedbackPreferences,
  preloadFeedbackSounds,
  setSoundEnabled,
  setVibrateEnabled,
} from '@/devices/scan-feedback';
import {
  detectedBrand,
  removeScannerDevice,
  setActiveScanner,
  setDefaultScanner,
  useScannerDevices,
} from '@/devices/scanner-store';
import {
  CAMERA_DEVICE,
  INPUT_MODE_LABELS,
  newScannerDevice,
  type ResolvedScannerDevice,
  resolveScannerDevice,
  type ScannerDevice,
  type ScannerSettings,
  scannerBrandInfo,
  TERMINATOR_LABELS,
} from '@/domain';
import { ScannerDeviceSheet } from '@/features/inventory/scanner-device-sheet';
import {
  Badge,
  Button,
  Chip,
  ConfirmAction,
  dateTime,
  ErrorState,
  joinTexts,
  KeyValue,
  kitStyles,
  LoadingSkeleton,
  Muted,
  Notice,
  Panel,
  RecordCard,
  Screen,
  SectionTitle,
  s,
  Toggle,
  useAction,
} from '@/ui';

export default function ScannerDevicesScreen() {
  const { can } = usePermissions();
  const mayChange = can(Permission.SETTINGS_UPDATE);
  const scanners = useScannerDevices();
  // The active scanner is the one resolved for this device, the default is that of the company.
  // They may be the same definition, and its card then wears both badges.
  const { devices, defaultDeviceId, active, syncError } = scanners;
  const { busy, run } = useAction();
  // Raised only by pulling the screen down. The retry in NoDevices calls scanners.refresh directly
  // and leaves this untouched.
  const [refreshing, setRefreshing] = useState(false);
  // Undefined means the sheet is closed. isNew tells the sheet whether the device is a fresh
  // definition or one from the list, as both have the same type.
  const [open, setOpen] = useState<{ device: ScannerDevice; isNew: boolean }>();
  // Holds the whole definition, not just its id, because the question shows the name.
  const [deleting, setDeleting] = useState<ScannerDevice>();

  const refresh = async () => {
    setRefreshing(true);
    await scanners.refresh();
    setRefreshing(false);
  };
  // The device id doubles as the key of the action, so only the button on that card shows as busy.
  const makeDefault = ({ id }: ScannerDevice) =>
    run(id, () => setDefaultScanner(id), {
      success: 'Varsayılan tanım güncellendi.',
      fallback: 'Kaydedilemedi.',
    });
  // Starts from the settings of the recognised brand, or from 'generic' on a device that is not
  // recognised. This only opens the sheet.
  const add = () => setOpen({ device: newScannerDevice(detectedBrand() ?? 'generic'), isNew: true });

  return (
    <Screen
      refreshing={refreshing}
      onRefresh={refresh}
      footer={mayChange && <Button label="Okuyucu tanımı ekle" onPress={add} />}
      testID="scanner-devices"
    >
      <Muted>
        Okuyucu tanımları şirket genelinde merkezi tutulur ve tüm telefon / el terminallerine dağıtılır (web
        ve masaüstünde Ayarlar › Barkod Okuyucular). Okuyucunun kendi ayarlarında çıkış modu “klavye” ve sonek
        “Enter” olmalıdır (tanımdaki kurulum adımları).
      </Muted>
      <ThisDevice {...scanners} />
      {syncError && <Notice tone="warning">{syncError}</Notice>}

      <SectionTitle>Bu cihazda kullanılacak okuyucu</SectionTitle>
      <Muted>
        Seçim yalnız bu cihazı etkiler. “Otomatik” seçiliyse üreticisine atanan tanım ya da şirket varsayılanı
        kullanılır.
      </Muted>
      <ScannerChoice settings={scanners} selectedId={scanners.selectedId} />

      <SectionTitle>Şirketin okuyucu tanımları</SectionTitle>
      {devices.length === 0 && <NoDevices {...scanners} mayChange={mayChange} />}
      {devices.map((device) => (
        <RecordCard
          key={device.id}
          title={device.name}
          lines={[
            <Badges
              key="badges"
              isActive={device.id === active.id}
              isDefault={device.id === defaultDeviceId}
            />,
            describe(device),
            device.note,
          ]}
          actions={[
            {
              label: mayChange ? 'Düzenle / test et' : 'Ayarları gör / test et',
              onPress: () => setOpen({ device, isNew: false }),
            },
            mayChange &&
              device.id !== defaultDeviceId && {
                label: 'Şirket varsayılanı yap',
                inSight: true,
                busy: busy === device.id,
                onPress: () => makeDefault(device),
              },
            mayChange && { label: 'Sil', destructive: true, onPress: () => setDeleting(device) },
          ]}
          testID={`scanner-${device.id}`}
        />
      ))}

      <FeedbackSection />

      {open && <ScannerDeviceSheet {...open} mayChange={mayChange} onClose={() => setOpen(undefined)} />}
      {deleting && (
        <ConfirmAction
          visible
          title={`“${deleting.name}” silinsin mi?`}
          description="Tanım tüm cihazlardan kaldırılır; bu tanımı kullanan cihazlar şirket varsayılanına döner."
          confirmLabel="Sil"
          destructive
          action={() => removeScannerDevice(deleting.id)}
          success="Tanım silindi."
          fallback="Silinemedi."
          onClose={() => setDeleting(undefined)}
        />
      )}
    </Screen>
  );
}

/**
 * Taken from the hook's return type, so the parts below follow it when it changes.
 */
type Scanners = ReturnType<typeof useScannerDevices>;

/**
 * Being a Record over all sources, it stops compiling when a source is added without a text.
 */
const SOURCE_TEXTS: Record<ResolvedScannerDevice['source'], string> = {
  selected: 'bu cihazda seçildi',
  auto: 'üreticiye göre otomatik atandı',
  default: 'şirket varsayılanı',
  detected: 'üreticinin hazır ayarları',
  camera: 'tanım yok',
};

/**
 * Shows what was detected beside what is in effect, as the two can differ: a recognised brand does
 * not prevent another scanner from being selected. If both maker and model are unknown, the first
 * line is a bare dash, because trim removes the space after it.
 */
function ThisDevice({ active, source, updatedAt }: Scanners) {
  const brand = detectedBrand();
  return (
    <Panel>
      <KeyValue label="Bu cihaz" value={`${manufacturer ?? '—'} ${modelName ?? ''}`.trim()} />
      <KeyValue
        label="Algılanan profil"
        value={brand ? scannerBrandInfo(brand).label : 'Bilinen el terminali değil'}
      />
      <KeyValue
        label="Etkin okuyucu"
        value={joinTexts(active.name, INPUT_MODE_LABELS[active.inputMode])}
        emphasize
      />
      <Muted>
        {joinTexts(
          `Kaynak: ${SOURCE_TEXTS[source]}`,
          updatedAt && `Tanımlar ${dateTime(updatedAt)} tarihinde güncellendi`,
        )}
      </Muted>
    </Panel>
  );
}

/**
 * selectedId comes separately because ScannerSettings is also what automaticName resolves without
 * a selection.
 */
type ScannerChoiceProps = { settings: ScannerSettings; selectedId: string | null };

function ScannerChoice({ settings, selectedId }: ScannerChoiceProps) {
  // The id null stands for automatic. It matches a selectedId of null, so that chip is marked when
  // nothing was chosen, and pressing it passes null to setActiveScanner. The camera is offered
  // even if the company has no definitions.
  const choices = [
    { id: null, name: `Otomatik — ${automaticName(settings)}` },
    CAMERA_DEVICE,
    ...settings.devices,
  ];
  return (
    <View style={kitStyles.wrapRow}>
      {choices.map(({ id, name }) => (
        <Chip key={id} label={name} selected={id === selectedId} onPress={() => setActiveScanner(id)} />
      ))}
    </View>
  );
}

/** What this phone uses unless somebody chooses. */
function automaticName(settings: ScannerSettings): string {
  // Null in place of the selection gives the result as if nobody had chosen, so the "Otomatik"
  // chip names its scanner correctly while another chip is selected.
  const { device, source } = resolveScannerDevice(settings, null, detectedBrand());
  if (source === 'camera') return 'telefon kamerası';
  // Ready-made brand settings get a suffix to tell them from a company definition of the same
  // name.
  return source === 'detected' ? `${device.name} hazır ayarı` : device.name;
}

/**
 * Tells apart three reasons for an empty list. The order matters: before loading is done an empty
 * list proves nothing, and after a sync error it may not mean that no definitions exist. Only when
 * both are ruled out does it say there are none, with advice that depends on whether the reader
 * may add one.
 */
function NoDevices({ loaded, syncError, refresh, mayChange }: Scanners & { mayChange: boolean }) {
  if (!loaded) return <LoadingSkeleton />;
  if (syncError) return <ErrorState message="Okuyucu tanımları yüklenemedi." onRetry={refresh} />;
  return (
    <Muted>
      {mayChange
        ? 'Henüz tanım yok. Eklediğiniz tanımlar tüm cihazlara dağıtılır.'
        : 'Henüz tanım yok. Yöneticiniz Ayarlar › Barkod Okuyucular’dan ekleyebilir.'}
    </Muted>
  );
}

function Badges({ isActive, isDefault }: { isActive: boolean; isDefault: boolean }) {
  // Without this, a card with neither badge would still get an empty row with its padding.
  if (!isActive && !isDefault) return null;
  return (
    <View style={[kitStyles.wrapRow, { paddingVertical: s.xs }]}>
      {isActive && <Badge label="Bu cihazda etkin" tone="success" />}
      {isDefault && <Badge label="Varsayılan" tone="info" />}
    </View>
  );
}

/**
 * A camera read has no terminator, so that part is left out for it.
 */
const describe = ({ brand, inputMode, terminator, autoAssign }: ScannerDevice) =>
  joinTexts(
    scannerBrandInfo(brand).label,
    INPUT_MODE_LABELS[inputMode],
    inputMode !== 'camera' && `sonlandırıcı ${TERMINATOR_LABELS[terminator]}`,
    autoAssign && 'otomatik atanır',
  );

/**
 * Keeps its own copy of the two switches, starting with both on until the stored preferences
 * arrive. If they can't be read, both stay on.
 */
function FeedbackSection() {
  const [switches, setSwitches] = useState<FeedbackSwitches>({ sound: true, vibrate: true });
  useEffect(() => {
    loadFeedbackPreferences().then(setSwitches, () => {});
    // Not awaited, so the switches don't depend on the sounds being ready.
    preloadFeedbackSounds();
  }, []);

  // The switch moves at once and the preference is stored behind it, so the toggle never waits for
  // storage.
  const switchSound = (sound: boolean) => {
    setSwitches({ ...switches, sound });
    setSoundEnabled(sound).catch(() => {});
  };
  const switchVibration = (vibrate: boolean) => {
    setSwitches({ ...switches, vibrate });
    setVibrateEnabled(vibrate).catch(() => {});
  };
  return (
    <>
      <SectionTitle>Okuma geri bildirimi (bu cihaz)</SectionTitle>
      <Panel>
        <Toggle label="Okutunca ses çal" value={switches.sound} onChange={switchSound} />
        <Toggle label="Okutunca titreşim" value={switches.vibrate} onChange={switchVibration} />
      </Panel>
    </>
  );
}
