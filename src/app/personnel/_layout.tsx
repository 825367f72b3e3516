/*
 * Stacks the personnel screens and re-exports the error boundary expo-router looks for.
 */
import { screens } from '@/shell/screens';
import { ModuleStack } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

export default function PersonnelLayout() {
  return <ModuleStack screens={screens.personnel} />;
}
