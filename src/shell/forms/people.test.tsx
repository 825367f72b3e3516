/*
 * Checks the forms about people and the work around them: staff, customers, branches, tasks,
 * service and leave. Two tables pair a way through the app with the labels to fill in and the
 * stored fields to expect, and leave the work to the shared form helpers. A third table has no
 * form to fill in; it walks to a button that changes an address at once, and compares the
 * service's records from before and after. Those rows start their own signed-in app, so no state
 * passes from one to the next through this code.
 */
import { waitFor } from '@testing-library/react-native';
import { startSignedIn } from '@/data/testing';
import { addDays } from '@/lib';
import { todayIso } from '@/ui';
import { type FormRow, tryEditedForm, tryForm } from '@/ui/form/testing';
import { type Way, walk } from '@/ui/walk';

/**
 * Forty days ahead of the day on which the tests run. The leave request starts here and ends
 * twenty days on, so its end, sixty days from today, can't fall before its start.
 */
const later = addDays(todayIso(), 40);

// Identity numbers and IBANs are fixed because made-up digits would fail their checksums. In
// 10000000146 the first, third, fifth, seventh and ninth digits add up to 2, and 7 × 2 = 14 gives
// the tenth digit, 4; the first ten add up to 6, the last digit. Order matters as well: string
// keys keep the order they are written in, and 'Para Birimi' stands before 'Risk Limiti (USD)',
// whose label names a currency.
test.each<FormRow>([
  [
    ['/personnel', 'Yeni çalışan'],
    {
      Ad: 'firstName',
      Soyad: 'lastName',
      'Sicil no (boşsa otomatik)': 'employeeNo',
      Pozisyon: 'title',
      Departman: 'department',
      Telefon: 'phone',
      'E-posta': 'email',
      'İşe giriş': 'startDate',
      'Çıkış (ayrıldıysa)': 'endDate',
      'Doğum tarihi': 'birthDate',
      'Aylık brüt ücret': 'grossSalary',
      IBAN: ['iban', 'TR330006100519786457841326'],
      'T.C. kimlik no': ['nationalId', '10000000146'],
      'Acil durumda aranacak kişi': 'emergencyContact',
      'Sistem kullanıcısı (kendi iznini talep edebilsin)': 'userId',
      Notlar: 'notes',
    },
  ],
  [
    ['/cards/departments', 'Yeni departman'],
    {
      Kod: 'code',
      'Departman adı': 'name',
      'Üst departman': 'parentId',
      Yönetici: 'managerEmployeeId',
      'Masraf merkezi kodu': 'costCenterCode',
      'Aylık gider bütçesi (₺)': 'monthlyBudget',
      Açıklama: 'description',
      Aktif: 'isActive',
    },
  ],
  [
    ['/cards/projects', 'Yeni proje'],
    {
      'Proje kodu': 'code',
      'Proje adı': 'name',
      Durum: 'status',
      'Müşteri (cari)': 'currentAccountId',
      'Proje yöneticisi': 'managerUserId',
      Başlangıç: 'startDate',
      'Bitiş (planlanan)': 'endDate',
      'Sözleşme / teklif tutarı (₺)': 'contractAmount',
      'Gider bütçesi (₺)': 'budget',
      'Konum / şantiye': 'location',
      Açıklama: 'description',
    },
  ],
  [
    ['/cards/sales-reps', 'Yeni plasiyer'],
    {
      Kod: 'code',
      'Ad soyad': 'name',
      'Bağlı kullanıcı': 'userId',
      Bölge: 'region',
      Telefon: 'phone',
      'E-posta': 'email',
      'Prim oranı (%)': 'commissionRate',
      'Prim tabanı': 'commissionBasis',
      'Aylık satış hedefi (₺)': 'monthlyTarget',
      Notlar: 'notes',
      Aktif: 'isActive',
    },
  ],
  [
    ['/current-accounts/new'],
    {
      'Hesap Türü': 'kind',
      'Cari Tipi': 'type',
      'Ad Soyad': 'name',
      'T.C. Kimlik No': ['taxIdentifier', '10000000146'],
      Grup: 'groupId',
      'Ödeme Vadesi': 'paymentTermId',
      'Para Birimi': 'currency',
      'Risk Limiti (USD)': 'riskLimit',
      Telefon: 'phone',
      'E-posta': 'email',
      IBAN: ['iban', 'TR330006100519786457841326'],
    },
  ],
  [
    ['/current-accounts/categories', 'Yeni kategori'],
    { Ad: 'name', Kod: 'code', 'Üst kategori': 'parentId' },
  ],
  [
    ['/current-accounts', 'Ada Mimarlık', 'Adres', 'Yeni Adres Ekle'],
    { 'Etiket (ör. Merkez, Depo)': 'label', 'Adres satırı': 'line1', İl: 'city', İlçe: 'district' },
  ],
  [
    ['/current-accounts', 'Ada Mimarlık', 'Kişi', 'Yeni Kişi Ekle'],
    {
      Ad: 'firstName',
      Soyad: 'lastName',
      Unvan: 'title',
      Telefon: 'phone',
      'E-posta': 'email',
      'Birincil kişi': 'isPrimary',
    },
  ],
  [['/service/fault-types', 'Yeni arıza sebebi'], { 'Arıza sebebi adı': 'name' }],
  [
    ['/settings/branches', 'Yeni şube'],
    {
      'Şube adı': 'name',
      'Şube kodu': 'code',
      İl: 'city',
      İlçe: 'district',
      Adres: 'addressLine1',
      Telefon: 'phone',
      'E-posta': 'email',
      'Şube sorumlusu': 'managerUserId',
      Notlar: 'notes',
      Aktif: 'isActive',
    },
  ],
  [
    ['/settings/custom-fields', 'Alan ekle'],
    {
      'Alan adı': 'label',
      'Anahtar (dışa aktarma ve API’de)': ['key', 'alan_1'],
      Tür: 'fieldType',
      Sıra: 'sortOrder',
      'Zorunlu alan': 'isRequired',
    },
  ],
])('what is typed in %j is stored, and shown again', tryEditedForm);

// A row may have a third element, an e-mail address, which goes to tryForm as its next argument;
// the leave request uses it, as it needs a user who is an employee. Rows without it leave that
// argument undefined. The tax on the expense is fixed at 5, since it is a part of the amount and
// can't be chosen without regard to it.
test.each<FormRow>([
  [
    ['/crm/new'],
    {
      'Fırsat başlığı': 'title',
      'Cari (varsa)': 'currentAccountId',
      'Yetkili kişi': 'contactName',
      Telefon: 'phone',
      Aşama: 'stage',
      Tutar: 'amount',
    },
  ],
  [
    ['/crm/activities', 'Görüşme ekle'],
    { Tür: 'type', Konu: 'subject', Notlar: 'notes', 'Cari (isteğe bağlı)': 'currentAccountId' },
  ],
  [['/crm/reminders', 'Hatırlatıcı ekle'], { 'Ne hatırlatılsın?': 'title', Tekrar: 'repeat', Not: 'note' }],
  [
    ['/tasks/new'],
    {
      Başlık: 'title',
      Açıklama: 'description',
      Öncelik: 'priority',
      Atanan: 'assigneeId',
      'Vade (YYYY-AA-GG, isteğe bağlı)': 'dueDate',
    },
  ],
  [
    ['/service/new'],
    {
      'Cari (varsa)': 'currentAccountId',
      Telefon: 'customerPhone',
      'Cihaz / ürün': 'deviceName',
      'Seri numarası': 'serialNumber',
      'Arıza / müşteri şikâyeti': 'complaint',
      'Teslim alınan aksesuarlar': 'accessories',
      'Söz verilen teslim (YYYY-AA-GG)': 'promisedDate',
    },
  ],
  [
    ['/personnel', 'Ayla Şahin', 'Ekle'],
    { Tür: 'type', Tutar: 'amount', Tarih: ['date', later], Açıklama: 'description' },
  ],
  [
    ['/personnel', 'Ayla Şahin', 'Zimmetler', 'Zimmet ver'],
    {
      Zimmet: 'name',
      Kategori: 'category',
      'Seri no / plaka': 'serialNumber',
      'Teslim tarihi': 'assignedAt',
    },
  ],
  [
    ['/expenses'],
    {
      Tarih: 'expenseDate',
      'Tutar (KDV dahil)': 'amount',
      'KDV tutarı (varsa)': ['taxAmount', '5'],
      Kategori: 'categoryId',
      Açıklama: 'description',
    },
  ],
  [['/current-accounts', 'Ada Mimarlık', 'Notlar'], { Not: 'content', 'Kim görebilir': 'privacyLevel' }],
  [
    ['/hr/leaves', 'İzin talebi'],
    {
      'İzin türü': 'type',
      'Başlangıç (YYYY-AA-GG)': ['startDate', later],
      'Bitiş (boşsa tek gün)': ['endDate', addDays(later, 20)],
      Açıklama: 'note',
    },
    // The owner is no employee.
    'depo@ornek.test',
  ],
])('what is typed in %j is stored', tryForm);

// Each row names the address that should come out changed and the flag it should carry: billing
// moves to 'Depo', shipping to 'Merkez'. Both objects are partial, so other fields of the address
// don't have to be listed. The two %j in the title print the way and the expected change.
test.each<[way: Way, changed: object]>([
  [
    ['/current-accounts', 'Ada Mimarlık', 'Adres', 'fatura varsayılanı yap'],
    { label: 'Depo', isDefaultBilling: true },
  ],
  [
    ['/current-accounts', 'Ada Mimarlık', 'Adres', 'sevkiyat varsayılanı yap'],
    { label: 'Merkez', isDefaultShipping: true },
  ],
])('%j leaves %j', async (way, changed) => {
  const { service } = await startSignedIn();
  // Must be taken before the walk. A Set compares objects by identity, so a record counts as
  // changed when the service holds a new object for it; one that was altered in place would be
  // filtered out below.
  const before = new Set(service.records());
  await walk(way);
  // The last press may return before the change has reached the service, so the check is repeated
  // until it holds or time runs out. One matching record is enough; others that changed along with
  // it do no harm.
  await waitFor(() =>
    expect(service.records().filter((record) => !before.has(record))).toContainEqual(
      expect.objectContaining(changed),
    ),
  );
});
