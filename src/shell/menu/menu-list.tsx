import type { ReactElement } from 'react';
import { usePermissions } from '@/data';
import { SectionList, StyleSheet, View } from '@/design-system';
import {
  EmptyState,
  ErrorState,
  GroupFooter,
  GroupRow,
  GroupTitle,
  type IconType,
  keyboardDismissMode,
  kitStyles,
  LoadingSkeleton,
  Screen,
  s,
} from '@/ui';
import { roomForSetupFab } from '../setup-fab';
import { MenuRow } from './menu-row';
import type { MenuSection } from './menu-section';

type ListedSection = Pick<MenuSection, 'key' | 'title' | 'items' | 'flow'> & {
  icon?: IconType;
  /** Why there may be nothing to open. Sections without items need it. */
  emptyText?: string;
};

type MenuListProps = {
  /** The permission keys are still on their way. */
  loading: boolean;
  sections: readonly ListedSection[];
  /** Leaves the descriptions out. */
  compact?: boolean;
  /** Stays above the list. */
  search?: ReactElement;
  /** What the sections were searched for; another text shows them from their top. */
  searchedFor?: string;
  /** What stands in place of a list without sections. */
  emptyTitle?: string;
  footer?: ReactElement;
};

/** A screen of places to go. They are many, so only those around the visible ones are drawn. */
export function MenuList({
  loading,
  sections,
  compact = false,
  search,
  searchedFor,
  emptyTitle,
  footer,
}: MenuListProps) {
  return (
    <Screen scroll={false} contentStyle={styles.screen}>
      {search && <View style={[kitStyles.column, styles.search]}>{search}</View>}
      <SectionList
        key={searchedFor}
        contentContainerStyle={[
          kitStyles.screenContent,
          kitStyles.column,
          styles.content,
          search && styles.underSearch,
        ]}
        initialNumToRender={16}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        ListEmptyComponent={!loading && emptyTitle ? <EmptyState title={emptyTitle} /> : null}
        ListFooterComponent={footer}
        ListHeaderComponentStyle={styles.head}
        ListHeaderComponent={loading ? <LoadingSkeleton rows={3} /> : <MissingRights />}
        renderItem={({ item, index, section }) => (
          <GroupRow isFirst={index === 0} isLast={index === section.items.length - 1}>
            <MenuRow
              item={item}
              subtitle={compact ? undefined : item.description}
              fallbackIcon={section.icon}
            />
          </GroupRow>
        )}
        renderSectionFooter={({ section: { flow } }) => (
          <View style={flow ? styles.process : styles.gap}>
            {flow && <GroupFooter text={`Süreç: ${flow}`} />}
          </View>
        )}
        renderSectionHeader={({ section: { title, items, emptyText } }) =>
          items.length > 0 ? (
            <View style={styles.sectionHead}>
              <GroupTitle text={title} />
            </View>
          ) : (
            <EmptyState title="Görüntülenecek modül yok" description={emptyText} />
          )
        }
        sections={sections.map((section) => ({ ...section, data: section.items }))}
        stickySectionHeadersEnabled={false}
        windowSize={5}
      />
    </Screen>
  );
}

/** Says of a menu that it is short because the rights didn't load. */
export function MissingRights() {
  const { error, reload } = usePermissions();
  return error ? (
    <ErrorState
      title="Yetkileriniz yüklenemedi"
      message={`Bazı ekranlar burada görünmüyor. ${error}`}
      onRetry={reload}
    />
  ) : null;
}

const styles = StyleSheet.create({
  // The whole width scrolls, also beside the rows.
  screen: { maxWidth: '100%' },
  search: { paddingBottom: s.sm, paddingHorizontal: s.lg, paddingTop: s.lg },
  content: { gap: 0, ...roomForSetupFab },
  underSearch: { paddingTop: s.sm },
  head: { paddingBottom: s.md },
  sectionHead: { paddingBottom: s.xs },
  process: { paddingBottom: s.lg, paddingTop: s.xs },
  gap: { height: s.md },
});
