/*
 * Turns the navigator's props into plain tabs and hands them to the panel in use, so that no panel
 * touches the navigator itself.
 */
import type { BottomTabBarProps } from 'expo-router/js-tabs';
import type { PanelStyle } from '@/data';
import { ClassicSidebar } from './classic-sidebar';
import { ModuleRail } from './module-rail';
import { toPanelTabs } from './panel-tab';
import { TopNav } from './top-nav';

/**
 * A new PanelStyle needs its entry here.
 */
const panels = { classic: ClassicSidebar, topnav: TopNav, modules: ModuleRail };

/** The tabs as the panel that the user has chosen. */
export function PanelTabBar({ panel, ...navigator }: BottomTabBarProps & { panel: PanelStyle }) {
  const Panel = panels[panel];
  return <Panel tabs={toPanelTabs(navigator)} />;
}
