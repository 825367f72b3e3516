/*
 * Draws the sheet in which the user arranges the home. The layout comes in as a prop and is not
 * copied into state: a press on a section or report builds a new layout from it and hands that to
 * onChange, and the rows change once the parent passes the new layout back. Only the choice for
 * the next report to add, its id and its view, lives here. orderSections merges the fixed sections
 * with the added reports into one list of keys, which both the rows and the moves rely on.
 */
import { type ReactNode, useState } from 'react';
import { finance, usePermissions, useQuery } from '@/data';
import { Button, StyleSheet, Text, View } from '@/design-system';
import { type DataViewType, REPORT_SOURCE_DEFS, validateReportSpec } from '@/domain';
import { BottomSheet, Chip, ErrorState, kitStyles, PickerField, s, theme, ViewChips } from '@/ui';
import { type HomeLayout, MAX_HOME_REPORTS, orderSections } from './home-layout';

/**
 * The views offered for a report on the home. 'cards' is a DataViewType as well but is not offered
 * here.
 */
const WIDGET_VIEWS: readonly DataViewType[] = ['table', 'bar', 'barH', 'line', 'pie', 'donut'];

type HomeCustomizeSheetProps = {
  visible: boolean;
  onClose: () => void;
  /**
   * Keys in their default order, which holds wherever layout.order does not mention them.
   */
  sections: readonly string[];
  /** By section. */
  labels: Readonly<Record<string, string>>;
  layout: HomeLayout;
  /** Receives the whole layout after every press. */
  onChange: (layout: HomeLayout) => void;
  /** Stands in place of the layout while there is none that could be changed. */
  unavailable?: ReactNode;
  /** Why the last change wasn't saved. */
  error?: string | null;
};

/** Orders, hides and shows what stands on the home, and adds saved reports to it. */
export function HomeCustomizeSheet({
  visible,
  onClose,
  sections,
  labels,
  layout,
  onChange,
  unavailable,
  error,
}: HomeCustomizeSheetProps) {
  const [reportId, setReportId] = useState('');
  const [view, setView] = useState<DataViewType>('bar');
  const { can } = usePermissions();
  // Enabled only while the sheet is visible, so a closed sheet does not ask for the list.
  const saved = useQuery(finance.reportBuilder.list(), { enabled: visible });
  // Leaves out reports whose source is not known here or which the user's rights do not allow. The
  // source is tested first, so validateReportSpec runs only on specs with a known source. The
  // result stays undefined until the list arrives, which the picker's placeholder tells apart from
  // an empty list.
  const runnable = saved.data?.filter(
    ({ spec }) => spec.source in REPORT_SOURCE_DEFS && validateReportSpec(spec, can) === null,
  );

  const { reports, hidden } = layout;
  // Reports follow the fixed sections until the user moves something. A newly added report is not
  // yet in layout.order, so it appears last.
  const keys = orderSections([...sections, ...reports.map(({ id }) => id)], layout);

  // Removes the key from hidden if it is there and appends it otherwise. The order is left alone,
  // so a section that is shown again returns to its old place.
  const toggle = (key: string) => {
    const others = hidden.filter((other) => other !== key);
    onChange({ ...layout, hidden: hidden.includes(key) ? others : [...hidden, key] });
  };
  // Writes out the full list of keys as the new order, not just the one that moved, so sections
  // that had only their default place get a fixed one. With keys a, b, c, moving c by -1 gives
  // place 1; a, b remain after the filter, and the splice makes a, c, b. Beyond either end nothing
  // is sent. Hidden sections count as places too.
  const move = (key: string, by: -1 | 1) => {
    const place = keys.indexOf(key) + by;
    if (place < 0 || place >= keys.length) return;
    const order = keys.filter((other) => other !== key);
    order.splice(place, 0, key);
    onChange({ ...layout, order });
  };
  // Takes the id out of the order as well, so no key is left behind there for a report that is
  // gone.
  const remove = (id: string) =>
    onChange({
      ...layout,
      reports: reports.filter((report) => report.id !== id),
      order: layout.order.filter((key) => key !== id),
    });
  // Emptying reportId clears the picker and disables the button until the next choice, while the
  // chosen view stays. The search still uses the id of this render, since a state setter does not
  // change the constant.
  const add = () => {
    const report = saved.data?.find(({ id }) => id === reportId);
    setReportId('');
    if (!report) return;
    // The same report may stand there twice.
    const id = `report:${report.id}:${Date.now().toString(36)}`;
    onChange({ ...layout, reports: [...reports, { id, reportId: report.id, title: report.name, view }] });
  };

  // While unavailable is given, it replaces the rows and the adding part is withheld too, so no
  // control in the sheet can call onChange. The adding part also goes once MAX_HOME_REPORTS is
  // reached and returns when a report is removed.
  return (
    <BottomSheet
      visible={visible}
      title="Ana ekranı düzenle"
      onClose={onClose}
      error={error}
      footer={<Button label="Tamam" onPress={onClose} />}
    >
      {unavailable ||
        keys.map((key) => {
          // A fixed section has a label; a report shows its stored title, and the bare key is the
          // last resort. The same test on labels decides below whether a row offers hiding or
          // removal.
          const name = labels[key] ?? `📊 ${reports.find(({ id }) => id === key)?.title ?? key}`;
          const isHidden = hidden.includes(key);
          return (
            <View key={key} style={styles.row}>
              <Text style={[kitStyles.body, kitStyles.flex, isHidden && styles.hidden]}>{name}</Text>
              {key in labels ? (
                <Chip
                  label={isHidden ? 'Gizli' : 'Açık'}
                  accessibilityLabel={`${name}: ${isHidden ? 'gizli' : 'açık'}`}
                  selected={!isHidden}
                  onPress={() => toggle(key)}
                />
              ) : (
                <Chip
                  label="Kaldır"
                  accessibilityLabel={`${name}: kaldır`}
                  selected={false}
                  onPress={() => remove(key)}
                />
              )}
              <Chip
                label="↑"
                accessibilityLabel={`${name}: yukarı taşı`}
                selected={false}
                onPress={() => move(key, -1)}
              />
              <Chip
                label="↓"
                accessibilityLabel={`${name}: aşağı taşı`}
                selected={false}
                onPress={() => move(key, 1)}
              />
            </View>
          );
        })}
      {!unavailable && reports.length < MAX_HOME_REPORTS && (
        <View style={styles.adding}>
          {saved.error && !saved.data ? (
            <ErrorState message={saved.error} offline={saved.offline} onRetry={saved.refresh} />
          ) : (
            <>
              <PickerField
                label="Rapor ekle (Rapor Oluşturucu)"
                value={reportId}
                options={(runnable ?? []).map(({ id, name }) => ({ value: id, label: name }))}
                onChange={setReportId}
                placeholder={
                  !runnable ? 'Yükleniyor…' : runnable.length > 0 ? 'Rapor seçin' : 'Kayıtlı rapor yok'
                }
              />
              <ViewChips value={view} options={WIDGET_VIEWS} labels={{ table: 'Liste' }} onChange={setView} />
              <Button label="Ana ekrana ekle" variant="secondary" disabled={reportId === ''} onPress={add} />
            </>
          )}
        </View>
      )}
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row', gap: s.xs },
  hidden: { color: theme.textSecondary },
  adding: {
    borderTopColor: theme.border,
    borderTopWidth: 1,
    gap: s.sm,
    marginTop: s.sm,
    paddingTop: s.sm,
  },
});
