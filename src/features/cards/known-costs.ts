import type { ProjectCard } from '@/data';

/**
 * A figure that is worked out from a project's costs. Who may not know what goods cost gets no profit, and the
 * costs without the goods: half of them would mislead.
 */
export const ifCostsKnown = <Figure>({ profit }: Pick<ProjectCard, 'profit'>, figure: Figure) =>
  profit ? figure : null;
