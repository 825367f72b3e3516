/*
 * Puts the platform admin check around the whole module stack, so the platform screens render
 * inside that guard.
 */
import { RequirePlatformAdmin } from '@/shell/require-platform-admin';
import { screens } from '@/shell/screens';
import { ModuleStack } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

export default function PlatformLayout() {
  return (
    <RequirePlatformAdmin>
      <ModuleStack screens={screens.platform} />
    </RequirePlatformAdmin>
  );
}
