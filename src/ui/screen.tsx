/*
 * Lays out a page: side insets outside, then a keyboard-avoiding column that holds the content
 * and, below it, the footer. The content either scrolls or gets a plain box that fills the space,
 * for lists that scroll by themselves. Both forms share the centred reading width and take the
 * caller's style last, so that it wins. Because the footer is a sibling of the content, it stays
 * put while the content scrolls and moves up with the keyboard.
 */
import { HeaderHeightContext } from 'expo-router/react-navigation';
import { type ReactNode, useContext } from 'react';
import {
  KeyboardAvoidingView,
  RefreshControl,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from '@/design-system';
import { s, theme } from './constants';
import { keyboardDismissMode } from './platform';
import { RefreshButton } from './refresh-button';
import { styles } from './styles';
import { useInsets } from './use-insets';

export type ScreenProps = {
  children: ReactNode;
  /** False for content that scrolls by itself, such as a list: it fills the screen without any spacing. */
  scroll?: boolean;
  /**
   * Shows only together with onRefresh and scroll, since the plain box has neither the pull
   * gesture nor the button.
   */
  refreshing?: boolean;
  /** Offers to reload a scrolling screen. */
  onRefresh?: () => void;
  /** A bar that stays under the content. */
  footer?: ReactNode;
  contentStyle?: StyleProp<ViewStyle>;
  testID?: string;
};

export function Screen({
  children,
  scroll = true,
  refreshing = false,
  onRefresh,
  footer,
  contentStyle,
  testID,
}: ScreenProps) {
  const insets = useInsets();
  // Outside a navigator's header the context may hold nothing; the offset is then 0. With a
  // header, its height makes up for the view starting below the top of the window.
  const headerHeight = useContext(HeaderHeightContext) ?? 0;
  return (
    <View style={[styles.screen, { paddingLeft: insets.left, paddingRight: insets.right }]}>
      <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={headerHeight} style={styles.flex}>
        {scroll ? (
          <ScrollView
            contentContainerStyle={[styles.screenContent, own.column, contentStyle]}
            keyboardDismissMode={keyboardDismissMode}
            keyboardShouldPersistTaps="handled"
            refreshControl={
              onRefresh && (
                <RefreshControl colors={[theme.primary]} onRefresh={onRefresh} refreshing={refreshing} />
              )
            }
            style={styles.flex}
            testID={testID}
          >
            {onRefresh && <RefreshButton refreshing={refreshing} onRefresh={onRefresh} />}
            {children}
          </ScrollView>
        ) : (
          <View style={[styles.flex, own.column, contentStyle]} testID={testID}>
            {children}
          </View>
        )}
        {footer && (
          <View style={[styles.footer, { paddingBottom: Math.max(insets.bottom, s.md) }]}>
            <View style={[own.column, own.footerContent]}>{footer}</View>
          </View>
        )}
      </KeyboardAvoidingView>
    </View>
  );
}

/** On a wide window the content keeps a width that reads well. */
const READING_WIDTH = 720;

/**
 * Footer content names both styles, and the later maxWidth wins: 720 less s.lg on either side.
 */
const own = StyleSheet.create({
  column: { alignSelf: 'center', maxWidth: READING_WIDTH, width: '100%' },
  footerContent: { gap: s.sm, maxWidth: READING_WIDTH - 2 * s.lg },
});
