import { useState } from 'react';
import { type Query, useQuery } from '@/data';

/**
 * The code that the service proposes for a new card, empty until then. It stays: a save whose answer
 * was lost has taken it, and with the next one its repetition would make a second card.
 */
export function useNextCode(query: Query<{ code: string }> | null): string {
  const [code, setCode] = useState('');
  const { data } = useQuery(query, { enabled: code === '', fresh: true });
  if (code === '' && data?.code) setCode(data.code);
  return code;
}
