import { stackTitles } from '@/shell/stack-titles';
import { ModuleStack } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

export default function CurrentAccountsLayout() {
  return <ModuleStack titles={stackTitles['current-accounts']} />;
}
