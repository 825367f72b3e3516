/*
 * Lays out the pages around signing in and offers the text links beneath their forms. The frame
 * puts the icon, an optional product name, the title and the subtitle above whatever children it
 * gets, and wraps those children in FieldOrder. The frame and the links keep no state: texts and
 * handlers come from the page that uses them.
 */
import type { ReactNode } from 'react';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Image, KeyboardAvoidingView, Pressable, ScrollView, StyleSheet, Text, View } from '@/design-system';
import { FieldOrder, fontSize, kitStyles, linkColor, MIN_TOUCH, s, theme } from '@/ui';
import icon from '../../assets/icon.png';

type SignInFrameProps = { product?: string; title: string; subtitle: string; children: ReactNode };

/** The page that somebody sees before being let in: the app's mark, a greeting and one column. */
export function SignInFrame({ product, title, subtitle, children }: SignInFrameProps) {
  // The padding makes room for the keyboard, and the scroll view lets the rest be reached. With
  // "handled", a tap on a button works at once while the keyboard is open; by default the first
  // tap would merely close it.
  return (
    <SafeAreaView style={kitStyles.screen}>
      <KeyboardAvoidingView behavior="padding" style={kitStyles.flex}>
        <ScrollView contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
          <View style={styles.column}>
            <Image source={icon} style={styles.icon} aria-hidden />
            <View style={styles.greeting}>
              {product && <Text style={styles.product}>{product}</Text>}
              <Text role="heading" style={styles.title}>
                {title}
              </Text>
              <Text style={styles.subtitle}>{subtitle}</Text>
            </View>
            <FieldOrder>{children}</FieldOrder>
          </View>
        </ScrollView>
      </KeyboardAvoidingView>
    </SafeAreaView>
  );
}

/**
 * The tone picks an entry of linkTones by its name, so a new tone needs a style there too. Without
 * one a link is 'primary'.
 */
type TextLinkProps = { label: string; onPress: () => void; tone?: 'primary' | 'quiet' | 'strong' };

/** A way on from the page, under its main button. */
export function TextLink({ label, onPress, tone = 'primary' }: TextLinkProps) {
  // The link is given a minimum height because its single line of text would be a small target for
  // a finger.
  return (
    <Pressable role="link" onPress={onPress} style={styles.link}>
      <Text style={[styles.linkText, linkTones[tone]]}>{label}</Text>
    </Pressable>
  );
}

/**
 * flexGrow with justifyContent centres a short form in the height and still lets a long one
 * scroll. The column fills the width up to 420: where 800 is free it stays at 420 in the middle,
 * where 350 is free it takes 350.
 */
const styles = StyleSheet.create({
  page: { alignItems: 'center', flexGrow: 1, justifyContent: 'center', padding: s.xl },
  column: { gap: s.md, maxWidth: 420, width: '100%' },
  icon: { borderRadius: 14, height: 56, width: 56 },
  greeting: { gap: s.xs, marginBottom: s.sm },
  product: { color: linkColor, fontSize: fontSize.sm, fontWeight: 700 },
  title: { color: theme.textPrimary, fontSize: 28, fontWeight: 800 },
  subtitle: { color: theme.textSecondary, fontSize: fontSize.base },
  link: { alignItems: 'center', justifyContent: 'center', minHeight: MIN_TOUCH },
  linkText: { fontSize: fontSize.base, textAlign: 'center' },
});

const linkTones = StyleSheet.create({
  primary: { color: linkColor, fontWeight: 600 },
  quiet: { color: theme.textSecondary },
  strong: { color: theme.textPrimary, fontWeight: 700 },
});
