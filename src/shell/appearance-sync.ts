import { useEffect } from 'react';
import { useAuth, useCompanyAppearance } from '@/data';
import { Platform, setCompanyAccent, setCompanyTypography } from '@/design-system';

/** Dresses the app's texts in the selected company's fonts, and its buttons in the company's colour. */
export function AppearanceSync() {
  const { status } = useAuth();
  const { data } = useCompanyAppearance();
  const appearance = status === 'authenticated' ? data : undefined;
  const typography = appearance?.typography ?? null;
  const accent = appearance?.branding?.primaryColor ?? null;

  useEffect(() => setCompanyTypography(typography, Platform.OS), [typography]);
  useEffect(() => setCompanyAccent(accent), [accent]);

  return null;
}
