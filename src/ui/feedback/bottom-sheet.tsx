import { createContext, type ReactNode, type Ref, useState } from 'react';
import { KeyboardAvoidingView, Modal, Pressable, ScrollView, StyleSheet, Text, View } from '@/design-system';
import { IconButton } from '../buttons';
import { s } from '../constants';
import { useBottomInset, useReducedMotion } from '../device';
import { FieldOrder } from '../fields/next-field';
import { kitStyles } from '../styles';
import { Notice } from './notice';

type BottomSheetProps = {
  visible: boolean;
  title: string;
  onClose: () => void;
  children?: ReactNode;
  /** Stays under the body, as a rule buttons. */
  footer?: ReactNode;
  /** Why the last attempt failed: stands between body and footer, where it is always in sight. */
  error?: string | null;
  /** False for a body that scrolls by itself, such as a list. */
  scroll?: boolean;
  scrollRef?: Ref<ScrollView>;
};

/** Whether a field may open the keyboard: in a sheet once that stands, elsewhere always. */
export const KeyboardReadyContext = createContext(true);

/** Android gives the keyboard to a sheet's window only a moment after it shows. */
const keyboardDelayMs = 100;

export function BottomSheet({
  visible,
  title,
  onClose,
  children,
  footer,
  error,
  scroll = true,
  scrollRef,
}: BottomSheetProps) {
  const bottomInset = useBottomInset();
  const reducedMotion = useReducedMotion();
  const [keyboardReady, setKeyboardReady] = useState(false);
  if (!visible && keyboardReady) setKeyboardReady(false);
  return (
    <Modal
      aria-label={title}
      animationType={reducedMotion ? 'none' : 'slide'}
      navigationBarTranslucent
      onRequestClose={onClose}
      onShow={() => setTimeout(setKeyboardReady, keyboardDelayMs, true)}
      statusBarTranslucent
      transparent
      visible={visible}
    >
      <KeyboardAvoidingView behavior="padding" style={kitStyles.sheetWrap}>
        <View
          aria-modal
          style={[kitStyles.sheet, styles.sheet, { paddingBottom: Math.max(bottomInset, s.lg) }]}
        >
          <View aria-hidden style={kitStyles.sheetHandle} />
          <View style={kitStyles.sheetHeader}>
            <Text role="heading" style={kitStyles.sheetTitle} maxFontSizeMultiplier={1.4}>
              {title}
            </Text>
            <IconButton label="Kapat" glyph="✕" onPress={onClose} />
          </View>
          <KeyboardReadyContext value={keyboardReady}>
            <FieldOrder>
              {scroll ? (
                <ScrollView
                  contentContainerStyle={styles.bodyContent}
                  keyboardShouldPersistTaps="handled"
                  ref={scrollRef}
                  style={styles.body}
                >
                  {children}
                </ScrollView>
              ) : (
                children
              )}
            </FieldOrder>
          </KeyboardReadyContext>
          {error ? <Notice tone="error">{error}</Notice> : null}
          {footer && <View style={[kitStyles.footerContent, styles.footer]}>{footer}</View>}
        </View>
      </KeyboardAvoidingView>
      <Pressable role="button" aria-label="Kapat" onPress={onClose} style={kitStyles.backdrop} />
    </Modal>
  );
}

const styles = StyleSheet.create({
  sheet: { alignSelf: 'center', maxWidth: 640, width: '100%' },
  // The body reaches to the sheet's edges, so that nothing in it is cut off at the sides.
  body: { flexGrow: 0, flexShrink: 1, marginHorizontal: -s.lg },
  bodyContent: { gap: s.sm, paddingBottom: s.xs, paddingHorizontal: s.lg },
  footer: { marginTop: s.md },
});
