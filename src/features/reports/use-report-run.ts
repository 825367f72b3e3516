import { useEffect, useState } from 'react';
import { ApiRequestError, finance } from '@/data';
import type { ReportResult, ReportSource, ReportSpec } from '@/domain';

const PAUSE_MS = 500;

type ReportRun = {
  source: ReportSource;
  /** The last answer. It stays while the next one is worked out. */
  result?: ReportResult;
  error?: string;
  running: boolean;
};

/**
 * Has the service work out a report once it has stopped changing. With any change, also to a report
 * that can't be run (null), the answer that is still on its way no longer counts.
 */
export function useReportRun(
  source: ReportSource,
  spec: ReportSpec | null,
): ReportRun & { retry: () => void } {
  const [attempt, setAttempt] = useState(0);
  const [state, setState] = useState<ReportRun>({ source, running: false });
  // Rows of one source would mean nothing under the settings of another.
  if (state.source !== source) setState({ source, running: false });
  const asked = spec && JSON.stringify(spec);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new attempt asks the same again.
  useEffect(() => {
    if (!asked) return;
    let isLatest = true;
    const update = (change: Partial<ReportRun>) => isLatest && setState((last) => ({ ...last, ...change }));
    const timer = setTimeout(async () => {
      update({ running: true, error: undefined });
      try {
        update({ result: await finance.reportBuilder.run(JSON.parse(asked)), running: false });
      } catch (error) {
        const message = error instanceof ApiRequestError ? error.message : 'Rapor çalıştırılamadı.';
        update({ error: message, running: false });
      }
    }, PAUSE_MS);
    return () => {
      clearTimeout(timer);
      update({ running: false });
      isLatest = false;
    };
  }, [asked, attempt]);

  return { ...state, retry: () => setAttempt(attempt + 1) };
}
