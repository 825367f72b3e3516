/*
 * Checks that the company's settings screens store what is typed into them, from tax details and
 * document series to payments, API keys and automations. The rows give the way to a form and tie
 * its labels to stored fields, and tryForm does the filling in and the comparing. Nothing is
 * shared between the rows.
 */
import { addDays } from '@/lib';
import { todayIso } from '@/ui';
import { type FormRow, tryForm } from '@/ui/form/testing';

// The document series get six different entries, ABC to ABH, so a series saved under the wrong
// kind of document would be noticed. Dotted names reach into nested settings, such as
// config.defaultRegion. In the automation row 'Ne yapılsın' is fixed to CREATE_TASK and stands
// before the task's title and due days, which belong to that action. The key's expiry is counted
// from today, so it doesn't run out as time passes.
test.each<FormRow>([
  [
    ['/settings/company'],
    {
      'Şirket adı': 'name',
      'Vergi numarası': ['taxIdentifier', '10000000146'],
      'Vergi dairesi': 'taxOffice',
    },
  ],
  [
    ['/retail/settings'],
    {
      'Satış deposu': 'warehouseId',
      'Nakit kasası': 'cashAccountId',
      'Kart / POS bankası (isteğe bağlı)': 'cardAccountId',
      'Varsayılan müşteri (boşsa “Perakende Müşteri” oluşturulur)': 'defaultCustomerId',
    },
  ],
  [
    ['/e-documents/settings'],
    {
      'Cadde / sokak': 'street',
      'Bina no': 'buildingNumber',
      İlçe: 'district',
      İl: 'city',
      'Posta kodu': 'postalCode',
      Telefon: 'phone',
      'E-posta': 'email',
      'Web sitesi': 'website',
      'MERSİS no': 'mersisNo',
      'Ticaret sicil no': 'tradeRegistryNo',
      'Şirket e-Fatura (ve e-İrsaliye) mükellefidir': 'eInvoiceRegistered',
      'e-Fatura': ['series.EFATURA', 'ABC'],
      'e-Arşiv Fatura': ['series.EARSIV', 'ABD'],
      'e-İhracat Faturası': ['series.EIHRACAT', 'ABE'],
      'e-İrsaliye': ['series.EIRSALIYE', 'ABF'],
      'e-Serbest Meslek Makbuzu': ['series.ESMM', 'ABG'],
      'e-Müstahsil Makbuzu': ['series.EMUSTAHSIL', 'ABH'],
    },
  ],
  [
    ['/settings/payments'],
    {
      Sağlayıcı: 'provider',
      'Mağaza no (merchant_id)': null,
      'Mağaza parola (merchant_key)': null,
      'Mağaza gizli anahtar (merchant_salt)': null,
      'Tahsilatların gireceği banka hesabı': 'cashAccountId',
      'En fazla taksit': 'maxInstallment',
      'Test modu': 'testMode',
      'Online ödeme açık': ['isEnabled', 'false'],
    },
  ],
  [
    ['/settings/google-maps'],
    {
      'API anahtarı (değiştirmek için girin)': 'secret',
      'Varsayılan bölge': 'config.defaultRegion',
      'İşletme Ara açık': 'isActive',
    },
  ],
  [
    ['/settings/api-keys', 'Yeni anahtar'],
    {
      Ad: 'name',
      'Son kullanma (isteğe bağlı)': ['expiresAt', addDays(todayIso(), 40)],
      'Ürün ve stok okuma (e-ticaret sitesi, pazaryeri aracısı)': null,
      'Cari ve bakiye okuma': null,
      'Sipariş ve fatura yazma': null,
      'Muhasebe raporları (mali müşavir)': null,
      'Tek tek yetki seç (4 seçili)': null,
    },
  ],
  [
    ['/settings/automations', 'Kendi kuralını yaz'],
    {
      'Kural adı': 'name',
      Alan: null,
      'Ne zaman': 'trigger',
      'Vadeye kaç gün kala': 'triggerDays',
      'Ne yapılsın': ['action', 'CREATE_TASK'],
      'Görev başlığı (boşsa otomatik)': 'actionConfig.title',
      'Görevin son tarihi (kaç gün sonra)': 'actionConfig.taskDueDays',
      'Açıklama (isteğe bağlı)': 'actionConfig.message',
      'Kural açık': 'isActive',
    },
  ],
])('what is typed in %j is stored', tryForm);
