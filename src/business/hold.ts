import { isHeldForApproval } from '@/data';

/**
 * Takes a step that somebody may have to approve first. That is no failure: the request has been passed on,
 * and the answer says so.
 */
export async function takeOrHold(step: Promise<unknown>): Promise<{ held?: string }> {
  try {
    await step;
    return {};
  } catch (error) {
    if (!isHeldForApproval(error)) throw error;
    return { held: error.message };
  }
}
