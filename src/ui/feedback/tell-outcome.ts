import { describeError, isOutcomeUnknown } from '@/data';
import { showError } from './screen-message';

/**
 * For a step whose record may leave the screen with it: after a lost answer nothing there would tell what became of
 * it. Any other record tells by itself.
 */
export async function tellOutcome<Answer>(write: Promise<Answer>): Promise<Answer> {
  try {
    return await write;
  } catch (error) {
    if (isOutcomeUnknown(error)) showError(describeError(error, 'İşlem yapılamadı.'));
    throw error;
  }
}
