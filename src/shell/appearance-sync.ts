import { useEffect } from 'react';
import { useAuth, useCompanyAppearance } from '@/data';
import { Platform, setCompanyTypography } from '@/design-system';

/** Dresses every text of the app in the selected company's fonts. */
export function AppearanceSync() {
  const { status } = useAuth();
  const { data: appearance } = useCompanyAppearance();
  const typography = (status === 'authenticated' && appearance?.typography) || null;

  useEffect(() => setCompanyTypography(typography, Platform.OS), [typography]);

  return null;
}
