import { useState } from 'react';
import { createIdempotencyKey, isOutcomeUnknown, isRefusal } from '@/data';

/** What one reads of a line once it can't be changed. */
export type SentLine = { key: string; productName: string; quantity: string };

type Entry<Request> = { key: string; request: Request; lines: readonly SentLine[] };

/**
 * Sends what a form holds. When the answer is lost, the service may have booked it: then the entry stays
 * as it was sent, and each further save repeats it until the service has said yes or no.
 */
export function useSentEntry<Request, Saved>(
  prefix: string,
  create: (request: Request, key: string) => Promise<Saved>,
) {
  const [sent, setSent] = useState<Entry<Request> | null>(null);
  const submit = async (request: Request, { lines }: Pick<Entry<Request>, 'lines'>) => {
    const entry = sent ?? { key: createIdempotencyKey(prefix), request, lines };
    try {
      return await create(entry.request, entry.key);
    } catch (error) {
      if (isRefusal(error)) setSent(null);
      else if (isOutcomeUnknown(error)) setSent(entry);
      throw error;
    }
  };
  return { submit, sentLines: sent?.lines };
}
