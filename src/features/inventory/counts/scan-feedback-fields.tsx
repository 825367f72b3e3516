/*
 * Keeps the two feedback switches in state, shows them as toggles, and ties the loaded sounds to
 * the time the component is mounted. On mount the stored switches are read first and the sounds
 * are loaded after that; on unmount the sounds are released. A toggle changes the state at once
 * and then passes the new value to the device module, without waiting for it.
 */
import { useEffect, useState } from 'react';
import {
  type FeedbackSwitches,
  loadFeedbackPreferences,
  preloadFeedbackSounds,
  setSoundEnabled,
  setVibrateEnabled,
  unloadFeedbackSounds,
} from '@/devices/scan-feedback';
import { FoldedFields, joinTexts, Toggle } from '@/ui';

/** How scans are told by touch and ear, on every screen that scans. While it is drawn, they are. */
export function ScanFeedbackFields() {
  const [{ vibrate, sound }, setSwitches] = useState<FeedbackSwitches>({ vibrate: true, sound: true });
  useEffect(() => {
    let isOpen = true;
    const prepare = async () => {
      // A failed read gives null, so both switches stay on as they began, and the sounds are still
      // loaded.
      const stored = await loadFeedbackPreferences().catch(() => null);
      // Without this, a read that ends after unmount would load sounds again once the cleanup had
      // released them.
      if (!isOpen) return;
      if (stored) setSwitches(stored);
      await preloadFeedbackSounds();
    };
    prepare();
    return () => {
      isOpen = false;
      unloadFeedbackSounds();
    };
  }, []);

  // Merges into the last state, so a change to one switch keeps the other.
  const change = (changes: Partial<FeedbackSwitches>) => setSwitches((last) => ({ ...last, ...changes }));
  const switchedOn = joinTexts(vibrate && 'Titreşim', sound && 'Ses');
  return (
    <FoldedFields title="Tarama bildirimi" holds={switchedOn || 'Kapalı'}>
      <Toggle
        label="Tarama titreşimi"
        value={vibrate}
        onChange={(on) => {
          change({ vibrate: on });
          setVibrateEnabled(on);
        }}
      />
      <Toggle
        label="Tarama sesi"
        value={sound}
        onChange={(on) => {
          change({ sound: on });
          setSoundEnabled(on);
        }}
      />
    </FoldedFields>
  );
}
