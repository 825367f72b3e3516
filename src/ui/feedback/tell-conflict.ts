import { describeError, isConflict, isOutcomeUnknown } from '@/data';
import { showError } from './screen-message';

/**
 * For a step that a colleague may have taken first, or the service without its answer arriving. The record
 * has moved on then, and the sheet or panel of the step goes as soon as it is read again: the screen keeps
 * saying what happened.
 */
export async function tellConflict<Answer>(write: Promise<Answer>): Promise<Answer> {
  try {
    return await write;
  } catch (error) {
    if (isConflict(error) || isOutcomeUnknown(error)) showError(describeError(error, 'İşlem yapılamadı.'));
    throw error;
  }
}
