import { useSyncExternalStore } from 'react';
import { contrastRatioWithWhite } from '@/domain';
import { createEmitter } from '@/lib';
import { neutral, theme } from './colors';

/** The colour of buttons and of what is selected. */
export type Accent = {
  /** Under white texts and icons. */
  fill: string;
  /** Of texts, also on the tint. */
  text: string;
  tint: string;
  /** The fill of what is selected on the dark panels. */
  fillOnDark: string;
  /** Of texts and icons on the dark panels, where few companies' colours could be read. */
  onDark: string;
};

const own: Accent = {
  fill: theme.primary,
  text: theme.primaryHover,
  tint: theme.primarySubtle,
  fillOnDark: theme.sidebarActive,
  onDark: theme.sidebarActive,
};

/** From this contrast with white on, a colour is hardly told from the dark panels. */
const TOO_DARK_FOR_PANELS = 10;

const ofCompany = (color: string): Accent => ({
  fill: color,
  text: color,
  tint: `${color}14`,
  fillOnDark: contrastRatioWithWhite(color) < TOO_DARK_FOR_PANELS ? color : neutral.n600,
  onDark: theme.sidebarText,
});

const changed = createEmitter();
let accent = own;

/** The colour that the company has chosen, such as "#1F4E9C"; null for the app's own. */
export function setCompanyAccent(color: string | null): void {
  accent = color ? ofCompany(color) : own;
  changed.emit();
}

const getAccent = () => accent;

export const useAccent = () => useSyncExternalStore(changed.subscribe, getAccent, getAccent);
