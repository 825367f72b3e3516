import { StyleSheet, Text } from '@/design-system';
import { theme } from './constants';

export type MarkedProps = {
  /** Needs attention, such as a date that has passed. */
  error?: boolean;
  success?: boolean;
  /** Counts no longer, such as a payment that was taken back. */
  struck?: boolean;
  children: string;
};

/** Makes a title, or a part of a text, stand out where something is the matter with it. */
export function Highlight({ error, success, struck, children }: MarkedProps) {
  return (
    <Text style={[error && styles.error, success && styles.success, struck && styles.struck]}>
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  error: { color: theme.errorStrong },
  success: { color: theme.successStrong },
  struck: { textDecorationLine: 'line-through' },
});
