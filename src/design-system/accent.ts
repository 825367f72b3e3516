import { useSyncExternalStore } from 'react';
import { createEmitter } from '@/lib';
import { theme } from './colors';

/** The colour of buttons and of what is selected. */
export type Accent = {
  /** Under white texts and icons. */
  fill: string;
  /** Of texts, also on the tint. */
  text: string;
  tint: string;
  /** Of texts and icons on the dark panels, where few companies' colours could be read. */
  onDark: string;
};

const own: Accent = {
  fill: theme.primary,
  text: theme.primaryHover,
  tint: theme.primarySubtle,
  onDark: theme.sidebarActive,
};

const changed = createEmitter();
let accent = own;

/** The colour that the company has chosen, such as "#1F4E9C"; null for the app's own. */
export function setCompanyAccent(color: string | null): void {
  accent = color ? { fill: color, text: color, tint: `${color}14`, onDark: theme.sidebarText } : own;
  changed.emit();
}

const getAccent = () => accent;

export const useAccent = () => useSyncExternalStore(changed.subscribe, getAccent, getAccent);
