/*
 * Holds ready-made automations around getting paid, from reminders before the due date through
 * overdue invoices and instalments to thanks for a payment. It is pure data: each entry joins one
 * trigger to one action, may narrow the trigger with a number of days or an amount, and gives the
 * action its texts and settings in config. The words in double braces are ordinary text at this
 * point and must be replaced with real values before a message goes out. The import is type-only,
 * so loading this list does not load automation-recipes.
 */
import type { AutomationRecipe } from '../automation-recipes';

/**
 * The trigger decides which way triggerDays counts. With INVOICE_DUE_SOON, 3 means three days
 * before the due date and 0 the due date itself; with INVOICE_OVERDUE, 3 means three days after
 * it. The number is repeated in words, so overdue-7-whatsapp has it in its key, title and
 * triggerDays, and the '50.000' in payment-big-notify must agree with triggerAmount. Placeholders
 * depend on the trigger: {{gun}}, the days of delay, appears only in overdue entries, and {{plan}}
 * only in instalment ones. Config follows the action: emails need a subject, TAG_ACCOUNT a
 * tagName, NOTIFY nothing.
 */
export const receivablesRecipes: readonly AutomationRecipe[] = [
  {
    key: 'due-soon-sms',
    title: 'Vadeye 3 gün kala SMS hatırlatması',
    description: 'Müşteriye yaklaşan vadeyi kısa mesajla hatırlatır.',
    trigger: 'INVOICE_DUE_SOON',
    action: 'SEND_SMS',
    triggerDays: 3,
    config: {
      message:
        'Sayın {{cari}}, {{belge}} numaralı faturanızın {{tutar}} ödemesinin vadesi {{vade}} tarihinde doluyor. {{sirket}}',
    },
  },
  {
    key: 'due-soon-whatsapp',
    title: 'Vadeye 3 gün kala WhatsApp hatırlatması',
    description: 'Yaklaşan vadeyi müşteriye WhatsApp üzerinden hatırlatır.',
    trigger: 'INVOICE_DUE_SOON',
    action: 'SEND_WHATSAPP',
    triggerDays: 3,
    config: {
      message:
        'Merhaba {{cari}}, {{belge}} numaralı {{tutar}} tutarındaki faturanızın vadesi {{vade}}. İyi günler dileriz. {{sirket}}',
    },
  },
  {
    key: 'due-soon-link-sms',
    title: 'Vadeye 3 gün kala ödeme linkli SMS',
    description: 'Hatırlatmaya kartla ödeme linkini ekler.',
    trigger: 'INVOICE_DUE_SOON',
    action: 'SEND_SMS',
    triggerDays: 3,
    config: {
      message:
        'Sayın {{cari}}, {{vade}} vadeli {{belge}} faturanızın tutarı {{tutar}}. Kartla ödeme: {{odeme_linki}} {{sirket}}',
    },
  },
  {
    key: 'due-soon-email',
    title: 'Vadeye 5 gün kala e-posta hatırlatması',
    description: 'Fatura bilgilerini ve ödeme linkini e-postayla gönderir.',
    trigger: 'INVOICE_DUE_SOON',
    action: 'SEND_EMAIL',
    triggerDays: 5,
    config: {
      subject: 'Ödeme hatırlatması: {{belge}}',
      message: [
        'Sayın {{cari}},',
        '',
        '{{belge}} numaralı faturanızın {{tutar}} tutarındaki ödemesinin vadesi {{vade}} tarihinde doluyor.',
        'Kartla ödeme: {{odeme_linki}}',
        '',
        '{{sirket}}',
      ].join('\n'),
    },
  },
  {
    key: 'due-today-sms',
    title: 'Vade günü SMS hatırlatması',
    description: 'Vadesi bugün dolan faturayı müşteriye hatırlatır.',
    trigger: 'INVOICE_DUE_SOON',
    action: 'SEND_SMS',
    triggerDays: 0,
    config: {
      message:
        'Sayın {{cari}}, {{belge}} numaralı faturanızın {{tutar}} ödemesinin vadesi bugün doluyor. {{sirket}}',
    },
  },
  {
    key: 'overdue-1-sms',
    title: 'Vade geçince ertesi gün SMS',
    description: 'Gecikmenin ilk günü nazik bir hatırlatma.',
    trigger: 'INVOICE_OVERDUE',
    action: 'SEND_SMS',
    triggerDays: 1,
    config: {
      message:
        'Sayın {{cari}}, {{vade}} vadeli {{belge}} faturanızın {{tutar}} ödemesi henüz ulaşmadı. Kartla ödeme: {{odeme_linki}} {{sirket}}',
    },
  },
  {
    key: 'overdue-7-whatsapp',
    title: 'Gecikmenin 7. gününde WhatsApp',
    description: 'Bir hafta geciken ödeme için ikinci hatırlatma.',
    trigger: 'INVOICE_OVERDUE',
    action: 'SEND_WHATSAPP',
    triggerDays: 7,
    config: {
      message:
        'Merhaba {{cari}}, {{vade}} vadeli {{belge}} faturanızın {{tutar}} ödemesi {{gun}} gündür gecikmede. Hemen ödemek için: {{odeme_linki}} {{sirket}}',
    },
  },
  {
    key: 'overdue-15-email',
    title: 'Gecikmenin 15. gününde resmi e-posta',
    description: 'Daha resmi bir ödeme ihtarı gönderir.',
    trigger: 'INVOICE_OVERDUE',
    action: 'SEND_EMAIL',
    triggerDays: 15,
    config: {
      subject: 'Gecikmiş ödeme: {{belge}}',
      message: [
        'Sayın {{cari}},',
        '',
        '{{vade}} vadeli {{belge}} numaralı faturanızın {{tutar}} tutarındaki ödemesi {{gun}} gündür gecikmededir. Ödemenizi en kısa sürede yapmanızı rica ederiz.',
        'Kartla ödeme: {{odeme_linki}}',
        '',
        '{{sirket}}',
      ].join('\n'),
    },
  },
  {
    key: 'overdue-3-notify',
    title: 'Vadesi geçen faturayı bana bildir',
    description: 'Geciken her fatura için muhasebeye bildirim.',
    trigger: 'INVOICE_OVERDUE',
    action: 'NOTIFY',
    triggerDays: 3,
    config: {},
  },
  {
    key: 'overdue-7-task',
    title: 'Gecikmenin 7. gününde tahsilat görevi',
    description: 'Satış temsilcisine "müşteriyi ara" görevi açar.',
    trigger: 'INVOICE_OVERDUE',
    action: 'CREATE_TASK',
    triggerDays: 7,
    config: {
      title: 'Tahsilat araması: {{cari}} ({{belge}})',
      message:
        '{{belge}} faturasının {{tutar}} ödemesi {{gun}} gündür gecikmede. Müşteriyi arayıp ödeme tarihi alın.',
      taskDueDays: 1,
    },
  },
  {
    key: 'overdue-30-tag',
    title: 'Gecikmesi 30 günü geçen cariyi etiketle',
    description: 'Cariye "Geç ödeyen" etiketi ekler.',
    trigger: 'INVOICE_OVERDUE',
    action: 'TAG_ACCOUNT',
    triggerDays: 30,
    config: { tagName: 'Geç ödeyen' },
  },
  {
    key: 'overdue-60-block',
    title: 'Gecikmesi 60 günü geçen cariyi bloke et',
    description: 'Yeni satışların önüne geçmek için cariyi bloke eder.',
    trigger: 'INVOICE_OVERDUE',
    action: 'SET_ACCOUNT_STATUS',
    triggerDays: 60,
    config: { accountStatus: 'BLOCKED' },
  },
  {
    key: 'overdue-30-note',
    title: 'Gecikmeyi cari karta not düş',
    description: 'Cari geçmişinde gecikme kaydı tutar.',
    trigger: 'INVOICE_OVERDUE',
    action: 'ADD_ACCOUNT_NOTE',
    triggerDays: 30,
    config: { message: '{{belge}} ({{tutar}}) {{vade}} vadeliydi, {{gun}} gün gecikti.' },
  },
  {
    key: 'payment-thanks-sms',
    title: 'Tahsilattan sonra teşekkür SMS’i',
    description: 'Ödeme yapan müşteriye teşekkür eder.',
    trigger: 'PAYMENT_RECEIVED',
    action: 'SEND_SMS',
    config: {
      message: 'Sayın {{cari}}, {{tutar}} tutarındaki ödemeniz bize ulaştı. Teşekkür ederiz. {{sirket}}',
    },
  },
  {
    key: 'payment-thanks-email',
    title: 'Tahsilattan sonra teşekkür e-postası',
    description: 'Ödemenin alındığını güncel bakiyeyle birlikte bildirir.',
    trigger: 'PAYMENT_RECEIVED',
    action: 'SEND_EMAIL',
    config: {
      subject: 'Ödemeniz alındı: {{tutar}}',
      message: [
        'Sayın {{cari}},',
        '',
        '{{tutar}} tutarındaki ödemenizi aldık. Güncel bakiyeniz: {{bakiye}}.',
        '',
        'Teşekkür ederiz,',
        '{{sirket}}',
      ].join('\n'),
    },
  },
  {
    key: 'payment-big-notify',
    title: 'Büyük tahsilatı yöneticiye bildir',
    description: '50.000 lira ve üzeri tahsilatlarda bildirim gönderir.',
    trigger: 'PAYMENT_RECEIVED',
    action: 'NOTIFY',
    triggerAmount: 50_000,
    config: {},
  },
  {
    key: 'link-paid-notify',
    title: 'Kartla ödeme gelince bildir',
    description: 'Ödeme linkinden para geldiğinde bildirim gönderir.',
    trigger: 'PAYMENT_LINK_PAID',
    action: 'NOTIFY',
    config: {},
  },
  {
    key: 'link-paid-sms',
    title: 'Kartla ödemeden sonra teşekkür SMS’i',
    description: 'Kartla ödeyen müşteriye ödemesinin alındığını bildirir.',
    trigger: 'PAYMENT_LINK_PAID',
    action: 'SEND_SMS',
    config: {
      message:
        'Sayın {{cari}}, kartla yaptığınız {{tutar}} tutarındaki ödemeyi aldık. Teşekkür ederiz. {{sirket}}',
    },
  },
  {
    key: 'installment-due-sms',
    title: 'Taksit vadesine 3 gün kala SMS',
    description: 'Ödeme planındaki müşteriye sıradaki taksidi hatırlatır.',
    trigger: 'INSTALLMENT_DUE_SOON',
    action: 'SEND_SMS',
    triggerDays: 3,
    config: {
      message:
        'Sayın {{cari}}, {{plan}} ödeme planınızın {{tutar}} tutarındaki taksidinin vadesi {{vade}} tarihinde doluyor. {{sirket}}',
    },
  },
  {
    key: 'installment-overdue-sms',
    title: 'Geciken taksit için SMS',
    description: 'Taksit 2 gün gecikince müşteriye hatırlatır.',
    trigger: 'INSTALLMENT_OVERDUE',
    action: 'SEND_SMS',
    triggerDays: 2,
    config: {
      message:
        'Sayın {{cari}}, {{plan}} ödeme planınızın {{vade}} vadeli {{tutar}} taksidi {{gun}} gündür gecikmede. {{sirket}}',
    },
  },
  {
    key: 'installment-overdue-task',
    title: 'Geciken taksit için arama görevi',
    description: 'Taksit 7 gün gecikince "müşteriyi ara" görevi açar.',
    trigger: 'INSTALLMENT_OVERDUE',
    action: 'CREATE_TASK',
    triggerDays: 7,
    config: {
      title: 'Taksit araması: {{cari}} ({{plan}})',
      message:
        '{{vade}} vadeli {{tutar}} taksit {{gun}} gündür gecikmede. Müşteriyi arayıp ödeme tarihi alın.',
    },
  },
];
