import { AUTOMATION_RECIPES, automationRecipeRequest } from '@/domain';
import type { HistoryEvent } from '../history';
import { done, runRules } from './run-rules';

/** The ready-made rules that the company has installed, and whether they are on. */
const installed = { 'overdue-3-notify': true, 'low-stock-notify': true, 'overdue-60-block': false };

export const automationHistory: HistoryEvent[] = [
  {
    daysAgo: 40,
    apply({ automationRules }) {
      for (const [key, isActive] of Object.entries(installed)) {
        const recipe = AUTOMATION_RECIPES.find((one) => one.key === key);
        if (!recipe) throw new Error(`There is no recipe "${key}".`);
        automationRules.create({ ...automationRecipeRequest(recipe), isActive });
      }
    },
  },
  {
    daysAgo: 1,
    // What they have told stands among the first notifications already.
    apply: (records, _, service) =>
      runRules({ records, service, companyName: '' }, (_company, _rule, match) => done(match)),
  },
];
