import { type AutomationAction, type AutomationRule, renderMessageTemplate } from '@/domain';
import type { CurrentAccount } from '../current-accounts/accounts';
import { startCampaign, variablesFor } from '../messages/campaigns';
import type { CompanyRecords, ServiceRecords } from '../records';
import { now, type Stored } from '../store';
import { conditions, type Match } from './conditions';

export type Rule = AutomationRule & {
  /** When it was last scanned with. */
  lastRunAt?: string;
};

/** What a rule has done about a record. */
export type RuleRun = { ruleId: string; recordId: string; status: 'DONE' | 'FAILED'; message: string };

type Company = { records: CompanyRecords; service: ServiceRecords; companyName: string };
type Job = Company & { rule: Stored<Rule>; match: Match; text: string };
type AccountJob = Job & { account: Stored<CurrentAccount> };

/** Those chosen or, where nobody is, the one who set up the rule. A task is one person's. */
function tellUsers({ service, rule, match, text }: Job) {
  const { userIds, title } = rule.actionConfig;
  const chosen = userIds.length > 0 ? userIds : [rule.createdBy ?? ''];
  for (const userId of rule.action === 'CREATE_TASK' ? chosen.slice(0, 1) : chosen) {
    service.notifications.create({
      userId,
      type: `automation.${rule.trigger.toLowerCase()}`,
      title: title || rule.name,
      body: text || [match.account?.name, match.name].filter(Boolean).join(' · '),
      readAt: null,
    });
  }
}

const write =
  (channel: 'EMAIL' | 'SMS') =>
  ({ records, companyName, rule, account, text }: AccountJob) => {
    startCampaign(records, companyName, {
      channel,
      subject: rule.actionConfig.subject,
      body: text,
      currentAccountIds: [account.id],
      filter: { withBalanceOnly: false },
      extraRecipients: [],
    });
  };

function tagAccount({ records, rule, account }: AccountJob) {
  const { currentAccounts, accountTags } = records;
  const { tagName: name } = rule.actionConfig;
  const tag = accountTags.all().find((known) => known.name === name) ?? accountTags.create({ name });
  currentAccounts.update(account.id, { tagIds: [...new Set([...account.tagIds, tag.id])] });
}

const accountActions: { readonly [Action in AutomationAction]?: (job: AccountJob) => void } = {
  SEND_EMAIL: write('EMAIL'),
  SEND_SMS: write('SMS'),
  SEND_WHATSAPP: () => {
    throw new Error('Kişi son 24 saatte yazmadı; Meta onaylı şablon gerekir.');
  },
  ADD_ACCOUNT_NOTE: ({ records, account, text: content }) =>
    void records.accountNotes.create({
      currentAccountId: account.id,
      content,
      privacyLevel: 'PUBLIC',
      isPinned: false,
    }),
  TAG_ACCOUNT: tagAccount,
  SET_ACCOUNT_STATUS: ({ records, rule, account }) =>
    void records.currentAccounts.update(account.id, { status: rule.actionConfig.accountStatus }),
};

type Outcome = Pick<RuleRun, 'status' | 'message'>;
type Act = (company: Company, rule: Stored<Rule>, match: Match) => Outcome;

export const done = ({ name }: Match): Outcome => ({ status: 'DONE', message: name });

const actOn: Act = (company, rule, match) => {
  const { records, companyName } = company;
  const { account } = match;
  const variables = { ...variablesFor(records, companyName, account), ...match.variables };
  const job = { ...company, rule, match, text: renderMessageTemplate(rule.actionConfig.message, variables) };
  try {
    const change = accountActions[rule.action];
    if (!change) tellUsers(job);
    else if (account) change({ ...job, account });
    return done(match);
  } catch (error) {
    return { status: 'FAILED', message: `${match.name}: ${error instanceof Error ? error.message : error}` };
  }
};

/** Scans with every rule that is on. A rule acts once on each record. */
export function runRules(company: Company, act = actOn) {
  const { automationRules, automationRuns } = company.records;
  const rules = automationRules.all().filter(({ isActive }) => isActive);
  const runs = rules.flatMap((rule) => {
    automationRules.update(rule.id, { lastRunAt: now().toISOString() });
    const handled = new Set(automationRuns.with('ruleId', rule.id).map(({ recordId }) => recordId));
    const matches = conditions[rule.trigger]?.(company.records, rule) ?? [];
    return matches
      .filter(({ recordId }) => !handled.has(recordId))
      .map((match) =>
        automationRuns.create({ ruleId: rule.id, recordId: match.recordId, ...act(company, rule, match) }),
      );
  });
  const failed = runs.filter(({ status }) => status === 'FAILED').length;
  return { rules: rules.length, executed: runs.length - failed, failed };
}
