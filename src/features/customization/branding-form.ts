/*
 * Sets up the edit form for the company's branding, shared by the setup steps and the settings
 * tab. It ties together the stored record, the query it comes from, the schema and the update
 * call; callers may replace the messages or the call itself.
 */
import { type CompanyBranding, updateBrandingRequestSchema } from '@/domain';
import { useEditForm } from '@/ui';
import { customization } from './customization-api';

/**
 * Text values are plain strings, never null, so text fields can bind to them directly; only the
 * file ids use null for "none".
 */
type Values = Pick<CompanyBranding, 'logoFileId' | 'iconFileId'> &
  Required<Pick<CompanyBranding, 'logoBackground'>> &
  Record<'primaryColor' | 'documentFooter' | 'displayName' | 'tagline', string>;

const NOTHING_SET: Values = {
  logoFileId: null,
  iconFileId: null,
  logoBackground: 'light',
  primaryColor: '',
  documentFooter: '',
  displayName: '',
  tagline: '',
};

/**
 * Spread last in the form's settings, so a given `submit` replaces the default update.
 */
type Options = { success?: string; fallback?: string; submit?: typeof customization.branding.update };

/** Changes how the company presents itself. What a form has no fields for is sent as it stands. */
export const useBrandingForm = (branding: CompanyBranding, options: Options = {}) =>
  useEditForm({
    record: branding,
    query: customization.branding.get(),
    initialValues: NOTHING_SET,
    schema: updateBrandingRequestSchema,
    submit: customization.branding.update,
    ...options,
  });

export type BrandingForm = ReturnType<typeof useBrandingForm>;
