import { describeError, isConflict, isOutcomeUnknown } from '@/data';
import { showError } from './screen-message';

/**
 * For a step of the record on the screen that a colleague may have taken first. The record has moved on then,
 * and the sheet or panel of the step goes as soon as it is read again: the screen keeps saying why nothing
 * was done. After a lost answer the record itself tells.
 */
export const tellConflict = <Answer>(write: Promise<Answer>) => tellIf(isConflict, write);

/** The same for a step whose record may leave the screen, so that nothing there tells what became of it. */
export const tellOutcome = <Answer>(write: Promise<Answer>) =>
  tellIf((error) => isConflict(error) || isOutcomeUnknown(error), write);

async function tellIf<Answer>(isTold: (error: unknown) => boolean, write: Promise<Answer>): Promise<Answer> {
  try {
    return await write;
  } catch (error) {
    if (isTold(error)) showError(describeError(error, 'İşlem yapılamadı.'));
    throw error;
  }
}
