/*
 * Builds the shared looks as six style sheets, grouped by use, and spreads them into one flat
 * `kitStyles` object. Because that merge is flat, a name defined in two sheets would silently take
 * the later sheet's value, so names have to stay unique across all six. Spacing, colours and text
 * sizes come from the constants and the design system, and shadows from `shadowStyle`. One look
 * depends on the device: `useLeadStyle` calls a hook, so it must run during render, under the
 * rules of hooks.
 */
import { controlHeight, MAX_BUTTON_WIDTH, px, radius, StyleSheet } from '@/design-system';
import { fontSize, MIN_TOUCH, paragraph, READING_WIDTH, s, theme } from './constants';
import { useLargeText } from './device';
import { shadowStyle } from './platform';

/**
 * `splitRow` and `lead` work as a pair. The lead starts from a zero basis, but its `minWidth`
 * counts when the row decides whether to wrap: in a row 300 wide it claims at least 135, or 195
 * with `wideLead`, and an end item that doesn't fit in the rest, less the column gap, drops to the
 * next line. `wideLead` and `onFirstLine` each override one property, so they must come after
 * `lead` and `splitRow` in a style array. In `screenContent` the specific `paddingBottom` wins
 * over `padding`.
 */
const styles = StyleSheet.create({
  flex: { flex: 1 },
  screen: { flex: 1, backgroundColor: theme.background },
  screenContent: { gap: s.sm, padding: s.lg, paddingBottom: 2 * s.xl },
  column: { alignSelf: 'center', maxWidth: READING_WIDTH, width: '100%' },
  footer: {
    backgroundColor: theme.surface,
    borderTopColor: theme.border,
    borderTopWidth: 1,
    paddingHorizontal: s.lg,
    paddingTop: s.md,
    ...shadowStyle(8),
  },
  footerContent: { alignSelf: 'center', gap: s.sm, maxWidth: MAX_BUTTON_WIDTH, width: '100%' },
  panel: { backgroundColor: theme.surface, borderRadius: 16, gap: s.sm, padding: s.lg, ...shadowStyle(1) },
  row: { alignItems: 'center', flexDirection: 'row', gap: s.sm },
  wrapRow: { flexDirection: 'row', flexWrap: 'wrap', gap: s.sm },
  // What has no room beside the lead moves below it, still at the right.
  splitRow: {
    alignItems: 'center',
    columnGap: s.sm,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
  },
  // An amount stands on the first line of a long name.
  onFirstLine: { alignItems: 'flex-start' },
  lead: { flex: 1, minWidth: '45%' },
  wideLead: { minWidth: '65%' },
  sectionTitleRow: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: s.sm,
    justifyContent: 'space-between',
    marginTop: s.sm,
  },
  sectionTitleLead: { flex: 1 },
});

/**
 * What is written after a `paragraph` spread wins over whatever the spread brings, so the weights
 * of `strong` and `sectionTitle` must stay below it. `body` and `strong` share one paragraph size
 * and differ in weight alone, which lets them stand in one line. `flexShrink` makes a long section
 * title wrap inside its row instead of pushing out what stands beside it.
 */
const texts = StyleSheet.create({
  body: { color: theme.textPrimary, ...paragraph('base') },
  strong: { color: theme.textPrimary, ...paragraph('base'), fontWeight: 700 },
  muted: { color: theme.textSecondary, ...paragraph('xs') },
  sectionTitle: {
    color: theme.textPrimary,
    flexShrink: 1,
    ...paragraph('md'),
    fontWeight: 800,
    letterSpacing: 0.1,
  },
});

/**
 * `searchClear` lies over the right end of the input, stretched from top to bottom, and
 * `searchInput` keeps exactly its width free as padding; change both together, or typed text runs
 * under the button. The multiline, growing and error looks are laid over `input` and must follow
 * it: the first raises the minimum height to 96, the second keeps the minimum of `input` and stops
 * growing at 160. `inputError` changes the border's colour but not its width, so an error doesn't
 * shift the layout.
 */
const fields = StyleSheet.create({
  field: { gap: 4, paddingTop: 4 },
  fieldLabel: { color: theme.textPrimary, fontSize: fontSize.sm, fontWeight: 600 },
  fieldHint: { color: theme.textSecondary, ...paragraph('xs') },
  fieldError: { color: theme.errorStrong, ...paragraph('xs'), fontWeight: 600 },
  input: {
    backgroundColor: theme.surface,
    borderColor: theme.border,
    borderRadius: 12,
    borderWidth: 1,
    color: theme.textPrimary,
    fontSize: fontSize.base,
    minHeight: px(controlHeight.touch),
    paddingHorizontal: s.md,
  },
  inputMultiline: { minHeight: 96, paddingTop: s.md, textAlignVertical: 'top' },
  inputGrowing: { maxHeight: 160, paddingVertical: s.md, textAlignVertical: 'top' },
  inputError: { borderColor: theme.error },
  searchBox: { justifyContent: 'center' },
  searchInput: { paddingRight: MIN_TOUCH },
  searchClear: {
    alignItems: 'center',
    bottom: 0,
    justifyContent: 'center',
    position: 'absolute',
    right: 0,
    top: 0,
    width: MIN_TOUCH,
  },
  searchClearGlyph: { color: theme.textSecondary, fontSize: fontSize.base },
  pickerButton: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: s.sm,
    justifyContent: 'space-between',
    paddingVertical: s.xs,
  },
  pickerText: { color: theme.textPrimary, flexShrink: 1, fontSize: fontSize.base },
  chevron: { color: theme.textSecondary, fontSize: fontSize.lg },
});

/**
 * Heights here are minimums, so that enlarged text makes a control taller instead of being cut
 * off. A `tab` always reserves its 3 units of bottom border in a transparent colour; marking the
 * selected one then takes only a colour, and no label jumps. The track's radius of 16 is half its
 * minimum height of 32, which gives round ends. `locked` stops touches on a view and on its
 * children, but it is only a style: it announces no disabled state to a screen reader.
 */
const controls = StyleSheet.create({
  chip: {
    alignItems: 'center',
    backgroundColor: theme.surface,
    borderColor: theme.border,
    borderRadius: px(radius.full),
    borderWidth: 1,
    justifyContent: 'center',
    minHeight: MIN_TOUCH,
    minWidth: MIN_TOUCH,
    paddingHorizontal: s.md,
  },
  chipText: { color: theme.textPrimary, fontSize: fontSize.sm },
  chipTextSelected: { fontWeight: 700 },
  pill: {
    alignItems: 'center',
    backgroundColor: theme.textPrimary,
    borderRadius: px(radius.full),
    justifyContent: 'center',
    minHeight: 36,
    paddingHorizontal: s.md,
  },
  pillText: { color: theme.textOnBrand, fontSize: fontSize.xs, fontWeight: 600 },
  tabs: {
    backgroundColor: theme.surface,
    borderBottomColor: theme.border,
    borderBottomWidth: 1,
    flexGrow: 0,
  },
  tab: {
    borderBottomColor: 'transparent',
    borderBottomWidth: 3,
    justifyContent: 'center',
    minHeight: 48,
    paddingHorizontal: s.md,
  },
  tabText: { color: theme.textSecondary, fontSize: fontSize.sm, fontWeight: 600 },
  iconButton: {
    alignItems: 'center',
    borderRadius: px(radius.md),
    justifyContent: 'center',
    minHeight: MIN_TOUCH,
    minWidth: MIN_TOUCH,
  },
  iconButtonPrimary: {
    borderRadius: 12,
    minHeight: px(controlHeight.touch),
    minWidth: 64,
  },
  iconGlyph: { color: theme.textPrimary, fontSize: 20 },
  /** For what can be seen and not changed. */
  locked: { opacity: 0.6, pointerEvents: 'none' },
  toggleRow: { alignItems: 'center', flexDirection: 'row', gap: s.md, minHeight: 56 },
  toggleTrack: {
    alignItems: 'center',
    backgroundColor: theme.border,
    borderRadius: 16,
    justifyContent: 'center',
    minHeight: 32,
    minWidth: 64,
    paddingHorizontal: s.sm,
  },
  toggleText: { color: theme.textPrimary, fontSize: fontSize.xs, fontWeight: 700 },
});

/**
 * In `kv` the label doesn't shrink but ends at half the row, so in a row 300 wide it takes at most
 * 150 and the value wraps in what is left after the gap. Stat tiles start at 140 and grow: two
 * need 280 plus one gap, three need 420 plus two gaps, and a tile left alone on a line fills it.
 * `tabular-nums` gives digits equal widths. `notice`, `noticeText` and `linkMark` set no colours,
 * so the component that uses them has to add its own.
 */
const displays = StyleSheet.create({
  kv: {
    alignItems: 'flex-start',
    flexDirection: 'row',
    gap: s.md,
    justifyContent: 'space-between',
    paddingVertical: 2,
  },
  kvLabel: { color: theme.textSecondary, flexShrink: 0, ...paragraph('sm'), maxWidth: '50%' },
  kvValue: {
    color: theme.textPrimary,
    flexShrink: 1,
    ...paragraph('sm'),
    // Lets a browser break a long word, such as an e-mail address.
    minWidth: 0,
    textAlign: 'right',
  },
  kvValueStrong: { fontWeight: 700 },
  statTile: {
    backgroundColor: theme.surface,
    borderRadius: 16,
    // Two beside each other on a phone, and more on a tablet.
    flexBasis: 140,
    flexGrow: 1,
    flexShrink: 1,
    padding: s.md,
    ...shadowStyle(1),
  },
  statLabel: { color: theme.textSecondary, ...paragraph('xs'), fontWeight: 600 },
  statValue: {
    color: theme.textPrimary,
    fontSize: fontSize.lg,
    fontVariant: ['tabular-nums'],
    fontWeight: 800,
    lineHeight: 24,
  },
  statHint: { color: theme.textSecondary, ...paragraph('xs') },
  notice: { borderRadius: 12, padding: s.md },
  noticeText: { ...paragraph('sm') },
  errorState: { alignItems: 'center', gap: s.md, padding: s.xl },
  errorTitle: { color: theme.textPrimary, fontSize: fontSize.md, fontWeight: 700 },
  errorMessage: { color: theme.textSecondary, ...paragraph('sm'), textAlign: 'center' },
  loaderHost: {
    backgroundColor: theme.background,
    flex: 1,
    gap: s.md,
    justifyContent: 'center',
    padding: s.lg,
  },
  loadingCard: {
    backgroundColor: theme.surface,
    borderRadius: 16,
    gap: s.md,
    padding: s.lg,
    ...shadowStyle(1),
  },
  loadingHead: { alignItems: 'center', flexDirection: 'row', gap: s.md },
  loadingTitle: { color: theme.textPrimary, fontSize: fontSize.md, fontWeight: 700 },
  loadingHint: { color: theme.textSecondary, ...paragraph('sm'), marginTop: 2 },
  skeletonRow: { backgroundColor: theme.border, borderRadius: 7, height: 14 },
  linkRow: {
    alignItems: 'center',
    backgroundColor: theme.surface,
    borderRadius: 14,
    flexDirection: 'row',
    gap: s.md,
    minHeight: 60,
    overflow: 'hidden',
    paddingHorizontal: s.lg,
    paddingVertical: s.md,
    ...shadowStyle(1),
  },
  linkMark: { alignItems: 'center', borderRadius: 11, height: 36, justifyContent: 'center', width: 36 },
  linkTitle: { color: theme.textPrimary, ...paragraph('base'), fontWeight: 600 },
  linkSubtitle: { color: theme.textSecondary, ...paragraph('xs'), marginTop: 2 },
});

/**
 * A sheet ends at 90% of its wrapper: of 800 in height it takes at most 720, which leaves a strip
 * of the backdrop to press. It sets no bottom padding of its own. The negative right margin of
 * `sheetHeader` reaches into the sheet's side padding, so a button at its end sits nearer the
 * edge. `minWidth: 0` lets a long title shrink in a browser, where a flex item otherwise keeps the
 * width of its longest word.
 */
const sheets = StyleSheet.create({
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(15,23,42,0.45)' },
  // Takes no touches of its own and lies before the backdrop, which stands behind it in reading order too.
  sheetWrap: { flex: 1, justifyContent: 'flex-end', pointerEvents: 'box-none', zIndex: 1 },
  // On the ground of the screens, so that cards and fields stand out.
  sheet: {
    backgroundColor: theme.background,
    borderTopLeftRadius: 24,
    borderTopRightRadius: 24,
    gap: s.sm,
    maxHeight: '90%',
    paddingHorizontal: s.lg,
    paddingTop: s.sm,
  },
  sheetHandle: {
    alignSelf: 'center',
    backgroundColor: theme.borderStrong,
    borderRadius: 3,
    height: 5,
    marginBottom: s.xs,
    width: 40,
  },
  sheetHeader: { alignItems: 'center', flexDirection: 'row', gap: s.sm, marginRight: -s.sm },
  sheetTitle: { color: theme.textPrimary, flex: 1, fontSize: fontSize.lg, fontWeight: 700, minWidth: 0 },
  option: {
    borderBottomColor: theme.border,
    borderBottomWidth: 1,
    justifyContent: 'center',
    minHeight: 52,
    paddingHorizontal: s.sm,
  },
  optionText: { color: theme.textPrimary, ...paragraph('base') },
});

/** The looks that the kit's components and the screens' own texts and rows share. */
export const kitStyles = { ...styles, ...texts, ...fields, ...controls, ...displays, ...sheets };

/** What begins a `splitRow`: large texts take more of it, so that words and numbers stay whole. */
export const useLeadStyle = () => [kitStyles.lead, useLargeText() && kitStyles.wideLead];
