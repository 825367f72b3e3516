/*
 * Lists ready-made automations that follow a sale from quote to order, invoice and return, and
 * also cover e-documents that could not be sent. Entries are independent and several may share a
 * trigger: an accepted quote has one that notifies, one that opens a task and one that thanks the
 * customer by email. Texts to customers end with {{sirket}}, whereas tasks and account notes,
 * which are for the staff, leave it out. Keep that difference when copying an entry from one
 * action to another.
 */
import type { AutomationRecipe } from '../automation-recipes';

/**
 * Only the waiting and follow-up triggers carry triggerDays. An unanswered quote gets a task for
 * the staff at 3 days and an email to the customer at 7, so the call comes before the written
 * reminder. The 100_000 of invoice-big-notify is written '100.000' in its description, with the
 * Turkish thousands separator; change both together. The edoc-failed-task text uses {{alici}} and
 * {{hata}} and has no {{cari}}, so placeholders cannot be copied freely between triggers. Email
 * bodies are arrays joined with line breaks, where an empty string makes a blank line.
 */
export const salesRecipes: readonly AutomationRecipe[] = [
  {
    key: 'invoice-email',
    title: 'Kesilen faturayı e-postayla bildir',
    description: 'Yeni faturanın tutarını ve vadesini müşteriye yazar.',
    trigger: 'SALES_INVOICE_CREATED',
    action: 'SEND_EMAIL',
    config: {
      subject: 'Faturanız düzenlendi: {{belge}}',
      message: [
        'Sayın {{cari}},',
        '',
        '{{belge_tarihi}} tarihli {{belge}} numaralı faturanız düzenlendi.',
        'Tutar: {{tutar}}, vade: {{vade}}',
        '',
        '{{sirket}}',
      ].join('\n'),
    },
  },
  {
    key: 'invoice-sms',
    title: 'Kesilen faturayı SMS ile bildir',
    description: 'Yeni faturanın tutarını ve vadesini kısa mesajla gönderir.',
    trigger: 'SALES_INVOICE_CREATED',
    action: 'SEND_SMS',
    config: {
      message:
        'Sayın {{cari}}, {{belge}} numaralı {{tutar}} tutarındaki faturanız düzenlendi. Vade: {{vade}}. {{sirket}}',
    },
  },
  {
    key: 'invoice-big-notify',
    title: 'Büyük satış faturasını bildir',
    description: '100.000 lira ve üzeri satış faturalarında bildirim gönderir.',
    trigger: 'SALES_INVOICE_CREATED',
    action: 'NOTIFY',
    triggerAmount: 100_000,
    config: {},
  },
  {
    key: 'order-thanks-sms',
    title: 'Sipariş alındı SMS’i',
    description: 'Siparişin kaydedildiğini müşteriye bildirir.',
    trigger: 'SALES_ORDER_CREATED',
    action: 'SEND_SMS',
    config: {
      message:
        'Sayın {{cari}}, {{belge}} numaralı {{tutar}} tutarındaki siparişinizi aldık. Teşekkür ederiz. {{sirket}}',
    },
  },
  {
    key: 'order-warehouse-task',
    title: 'Yeni sipariş için hazırlık görevi',
    description: 'Her yeni siparişte depoya hazırlık görevi açar.',
    trigger: 'SALES_ORDER_CREATED',
    action: 'CREATE_TASK',
    config: {
      title: 'Siparişi hazırla: {{belge}} ({{cari}})',
      message: '{{cari}} için {{belge_tarihi}} tarihli {{belge}} siparişini hazırlayıp sevke alın.',
      taskDueDays: 1,
    },
  },
  {
    key: 'order-waiting-notify',
    title: '3 gündür bekleyen siparişi bildir',
    description: 'Kapanmayan siparişler gözden kaçmasın diye bildirim gönderir.',
    trigger: 'SALES_ORDER_WAITING',
    action: 'NOTIFY',
    triggerDays: 3,
    config: {},
  },
  {
    key: 'order-waiting-sms',
    title: 'Bekleyen sipariş için bilgi SMS’i',
    description: '5 gündür bekleyen siparişin sürdüğünü müşteriye bildirir.',
    trigger: 'SALES_ORDER_WAITING',
    action: 'SEND_SMS',
    triggerDays: 5,
    config: {
      message:
        'Sayın {{cari}}, {{belge_tarihi}} tarihli {{belge}} numaralı siparişiniz hazırlanıyor. Anlayışınız için teşekkür ederiz. {{sirket}}',
    },
  },
  {
    key: 'quote-email',
    title: 'Hazırlanan teklifi e-postayla bildir',
    description: 'Yeni teklifin numarasını ve tutarını müşteriye yazar.',
    trigger: 'QUOTE_CREATED',
    action: 'SEND_EMAIL',
    config: {
      subject: 'Teklifiniz hazır: {{belge}}',
      message: [
        'Sayın {{cari}},',
        '',
        '{{belge_tarihi}} tarihli {{belge}} numaralı teklifimiz hazırlandı. Teklif tutarı: {{tutar}}.',
        'Sorularınız için bize dilediğiniz zaman ulaşabilirsiniz.',
        '',
        '{{sirket}}',
      ].join('\n'),
    },
  },
  {
    key: 'quote-follow-task',
    title: 'Yanıtsız teklif için arama görevi',
    description: 'Teklif 3 gün yanıtsız kalınca takip görevi açar.',
    trigger: 'QUOTE_FOLLOW_UP',
    action: 'CREATE_TASK',
    triggerDays: 3,
    config: {
      title: 'Teklif takibi: {{cari}} ({{belge}})',
      message: '{{tutar}} tutarındaki teklif {{gun}} gündür yanıt bekliyor. Müşteriyi arayıp kararını sorun.',
    },
  },
  {
    key: 'quote-follow-email',
    title: 'Yanıtsız teklif için hatırlatma e-postası',
    description: 'Teklif 7 gün yanıtsız kalınca müşteriye nazikçe hatırlatır.',
    trigger: 'QUOTE_FOLLOW_UP',
    action: 'SEND_EMAIL',
    triggerDays: 7,
    config: {
      subject: 'Teklifimiz hakkında: {{belge}}',
      message: [
        'Sayın {{cari}},',
        '',
        '{{belge_tarihi}} tarihli {{belge}} numaralı teklifimizi değerlendirme fırsatı bulabildiniz mi?',
        'Sorularınız varsa yanıtlamaktan memnuniyet duyarız.',
        '',
        'Saygılarımızla,',
        '{{sirket}}',
      ].join('\n'),
    },
  },
  {
    key: 'quote-accepted-notify',
    title: 'Kabul edilen teklifi bildir',
    description: 'Müşteri teklifi kabul edince bildirim gönderir.',
    trigger: 'QUOTE_ACCEPTED',
    action: 'NOTIFY',
    config: {},
  },
  {
    key: 'quote-accepted-task',
    title: 'Kabul edilen teklif için sipariş görevi',
    description: 'Teklifin siparişe çevrilmesi için görev açar.',
    trigger: 'QUOTE_ACCEPTED',
    action: 'CREATE_TASK',
    config: {
      title: 'Siparişe çevir: {{belge}} ({{cari}})',
      message:
        '{{cari}} {{tutar}} tutarındaki teklifi kabul etti. Siparişi oluşturup teslim tarihini bildirin.',
    },
  },
  {
    key: 'quote-accepted-thanks',
    title: 'Kabul edilen teklif için teşekkür',
    description: 'Teklifi kabul eden müşteriye teşekkür e-postası gönderir.',
    trigger: 'QUOTE_ACCEPTED',
    action: 'SEND_EMAIL',
    config: {
      subject: 'Teklif onayınız alındı: {{belge}}',
      message: [
        'Sayın {{cari}},',
        '',
        '{{belge}} numaralı teklifimizi kabul ettiğiniz için teşekkür ederiz. Siparişinizi hazırlamaya başlıyoruz.',
        '',
        '{{sirket}}',
      ].join('\n'),
    },
  },
  {
    key: 'quote-rejected-task',
    title: 'Reddedilen teklif için görüşme görevi',
    description: 'Ret nedenini öğrenmek üzere görev açar.',
    trigger: 'QUOTE_REJECTED',
    action: 'CREATE_TASK',
    config: {
      title: 'Ret nedenini sor: {{cari}} ({{belge}})',
      message:
        '{{tutar}} tutarındaki teklif reddedildi. Müşteriyi arayıp nedenini öğrenin, uygunsa yeni teklif verin.',
      taskDueDays: 2,
    },
  },
  {
    key: 'return-notify',
    title: 'Satış iadesini bildir',
    description: 'İade alındığında bildirim gönderir.',
    trigger: 'SALES_RETURN_CREATED',
    action: 'NOTIFY',
    config: {},
  },
  {
    key: 'return-note',
    title: 'Satış iadesini cari karta not düş',
    description: 'Cari geçmişinde iade kaydı tutar.',
    trigger: 'SALES_RETURN_CREATED',
    action: 'ADD_ACCOUNT_NOTE',
    config: { message: '{{belge_tarihi}} tarihinde {{belge}} numaralı iade alındı ({{tutar}}).' },
  },
  {
    key: 'edoc-failed-notify',
    title: 'Hata alan e-belgeyi bildir',
    description: 'e-Fatura ya da e-Arşiv gönderilemeyince bildirim gönderir.',
    trigger: 'E_DOCUMENT_FAILED',
    action: 'NOTIFY',
    config: {},
  },
  {
    key: 'edoc-failed-task',
    title: 'Hata alan e-belge için düzeltme görevi',
    description: 'Gönderilemeyen belgenin düzeltilmesi için görev açar.',
    trigger: 'E_DOCUMENT_FAILED',
    action: 'CREATE_TASK',
    config: {
      title: 'e-Belgeyi düzelt: {{belge}}',
      message:
        '{{alici}} adına düzenlenen {{belge}} gönderilemedi. Hata: {{hata}}. Düzeltip yeniden gönderin.',
    },
  },
];
