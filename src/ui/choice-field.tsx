import { Text, View } from '@/design-system';
import { ChoiceChips, type ChoiceChipsProps } from './choice-chips';
import { MAX_FONT_SCALE } from './constants';
import { kit } from './styles';
import { FieldMessage } from './text-field';

export type ChoiceFieldProps<Key extends string> = ChoiceChipsProps<Key> & { error?: string | null };

/** A field whose few values are all in sight; a longer list is an `EnumField`. */
export function ChoiceField<Key extends string>({ error, ...choice }: ChoiceFieldProps<Key>) {
  return (
    <View style={kit.field}>
      <Text aria-hidden style={kit.fieldLabel} maxFontSizeMultiplier={MAX_FONT_SCALE}>
        {choice.label}
      </Text>
      <ChoiceChips {...choice} />
      <FieldMessage error={error} />
    </View>
  );
}
