import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from '@/design-system';
import { shareText } from '@/devices/share';
import {
  Button,
  ButtonRow,
  fontSize,
  kitStyles,
  s,
  showAlert,
  theme,
  useAction,
  useUnsavedChangesGuard,
} from '@/ui';

type ShownOnceProps = {
  secret: string;
  onClose: () => void;
  /** What it is for, and that it won't be shown again. */
  children: ReactNode;
};

const askForCopy = (leave: () => void) =>
  showAlert('Kaydettiniz mi?', 'Ekrandaki bilgi bir daha gösterilmeyecek. Çıkmadan önce kopyalayın.', [
    { text: 'Kal', style: 'cancel' },
    { text: 'Çık', style: 'destructive', onPress: leave },
  ]);

/** Has the screen ask before it is left, as long as it shows what nobody will see again. */
export const useShownOnce = () => useUnsavedChangesGuard(true, askForCopy);

/**
 * A new password or key, for the one time that anybody sees it: until it is closed, the screen asks before it is
 * left. As a screen's `head` it stays in sight however far the list below has scrolled.
 */
export function ShownOnce({ secret, onClose, children }: ShownOnceProps) {
  const { run } = useAction();
  useShownOnce();
  return (
    <View style={styles.head}>
      <View style={[kitStyles.column, styles.content]}>
        {children}
        <Text selectable style={styles.secret}>
          {secret}
        </Text>
        <ButtonRow>
          <Button
            label="Paylaş / kopyala"
            variant="secondary"
            onPress={() => run('share', () => shareText(secret), { pending: null })}
          />
          <Button label="Kapat" variant="secondary" onPress={onClose} />
        </ButtonRow>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { backgroundColor: theme.surface, borderBottomColor: theme.border, borderBottomWidth: 1 },
  content: { gap: s.sm, paddingBottom: s.md, paddingHorizontal: s.lg },
  secret: { color: theme.textPrimary, fontFamily: 'monospace', fontSize: fontSize.lg, fontWeight: 700 },
});
