import { DEFAULT_CHART_COLORS, DEFAULT_COMPANY_TYPOGRAPHY } from '@/domain';
import { finance } from '../api/finance';
import { createPrefetch } from '../queries/prefetch';
import { queryFor } from '../queries/queries';
import { invalidateQueries } from '../queries/query-cache';
import { useQuery } from '../queries/use-query';
import { useAuth } from '../session/auth';
import { useSelectedCompany, useTenant } from '../session/tenant';

export const appearanceRead = createPrefetch(finance.appearance());

/** How the selected company dresses the app. Everybody who reads it shares one answer. */
export function useCompanyAppearance() {
  const { user } = useAuth();
  const { companyId } = useTenant().selection;
  return useQuery(queryFor(user && companyId, appearanceRead));
}

/** An image of a company's brand: the id of its file, and where it can be read for now. */
export type BrandImage = { fileAssetId: string; url: string };

export const brandImage = (fileAssetId?: string | null, url?: string | null): BrandImage | null =>
  fileAssetId && url ? { fileAssetId, url } : null;

export type CompanyBrand = {
  logo: BrandImage | null;
  icon: BrandImage | null;
  /** The company's own name where its brand has none. */
  name: string | null;
  tagline: string | null;
  logoBackground: 'light' | 'transparent';
};

export function useCompanyBrand(): CompanyBrand {
  const branding = useCompanyAppearance().data?.branding;
  const company = useSelectedCompany();
  return {
    logo: brandImage(branding?.logoFileId, branding?.logoUrl),
    icon: brandImage(branding?.iconFileId, branding?.iconUrl),
    name: branding?.displayName || company?.name || null,
    tagline: branding?.tagline ?? null,
    logoBackground: branding?.logoBackground ?? 'light',
  };
}

export const useCompanyTypography = () =>
  useCompanyAppearance().data?.typography ?? DEFAULT_COMPANY_TYPOGRAPHY;

export const useChartColors = () =>
  useCompanyAppearance().data?.chartColors?.colors ?? DEFAULT_CHART_COLORS.colors;

/** Makes everybody who shows the appearance read it again after a change. */
export const refreshCompanyAppearance = () => invalidateQueries('settings:appearance:');
