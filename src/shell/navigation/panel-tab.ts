/*
 * Translates the navigator's state into a flat list, in the order of the routes, that bars and
 * panels can draw without knowing the navigator.
 */
import type { BottomTabBarProps } from 'expo-router/js-tabs';
import type { ReactNode } from 'react';

/** A tab as the bars and panels draw it. */
export type PanelTab = {
  key: string;
  /** The name of its route. */
  name: string;
  label: string;
  focused: boolean;
  renderIcon: (color: string, size: number) => ReactNode;
  onPress: () => void;
};

export const toPanelTabs = ({ state, descriptors, navigation }: BottomTabBarProps): PanelTab[] =>
  state.routes.map((route, index) => {
    // Without a title the route's name serves as label, and without an icon nothing is drawn.
    const options = descriptors[route.key]?.options;
    const focused = index === state.index;
    return {
      key: route.key,
      name: route.name,
      label: options?.title ?? route.name,
      focused,
      renderIcon: (color, size) => options?.tabBarIcon?.({ focused, color, size }),
      onPress: () => {
        // Sent for the focused tab too, so that its screen can react; a listener may prevent the
        // change of tab.
        const press = navigation.emit({ type: 'tabPress', target: route.key, canPreventDefault: true });
        if (!focused && !press.defaultPrevented) navigation.navigate(route.name, route.params);
      },
    };
  });
