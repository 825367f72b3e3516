/*
 * Holds plain data and no logic: a list of ready-made automations around employees. Each entry
 * pairs a trigger with an action, and adds the Turkish title and description that explain the
 * pair. What `config` carries follows from the action: nothing for NOTIFY, a message for SEND_SMS,
 * a subject and message for SEND_EMAIL, a title and message for CREATE_TASK. The same trigger may
 * stand in several entries with different actions or days, so only `key` tells the entries apart.
 */
import type { AutomationRecipe } from '../automation-recipes';

/**
 * The trigger decides which way `triggerDays` counts: 30 on an expiring document means 30 days
 * before its end, while 50 on EMPLOYEE_DAY_COUNT means the 50th day after the start; 0 is the day
 * itself, and the NEW_EMPLOYEE entries have none. The names in double braces are ordinary
 * characters here, not template literals, and some belong to one trigger: {{yil}} stands only with
 * the anniversary, {{belge}} and {{bitis}} only with documents. An empty string among the joined
 * lines of an e-mail leaves a blank line between paragraphs.
 */
export const staffRecipes: readonly AutomationRecipe[] = [
  {
    key: 'birthday-sms',
    title: 'Doğum günü kutlama SMS’i',
    description: 'Personelin doğum gününü o gün kutlar.',
    trigger: 'EMPLOYEE_BIRTHDAY',
    action: 'SEND_SMS',
    triggerDays: 0,
    config: {
      message:
        'Sevgili {{personel}}, doğum gününüz kutlu olsun. {{sirket}} ailesi olarak mutlu ve sağlıklı bir yaş dileriz.',
    },
  },
  {
    key: 'birthday-notify',
    title: 'Doğum gününü 1 gün önce hatırlat',
    description: 'Kutlama hazırlığı için bildirim gönderir.',
    trigger: 'EMPLOYEE_BIRTHDAY',
    action: 'NOTIFY',
    triggerDays: 1,
    config: {},
  },
  {
    key: 'anniversary-email',
    title: 'İş yıl dönümü e-postası',
    description: 'Personelin işe giriş yıl dönümünü kutlar.',
    trigger: 'WORK_ANNIVERSARY',
    action: 'SEND_EMAIL',
    triggerDays: 0,
    config: {
      subject: 'İş yıl dönümünüz kutlu olsun',
      message: [
        'Sevgili {{personel}},',
        '',
        '{{sirket}} ailesindeki {{yil}}. yılınız kutlu olsun. Emeğiniz için teşekkür ederiz.',
      ].join('\n'),
    },
  },
  {
    key: 'new-employee-task',
    title: 'Yeni personel için hazırlık görevi',
    description: 'Evrak, ekipman ve hesapların hazırlanması için görev açar.',
    trigger: 'NEW_EMPLOYEE',
    action: 'CREATE_TASK',
    config: {
      title: 'İşe başlangıç: {{personel}}',
      message:
        '{{personel}} {{baslangic}} tarihinde işe başlıyor ({{unvan}}). Evraklarını, ekipmanını ve hesaplarını hazırlayın.',
      taskDueDays: 1,
    },
  },
  {
    key: 'new-employee-welcome',
    title: 'Yeni personele hoş geldiniz e-postası',
    description: 'İşe başlayan personeli e-postayla karşılar.',
    trigger: 'NEW_EMPLOYEE',
    action: 'SEND_EMAIL',
    config: {
      subject: 'Aramıza hoş geldiniz',
      message: [
        'Sevgili {{personel}},',
        '',
        'Aramıza hoş geldiniz. {{baslangic}} itibarıyla birlikte çalışacağımız için mutluyuz.',
        '',
        '{{sirket}}',
      ].join('\n'),
    },
  },
  {
    key: 'probation-task',
    title: 'Deneme süresi değerlendirme görevi',
    description: 'İşe girişin 50. gününde değerlendirme görevi açar.',
    trigger: 'EMPLOYEE_DAY_COUNT',
    action: 'CREATE_TASK',
    triggerDays: 50,
    config: {
      title: 'Deneme süresi: {{personel}}',
      message:
        '{{personel}} {{baslangic}} tarihinde işe başladı. Deneme süresi bitmeden değerlendirme görüşmesi yapın.',
    },
  },
  {
    key: 'doc-expiring-notify',
    title: 'Belge bitişini 30 gün önce bildir',
    description: 'Süresi dolacak personel belgesi için bildirim gönderir.',
    trigger: 'EMPLOYEE_DOCUMENT_EXPIRING',
    action: 'NOTIFY',
    triggerDays: 30,
    config: {},
  },
  {
    key: 'doc-expiring-sms',
    title: 'Süresi dolan belge için personele SMS',
    description: 'Bitişe 15 gün kala personelden belgesini yenilemesini ister.',
    trigger: 'EMPLOYEE_DOCUMENT_EXPIRING',
    action: 'SEND_SMS',
    triggerDays: 15,
    config: {
      message:
        'Sayın {{personel}}, {{belge}} belgenizin süresi {{bitis}} tarihinde doluyor. Lütfen yenileyiniz. {{sirket}}',
    },
  },
  {
    key: 'leave-starting-notify',
    title: 'Başlayacak izni 2 gün önce bildir',
    description: 'Onaylı izin başlamadan ekibe bildirim gönderir.',
    trigger: 'LEAVE_STARTING',
    action: 'NOTIFY',
    triggerDays: 2,
    config: {},
  },
];
