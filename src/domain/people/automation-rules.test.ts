/*
 * Pins down the wording and the checks of automation rules: how a trigger reads with its days and
 * amount, which actions it allows, how an action is labelled, when a warning is due and what the
 * request schema refuses. Tables of inputs and expected results are run through one function each.
 * The expected texts contain labels and prompts from the trigger table, so a change of wording
 * there has to be repeated here.
 */
import {
  type AutomationAction,
  automationActionConfigSchema,
  automationActionLabel,
  automationActionsFor,
  automationExistingWarning,
  automationTriggerText,
  upsertAutomationRuleRequestSchema,
} from './automation-rules';
import type { AutomationTrigger } from './automation-triggers';

// Zero days read as "o gün" or "hemen" where the prompt of the trigger explains its zero that way,
// and as a plain 0 elsewhere, as in "vadeye 0 gün kala". An amount of 0 is left out just like
// null. Values that the trigger has no prompt for are ignored: LOW_STOCK with 5 days and an amount
// of 100 gives its label alone.
test.each<[AutomationTrigger, number, number | null, string]>([
  ['INVOICE_DUE_SOON', 3, null, 'Satış faturasının vadesi yaklaşıyor · vadeye 3 gün kala'],
  ['INVOICE_DUE_SOON', 0, null, 'Satış faturasının vadesi yaklaşıyor · vadeye 0 gün kala'],
  ['INVOICE_OVERDUE', 7, null, 'Satış faturasının vadesi geçti · 7 gün gecikince'],
  ['APPROVAL_PENDING', 0, null, 'Onay talebi bekliyor · hemen'],
  ['APPROVAL_PENDING', 2, null, 'Onay talebi bekliyor · 2 gündür bekliyorsa'],
  ['EMPLOYEE_BIRTHDAY', 0, null, 'Personelin doğum günü · o gün'],
  ['EMPLOYEE_BIRTHDAY', 1, null, 'Personelin doğum günü · 1 gün önce'],
  ['LOT_EXPIRING', 30, null, 'Partinin son kullanma tarihi yaklaşıyor · SKT’ye 30 gün kala'],
  [
    'EMPLOYEE_DAY_COUNT',
    50,
    null,
    'İşe girişin belirli günü (deneme süresi vb.) · işe girişten 50 gün sonra',
  ],
  ['CUSTOMER_INACTIVE', 3650, null, 'Müşteri uzun süredir alışveriş yapmadı · 3650 gündür satış yoksa'],
  ['PAYMENT_RECEIVED', 0, 50_000, 'Cariden tahsilat yapıldı · en az tutar 50.000'],
  ['PAYMENT_RECEIVED', 0, 0, 'Cariden tahsilat yapıldı'],
  ['CASH_BALANCE_LOW', 0, 1234.5, 'Kasa/banka bakiyesi alt sınırın altına düştü · alt sınır 1.234,5'],
  ['LOW_STOCK', 5, 100, 'Stok kritik seviyenin altına düştü'],
])('%s with %s days and an amount of %s', (trigger, days, amount, text) => {
  // Amounts are written the Turkish way, so 1234.5 becomes "1.234,5".
  expect(automationTriggerText(trigger, days, amount)).toBe(text);
});

// The four triggers stand for the four combinations: contact and account, contact alone, account
// alone, and neither.
test('a trigger allows the actions that find somebody to message or an account to act on', () => {
  const forUsers = ['NOTIFY', 'CREATE_TASK', 'EMAIL_USERS'];
  const forContact = ['SEND_EMAIL', 'SEND_SMS', 'SEND_WHATSAPP'];
  const forAccount = ['ADD_ACCOUNT_NOTE', 'TAG_ACCOUNT', 'SET_ACCOUNT_STATUS'];
  // The order counts. The function filters the full list of actions and keeps its order, so the
  // groups above have to follow it too.
  expect(automationActionsFor('INVOICE_OVERDUE')).toEqual([...forUsers, ...forContact, ...forAccount]);
  expect(automationActionsFor('ECOMMERCE_ORDER_NEW')).toEqual([...forUsers, ...forContact]);
  expect(automationActionsFor('ACCOUNT_BLOCKED')).toEqual([...forUsers, ...forAccount]);
  expect(automationActionsFor('LOW_STOCK')).toEqual(forUsers);
});

// The label names the contact by replacing "Kişiye". The general word stays without a trigger and
// for one without a contact, such as LOW_STOCK. "Cariye etiket ekle" doesn't contain the word, so
// the contact of EMPLOYEE_BIRTHDAY changes nothing in it.
test.each<[AutomationAction, AutomationTrigger | undefined, string]>([
  ['SEND_SMS', 'INVOICE_DUE_SOON', 'Müşteriye SMS gönder'],
  ['SEND_EMAIL', 'PURCHASE_ORDER_WAITING', 'Tedarikçiye e-posta gönder'],
  ['SEND_EMAIL', 'NEW_CURRENT_ACCOUNT', 'Cariye e-posta gönder'],
  ['SEND_WHATSAPP', 'EMPLOYEE_BIRTHDAY', 'Personele WhatsApp mesajı gönder'],
  ['SEND_SMS', undefined, 'Kişiye SMS gönder'],
  ['SEND_SMS', 'LOW_STOCK', 'Kişiye SMS gönder'],
  ['TAG_ACCOUNT', 'EMPLOYEE_BIRTHDAY', 'Cariye etiket ekle'],
])('the label of %s for %s', (action, trigger, label) => {
  expect(automationActionLabel(action, trigger)).toBe(label);
});

// A warning takes both a trigger that is not among the event triggers and an action that messages
// the contact, tags the account or changes its status. The function doesn't ask whether the
// trigger allows the action, so LOW_STOCK with TAG_ACCOUNT warns although the request schema
// refuses that pair.
test.each<[AutomationTrigger, AutomationAction, boolean]>([
  ['INVOICE_OVERDUE', 'SEND_SMS', true],
  ['LOW_STOCK', 'TAG_ACCOUNT', true],
  ['INVOICE_OVERDUE', 'ADD_ACCOUNT_NOTE', false],
  ['INVOICE_OVERDUE', 'NOTIFY', false],
  ['PAYMENT_RECEIVED', 'SEND_SMS', false],
])('%s with %s warns of the records that already match: %s', (trigger, action, warns) => {
  expect(automationExistingWarning(trigger, action) !== null).toBe(warns);
});

test('the settings of an action fill in their defaults', () => {
  const defaults = {
    userIds: [],
    title: '',
    message: '',
    subject: '',
    taskDueDays: 1,
    tagName: '',
    accountStatus: 'BLOCKED',
  };
  // The whole result is compared, so a setting that is added with a default has to be listed above
  // as well.
  expect(automationActionConfigSchema.parse({})).toEqual(defaults);
  // A number that arrives as text is converted.
  expect(automationActionConfigSchema.parse({ taskDueDays: '3' }).taskDueDays).toBe(3);
  const accepts = (taskDueDays: number) => automationActionConfigSchema.safeParse({ taskDueDays }).success;
  // Both ends of the range are allowed, 0 and 365. 366 and -1 lie outside it, and 2.5 is not
  // whole.
  expect([0, 365, 366, -1, 2.5].map(accepts)).toEqual([true, true, false, false, false]);
});

const actionRefused = {
  path: ['action'],
  message: 'Bu tetikleyicide bu eylem kullanılamaz (mesaj gidecek kişi ya da cari yok).',
};
const messageMissing = { path: ['actionConfig'], message: 'Mesaj metnini yazın.' };

// A failed refinement doesn't stop the next one, so LOW_STOCK with SEND_SMS gives two problems, in
// the order in which the schema checks them. A message of blanks is trimmed before the check and
// counts as missing. An email needs a message but no subject. The last case sits on the upper
// limits of days and amount, which are still allowed.
test.each([
  [{ name: ' ' }, [{ path: ['name'], message: 'Ad zorunludur.' }]],
  [{ trigger: 'LOW_STOCK', action: 'SEND_SMS' }, [actionRefused, messageMissing]],
  [{ action: 'EMAIL_USERS', actionConfig: { message: ' \n' } }, [messageMissing]],
  [{ action: 'TAG_ACCOUNT' }, [{ path: ['actionConfig'], message: 'Etiket adını yazın.' }]],
  [{ action: 'SEND_EMAIL', actionConfig: { message: 'Merhaba' } }, []],
  [{ action: 'CREATE_TASK', triggerDays: 3650, triggerAmount: 1e12 }, []],
])('a rule with %j', (fields, problems) => {
  // The rule is valid until a case replaces some of its fields, so the problems found come from
  // those fields.
  const rule = { name: 'Kural', trigger: 'INVOICE_OVERDUE', action: 'NOTIFY', actionConfig: {}, ...fields };
  const { error } = upsertAutomationRuleRequestSchema.safeParse(rule);
  expect((error?.issues ?? []).map(({ path, message }) => ({ path, message }))).toEqual(problems);
});
