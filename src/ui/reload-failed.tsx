import { Button } from '@/design-system';
import { Notice } from './notice';

/** Stands above what was read before and still shows, when reading it again has failed. */
export function RefreshError({ message, onRetry }: { message: string; onRetry: () => void }) {
  return (
    <>
      <Notice tone="error">{message}</Notice>
      <Button label="Tekrar dene" variant="secondary" onPress={onRetry} />
    </>
  );
}
