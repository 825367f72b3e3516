/*
 * Shows the saved shortcuts as chips that lead to their screens, and a last chip that opens the
 * sheet for changing them. One filtered list serves both: the chips look up the saved keys in it,
 * the sheet offers it whole.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { useCompanyModules, usePermissions, useWorkPrefs } from '@/data';
import { View } from '@/design-system';
import { HOME_SHORTCUTS } from '@/domain';
import { Chip, kitStyles, SectionTitle, s } from '@/ui';
import { useCanOpen } from '../screens/can-open';
import { ShortcutSheet } from './shortcut-sheet';

/** The ways that the user takes most, as far as they are open in the selected company. */
export function MyShortcuts() {
  const router = useRouter();
  const { can } = usePermissions();
  const canOpen = useCanOpen();
  const modules = useCompanyModules();
  const { homeShortcuts } = useWorkPrefs();
  const [editing, setEditing] = useState(false);

  // Only an explicit false shuts a module out; one that the record lacks passes, as undefined !==
  // false.
  const available = HOME_SHORTCUTS.filter(
    ({ permission, module, mobileHref }) =>
      can(permission) && canOpen(mobileHref) && (!module || modules[module] !== false),
  );
  // Walking the saved keys keeps the user's order. A key without an available shortcut yields an
  // empty array, which flatMap drops.
  const shown = homeShortcuts.flatMap((key) => available.find((shortcut) => shortcut.key === key) ?? []);

  return (
    <View style={{ gap: s.sm }}>
      <SectionTitle>Kısayollarım</SectionTitle>
      <View style={kitStyles.wrapRow}>
        {shown.map(({ key, label, mobileHref }) => (
          <Chip key={key} label={label} selected={false} onPress={() => router.push(mobileHref)} />
        ))}
        <Chip
          label={shown.length > 0 ? 'Düzenle' : '+ Kısayol ekle'}
          selected={false}
          onPress={() => setEditing(true)}
        />
      </View>
      {editing && <ShortcutSheet available={available} onClose={() => setEditing(false)} />}
    </View>
  );
}
