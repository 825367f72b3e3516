const DOUBLE_TAP_MS = 600;

/**
 * For a step whose button gives way to another one: it ends no sooner than a second tap of the same finger
 * would come, which would start something else there.
 */
export async function outlastDoubleTap<Answer>(step: Promise<Answer>): Promise<Answer> {
  const moment = new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP_MS));
  const [answer] = await Promise.all([step, moment]);
  return answer;
}
