import {
  type AutomationAction,
  type AutomationActionConfig,
  type AutomationRule,
  automationActionConfigSchema,
} from './automation-rules';
import { AUTOMATION_TRIGGER_INFO } from './automation-trigger-info';
import type { AutomationGroup, AutomationTrigger } from './automation-triggers';

export type AutomationRecipe = {
  /** Marks the rules made from the recipe, as their `templateKey`. */
  key: string;
  /** The name of a rule made from the recipe. */
  title: string;
  description: string;
  trigger: AutomationTrigger;
  action: AutomationAction;
  triggerDays?: number;
  triggerAmount?: number;
  /** What the recipe settles; the rest takes its defaults. */
  config: Partial<AutomationActionConfig>;
};

export const automationRecipeGroup = ({ trigger }: Pick<AutomationRecipe, 'trigger'>): AutomationGroup =>
  AUTOMATION_TRIGGER_INFO[trigger].group;

/** The rule that a recipe installs. A recipe without a key starts a rule of one's own. */
export const automationRecipeRequest = (
  recipe: Pick<AutomationRecipe, 'title' | 'trigger' | 'action'> & Partial<AutomationRecipe>,
): AutomationRule => ({
  name: recipe.title,
  trigger: recipe.trigger,
  triggerDays: recipe.triggerDays ?? 0,
  triggerAmount: recipe.triggerAmount ?? null,
  action: recipe.action,
  actionConfig: automationActionConfigSchema.parse(recipe.config ?? {}),
  isActive: true,
  templateKey: recipe.key || null,
});
