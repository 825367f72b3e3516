/*
 * Lets a company choose the colours of its charts, either from a ready palette or role by role.
 * The form's values are a palette key and one colour for each role, and these change together:
 * picking a palette replaces all the colours, while typing a single colour turns the palette into
 * 'ozel'. `CHART_COLOR_ROLES` drives the read view, the fields and the swatches, so they share one
 * order. Colour codes are kept in capitals while editing.
 */
import { StyleSheet, Text, View } from '@/design-system';
import {
  CHART_COLOR_ROLES,
  CHART_PALETTES,
  type ChartColorRole,
  type ChartColors,
  type CompanyChartColors,
  companyChartColorsSchema,
  DEFAULT_CHART_COLORS,
} from '@/domain';
import {
  Button,
  ChoiceTile,
  CodeField,
  colorFormatError,
  FormScreen,
  kitStyles,
  Muted,
  Panel,
  SectionTitle,
  Strong,
  s,
  theme,
  useEditForm,
} from '@/ui';
import { customization } from './customization-api';
import { CustomizationTab, type TabProps } from './customization-tab';

/**
 * Shown in both the read view and the form.
 */
const ABOUT =
  'Genel bakış, gelir-gider, kâr-zarar ve nakit tahmini grafiklerinin renkleri. Ayar şirketteki herkes için web, masaüstü ve mobilde geçerlidir.';

/**
 * The palette's label is looked up by its key and is undefined if no ready palette has it. The
 * roles' labels serve as keys beside it, so two equal labels would collapse into one row.
 */
export const ChartColorsTab = ({ head }: TabProps) => (
  <CustomizationTab
    read={customization.chartColors.get()}
    head={head}
    about={ABOUT}
    values={({ palette, colors }) => ({
      'Hazır palet': CHART_PALETTES.find(({ key }) => key === palette)?.label,
      ...Object.fromEntries(
        CHART_COLOR_ROLES.map(({ key, label }) => [label, <NamedColor key={key} color={colors[key]} />]),
      ),
    })}
  >
    {(chartColors) => <ChartColorsForm chartColors={chartColors} head={head} />}
  </CustomizationTab>
);

/**
 * Can be saved only after a change and with every colour valid. The button for the default colours
 * just fills the form; nothing is stored until the user saves.
 */
function ChartColorsForm({ chartColors, head }: TabProps & { chartColors: CompanyChartColors }) {
  const form = useEditForm({
    record: chartColors,
    query: customization.chartColors.get(),
    initialValues: DEFAULT_CHART_COLORS,
    // Matches `changeColor`, which also writes capitals. A stored #ff8800 starts as #FF8800, so
    // typing it again in small letters leaves the form unchanged.
    toValues: ({ colors }) => ({ colors: inCapitals(colors) }),
    schema: companyChartColorsSchema,
    submit: customization.chartColors.update,
    success: 'Grafik renkleri kaydedildi; şirketteki herkes için uygulandı.',
    fallback: 'Kaydedilemedi.',
  });
  // The tiles further down have a `colors` of their own that hides this one: there it means the
  // colours of the offered palette, not those being edited.
  const { palette, colors } = form.values;
  // Uses the updater form to build on the latest colours, so a change to one role keeps the
  // others. Typing #1a2b3c stores #1A2B3C. The palette becomes 'ozel' even if the result equals a
  // ready one.
  const changeColor = (role: ChartColorRole, typed: string) =>
    form.setValues((values) => ({
      palette: 'ozel',
      colors: { ...values.colors, [role]: typed.toUpperCase() },
    }));
  // One code that is still incomplete blocks saving for the whole form, and its field shows the
  // error.
  const isValid = Object.values(colors).every((color) => colorFormatError(color) === null);
  return (
    <FormScreen
      form={form}
      head={head}
      stayOpen
      saveLabel="Grafik renklerini kaydet"
      canSave={form.dirty && isValid}
    >
      <Muted>{ABOUT}</Muted>
      <SectionTitle>Hazır palet</SectionTitle>
      <View role="radiogroup" aria-label="Hazır palet" style={{ gap: s.sm }}>
        {CHART_PALETTES.map(({ key, label, description, colors }) => (
          <ChoiceTile
            key={key}
            label={`${label} paleti`}
            selected={key === palette}
            onPress={() => form.setValues({ palette: key, colors })}
          >
            <View style={kitStyles.flex}>
              <Strong>{label}</Strong>
              <Muted>{description}</Muted>
            </View>
            <PaletteSwatches colors={colors} />
          </ChoiceTile>
        ))}
      </View>
      <SectionTitle>{palette === 'ozel' ? 'Renkler (özel)' : 'Renkler'}</SectionTitle>
      <Panel>
        {CHART_COLOR_ROLES.map(({ key, label }) => (
          <View key={key} style={kitStyles.row}>
            <Swatch color={colors[key]} />
            <View style={kitStyles.flex}>
              <CodeField
                label={label}
                maxLength={7}
                value={colors[key]}
                onChange={(typed) => changeColor(key, typed)}
                error={colorFormatError(colors[key])}
              />
            </View>
          </View>
        ))}
      </Panel>
      <Button
        label="Varsayılan renkler"
        variant="secondary"
        onPress={() => form.setValues(DEFAULT_CHART_COLORS)}
      />
    </FormScreen>
  );
}

/** As they are typed here, so that the same colour in small letters is no change. */
function inCapitals(colors: ChartColors): ChartColors {
  // Works on a copy, so the colours passed in, which belong to the loaded record, stay untouched.
  const capitals = { ...colors };
  for (const { key } of CHART_COLOR_ROLES) capitals[key] = colors[key].toUpperCase();
  return capitals;
}

/**
 * Small dots in the order of the roles, so the same position means the same role in each palette.
 */
const PaletteSwatches = ({ colors }: { colors: ChartColors }) => (
  <View style={styles.palette}>
    {CHART_COLOR_ROLES.map(({ key }) => (
      <Dot key={key} color={colors[key]} />
    ))}
  </View>
);

/**
 * Draws whatever colour it is given, without the format check that `Swatch` makes for half-typed
 * codes.
 */
const Dot = ({ color }: { color: string }) => <View style={[styles.dot, { backgroundColor: color }]} />;

/** For those who can't tell it by its looks, too. */
const NamedColor = ({ color }: { color: string }) => (
  <View style={kitStyles.row}>
    <Text style={kitStyles.kvValue}>{color}</Text>
    <Dot color={color} />
  </View>
);

/** A colour as the charts show it; neutral while its code is still being typed. */
const Swatch = ({ color }: { color: string }) => (
  <View
    style={[styles.swatch, { backgroundColor: colorFormatError(color) === null ? color : theme.border }]}
  />
);

/**
 * The dot's radius is half its side of 16, which makes it a circle; the larger swatch only has
 * rounded corners.
 */
const styles = StyleSheet.create({
  palette: { flexDirection: 'row', gap: 4 },
  dot: { borderRadius: 8, height: 16, width: 16 },
  swatch: { borderRadius: s.sm, height: 32, width: 32 },
});
