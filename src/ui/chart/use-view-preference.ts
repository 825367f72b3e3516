import { useEffect, useState } from 'react';
import { deviceStore } from '@/data';
import type { ChartSettings, DataViewType } from '@/domain';
import { createMutex } from '@/lib';

/** How the user last looked at a screen's figures, as the device keeps it. */
type Preference = { view?: DataViewType; chart?: ChartSettings };

const storageKey = (key: string) => `olmarone.view.${key}`;

// Each choice is written into what is stored, so that none undoes the one before.
const runExclusive = createMutex();

async function read(key: string): Promise<Preference> {
  try {
    return JSON.parse((await deviceStore.get(storageKey(key))) ?? '{}') ?? {};
  } catch {
    return {};
  }
}

const write = (key: string, change: Preference) =>
  runExclusive(async () => {
    const preference = { ...(await read(key)), ...change };
    await deviceStore.set({ [storageKey(key)]: JSON.stringify(preference) });
  }).catch(() => {});

/**
 * The view and the chart settings that the user chose for a screen, kept on the device. Clean the
 * settings with `sanitizeChartSettings`: the fields may have changed since.
 */
export function useViewPreference(
  key: string,
  allowedViews: readonly DataViewType[],
  defaultView: DataViewType,
) {
  const [preferences, setPreferences] = useState<Record<string, Preference>>({});
  const { view, chart } = preferences[key] ?? {};

  useEffect(() => {
    // What the user chose while the device was reading stays.
    void read(key).then((stored) =>
      setPreferences((chosen) => ({ ...chosen, [key]: { ...stored, ...chosen[key] } })),
    );
  }, [key]);

  function choose(change: Preference) {
    setPreferences((chosen) => ({ ...chosen, [key]: { ...chosen[key], ...change } }));
    void write(key, change);
  }

  return {
    view: allowedViews.find((allowed) => allowed === view) ?? defaultView,
    setView: (view: DataViewType) => choose({ view }),
    settings: chart ?? null,
    setSettings: (chart: ChartSettings) => choose({ chart }),
  };
}
