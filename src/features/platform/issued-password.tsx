/*
 * Shows a password that it gets through its props, together with the address it belongs to. It
 * holds no state of its own, so the password stays on screen until the parent, told by onClose,
 * takes the component away.
 */
import { StyleSheet, Text, View } from '@/design-system';
import { shareText } from '@/devices/share';
import { Button, ButtonRow, fontSize, kit, Muted, SectionTitle, s, theme, useAction } from '@/ui';

export type Password = { email: string; password: string };

type IssuedPasswordProps = Password & { onClose: () => void };

/** Shows a new password for the one time that anybody sees it, above the list and however far that has scrolled. */
export function IssuedPassword({ email, password, onClose }: IssuedPasswordProps) {
  // Sharing runs as an action under the name "share", with its pending text turned off. Only the
  // password itself is handed over, without the address or the sentence around it.
  const { run } = useAction();
  return (
    <View style={styles.head}>
      <View style={[kit.column, styles.content]}>
        <SectionTitle>Geçici şifre oluşturuldu</SectionTitle>
        <Muted>{`${email} için yeni şifre. Bu şifre bir daha gösterilmez.`}</Muted>
        <Text selectable style={styles.password}>
          {password}
        </Text>
        <ButtonRow>
          <Button
            label="Paylaş / kopyala"
            variant="secondary"
            onPress={() => run('share', () => shareText(password), { pending: null })}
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
  password: { color: theme.textPrimary, fontFamily: 'monospace', fontSize: fontSize.lg, fontWeight: 700 },
});
