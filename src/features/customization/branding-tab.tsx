import { Image, neutral, StyleSheet } from '@/design-system';
import { type CompanyBranding, updateBrandingRequestSchema } from '@/domain';
import { nullIfBlank } from '@/lib';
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
  useEditForm,
  useLocalAction,
} from '@/ui';
import { BrandImageButtons, useBrandImages } from './brand-images';
import { CUSTOMIZATION_KEYS, customization } from './customization-api';
import { CustomizationTab, type TabProps } from './customization-tab';

const LOGO_BACKGROUNDS = { light: 'Beyaz plaka', transparent: 'Şeffaf' } as const;
const FOOTER_LENGTH = 200;

export const BrandingTab = ({ head }: TabProps) => (
  <CustomizationTab
    read={customization.branding.get()}
    head={head}
    values={({ logoUrl, logoBackground, displayName, tagline, primaryColor, documentFooter }) => ({
      Logo: logoUrl ? <Logo url={logoUrl} background={logoBackground} /> : 'Logo yüklenmedi.',
      'Panelde görünen ad': displayName,
      Slogan: tagline,
      'Vurgu rengi': primaryColor ?? 'Varsayılan',
      'Belge alt notu (PDF)': documentFooter,
    })}
  >
    {(branding) => <BrandingForm branding={branding} head={head} />}
  </CustomizationTab>
);

type BrandingFormProps = TabProps & { branding: CompanyBranding };

function BrandingForm({ branding, head }: BrandingFormProps) {
  const images = useBrandImages(branding);
  const upload = useLocalAction();
  const form = useEditForm({
    record: branding,
    query: customization.branding.get(),
    initialValues: NOTHING_SET,
    schema: updateBrandingRequestSchema,
    toRequest: ({ primaryColor, documentFooter, displayName, tagline, ...logo }) => ({
      ...logo,
      primaryColor: nullIfBlank(primaryColor),
      documentFooter: nullIfBlank(documentFooter),
      displayName: nullIfBlank(displayName),
      tagline: nullIfBlank(tagline),
    }),
    submit: customization.branding.update,
    invalidate: CUSTOMIZATION_KEYS,
    success: 'Görünüm kaydedildi. Logo, ad ve renk uygulamada; logo ve renk PDF belgelerde de kullanılır.',
    fallback: 'Kaydedilemedi.',
  });
  const { logoFileId, logoBackground, primaryColor, documentFooter } = form.values;
  const logoUrl = images.addressOf(logoFileId);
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
        {logoUrl ? <Logo url={logoUrl} background={logoBackground} /> : <Muted>Logo yüklenmedi.</Muted>}
        <BrandImageButtons
          noun="Logo"
          pickLabel="Logo seç (PNG/JPEG, en fazla 2 MB)"
          removeLabel="Logoyu kaldır"
          value={logoFileId}
          onChange={(file, picked) => {
            if (file && picked) images.remember(file, picked);
            form.setValues({ logoFileId: file?.id ?? null });
          }}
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

type Values = Pick<CompanyBranding, 'logoFileId'> &
  Required<Pick<CompanyBranding, 'logoBackground'>> &
  Record<'primaryColor' | 'documentFooter' | 'displayName' | 'tagline', string>;

const NOTHING_SET: Values = {
  logoFileId: null,
  logoBackground: 'light',
  primaryColor: '',
  documentFooter: '',
  displayName: '',
  tagline: '',
};

type LogoProps = { url: string; background: CompanyBranding['logoBackground'] };

const Logo = ({ url, background }: LogoProps) => (
  <Image
    accessible
    aria-label="Şirket logosu"
    resizeMode="contain"
    source={{ uri: url }}
    style={[styles.logo, background !== 'transparent' && styles.plate]}
  />
);

const styles = StyleSheet.create({
  logo: { borderRadius: s.sm, height: 64, width: 160 },
  plate: { backgroundColor: neutral.white },
});
