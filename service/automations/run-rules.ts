/*
 * Runs a company's automation rules and logs the outcome. For each active rule, runRules asks the
 * condition of its trigger for matches, leaves out the records already dealt with, and passes the
 * rest to actOn, which fills in the message and picks the action. Whatever an action throws
 * becomes a FAILED run, so one failure doesn't stop the others. The log is also the memory that
 * keeps a rule from acting twice.
 */
import { type AutomationAction, type AutomationRule, renderMessageTemplate } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import type { CurrentAccount } from '../current-accounts/accounts';
import { startCampaign, variablesFor } from '../messages/campaigns';
import { requireSender } from '../messages/integrations';
import type { CompanyRecords, ServiceRecords } from '../records';
import { now, type Stored } from '../store';
import { newTask } from '../tasks/tasks';
import { conditions, type Match } from './conditions';

export type Rule = AutomationRule & {
  /** When it was last scanned with. */
  lastRunAt?: string;
};

/** What a rule has done about a record. */
export type RuleRun = { ruleId: string; recordId: string; status: 'DONE' | 'FAILED'; message: string };

type Company = { records: CompanyRecords; service: ServiceRecords; companyName: string };
type Job = Company & { rule: Stored<Rule>; match: Match; fill: (template: string) => string };
type AccountJob = Job & { account: Stored<CurrentAccount> };

/** Those chosen or, where nobody is, the one who set up the rule. */
const usersOf = ({ createdBy = '', actionConfig: { userIds } }: Stored<Rule>) =>
  userIds.length > 0 ? userIds : [createdBy];

/** What users read of it: the rule's own words or, without any, what it has found. */
const tellingOf = ({ rule, match, fill }: Job) => ({
  title: fill(rule.actionConfig.title) || rule.name,
  text: fill(rule.actionConfig.message) || [match.account?.name, match.name].filter(Boolean).join(' · '),
});

/**
 * Notifications go into the service's records, not the company's, one for each user. EMAIL_USERS
 * asks for a sender before the loop, so a refusal leaves nobody told and a later run can start
 * afresh.
 */
function tellUsers(job: Job) {
  const { records, service, rule } = job;
  if (rule.action === 'EMAIL_USERS') requireSender(records, 'EMAIL');
  const { title, text: body } = tellingOf(job);
  const type = `automation.${rule.trigger.toLowerCase()}`;
  for (const userId of usersOf(rule)) {
    service.notifications.create({ userId, type, title, body, readAt: null });
  }
}

function giveTask(job: Job) {
  const { records, rule, match } = job;
  const { title, text: description } = tellingOf(job);
  // A task has one assignee, so only the first of the users gets it.
  const [assigneeId] = usersOf(rule);
  const dueDate = addDays(turkishDay(now()), rule.actionConfig.taskDueDays);
  const task = { title, description, priority: 'NORMAL', assigneeId, dueDate } as const;
  records.tasks.create(newTask(records, { ...task, currentAccountId: match.account?.id }));
}

const write =
  (channel: 'EMAIL' | 'SMS') =>
  ({ records, companyName, rule, account, fill }: AccountJob) => {
    // Throws before a campaign exists, so a channel that is off leaves a failed run and no
    // message.
    requireSender(records, channel);
    startCampaign(records, companyName, {
      channel,
      subject: fill(rule.actionConfig.subject),
      body: fill(rule.actionConfig.message),
      currentAccountIds: [account.id],
      filter: { withBalanceOnly: false },
      extraRecipients: [],
    });
  };

function tagAccount({ records, rule, account }: AccountJob) {
  const { currentAccounts, accountTags } = records;
  const { tagName: name } = rule.actionConfig;
  // The tag is found by its exact name, and made at the first use.
  const tag = accountTags.all().find((known) => known.name === name) ?? accountTags.create({ name });
  // The set keeps a tag that the account already has from being listed twice.
  currentAccounts.update(account.id, { tagIds: [...new Set([...account.tagIds, tag.id])] });
}

/**
 * Actions that need an account. CREATE_TASK has its own branch in actOn, and an action that is
 * absent here otherwise tells users.
 */
const accountActions: { readonly [Action in AutomationAction]?: (job: AccountJob) => void } = {
  SEND_EMAIL: write('EMAIL'),
  SEND_SMS: write('SMS'),
  // This always throws, so each match is logged as FAILED and comes up again at the next run.
  SEND_WHATSAPP: () => {
    throw new Error('Kişi son 24 saatte yazmadı; Meta onaylı şablon gerekir.');
  },
  ADD_ACCOUNT_NOTE: ({ records, rule, account, fill }) =>
    void records.accountNotes.create({
      currentAccountId: account.id,
      content: fill(rule.actionConfig.message),
      privacyLevel: 'PUBLIC',
      isPinned: false,
    }),
  TAG_ACCOUNT: tagAccount,
  SET_ACCOUNT_STATUS: ({ records, rule, account }) =>
    void records.currentAccounts.update(account.id, { status: rule.actionConfig.accountStatus }),
};

type Outcome = Pick<RuleRun, 'status' | 'message'>;
/**
 * What runRules calls for each match. Passing done in place of actOn logs the matches as handled
 * without acting on them.
 */
type Act = (company: Company, rule: Stored<Rule>, match: Match) => Outcome;

export const done = ({ name }: Match): Outcome => ({ status: 'DONE', message: name });

/** The sentence or line that names the link by which an invoice is paid. */
const linkSentence = /\n?[^.!?\n]*\{\{\s*odeme_linki\s*\}\}/;

const actOn: Act = (company, rule, match) => {
  const { records, companyName } = company;
  const { account } = match;
  // Values of the match come last, so they win over general ones with the same name.
  const variables = { ...variablesFor(records, companyName, account), ...match.variables };
  const fill = (template: string) => {
    // Asking for the link may create one, so it happens only for a text that names it. Without a
    // link, a sentence such as "Kartla ödeme: {{odeme_linki}}" is cut, back to the full stop
    // before it.
    const link = linkSentence.test(template) ? match.paymentLink?.() : undefined;
    const text = link ? template : template.replace(linkSentence, '');
    return renderMessageTemplate(text, { ...variables, odeme_linki: link });
  };
  const job = { ...company, rule, match, fill };
  try {
    const change = accountActions[rule.action];
    if (rule.action === 'CREATE_TASK') giveTask(job);
    else if (!change) tellUsers(job);
    else if (account) change({ ...job, account });
    return done(match);
  } catch (error) {
    return { status: 'FAILED', message: `${match.name}: ${error instanceof Error ? error.message : error}` };
  }
};

/** Scans with every rule that is on. A rule acts once on each record, and tries again where it has failed. */
export function runRules(company: Company, act = actOn) {
  const { automationRules, automationRuns } = company.records;
  const rules = automationRules.all().filter(({ isActive }) => isActive);
  const runs = rules.flatMap((rule) => {
    automationRules.update(rule.id, { lastRunAt: now().toISOString() });
    // Failed runs are left out, which is what brings their records up again. A record may thus
    // have several FAILED runs before its one DONE.
    const acted = automationRuns.with('ruleId', rule.id).filter(({ status }) => status === 'DONE');
    const handled = new Set(acted.map(({ recordId }) => recordId));
    // All matches are gathered before the rule acts, but the next rule is scanned only afterwards
    // and sees what this one has changed.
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
