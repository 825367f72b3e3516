import {
  type HomeShortcutKey,
  isNotificationSound,
  isWorkspaceTheme,
  type NotificationSoundKey,
  type PrintSettings,
  sanitizeHomeShortcuts,
  sanitizeIdLists,
  sanitizePrintSettings,
  sanitizeWorkDefaults,
  WORKSPACE_PROFILE_DEFS,
  type WorkDefaults,
  type WorkspaceProfileDef,
  type WorkspaceTheme,
} from '@/domain';
import { type PreferencesRecord, usePreferencesRecord } from './preferences-record';

/** Where the menu stands in the panel layout. */
export const PANEL_STYLES = [
  {
    key: 'classic',
    label: 'Klasik Panel',
    description: 'Solda ikonlu ve yazılı kenar menüsü. “Tüm menü” ile bütün bölümler yandan açılır.',
  },
  {
    key: 'topnav',
    label: 'Üst Menü Paneli',
    description: 'Ana ekranlar üstte yatay menüde. İçerik ekranın tüm genişliğini kullanır.',
  },
  {
    key: 'modules',
    label: 'Modül Paneli',
    description: 'Solda ince modül şeridi; bir modüle dokununca ekranları yanında açılır.',
  },
] as const;

export type PanelStyle = (typeof PANEL_STYLES)[number]['key'];

export const DEFAULT_PANEL_STYLE: PanelStyle = 'classic';

export const isPanelStyle = (value: unknown): value is PanelStyle =>
  PANEL_STYLES.some(({ key }) => key === value);

/** What this app reads of the user's preferences. The maps go by company id. */
export type UserPreferences = {
  printSettings: PrintSettings;
  /** Current accounts, the latest first. */
  favoriteAccounts: Record<string, string[]>;
  recentAccounts: Record<string, string[]>;
  workDefaults: Record<string, WorkDefaults>;
  homeShortcuts?: HomeShortcutKey[];
  /** A profile's key, or "skipped". */
  workspaceProfile?: string;
  importantNotificationTypes?: string[];
  panelStyle?: PanelStyle;
  notificationSound?: NotificationSoundKey | 'off';
  workspaceTheme?: WorkspaceTheme;
  weeklyDigestEmail?: boolean;
  smartAlerts?: boolean;
  /** The keys of the finished chapters. */
  trainingCompleted?: string[];
  trainingPrompt?: 'dismissed';
};

/** Fields to replace. The last three are for the web and desktop panels. */
export type PreferencesPatch = Partial<UserPreferences> & {
  menuOrder?: { groups: readonly string[] };
  landingPage?: string;
  dashboardHiddenWidgets?: readonly string[];
};

/** A patch, or how it follows from the preferences as they are when its turn comes. */
export type PreferencesChange = PreferencesPatch | ((now: UserPreferences) => PreferencesPatch);

const isText = (value: unknown): value is string => typeof value === 'string';
const isBoolean = (value: unknown): value is boolean => typeof value === 'boolean';
const isDismissed = (value: unknown): value is 'dismissed' => value === 'dismissed';
const texts = (value: unknown) => (Array.isArray(value) ? value.filter(isText) : undefined);

function sanitizePreferences(record: PreferencesRecord): UserPreferences {
  const valid = <T>(name: string, isValid: (value: unknown) => value is T): T | undefined => {
    const value = record[name];
    return isValid(value) ? value : undefined;
  };
  return {
    printSettings: sanitizePrintSettings(record.printSettings),
    favoriteAccounts: sanitizeIdLists(record.favoriteAccounts, 50),
    recentAccounts: sanitizeIdLists(record.recentAccounts, 10),
    workDefaults: sanitizeWorkDefaults(record.workDefaults),
    homeShortcuts: sanitizeHomeShortcuts(record.homeShortcuts),
    workspaceProfile: valid('workspaceProfile', isText),
    importantNotificationTypes: texts(record.importantNotificationTypes),
    panelStyle: valid('panelStyle', isPanelStyle),
    notificationSound: valid('notificationSound', isNotificationSound),
    workspaceTheme: valid('workspaceTheme', isWorkspaceTheme),
    weeklyDigestEmail: valid('weeklyDigestEmail', isBoolean),
    smartAlerts: valid('smartAlerts', isBoolean),
    trainingCompleted: texts(record.trainingCompleted),
    trainingPrompt: valid('trainingPrompt', isDismissed),
  };
}

const nothingStored: PreferencesRecord = {};

export function useUserPreferences() {
  const { record, error, offline, refresh, change } = usePreferencesRecord();
  return {
    /** What is missing or unusable has its default, or is absent. */
    preferences: sanitizePreferences(record ?? nothingStored),
    /** An answer has arrived. Until then the preferences say nothing about the user. */
    loaded: record !== undefined,
    error,
    offline,
    refresh,
    /** Lists and maps that grow or shrink want a function, so that quick changes don't undo each other. */
    update: (patch: PreferencesChange) =>
      change((now) => (typeof patch === 'function' ? patch(sanitizePreferences(now)) : patch)),
  };
}

export const findProfile = (key: string | undefined) =>
  WORKSPACE_PROFILE_DEFS.find((profile) => profile.key === key);

/** Arranges the clients for one kind of work. */
export const profilePatch = (profile: WorkspaceProfileDef): PreferencesPatch => ({
  workspaceProfile: profile.key,
  menuOrder: { groups: profile.groups },
  landingPage: profile.landingPage,
  dashboardHiddenWidgets: profile.hiddenWidgets,
});
