/*
 * Shows the two questions that a new user is asked on the home. Each card stands only while the
 * preferences are loaded and lack its answer; picking one saves it through update, and the card
 * disappears once the preferences contain it. If the save fails, the card stays and shows the
 * error.
 */
import { type PanelStyle, profilePatch, useAuth, useUserPreferences } from '@/data';
import { Muted, Notice, TextButton, useLocalAction } from '@/ui';
import { useMobileLayout } from '../mobile-layout';
import { PanelStylePicker } from '../panel-style-picker';
import { ProfileTiles } from '../profile-tiles';
import { TitledPanel } from './titled-panel';

/**
 * Handed to run as the message for a failed save.
 */
const fallback = 'Kaydedilemedi.';

/** Asks once where the menu shall stand, on devices that show it as a panel. */
export function PanelSetup() {
  const layout = useMobileLayout();
  const { preferences, loaded, update } = useUserPreferences();
  const { busy, error, run } = useLocalAction();
  // Without the test on loaded, a user who has long since answered would be asked again until the
  // preferences arrive. The return stands below the hooks because they must run on every render.
  if (layout === 'app' || !loaded || preferences.panelStyle) return null;

  const choose = (panelStyle: PanelStyle) =>
    run('style', () => update({ panelStyle }), { pending: 'Panel düzeni kaydediliyor', fallback });
  return (
    <TitledPanel title="Panelinizi seçin">
      <Muted>Menü yanda mı, üstte mi dursun? Sonra Menü › Kişiselleştirme'den değiştirebilirsiniz.</Muted>
      <PanelStylePicker onChange={choose} busy={busy !== null} />
      {error && <Notice tone="error">{error}</Notice>}
    </TitledPanel>
  );
}

/** Asks once what the user works on most. */
export function WorkspaceSetup() {
  const { user } = useAuth();
  const { preferences, loaded, update } = useUserPreferences();
  const { busy, error, run } = useLocalAction();
  if (!loaded || preferences.workspaceProfile) return null;

  // Serves both the tiles and the button for skipping. Skipping stores 'skipped' as an answer,
  // which is truthy, so the card does not come back.
  const save = (patch: Parameters<typeof update>[0]) =>
    run('profile', () => update(patch), { pending: null, fallback });
  return (
    <TitledPanel
      title={
        user?.firstName ? `${user.firstName}, sistemi size göre ayarlayalım` : 'Sistemi size göre ayarlayalım'
      }
    >
      <Muted>
        Odağınızı seçin; listeler ve menüler buna göre düzenlensin. Sonra Menü › Kişiselleştirme'den
        değiştirebilirsiniz.
      </Muted>
      <ProfileTiles onPick={(profile) => save(profilePatch(profile))} busy={busy !== null} />
      {error && <Notice tone="error">{error}</Notice>}
      <TextButton
        label="Şimdilik geç"
        underlined
        disabled={busy !== null}
        onPress={() => save({ workspaceProfile: 'skipped' })}
      />
    </TitledPanel>
  );
}
