import { Text, type TextProps } from 'react-native-svg';
import { useResolvedTypography } from '@/design-system';

/** A text within a drawing, in the company's font. Its size belongs to the drawing and stays. */
export function ChartText(props: TextProps) {
  const fontFamily = useResolvedTypography()?.fontFamily ?? 'sans-serif';
  return <Text fontFamily={fontFamily} {...props} />;
}
