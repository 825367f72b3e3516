/*
 * A set-up step that chooses the body font, the heading font and the text size, with a preview
 * that follows each choice before it is saved. The stored typography is read first and then
 * becomes the starting point of the form. A successful save hands over to `onDone`, which tells
 * the set-up that the step is finished.
 */
import type { ReactNode } from 'react';
import { useQuery } from '@/data';
import { PlainText, Platform, platformFont, StyleSheet, Text, View } from '@/design-system';
import {
  type CompanyTypography,
  companyTypographySchema,
  FONT_FAMILIES,
  FONT_SCALES,
  type FontFamilyKey,
  fontScaleFactor,
} from '@/domain';
import type { SetupStepProps } from '@/shell/setup-status';
import { Chip, ChoiceTile, InlineForm, kitStyles, Muted, QueryView, s, theme, useEditForm } from '@/ui';
import { customization } from './customization-api';

/** The fonts and the text size of all clients. */
export function TypographyStep({ onDone }: SetupStepProps) {
  // Read afresh, so that the step does not start from an older answer and save it back over newer
  // settings.
  const query = useQuery(customization.typography.get(), { fresh: true });
  return (
    <QueryView query={query}>
      {(typography) => <TypographyForm typography={typography} onDone={onDone} />}
    </QueryView>
  );
}

function TypographyForm({ typography, onDone }: SetupStepProps & { typography: CompanyTypography }) {
  // A save replaces the typography as a whole, so fields left alone are sent along with the
  // changed ones.
  const form = useEditForm({
    record: typography,
    query: customization.typography.get(),
    initialValues: typography,
    schema: companyTypographySchema,
    submit: customization.typography.update,
  });
  const { fontFamily, headingFontFamily, fontScale } = form.values;
  // The scale is stored as a key; the preview needs the factor behind it. With a factor of 1.1 the
  // heading would be 19.8 and the text 15.4 instead of 18 and 14.
  const factor = fontScaleFactor(fontScale);
  return (
    <InlineForm form={form} saveLabel="Yazı ayarlarını kaydet" onSaved={onDone}>
      <FontField
        label="Gövde yazı tipi"
        value={fontFamily}
        onChange={(family) => form.setValues({ fontFamily: family })}
        testID="font-fontFamily"
      />
      <FontField
        label="Başlık yazı tipi"
        value={headingFontFamily}
        onChange={(family) => form.setValues({ headingFontFamily: family })}
        testID="font-headingFontFamily"
      />
      <Choices label="Yazı büyüklüğü">
        {FONT_SCALES.map(({ key, label }) => (
          <Chip
            key={key}
            label={label}
            selected={key === fontScale}
            onPress={() => form.setValues({ fontScale: key })}
            testID={`font-scale-${key}`}
          />
        ))}
      </Choices>
      <View accessible aria-label="Yazı önizlemesi" style={styles.preview}>
        <PlainText style={[styles.heading, fontOf(headingFontFamily), { fontSize: 18 * factor }]}>
          Satış özeti
        </PlainText>
        <PlainText style={[styles.text, fontOf(fontFamily), { fontSize: 14 * factor }]}>
          Bu ay 128 satış belgesi kesildi; toplam ciro 1.254.300,00 ₺.
        </PlainText>
      </View>
      <Muted>Ayar şirketteki herkes için mobil, web ve masaüstünde uygulanır.</Muted>
    </InlineForm>
  );
}

/**
 * A family is stored as a key that is the same for all clients, and it is resolved to a font name
 * for the platform the app runs on.
 */
const fontOf = (family: FontFamilyKey) => ({ fontFamily: platformFont(family, Platform.OS) });

/**
 * The visible label is hidden from screen readers because the group already carries it as its
 * name; otherwise it would be read twice.
 */
const Choices = ({ label, children }: { label: string; children: ReactNode }) => (
  <View style={kitStyles.field}>
    <Text aria-hidden style={kitStyles.fieldLabel}>
      {label}
    </Text>
    <View role="radiogroup" aria-label={label} style={kitStyles.wrapRow}>
      {children}
    </View>
  </View>
);

type FontFieldProps = {
  label: string;
  value: FontFamilyKey;
  onChange: (family: FontFamilyKey) => void;
  /**
   * The start of each tile's id: 'font-fontFamily' is followed by a hyphen and the key of the
   * family.
   */
  testID: string;
};

/**
 * Each tile shows its sample in the font it stands for. The description is given only in the
 * tile's label, while the text below the sample is just the name.
 */
const FontField = ({ label, value, onChange, testID }: FontFieldProps) => (
  <Choices label={label}>
    {FONT_FAMILIES.map((family) => (
      <View key={family.key} style={styles.font}>
        <ChoiceTile
          label={`${family.label}: ${family.description}`}
          selected={family.key === value}
          onPress={() => onChange(family.key)}
          testID={`${testID}-${family.key}`}
        >
          <PlainText style={[styles.sample, fontOf(family.key)]}>Aa</PlainText>
          <Muted>{family.label}</Muted>
        </ChoiceTile>
      </View>
    ))}
  </Choices>
);

/**
 * With a basis of 40% two tiles share a row and grow to fill it; a third would need 120% and moves
 * on when the row wraps.
 */
const styles = StyleSheet.create({
  font: { flexBasis: '40%', flexGrow: 1 },
  sample: { color: theme.textPrimary, fontSize: 20 },
  preview: { backgroundColor: theme.background, borderRadius: 12, gap: s.xs, padding: s.md },
  heading: { color: theme.textPrimary, fontWeight: 700 },
  text: { color: theme.textPrimary },
});
