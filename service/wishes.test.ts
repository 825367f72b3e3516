/*
 * Fails with the names of wished calls or paths that no route of the areas matches.
 */
import { allAreas } from './records';
import { wishedCalls, wishedMembers } from './wishes';

test('every wish is one that is granted here', () => {
  const routes = allAreas.flatMap((area) => area.routes.map(({ method, path }) => `${method} ${path}`));
  // The closing slash allows only whole path segments: ` budgets/` is not found in `GET
  // budgets-old/`.
  const isGone = (wish: string) => !routes.some((route) => `${route}/`.includes(`${wish}/`));
  expect([...wishedCalls, ...Object.keys(wishedMembers).map((path) => ` ${path}`)].filter(isGone)).toEqual(
    [],
  );
});
