/*
 * Sets up the five main tabs and the frame around them: the tab bar, the headers, the set-up
 * button and the watchers for notification sounds and interruptions. One value, `layout`, is
 * worked out from the device's layout and the user's panel style, and it decides which bar is
 * drawn, where it stands and which headers show. Push notifications are registered when the tabs
 * mount.
 */
import { type BottomTabNavigationOptions, Tabs } from 'expo-router/js-tabs';
import ChartNoAxesCombined from 'lucide-react-native/icons/chart-no-axes-combined';
import House from 'lucide-react-native/icons/house';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import ReceiptTurkishLira from 'lucide-react-native/icons/receipt-turkish-lira';
import ScanLine from 'lucide-react-native/icons/scan-line';
import { useDeferredValue, useEffect, useState } from 'react';
import { InterruptionWatcher } from '@/business/interruption-watcher';
import { DEFAULT_PANEL_STYLE, useUserPreferences } from '@/data';
import { iconSize, View } from '@/design-system';
import { registerForPushNotifications } from '@/devices/push-notifications';
import { useMobileLayout } from '@/shell/mobile-layout';
import { APP_TAB_BAR_HEIGHT, AppTabBar, TAB_BAR_LIFT } from '@/shell/navigation/app-tab-bar';
import { PanelTabBar } from '@/shell/navigation/panel-tab-bar';
import { NotificationSoundWatcher } from '@/shell/notification-sound-watcher';
import { SetupFab } from '@/shell/setup-fab';
import { type IconType, kitStyles, s, stackHeader, TabBarLiftContext, theme, useColumnMargin } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

/**
 * Each `name` must match a route in this folder, and the order here is the order of the tabs.
 * `drawnAhead` turns `lazy` off as soon as `settled` is true, which `useDeferredValue` brings
 * about in a second, less urgent render. The scan tab lacks the mark, so it isn't mounted until it
 * is opened.
 */
const TABS = [
  { name: 'index', title: 'Ana Sayfa', icon: House },
  { name: 'transactions', title: 'İşlemler', icon: ReceiptTurkishLira, drawnAhead: true },
  { name: 'scan', title: 'Tara', icon: ScanLine },
  { name: 'reports', title: 'Raporlar', icon: ChartNoAxesCombined, drawnAhead: true },
  { name: 'menu', title: 'Menü', icon: LayoutGrid, drawnAhead: true },
];

export default function TabsLayout() {
  const { panelStyle = DEFAULT_PANEL_STYLE, workspaceProfile } = useUserPreferences().preferences;
  // The app layout wins over the chosen panel style, which counts only on wider layouts.
  const layout = useMobileLayout() === 'app' ? 'app' : panelStyle;
  // Once the open tab stands, the long lists of the others are drawn in spare moments, so that they open at once.
  const settled = useDeferredValue(true, false);
  // Turns true with the first touch that moves and is not set back here, so the set-up button
  // stays compact from then on.
  const [hasScrolled, setScrolled] = useState(false);
  const columnMargin = useColumnMargin();

  // The empty list ties this to the mount, so a change of layout or preferences doesn't register
  // again.
  useEffect(() => {
    registerForPushNotifications();
  }, []);

  // The title's left margin follows the column up to 56: a column margin of 20 gives 20 plus
  // `s.lg`, and one of 100 gives 56 plus `s.lg`. The lift is null outside the app layout, whose
  // bar is the only one that needs it.
  return (
    <View style={kitStyles.flex} onTouchMove={() => setScrolled(true)}>
      <TabBarLiftContext value={layout === 'app' ? TAB_BAR_LIFT : null}>
        <Tabs
          screenOptions={{
            ...tabHeader,
            // No way back stands before these titles.
            headerTitleContainerStyle: layout === 'app' && { marginLeft: Math.min(columnMargin, 56) + s.lg },
            tabBarPosition: barPositions[layout],
          }}
          tabBar={(navigator) =>
            layout === 'app' ? <AppTabBar {...navigator} /> : <PanelTabBar panel={layout} {...navigator} />
          }
        >
          {TABS.map(({ name, title, icon, drawnAhead }) => (
            <Tabs.Screen
              key={name}
              name={name}
              options={{
                title,
                lazy: !(settled && drawnAhead),
                tabBarIcon: renderTabIcon(icon),
                // Home greets the user in place of a header, and the top panel names the open tab itself.
                headerShown: layout !== 'topnav' && !(layout === 'app' && name === 'index'),
              }}
            />
          ))}
        </Tabs>
      </TabBarLiftContext>
      {/* Its words would cover the first questions on the home page. */}
      <SetupFab
        bottomOffset={layout === 'app' ? APP_TAB_BAR_HEIGHT : 0}
        compact={hasScrolled || !workspaceProfile}
      />
      <NotificationSoundWatcher />
      <InterruptionWatcher />
    </View>
  );
}

/**
 * Has an entry for each value that `layout` can take, so a new panel style needs one here as well.
 */
const barPositions = { app: 'bottom', topnav: 'top', classic: 'left', modules: 'left' } as const;

/**
 * Only these four options are taken over from the stack's header, so that both kinds of header
 * look alike.
 */
const { headerStyle, headerTintColor, headerTitle, headerShadowVisible } = stackHeader;
const tabHeader: BottomTabNavigationOptions = {
  headerStyle,
  headerTintColor,
  headerTitle,
  headerShadowVisible,
  sceneStyle: { backgroundColor: theme.background },
};

/**
 * Turns an icon component into the render function that the navigator expects. The colour may be a
 * platform colour object, hence `String`, and the size falls back only when the navigator gives
 * none.
 */
const renderTabIcon =
  (Icon: IconType): BottomTabNavigationOptions['tabBarIcon'] =>
  ({ color, size = iconSize.touch }) => (
    <Icon color={String(color)} size={size} strokeWidth={iconSize.strokeWidth} />
  );
