/*
 * Checks which set-up step opens, with a table in which short strings stand for lists of steps.
 */
import type { SetupStepKey } from '@/domain';
import { expandedStep } from './expanded-step';

/** Steps as the service lists them: "company logo? brand✓" has an optional and a finished one. */
const stepsOf = (text: string) =>
  text.split(' ').map((word) => ({
    key: word.replace(/\W/g, '') as SetupStepKey,
    label: '',
    description: '',
    group: 'company' as const,
    optional: word.includes('?'),
    done: word.includes('✓'),
  }));

// In the fourth row the search starts after `logo` and passes over the optional `layout` for
// `brand`. In the fifth nothing after `logo` is due, so it goes back to `company`. In the last
// only an optional step before the finished one is left, and that is not opened.
test.each<[string, { expanded?: SetupStepKey; finished?: SetupStepKey }, SetupStepKey | null]>([
  ['layout? company logo', {}, 'company'],
  ['company✓ layout? logo✓', {}, 'layout'],
  ['company logo', { expanded: 'logo' }, 'logo'],
  ['company logo✓ layout? brand', { expanded: 'logo', finished: 'logo' }, 'brand'],
  ['company logo✓ layout?', { expanded: 'logo', finished: 'logo' }, 'company'],
  ['layout? logo✓ team?', { expanded: 'logo', finished: 'logo' }, 'team'],
  ['layout? logo✓', { expanded: 'logo', finished: 'logo' }, null],
])('of "%s" after %j the step %s is open', (steps, { expanded = null, finished = null }, open) => {
  expect(expandedStep(stepsOf(steps), { expanded, finished })).toBe(open);
});
