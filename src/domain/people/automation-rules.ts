import { turkishLowerCase } from '@/lib';
import { labelled } from '../core/common/open-table';
import { coercedNumber, coercedWholeNumber, id, schema } from '../core/common/schema';
import { z } from '../core/common/zod';
import { AUTOMATION_TRIGGER_INFO, type AutomationContact } from './automation-trigger-info';
import {
  AUTOMATION_EVENT_TRIGGERS,
  AUTOMATION_TRIGGERS,
  type AutomationTrigger,
} from './automation-triggers';

export const AUTOMATION_ACTIONS = [
  'NOTIFY',
  'CREATE_TASK',
  'EMAIL_USERS',
  'SEND_EMAIL',
  'SEND_SMS',
  'SEND_WHATSAPP',
  'ADD_ACCOUNT_NOTE',
  'TAG_ACCOUNT',
  'SET_ACCOUNT_STATUS',
] as const;
export type AutomationAction = (typeof AUTOMATION_ACTIONS)[number];

export const AUTOMATION_ACTION_LABELS = labelled<AutomationAction>({
  NOTIFY: 'Kullanıcılara bildirim gönder',
  CREATE_TASK: 'Görev oluştur',
  EMAIL_USERS: 'Kullanıcılara e-posta gönder',
  SEND_EMAIL: 'Kişiye e-posta gönder',
  SEND_SMS: 'Kişiye SMS gönder',
  SEND_WHATSAPP: 'Kişiye WhatsApp mesajı gönder',
  ADD_ACCOUNT_NOTE: 'Cari karta not ekle',
  TAG_ACCOUNT: 'Cariye etiket ekle',
  SET_ACCOUNT_STATUS: 'Cari durumunu değiştir',
});

/** They message the contact of the trigger. */
export const AUTOMATION_CONTACT_ACTIONS: readonly AutomationAction[] = [
  'SEND_EMAIL',
  'SEND_SMS',
  'SEND_WHATSAPP',
];

/** They act on the current account of the record that set the rule off. */
export const AUTOMATION_ACCOUNT_ACTIONS: readonly AutomationAction[] = [
  'ADD_ACCOUNT_NOTE',
  'TAG_ACCOUNT',
  'SET_ACCOUNT_STATUS',
];

const actionsWithMessage: readonly AutomationAction[] = [
  ...AUTOMATION_CONTACT_ACTIONS,
  'EMAIL_USERS',
  'ADD_ACCOUNT_NOTE',
];

export const AUTOMATION_ACCOUNT_STATUSES = ['ACTIVE', 'PASSIVE', 'BLOCKED'] as const;
export type AutomationAccountStatus = (typeof AUTOMATION_ACCOUNT_STATUSES)[number];

export const AUTOMATION_ACCOUNT_STATUS_LABELS = labelled<AutomationAccountStatus>({
  ACTIVE: 'Aktif',
  PASSIVE: 'Pasif',
  BLOCKED: 'Bloke',
});

/** The actions that a trigger allows: some need somebody to message, some a current account. */
export function automationActionsFor(trigger: AutomationTrigger): AutomationAction[] {
  const { contact, account } = AUTOMATION_TRIGGER_INFO[trigger];
  return AUTOMATION_ACTIONS.filter(
    (action) =>
      (contact !== null || !AUTOMATION_CONTACT_ACTIONS.includes(action)) &&
      (account || !AUTOMATION_ACCOUNT_ACTIONS.includes(action)),
  );
}

const contactDatives: Record<AutomationContact, string> = {
  Müşteri: 'Müşteriye',
  Tedarikçi: 'Tedarikçiye',
  Cari: 'Cariye',
  Personel: 'Personele',
};

/** The label of an action, which names the one who is messaged where the trigger tells. */
export function automationActionLabel(action: AutomationAction, trigger?: AutomationTrigger | null): string {
  const label = AUTOMATION_ACTION_LABELS[action];
  const contact = trigger ? AUTOMATION_TRIGGER_INFO[trigger].contact : null;
  return contact ? label.replace('Kişiye', contactDatives[contact]) : label;
}

const withoutNote = (prompt: string) => prompt.replace(/\s*\([^)]*\)$/, '');

/** Keeps abbreviations such as "SKT". */
const lowerFirst = (text: string) =>
  /^[A-ZÇĞİÖŞÜ]{2}/.test(text) ? text : turkishLowerCase(text.slice(0, 1)) + text.slice(1);

function dayPhrase(prompt: string, days: number): string {
  if (days === 0 && prompt.includes('0 = günü')) return 'o gün';
  if (days === 0 && prompt.includes('0 = hemen')) return 'hemen';
  return lowerFirst(withoutNote(prompt).replace(/kaç gün/i, `${days} gün`));
}

/** When a rule acts, such as "Satış faturasının vadesi geçti · 7 gün gecikince". */
export function automationTriggerText(
  trigger: AutomationTrigger,
  days: number,
  amount: number | null,
): string {
  const info = AUTOMATION_TRIGGER_INFO[trigger];
  const phrases = [info.label];
  if (info.days) phrases.push(dayPhrase(info.days, days));
  if (info.amount && amount) {
    phrases.push(`${lowerFirst(withoutNote(info.amount))} ${amount.toLocaleString('tr-TR')}`);
  }
  return phrases.join(' · ');
}

const actionsToTryFirst: readonly AutomationAction[] = [
  ...AUTOMATION_CONTACT_ACTIONS,
  'TAG_ACCOUNT',
  'SET_ACCOUNT_STATUS',
];

/** Warns of a rule whose first run would message or change every record that meets its condition. */
export function automationExistingWarning(
  trigger: AutomationTrigger,
  action: AutomationAction,
): string | null {
  if (AUTOMATION_EVENT_TRIGGERS.includes(trigger) || !actionsToTryFirst.includes(action)) return null;
  return 'Dikkat: bu kural kurulduğu anda koşula şu an uyan tüm kayıtlara uygulanır (ör. bugün vadesi geçmiş bütün faturalar). Önce kuralı kapalı kaydedip "Şimdi çalıştır" yerine birkaç gün bildirimle denemeniz önerilir.';
}

/** The settings of an action, each with a default, so that an empty record will do. */
export const automationActionConfigSchema = schema(() =>
  z.object({
    /** Nobody stands for the user who set up the rule. A task goes to the first one. */
    userIds: z.array(id()).max(50).default([]),
    title: z.string().trim().max(200).default(''),
    message: z.string().trim().max(2000).default(''),
    subject: z.string().trim().max(200).default(''),
    taskDueDays: coercedWholeNumber().min(0).max(365).default(1),
    tagName: z.string().trim().max(60).default(''),
    accountStatus: z.enum(AUTOMATION_ACCOUNT_STATUSES).default('BLOCKED'),
  }),
);
export type AutomationActionConfig = z.output<typeof automationActionConfigSchema>;

/** Creates a rule and replaces one alike. */
export const upsertAutomationRuleRequestSchema = schema(() =>
  z
    .object({
      name: z.string().trim().min(1, 'Ad zorunludur.').max(150),
      trigger: z.enum(AUTOMATION_TRIGGERS),
      triggerDays: coercedWholeNumber().min(0).max(3650).default(0),
      triggerAmount: coercedNumber().min(0).max(1e12).nullable().default(null),
      action: z.enum(AUTOMATION_ACTIONS),
      actionConfig: automationActionConfigSchema,
      isActive: z.boolean().default(true),
      /** The key of the recipe that the rule was made from. */
      templateKey: z.string().trim().max(60).nullable().default(null),
    })
    .refine(({ trigger, action }) => automationActionsFor(trigger).includes(action), {
      path: ['action'],
      error: 'Bu tetikleyicide bu eylem kullanılamaz (mesaj gidecek kişi ya da cari yok).',
    })
    .refine(
      ({ action, actionConfig }) => !actionsWithMessage.includes(action) || actionConfig.message !== '',
      {
        path: ['actionConfig'],
        error: 'Mesaj metnini yazın.',
      },
    )
    .refine(({ action, actionConfig }) => action !== 'TAG_ACCOUNT' || actionConfig.tagName !== '', {
      path: ['actionConfig'],
      error: 'Etiket adını yazın.',
    }),
);
export type AutomationRule = z.output<typeof upsertAutomationRuleRequestSchema>;
export type UpsertAutomationRuleRequest = z.input<typeof upsertAutomationRuleRequestSchema>;
