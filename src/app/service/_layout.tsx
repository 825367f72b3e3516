/*
 * Renders the service module's stack and re-exports the shared error boundary.
 */
import { screens } from '@/shell/screens';
import { ModuleStack } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

export default function ServiceLayout() {
  return <ModuleStack screens={screens.service} />;
}
