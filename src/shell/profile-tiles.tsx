/*
 * Offers the work profiles as a group of tiles and reports a press with the whole profile, not
 * just its key. The chosen one is set by the caller.
 */
import { StyleSheet, Text, useAccent, View } from '@/design-system';
import { WORKSPACE_PROFILE_DEFS, type WorkspaceProfileDef } from '@/domain';
import { ChoiceTile, fontSize, kitStyles, Muted, s } from '@/ui';

/**
 * Typed by plain strings, so a profile without an entry still compiles and simply shows no emoji.
 */
const EMOJI: Readonly<Record<string, string>> = {
  sales: '🛒',
  finance: '🏦',
  inventory: '📦',
  manager: '📊',
};

type ProfileTilesProps = {
  /** The key of the chosen profile. */
  value?: string;
  onPick: (profile: WorkspaceProfileDef) => void;
  busy?: boolean;
};

export function ProfileTiles({ value, onPick, busy = false }: ProfileTilesProps) {
  const { text } = useAccent();
  return (
    <View role="radiogroup" aria-label="Çalışma profili" style={styles.tiles}>
      {WORKSPACE_PROFILE_DEFS.map((profile) => {
        // The label joins name and description for screen readers, so the emoji and the check mark
        // are hidden from them.
        const { key, label, description } = profile;
        const selected = key === value;
        return (
          <ChoiceTile
            key={key}
            label={`${label}. ${description}`}
            selected={selected}
            disabled={busy}
            onPress={() => onPick(profile)}
          >
            <Text aria-hidden allowFontScaling={false} style={styles.emoji}>
              {EMOJI[key]}
            </Text>
            <View style={kitStyles.flex}>
              <Text style={kitStyles.strong}>{label}</Text>
              <Muted>{description}</Muted>
            </View>
            <Text aria-hidden allowFontScaling={false} style={[styles.mark, { color: text }]}>
              {selected ? '✓' : ' '}
            </Text>
          </ChoiceTile>
        );
      })}
    </View>
  );
}

/**
 * The check mark's column keeps its least width when blank, so a change of choice doesn't shift
 * the texts.
 */
const styles = StyleSheet.create({
  tiles: { gap: s.sm },
  emoji: { fontSize: 24 },
  mark: { fontSize: fontSize.lg, fontWeight: 700, minWidth: s.lg },
});
