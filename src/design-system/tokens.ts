/** Lengths carry their CSS unit, because the generated style sheet shares them; `px` gives the number. */

export const spacing = {
  0: '0px',
  1: '4px',
  2: '8px',
  3: '12px',
  4: '16px',
  5: '20px',
  6: '24px',
  8: '32px',
  10: '40px',
  12: '48px',
  16: '64px',
} as const;

export const radius = {
  none: '0px',
  sm: '6px',
  md: '8px',
  lg: '12px',
  pill: '999px',
  full: '999px',
} as const;

/**
 * Durations are beyond `px`: it finds no pixels in '120ms' and gives NaN.
 */
export const motion = {
  fast: '120ms',
  normal: '180ms',
  slow: '240ms',
  easing: 'cubic-bezier(0.2, 0, 0, 1)',
} as const;

/**
 * The breakpoints are bare numbers, to be compared with a width. They repeat `breakpoint.md` and
 * `breakpoint.lg` by hand, so a change to one does not reach the other.
 */
export const layout = {
  sidebarExpanded: '240px',
  sidebarCollapsed: '64px',
  topbar: '56px',
  mobileBreakpoint: 768,
  desktopBreakpoint: 1024,
} as const;

export const iconSize = { dense: 16, standard: 18, touch: 22, strokeWidth: 1.75 } as const;

export const shadow = {
  none: 'none',
  sm: '0 1px 2px 0 rgba(32, 33, 36, 0.06)',
  md: '0 2px 6px 0 rgba(32, 33, 36, 0.10)',
  lg: '0 4px 12px 0 rgba(32, 33, 36, 0.14)',
} as const;

/** Stacking levels: higher is in front. */
export const elevation = {
  base: 0,
  dropdown: 100,
  stickyHeader: 200,
  overlay: 300,
  modal: 400,
  toast: 500,
  tooltip: 600,
} as const;

export const breakpoint = { xs: 0, sm: 480, md: 768, lg: 1024, xl: 1280, xxl: 1536 } as const;

/**
 * The browser does the scaling: with `--kl-font-scale` at 1.1, 14 becomes 15.4px, and without the
 * property the factor is 1. `px` reads the size before scaling.
 */
const scaled = <N extends number>(size: N) => `calc(${size}px * var(--kl-font-scale, 1))` as const;

/**
 * Line heights have no unit, so they multiply the font size and grow with its scale: 14px at 1.45
 * gives 20.3px.
 */
export const typography = {
  fontFamily: {
    base: 'var(--kl-font-family, Inter, Geist, system-ui, -apple-system, "Segoe UI", sans-serif)',
    mono: '"JetBrains Mono", "SF Mono", Menlo, monospace',
  },
  size: {
    xs: scaled(12),
    sm: scaled(13),
    base: scaled(14),
    md: scaled(15),
    lg: scaled(18),
    xl: scaled(22),
    xxl: scaled(28),
  },
  weight: { regular: 400, medium: 500, semibold: 600, bold: 700 },
  lineHeight: { tight: 1.2, normal: 1.45, relaxed: 1.6 },
} as const;

export const controlHeight = { sm: '28px', md: '36px', lg: '44px', touch: '48px' } as const;

export const tableSize = {
  rowHeightCompact: '32px',
  rowHeightDefault: '40px',
  rowHeightComfortable: '48px',
  headerHeight: '36px',
} as const;
