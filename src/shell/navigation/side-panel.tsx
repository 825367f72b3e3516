import type { ReactNode } from 'react';
import { useCompanyBrand } from '@/data';
import { StyleSheet, View } from '@/design-system';
import { s, theme, useInsets } from '@/ui';
import { CompanyMark } from './company-mark';
import { PoweredBy } from './powered-by';

type SidePanelProps = { width: number; markSize: number; children: ReactNode; testID: string };

/** A dark column at the left edge, between the company's mark and the product's. */
export function SidePanel({ width, markSize, children, testID }: SidePanelProps) {
  const { top, bottom, left } = useInsets();
  const brand = useCompanyBrand();
  return (
    <View
      style={[
        styles.panel,
        { borderTopWidth: top, paddingBottom: bottom + s.md, paddingLeft: left, width: width + left },
      ]}
      testID={testID}
    >
      <CompanyMark brand={brand} size={markSize} />
      {children}
      <PoweredBy compact tone="light" />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    alignItems: 'center',
    backgroundColor: theme.sidebarBg,
    // The dark signs of the status bar need a light ground, as the page header beside the panel gives them.
    borderTopColor: theme.surface,
    gap: s.md,
    paddingTop: s.md,
  },
});
