/*
 * Shows and edits, for one kind of operation, whether it needs approval, from which amount and by
 * whom. The stored rules are a list in which a missing rule means no approval, so settingOf first
 * turns the list into one flat setting that the form, the summary and the badge all read. On the
 * way back, a setting with approval on is saved as a rule, and one with approval off removes the
 * rule. RulePanel is the editable form and RuleSummary the read-only view.
 */
import { type CompanyUser, type Query, type QueryResult, userLabel } from '@/data';
import {
  APPROVAL_SUBJECT_META,
  type ApprovalSubject,
  approvalRuleRequestSchema,
  type DecimalString,
} from '@/domain';
import { schema } from '@/domain/core/common/schema';
import { z } from '@/domain/core/common/zod';
import {
  AmountField,
  centsError,
  FormPanel,
  KeyValues,
  MultiChoiceField,
  money,
  Panel,
  QueryView,
  SectionTitle,
  SpaceBetween,
  StatusBadge,
  Toggle,
  useEditForm,
} from '@/ui';
import { type ApprovalRule, approvalRules } from './access-api';

/** What a panel sets; a subject without a rule needs no approval. */
type RuleSetting = {
  needsApproval: boolean;
  minAmount: DecimalString;
  approverIds: string[];
  /**
   * The reverse of the rule's isActive, turned round both when it is read and when it is sent.
   */
  isPaused: boolean;
};

/**
 * With an empty list this gives the blank setting that the form uses as its initial values: no
 * approval, amount "0", nobody chosen, not paused.
 */
const settingOf = (rules: readonly ApprovalRule[], subject: ApprovalSubject): RuleSetting => {
  const rule = rules.find((one) => one.subject === subject);
  return {
    needsApproval: rule !== undefined,
    minAmount: String(rule?.minAmount ?? 0),
    approverIds: rule?.approverIds ?? [],
    isPaused: rule?.isActive === false,
  };
};

/**
 * Reads the whole list of rules and narrows it to one subject. The subject is added to the key
 * because the panels share one list but each holds a different result; under the bare key they
 * would collide with each other and with the list itself.
 */
function settingQuery(subject: ApprovalSubject): Query<RuleSetting> {
  const { key, fetch } = approvalRules.list();
  return { key: `${key}#${subject}`, fetch: async (options) => settingOf(await fetch(options), subject) };
}

/**
 * With approval off, the first branch asks for nothing else, so a half-filled amount or an empty
 * list of approvers cannot block the removal of a rule.
 */
const settingSchema = schema(() =>
  z.discriminatedUnion('needsApproval', [
    z.object({ needsApproval: z.literal(false) }),
    approvalRuleRequestSchema.extend({ needsApproval: z.literal(true) }),
  ]),
);

type RulePanelProps = {
  subject: ApprovalSubject;
  rules: readonly ApprovalRule[];
  users: QueryResult<CompanyUser[]>;
};

export function RulePanel({ subject, rules, users }: RulePanelProps) {
  const form = useEditForm({
    record: settingOf(rules, subject),
    query: settingQuery(subject),
    initialValues: settingOf([], subject),
    schema: settingSchema,
    // An amount field that was emptied counts as 0, which puts every record up for approval. With
    // approval off, the subject is left out, and submit tells the two cases apart by that.
    toRequest: ({ needsApproval, minAmount, approverIds, isPaused }) =>
      needsApproval
        ? { needsApproval, subject, minAmount: minAmount || 0, approverIds, isActive: !isPaused }
        : { needsApproval },
    validate: ({ needsApproval, minAmount }) => ({
      minAmount: needsApproval && centsError(minAmount),
    }),
    // needsApproval serves the schema and is taken off here, so it is not part of the rule that is
    // saved.
    submit: ({ needsApproval, ...rule }) =>
      'subject' in rule ? approvalRules.save(rule) : approvalRules.remove(subject),
    success: (_, { needsApproval }) => (needsApproval ? 'Kural kaydedildi.' : 'Kural kaldırıldı.'),
    fallback: 'Kaydedilemedi.',
  });
  const { needsApproval, approverIds } = form.values;

  return (
    <FormPanel
      title={APPROVAL_SUBJECT_META[subject].label}
      form={form}
      saveLabel="Kaydet"
      secondary
      canSave={!needsApproval || approverIds.length > 0}
    >
      <RuleState subject={subject} rules={rules} />
      <Toggle label="Bu işlem onaya tabi olsun" {...form.field('needsApproval')} />
      {needsApproval && (
        <>
          <AmountField
            label="Bu tutar ve üstü (TL)"
            hint="0: her kayıt onaya düşer"
            {...form.field('minAmount')}
          />
          <QueryView query={users}>
            {(list) => (
              <MultiChoiceField
                label="Onaylayacak kişiler (biri onaylaması yeterli)"
                labels={namesOf(list.filter(({ status }) => status === 'ACTIVE'))}
                {...form.field('approverIds')}
              />
            )}
          </QueryView>
          <Toggle label="Kuralı geçici olarak duraklat" {...form.field('isPaused')} />
        </>
      )}
    </FormPanel>
  );
}

/**
 * Maps user ids to names. The form passes in active users, as they can be chosen; the summary
 * passes in everyone, so an approver who is no longer active still appears by name.
 */
const namesOf = (users: readonly CompanyUser[]) =>
  Object.fromEntries(users.map((user) => [user.id, userLabel(user)]));

/** For those who may only look. */
export function RuleSummary({ subject, rules, users }: RulePanelProps) {
  const { needsApproval, minAmount, approverIds } = settingOf(rules, subject);
  // Without the users there are no names to show, and the summary falls back to a count such as "2
  // kişi". Once they are there, an id that matches nobody is dropped from the joined names.
  const names = namesOf(users.data ?? []);
  return (
    <Panel>
      <SectionTitle>{APPROVAL_SUBJECT_META[subject].label}</SectionTitle>
      <RuleState subject={subject} rules={rules} />
      {needsApproval && (
        <KeyValues
          values={{
            'Bu tutar ve üstü': money(minAmount),
            'Onaylayacak kişiler': users.data
              ? approverIds.flatMap((id) => names[id] ?? []).join(', ')
              : `${approverIds.length} kişi`,
          }}
        />
      )}
    </Panel>
  );
}

/**
 * Goes by the stored rules and not by the form, so switching a toggle does not change the badge
 * before the rule is saved and read again. A paused rule is still a rule and is told apart from
 * having none.
 */
function RuleState({ subject, rules }: Pick<RulePanelProps, 'subject' | 'rules'>) {
  const { needsApproval, isPaused } = settingOf(rules, subject);
  return (
    <SpaceBetween
      end={
        needsApproval && !isPaused ? (
          <StatusBadge label="Açık" tone="success" />
        ) : (
          <StatusBadge label={needsApproval ? 'Duraklatıldı' : 'Kural yok'} tone="neutral" />
        )
      }
    >
      {APPROVAL_SUBJECT_META[subject].description}
    </SpaceBetween>
  );
}
