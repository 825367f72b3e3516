/*
 * Supplies the messaging part of a sample company's past as a list of events, each with its age in
 * days and a function that writes to the records. The oldest event sets up templates, integrations
 * and messaging accounts; later ones start campaigns and fill in channel conversations. The
 * campaigns and talks refer to groups, accounts and channels by name or provider and look up the
 * ids only when applied, so those records must exist by then.
 */
import { findByName, type HistoryEvent } from '../history';
import type { CompanyRecords } from '../records';
import { now } from '../store';
import { type MessageCampaign, startCampaign } from './campaigns';
import { saveIntegration } from './integrations';
import { newAccount } from './messaging-accounts';
import type { MessageTemplate } from './templates';

/**
 * Passed to startCampaign as the sender's company name, since an event receives only the records
 * and no request context with a company in it.
 */
const companyName = 'Çınar Mobilya San. ve Tic. Ltd. Şti.';

/**
 * The double braces mark placeholders that are filled in per recipient. SMS templates carry a null
 * subject, because only e-mail has one.
 */
const templates: MessageTemplate[] = [
  {
    channel: 'EMAIL',
    name: 'Bakiye hatırlatma',
    subject: 'Hesap bakiyeniz hakkında',
    body: 'Sayın {{yetkili}},\n\n{{tarih}} itibarıyla {{cari}} hesabınızın güncel bakiyesi {{bakiye}} olarak görünmektedir. Ödemenizi yaptıysanız bu mesajı dikkate almayınız.\n\nSaygılarımızla,\n{{sirket}}',
  },
  {
    channel: 'EMAIL',
    name: 'Yeni koleksiyon ve bayi fiyat listesi duyurusu (mimarlar ve iç mimarlık ofisleri için)',
    subject: 'Yeni koleksiyonumuz hazır',
    body: 'Sayın {{yetkili}},\n\nMeşe ve ceviz serimizin yeni parçaları mağazamızda. Güncel fiyat listemizi ekte bulabilirsiniz. Numune ve kumaş kartelası istemek için bu e-postayı yanıtlamanız yeterli; aynı hafta içinde adresinize göndeririz. Projeleriniz için ölçüye göre üretim de yapıyoruz.\n\n{{sirket}}',
  },
  {
    channel: 'SMS',
    name: 'Teslimat bilgisi',
    subject: null,
    body: 'Sayın {{cari}}, siparişiniz bugün yola çıktı. {{sirket}}',
  },
  {
    channel: 'SMS',
    name: 'Bayram tatili',
    subject: null,
    body: 'Degerli musterimiz, bayram boyunca kapaliyiz. Iyi bayramlar. {{sirket}}',
  },
];

/** Writes to the accounts of one group, and to further addresses. */
const campaign = (
  daysAgo: number,
  group: string,
  message: MessageCampaign,
  ...extraRecipients: string[]
) => ({
  daysAgo,
  // The group's id is looked up inside apply because it is known only in the records being filled.
  // Leaving currentAccountIds empty is what makes the group filter count, as chosen ids would take
  // its place.
  apply: (records: CompanyRecords) =>
    startCampaign(records, companyName, {
      ...message,
      currentAccountIds: [],
      filter: { groupId: findByName(records.accountGroups, group).id },
      extraRecipients,
    }),
});

/**
 * `account` is the name of a current account and is turned into an id when the talk is written. A
 * talk without it belongs to a contact that is not linked to any customer.
 */
type Talk = { provider: 'WHATSAPP' | 'INSTAGRAM'; contactId: string; contactName?: string; account?: string };

/**
 * Messages are listed in the order they were exchanged. The optional third element is the
 * channel's error, which makes an outgoing message FAILED; the first talk shows that case.
 */
const talks: (Talk & { daysAgo: number; messages: [by: 'IN' | 'OUT', text: string, error?: string][] })[] = [
  {
    daysAgo: 44,
    provider: 'WHATSAPP',
    contactId: '905555550187',
    messages: [
      ['IN', 'Merhaba, cumartesi açık mısınız?'],
      ['OUT', 'Merhaba, cumartesi 10.00–17.00 arası açığız.', '24 saatlik yanıt süresi doldu'],
    ],
  },
  {
    daysAgo: 3,
    provider: 'INSTAGRAM',
    contactId: '17841400000000012',
    contactName: 'evdekorasyonfikirleri_atolyesi',
    messages: [
      ['IN', 'Ceviz sehpanın fiyatı nedir?'],
      ['OUT', 'Merhaba! Ölçüye göre değişiyor; hangi boyu düşünüyorsunuz?'],
      ['IN', '90 x 60 cm, oturma odası için. Ankara’ya gönderim var mı?'],
    ],
  },
  {
    daysAgo: 1,
    provider: 'WHATSAPP',
    contactId: '905555550121',
    contactName: 'Selin',
    account: 'Beyaz Ev Mobilya',
    messages: [
      ['IN', 'Günaydın, geçen haftaki siparişimizin sevkiyatı ne zaman?'],
      ['OUT', 'Günaydın, perşembe sabahı yola çıkıyor.'],
      ['IN', 'Teşekkürler. İki sandalye daha ekleyebilir miyiz?'],
      ['IN', 'Meşe olanlardan, aynı kumaşla.'],
    ],
  },
];

/**
 * Spread into two of the accounts below. The remaining one has both values empty, so the sample
 * also contains an account with a missing access token.
 */
const secrets = { accessToken: 'demo', appSecret: 'demo' };

/**
 * Takes the parameter type of newAccount, so the generated verify token cannot be given here;
 * newAccount adds it together with the result of the check.
 */
const messagingAccounts: Parameters<typeof newAccount>[0][] = [
  {
    provider: 'WHATSAPP',
    name: 'Mağaza hattı',
    externalId: '100200300400500',
    displayHandle: '+90 332 555 00 10',
    ...secrets,
  },
  {
    provider: 'WHATSAPP',
    name: 'Toptan satış ve bayi siparişleri hattı (hafta içi)',
    externalId: '100200300400777',
    accessToken: '',
    appSecret: '',
  },
  { provider: 'INSTAGRAM', name: 'cinarmobilya', externalId: '17841400000000001', ...secrets },
];

/**
 * The talks need the messaging accounts from the 300-day event, so that event has to be applied
 * before them.
 */
export const messagesHistory: HistoryEvent[] = [
  {
    daysAgo: 300,
    // now() is called inside apply, not when the module loads, so the test times follow the clock
    // in force when the event is applied.
    apply(records) {
      for (const template of templates) records.messageTemplates.create(template);
      saveIntegration(records, {
        kind: 'mail',
        config: {
          host: 'smtp.cinarmobilya.test',
          port: 587,
          secure: false,
          username: 'bilgi@cinarmobilya.test',
          fromEmail: 'bilgi@cinarmobilya.test',
          fromName: 'Çınar Mobilya',
          replyTo: '',
        },
        secret: 'demo',
        isActive: true,
        lastTestAt: now().toISOString(),
      });
      // The provider is stored beside config here, in the same shape that the SMS reader produces
      // from a request.
      saveIntegration(records, {
        kind: 'sms',
        provider: 'NETGSM',
        config: { username: '3325550010', sender: 'CINARMOBILY' },
        secret: 'demo',
        isActive: true,
        lastTestAt: now().toISOString(),
      });
      saveIntegration(records, {
        kind: 'google-maps',
        config: { defaultRegion: 'Konya' },
        secret: 'demo',
        isActive: true,
        lastTestAt: now().toISOString(),
      });
      // Goes through newAccount like a real connection does. The account with the empty access
      // token therefore gets a lastError and is shown with status ERROR, while the others are
      // CONNECTED.
      for (const account of messagingAccounts) records.messagingAccounts.create(newAccount(account));
    },
  },
  campaign(
    212,
    'Mobilya mağazaları',
    {
      channel: 'EMAIL',
      subject: 'Yaz koleksiyonu',
      body: 'Sayın {{yetkili}},\n\nYaz koleksiyonumuz mağazamızda.\n\n{{sirket}}',
    },
    'fuar-ziyaretcisi@posta.test',
    'adres eksik',
  ),
  campaign(96, 'Bireysel müşteriler', {
    channel: 'EMAIL',
    subject: 'Okul dönemi çalışma masalarında, kitaplıklarda ve genç odası takımlarında size özel fiyatlar',
    body: 'Sayın {{cari}},\n\nAy sonuna kadar genç odası takımlarında size özel fiyatlarımız var.\n\n{{sirket}}',
  }),
  campaign(40, 'Mobilya mağazaları', {
    channel: 'SMS',
    subject: null,
    body: 'Sayin {{cari}}, yil sonu sayimi icin 30 Aralik’ta kapaliyiz.',
  }),
  ...talks.flatMap(({ daysAgo, messages, account, provider, ...contact }) => {
    // Replying implies having read what came before. In the last talk the reply is at index 1, so
    // message 0 is READ while 2 and 3 stay RECEIVED, which makes 2 unread. A talk without a reply
    // would give -1 and leave all incoming messages unread.
    const lastReply = messages.findLastIndex(([direction]) => direction === 'OUT');
    // Each message becomes its own event with the same daysAgo, so within a talk only the position
    // in the list carries the order.
    return messages.map(([direction, body, error], index): HistoryEvent => {
      const ownStatus = error ? 'FAILED' : 'SENT';
      const theirStatus = index < lastReply ? 'READ' : 'RECEIVED';
      const status = direction === 'OUT' ? ownStatus : theirStatus;
      return {
        daysAgo,
        // `contact` holds what remains of the talk, contactId and contactName, and is spread into
        // each message, so the whole talk forms one conversation.
        apply(records) {
          // A talk names only its provider and takes the first matching account, so both WhatsApp
          // talks land on the same line.
          const accountId = records.messagingAccounts.with('provider', provider)[0]?.id ?? '';
          const currentAccountId = account && findByName(records.currentAccounts, account).id;
          records.channelMessages.create({
            ...contact,
            accountId,
            currentAccountId,
            direction,
            body,
            status,
            error,
          });
        },
      };
    });
  }),
];
