/*
 * Builds a style sheet from the tokens, each as a property prefixed `--kl-`. The order of the
 * blocks matters: the selectors weigh the same, so on the root element the dark theme and the zero
 * durations win only by standing after what they replace.
 */
import { darkTheme, lightTheme, type Theme } from './colors';
import { layout, motion, radius } from './tokens';

/** Both themes and the layout tokens as a sheet of custom properties, for pages outside the app. */
export const generateThemeCss = () => `:root {
${declarations({
  'motion-fast': motion.fast,
  'motion-normal': motion.normal,
  'motion-slow': motion.slow,
  'motion-easing': motion.easing,
  'radius-sm': radius.sm,
  'radius-md': radius.md,
  'radius-lg': radius.lg,
  'sidebar-expanded': layout.sidebarExpanded,
  'sidebar-collapsed': layout.sidebarCollapsed,
  topbar: layout.topbar,
})}
}

:root, [data-theme='light'] {
  color-scheme: light;
${roles(lightTheme)}
}

[data-theme='dark'] {
  color-scheme: dark;
${roles(darkTheme)}
}

@media (prefers-reduced-motion: reduce) {
  :root {
    --kl-motion-fast: 0ms;
    --kl-motion-normal: 0ms;
    --kl-motion-slow: 0ms;
  }
}
`;

const declarations = (values: Record<string, string>) =>
  Object.entries(values)
    .map(([name, value]) => `  --kl-${name}: ${value};`)
    .join('\n');

const roles = (theme: Theme) =>
  declarations(Object.fromEntries(Object.entries(theme).map(([role, color]) => [kebabCase(role), color])));

/**
 * Puts a hyphen where a capital follows a small letter or digit: `textOnBrand` becomes
 * `text-on-brand`.
 */
const kebabCase = (name: string) => name.replace(/([a-z\d])([A-Z])/g, '$1-$2').toLowerCase();
