/*
 * Draws the cards screens as one stack, and re-exports the error boundary under the name
 * expo-router looks for.
 */
import { screens } from '@/shell/screens';
import { ModuleStack } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

export default function CardsLayout() {
  return <ModuleStack screens={screens.cards} />;
}
