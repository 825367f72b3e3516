import { HeaderHeightContext } from 'expo-router/react-navigation';
import { Children, createContext, type ReactNode, type RefObject, useContext } from 'react';
import {
  KeyboardAvoidingView,
  RefreshControl,
  ScrollView,
  type StyleProp,
  View,
  type ViewStyle,
} from '@/design-system';
import { s } from '../constants';
import { useBottomInset, useContentEnd, useInsets } from '../device';
import { MessageNotice } from '../feedback/notice';
import { useScreenMessage } from '../feedback/screen-message';
import { FieldOrder } from '../fields/next-field';
import { keyboardDismissMode } from '../platform';
import { kitStyles } from '../styles';
import { RefreshButton } from './refresh-button';

export type ScreenProps = {
  children: ReactNode;
  /** Stays above the content, from edge to edge. */
  head?: ReactNode;
  /** The place among the drawn children of one that stays in sight once it has come up to the top, such as tabs. */
  stickyChild?: number;
  /** False for content that scrolls by itself, such as a list: it fills the screen without any spacing. */
  scroll?: boolean;
  refreshing?: boolean;
  /** Offers to reload a scrolling screen. */
  onRefresh?: () => void;
  /** A bar that stays under the content. */
  footer?: ReactNode;
  contentStyle?: StyleProp<ViewStyle>;
  scrollRef?: RefObject<ScrollView | null>;
  testID?: string;
};

/** How far a tab bar's raised button reaches into the screens above it; the bar itself stands clear of them. */
export const TabBarLiftContext = createContext<number | null>(null);

/** Stays under the content, with how the user's last action ended; without either there is none. */
export function ScreenFooter({ children }: { children?: ReactNode }) {
  const message = useScreenMessage();
  const bottomInset = useBottomInset();
  const lift = useContext(TabBarLiftContext);
  if (!children && !message) return null;
  return (
    <View
      style={[kitStyles.footer, { paddingBottom: lift === null ? Math.max(bottomInset, s.md) : lift + s.xs }]}
    >
      <View style={kitStyles.footerContent}>
        {message && <MessageNotice {...message} />}
        {children}
      </View>
    </View>
  );
}

export function Screen({
  children,
  head,
  stickyChild,
  scroll = true,
  refreshing = false,
  onRefresh,
  footer,
  contentStyle,
  scrollRef,
  testID,
}: ScreenProps) {
  const insets = useInsets();
  const contentEnd = useContentEnd();
  const headerHeight = useContext(HeaderHeightContext) ?? 0;
  return (
    <View style={[kitStyles.screen, { paddingLeft: insets.left, paddingRight: insets.right }]}>
      <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={headerHeight} style={kitStyles.flex}>
        <FieldOrder>
          {head}
          {scroll ? (
            <ScrollView
              contentContainerStyle={[kitStyles.screenContent, kitStyles.column, contentEnd, contentStyle]}
              keyboardDismissMode={keyboardDismissMode}
              keyboardShouldPersistTaps="handled"
              refreshControl={onRefresh && <RefreshControl onRefresh={onRefresh} refreshing={refreshing} />}
              ref={scrollRef}
              stickyHeaderIndices={
                stickyChild === undefined ? undefined : [stickyChild + (onRefresh ? 1 : 0)]
              }
              style={kitStyles.flex}
              testID={testID}
            >
              {/* A browser counts falsy children, too, when it looks for the one that stays in sight. */}
              {Children.toArray([
                onRefresh && <RefreshButton key="refresh" refreshing={refreshing} onRefresh={onRefresh} />,
                children,
              ])}
            </ScrollView>
          ) : (
            <View style={[kitStyles.flex, kitStyles.column, contentStyle]} testID={testID}>
              {children}
            </View>
          )}
        </FieldOrder>
        <ScreenFooter>{footer}</ScreenFooter>
      </KeyboardAvoidingView>
    </View>
  );
}
