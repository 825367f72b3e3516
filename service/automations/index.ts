/*
 * Keeps a company's automation rules with a log of what they did. The rules are edited through the
 * common resource routes, while a separate POST hands the company's records to runRules, which
 * adds to the log that the view of a rule reads.
 */
import { paginationQuerySchema, upsertAutomationRuleRequestSchema } from '@/domain';
import type { Area } from '../area';
import { resource } from '../resource';
import { post, requireMember } from '../route';
import { Collection } from '../store';
import { automationHistory } from './automations.seed';
import { type Rule, type RuleRun, runRules } from './run-rules';

class AutomationRecords {
  readonly automationRules = new Collection<Rule>();
  readonly automationRuns = new Collection<RuleRun>();
}

/** Rules by which the company has the service act by itself. Here they run only when somebody asks for it. */
export const automations: Area<AutomationRecords> = {
  records: AutomationRecords,
  routes: [
    ...resource('automations', {
      collection: ({ automationRules }) => automationRules,
      view(rule, { records }) {
        const runs = records.automationRuns.with('ruleId', rule.id);
        // The count takes in successes alone, but the ten runs shown, taken from the end of the
        // list and turned round, include failures.
        return {
          ...rule,
          runCount: runs.filter(({ status }) => status === 'DONE').length,
          recentRuns: runs.slice(-10).reverse(),
        };
      },
      can: { read: 'settings.view', write: 'settings.update' },
      query: paginationQuerySchema,
      paged: false,
      create: upsertAutomationRuleRequestSchema,
      update: upsertAutomationRuleRequestSchema,
      updateMethod: 'PUT',
      // A rule may go even while runs still point to it.
      deletable: () => true,
    }),
    post('automations/run', requireMember('settings.update'), ({ records, service, company }) =>
      runRules({ records, service, companyName: company.name }),
    ),
  ],
  history: { furniture: automationHistory },
};
