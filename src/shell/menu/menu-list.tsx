import { useRouter } from 'expo-router';
import type { ReactElement, ReactNode } from 'react';
import { SectionList, StyleSheet, View } from '@/design-system';
import {
  EmptyState,
  GroupFooter,
  GroupRow,
  GroupTitle,
  type IconType,
  keyboardDismissMode,
  styles as kit,
  ListItem,
  LoadingSkeleton,
  Screen,
  s,
} from '@/ui';
import { iconForItem } from '@/ui/menu-icons';
import type { MenuItem } from './menu-item';
import type { MenuSection } from './menu-section';

type MenuListProps = {
  /** The permission keys are still on their way. */
  loading: boolean;
  sections: readonly MenuSection[];
  /** Leaves the descriptions out. */
  compact?: boolean;
  /** Stays above the list. */
  search?: ReactNode;
  /** What stands in place of a list without sections. */
  emptyTitle?: string;
  footer?: ReactElement;
};

/** A screen of places to go. They are many, so only those around the visible ones are drawn. */
export function MenuList({ loading, sections, compact = false, search, emptyTitle, footer }: MenuListProps) {
  return (
    <Screen scroll={false} contentStyle={styles.screen}>
      {search && <View style={[kit.column, styles.search]}>{search}</View>}
      <SectionList
        key={sections.map((x) => x.key + x.items.length).join()}
        contentContainerStyle={[kit.screenContent, kit.column, styles.content]}
        initialNumToRender={12}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        ListEmptyComponent={!loading && emptyTitle ? <EmptyState title={emptyTitle} /> : null}
        ListFooterComponent={footer}
        ListHeaderComponent={loading ? <LoadingSkeleton rows={3} /> : null}
        renderItem={({ item, index, section }) => (
          <MenuRow
            item={item}
            compact={compact}
            sectionIcon={section.icon}
            isFirst={index === 0}
            isLast={index === section.items.length - 1}
          />
        )}
        renderSectionFooter={({ section: { flow } }) => (
          <View style={styles.sectionFoot}>{flow && <GroupFooter text={`Süreç: ${flow}`} />}</View>
        )}
        renderSectionHeader={({ section: { title } }) => (
          <View style={styles.sectionHead}>
            <GroupTitle text={title} />
          </View>
        )}
        sections={sections.map((section) => ({ ...section, data: section.items }))}
        stickySectionHeadersEnabled={false}
        windowSize={5}
      />
    </Screen>
  );
}

type MenuRowProps = {
  item: MenuItem;
  compact: boolean;
  sectionIcon: IconType;
  isFirst: boolean;
  isLast: boolean;
};

/** A component of its own, so that a search draws only those rows again that it changes. */
function MenuRow({ item, compact, sectionIcon, isFirst, isLast }: MenuRowProps) {
  const router = useRouter();
  return (
    <GroupRow isFirst={isFirst} isLast={isLast}>
      <ListItem
        {...iconForItem(item.key, sectionIcon)}
        onPress={() => router.push(item.href)}
        subtitle={compact ? undefined : item.description}
        testID={`menu-${item.key}`}
        title={item.label}
      />
    </GroupRow>
  );
}

const styles = StyleSheet.create({
  // The whole width scrolls, also beside the rows.
  screen: { maxWidth: '100%' },
  search: { paddingHorizontal: s.lg, paddingTop: s.md },
  content: { gap: 0 },
  sectionHead: { paddingBottom: s.xs },
  sectionFoot: { paddingBottom: s.md, paddingTop: s.xs },
});
