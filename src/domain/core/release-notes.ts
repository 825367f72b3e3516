/** The symbol that the clients draw beside a highlight. */
export type ReleaseVisual =
  | 'important'
  | 'generic'
  | 'menu-order'
  | 'forecast'
  | 'shortcuts'
  | 'profile'
  | 'for-you'
  | 'tabs'
  | 'whatsapp';

/** Titles differ within a note. */
export type ReleaseHighlight = { title: string; description: string; visual: ReleaseVisual };

/**
 * One announcement, made of a dated heading and the highlights under it. The place of a note in
 * RELEASE_NOTES matters as much as its date: the first entry becomes LATEST_RELEASE, and the notes
 * after it are candidates for PREVIOUS_RELEASES. A new note therefore goes at the top, or at least
 * above those with an earlier date. The date has to keep its leading zeros, because it is compared
 * as plain text: "2026-10-09" sorts before "2026-10-10", whereas "2026-10-9" would sort after it
 * and slip past the cut-off.
 */
export type ReleaseNote = {
  /** "YYYY-MM-DD". */
  date: string;
  /**
   * Together with the date this identifies the note, as there is no separate id. Several notes may
   * carry the same date, as the three of 2026-10-19 do, so their titles have to differ. The same
   * title may return on another day.
   */
  title: string;
  /** The web page that the note leads to. */
  landingPage?: string;
  /**
   * Shown in the order written, as far as this list goes; titles are unique within one note only,
   * so a highlight can be told apart by its title just inside its own note. The type allows an
   * empty list, and the array is readonly because the notes are shared constants.
   */
  highlights: readonly ReleaseHighlight[];
};

/** Newest first. No two notes share both date and title. */
export const RELEASE_NOTES: readonly ReleaseNote[] = [
  {
    date: '2026-10-19',
    title: 'Kendi ana ekranınız',
    landingPage: '/home?guncelleme=1',
    highlights: [
      {
        title: 'Bölümleri sıralayın, gizleyin',
        description:
          'Ana Sayfa › Ana ekranı düzenle ile bölümleri istediğiniz sıraya koyun, kullanmadıklarınızı gizleyin. Her şirket için ayrı düzen kurabilirsiniz.',
        visual: 'for-you',
      },
      {
        title: 'Raporunuz ana ekranda',
        description:
          'Rapor Oluşturucu’da kaydettiğiniz raporu tablo ya da grafik olarak ana ekrana ekleyin. Ana ekranda en çok sekiz rapor durur.',
        visual: 'generic',
      },
    ],
  },
  {
    date: '2026-10-19',
    title: 'Üç menü teması: Klasik, İş Akışı, Sade',
    landingPage: '/settings/preferences',
    highlights: [
      {
        title: 'Menüyü işinize göre gruplayın',
        description:
          'Menü › Görünüm ve Kişiselleştirme › Görünüm teması’ndan seçin. İş Akışı bağlantılı ekranları yan yana getirir, Sade yalnız günlük işleri gösterir. Hiçbir özellik kapanmaz.',
        visual: 'menu-order',
      },
    ],
  },
  {
    date: '2026-10-19',
    title: 'Eğitim Modu',
    highlights: [
      {
        title: 'Sistemi 22 kısa bölümde öğrenin',
        description:
          'Menü › Eğitim Modu her modülü birkaç adımda anlatır ve ilgili ekranı açar. İlerlemeniz saklanır, kaldığınız yerden devam edersiniz.',
        visual: 'generic',
      },
    ],
  },
  {
    date: '2026-10-18',
    title: 'Panel görünümü telefonda',
    highlights: [
      {
        title: 'Yan menü, üst menü ya da modül paneli',
        description:
          'Menü › Görünüm ve Kişiselleştirme’de Panel görünümü’nü seçin, ardından panel düzenini belirleyin. Alt sekmelere aynı yerden dönebilirsiniz.',
        visual: 'tabs',
      },
    ],
  },
  {
    date: '2026-10-18',
    title: 'Bildirim sesleri',
    landingPage: '/settings/preferences',
    highlights: [
      {
        title: 'Altı sesten birini seçin',
        description:
          'Menü › Görünüm ve Kişiselleştirme › Bildirim sesi’nde sesleri dinleyip seçin ya da sesi kapatın. Seçiminiz web ve masaüstünde de geçerlidir.',
        visual: 'important',
      },
    ],
  },
  {
    date: '2026-10-17',
    title: 'Kısayollarınız',
    highlights: [
      {
        title: 'Sık işler tek dokunuşta',
        description:
          'Ana Sayfa’daki kısayolların yanında Düzenle’ye dokunun ve 16 işlem arasından en çok 12’sini seçin. Sıra, seçtiğiniz sıradır.',
        visual: 'shortcuts',
      },
    ],
  },
  {
    date: '2026-10-17',
    title: 'Şirkete özel varsayılanlar',
    landingPage: '/settings/preferences',
    highlights: [
      {
        title: 'Depo, kasa ve vade hazır gelsin',
        description:
          'Menü › Görünüm ve Kişiselleştirme › Varsayılanlarım bölümünde bir kez seçin; yeni belge ve tahsilatlar bunlarla açılır.',
        visual: 'for-you',
      },
    ],
  },
  {
    date: '2026-10-17',
    title: 'Favori ve son açılan cariler',
    highlights: [
      {
        title: 'Sık çalıştığınız cariler elinizin altında',
        description:
          'Cari kartında Favorilere ekle’ye dokunun. İşlemler › Cariler › Cari Listesi’nde favorilerinizi ve son açtığınız on cariyi ayrı ayrı görün.',
        visual: 'shortcuts',
      },
    ],
  },
  {
    date: '2026-10-16',
    title: 'Ekstre ve mutabakat gönderimi',
    highlights: [
      {
        title: 'WhatsApp, e-posta ya da SMS',
        description:
          'Cari kartında Ekstre / mutabakat gönder’e dokunun, tarih aralığını ve gönderim yolunu seçin. Alıcıyı boş bırakırsanız carinin kayıtlı bilgisi kullanılır.',
        visual: 'whatsapp',
      },
    ],
  },
  {
    date: '2026-10-16',
    title: 'Belge şablonları',
    highlights: [
      {
        title: 'Aynı satırları yeniden yazmayın',
        description:
          'Bir satış ya da alış belgesinde Şablon olarak kaydet’e dokunun. Yeni belge açarken Şablondan doldur ile satırları getirin.',
        visual: 'generic',
      },
    ],
  },
  {
    date: '2026-10-16',
    title: 'Mükerrer cari uyarısı',
    highlights: [
      {
        title: 'Aynı müşteriyi iki kez açmayın',
        description:
          'Yeni cari girerken vergi numarası, ad, telefon ya da e-posta kayıtlı bir cariye benziyorsa sistem kaydetmeden önce uyarır.',
        visual: 'important',
      },
    ],
  },
  {
    date: '2026-10-15',
    title: 'Önemli bildirimler üstte',
    landingPage: '/settings/preferences',
    highlights: [
      {
        title: 'Hangi bildirimin önemli olduğunu siz seçin',
        description:
          'Menü › Görünüm ve Kişiselleştirme › Önemli bildirimler’de türleri işaretleyin. Bu bildirimler listede yıldızla en üstte durur.',
        visual: 'important',
      },
      {
        title: 'Akıllı uyarılar',
        description:
          'Olağan dışı gider, satış düşüşü ve geciken tahsilat kendiliğinden bildirilir. Uyarıları aynı ekrandan kapatabilirsiniz.',
        visual: 'forecast',
      },
    ],
  },
  {
    date: '2026-10-15',
    title: 'Haftalık yönetici özeti',
    landingPage: '/settings/preferences',
    highlights: [
      {
        title: 'Pazartesi sabahı e-postanızda',
        description:
          'Satış, tahsilat ve gider karşılaştırması her pazartesi 08:00’de gelir. Menü › Görünüm ve Kişiselleştirme’den kapatabilir ya da hemen isteyebilirsiniz.',
        visual: 'forecast',
      },
    ],
  },
  {
    date: '2026-10-15',
    title: 'Çalışma profilleri',
    highlights: [
      {
        title: 'Satış, finans, stok ya da yönetici',
        description:
          'Menü › Görünüm ve Kişiselleştirme › Çalışma profili’nde işinize uyanı seçin. Menü sırası, başlangıç sayfası ve listeler ona göre düzenlenir.',
        visual: 'profile',
      },
    ],
  },
  {
    date: '2026-10-14',
    title: 'Nakit akışı tahmini',
    landingPage: '/finance/cash-forecast',
    highlights: [
      {
        title: '30, 60 ve 90 gün sonrasını görün',
        description:
          'Raporlar › Finans Raporları › Nakit Akışı Tahmini fatura vadelerini, çek ve senetleri bugünkü bakiyeye ekler. Paranın azalacağı günü önceden görürsünüz.',
        visual: 'forecast',
      },
    ],
  },
  {
    date: '2026-10-14',
    title: 'Bütçe planlama',
    highlights: [
      {
        title: 'Planla gerçekleşeni karşılaştırın',
        description:
          'Raporlar › Finans Raporları › Bütçe Planlama’da yıllık gelir ve gider bütçesini girin. Gerçekleşen tutarlar yanında durur.',
        visual: 'forecast',
      },
    ],
  },
  {
    date: '2026-10-13',
    title: 'Fatura Takibi’nde WhatsApp hatırlatması',
    highlights: [
      {
        title: 'Vadesi geçen faturayı hatırlatın',
        description:
          'İşlemler › Finans, Satış ve Alış › Fatura Takibi’nde WhatsApp ile hatırlat’a dokunun. Mesaj hazır gelir, siz göndermeden gitmez.',
        visual: 'whatsapp',
      },
    ],
  },
  {
    date: '2026-10-13',
    title: 'Düzenli tahsilat',
    highlights: [
      {
        title: 'Her dönemin ödeme linki kendiliğinden',
        description:
          'İşlemler › Finans, Satış ve Alış › Düzenli Tahsilat’ta tutarı ve sıklığı belirleyin. Link, günü gelince müşteriye gönderilir.',
        visual: 'generic',
      },
    ],
  },
  {
    date: '2026-10-13',
    title: 'Mesaj Kutusu',
    highlights: [
      {
        title: 'WhatsApp, Messenger ve Instagram bir arada',
        description:
          'İşlemler › Görev, CRM ve İK › Mesaj Kutusu gelen mesajları tek listede toplar. Yanıtı uygulamadan çıkmadan yazarsınız.',
        visual: 'whatsapp',
      },
    ],
  },
  {
    date: '2026-10-12',
    title: 'Çevrimdışı kayıt',
    highlights: [
      {
        title: 'İnternet yokken de çalışın',
        description:
          'Yeni cari, tahsilat, belge ve masraflar cihazda saklanır, bağlantı gelince gönderilir. Bekleyenler Menü › Yönetim › Çevrimdışı ve Bekleyen İşlemler’dedir.',
        visual: 'important',
      },
    ],
  },
  {
    date: '2026-10-12',
    title: 'Saha ziyaretleri',
    highlights: [
      {
        title: 'Günlük rota ve konumla giriş',
        description:
          'İşlemler › Görev, CRM ve İK › Saha Ziyaretleri’nde rotanızı kurun, müşteriye varınca Müşterideyim’e dokunun, çıkarken sonucu yazın.',
        visual: 'generic',
      },
    ],
  },
  {
    date: '2026-10-11',
    title: 'Rapor Oluşturucu',
    landingPage: '/reports/builder',
    highlights: [
      {
        title: 'Kendi raporunuzu kurun',
        description:
          'Menü › Tüm Ekranlar › Rapor Oluşturucu’da gruplama, toplam ve filtreleri seçin. Sonucu tablo ya da grafik olarak kaydedin ve ekibinizle paylaşın.',
        visual: 'generic',
      },
      {
        title: 'Grafik renkleri şirketinizin',
        description:
          'Menü › Yönetim › Kişiselleştirme (şirket) içinde hazır bir palet seçin ya da renkleri tek tek belirleyin.',
        visual: 'for-you',
      },
    ],
  },
  {
    date: '2026-10-10',
    title: 'Fiyat Sor ve termal etiket',
    highlights: [
      {
        title: 'Okut, fiyatı gör, etiketi bas',
        description:
          'Tara › Fiyat Sor’da barkodu okutun; fiyat ve stok hemen görünür. Okuttuğunuz ürünlerin etiketlerini birlikte yazdırabilirsiniz.',
        visual: 'generic',
      },
    ],
  },
  {
    date: '2026-10-10',
    title: 'Toplu fiyat güncelleme',
    highlights: [
      {
        title: 'Zam ve indirimi tek seferde uygulayın',
        description:
          'İşlemler › Stoklar › Toplu Fiyat Güncelleme’de kategori, marka ya da etiket seçin. Yeni fiyatları önce önizleyin; uyguladığınız değişikliği geri alabilirsiniz.',
        visual: 'generic',
      },
    ],
  },
  {
    date: '2026-10-10',
    title: 'Hazır otomasyonlar',
    highlights: [
      {
        title: 'Tekrarlayan işi sisteme bırakın',
        description:
          'Menü › Yönetim › Otomasyonlar’da hazır bir kural seçip Kur’a dokunun. Vadesi geçen fatura, kritik stok ve yaklaşan sözleşme bitişi için kurallar hazırdır.',
        visual: 'for-you',
      },
    ],
  },
  {
    date: '2026-10-09',
    title: 'Kurulum sihirbazı',
    highlights: [
      {
        title: 'Şirketinizi adım adım hazırlayın',
        description:
          'Menü › Kurulum sihirbazı logo, yazı tipi ve ilk kayıtlar için eksik adımları gösterir. Uygun bulduğunuz varsayılanları tek dokunuşla kabul edin.',
        visual: 'generic',
      },
    ],
  },
  {
    date: '2026-10-07',
    title: 'İki adımlı giriş',
    landingPage: '/settings/security',
    highlights: [
      {
        title: 'Şifreniz ele geçse bile hesabınız korunsun',
        description:
          'Menü › Güvenlik › İki adımlı giriş’i kurun. Girişte doğrulayıcı uygulamanızdaki kod da istenir.',
        visual: 'important',
      },
    ],
  },
  {
    date: '2026-10-05',
    title: 'Otomatik veri yedeği',
    highlights: [
      {
        title: 'Haftalık ya da aylık, e-postanızda',
        description:
          'Menü › Yönetim › Veri Yedekleme’de sıklığı ve alıcıları seçin. İstediğiniz an elle de yedek alabilirsiniz.',
        visual: 'generic',
      },
    ],
  },
  {
    date: '2026-10-03',
    title: 'Masraf beyanı',
    highlights: [
      {
        title: 'Fişi çekin, onaya gönderin',
        description:
          'İşlemler › Görev, CRM ve İK › Masraf Beyanı’nda fişin fotoğrafını ekleyip tutarı girin. Onaylanan masraf ödenince gidere işlenir.',
        visual: 'generic',
      },
    ],
  },
  {
    date: '2026-10-01',
    title: 'Kargo gönderileri',
    highlights: [
      {
        title: 'Belgeden kargoya',
        description:
          'Satış belgesinde Kargoya ver’e dokunun; alıcı bilgileri hazır gelir. Etiketi yazdırın, takip bağlantısını müşteriyle paylaşın.',
        visual: 'generic',
      },
    ],
  },
  {
    date: '2026-09-30',
    title: 'Şirketinizin görünümü',
    landingPage: '/settings/customization',
    highlights: [
      {
        title: 'Logo, renk ve yazı tipi',
        description:
          'Menü › Yönetim › Kişiselleştirme (şirket) içinde logonuzu, vurgu renginizi ve yazı tipini seçin. Görünüm şirketteki herkeste değişir.',
        visual: 'for-you',
      },
    ],
  },
];

/**
 * The first entry by position, with no comparison of dates. Three notes carry 2026-10-19, and the
 * one listed first, "Kendi ana ekranınız", is taken; swapping them would change the result.
 * Putting a new note on top makes it the latest and moves the present one into PREVIOUS_RELEASES
 * without further edits. An empty list gives null instead of undefined, so users of this value
 * have to handle null.
 */
export const LATEST_RELEASE: ReleaseNote | null = RELEASE_NOTES[0] ?? null;

/** Notes of this day and earlier are no longer shown as recent. */
export const PREVIOUS_RELEASES_SINCE = '2026-10-09';

/**
 * slice(1) removes the latest note by position before the dates are looked at, so the other two
 * notes of 2026-10-19 stay in. The filter then compares dates as text, which matches calendar
 * order for "YYYY-MM-DD". The comparison is strict: "2026-10-09" is not greater than itself, so
 * the note of that day drops out and those of 2026-10-10 are the oldest kept. Of the 31 notes, 24
 * remain, still newest first, as filter keeps the order. With one note or none the result is an
 * empty array. It is computed once, when the module loads.
 */
export const PREVIOUS_RELEASES: readonly ReleaseNote[] = RELEASE_NOTES.slice(1).filter(
  ({ date }) => date > PREVIOUS_RELEASES_SINCE,
);
