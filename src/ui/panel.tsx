/*
 * Draws a View in the shared panel style, which the caller's style can override.
 */
import { View, type ViewProps } from '@/design-system';
import { kitStyles } from './styles';

export type PanelProps = Pick<ViewProps, 'children' | 'style' | 'testID'>;

export function Panel({ style, ...view }: PanelProps) {
  return <View {...view} style={[kitStyles.panel, style]} />;
}
