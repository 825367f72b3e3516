/*
 * Wraps the accounting routes in one stack, configured by screens.accounting.
 */
import { screens } from '@/shell/screens';
import { ModuleStack } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

export default function AccountingLayout() {
  return <ModuleStack screens={screens.accounting} />;
}
