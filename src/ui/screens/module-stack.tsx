import { Stack } from 'expo-router';
import { useState } from 'react';
import { useTenant } from '@/data';
import { StyleSheet, Text } from '@/design-system';
import { theme } from '../constants';

/** The title in the company's heading font, like the headings below it. */
function HeaderTitle({ children }: { children: string }) {
  return (
    <Text role="heading" numberOfLines={1} maxFontSizeMultiplier={1.4} style={styles.title}>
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
  headerBackTitle: 'Geri',
  contentStyle: { backgroundColor: theme.background },
} as const;

type ModuleStackProps = {
  /** The title of each screen by the name of its route. */
  titles: Record<string, string>;
};

/** The stack of an area whose screens belong to the selected company: another company starts it anew. */
export function ModuleStack({ titles }: ModuleStackProps) {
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
      screenOptions={({ route }) => ({ ...stackHeader, title: titles[route.name] })}
    />
  );
}
