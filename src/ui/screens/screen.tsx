import { HeaderHeightContext } from 'expo-router/react-navigation';
import { createContext, type ReactNode, type RefObject, useContext, useRef } from 'react';
import {
  KeyboardAvoidingView,
  RefreshControl,
  ScrollView,
  type StyleProp,
  View,
  type ViewStyle,
} from '@/design-system';
import { s, theme } from '../constants';
import { useBottomInset, useContentEnd, useInsets } from '../device';
import { MessageNotice } from '../feedback/notice';
import { useScreenMessage } from '../feedback/screen-message';
import { keyboardDismissMode } from '../platform';
import { kit } from '../styles';
import { RefreshButton } from './refresh-button';

export type ScreenProps = {
  children: ReactNode;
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

/** What scrolls the screen, for the parts of it that bring themselves into sight. */
export const ScreenScrollContext = createContext<RefObject<ScrollView | null> | null>(null);

/** Stays under the content, with how the user's last action ended; without either there is none. */
export function ScreenFooter({ children }: { children?: ReactNode }) {
  const message = useScreenMessage();
  const bottomInset = useBottomInset();
  if (!children && !message) return null;
  return (
    <View style={[kit.footer, { paddingBottom: Math.max(bottomInset, s.md) }]}>
      <View style={kit.footerContent}>
        {message && <MessageNotice {...message} />}
        {children}
      </View>
    </View>
  );
}

export function Screen({
  children,
  scroll = true,
  refreshing = false,
  onRefresh,
  footer,
  contentStyle,
  scrollRef: givenRef,
  testID,
}: ScreenProps) {
  const ownRef = useRef<ScrollView>(null);
  const scrollRef = givenRef ?? ownRef;
  const insets = useInsets();
  const contentEnd = useContentEnd();
  const headerHeight = useContext(HeaderHeightContext) ?? 0;
  return (
    <View style={[kit.screen, { paddingLeft: insets.left, paddingRight: insets.right }]}>
      <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={headerHeight} style={kit.flex}>
        {scroll ? (
          <ScrollView
            contentContainerStyle={[kit.screenContent, kit.column, contentEnd, contentStyle]}
            keyboardDismissMode={keyboardDismissMode}
            keyboardShouldPersistTaps="handled"
            refreshControl={
              onRefresh && (
                <RefreshControl colors={[theme.primary]} onRefresh={onRefresh} refreshing={refreshing} />
              )
            }
            ref={scrollRef}
            style={kit.flex}
            testID={testID}
          >
            {onRefresh && <RefreshButton refreshing={refreshing} onRefresh={onRefresh} />}
            <ScreenScrollContext value={scrollRef}>{children}</ScreenScrollContext>
          </ScrollView>
        ) : (
          <View style={[kit.flex, kit.column, contentStyle]} testID={testID}>
            {children}
          </View>
        )}
        <ScreenFooter>{footer}</ScreenFooter>
      </KeyboardAvoidingView>
    </View>
  );
}
