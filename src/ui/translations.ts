/**
 * Holds the app's texts in Turkish and English and turns dotted keys into them. `createTranslator`
 * picks a dictionary once and returns a function that walks the key through its groups, falls back
 * to the key itself, and then fills in the variables. The Turkish texts set the shape that the
 * English ones must have.
 */
export const SUPPORTED_LOCALES = ['tr', 'en'] as const;
export type Locale = (typeof SUPPORTED_LOCALES)[number];
/**
 * Must name an entry of `dictionaries`, since an unknown language falls back to it.
 */
export const DEFAULT_LOCALE: Locale = 'tr';

/**
 * Without `as const` the values have the type string, so another language can fill the same keys
 * with other words.
 */
export const tr = {
  common: {
    appName: 'Kelvora',
    save: 'Kaydet',
    cancel: 'Vazgeç',
    delete: 'Sil',
    edit: 'Düzenle',
    create: 'Oluştur',
    search: 'Ara',
    loading: 'Yükleniyor…',
    noResults: 'Sonuç bulunamadı',
    error: 'Bir hata oluştu',
    retry: 'Tekrar dene',
    close: 'Kapat',
    yes: 'Evet',
    no: 'Hayır',
    comingSoon: 'Bu modül sonraki aşamada eklenecek',
    logout: 'Çıkış Yap',
    settings: 'Ayarlar',
    notifications: 'Bildirimler',
    profile: 'Profil',
  },
  auth: {
    loginTitle: 'Giriş Yap',
    email: 'E-posta',
    password: 'Şifre',
    loginButton: 'Giriş Yap',
    forgotPassword: 'Şifremi unuttum',
    invalidCredentials: 'E-posta veya şifre hatalı.',
    accountLocked: 'Hesabınız çok fazla başarısız deneme nedeniyle geçici olarak kilitlendi.',
    resetPasswordTitle: 'Şifre Sıfırla',
    resetPasswordSent: 'Şifre sıfırlama bağlantısı e-posta adresinize gönderildi.',
    verifyEmailTitle: 'E-postanızı Doğrulayın',
    sessionExpired: 'Oturumunuzun süresi doldu, lütfen tekrar giriş yapın.',
  },
  company: {
    selectCompany: 'Şirket Seçin',
    selectBranch: 'Şube Seçin',
    selectFiscalPeriod: 'Mali Dönem Seçin',
  },
  dashboard: {
    title: 'Genel Bakış',
    todaySales: 'Bugünkü Satış',
    receivables: 'Tahsil Edilecek',
    activeOrders: 'Aktif Sipariş',
    criticalStock: 'Kritik Stok',
    incomeExpense: 'Gelir ve Gider',
    cashFlow: 'Nakit Akışı',
    recentTransactions: 'Son İşlemler',
    quickActions: 'Hızlı İşlemler',
    noteOfTheDay: 'Günün Notu',
    notificationsSummary: 'Bildirim Özeti',
  },
  menu: {
    overview: 'Genel Bakış',
    finance: 'Finans',
    currentAccounts: 'Cari Hesaplar',
    sales: 'Satışlar',
    purchasing: 'Satın Alma',
    inventory: 'Stok',
    production: 'Üretim',
    crm: 'CRM',
    hr: 'İnsan Kaynakları',
    reports: 'Raporlar',
    settings: 'Ayarlar',
    auditLogs: 'Denetim Kayıtları',
  },
  validation: {
    required: 'Bu alan zorunludur.',
    invalidEmail: 'Geçerli bir e-posta adresi giriniz.',
  },
};

/**
 * `typeof tr` makes the compiler refuse a missing or an additional key, so a new text goes into
 * both languages at once.
 */
export const en: typeof tr = {
  common: {
    appName: 'Kelvora',
    save: 'Save',
    cancel: 'Cancel',
    delete: 'Delete',
    edit: 'Edit',
    create: 'Create',
    search: 'Search',
    loading: 'Loading…',
    noResults: 'No results found',
    error: 'Something went wrong',
    retry: 'Retry',
    close: 'Close',
    yes: 'Yes',
    no: 'No',
    comingSoon: 'This module will be added in a later phase',
    logout: 'Log out',
    settings: 'Settings',
    notifications: 'Notifications',
    profile: 'Profile',
  },
  auth: {
    loginTitle: 'Sign in',
    email: 'Email',
    password: 'Password',
    loginButton: 'Sign in',
    forgotPassword: 'Forgot password',
    invalidCredentials: 'Invalid email or password.',
    accountLocked: 'Your account is temporarily locked due to too many failed attempts.',
    resetPasswordTitle: 'Reset password',
    resetPasswordSent: 'A password reset link has been sent to your email.',
    verifyEmailTitle: 'Verify your email',
    sessionExpired: 'Your session has expired, please sign in again.',
  },
  company: {
    selectCompany: 'Select company',
    selectBranch: 'Select branch',
    selectFiscalPeriod: 'Select fiscal period',
  },
  dashboard: {
    title: 'Overview',
    todaySales: "Today's sales",
    receivables: 'Receivables',
    activeOrders: 'Active orders',
    criticalStock: 'Critical stock',
    incomeExpense: 'Income & expense',
    cashFlow: 'Cash flow',
    recentTransactions: 'Recent transactions',
    quickActions: 'Quick actions',
    noteOfTheDay: 'Note of the day',
    notificationsSummary: 'Notification summary',
  },
  menu: {
    overview: 'Overview',
    finance: 'Finance',
    currentAccounts: 'Current accounts',
    sales: 'Sales',
    purchasing: 'Purchasing',
    inventory: 'Inventory',
    production: 'Production',
    crm: 'CRM',
    hr: 'Human resources',
    reports: 'Reports',
    settings: 'Settings',
    auditLogs: 'Audit logs',
  },
  validation: {
    required: 'This field is required.',
    invalidEmail: 'Please enter a valid email address.',
  },
};

type Texts = { [name: string]: string | Texts };

/**
 * `Partial` makes a lookup possibly undefined, which the fallback to the default language relies
 * on. Nothing ties this list to `SUPPORTED_LOCALES`: a new language has to be added to both.
 */
const dictionaries: Partial<Record<string, Texts>> = { tr, en };

/**
 * Goes one level down. Only own properties count, so "menu.toString" doesn't find the inherited
 * function. Once a name is missing, or a text is reached too early as in "common.save.x", the
 * result stays undefined for the rest of the key.
 */
const step = (texts: string | Texts | undefined, name: string) =>
  typeof texts === 'object' && Object.hasOwn(texts, name) ? texts[name] : undefined;

/** Gives the texts of a language by dotted keys such as "auth.email". An unknown key stands for itself. */
export function createTranslator(locale: string) {
  // Codes have to match exactly: "de" gets the Turkish texts, and so does "en-US".
  const dictionary = dictionaries[locale] ?? dictionaries[DEFAULT_LOCALE];

  return (key: string, variables: Record<string, string | number> = {}): string => {
    // "menu.inventory" goes from the dictionary to the `menu` group and on to "Stok".
    const found = key.split('.').reduce(step, dictionary);
    // A key that ends at a group, such as "menu", finds an object and is shown as the key.
    let text = typeof found === 'string' ? found : key;
    // Runs on the fallback too, so "yok.{{ad}}" with `ad` as "x" gives "yok.x". A placeholder
    // without a variable stays in the text.
    for (const [name, value] of Object.entries(variables)) {
      // The function keeps the value literal; as a plain replacement string, "$&" would insert the
      // placeholder again.
      text = text.replaceAll(`{{${name}}}`, () => String(value));
    }
    return text;
  };
}
