import { useState } from 'react';
import { describeError, usePreferencesRecord, useTenant } from '@/data';
import { type DataViewType, parseDataViewType } from '@/domain';
import { isRecord } from '@/lib';

/** A saved report on the home. */
export type HomeReportEntry = { id: string; reportId: string; title: string; view: DataViewType };

/** How a user has arranged the home of one company. */
export type HomeLayout = {
  /** Keys of sections and ids of reports; those that it lacks follow. */
  order: string[];
  hidden: string[];
  reports: HomeReportEntry[];
};

export const MAX_HOME_REPORTS = 8;
const MAX_KEYS = 40;
const MAX_TITLE = 120;

const isText = (value: unknown): value is string => typeof value === 'string';

const sanitizeKeys = (value: unknown) =>
  Array.isArray(value) ? value.filter(isText).slice(0, MAX_KEYS) : [];

function sanitizeReport(value: unknown): HomeReportEntry[] {
  if (!isRecord(value) || !isText(value.id) || !isText(value.reportId)) return [];
  const title = String(value.title ?? 'Rapor').slice(0, MAX_TITLE);
  return [{ id: value.id, reportId: value.reportId, title, view: parseDataViewType(value.view) }];
}

export function sanitizeHomeLayout(value: unknown): HomeLayout {
  const { order, hidden, reports }: Record<string, unknown> = isRecord(value) ? value : {};
  return {
    order: sanitizeKeys(order),
    hidden: sanitizeKeys(hidden),
    reports: Array.isArray(reports) ? reports.flatMap(sanitizeReport).slice(0, MAX_HOME_REPORTS) : [],
  };
}

/** The keys as the user has ordered them, then those that the order lacks. */
export const orderSections = (keys: readonly string[], { order }: Pick<HomeLayout, 'order'>): string[] => [
  ...new Set([...order.filter((key) => keys.includes(key)), ...keys]),
];

/** The layout for the selected company, which follows the user to every device. */
export function useHomeLayout() {
  const { companyId = '-' } = useTenant().selection;
  const field = `mobileHomeLayout:${companyId}`;
  const { record, error, offline, refresh, change } = usePreferencesRecord();
  const [edited, setEdited] = useState<{ field: string; layout: HomeLayout }>();
  const [saveError, setSaveError] = useState<string | null>(null);

  return {
    /** A change shows at once, before it is saved. */
    layout: edited?.field === field ? edited.layout : sanitizeHomeLayout(record?.[field]),
    /** What is stored has arrived, so that changes can build upon it. */
    loaded: record !== undefined,
    error,
    offline,
    refresh,
    async save(layout: HomeLayout): Promise<void> {
      const latest = { field, layout };
      setEdited(latest);
      try {
        await change(() => ({ [field]: layout }));
        setEdited((shown) => (shown === latest ? undefined : shown));
        setSaveError(null);
      } catch (failure) {
        setSaveError(describeError(failure, 'Kaydedilemedi.'));
      }
    },
    saveError,
  };
}
