const DOUBLE_TAP_MS = 600;

/**
 * For a step after which another button comes up in its place, such as that of the next request. It ends no
 * sooner than a second tap of the same finger would come, which would start something else there.
 */
export async function outlastDoubleTap<Answer>(step: Promise<Answer>): Promise<Answer> {
  const moment = new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP_MS));
  try {
    return await step;
  } finally {
    await moment;
  }
}
