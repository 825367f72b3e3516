/*
 * Leads through an import in three steps, with the state alone choosing the step. Without a
 * preview the file step shows, with one the mapping step, and once started the result step, which
 * follows the preview's job id.
 */
import { useState } from 'react';
import type { ImportDuplicateStrategy } from '@/domain';
import type { ImportPreview } from '@/features/current-accounts/import-api';
import { ImportFileStep } from '@/features/current-accounts/import-file-step';
import { ImportMappingStep } from '@/features/current-accounts/import-mapping-step';
import { ImportResultStep } from '@/features/current-accounts/import-result-step';
import { useStepBack } from '@/ui';

export default function ImportAccountsScreen() {
  const [preview, setPreview] = useState<ImportPreview>();
  const [strategy, setStrategy] = useState<ImportDuplicateStrategy>('SKIP');
  const [isStarted, setStarted] = useState(false);
  // The strategy is left as it is, so the next file begins with the choice made for the last one.
  const startOver = () => {
    setPreview(undefined);
    setStarted(false);
  };

  // Only the mapping step has a step to go back to; once the import has started, no handler is
  // given.
  useStepBack(preview && !isStarted ? startOver : undefined);

  if (!preview) return <ImportFileStep onRead={setPreview} />;
  if (isStarted) return <ImportResultStep jobId={preview.jobId} onRetry={startOver} />;
  return (
    <ImportMappingStep
      preview={preview}
      strategy={strategy}
      onChangeStrategy={setStrategy}
      onStarted={() => setStarted(true)}
    />
  );
}
