/*
 * Lists the codes it is given as selectable text, with one button that hands them to the phone's
 * share sheet and one that reports that the user has kept them. It holds no copy of its own: the
 * codes live with the parent, which takes this panel away on onDone.
 */
import { useShownOnce } from '@/business/shown-once';
import { StyleSheet, Text, View } from '@/design-system';
import { shareText } from '@/devices/share';
import { Button, kitStyles, Notice, s, theme } from '@/ui';

/** Shows new recovery codes for the one time that anybody sees them. */
export function RecoveryCodes({ codes, onDone }: { codes: readonly string[]; onDone: () => void }) {
  useShownOnce();
  // Joins the title, a blank line and one code per line, so two codes make four lines. A rejected
  // share is swallowed on purpose of the flow: the codes remain on the screen and can be shared
  // again.
  const share = () => shareText(['Kelvora kurtarma kodları', '', ...codes].join('\n')).catch(() => {});
  return (
    <View style={styles.panel} testID="two-factor-recovery-codes">
      <Notice tone="warning">
        Bu kodları güvenli bir yere kaydedin. Telefonunuza erişemezseniz girişte birini kullanabilirsiniz; her
        kod bir kez geçerlidir ve liste bir daha gösterilmez.
      </Notice>
      <View style={styles.codes}>
        {codes.map((code) => (
          <Text key={code} selectable style={[kitStyles.body, styles.code]}>
            {code}
          </Text>
        ))}
      </View>
      <Button label="Paylaş / kaydet" variant="secondary" onPress={share} />
      <Button label="Kaydettim" onPress={onDone} />
    </View>
  );
}

/**
 * Each code takes half the width and the row wraps, which gives two columns: ten codes fill five
 * lines.
 */
const styles = StyleSheet.create({
  panel: { gap: s.sm },
  codes: {
    backgroundColor: theme.background,
    borderRadius: 12,
    flexDirection: 'row',
    flexWrap: 'wrap',
    paddingVertical: s.sm,
  },
  code: { fontFamily: 'monospace', paddingVertical: s.xs, textAlign: 'center', width: '50%' },
});
