import { requireOptionalNativeModule } from 'expo';

type RecentApps = { showScreen: (shown: boolean) => Promise<void> };

/** Says whether the phone's list of recent apps may show what stood on the screen. Before Android 13 it always does. */
export async function showInRecentApps(shown: boolean): Promise<void> {
  await requireOptionalNativeModule<RecentApps>('RecentApps')?.showScreen(shown);
}
