import { apiPath, createQueries, createWrites, entryOf } from '@/data';
import type { AutomationRule, UpsertAutomationRuleRequest } from '@/domain';

export type StoredRule = AutomationRule & {
  id: string;
  /** How many times it has acted. */
  runCount: number;
  /** When the service last looked for something to do with it. */
  lastRunAt?: string;
  recentRuns: { createdAt: string; status: string; message: string }[];
};

type RunResult = { rules: number; executed: number; failed: number };

const { get } = createQueries('settings:automations:');
const { post, put, remove } = createWrites('settings:automations:');

const list = () => get<StoredRule[]>('automations');
const update = (id: string, body: UpsertAutomationRuleRequest) => put(apiPath`automations/${id}`, body);

/** Rules by which the service acts by itself. */
export const automations = {
  list,
  /** The users that a rule may tell. */
  users: () => createQueries('crm:').get<{ id: string; name: string }[]>('crm/owners'),
  create: (body: UpsertAutomationRuleRequest) => post('automations', body),
  update,
  /** The service takes a rule whole, so the rest goes along as it stands by then. */
  async setActive(id: string, isActive: boolean) {
    const rule = await entryOf(list(), id).fetch({ fresh: true });
    const {
      name,
      trigger,
      triggerDays,
      triggerAmount = null,
      action,
      actionConfig,
      templateKey = null,
    } = rule;
    return update(id, {
      name,
      trigger,
      triggerDays,
      triggerAmount,
      action,
      actionConfig,
      templateKey,
      isActive,
    });
  },
  remove: (id: string) => remove(apiPath`automations/${id}`),
  /** Each press looks anew: what a former one has done isn't done again. */
  run: () =>
    post<RunResult>(
      'automations/run',
      {},
      {
        idempotent: true,
        changes: ['finance:accounts:', 'finance:payment-links:', 'notifications:', 'tasks:'],
      },
    ),
};
