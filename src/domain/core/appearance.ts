import { turkishUpperCase } from '@/lib';
import { id, schema } from './common/schema';
import { hexColor } from './common/texts';
import { z } from './common/zod';
import type { CompanyModules } from './company-modules';

export const SIDEBAR_POSITIONS = ['left', 'right'] as const;
export const SIDEBAR_THEMES = ['dark', 'light', 'brand'] as const;
export const CONTENT_WIDTHS = ['full', 'boxed'] as const;
export const CORNER_STYLES = ['sharp', 'rounded', 'soft'] as const;

/** The web and desktop panel; the mobile app edits it but has no use for it itself. */
export type CompanyLayout = {
  sidebarPosition: (typeof SIDEBAR_POSITIONS)[number];
  sidebarTheme: (typeof SIDEBAR_THEMES)[number];
  contentWidth: (typeof CONTENT_WIDTHS)[number];
  cornerStyle: (typeof CORNER_STYLES)[number];
};

export const DEFAULT_COMPANY_LAYOUT: CompanyLayout = {
  sidebarPosition: 'left',
  sidebarTheme: 'dark',
  contentWidth: 'full',
  cornerStyle: 'rounded',
};

export type FontFamilyKey = 'system' | 'modern' | 'classic' | 'rounded' | 'condensed' | 'mono';

export type FontFamilyDef = {
  key: FontFamilyKey;
  label: string;
  description: string;
  /** The font stack of the web clients. */
  web: string;
  /** Platform font names; null is the platform's default font. */
  ios: string | null;
  android: string | null;
};

const systemFont: FontFamilyDef = {
  key: 'system',
  label: 'Sistem',
  description: 'Cihazın varsayılan, sade yazı tipi',
  web: 'Inter, "Segoe UI", "Helvetica Neue", Arial, sans-serif',
  ios: null,
  android: null,
};

export const FONT_FAMILIES: readonly FontFamilyDef[] = [
  systemFont,
  {
    key: 'modern',
    label: 'Modern',
    description: 'Geometrik, ferah harfler',
    web: '"Avenir Next", Avenir, Montserrat, "Century Gothic", "Segoe UI", sans-serif',
    ios: 'Avenir Next',
    android: 'sans-serif-medium',
  },
  {
    key: 'classic',
    label: 'Klasik',
    description: 'Tırnaklı, kurumsal görünüm',
    web: 'Georgia, Cambria, "Times New Roman", serif',
    ios: 'Georgia',
    android: 'serif',
  },
  {
    key: 'rounded',
    label: 'Yuvarlak',
    description: 'Yumuşak hatlı, samimi',
    web: 'ui-rounded, "SF Pro Rounded", Nunito, "Varela Round", "Segoe UI", sans-serif',
    ios: 'Avenir',
    android: 'sans-serif',
  },
  {
    key: 'condensed',
    label: 'Dar',
    description: 'Yoğun tablolarda daha çok bilgi',
    web: '"Avenir Next Condensed", "Roboto Condensed", "Arial Narrow", sans-serif',
    ios: 'Avenir Next Condensed',
    android: 'sans-serif-condensed',
  },
  {
    key: 'mono',
    label: 'Daktilo',
    description: 'Eşit genişlikli harfler',
    web: '"SF Mono", Menlo, Consolas, "Liberation Mono", monospace',
    ios: 'Menlo',
    android: 'monospace',
  },
];

export type FontScaleKey = 'sm' | 'md' | 'lg' | 'xl';

/** `factor` multiplies every text size. */
export type FontScaleDef = { key: FontScaleKey; label: string; factor: number };

export const FONT_SCALES: readonly FontScaleDef[] = [
  { key: 'sm', label: 'Küçük', factor: 0.92 },
  { key: 'md', label: 'Normal', factor: 1 },
  { key: 'lg', label: 'Büyük', factor: 1.1 },
  { key: 'xl', label: 'Çok büyük', factor: 1.22 },
];

export type CompanyTypography = {
  fontFamily: FontFamilyKey;
  headingFontFamily: FontFamilyKey;
  fontScale: FontScaleKey;
};

export const DEFAULT_COMPANY_TYPOGRAPHY: CompanyTypography = {
  fontFamily: 'system',
  headingFontFamily: 'system',
  fontScale: 'md',
};

/** What a chart series can stand for. */
export type ChartColorRole = 'income' | 'expense' | 'net' | 'sales' | 'balance' | 'other';

export const CHART_COLOR_ROLES: readonly { key: ChartColorRole; label: string }[] = [
  { key: 'income', label: 'Gelir / para girişi' },
  { key: 'expense', label: 'Gider / para çıkışı' },
  { key: 'net', label: 'Net / kâr' },
  { key: 'sales', label: 'Satış' },
  { key: 'balance', label: 'Bakiye / tahmin' },
  { key: 'other', label: 'Diğer seriler' },
];

export type ChartColors = Record<ChartColorRole, string>;
export type ChartPaletteKey = 'canli' | 'pastel' | 'kurumsal' | 'okunur';
export type ChartPaletteDef = {
  key: ChartPaletteKey;
  label: string;
  description: string;
  colors: ChartColors;
};

const vividColors: ChartColors = {
  income: '#16A34A',
  expense: '#E11D48',
  net: '#2563EB',
  sales: '#7C3AED',
  balance: '#0891B2',
  other: '#F59E0B',
};

export const CHART_PALETTES: readonly ChartPaletteDef[] = [
  {
    key: 'canli',
    label: 'Canlı',
    description: 'Belirgin, birbirinden kolay ayrılan renkler',
    colors: vividColors,
  },
  {
    key: 'pastel',
    label: 'Pastel',
    description: 'Yumuşak, göz yormayan tonlar',
    colors: {
      income: '#5FB896',
      expense: '#EF8A80',
      net: '#7AA7E3',
      sales: '#B79BDB',
      balance: '#6CC5CC',
      other: '#F2BE6B',
    },
  },
  {
    key: 'kurumsal',
    label: 'Kurumsal',
    description: 'Koyu, ciddi tonlar; sunum ve rapor için',
    colors: {
      income: '#1F6F5C',
      expense: '#9B2C2C',
      net: '#1E3A5F',
      sales: '#5B4B8A',
      balance: '#2C7A99',
      other: '#B7791F',
    },
  },
  {
    key: 'okunur',
    label: 'Renk körü dostu',
    description: 'Renk algısı farklı olanlar için ayırt edilebilir (Okabe-Ito)',
    colors: {
      income: '#009E73',
      expense: '#D55E00',
      net: '#0072B2',
      sales: '#CC79A7',
      balance: '#56B4E9',
      other: '#E69F00',
    },
  },
];

/** The charts use `colors`; `palette` only records where they came from ("ozel": chosen one by one). */
export type CompanyChartColors = { palette: ChartPaletteKey | 'ozel'; colors: ChartColors };

export const DEFAULT_CHART_COLORS: CompanyChartColors = { palette: 'canli', colors: { ...vividColors } };

export type CompanyBranding = {
  /** The horizontal logo of menus and printed documents. */
  logoFileId: string | null;
  logoUrl: string | null;
  /** The square icon of the collapsed menu and of the app's header. */
  iconFileId: string | null;
  iconUrl: string | null;
  /** "#RRGGBB"; null is the product's own accent colour. */
  primaryColor: string | null;
  documentFooter: string | null;
  /** Null is the company's legal name. */
  displayName: string | null;
  tagline: string | null;
  /** "light" puts the logo on a white plate, which is also what an absent value means. */
  logoBackground?: 'light' | 'transparent';
};

/** How a company dresses the clients. Readers use the defaults for a missing part. */
export type CompanyAppearance = {
  branding?: CompanyBranding;
  layout?: CompanyLayout;
  modules?: CompanyModules;
  typography?: CompanyTypography;
  chartColors?: CompanyChartColors;
};

/** WCAG 2.0 contrast of a "#RRGGBB" colour with white, from 1 (white) to 21 (black). */
export function contrastRatioWithWhite(color: string): number {
  const linear = (start: number) => {
    const channel = Number.parseInt(color.slice(start, start + 2), 16) / 255;
    return channel <= 0.03928 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4;
  };
  const luminance = 0.2126 * linear(1) + 0.7152 * linear(3) + 0.0722 * linear(5);
  return 1.05 / (luminance + 0.05);
}

const shortText = (length: number) => z.string().trim().max(length, `En fazla ${length} karakter.`);

export const updateBrandingRequestSchema = schema(() =>
  z.object({
    logoFileId: id().nullable(),
    primaryColor: z
      .string()
      .regex(hexColor, { error: 'Renk #RRGGBB biçiminde olmalı.', abort: true })
      .refine(
        (color) => contrastRatioWithWhite(color) >= 4.5,
        'Bu renk üzerinde beyaz yazı okunamıyor; daha koyu bir renk seçin.',
      )
      .nullable(),
    documentFooter: shortText(200).nullable(),
    displayName: shortText(40).nullish(),
    tagline: shortText(60).nullish(),
    logoBackground: z.enum(['light', 'transparent']).optional(),
    iconFileId: id().nullish(),
  }),
);
export type UpdateBrandingRequest = z.input<typeof updateBrandingRequestSchema>;

export const companyLayoutSchema = schema(() =>
  z.object({
    sidebarPosition: z.enum(SIDEBAR_POSITIONS),
    sidebarTheme: z.enum(SIDEBAR_THEMES),
    contentWidth: z.enum(CONTENT_WIDTHS),
    cornerStyle: z.enum(CORNER_STYLES),
  }),
);

export const companyTypographySchema = schema(() => {
  const family = z.enum(FONT_FAMILIES.map(({ key }) => key));
  return z.object({
    fontFamily: family,
    headingFontFamily: family,
    fontScale: z.enum(FONT_SCALES.map(({ key }) => key)),
  });
});

export const companyChartColorsSchema = schema(() => {
  const color = z.string().regex(hexColor, 'Renk #RRGGBB biçiminde olmalı');
  return z.object({
    palette: z.enum(['canli', 'pastel', 'kurumsal', 'okunur', 'ozel']),
    colors: z.object({
      income: color,
      expense: color,
      net: color,
      sales: color,
      balance: color,
      other: color,
    }),
  });
});

export const fontFamilyOf = (key: string): FontFamilyDef =>
  FONT_FAMILIES.find((family) => family.key === key) ?? systemFont;

export const fontScaleFactor = (key: string): number =>
  FONT_SCALES.find((scale) => scale.key === key)?.factor ?? 1;

/** The web clients' style variable of a role, with its default colour for pages that lack the variable. */
export const chartColorVar = (role: ChartColorRole) =>
  `var(--kl-chart-${role}, ${DEFAULT_CHART_COLORS.colors[role]})`;

/**
 * "A.Ş.", "Ltd." and "Şti." as whole words, alone or written together as in "Ltd.Şti.".
 * İ is named because ignoring case does not pair it with i, and the letters beyond ASCII
 * because \b would see a word end before each of them.
 */
const companyForms = /(?<![\w\u00C0-\u024F])(?:A\.?Ş\.?|Ltd\.?|Şt[iİ]\.?)+(?![\w\u00C0-\u024F])/gi;

/** What stands in for a missing logo: the initials of the first two words of a company's name. */
export function companyInitials(name: string | null | undefined): string {
  const words = (name ?? '').replace(companyForms, '').split(/\s+/).filter(Boolean);
  const initials = words.slice(0, 2).map((word) => Array.from(word)[0] ?? '');
  return turkishUpperCase(initials.join('')) || '?';
}
