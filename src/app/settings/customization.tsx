/*
 * Puts the customization settings under tabs and renders the content of the active one. The tab
 * bar is handed to that content as its head, so each tab component lays out its own screen around
 * it.
 */
import { useState } from 'react';
import { BrandingTab } from '@/features/customization/branding-tab';
import { ChartColorsTab } from '@/features/customization/chart-colors-tab';
import { LayoutTab } from '@/features/customization/layout-tab';
import { ModulesTab } from '@/features/customization/modules-tab';
import { NumberingTab } from '@/features/customization/numbering-tab';
import { clearMessage, ScrollTabs } from '@/ui';

const TABS = [
  { key: 'branding', label: 'Görünüm', Content: BrandingTab },
  { key: 'layout', label: 'Yerleşim', Content: LayoutTab },
  { key: 'charts', label: 'Grafikler', Content: ChartColorsTab },
  { key: 'modules', label: 'Modüller', Content: ModulesTab },
  { key: 'numbering', label: 'Belge numaraları', Content: NumberingTab },
] as const;

export default function CustomizationScreen() {
  // Holds the whole entry, so the key and its component cannot get out of step.
  const [{ key, Content }, setTab] = useState<(typeof TABS)[number]>(TABS[0]);
  const openTab = (next: typeof key) => {
    // Messages are cleared before the switch, so one left by the old tab does not stand over the
    // next.
    clearMessage();
    setTab(TABS.find((tab) => tab.key === next) ?? TABS[0]);
  };
  return <Content head={<ScrollTabs tabs={TABS} active={key} onChange={openTab} />} />;
}
