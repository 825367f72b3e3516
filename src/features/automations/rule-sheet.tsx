/*
 * Builds the sheet in which a rule is created or edited. `toValues` flattens a rule into form
 * values, the fields change these, and `toRequest` nests them again for the service. The chosen
 * trigger decides which actions, day count and threshold are offered, and the chosen action
 * decides what `ActionFields` shows. Values of hidden fields stay in the form, so `toRequest` has
 * to drop a day count or threshold that the trigger doesn't use.
 */
import { entryOf, useQuery } from '@/data';
import {
  AUTOMATION_ACCOUNT_STATUS_LABELS,
  AUTOMATION_GROUP_LABELS,
  AUTOMATION_TRIGGER_INFO,
  AUTOMATION_TRIGGERS,
  type AutomationAction,
  type AutomationGroup,
  type AutomationRule,
  type AutomationTrigger,
  automationActionLabel,
  automationActionsFor,
  automationExistingWarning,
  upsertAutomationRuleRequestSchema,
} from '@/domain';
import {
  AmountField,
  centsError,
  DigitsField,
  type Form,
  FormSheet,
  MultiChoiceField,
  Muted,
  Notice,
  PickerField,
  QueryView,
  TextField,
  Toggle,
  useEditForm,
} from '@/ui';
import { automations, type StoredRule } from './automations-api';

/** The actions that tell users of the company, and whom they tell. */
const USERS_LABELS: { readonly [Action in AutomationAction]?: string } = {
  NOTIFY: 'Bildirim alacaklar (seçilmezse kuralı kuran)',
  CREATE_TASK: 'Görevin atanacağı kişi (ilk seçilen; seçilmezse kuralı kuran)',
  EMAIL_USERS: 'E-posta alacak kullanıcılar (seçilmezse kuralı kuran)',
};

/**
 * An action that is absent here gets no title field.
 */
const TITLE_LABELS: { readonly [Action in AutomationAction]?: string } = {
  NOTIFY: 'Bildirim başlığı (boşsa otomatik)',
  CREATE_TASK: 'Görev başlığı (boşsa otomatik)',
};

/**
 * Offered for every trigger; the sheet appends the variables of the chosen trigger, if it has
 * some.
 */
const COMMON_VARIABLES = '{{cari}}, {{yetkili}}, {{bakiye}}, {{sirket}}, {{tarih}}';
const WHATSAPP_HINT = ' · WhatsApp’ta kişi son 24 saatte yazmadıysa Meta onaylı şablon ister.';

/** What a rule writes is optional where it speaks of itself to users; these two write nothing. */
function messageLabel(action: AutomationAction, trigger: AutomationTrigger): string | null {
  // Null hides the message field altogether.
  if (action === 'TAG_ACCOUNT' || action === 'SET_ACCOUNT_STATUS') return null;
  if (action === 'NOTIFY' || action === 'CREATE_TASK') return 'Açıklama (isteğe bağlı)';
  if (action === 'ADD_ACCOUNT_NOTE') return 'Not metni';
  if (action === 'EMAIL_USERS') return 'E-posta metni';
  // What remains are the actions that write to a contact, so the label names whom the trigger is
  // about.
  return `${AUTOMATION_TRIGGER_INFO[trigger].contact ?? 'Kişi'} için mesaj`;
}

/**
 * Keeps the order of `AUTOMATION_TRIGGERS`. The first one matters: it is selected when the user
 * changes the area.
 */
const triggersOf = (group: AutomationGroup) =>
  AUTOMATION_TRIGGERS.filter((trigger) => AUTOMATION_TRIGGER_INFO[trigger].group === group);

/**
 * Numbers become text for the fields, and a threshold of null or 0 becomes an empty field.
 * `taskDueDays` must come after the spread of `actionConfig`, which would otherwise put the number
 * back in place of the text.
 */
const toValues = ({ triggerDays, triggerAmount, actionConfig, ...rule }: AutomationRule) => ({
  name: rule.name,
  trigger: rule.trigger,
  triggerDays: String(triggerDays),
  triggerAmount: triggerAmount ? String(triggerAmount) : '',
  action: rule.action,
  isActive: rule.isActive,
  templateKey: rule.templateKey,
  ...actionConfig,
  taskDueDays: String(actionConfig.taskDueDays),
});

type Values = ReturnType<typeof toValues>;

/**
 * Whatever isn't taken out by name ends up in `actionConfig`. A value that is added to `toValues`
 * for the rule itself must therefore be named here too, or it is sent in the wrong place.
 */
const toRequest = ({ name, trigger, action, isActive, templateKey, ...values }: Values) => {
  const { triggerDays, triggerAmount, taskDueDays, ...actionConfig } = values;
  // These are field labels that double as flags. For a trigger without them, 0 days and a null
  // threshold are sent, even if the form still holds '3' and '7500' from an earlier trigger. An
  // empty day count also becomes 0.
  const { days, amount } = AUTOMATION_TRIGGER_INFO[trigger];
  return {
    name,
    trigger,
    triggerDays: days ? Number(triggerDays) : 0,
    triggerAmount: amount && triggerAmount ? Number(triggerAmount) : null,
    action,
    actionConfig: { ...actionConfig, taskDueDays: Number(taskDueDays) },
    isActive,
    templateKey,
  };
};

/**
 * Shared by the check and the field, so that a subject is demanded just where it can be entered.
 */
const hasSubject = (action: AutomationAction) => action === 'SEND_EMAIL' || action === 'EMAIL_USERS';

type RuleSheetProps = {
  /** The stored rule that is edited; null for a new one. */
  rule: StoredRule | null;
  /** What the sheet begins with. */
  start: AutomationRule;
  onClose: () => void;
  onSaved: () => void;
};

/** Puts a rule together: when it acts, what it does, and whether it is on. */
export function RuleSheet({ rule, start, onClose, onSaved }: RuleSheetProps) {
  // With a null `rule` there is no record and no query, and saving creates one; otherwise the rule
  // is looked up in the list and updated.
  const form = useEditForm({
    record: rule,
    query: rule && entryOf(automations.list(), rule.id),
    initialValues: toValues(start),
    toValues,
    toRequest,
    schema: upsertAutomationRuleRequestSchema,
    // A false value means no error. Both checks look at the trigger or action first, since an
    // error on a hidden field could not be corrected. A subject of blanks counts as empty.
    validate: ({ trigger, triggerAmount, action, subject }) => ({
      // A threshold that was misread would let the rule act on nearly everybody.
      triggerAmount: Boolean(AUTOMATION_TRIGGER_INFO[trigger].amount) && centsError(triggerAmount),
      subject: hasSubject(action) && !subject.trim() && 'E-posta konusunu yazın.',
    }),
    create: automations.create,
    // The id comes from the record, as the request doesn't carry it.
    update: (request, { id }) => automations.update(id, request),
    fallback: 'Kural kaydedilemedi.',
  });
  const { name, trigger, action } = form.values;
  // The area is derived from the trigger and not kept as a value, so the two can't disagree.
  const { group, days, amount, vars } = AUTOMATION_TRIGGER_INFO[trigger];

  // Keeps the action if the next trigger allows it and falls back to 'NOTIFY' otherwise: a message
  // to a customer can't survive a move to a trigger about a till. Without a next trigger, as for
  // an area that has none, nothing changes.
  const changeTrigger = (next: AutomationTrigger | undefined) => {
    if (!next) return;
    form.setValues((values) => ({
      trigger: next,
      action: automationActionsFor(next).includes(values.action) ? values.action : 'NOTIFY',
    }));
  };
  const warning = automationExistingWarning(trigger, action);
  return (
    <FormSheet
      title={
        form.record ? 'Kuralı düzenle' : start.templateKey ? 'Hazır otomasyonu kur' : 'Yeni otomasyon kuralı'
      }
      form={form}
      onClose={onClose}
      onSaved={onSaved}
      saveLabel={rule ? 'Kaydet' : 'Kur'}
      canSave={name.trim() !== ''}
    >
      <TextField label="Kural adı" required maxLength={150} {...form.field('name')} />
      <PickerField
        label="Alan"
        labels={AUTOMATION_GROUP_LABELS}
        value={group}
        onChange={(next) => changeTrigger(triggersOf(next)[0])}
      />
      <PickerField
        label="Ne zaman"
        options={triggersOf(group).map((value) => ({ value, label: AUTOMATION_TRIGGER_INFO[value].label }))}
        value={trigger}
        onChange={changeTrigger}
      />
      {days && <DigitsField label={days} {...form.field('triggerDays')} />}
      {amount && <AmountField label={amount} {...form.field('triggerAmount')} />}
      <PickerField
        label="Ne yapılsın"
        options={automationActionsFor(trigger).map((value) => ({
          value,
          label: automationActionLabel(value, trigger),
        }))}
        {...form.field('action')}
      />
      <ActionFields form={form} />
      <Muted>
        {`Değişkenler: ${[COMMON_VARIABLES, vars].filter(Boolean).join(', ')}${action === 'SEND_WHATSAPP' ? WHATSAPP_HINT : ''}`}
      </Muted>
      {warning && <Notice tone="warning">{warning}</Notice>}
      <Toggle label="Kural açık" {...form.field('isActive')} />
    </FormSheet>
  );
}

type ActionFieldsProps = { form: Pick<Form<Values>, 'values' | 'field' | 'errorOf'> };

/** The settings of the chosen action. Those of the others keep what was entered. */
function ActionFields({ form }: ActionFieldsProps) {
  const { trigger, action } = form.values;
  // Hooks must run on each render, so the query is switched off rather than skipped for actions
  // that don't involve users.
  const users = useQuery(automations.users(), { enabled: action in USERS_LABELS });
  const usersLabel = USERS_LABELS[action];
  const titleLabel = TITLE_LABELS[action];
  const textLabel = messageLabel(action, trigger);
  // An error on the configuration as a whole has no field of its own. It is shown at the tag or at
  // the message, never at both, because `messageLabel` gives null for 'TAG_ACCOUNT'.
  const missing = form.errorOf('actionConfig');
  return (
    <>
      {usersLabel && (
        <QueryView query={users}>
          {(known) => (
            <MultiChoiceField
              label={usersLabel}
              labels={Object.fromEntries(known.map(({ id, name }) => [id, name]))}
              {...form.field('userIds')}
            />
          )}
        </QueryView>
      )}
      {titleLabel && <TextField label={titleLabel} maxLength={200} {...form.field('title')} />}
      {action === 'CREATE_TASK' && (
        <DigitsField label="Görevin son tarihi (kaç gün sonra)" {...form.field('taskDueDays')} />
      )}
      {hasSubject(action) && (
        <TextField label="E-posta konusu" required maxLength={200} {...form.field('subject')} />
      )}
      {action === 'TAG_ACCOUNT' && (
        <TextField
          label="Eklenecek etiket"
          required
          maxLength={60}
          hint="Etiket yoksa oluşturulur."
          {...form.field('tagName')}
          error={missing}
        />
      )}
      {action === 'SET_ACCOUNT_STATUS' && (
        <PickerField
          label="Cari durumu ne olsun"
          labels={AUTOMATION_ACCOUNT_STATUS_LABELS}
          {...form.field('accountStatus')}
        />
      )}
      {textLabel && (
        <TextField
          label={textLabel}
          required={action !== 'NOTIFY' && action !== 'CREATE_TASK'}
          multiline
          maxLength={2000}
          {...form.field('message')}
          error={missing}
        />
      )}
    </>
  );
}
