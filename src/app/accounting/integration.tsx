/*
 * Stacks the sections for integration, account mapping and year end on one screen. They get no
 * props, so nothing passes between them here.
 */
import { IntegrationSection } from '@/features/accounting/integration-section';
import { MappingSection } from '@/features/accounting/mapping-section';
import { YearEndSection } from '@/features/accounting/year-end-section';
import { Screen } from '@/ui';

export default function IntegrationScreen() {
  return (
    <Screen testID="accounting-integration">
      <IntegrationSection />
      <MappingSection />
      <YearEndSection />
    </Screen>
  );
}
