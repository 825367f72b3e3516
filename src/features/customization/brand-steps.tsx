/*
 * Two setup steps for the look of the company: one for its logos, one for its name, slogan and
 * colour. Each step first loads the stored branding through `StoredBranding` and only then mounts
 * its form, so the form's hooks have a record from their first render. Both forms edit the same
 * record through `useBrandingForm` and call `onDone` once it is saved.
 */
import type { ReactNode } from 'react';
import { useCompanyBrand, useQuery } from '@/data';
import { View } from '@/design-system';
import type { CompanyBranding } from '@/domain';
import { CompanyMark } from '@/shell/navigation/company-mark';
import type { SetupStepProps } from '@/shell/setup-status';
import {
  ChoiceField,
  ColorField,
  colorError,
  InlineForm,
  kitStyles,
  Muted,
  QueryView,
  TextField,
  useLocalAction,
} from '@/ui';
import { BrandImageButtons, LOGO_BACKGROUNDS, useBrandImages } from './brand-images';
import { useBrandingForm } from './branding-form';
import { customization } from './customization-api';

/**
 * `onDone` passes straight through to the form, so loading alone never completes the step.
 */
export const LogoStep = ({ onDone }: SetupStepProps) => (
  <StoredBranding>{(branding) => <LogoForm branding={branding} onDone={onDone} />}</StoredBranding>
);

export const BrandStep = ({ onDone }: SetupStepProps) => (
  <StoredBranding>{(branding) => <NameAndColorForm branding={branding} onDone={onDone} />}</StoredBranding>
);

/**
 * Takes a function as its child, which runs only with a loaded branding; loading and errors are
 * left to `QueryView`.
 */
function StoredBranding({ children }: { children: (branding: CompanyBranding) => ReactNode }) {
  // Asked for with `fresh`, since the answer becomes the starting values of a form that is later
  // sent back.
  return <QueryView query={useQuery(customization.branding.get(), { fresh: true })}>{children}</QueryView>;
}

/**
 * `onDone` comes from the step's own props, so a form can be used wherever a setup step is.
 */
type BrandingFormProps = SetupStepProps & { branding: CompanyBranding };

/**
 * Images are uploaded as soon as they are picked, but the branding refers to them only after
 * saving. Until then the form holds just their file ids.
 */
function LogoForm({ branding, onDone }: BrandingFormProps) {
  const form = useBrandingForm(branding);
  const images = useBrandImages(branding, form);
  // One upload state for each image, so that an error shows beside its own buttons and one upload
  // doesn't lock the other's. Saving waits for both.
  const [logoUpload, iconUpload] = [useLocalAction(), useLocalAction()];
  const { logoFileId, iconFileId, logoBackground } = form.values;
  // The company's current brand with the form's unsaved choices laid over it, so the marks below
  // preview a new image or background at once. The spread must come first, or the stored logo
  // would cover the picked one.
  const brand = {
    ...useCompanyBrand(),
    logo: images.imageOf('logoFileId'),
    icon: images.imageOf('iconFileId'),
    logoBackground,
  };
  return (
    <InlineForm
      form={form}
      saveLabel="Logoları kaydet"
      canSave={logoUpload.busy === null && iconUpload.busy === null}
      onSaved={onDone}
    >
      <Muted>
        Yatay logo menüde ve PDF belgelerde, kare simge daraltılmış menüde ve uygulama başlığında kullanılır.
        PNG veya JPEG, en fazla 2 MB.
      </Muted>
      <View style={kitStyles.row}>
        <CompanyMark brand={brand} size={44} variant="logo" />
        <CompanyMark brand={brand} size={44} />
      </View>
      <BrandImageButtons
        noun="Görsel"
        name="Yatay logo"
        pickLabel={logoFileId ? 'Yatay logoyu değiştir' : 'Yatay logo seç'}
        removeLabel="Kaldır"
        {...images.field('logoFileId')}
        upload={logoUpload}
      />
      <BrandImageButtons
        noun="Görsel"
        name="Kare simge"
        pickLabel={iconFileId ? 'Kare simgeyi değiştir' : 'Kare simge seç'}
        removeLabel="Kaldır"
        {...images.field('iconFileId')}
        upload={iconUpload}
      />
      <ChoiceField label="Logo zemini" labels={LOGO_BACKGROUNDS} {...form.field('logoBackground')} />
    </InlineForm>
  );
}

/**
 * Saving is blocked while `colorError` reports a problem with the typed colour.
 */
function NameAndColorForm({ branding, onDone }: BrandingFormProps) {
  const form = useBrandingForm(branding);
  return (
    <InlineForm
      form={form}
      saveLabel="Kaydet"
      canSave={colorError(form.values.primaryColor) === null}
      onSaved={onDone}
    >
      <TextField
        label="Panelde görünen ad"
        placeholder="Boş bırakılırsa şirket unvanı"
        maxLength={40}
        {...form.field('displayName')}
      />
      <TextField label="Slogan" maxLength={80} {...form.field('tagline')} />
      <ColorField label="Vurgu rengi" {...form.field('primaryColor')} />
    </InlineForm>
  );
}
