/*
 * Gathers ready-made automations for repairs, shipments, marketplace orders, production and
 * quality control. One event can have an entry for each channel: a shipped parcel can be announced
 * by SMS, WhatsApp or email, each with its own wording and key, so a change to the facts given has
 * to be made in every one of them. Notifications carry an empty config, as they bring no text of
 * their own, while tasks bring a title and a message for whoever does the work.
 */
import type { AutomationRecipe } from '../automation-recipes';

/**
 * Each group of triggers has its own placeholders: repairs use {{cihaz}} and {{servis}}, shipments
 * {{gonderi}}, {{kargo}} and {{takip}}, and quality control {{urun}} and {{muayene}}. Marketplace
 * orders name the buyer with {{musteri}} where other entries write {{cari}}. Only
 * shipment-delayed-notify (4) and ecom-waiting-notify (1) set triggerDays; the late repair and
 * late production entries have none, since their descriptions measure against a promised or
 * planned date. In ecom-new-task, taskDueDays of 1 matches the description, which wants the order
 * shipped by the next day; the other tasks here set no such number.
 */
export const serviceAndProductionRecipes: readonly AutomationRecipe[] = [
  {
    key: 'service-created-sms',
    title: 'Servis kaydı açıldı SMS’i',
    description: 'Cihazın servise alındığını müşteriye bildirir.',
    trigger: 'SERVICE_TICKET_CREATED',
    action: 'SEND_SMS',
    config: {
      message: 'Sayın {{cari}}, {{cihaz}} cihazınız {{servis}} numarasıyla servise alındı. {{sirket}}',
    },
  },
  {
    key: 'service-created-notify',
    title: 'Yeni servis kaydını bildir',
    description: 'Servis kaydı açılınca teknik ekibe bildirim gönderir.',
    trigger: 'SERVICE_TICKET_CREATED',
    action: 'NOTIFY',
    config: {},
  },
  {
    key: 'service-approval-sms',
    title: 'Servis onayı için SMS',
    description: 'Onarım ücretini müşterinin onayına sunar.',
    trigger: 'SERVICE_WAITING_APPROVAL',
    action: 'SEND_SMS',
    config: {
      message:
        'Sayın {{cari}}, {{cihaz}} cihazınızın onarım tutarı {{tutar}}. Onayınız için bizi arayabilirsiniz. {{sirket}}',
    },
  },
  {
    key: 'service-ready-sms',
    title: 'Cihaz hazır SMS’i',
    description: 'Onarılan cihazın teslim alınabileceğini bildirir.',
    trigger: 'SERVICE_READY',
    action: 'SEND_SMS',
    config: {
      message:
        'Sayın {{cari}}, {{cihaz}} cihazınız hazır, teslim alabilirsiniz. Tutar: {{tutar}}. {{sirket}}',
    },
  },
  {
    key: 'service-ready-whatsapp',
    title: 'Cihaz hazır WhatsApp mesajı',
    description: 'Onarılan cihazı müşteriye WhatsApp üzerinden bildirir.',
    trigger: 'SERVICE_READY',
    action: 'SEND_WHATSAPP',
    config: {
      message:
        'Merhaba {{cari}}, {{servis}} numaralı servisteki {{cihaz}} cihazınız hazır. Ödenecek tutar: {{tutar}}. {{sirket}}',
    },
  },
  {
    key: 'service-delivered-sms',
    title: 'Teslimden sonra memnuniyet SMS’i',
    description: 'Cihazını teslim alan müşteriye teşekkür eder.',
    trigger: 'SERVICE_DELIVERED',
    action: 'SEND_SMS',
    config: {
      message:
        'Sayın {{cari}}, {{cihaz}} cihazınızı teslim ettik. Bir sorun olursa bize ulaşın. Teşekkür ederiz. {{sirket}}',
    },
  },
  {
    key: 'service-late-notify',
    title: 'Geciken servisi bildir',
    description: 'Söz verilen tarihte bitmeyen servis için bildirim gönderir.',
    trigger: 'SERVICE_LATE',
    action: 'NOTIFY',
    config: {},
  },
  {
    key: 'service-late-sms',
    title: 'Geciken servis için bilgi SMS’i',
    description: 'Gecikmeyi müşteriye siz haber verirsiniz.',
    trigger: 'SERVICE_LATE',
    action: 'SEND_SMS',
    config: {
      message:
        'Sayın {{cari}}, {{cihaz}} cihazınızın onarımı sürüyor. Gecikme için özür dileriz, hazır olunca haber vereceğiz. {{sirket}}',
    },
  },
  {
    key: 'shipment-shipped-sms',
    title: 'Kargoya verildi SMS’i',
    description: 'Kargo takip numarasını müşteriye gönderir.',
    trigger: 'SHIPMENT_SHIPPED',
    action: 'SEND_SMS',
    config: {
      message: 'Sayın {{cari}}, gönderiniz {{kargo}} ile yola çıktı. Takip numarası: {{takip}}. {{sirket}}',
    },
  },
  {
    key: 'shipment-shipped-whatsapp',
    title: 'Kargoya verildi WhatsApp mesajı',
    description: 'Takip numarasını müşteriye WhatsApp üzerinden gönderir.',
    trigger: 'SHIPMENT_SHIPPED',
    action: 'SEND_WHATSAPP',
    config: {
      message:
        'Merhaba {{cari}}, {{gonderi}} numaralı gönderiniz {{kargo}} ile yola çıktı. Takip numarası: {{takip}}. {{sirket}}',
    },
  },
  {
    key: 'shipment-shipped-email',
    title: 'Kargoya verildi e-postası',
    description: 'Gönderi bilgilerini müşteriye e-postayla iletir.',
    trigger: 'SHIPMENT_SHIPPED',
    action: 'SEND_EMAIL',
    config: {
      subject: 'Gönderiniz yola çıktı: {{gonderi}}',
      message: [
        'Sayın {{cari}},',
        '',
        '{{gonderi}} numaralı gönderiniz {{kargo}} ile yola çıktı.',
        'Takip numarası: {{takip}}',
        '',
        '{{sirket}}',
      ].join('\n'),
    },
  },
  {
    key: 'shipment-delivered-sms',
    title: 'Teslim edildi SMS’i',
    description: 'Gönderinin teslim edildiğini müşteriye bildirir.',
    trigger: 'SHIPMENT_DELIVERED',
    action: 'SEND_SMS',
    config: {
      message:
        'Sayın {{cari}}, {{gonderi}} numaralı gönderiniz teslim edildi. Bizi seçtiğiniz için teşekkür ederiz. {{sirket}}',
    },
  },
  {
    key: 'shipment-delayed-notify',
    title: '4 gündür teslim edilmeyen gönderiyi bildir',
    description: 'Yolda kalan gönderi için bildirim gönderir.',
    trigger: 'SHIPMENT_DELAYED',
    action: 'NOTIFY',
    triggerDays: 4,
    config: {},
  },
  {
    key: 'shipment-returned-task',
    title: 'İade dönen gönderi için görev',
    description: 'Müşterinin aranıp gönderinin yeniden planlanması için görev açar.',
    trigger: 'SHIPMENT_RETURNED',
    action: 'CREATE_TASK',
    config: {
      title: 'İade gönderi: {{cari}} ({{gonderi}})',
      message:
        '{{gonderi}} iade döndü (alıcı {{alici}}, takip {{takip}}). Müşteriyi arayıp adresi doğrulayın.',
    },
  },
  {
    key: 'ecom-new-notify',
    title: 'Yeni pazaryeri siparişini bildir',
    description: 'E-ticaret siparişi gelince bildirim gönderir.',
    trigger: 'ECOMMERCE_ORDER_NEW',
    action: 'NOTIFY',
    config: {},
  },
  {
    key: 'ecom-new-task',
    title: 'Pazaryeri siparişi için hazırlık görevi',
    description: 'Siparişin ertesi güne kadar kargolanması için görev açar.',
    trigger: 'ECOMMERCE_ORDER_NEW',
    action: 'CREATE_TASK',
    config: {
      title: 'Kargoya hazırla: {{siparis}}',
      message: '{{kanal}} üzerinden {{musteri}} siparişi geldi ({{tutar}}). Paketleyip kargoya verin.',
      taskDueDays: 1,
    },
  },
  {
    key: 'ecom-waiting-notify',
    title: 'Kargolanmayan pazaryeri siparişini bildir',
    description: '1 gündür bekleyen sipariş için bildirim gönderir.',
    trigger: 'ECOMMERCE_ORDER_WAITING',
    action: 'NOTIFY',
    triggerDays: 1,
    config: {},
  },
  {
    key: 'production-late-notify',
    title: 'Geciken iş emrini bildir',
    description: 'Planlanan tarihte bitmeyen iş emri için bildirim gönderir.',
    trigger: 'PRODUCTION_LATE',
    action: 'NOTIFY',
    config: {},
  },
  {
    key: 'production-done-notify',
    title: 'Tamamlanan iş emrini bildir',
    description: 'Üretim bitince bildirim gönderir.',
    trigger: 'PRODUCTION_COMPLETED',
    action: 'NOTIFY',
    config: {},
  },
  {
    key: 'quality-rejected-task',
    title: 'Kalite reddi için inceleme görevi',
    description: 'Reddedilen ürünün nedeninin araştırılması için görev açar.',
    trigger: 'QUALITY_REJECTED',
    action: 'CREATE_TASK',
    config: {
      title: 'Reti incele: {{urun}} ({{muayene}})',
      message:
        '{{urun}} muayenesinde {{red_miktar}} ret çıktı. Nedenini araştırıp düzeltici işlemi başlatın.',
    },
  },
  {
    key: 'quality-rejected-notify',
    title: 'Kalite reddini bildir',
    description: 'Kalite kontrolde ret çıkınca bildirim gönderir.',
    trigger: 'QUALITY_REJECTED',
    action: 'NOTIFY',
    config: {},
  },
];
