import { describeError, isConflict } from '@/data';
import { showError } from './screen-message';

/**
 * For a step that a colleague may have taken first. The record has moved on then, and the sheet or panel
 * of the step goes as soon as it is read again: the screen keeps saying why nothing was done.
 */
export async function tellConflict<Answer>(write: Promise<Answer>): Promise<Answer> {
  try {
    return await write;
  } catch (error) {
    if (isConflict(error)) showError(describeError(error, 'İşlem yapılamadı.'));
    throw error;
  }
}
