/**
 * Holds the in-app training course as typed data: chapters in reading order, each with its steps,
 * its target pages and the permissions that open it. The course helper infers the permission and
 * screen names from the entries themselves, and the types at the end are read back from the
 * finished list, so the data is the one place to edit. The chapter filter picks from this list by
 * permission and platform, and the progress count compares chapter keys with the completed ones.
 * Both hand on or read the same chapter objects without copying them, so code that receives a
 * chapter must treat it as read-only. Nothing is computed here; a change of text, order or key
 * shows directly in what users see or in how their progress is counted.
 */
export type TrainingStep = { title: string; body: string; tip?: string };

/**
 * The two type parameters gather the literal strings of all entries into unions. The bound
 * "extends string" matters: with it TypeScript infers 'sales.view' and '/crm' as they are written,
 * while without it they would widen to string and the derived types would accept any text.
 * Permission covers the permissions list and Route covers mobileRoute alone. The web route is
 * declared as a plain string, so the compiler takes any text there and a changed web page has to
 * be followed by hand.
 */
type Chapter<Permission extends string, Route extends string> = {
  /**
   * Identifies the chapter in the progress count, so it must be unique and stay the same once
   * users have completed the chapter. After a rename, a completed list that holds the old key no
   * longer matches and the chapter counts as open again; two chapters with one key would both
   * count as done together. The chapter filter also compares this value with 'mobile' to leave
   * that chapter out on the web. The type is string, so the compiler does not notice when a rename
   * breaks that comparison.
   */
  key: string;
  /**
   * Display text in Turkish. The chapter filter and the progress count do not read it, so
   * rewording a title leaves both unchanged, unlike a change of key.
   */
  title: string;
  /**
   * One sentence on what the chapter teaches, written apart from the steps. Nothing derives it
   * from them, so when a step is added or dropped, check that the summary still fits.
   */
  summary: string;
  /** The user needs one of them; absent is for everybody. */
  permissions?: readonly Permission[];
  /** The page of the web clients. */
  route?: string;
  /** The screen of this app. */
  mobileRoute: Route;
  /**
   * A whole number written by hand, from 1 for the closing chapter to 5 for the longest ones. It
   * does not follow from the number of steps: 'welcome' has five steps and 3 minutes, 'inventory'
   * has five steps and 5 minutes, and 'accounting' has two steps and 3 minutes. Adding a step
   * therefore does not raise it, and the value has to be judged anew. The entries add up to 69
   * minutes for a user who sees the whole course.
   */
  minutes: number;
  /**
   * Shown in the order written, and the texts lean on it: the sales steps go from preparing a
   * document, through converting and finalizing it, to due dates and shipping. The type allows an
   * empty list, though each chapter below has at least two steps. Bodies name menu paths such as
   * Menü › Tüm Ekranlar as plain text that no type checks, so a renamed screen or button has to be
   * searched for in these strings. A tip is left out where there is none, so code that shows a
   * step must expect it to be undefined.
   */
  steps: readonly TrainingStep[];
};

/** Keeps routes and permissions as literals, so that the app's typed router can check them. */
const course = <Permission extends string, Route extends string>(
  chapters: readonly Chapter<Permission, Route>[],
) => chapters;

/**
 * The array order is the order users get, since the filter keeps it: somebody with only
 * 'purchase.view' on the web sees welcome, purchases, income-expense, tasks, security and finish.
 * Keep 'welcome' first and 'finish' last, as their texts open and close the course. The tests
 * depend on the size of the list: 3 completed of these 22 chapters is 13.6, shown as 14, while
 * with a 23rd chapter it would be 13.04, shown as 13. A new chapter without permissions is open to
 * everybody and also changes the expected keys there.
 */
export const TRAINING_CHAPTERS = course([
  {
    key: 'welcome',
    title: 'Kelvora’ya hoş geldiniz',
    summary: 'Ekran düzenini, aramayı, şirket seçimini ve yetkileri tanıyın.',
    route: '/home',
    mobileRoute: '/',
    minutes: 3,
    steps: [
      {
        title: 'Beş sekmeyle tanışın',
        body: 'Ana Sayfa günün özetini gösterir. Kayıtları İşlemler’den girer, barkodlu işleri Tara’dan yapar, sonuçları Raporlar’da görürsünüz. Ayarlar Menü’dedir; bilgilerinizi Menü › Profil’de tamamlayın.',
      },
      {
        title: 'Aradığınız ekranı bulun',
        body: 'Menü › Tüm Ekranlar bütün modülleri bölüm bölüm listeler. Üstteki kutuya “mizan”, “kasa” ya da “servis” gibi bir sözcük yazın ve çıkan ekrana dokunun.',
      },
      {
        title: 'Doğru şirkette çalışın',
        body: 'Cari, stok ve kasa kayıtları seçili şirkete aittir. Birden çok şirketiniz varsa Menü › Şirket Değiştir ile geçiş yapın; listeler yeni şirketin kayıtlarıyla açılır.',
        tip: 'Kayıt girmeden önce Ana Sayfa’nın üstündeki şirket adına bir göz atın.',
      },
      {
        title: 'Sık işlerinizi öne alın',
        body: 'Kısayollar en çok açtığınız ekranlar içindir. Ana Sayfa › Düzenle’ye dokunun, en çok 12 kısayol seçin ve kaydedin. Seçiminiz bütün cihazlarınızda geçerlidir.',
      },
      {
        title: 'Yetkiniz kadarını görürsünüz',
        body: 'Menüde yalnızca rolünüzün izin verdiği ekranlar durur. Beklediğiniz bir ekran yoksa yöneticiniz rolünüzü Menü › Yönetim › Roller ve Yetkiler’den düzenleyebilir.',
      },
    ],
  },
  {
    key: 'setup',
    title: 'İlk kurulum',
    summary: 'Şirket bilgilerini girin, modülleri seçin ve ekibinizi hazırlayın.',
    permissions: ['company.update', 'settings.update', 'user.invite'],
    route: '/settings/company',
    mobileRoute: '/settings/company',
    minutes: 4,
    steps: [
      {
        title: 'Şirket bilgilerini tamamlayın',
        body: 'Menü › Yönetim › Şirket Bilgileri’nde unvanı, vergi numarasını ve vergi dairesini yazın. Bu bilgiler fatura, irsaliye ve diğer belgelerde kullanılır.',
      },
      {
        title: 'Kurulum sihirbazını izleyin',
        body: 'Menü › Kurulum sihirbazı eksik adımları gösterir: logo, yazı tipi, ilk depo, ilk kasa, ilk cari ve ilk ürün. Sihirbazdan çıkıp daha sonra kaldığınız yerden sürdürebilirsiniz.',
      },
      {
        title: 'Kullanmadığınız modülleri kapatın',
        body: 'Menü › Yönetim › Kişiselleştirme (şirket) içindeki Modüller sekmesinde gereksiz modülleri kapatın. Menü sadeleşir; kayıtlar silinmez ve modül açılınca geri gelir.',
      },
      {
        title: 'Rolleri belirleyin',
        body: 'Menü › Yönetim › Roller ve Yetkiler’de her rolün neleri görüp değiştirebileceğini seçin. Ekip arkadaşlarınızı web veya masaüstünden e-postayla davet ederken bu rollerden birini verin.',
      },
    ],
  },
  {
    key: 'current-accounts',
    title: 'Cariler',
    summary: 'Müşteri ve tedarikçilerinizin kartlarını açın, bakiyelerini izleyin.',
    permissions: ['currentAccount.view'],
    route: '/current-accounts',
    mobileRoute: '/current-accounts',
    minutes: 4,
    steps: [
      {
        title: 'Cari kartı açın',
        body: 'İşlemler › Cariler › Cari Listesi’nde Yeni’ye dokunun. Ad ve tür yeterlidir; vergi numarası, telefon ve ödeme vadesini sonra da ekleyebilirsiniz. Benzer bir kart varsa sistem uyarır.',
      },
      {
        title: 'Kartı okuyun',
        body: 'İşlemler › Cariler › Cari Listesi’nden bir kart açın. Üstte bakiye, geciken tutar ve risk limiti; altında fatura, tahsilat ve notlarla zaman tüneli durur. Buradan arayabilir ya da tahsilat alabilirsiniz.',
      },
      {
        title: 'Ekstre ve mutabakat gönderin',
        body: 'İşlemler › Cariler › Cari Listesi’nden bir kart açıp Ekstre / mutabakat gönder’e dokunun. Tarih aralığını seçin; belge müşteriye e-posta, WhatsApp veya SMS ile gider.',
      },
      {
        title: 'Listeyi toplu yönetin',
        body: 'İşlemler › Cariler › Cari Listesi’nde bir karta uzun basın, diğerlerini seçin ve Toplu işlem’e dokunun. Yeni bir sisteme geçiyorsanız carileri Excel dosyasından da aktarabilirsiniz.',
      },
    ],
  },
  {
    key: 'inventory',
    title: 'Stoklar',
    summary: 'Ürün kartlarını, depoları, sayımları ve fiyatları yönetin.',
    permissions: ['product.view'],
    route: '/products',
    mobileRoute: '/inventory',
    minutes: 5,
    steps: [
      {
        title: 'Ürün kartı açın',
        body: 'İşlemler › Stoklar › Stok Formu’nda ad, ana birim, vergi oranı ve satış fiyatını girin. Kodu boş bırakırsanız sistem sıradakini verir. Barkodu kamerayla okutmak için Tara › Fiyat Sor’dan başlayın; tanınmayan barkoda kart açmayı önerir.',
        tip: 'Ana birim, kayıttan sonra değişmez. Koliyle alıp adetle satıyorsanız ana birimi adet seçin.',
      },
      {
        title: 'Giriş ve çıkışları işleyin',
        body: 'İşlemler › Stoklar › Stok Hareketleri’nde açılış, giriş ve çıkış kaydı girin. Fire, sarf ve numune için Fişler’i kullanın. Yanlış kayıt silinmez, ters kayıtla geri alınır.',
      },
      {
        title: 'Depolar arasında taşıyın',
        body: 'İşlemler › Stoklar › Transferler’de kaynak ve hedef depoyu seçip ürünleri ekleyin. Bir depodan çıkış ile diğerine giriş aynı anda yazılır.',
      },
      {
        title: 'Sayım yapın',
        body: 'İşlemler › Stoklar › Sayımlar’da depo seçip taslak oluşturun ve ürünleri barkodla sayın. Sayımı onayladığınızda eksik ve fazlalar stoğa işlenir.',
      },
      {
        title: 'Fiyatları güncel tutun',
        body: 'Tek ürünün fiyatını kartından, çok sayıda ürünün fiyatını İşlemler › Stoklar › Toplu Fiyat Güncelleme’den değiştirin. Kategori ya da marka seçin, yüzdeyi yazın, önizleyin ve uygulayın.',
      },
    ],
  },
  {
    key: 'sales',
    title: 'Satış: teklif, sipariş, irsaliye, fatura',
    summary: 'Tekliften tahsilata kadar bir satışın bütün adımlarını öğrenin.',
    permissions: ['sales.view'],
    route: '/sales',
    mobileRoute: '/finance/trade?side=SALES',
    minutes: 5,
    steps: [
      {
        title: 'Belgeyi hazırlayın',
        body: 'İşlemler › Finans, Satış ve Alış › Satış Belgeleri’nde yeni bir teklif, sipariş, irsaliye ya da fatura açın. Cariyi seçin, ürünleri arayarak ya da barkodla ekleyin ve taslağı kaydedin.',
      },
      {
        title: 'Teklifi siparişe, siparişi faturaya çevirin',
        body: 'İşlemler › Finans, Satış ve Alış › Satış Belgeleri’nden belgeyi açıp sonraki belgeyi oluşturun; satırlar yeniden yazılmaz. Malın bir bölümünü gönderiyorsanız o miktarı girin, kalanı sonraki belge için açık kalır.',
      },
      {
        title: 'Faturayı kesinleştirin',
        body: 'İşlemler › Finans, Satış ve Alış › Satış Belgeleri’nden taslak faturayı açıp Kesinleştir’e dokunun. Ürünler depodan düşer, tutar carinin hesabına borç yazılır. Peşin satışta tahsilatı da aynı anda girebilirsiniz.',
        tip: 'Kesinleşen belge düzenlenmez, yalnızca iptal edilir. Önce cariyi, depoyu ve tutarı denetleyin.',
      },
      {
        title: 'Vadeleri izleyin',
        body: 'İşlemler › Finans, Satış ve Alış › Fatura Takibi geciken ve yaklaşan faturaları sıralar. Müşteriye WhatsApp hatırlatması hazırlayabilir ya da doğrudan tahsilat alabilirsiniz.',
      },
      {
        title: 'Malı kargoya verin',
        body: 'Satış belgesinde Kargoya ver’e dokunun; alıcı ve adres belgeden gelir. Etiketi yazdırın, takip bağlantısını müşteriyle paylaşın. Bütün gönderiler İşlemler › Finans, Satış ve Alış › Kargo Gönderileri’ndedir.',
      },
    ],
  },
  {
    key: 'purchases',
    title: 'Satın alma',
    summary: 'İhtiyacı talep edin, sipariş verin ve gelen malı faturasıyla alın.',
    permissions: ['purchase.view'],
    route: '/purchases',
    mobileRoute: '/finance/trade?side=PURCHASE',
    minutes: 4,
    steps: [
      {
        title: 'İhtiyacı talep edin',
        body: 'İşlemler › Görev, CRM ve İK › Satın Alma Talepleri’nde ne gerektiğini yazıp onaya gönderin. Onaylanan talep için tedarikçi fiyatlarını karşılaştırıp sipariş verebilirsiniz.',
      },
      {
        title: 'Sipariş verin',
        body: 'İşlemler › Finans, Satış ve Alış › Alış Belgeleri’nde yeni bir alış siparişi açın. Tedarikçiyi, ürünleri ve beklediğiniz tarihi girin.',
      },
      {
        title: 'Malı ve faturayı alın',
        body: 'Mal gelince İşlemler › Finans, Satış ve Alış › Alış Belgeleri’nden siparişi açıp irsaliye ya da fatura oluşturun. Belge kesinleşince ürünler depoya girer, tutar tedarikçiye alacak yazılır.',
      },
      {
        title: 'e-Faturayı yeniden yazmayın',
        body: 'İşlemler › Finans, Satış ve Alış › e-Fatura XML Aktar’da tedarikçinin XML dosyasını seçin. Cari ve ürünler eşleştirilir, fatura taslak olarak açılır.',
      },
    ],
  },
  {
    key: 'edocuments',
    title: 'e-Fatura, e-Arşiv, e-İrsaliye',
    summary: 'Kesinleşen belgelerden e-belge oluşturun ve durumunu izleyin.',
    permissions: ['sales.view'],
    route: '/e-documents',
    mobileRoute: '/e-documents',
    minutes: 3,
    steps: [
      {
        title: 'Ayarları bir kez yapın',
        body: 'Menü › Yönetim › e-Belge Ayarları’nda adresi, belge serilerini ve e-Fatura mükellefi olup olmadığınızı girin. Bu bilgiler her e-belgede kullanılır.',
      },
      {
        title: 'Faturadan e-belge oluşturun',
        body: 'İşlemler › Finans, Satış ve Alış › Satış Belgeleri’nden kesinleşmiş bir faturayı açın ve e-Belge oluştur’a dokunun. Belge türünü ve senaryoyu denetleyip onaylayın.',
      },
      {
        title: 'Durumu izleyin',
        body: 'İşlemler › Finans, Satış ve Alış › e-Belgeler gönderilmeyi bekleyen, kabul edilen ve hata alan belgeleri gösterir. Belgeyi açarak XML dosyasını paylaşabilirsiniz.',
      },
    ],
  },
  {
    key: 'cash',
    title: 'Kasa, banka ve tahsilat',
    summary: 'Tahsilat ve ödemeleri işleyin, kasayı sayın, bankayı eşleştirin.',
    permissions: ['cash.view'],
    route: '/cash',
    mobileRoute: '/finance/cash',
    minutes: 4,
    steps: [
      {
        title: 'Bakiyeleri görün',
        body: 'İşlemler › Finans, Satış ve Alış › Kasa ve Banka hesapları bakiyeleriyle listeler. Bir hesaba dokunarak hareketlerini açın. Yeni hesapları “Hesap ekle” ile ekleyin.',
      },
      {
        title: 'Tahsilat ve ödeme girin',
        body: 'İşlemler › Finans, Satış ve Alış › Kasa ve Banka’da Tahsilat ya da Ödeme’yi seçin; cariyi, hesabı ve tutarı girin. Tahsilatı bir faturadan başlatırsanız cari ve kalan tutar kendiliğinden gelir.',
      },
      {
        title: 'Birden çok cariyi birlikte işleyin',
        body: 'İşlemler › Finans, Satış ve Alış › Toplu Tahsilat / Ödeme’de her cari için bir satır açın, tutarları girin ve hepsini tek seferde kaydedin.',
      },
      {
        title: 'Kasayı sayın ve devredin',
        body: 'İşlemler › Finans, Satış ve Alış › Kasa Sayımı ve Devir’de para adetlerini yazın. Sistem sayılanı defter bakiyesiyle karşılaştırır; isterseniz tutarı başka bir hesaba devredersiniz.',
      },
      {
        title: 'Banka ekstresini eşleştirin',
        body: 'Ekstreyi web veya masaüstünden yükleyin. İşlemler › Finans, Satış ve Alış › Banka Mutabakatı’nda önerilen eşleşmeleri onaylayın; açıkta kalan satırları tek tek inceleyin.',
      },
    ],
  },
  {
    key: 'cheques',
    title: 'Çek ve senet',
    summary: 'Portföydeki çek ve senetleri vadesine göre izleyin ve işleyin.',
    permissions: ['cash.view'],
    route: '/finance/cheques',
    mobileRoute: '/finance/cheques',
    minutes: 2,
    steps: [
      {
        title: 'Portföyü okuyun',
        body: 'İşlemler › Finans, Satış ve Alış › Çek / Senet alınan ve verilen evrakı ayrı ayrı gösterir. Üstteki özetten açık olanları ve vadesi geçenleri görürsünüz.',
      },
      {
        title: 'Tahsil edin, bankaya verin ya da ciro edin',
        body: 'İşlemler › Finans, Satış ve Alış › Çek / Senet’te bir evrakı açın ve yapılacak işlemi seçin. Tahsil ve ödeme kasa ya da bankaya, ciro seçtiğiniz carinin hesabına işlenir; her adım geçmişte kalır.',
      },
      {
        title: 'Vade yükünü görün',
        body: 'Raporlar › Finans Raporları › Çek / Senet Raporu evrakı durum, cari, vade ve bankaya göre toplar. Yaklaşan ödemelere para ayırmak için haftada bir bakın.',
      },
    ],
  },
  {
    key: 'income-expense',
    title: 'Gelir, gider ve özel belgeler',
    summary: 'Faturasız gelir ve giderleri, gider pusulasını ve dış ticaret dosyalarını öğrenin.',
    permissions: ['cash.view', 'purchase.view'],
    route: '/finance/income-expense',
    mobileRoute: '/finance/income-expense',
    minutes: 4,
    steps: [
      {
        title: 'Gideri fişiyle kaydedin',
        body: 'İşlemler › Finans, Satış ve Alış › Gelir ve Gider’de Gider ekle’ye dokunun. Kategoriyi, KDV’yi ve ödendiği hesabı seçin, fişin fotoğrafını ekleyin.',
      },
      {
        title: 'Fatura kesemeyen kişiden alın',
        body: 'Vergi mükellefi olmayan bir kişiden mal veya hizmet alırken İşlemler › Finans, Satış ve Alış › Gider Pusulası’nı kullanın. Stopaj hesaplanır, muhtasar özeti hazır olur.',
      },
      {
        title: 'Konsinye malı izleyin',
        body: 'Satıldıkça faturalanacak malı İşlemler › Finans, Satış ve Alış › Konsinye’den gönderin. Satış bildirimi gelince fatura taslağı açılır, satılmayan mal iade alınır.',
      },
      {
        title: 'İthalat masrafını maliyete katın',
        body: 'İşlemler › Finans, Satış ve Alış › İthalat / İhracat’ta sevkiyat için bir dosya açın. Navlun, gümrük ve sigortayı ekleyin; masraf ürünlerin stok maliyetine dağıtılır.',
      },
    ],
  },
  {
    key: 'reports',
    title: 'Raporlar',
    summary: 'Hazır raporları okuyun, kendi raporunuzu kurun ve e-postayla alın.',
    permissions: ['financeReport.view', 'sales.view', 'product.view'],
    route: '/reports/builder',
    mobileRoute: '/(tabs)/reports',
    minutes: 3,
    steps: [
      {
        title: 'Hazır raporla başlayın',
        body: 'Raporlar sekmesi finans, stok ve genel raporları gruplar. Günün özeti için Raporlar › Genel Raporlar › Günlük Faaliyet Raporu’nu, ayın sonucu için Kâr / Zarar’ı açın.',
      },
      {
        title: 'Kendi raporunuzu kurun',
        body: 'Menü › Tüm Ekranlar › Rapor Oluşturucu’da bir şablon seçin ya da boş başlayın. Gruplama, değer ve filtreleri belirleyin; sonucu tablo ya da grafik olarak kaydedin.',
      },
      {
        title: 'Raporu e-postayla alın',
        body: 'Bir raporda filtreleri ayarlayıp Kaydet’e basın. Menü › Tüm Ekranlar › Kayıtlı ve Zamanlanmış Raporlar’da alıcıları, günü ve saati seçin; rapor kendiliğinden gönderilir.',
      },
    ],
  },
  {
    key: 'accounting',
    title: 'Resmî muhasebe',
    summary: 'Günlük kayıtları yevmiyeye aktarın, defter ve tabloları alın.',
    permissions: ['accounting.view'],
    route: '/accounting/integration',
    mobileRoute: '/accounting/integration',
    minutes: 3,
    steps: [
      {
        title: 'Kayıtları yevmiyeye aktarın',
        body: 'İşlemler › Resmî Muhasebe › Muhasebeleştirme’de dönemi seçin ve aktarın. Fatura, kasa, banka ve çek işlemleri yevmiye fişine dönüşür; daha önce aktarılanlar atlanır.',
      },
      {
        title: 'Defter ve tabloları denetleyin',
        body: 'Raporlar › Resmî Muhasebe Raporları’nda önce Mizan’ı açın. Borç ve alacak toplamları tutuyorsa Bilanço, Gelir Tablosu ve BA / BS Formları’na geçin.',
      },
    ],
  },
  {
    key: 'production',
    title: 'Üretim, kalite ve kapasite',
    summary: 'İş emri açın, üretimi stoğa alın, kaliteyi ve iş yükünü izleyin.',
    permissions: ['production.view', 'quality.view'],
    route: '/production',
    mobileRoute: '/production',
    minutes: 5,
    steps: [
      {
        title: 'İş emri açın',
        body: 'İşlemler › Görev, CRM ve İK › Üretim · İş Emirleri’nde reçeteyi ve miktarı seçin. Sistem depodaki malzemeyle en çok kaç adet üretebileceğinizi gösterir.',
      },
      {
        title: 'Üretimi tamamlayın',
        body: 'İşlemler › Görev, CRM ve İK › Üretim · İş Emirleri’nden emri açıp üretimi başlatın. Bitince üretilen miktarı yazıp Tamamla ve stoğa al’a dokunun; bileşenler depodan düşer, mamul maliyetiyle girer.',
      },
      {
        title: 'Kaliteyi denetleyin',
        body: 'İşlemler › Görev, CRM ve İK › Kalite Kontrol’de bekleyen mal için muayene açın. Kabul ve red miktarını girin; reddedilen mal karantina deposuna aktarılabilir.',
      },
      {
        title: 'İş yükünü planlayın',
        body: 'İşlemler › Görev, CRM ve İK › Üretim · Kapasite Planı her istasyonun yükünü ve gecikecek iş emirlerini gösterir. Termin vermeden önce buraya bakın.',
      },
    ],
  },
  {
    key: 'retail',
    title: 'Perakende satış (POS)',
    summary: 'Barkodla hızlı satış yapın ve günü kapatın.',
    permissions: ['retail.sell', 'retail.manage'],
    route: '/retail',
    mobileRoute: '/retail',
    minutes: 2,
    steps: [
      {
        title: 'Hızlı satış yapın',
        body: 'İşlemler › Görev, CRM ve İK › Perakende · Hızlı Satış’ta ürünleri okutun, Ödeme al’a dokunun ve nakit ya da kart tutarını girin. Kampanyalar sepete kendiliğinden uygulanır.',
      },
      {
        title: 'Günü kapatın',
        body: 'İşlemler › Görev, CRM ve İK › Perakende · Satışlar’da günün fişlerini görün, yanlış fişi iptal edin. Gün sonu raporundaki nakit tutarını kasadaki parayla karşılaştırın.',
      },
    ],
  },
  {
    key: 'ecommerce',
    title: 'E-ticaret',
    summary: 'Pazaryeri siparişlerini tek listede hazırlayın ve faturalayın.',
    permissions: ['ecommerce.view'],
    route: '/ecommerce',
    mobileRoute: '/ecommerce',
    minutes: 2,
    steps: [
      {
        title: 'Satış kanalını bağlayın',
        body: 'İşlemler › Görev, CRM ve İK › E-Ticaret · Satış Kanalları’nda pazaryerinin verdiği bağlantı bilgilerini girin. Ürünler, stok kodu ya da barkodla kartlarınıza eşlenir.',
      },
      {
        title: 'Siparişi hazırlayın',
        body: 'İşlemler › Görev, CRM ve İK › E-Ticaret · Siparişler’de siparişi hazırlamaya alın, takip numarasıyla kargoya verin ve Faturaya dönüştür’e dokunun.',
      },
    ],
  },
  {
    key: 'crm',
    title: 'CRM ve iletişim',
    summary: 'Fırsatları, müşteri ziyaretlerini ve mesajları bir arada yürütün.',
    permissions: ['crm.view'],
    route: '/crm',
    mobileRoute: '/crm',
    minutes: 3,
    steps: [
      {
        title: 'Fırsatı izleyin',
        body: 'İşlemler › Görev, CRM ve İK › CRM · Fırsatlar’da olası satışı tutarı ve olasılığıyla kaydedin. Görüştükçe aşamasını ilerletin; beklenen gelir özette güncellenir.',
      },
      {
        title: 'Saha ziyaretini işleyin',
        body: 'İşlemler › Görev, CRM ve İK › Saha Ziyaretleri’nde günün rotasını kurun. Müşteriye varınca Müşterideyim’e dokunun, çıkarken sonucu ve notunuzu yazın.',
      },
      {
        title: 'Müşteriye yazın',
        body: 'İşlemler › Görev, CRM ve İK › Mesaj Kutusu gelen WhatsApp, Messenger ve Instagram mesajlarını toplar. Toplu duyuru için Mail Merkezi’ni ya da SMS Merkezi’ni kullanın.',
      },
    ],
  },
  {
    key: 'service',
    title: 'Teknik servis',
    summary: 'Arızalı cihazı kabul edin, onarımı izleyin ve faturalayın.',
    permissions: ['service.view'],
    route: '/service',
    mobileRoute: '/service',
    minutes: 2,
    steps: [
      {
        title: 'Cihazı kabul edin',
        body: 'İşlemler › Görev, CRM ve İK › Servis Kayıtları’nda yeni kayıt açın. Müşteriyi, cihazı, arızayı ve söz verdiğiniz teslim tarihini yazın; seri numarasıyla geçmiş kayıtlar bulunur.',
      },
      {
        title: 'Onarımı tamamlayın',
        body: 'İşlemler › Görev, CRM ve İK › Servis Kayıtları’ndan kaydı açın; kullandığınız parçaları ve işçiliği ekleyin, durumu ilerletin. Teslimde Faturaya dönüştür’e dokunun, satırlar faturaya taşınır.',
      },
    ],
  },
  {
    key: 'hr',
    title: 'Personel, İK ve bordro',
    summary: 'Çalışan kartlarını, izinleri, puantajı ve bordroyu yönetin.',
    permissions: ['personnel.view'],
    route: '/personnel',
    mobileRoute: '/personnel',
    minutes: 3,
    steps: [
      {
        title: 'Çalışan kartı açın',
        body: 'İşlemler › Görev, CRM ve İK › Personel’de yeni çalışan ekleyin. Avans, prim, zimmet ve özlük belgeleri bu kartta toplanır.',
      },
      {
        title: 'İzin ve devamı izleyin',
        body: 'İşlemler › Görev, CRM ve İK › İzinlerim’de bekleyen talepleri onaylayın. Puantaj ekranında her çalışanın ay içindeki devamını, raporunu ve fazla mesaisini işleyin.',
      },
      {
        title: 'Bordroyu hazırlayın',
        body: 'Puantaj bitince İşlemler › Görev, CRM ve İK › Bordro’da dönemi seçip hesaplatın. Tutarları denetleyip onaylayın, pusulaları çalışanlarla paylaşın.',
      },
    ],
  },
  {
    key: 'tasks',
    title: 'Görevler ve onaylar',
    summary: 'İşleri paylaşın, onay bekleyenleri ve masrafları sonuçlandırın.',
    route: '/tasks',
    mobileRoute: '/tasks',
    minutes: 2,
    steps: [
      {
        title: 'Görev verin ve izleyin',
        body: 'İşlemler › Görev, CRM ve İK › Görevlerim’de size atananları görün, yeni görev açıp bir arkadaşınıza verin. Ekip Panosu aynı görevleri durumlarına göre sütunlarda gösterir.',
      },
      {
        title: 'Onayları bekletmeyin',
        body: 'İşlemler › Görev, CRM ve İK › Onaylar’da kararınızı bekleyen sipariş, fatura ve ödemeler durur. Onaylayın ya da nedenini yazarak reddedin.',
      },
      {
        title: 'Masrafınızı bildirin',
        body: 'İşlemler › Görev, CRM ve İK › Masraf Beyanı’nda fişin fotoğrafını çekin, tutarı ve kategoriyi girip onaya gönderin. Onaylanan masraf ödenince gidere işlenir.',
      },
    ],
  },
  {
    key: 'mobile',
    title: 'Mobil uygulamayı verimli kullanma',
    summary: 'Barkod okutun, internet yokken çalışın ve uygulamayı kendinize göre düzenleyin.',
    mobileRoute: '/(tabs)/scan',
    minutes: 2,
    steps: [
      {
        title: 'Barkodla çalışın',
        body: 'Tara sekmesi ürünü barkod ya da QR koduyla bulur. Tara › Fiyat Sor fiyatı ve stoğu gösterir; sayım ve transfer de buradan açılır. El terminali ve Bluetooth okuyucu da çalışır.',
      },
      {
        title: 'İnternet yokken sürdürün',
        body: 'Daha önce açtığınız listeler bağlantısız da görünür. Yeni cari, tahsilat, satış belgesi ve masraf cihazda saklanır; bağlantı gelince kendiliğinden gönderilir.',
        tip: 'Gönderilmeyi bekleyenleri Menü › Yönetim › Çevrimdışı ve Bekleyen İşlemler’de görürsünüz.',
      },
      {
        title: 'Varsayılanlarınızı seçin',
        body: 'Menü › Görünüm ve Kişiselleştirme’de depo, kasa, fatura vadesi ve fiyat seviyesini bir kez belirleyin. Yeni kayıtlar bunlarla dolu açılır.',
      },
    ],
  },
  {
    key: 'security',
    title: 'Güvenlik, yedek ve gizlilik',
    summary: 'Hesabınızı koruyun, verinizi yedekleyin ve haklarınızı bilin.',
    route: '/settings/security',
    mobileRoute: '/security',
    minutes: 3,
    steps: [
      {
        title: 'İki adımlı girişi açın',
        body: 'Menü › Güvenlik’te İki adımlı giriş’i kurun. Girişte şifrenize ek olarak doğrulayıcı uygulamadaki kod istenir. Kurtarma kodlarını telefonunuzdan ayrı bir yerde saklayın.',
      },
      {
        title: 'Açık oturumları denetleyin',
        body: 'Menü › Güvenlik hesabınızın açık olduğu cihazları listeler. Tanımadığınız bir oturumu hemen kapatın ve şifrenizi değiştirin. Telefonunuzda biyometrik kilidi de açabilirsiniz.',
      },
      {
        title: 'Verinizi yedekleyin',
        body: 'Yöneticiler Menü › Yönetim › Veri Yedekleme’den şirket verisini Excel dosyası olarak indirebilir ya da haftalık veya aylık yedeğin e-postayla gelmesini sağlayabilir.',
      },
      {
        title: 'Kişisel verinizi yönetin',
        body: 'Menü › Profil’de bilgilerinizi güncelleyebilir, gizlilik metinlerini okuyabilir ve hesabınızı silebilirsiniz. Şirkete ait ticari kayıtlar yasal süre boyunca şirkette kalır.',
      },
    ],
  },
  {
    key: 'finish',
    title: 'Eğitim tamam: sonraki adımlar',
    summary: 'İlk gerçek kaydınızı girin ve yardımı nerede bulacağınızı öğrenin.',
    route: '/home',
    mobileRoute: '/',
    minutes: 1,
    steps: [
      {
        title: 'Küçük bir kayıtla başlayın',
        body: 'Ana Sayfa › Yeni cari ile bir kart açın, ona bir teklif hazırlayın. Taslaklar stoğu ve bakiyeyi değiştirmez; rahatça deneyip silebilirsiniz.',
      },
      {
        title: 'Yardım her zaman yakında',
        body: 'Menü › Eğitim Modu’ndan istediğiniz bölüme geri dönün. Bir ekranı bulamazsanız Menü › Tüm Ekranlar’da arayın; yetki gerektiren konularda şirketinizin yöneticisine danışın.',
      },
    ],
  },
]);

/**
 * Indexing with number gives the element type of the array. As course returns one Chapter type for
 * the whole list, this is a single shape and not a separate type for each entry: permissions and
 * mobileRoute carry the unions of all entries, and testing key does not narrow either of them. Use
 * key to tell chapters apart, as a page is no identity: 'welcome' and 'finish' both lead to '/' in
 * the app and '/home' on the web. The web route may be undefined, as it is for the 'mobile'
 * chapter.
 */
export type TrainingChapter = (typeof TRAINING_CHAPTERS)[number];
/**
 * The permissions field is optional, so its type includes undefined; NonNullable takes that away
 * before number picks the element type. The result is the union of the permissions named in the
 * chapters, with repeats merged: 'sales.view' stands in three chapters and counts once. A
 * permission first used in a new chapter joins the union by itself, and one that no chapter names
 * any more drops out, so a caller still passing it as a literal of this type stops compiling. The
 * type covers the permissions of the course, which need not be all those of the application.
 */
export type TrainingPermission = NonNullable<TrainingChapter['permissions']>[number];
