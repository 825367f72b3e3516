/*
 * Shows the signed-in user's initials, name and e-mail as one pressable card that opens the
 * profile screen. The avatar is hidden from screen readers, because the card's own label already
 * says the name.
 */
import { useRouter } from 'expo-router';
import type { AuthUser } from '@/data';
import { Pressable, StyleSheet, Text, useAccent, View } from '@/design-system';
import { personName, turkishUpperCase } from '@/lib';
import { fontSize, kitStyles, s, theme } from '@/ui';

/** Whose menu this is; it leads to the profile. */
export function ProfileCard({ user }: { user: AuthUser }) {
  const router = useRouter();
  const { fill } = useAccent();
  const name = personName(user);
  // Each name part gives its first character, and `join` turns a missing part into nothing: "Ali"
  // and "Kaya" give "AK", "Ali" alone gives "A". With no usable part the text is empty, and `||`
  // (not `??`) then puts in "K".
  const initials =
    turkishUpperCase([user.firstName, user.lastName].map((part) => part?.charAt(0)).join('')) || 'K';
  return (
    <Pressable
      role="button"
      aria-label={`${name}, profili aç`}
      android_ripple={{ color: theme.border }}
      onPress={() => router.push('/profile')}
      style={[kitStyles.panel, styles.card]}
    >
      <View aria-hidden style={[styles.avatar, { backgroundColor: fill }]}>
        <Text allowFontScaling={false} style={styles.initials}>
          {initials}
        </Text>
      </View>
      <View style={kitStyles.flex}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        <Text numberOfLines={1} style={kitStyles.muted}>
          {user.email}
        </Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', flexDirection: 'row', gap: s.md, overflow: 'hidden' },
  avatar: {
    alignItems: 'center',
    borderRadius: 26,
    height: 52,
    justifyContent: 'center',
    width: 52,
  },
  initials: { color: theme.textOnBrand, fontSize: fontSize.lg, fontWeight: 800 },
  name: { color: theme.textPrimary, fontSize: fontSize.lg, fontWeight: 700 },
});
