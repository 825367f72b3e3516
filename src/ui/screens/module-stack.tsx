import { Stack } from 'expo-router';
import { useState } from 'react';
import { useTenant } from '@/data';
import { StyleSheet, Text } from '@/design-system';
import { s, theme } from '../constants';
import { useColumnMargin } from '../device';
import { ScreenEntryContext } from './frames';
import { headerBack } from './header-back';
import { RequirePermission } from './require-permission';

/** Where the title begins beside the way back. */
const TITLE_START = 72;

/** About how many letters a small phone has room for at the usual text size. */
const TITLE_LENGTH = 27;

/** The title in the company's heading font, like the headings below it; on a wide window above their column. */
function HeaderTitle({ children }: { children: string }) {
  const marginLeft = Math.max(0, useColumnMargin() + s.lg - TITLE_START);
  // A long title grows less with the system's texts, so that it still ends within the screen.
  const maxScale = Math.min(1.4, Math.max(1, TITLE_LENGTH / children.length));
  return (
    <Text
      role="heading"
      numberOfLines={1}
      maxFontSizeMultiplier={maxScale}
      style={[styles.title, { marginLeft }]}
    >
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  title: { color: theme.textPrimary, fontSize: 18, fontWeight: 700 },
});

/** How every stack of the app draws its header. */
export const stackHeader = {
  headerStyle: { backgroundColor: theme.surface },
  headerTintColor: theme.textPrimary,
  headerTitle: HeaderTitle,
  headerShadowVisible: false,
  headerLeft: headerBack,
  headerBackTitle: 'Geri',
  contentStyle: { backgroundColor: theme.background },
} as const;

export type ScreenParams = Readonly<Record<string, string | undefined>>;

type ScreenEntry = {
  title: string;
  /** The key that the user must hold. */
  permission?: string;
  /** The keys of which the user must hold one; on some screens they depend on the route's parameters. */
  any?: readonly string[] | ((params: ScreenParams) => readonly string[]);
};

/** The screens of an area by the names of their routes. */
export type Screens = Readonly<Record<string, ScreenEntry>>;

/** What the user must hold to see a screen with these parameters. */
export const requirementOf = ({ permission, any }: ScreenEntry, params: ScreenParams) => ({
  permission,
  any: typeof any === 'function' ? any(params) : any,
});

/** The stack of an area whose screens belong to the selected company: another company starts it anew. */
export function ModuleStack({ screens }: { screens: Screens }) {
  const { companyId } = useTenant().selection;
  const [started, setStarted] = useState({ companyId, count: 0 });
  if (started.companyId !== companyId) {
    // At the start of the app the selection is still on its way; what is read goes to that company already.
    const isFirst = started.companyId === undefined;
    setStarted({ companyId, count: started.count + (isFirst ? 0 : 1) });
  }
  return (
    <Stack
      key={started.count}
      screenOptions={({ route }) => ({ ...stackHeader, title: screens[route.name]?.title })}
      // Whom a screen refuses doesn't load it, so that it asks the service for nothing.
      screenLayout={({ route, children }) => {
        const screen = screens[route.name];
        if (!screen) return children;
        const { permission, any } = requirementOf(screen, { ...route.params });
        return (
          <ScreenEntryContext value={screen}>
            <RequirePermission permission={permission} any={any}>
              {children}
            </RequirePermission>
          </ScreenEntryContext>
        );
      }}
    />
  );
}
