/** `hint` says when the notification comes. */
export type NotificationTypeDef = { type: string; label: string; hint: string };

/**
 * The catalog of notification types with their texts. `type` is a plain string, so a misspelt one
 * compiles. Some types have no dot, such as `inventory_import_completed`, so the part before a dot
 * cannot serve as a group for all of them. Figures in the hints, such as the 30 days of a
 * warranty, are only text: nothing here computes with them, and they have to be kept in step with
 * the rules they describe.
 */
export const NOTIFICATION_TYPES: readonly NotificationTypeDef[] = [
  {
    type: 'recurring_invoice.created',
    label: 'Tekrarlayan fatura oluşturuldu',
    hint: 'Zamanı gelen tekrarlayan fatura otomatik kesildiğinde',
  },
  {
    type: 'payment_link.paid',
    label: 'Online ödeme alındı',
    hint: 'Gönderdiğiniz ödeme linkinden müşteri kartla ödediğinde',
  },
  {
    type: 'payment_subscription.run',
    label: 'Düzenli tahsilat linki gönderildi',
    hint: 'Düzenli tahsilat planı dönemin ödeme linkini oluşturduğunda',
  },
  {
    type: 'inventory_import_completed',
    label: 'Stok içe aktarma tamamlandı',
    hint: 'Excel/CSV ile ürün ve stok aktarımı bittiğinde',
  },
  {
    type: 'current_account_import_completed',
    label: 'Cari içe aktarma tamamlandı',
    hint: 'Cari hesap aktarımı bittiğinde',
  },
  {
    type: 'current_account_export_completed',
    label: 'Cari dışa aktarma hazır',
    hint: 'İndirilecek cari listesi hazırlandığında',
  },
  { type: 'task.assigned', label: 'Bana görev atandı', hint: 'Biri size görev atadığında' },
  { type: 'task.completed', label: 'Açtığım görev tamamlandı', hint: 'Oluşturduğunuz görev tamamlandığında' },
  {
    type: 'leave.decided',
    label: 'İzin talebim sonuçlandı',
    hint: 'İzin talebiniz onaylandığında veya reddedildiğinde',
  },
  {
    type: 'reminder.due',
    label: 'Hatırlatıcı zamanı geldi',
    hint: 'Kurduğunuz hatırlatıcının zamanı geldiğinde',
  },
  {
    type: 'contract.ending',
    label: 'Sözleşme bitiyor',
    hint: 'Sözleşmenin bitişine haber verme süresi girdiğinde',
  },
  {
    type: 'automation.invoice_overdue',
    label: 'Otomasyon: vadesi geçen fatura',
    hint: 'Vadesi geçen fatura kuralı size bildirim gönderdiğinde',
  },
  {
    type: 'automation.invoice_due_soon',
    label: 'Otomasyon: vadesi yaklaşan fatura',
    hint: 'Vadesi yaklaşan fatura kuralı size bildirim gönderdiğinde',
  },
  {
    type: 'automation.contract_ending',
    label: 'Otomasyon: sözleşme bitişi',
    hint: 'Sözleşme bitiş kuralı size bildirim gönderdiğinde',
  },
  {
    type: 'automation.low_stock',
    label: 'Otomasyon: kritik stok',
    hint: 'Kritik stok kuralı size bildirim gönderdiğinde',
  },
  {
    type: 'automation.new_current_account',
    label: 'Otomasyon: yeni cari',
    hint: 'Yeni cari kuralı size bildirim gönderdiğinde',
  },
  {
    type: 'automation.opportunity_won',
    label: 'Otomasyon: kazanılan fırsat',
    hint: 'Kazanılan fırsat kuralı size bildirim gönderdiğinde',
  },
  {
    type: 'automation.task_overdue',
    label: 'Otomasyon: geciken görev',
    hint: 'Geciken görev kuralı size bildirim gönderdiğinde',
  },
  {
    type: 'smart_alert.unusual_expense',
    label: 'Akıllı uyarı: olağan dışı gider',
    hint: 'Bir gider, kategorisinin tipik tutarının 3 katını aştığında',
  },
  {
    type: 'smart_alert.sales_drop',
    label: 'Akıllı uyarı: satış düşüşü',
    hint: 'Son 7 günün satışı önceki 4 haftanın ortalamasından %30+ düşük olduğunda',
  },
  {
    type: 'smart_alert.overdue_collections',
    label: 'Akıllı uyarı: geciken tahsilat',
    hint: 'Faturanın vadesi geçtiğinde ve gecikme 30 güne ulaştığında',
  },
  {
    type: 'smart_alert.loan_installments',
    label: 'Akıllı uyarı: kredi taksiti',
    hint: 'Kredi taksitine 3 gün kala ve vadesi geçtiğinde',
  },
  {
    type: 'smart_alert.warranty_expiring',
    label: 'Akıllı uyarı: demirbaş garantisi',
    hint: 'Demirbaş garantisinin bitmesine 30 gün kala',
  },
  {
    type: 'smart_alert.project_overdue',
    label: 'Akıllı uyarı: proje süresi',
    hint: 'Açık projenin planlanan bitiş tarihi geçtiğinde',
  },
  {
    type: 'smart_alert.budget_exceeded',
    label: 'Akıllı uyarı: bütçe aşımı',
    hint: 'Departman aylık bütçesi veya proje bütçesi aşıldığında',
  },
];

/**
 * Compares the exact text. Without a list the optional call yields undefined, which becomes false,
 * so nothing is important until the user has marked something. The type is not looked up in
 * `NOTIFICATION_TYPES`; one that is not in that list can be marked as well.
 */
export const isImportantNotification = (type: string, importantTypes: readonly string[] | null | undefined) =>
  importantTypes?.includes(type) ?? false;

/**
 * The keys serve as stored choices and as part of the sound file's name, so renaming one touches
 * both. "off" is a valid choice but not a key, because it has no sound.
 */
export type NotificationSoundKey = 'kel' | 'kristal' | 'yumusak' | 'dijital' | 'damla' | 'kasa';
export type NotificationSoundDef = { key: NotificationSoundKey; label: string; description: string };

export const NOTIFICATION_SOUNDS: readonly NotificationSoundDef[] = [
  { key: 'kel', label: 'Kelvora', description: 'Yükselen iki nota — varsayılan imza ses.' },
  { key: 'kristal', label: 'Kristal', description: 'Üç notalı parlak akor.' },
  { key: 'yumusak', label: 'Yumuşak', description: 'Tek, alçak ve sakin nota — sessiz ofisler için.' },
  { key: 'dijital', label: 'Dijital', description: 'İki kısa ve net sinyal.' },
  { key: 'damla', label: 'Damla', description: 'Su damlası; dikkat dağıtmayan kısa ses.' },
  { key: 'kasa', label: 'Kasa', description: 'Parlak çift çan — tahsilat ve onaylar için.' },
];

/**
 * Has to be in `NOTIFICATION_SOUNDS` too; the type alone does not ensure that.
 */
export const DEFAULT_NOTIFICATION_SOUND: NotificationSoundKey = 'kel';

/**
 * Takes unknown because a stored choice may be of any type. It asks the list, since the union does
 * not exist at run time: a key added to the union alone compiles but is refused here until the
 * list has it as well.
 */
const isSoundKey = (value: unknown): value is NotificationSoundKey =>
  NOTIFICATION_SOUNDS.some(({ key }) => key === value);

/**
 * For checking a choice, where silence is allowed. It is stricter than `resolveNotificationSound`:
 * "zil" is refused here but plays the default there.
 */
export const isNotificationSound = (value: unknown): value is NotificationSoundKey | 'off' =>
  value === 'off' || isSoundKey(value);

/** The sound to play for a stored choice; null is silence. */
export function resolveNotificationSound(choice: unknown): NotificationSoundKey | null {
  // Must come before the key check: "off" is not a sound key and would otherwise fall through to
  // the default and be heard.
  if (choice === 'off') return null;
  // Anything unknown, including undefined for a user who never chose and a key that has since left
  // the list, plays the default instead of staying silent.
  return isSoundKey(choice) ? choice : DEFAULT_NOTIFICATION_SOUND;
}

/**
 * The key "kel" gives "notification_kel.wav", so each key needs a sound file of that name. It
 * takes no null, so a caller has to deal with the silent result of `resolveNotificationSound`
 * first.
 */
export const notificationSoundFile = (key: NotificationSoundKey) => `notification_${key}.wav`;
