/*
 * Holds the recipe catalogue against the rules that its entries have to obey. Each recipe is
 * turned into a rule by `automationRecipeRequest` and parsed by the request schema, and its days,
 * amount and variables are compared with what its trigger offers. The tests loop over the
 * catalogue, so a new recipe is covered at once, but the expected count has to be raised with it.
 */
import { AUTOMATION_RECIPES } from './automation-recipe-catalog';
import { automationRecipeGroup, automationRecipeRequest } from './automation-recipes';
import { upsertAutomationRuleRequestSchema } from './automation-rules';
import { AUTOMATION_TRIGGER_INFO } from './automation-trigger-info';
import { AUTOMATION_TRIGGERS } from './automation-triggers';
import { MESSAGE_VARIABLES } from './message-campaigns';

/**
 * Matches lazily, so that two variables in one text come out apart, braces included. A text
 * without variables gives an empty list, not null.
 */
const variablesIn = (text: string) => text.match(/\{\{.*?\}\}/g) ?? [];

test('every recipe makes a rule that can be saved as it is', () => {
  for (const recipe of AUTOMATION_RECIPES) {
    const request = automationRecipeRequest(recipe);
    // Asks for more than acceptance: a title with a space at its end would be trimmed by the
    // schema and no longer equal the request.
    expect(upsertAutomationRuleRequestSchema.parse(request)).toEqual(request);
  }
});

test('recipes have keys of their own and stand in the order of their triggers', () => {
  expect(new Set(AUTOMATION_RECIPES.map(({ key }) => key)).size).toBe(140);
  const triggers = new Set(AUTOMATION_RECIPES.map(({ trigger }) => trigger));
  // A set keeps the order of first appearance, so this fails for a trigger in the wrong place and
  // also for one without a recipe.
  expect([...triggers]).toEqual(AUTOMATION_TRIGGERS);
});

test('recipes use only the days, amounts and variables that their trigger offers', () => {
  for (const { key, trigger, triggerDays, triggerAmount, config } of AUTOMATION_RECIPES) {
    const { days, amount, vars } = AUTOMATION_TRIGGER_INFO[trigger];
    const offered = [...MESSAGE_VARIABLES.map((variable) => variable.key), ...variablesIn(vars)];
    // The settings of a recipe are partial; `join` writes a missing text as nothing.
    const used = variablesIn([config.title, config.subject, config.message].join());
    // The key is compared along with the variables, so that a failure names the recipe.
    expect({ key, unknown: used.filter((variable) => !offered.includes(variable)) }).toEqual({
      key,
      unknown: [],
    });
    if (days === null) expect(triggerDays).toBeUndefined();
    if (amount === null) expect(triggerAmount).toBeUndefined();
  }
});

test('a record without key and settings starts a rule of one’s own', () => {
  // Without settings the schema parses an empty object, and a missing amount becomes null.
  const request = automationRecipeRequest({
    key: '',
    title: '',
    trigger: 'INVOICE_OVERDUE',
    triggerDays: 3,
    action: 'NOTIFY',
  });
  expect(request).toMatchObject({ name: '', triggerDays: 3, triggerAmount: null, templateKey: null });
  expect(automationRecipeGroup(request)).toBe('TAHSILAT');
});
