/*
 * Announces a failed read as an alert, with a retry button only where the caller passes onRetry;
 * being offline replaces the heading, even one that the caller chose, but keeps the message.
 */
import { Button, Text, View } from '@/design-system';
import { kitStyles } from '../styles';

type ErrorStateProps = {
  title?: string;
  message: string;
  /** Whether the missing connection is the reason. */
  offline?: boolean;
  onRetry?: () => void;
};

/** A read that failed. */
export function ErrorState({
  title = 'Bir sorun oluştu',
  message,
  offline = false,
  onRetry,
}: ErrorStateProps) {
  return (
    <View role="alert" style={kitStyles.errorState}>
      <Text style={kitStyles.errorTitle}>{offline ? 'Çevrimdışısınız' : title}</Text>
      <Text style={kitStyles.errorMessage}>{message}</Text>
      {onRetry && <Button label="Tekrar dene" variant="secondary" onPress={onRetry} />}
    </View>
  );
}
