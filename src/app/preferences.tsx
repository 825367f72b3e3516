/*
 * Lets users set the mobile layout, notification sound, theme, profile, important notifications
 * and digest. The layout belongs to the device and is set directly; the sections that take the
 * shared props store account preferences through one `save` function, which runs the update as a
 * named action with its own messages. Sections read the current preferences from the hook and keep
 * no copy of their own. The screen shows the layout choice even when the preferences fail to load.
 */
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import PanelLeft from 'lucide-react-native/icons/panel-left';
import Smartphone from 'lucide-react-native/icons/smartphone';
import Sparkles from 'lucide-react-native/icons/sparkles';
import Workflow from 'lucide-react-native/icons/workflow';
import { WorkDefaultsSection } from '@/account/work-defaults-section';
import {
  apiClient,
  DEFAULT_PANEL_STYLE,
  findProfile,
  PANEL_STYLES,
  Permission,
  type PreferencesChange,
  profilePatch,
  type UserPreferences,
  usePermissions,
  useUserPreferences,
} from '@/data';
import {
  DEFAULT_WORKSPACE_THEME,
  isImportantNotification,
  NOTIFICATION_TYPES,
  WORKSPACE_THEME_OPTIONS,
  type WorkspaceTheme,
} from '@/domain';
import { setMobileLayout, useMobileLayout } from '@/shell/mobile-layout';
import { NotificationSoundList } from '@/shell/notification-sound-list';
import { PanelStylePicker } from '@/shell/panel-style-picker';
import { ProfileTiles } from '@/shell/profile-tiles';
import {
  Button,
  ErrorState,
  type IconTone,
  type IconType,
  ListGroup,
  ListItem,
  LoadingSkeleton,
  Muted,
  Panel,
  Screen,
  SectionTitle,
  Toggle,
  useAction,
} from '@/ui';

/** What the sections show, and how they store a change under the name of its control. */
type SectionProps = {
  preferences: UserPreferences;
  /**
   * True while any save started on this screen is running, whichever section began it.
   */
  busy: boolean;
  /**
   * `control` names the running action, and `change` may be a plain patch or a function that works
   * the patch out from the current preferences.
   */
  save: (control: string, change: PreferencesChange, success: string) => void;
};

export default function PreferencesScreen() {
  const { preferences, loaded, error, offline, refresh, update } = useUserPreferences();
  const layout = useMobileLayout();
  const { can } = usePermissions();
  const { busy, run } = useAction();
  // Built once here and spread into the sections, so they share one action runner and the same
  // pending and failure texts.
  const section: SectionProps = {
    preferences,
    busy: busy !== null,
    save: (control, change, success) =>
      run(control, () => update(change), {
        pending: 'Tercih kaydediliyor',
        success,
        fallback: 'Kaydedilemedi.',
      }),
  };

  // The skeleton covers just the wait before a first result. Once there is an error without loaded
  // preferences, the code goes on to the layout section and an error with retry. If preferences
  // are loaded, an error does not hide them.
  if (!loaded && !error) {
    return (
      <Screen testID="preferences">
        <LoadingSkeleton />
      </Screen>
    );
  }
  return (
    <Screen testID="preferences">
      <MobileLayoutSection />
      {loaded ? (
        <>
          <SoundSection {...section} />
          <ThemeSection {...section} />
          {layout === 'panel' && <PanelStyleSection {...section} />}
          <WorkDefaultsSection />
          <ProfileSection {...section} />
          <ImportantTypesSection {...section} />
          {can(Permission.FINANCE_REPORT_VIEW) && <DigestSection {...section} />}
        </>
      ) : (
        error && <ErrorState message={error} offline={offline} onRetry={refresh} />
      )}
    </Screen>
  );
}

/**
 * Needs no preferences, which is why it can stand outside the `loaded` check. Choosing "panel"
 * also makes the panel style section appear above, since the screen reads the same layout hook.
 */
function MobileLayoutSection() {
  const layout = useMobileLayout();
  return (
    <>
      <SectionTitle>Mobil görünüm</SectionTitle>
      <ListGroup footer="Yalnızca bu cihazda geçerlidir.">
        <ListItem
          icon={Smartphone}
          tone="red"
          title="Uygulama görünümü"
          subtitle="Alt sekmeler, ortada büyük Tara düğmesi (önerilen)"
          selected={layout === 'app'}
          onPress={() => setMobileLayout('app')}
          testID="layout-app"
        />
        <ListItem
          icon={PanelLeft}
          title="Panel görünümü"
          subtitle="Web ve masaüstündeki gibi yan veya üst menü"
          selected={layout === 'panel'}
          onPress={() => setMobileLayout('panel')}
          testID="layout-panel"
        />
      </ListGroup>
    </>
  );
}

/**
 * The control name carries the chosen sound, so each choice is its own action. "off" is an
 * ordinary value of the same preference and differs here just in its success message.
 */
function SoundSection({ preferences, save }: SectionProps) {
  return (
    <>
      <SectionTitle>Bildirim sesi</SectionTitle>
      <Muted>
        Yeni bildirim gelince çalar; seçiminiz web ve masaüstünde de geçerli olur. Telefon sessizdeyse ses
        çalmaz.
      </Muted>
      <NotificationSoundList
        value={preferences.notificationSound}
        onChange={(notificationSound) =>
          save(
            `sound-${notificationSound}`,
            { notificationSound },
            notificationSound === 'off' ? 'Bildirim sesi kapatıldı.' : 'Bildirim sesi kaydedildi.',
          )
        }
      />
    </>
  );
}

/**
 * Typed by theme, so a theme added to the domain without an icon fails type checking; the entry is
 * spread straight into the list item.
 */
const THEME_ICONS: Record<WorkspaceTheme, { icon: IconType; tone: IconTone }> = {
  classic: { icon: LayoutGrid, tone: 'slate' },
  flow: { icon: Workflow, tone: 'blue' },
  simple: { icon: Sparkles, tone: 'green' },
};

function ThemeSection({ preferences, save }: SectionProps) {
  // The default applies when no theme is stored, so one row is marked even before the user has
  // chosen.
  const { workspaceTheme = DEFAULT_WORKSPACE_THEME } = preferences;
  return (
    <>
      <SectionTitle>Görünüm teması</SectionTitle>
      <Muted>
        Ekranların nasıl gruplandığını seçin; hiçbir özellik kapanmaz. Seçiminiz web ve masaüstünde de geçerli
        olur.
      </Muted>
      <ListGroup testID="workspace-theme">
        {WORKSPACE_THEME_OPTIONS.map(({ key, label, description }) => (
          <ListItem
            key={key}
            {...THEME_ICONS[key]}
            title={label}
            subtitle={description}
            selected={key === workspaceTheme}
            onPress={() => save(`theme-${key}`, { workspaceTheme: key }, `“${label}” teması uygulandı.`)}
            testID={`theme-${key}`}
          />
        ))}
      </ListGroup>
    </>
  );
}

function PanelStyleSection({ preferences, busy, save }: SectionProps) {
  return (
    <>
      <SectionTitle>Panel düzeni</SectionTitle>
      <Muted>Menünün nerede duracağını seçin. Seçiminiz web ve masaüstü panelinde de geçerli olur.</Muted>
      <PanelStylePicker
        value={preferences.panelStyle ?? DEFAULT_PANEL_STYLE}
        busy={busy}
        onChange={(panelStyle) => {
          // The picker hands back a key, so the label for the message is looked up in the style
          // list.
          const label = PANEL_STYLES.find(({ key }) => key === panelStyle)?.label;
          save('panel-style', { panelStyle }, `“${label}” uygulandı.`);
        }}
      />
    </>
  );
}

/**
 * Unlike the other sections it does not send a single field: `profilePatch` turns the picked
 * profile into the change to store. With no matching stored profile `findProfile` may give
 * nothing, and `?.` then leaves no tile selected.
 */
function ProfileSection({ preferences, busy, save }: SectionProps) {
  return (
    <>
      <SectionTitle>Çalışma profili</SectionTitle>
      <Muted>
        Odağınıza göre web ve masaüstünde menü sırası ve panel, mobilde işlem ve rapor listeleri düzenlenir.
      </Muted>
      <ProfileTiles
        value={findProfile(preferences.workspaceProfile)?.key}
        busy={busy}
        onPick={(profile) => save('profile', profilePatch(profile), `“${profile.label}” profili uygulandı.`)}
      />
    </>
  );
}

function ImportantTypesSection({ preferences, save }: SectionProps) {
  // Passes a function instead of a finished list, so the new list is built from the preferences
  // handed to it at update time and not from those of the last render. That matters when two
  // switches are flipped in quick succession, as each stores the whole list.
  const toggle = (type: string, important: boolean) =>
    save(
      `important-${type}`,
      ({ importantNotificationTypes: types = [] }) => {
        // Removing the type first keeps it from being listed twice. From ["a", "b"], switching "b"
        // on gives ["a", "b"] again, and switching it off gives ["a"]. A missing list counts as
        // empty.
        const others = types.filter((other) => other !== type);
        return { importantNotificationTypes: important ? [...others, type] : others };
      },
      'Önemli bildirim tercihi kaydedildi.',
    );
  return (
    <>
      <SectionTitle>Önemli bildirimler</SectionTitle>
      <Panel>
        <Muted>
          Seçtiğiniz türler bildirim listesinde yıldızla en üstte durur; web ve masaüstünde ekranda öne çıkar.
        </Muted>
        {NOTIFICATION_TYPES.map(({ type, label, hint }) => (
          <Toggle
            key={type}
            label={label}
            hint={hint}
            value={isImportantNotification(type, preferences.importantNotificationTypes)}
            onChange={(important) => toggle(type, important)}
            testID={`important-${type}`}
          />
        ))}
      </Panel>
    </>
  );
}

/**
 * Shown to users who may view finance reports. The two switches go through the shared `save`,
 * while sending the digest now is a request of its own and changes no preference.
 */
function DigestSection({ preferences, save }: SectionProps) {
  // A separate runner from the screen's, so sending the digest does not mark the other sections as
  // busy, and the button's spinner follows this request alone.
  const { busy, run } = useAction();
  // Both count as on until the user has stored a choice: `undefined` becomes true, while a stored
  // `false` stays false.
  const { weeklyDigestEmail = true, smartAlerts = true } = preferences;
  // The success text speaks of the digest being prepared, so a finished request is not presented
  // as a delivered e-mail.
  const sendNow = () =>
    run('digest', () => apiClient.post('settings/preferences/weekly-digest/send', {}), {
      success: 'Özet hazırlanıyor; birkaç dakika içinde e-postanızda olur.',
      fallback: 'Özet gönderilemedi.',
    });
  return (
    <>
      <SectionTitle>Yönetici özeti ve akıllı uyarılar</SectionTitle>
      <Panel>
        <Toggle
          label="Pazartesi 08:00 e-posta özeti"
          hint="Satış, tahsilat, gider karşılaştırması; vadesi geçen alacaklar ve kritik stok"
          value={weeklyDigestEmail}
          onChange={(on) =>
            save('digest-email', { weeklyDigestEmail: on }, `Haftalık özet ${on ? 'açıldı' : 'kapatıldı'}.`)
          }
          testID="weekly-digest-toggle"
        />
        <Toggle
          label="Akıllı uyarılar"
          hint="Olağan dışı gider, %30+ satış düşüşü, vadesi geçen ve 30 gün geciken tahsilat"
          value={smartAlerts}
          onChange={(on) =>
            save('smart-alerts', { smartAlerts: on }, `Akıllı uyarılar ${on ? 'açıldı' : 'kapatıldı'}.`)
          }
          testID="smart-alerts-toggle"
        />
        <Button
          label="Bana şimdi gönder"
          variant="secondary"
          loading={busy === 'digest'}
          onPress={sendNow}
          testID="weekly-digest-send"
        />
      </Panel>
    </>
  );
}
