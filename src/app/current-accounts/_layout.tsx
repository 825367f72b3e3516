/*
 * Stacks the module's screens and exports the error boundary under the name Expo Router looks for.
 */
import { screens } from '@/shell/screens';
import { ModuleStack } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

export default function CurrentAccountsLayout() {
  return <ModuleStack screens={screens['current-accounts']} />;
}
