/*
 * The settings tab for the company's look: logo, name, slogan, accent colour and the footer of PDF
 * documents. `BrandingTab` gives `CustomizationTab` both a list of labelled values to read and a
 * form to edit them. The form joins `useBrandingForm` for the values with `useBrandImages` for the
 * logo, and the same `Logo` component draws the stored image and the one just picked.
 */
import { type BrandImage, brandImage } from '@/data';
import { neutral, StyleSheet } from '@/design-system';
import { StoredImage } from '@/devices/stored-image';
import type { CompanyBranding } from '@/domain';
import {
  ChoiceField,
  ColorField,
  colorError,
  FormScreen,
  Muted,
  Panel,
  SectionTitle,
  s,
  TextField,
  useLocalAction,
} from '@/ui';
import { BrandImageButtons, LOGO_BACKGROUNDS, useBrandImages } from './brand-images';
import { useBrandingForm } from './branding-form';
import { customization } from './customization-api';
import { CustomizationTab, type TabProps } from './customization-tab';

/**
 * Used both as the field's limit and in its counter, so the two can't drift apart.
 */
const FOOTER_LENGTH = 200;

/**
 * A background that isn't set is named as 'light', which agrees with `Logo`: it leaves out the
 * plate only for 'transparent'.
 */
export const BrandingTab = ({ head }: TabProps) => (
  <CustomizationTab
    read={customization.branding.get()}
    head={head}
    values={({
      logoFileId,
      logoUrl,
      logoBackground,
      displayName,
      tagline,
      primaryColor,
      documentFooter,
    }) => ({
      Logo: <Logo image={brandImage(logoFileId, logoUrl)} background={logoBackground} />,
      'Logo zemini (menüde)': LOGO_BACKGROUNDS[logoBackground ?? 'light'],
      'Panelde görünen ad': displayName,
      Slogan: tagline,
      'Vurgu rengi': primaryColor ?? 'Varsayılan',
      'Belge alt notu (PDF)': documentFooter,
    })}
  >
    {(branding) => <BrandingForm branding={branding} head={head} />}
  </CustomizationTab>
);

/**
 * `head` is passed on so that the form shows the same heading as the tab around it.
 */
type BrandingFormProps = TabProps & { branding: CompanyBranding };

function BrandingForm({ branding, head }: BrandingFormProps) {
  // Its `busy` holds back saving until the picked file is stored; before that the form would still
  // send the old id.
  const upload = useLocalAction();
  // The replaced `submit` takes `iconFileId` out of the request altogether. Sending it from here
  // could overwrite an icon changed elsewhere since this form was loaded.
  const form = useBrandingForm(branding, {
    success: 'Görünüm kaydedildi. Logo, ad ve renk uygulamada; logo ve renk PDF belgelerde de kullanılır.',
    fallback: 'Kaydedilemedi.',
    // The square icon is no matter of this form, and stays as it is.
    submit: ({ iconFileId: _, ...request }) => customization.branding.update(request),
  });
  // Read from the form rather than from `branding`, so the preview, the colour check and the
  // counter follow each change. A footer of 35 characters shows as 35/200.
  const { logoBackground, primaryColor, documentFooter } = form.values;
  // Needs the form, as it reads the file ids from its values and writes new ones back.
  const images = useBrandImages(branding, form);
  return (
    <FormScreen
      form={form}
      head={head}
      stayOpen
      saveLabel="Görünümü kaydet"
      canSave={colorError(primaryColor) === null && upload.busy === null}
      testID="customization-branding"
    >
      <Panel>
        <SectionTitle>Logo</SectionTitle>
        <Logo image={images.imageOf('logoFileId')} background={logoBackground} />
        <BrandImageButtons
          noun="Logo"
          pickLabel="Logo seç (PNG/JPEG, en fazla 2 MB)"
          removeLabel="Logoyu kaldır"
          {...images.field('logoFileId')}
          upload={upload}
        />
        <ChoiceField
          label="Logo zemini (menüde)"
          labels={LOGO_BACKGROUNDS}
          {...form.field('logoBackground')}
        />
      </Panel>
      <Panel>
        <TextField
          label="Panelde görünen ad"
          placeholder="Ör. Ada Mobilya"
          maxLength={40}
          {...form.field('displayName')}
        />
        <TextField label="Slogan" maxLength={80} {...form.field('tagline')} />
        <ColorField label="Vurgu rengi" {...form.field('primaryColor')} />
        <TextField
          label="Belge alt notu (PDF)"
          multiline
          maxLength={FOOTER_LENGTH}
          placeholder="Ör. Bu ekstre bilgi amaçlıdır. İtirazlarınızı 15 gün içinde bildiriniz."
          hint={`${documentFooter.length}/${FOOTER_LENGTH}`}
          {...form.field('documentFooter')}
        />
      </Panel>
    </FormScreen>
  );
}

/**
 * `image` is null when there is nothing to show, and a short text then takes its place.
 */
type LogoProps = { image: BrandImage | null; background: CompanyBranding['logoBackground'] };

/**
 * `contain` fits the whole logo into the 160 × 64 box without cropping, whatever its proportions.
 */
const Logo = ({ image, background }: LogoProps) =>
  image ? (
    <StoredImage
      {...image}
      label="Şirket logosu"
      contentFit="contain"
      style={[styles.logo, background !== 'transparent' && styles.plate]}
    />
  ) : (
    <Muted>Logo yüklenmedi.</Muted>
  );

/**
 * The plate is white in any theme, as it shows how the logo looks on a white ground.
 */
const styles = StyleSheet.create({
  logo: { borderRadius: s.sm, height: 64, width: 160 },
  plate: { backgroundColor: neutral.white },
});
