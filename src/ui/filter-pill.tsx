/*
 * Draws an active filter as a pill that is one button: a press anywhere calls onRemove, and its
 * accessible name says in words what ✕ shows.
 */
import { Pressable, Text } from '@/design-system';
import { kit } from './styles';

export type FilterPillProps = { label: string; onRemove: () => void };

/** An active filter, which a press takes away. */
export function FilterPill({ label, onRemove }: FilterPillProps) {
  return (
    <Pressable role="button" aria-label={`${label} filtresini kaldır`} onPress={onRemove} style={kit.pill}>
      <Text style={kit.pillText} maxFontSizeMultiplier={1.4}>
        {`${label} ✕`}
      </Text>
    </Pressable>
  );
}
