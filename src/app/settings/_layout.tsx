/*
 * Stacks the settings screens and re-exports the error boundary for their route.
 */
import { screens } from '@/shell/screens';
import { ModuleStack } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

export default function SettingsLayout() {
  return <ModuleStack screens={screens.settings} />;
}
