/*
 * Shows and edits the company's panel layout, one choice for each of its four settings.
 * `CustomizationTab` reads the layout and decides by permission between the plain values and
 * `LayoutForm`. Both take their wording from the same label tables, so a choice reads alike in
 * either view.
 */
import { type CompanyLayout, companyLayoutSchema, DEFAULT_COMPANY_LAYOUT } from '@/domain';
import { Button, ChoiceField, FormScreen, Muted, Panel, useEditForm } from '@/ui';
import { customization } from './customization-api';
import { CustomizationTab, type TabProps } from './customization-tab';

/**
 * In each table the keys are the stored values and the texts are what people see. A value without
 * an entry here would have no label in the read-only view and no choice in the form.
 */
const POSITIONS = { left: 'Solda', right: 'Sağda' };
const THEMES = { dark: 'Koyu', light: 'Açık', brand: 'Marka rengi' };
const WIDTHS = { full: 'Tam genişlik', boxed: 'Ortalanmış' };
const CORNERS = { sharp: 'Keskin', rounded: 'Yuvarlak', soft: 'Yumuşak' };

const ABOUT =
  'Web ve masaüstü panelinin menü konumu, rengi ve sayfa düzeni. Ayar şirketteki herkes için geçerlidir.';

/** How the web and desktop panel is laid out. */
export const LayoutTab = ({ head }: TabProps) => (
  <CustomizationTab
    read={customization.layout.get()}
    head={head}
    about={ABOUT}
    values={({ sidebarPosition, sidebarTheme, contentWidth, cornerStyle }) => ({
      'Menünün konumu (web/masaüstü)': POSITIONS[sidebarPosition],
      'Menü rengi': THEMES[sidebarTheme],
      'İçerik genişliği': WIDTHS[contentWidth],
      Köşeler: CORNERS[cornerStyle],
    })}
  >
    {(layout) => <LayoutForm layout={layout} head={head} />}
  </CustomizationTab>
);

/**
 * The save sends the whole layout, including choices nobody touched, because an update replaces
 * this part entirely.
 */
function LayoutForm({ layout, head }: TabProps & { layout: CompanyLayout }) {
  const form = useEditForm({
    record: layout,
    query: customization.layout.get(),
    initialValues: DEFAULT_COMPANY_LAYOUT,
    schema: companyLayoutSchema,
    submit: customization.layout.update,
    success: 'Yerleşim kaydedildi; şirketteki tüm kullanıcılar için uygulandı.',
    fallback: 'Kaydedilemedi.',
  });
  // Saving is possible only after a change, and the screen stays open afterwards. The button for
  // the default layout merely fills in the form; nothing reaches the company until it is saved.
  return (
    <FormScreen form={form} head={head} stayOpen saveLabel="Yerleşimi kaydet" canSave={form.dirty}>
      <Muted>{ABOUT}</Muted>
      <Panel>
        <ChoiceField
          label="Menünün konumu (web/masaüstü)"
          labels={POSITIONS}
          {...form.field('sidebarPosition')}
        />
        <ChoiceField label="Menü rengi" labels={THEMES} {...form.field('sidebarTheme')} />
        <ChoiceField label="İçerik genişliği" labels={WIDTHS} {...form.field('contentWidth')} />
        <ChoiceField label="Köşeler" labels={CORNERS} {...form.field('cornerStyle')} />
      </Panel>
      <Button
        label="Varsayılan düzen"
        variant="secondary"
        onPress={() => form.setValues(DEFAULT_COMPANY_LAYOUT)}
      />
    </FormScreen>
  );
}
