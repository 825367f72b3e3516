/*
 * Lets the user switch home shortcuts on and off in a draft, which is stored only on saving. The
 * toggles and the save button wait until both the preferences and the permissions have arrived.
 */
import { useState } from 'react';
import { usePermissions, useUserPreferences, useWorkPrefs } from '@/data';
import { Button } from '@/design-system';
import { type HomeShortcut, type HomeShortcutKey, MAX_HOME_SHORTCUTS } from '@/domain';
import { BottomSheet, ErrorState, LoadingSkeleton, Toggle, useLocalAction } from '@/ui';

type ShortcutSheetProps = { available: readonly HomeShortcut[]; onClose: () => void };

export function ShortcutSheet({ available, onClose }: ShortcutSheetProps) {
  const permissions = usePermissions();
  const preferences = useUserPreferences();
  const { homeShortcuts, setHomeShortcuts } = useWorkPrefs();
  const { busy, error, run } = useLocalAction();
  // Undefined until the first toggle, so that until then the choice follows the saved shortcuts.
  const [draft, setDraft] = useState<HomeShortcutKey[]>();

  // Saved without them, the choice would lose what the user merely couldn't see.
  const ready = preferences.loaded && !permissions.loading && !permissions.error;
  const failure = permissions.error ?? preferences.error;

  // Saved keys that aren't available are left out here, and a save then writes the list without
  // them.
  const chosen = draft ?? homeShortcuts.filter((key) => available.some((shortcut) => shortcut.key === key));
  const choose = (key: HomeShortcutKey, on: boolean) => {
    // Taking the key out first prevents duplicates. A key switched on goes to the end, so with a
    // full list the slice cuts off that very key and its toggle stays off.
    const others = chosen.filter((other) => other !== key);
    setDraft(on ? [...others, key].slice(0, MAX_HOME_SHORTCUTS) : others);
  };
  const save = async () => {
    const saved = await run('save', async () => {
      await setHomeShortcuts(chosen);
      return true;
    });
    // Closes only if the action ran through to its true.
    if (saved) onClose();
  };

  return (
    <BottomSheet
      visible
      title="Kısayollarım"
      onClose={onClose}
      error={error}
      footer={ready && <Button label="Kaydet" loading={busy === 'save'} onPress={save} />}
    >
      {ready ? (
        available.map(({ key, label }) => (
          <Toggle key={key} label={label} value={chosen.includes(key)} onChange={(on) => choose(key, on)} />
        ))
      ) : failure ? (
        <ErrorState
          title="Kısayollarınız yüklenemedi"
          message={failure}
          offline={preferences.offline}
          onRetry={() => {
            // Only one of the two errors is shown, so both sources are loaded again.
            permissions.reload();
            preferences.refresh();
          }}
        />
      ) : (
        <LoadingSkeleton label="Kısayollarınız hazırlanıyor" />
      )}
    </BottomSheet>
  );
}
