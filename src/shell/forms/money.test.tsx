/*
 * Checks form by form that what is typed into the finance, accounting and trade screens reaches
 * the stored record. Each row holds the way to a form, as a path followed by the texts to press,
 * and a map from the labels on the form to the names of the stored fields. The rows are handed to
 * one of two shared helpers: tryEditedForm for the table whose entries must also be shown again,
 * and tryForm for the table that stops at storing. The dates are worked out once, when the module
 * loads, and shared by the rows.
 */
import { addDays } from '@/lib';
import { todayIso } from '@/ui';
import { type FormRow, tryEditedForm, tryForm } from '@/ui/form/testing';

/**
 * Counted from the current day, so that the date still lies ahead whenever the tests run. With
 * today at 2026-01-10 this is 2026-01-30.
 */
const soon = addDays(todayIso(), 20);
/**
 * Twenty days after the date above, which keeps the end of a subscription behind its first
 * collection. With today at 2026-01-10 this is 2026-02-19.
 */
const later = addDays(todayIso(), 40);

// A plain name leaves the choice of entry to the helper, while a pair fixes it: 'İlk tahsilat
// tarihi' gets the date in soon and is looked for as nextRunDate. Entries are texts even for a
// switch, hence 'true' for isActive. The labels must match the form to the letter, including the
// remark in brackets, so a reworded label means a change here too. Jest puts the way into the
// test's name through %j.
test.each<FormRow>([
  [
    ['/finance/payment-subscriptions', 'Yeni düzenli tahsilat'],
    {
      Cari: 'currentAccountId',
      'Ad (müşteri görür)': 'name',
      'Tutar (TRY)': 'amount',
      Sıklık: 'frequency',
      'İlk tahsilat tarihi': ['nextRunDate', soon],
      'Bitiş tarihi (isteğe bağlı)': ['endDate', later],
      'Tarihi gelince': 'sendVia',
      'Link geçerliliği': 'linkValidDays',
      'Plan etkin': ['isActive', 'true'],
    },
  ],
])('what is typed in %j is stored, and shown again', tryEditedForm);

// Null marks a label for which no stored field is named, as with KDV on an invoice. A dotted name
// points below the record: 'lines.quantity' lies in the document's lines, and the two accounts of
// a Virman are told apart by TRANSFER_OUT and TRANSFER_IN. The same path can stand in several
// rows, because the text pressed next, such as 'Tahsilat' or 'Gider', leads to different labels.
// Where figures depend on each other they are fixed: the payment plan takes 6000 in 6 instalments,
// with the first one due on the date in soon.
test.each<FormRow>([
  [
    ['/cards/fixed-assets', 'Yeni demirbaş'],
    {
      'Demirbaş kodu': 'code',
      Adı: 'name',
      Sınıf: 'category',
      'Marka / model': 'brandModel',
      'Seri no': 'serialNumber',
      'Bulunduğu yer': 'location',
      Şube: 'branchId',
      Departman: 'departmentId',
      'Zimmetli personel': 'employeeId',
      'Edinim tarihi': 'acquisitionDate',
      'Maliyet (KDV hariç, ₺)': 'cost',
      'Fatura no': 'invoiceNumber',
      'Faydalı ömür (yıl)': ['usefulLifeYears', '7'],
      'Amortisman yöntemi': 'method',
      'Hurda değeri (₺)': 'salvageValue',
      'Kıst amortisman': 'prorateFirstYear',
      Notlar: 'notes',
    },
  ],
  [
    ['/cards/loans/new'],
    {
      Kod: 'code',
      'Kredi adı': 'name',
      Banka: 'bankName',
      'Kullanım / ödeme hesabı': 'cashAccountId',
      'Kredi tutarı (TRY)': ['principal', '120000'],
      'Yıllık faiz (%)': 'annualRate',
      'BSMV (%)': 'bsmvRate',
      'KKDF (%)': 'kkdfRate',
      Masraflar: 'fees',
      'Vade (ay)': 'termMonths',
      'Ödeme tipi': 'repayment',
      'Kullanım tarihi': 'startDate',
      'İlk taksit tarihi': 'firstDueDate',
      'Kredi tutarını hesaba giriş olarak işle': null,
    },
  ],
  [
    ['/finance/cash/new', 'Tahsilat'],
    {
      'Kayıt türü': null,
      'Tahsilat yapılan cari': 'currentAccountId',
      'Paranın girdiği hesap': 'cashAccountId',
      Tutar: 'amount',
      Tarih: 'transactionDate',
      'Açıklama (isteğe bağlı)': 'description',
    },
  ],
  [
    ['/finance/cash/new'],
    {
      'Kayıt türü': ['type', 'Ödeme'],
      'Ödeme yapılan cari': 'currentAccountId',
      'Paranın çıktığı hesap': 'cashAccountId',
      Tutar: 'amount',
      Tarih: 'transactionDate',
      'Açıklama (isteğe bağlı)': 'description',
    },
  ],
  [
    ['/finance/cash/new', 'Virman'],
    {
      'Kayıt türü': null,
      'Çıkış hesabı': 'TRANSFER_OUT.cashAccountId',
      'Giriş hesabı': 'TRANSFER_IN.cashAccountId',
      Tutar: 'amount',
      Tarih: 'transactionDate',
      'Açıklama (isteğe bağlı)': 'description',
    },
  ],
  [
    ['/finance/cash/new', 'Gider'],
    {
      'Kayıt türü': null,
      'Paranın çıktığı hesap': 'cashAccountId',
      Kategori: 'categoryId',
      Proje: 'projectId',
      'Departman (masraf merkezi)': 'departmentId',
      'Tutar (KDV dahil)': 'amount',
      KDV: null,
      Tarih: 'transactionDate',
      Açıklama: 'description',
    },
  ],
  [
    ['/finance/payment-links/new'],
    {
      Cari: 'currentAccountId',
      'Tutar (TRY)': 'amount',
      'Açıklama (müşteri görür, isteğe bağlı)': 'description',
      Geçerlilik: null,
    },
  ],
  [
    ['/finance/shipments/new'],
    {
      'Kargo firması': 'carrier',
      'Takip numarası (biliniyorsa)': 'trackingNumber',
      'Koli adedi': 'packageCount',
      Desi: 'desi',
      'Kapıda ödeme tutarı (TL)': 'codAmount',
      'Ücreti kim öder': 'payer',
      'Ad / unvan': 'receiverName',
      Telefon: 'receiverPhone',
      Adres: 'receiverAddress',
      İlçe: 'receiverDistrict',
      İl: 'receiverCity',
      'Not (etikette görünür)': 'notes',
    },
  ],
  [['/accounting/accounts', 'Alt hesap aç'], { 'Hesap kodu': ['code', '100.77'], 'Hesap adı': 'name' }],
  [
    ['/finance/cheques', 'Bosfor', 'Bankaya tahsile ver'],
    {
      Tarih: 'eventDate',
      'Tahsile verilen banka': 'cashAccountId',
      'Not (isteğe bağlı)': 'note',
    },
  ],
  [
    ['/finance/currency-rates'],
    {
      Tarih: ['rateDate', todayIso()],
      Döviz: 'currency',
      'Alış (1 birim = ? TL)': ['buying', '41.25'],
      Satış: ['selling', '42.75'],
    },
  ],
  [
    ['/current-accounts/payment-plans/new'],
    {
      'Plan türü': 'direction',
      Cari: 'currentAccountId',
      'Plan adı': 'title',
      'Toplam tutar (TRY)': ['principalAmount', '6000'],
      Peşinat: 'downPayment',
      'Taksit sayısı': ['installments.sequence', '6'],
      Sıklık: 'frequency',
      'İlk taksit vadesi': ['installments.dueDate', soon],
      'Aylık vade farkı (%)': ['interestRate', '2'],
    },
  ],
  [
    ['/settings/fiscal-periods', 'Ekle'],
    { Ad: 'name', Başlangıç: ['startDate', '2031-01-01'], Bitiş: ['endDate', '2031-12-31'] },
  ],
  [
    ['/finance/trade/new?kind=SALES_INVOICE', 'Serbest satır'],
    {
      'Şablondan doldur': null,
      Müşteri: 'currentAccountId',
      'Belge tarihi': 'documentDate',
      'Vade tarihi': 'dueDate',
      Açıklama: 'lines.description',
      Miktar: 'lines.quantity',
      'Birim fiyat': 'lines.unitPrice',
      KDV: null,
      'İskonto %': 'lines.discountRate',
      'Not (isteğe bağlı)': 'notes',
    },
  ],
  [
    ['/finance/trade/new?kind=PURCHASE_INVOICE', 'Serbest satır'],
    {
      Tedarikçi: 'currentAccountId',
      'Belge tarihi': 'documentDate',
      'Vade tarihi': 'dueDate',
      Açıklama: 'lines.description',
      Miktar: 'lines.quantity',
      'Birim fiyat': 'lines.unitPrice',
      KDV: null,
      'İskonto %': 'lines.discountRate',
      'Not (isteğe bağlı)': 'notes',
    },
  ],
  [
    ['/trade-files', 'Yeni dosya'],
    {
      'Dosya adı': 'title',
      'Tedarikçi (isteğe bağlı)': 'currentAccountId',
      'Teslim şekli (Incoterm)': 'incoterm',
      'Masraf dağıtımı': 'allocationMethod',
    },
  ],
  [
    ['/cards/loans', 'KRD0002', '4. taksiti öde'],
    {
      'Ödeme hesabı': 'cashAccountId',
      'Ödeme tarihi': 'paymentDate',
      'Gecikme bedeli': null,
    },
  ],
  [
    ['/consignments', 'Yeni konsinye dosyası'],
    { Müşteri: 'currentAccountId', 'Çıkış deposu': 'warehouseId', 'Dosya adı (isteğe bağlı)': 'title' },
  ],
])('what is typed in %j is stored', tryForm);
