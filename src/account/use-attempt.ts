import { useRef, useState } from 'react';
import { ApiRequestError } from '@/data';

/**
 * One attempt at a time to get in. A refusal shows in the service's own words; whatever else
 * goes wrong shows as `fallback`.
 */
export function useAttempt() {
  const [error, setError] = useState<string | null>(null);
  const [loading, setLoading] = useState(false);
  const running = useRef(false);

  const attempt = async (fallback: string, action: () => Promise<void>): Promise<boolean> => {
    if (running.current) return false;
    running.current = true;
    setLoading(true);
    setError(null);
    try {
      await action();
      return true;
    } catch (failure) {
      setError((failure instanceof ApiRequestError && failure.message) || fallback);
      return false;
    } finally {
      running.current = false;
      setLoading(false);
    }
  };

  return { error, setError, loading, attempt };
}
