/*
 * Lets the user scan into a field and compares the text that arrived with the code that the given
 * profile makes of it. `HardwareScanInput` reports the two separately, through `onRaw` and
 * `onScan`, and each has its own state here. The input is mounted only after the start button has
 * been pressed, and stays for as long as the test does.
 */
import { type RefObject, useState } from 'react';
import { type ScrollView, View } from '@/design-system';
import { HardwareScanInput } from '@/devices/hardware-scan-input';
import { playFeedback } from '@/devices/scan-feedback';
import { type ScannerDevice, visibleScanRaw } from '@/domain';
import { Button, KeyValue, Notice, Panel, SectionTitle, s } from '@/ui';

type ScanTestProps = {
  device: ScannerDevice;
  /** What scrolls the test, which stands at its end. */
  scrollRef: RefObject<ScrollView | null>;
};

/** Shows what a scanner sends and what the app makes of it by the profile. */
export function ScanTest({ device, scrollRef }: ScanTestProps) {
  const [started, setStarted] = useState(false);
  // `undefined` means that nothing has arrived yet and keeps the notice up; an empty text counts
  // as arrived and shows as "(boş)".
  const [raw, setRaw] = useState<string>();
  const [code, setCode] = useState<string>();

  // Runs only for a code that passed the profile's rules. Too short a scan sets `raw` alone, and
  // until a first code is accepted the panel says that none could be read.
  const accept = (scanned: string) => {
    setCode(scanned);
    playFeedback('success');
  };
  // Runs whenever the test's layout changes, so the result panel scrolls into view as it appears.
  // Before the start it does nothing, or opening the sheet would jump to its end.
  const keepInSight = () => {
    if (started) scrollRef.current?.scrollToEnd();
  };
  return (
    <View onLayout={keepInSight} style={{ gap: s.md }}>
      <SectionTitle>Test</SectionTitle>
      {started ? (
        <HardwareScanInput
          device={device}
          keepFocus={false}
          onRaw={setRaw}
          onScan={accept}
          testID="scanner-test-input"
        />
      ) : (
        <Button
          label="Okuma testini başlat"
          variant="secondary"
          onPress={() => setStarted(true)}
          testID="scanner-test-start"
        />
      )}
      {started && raw === undefined && (
        <Notice>Bir barkodu okutun; gelen veri ve okunan kod burada görünür.</Notice>
      )}
      {raw !== undefined && (
        <Panel>
          <KeyValue label="Gelen ham veri" value={visibleScanRaw(raw) || '(boş)'} />
          <KeyValue
            label="Uygulamanın okuduğu kod"
            value={code ?? 'Okunamadı (en az uzunluk / önek-sonek ayarını kontrol edin)'}
            emphasize
          />
        </Panel>
      )}
    </View>
  );
}
