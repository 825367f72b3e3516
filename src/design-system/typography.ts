import { useSyncExternalStore } from 'react';
import { type CompanyTypography, fontFamilyOf, fontScaleFactor } from '@/domain';

export type ResolvedTypography = {
  /** Platform font names; absent means the platform's own font. */
  fontFamily?: string;
  headingFontFamily?: string;
  /** Multiplies font sizes and line heights. */
  scale: number;
};

/** Null while the company keeps the defaults, so that texts stay exactly the platform's own. */
let current: ResolvedTypography | null = null;
const subscribers = new Set<() => void>();

export function setCompanyTypography(settings: CompanyTypography | null | undefined, platform: string): void {
  const next = settings ? resolve(settings, platform) : null;
  if (isSame(next, current)) return;
  current = next;
  for (const notify of [...subscribers]) notify();
}

export const useResolvedTypography = () => useSyncExternalStore(subscribe, getTypography, getTypography);

const getTypography = () => current;

function subscribe(notify: () => void) {
  subscribers.add(notify);
  return () => void subscribers.delete(notify);
}

function resolve(settings: CompanyTypography, platform: string): ResolvedTypography | null {
  const { fontFamily, headingFontFamily, fontScale } = settings;
  if (fontFamily === 'system' && headingFontFamily === 'system' && fontScale === 'md') return null;
  return {
    fontFamily: platformFont(fontFamily, platform),
    headingFontFamily: platformFont(headingFontFamily, platform),
    scale: fontScaleFactor(fontScale),
  };
}

/** What the platform calls a font family; absent for its own font. */
export function platformFont(key: string, platform: string): string | undefined {
  const family = fontFamilyOf(key);
  if (platform === 'ios') return family.ios ?? undefined;
  if (platform === 'android') return family.android ?? undefined;
  return family.web;
}

const isSame = (a: ResolvedTypography | null, b: ResolvedTypography | null) =>
  a?.fontFamily === b?.fontFamily && a?.headingFontFamily === b?.headingFontFamily && a?.scale === b?.scale;
