/*
 * Wraps the e-document screens in a module stack with their titles.
 */
import { stackTitles } from '@/shell/stack-titles';
import { ModuleStack } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

export default function EDocumentsLayout() {
  return <ModuleStack titles={stackTitles['e-documents']} />;
}
