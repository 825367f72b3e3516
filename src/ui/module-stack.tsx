import { Stack } from 'expo-router';
import { useTenant } from '@/data';
import { theme } from './constants';

/** How every stack of the app draws its header. */
export const stackHeader = {
  headerStyle: { backgroundColor: theme.surface },
  headerTintColor: theme.textPrimary,
  headerTitleStyle: { fontWeight: '700' },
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
  const { selection } = useTenant();
  return (
    <Stack key={selection.companyId ?? 'none'} screenOptions={stackHeader}>
      {Object.entries(titles).map(([name, title]) => (
        <Stack.Screen key={name} name={name} options={{ title }} />
      ))}
    </Stack>
  );
}
