/*
 * Describes the feature modules of a company: the switches as a stored record and as a change, the
 * catalog with labels and requirements, and a check that no module is on without the ones it
 * needs. The two schemas are built from the same two groups of switches and differ only in how
 * they treat a missing later one. Neither schema looks at requirements, so a caller that wants
 * them kept has to run `findModuleDependencyViolation` on the switches as well.
 */
import { schema } from './common/schema';
import { z } from './common/zod';

/** The switches that every record holds; the later ones may be missing from older records. */
const firstSwitches = () => ({
  currentAccounts: z.boolean(),
  inventory: z.boolean(),
  vehicles: z.boolean(),
  sales: z.boolean(),
  finance: z.boolean(),
});

/**
 * The rule is a parameter so that both schemas share one list of keys: the record passes a default
 * of true, the change passes an optional flag.
 */
const laterSwitches = <T extends z.ZodType>(rule: T) => ({
  accounting: rule,
  edocument: rule,
  retail: rule,
  ecommerce: rule,
  production: rule,
  service: rule,
  crm: rule,
  hr: rule,
  onlinePayments: rule,
  apiAccess: rule,
});

/** Which feature modules a company has switched on. */
export const companyModulesSchema = schema(() =>
  z.object({ ...firstSwitches(), ...laterSwitches(z.boolean().default(true)) }),
);
export type CompanyModules = z.infer<typeof companyModulesSchema>;
export type CompanyModuleKey = keyof CompanyModules;

/**
 * There is no default here: a later switch that the sender left out stays absent from the result
 * instead of turning into true, so it can be told from one that was switched on. The first five
 * must be sent every time.
 */
export const companyModulesUpdateSchema = schema(() =>
  z.object({ ...firstSwitches(), ...laterSwitches(z.boolean().optional()) }),
);
export type UpdateCompanyModulesRequest = z.input<typeof companyModulesUpdateSchema>;

/**
 * Typed as the full record, so a switch added to the schemas does not compile until it has a value
 * here. The catalog below is a plain list and gets no such check.
 */
export const DEFAULT_COMPANY_MODULES: CompanyModules = {
  currentAccounts: true,
  inventory: true,
  vehicles: true,
  sales: true,
  finance: true,
  accounting: true,
  edocument: true,
  retail: true,
  ecommerce: true,
  production: true,
  service: true,
  crm: true,
  hr: true,
  onlinePayments: true,
  apiAccess: true,
};

export type CompanyModuleDef = {
  key: CompanyModuleKey;
  label: string;
  description: string;
  /** The modules that must be on while this one is on. */
  requires: readonly CompanyModuleKey[];
};

/**
 * The order counts, because the dependency check reports the first hit. Each module stands after
 * the ones it requires. Only direct needs are listed: `edocument` names `sales`, and `sales` in
 * turn names `currentAccounts`.
 */
export const COMPANY_MODULES: readonly CompanyModuleDef[] = [
  {
    key: 'currentAccounts',
    label: 'Cari Hesaplar',
    description: 'Cari kartlar, bakiye, ekstre, mutabakat',
    requires: [],
  },
  {
    key: 'inventory',
    label: 'Stok ve Depo',
    description: 'Ürünler, depolar, hareketler, transfer, sayım, fiyat listeleri',
    requires: [],
  },
  {
    key: 'vehicles',
    label: 'Araç Stoğu',
    description: 'Servis araçları, araç stok kontrolü, QR etiketleri',
    requires: ['inventory'],
  },
  {
    key: 'sales',
    label: 'Satış ve Alış',
    description: 'Teklif, sipariş, satış/alış faturası ve iadeler',
    requires: ['currentAccounts'],
  },
  {
    key: 'finance',
    label: 'Kasa ve Banka',
    description: 'Kasa/banka hesapları, tahsilat, ödeme, virman, masraf',
    requires: ['currentAccounts'],
  },
  {
    key: 'accounting',
    label: 'Resmî Muhasebe',
    description: 'Hesap planı, yevmiye, defteri kebir, mizan, muhasebeleştirme',
    requires: ['finance'],
  },
  {
    key: 'edocument',
    label: 'e-Belge',
    description: 'e-Fatura, e-Arşiv ve e-İrsaliye gönderimi ve gelen kutusu',
    requires: ['sales'],
  },
  {
    key: 'retail',
    label: 'Perakende (POS)',
    description: 'Hızlı satış ekranı, gün sonu, perakende raporları',
    requires: ['inventory', 'sales'],
  },
  {
    key: 'ecommerce',
    label: 'E-Ticaret ve Pazaryeri',
    description: 'Trendyol, Hepsiburada, n11, Amazon sipariş ve stok senkronu',
    requires: ['inventory', 'sales'],
  },
  {
    key: 'production',
    label: 'Üretim',
    description: 'Reçete, üretim emri, malzeme ihtiyacı',
    requires: ['inventory'],
  },
  {
    key: 'service',
    label: 'Teknik Servis',
    description: 'Servis kayıtları, cihazlar, arıza türleri, servis raporu',
    requires: [],
  },
  {
    key: 'crm',
    label: 'CRM ve İletişim',
    description: 'Fırsatlar, aktiviteler, hedefler, toplu SMS/e-posta kampanyaları',
    requires: ['currentAccounts'],
  },
  {
    key: 'hr',
    label: 'Personel ve İK',
    description: 'Personel kartları, zimmet, izin, puantaj',
    requires: [],
  },
  {
    key: 'onlinePayments',
    label: 'Online Tahsilat',
    description: 'Sanal POS, ödeme linki, düzenli tahsilat',
    requires: ['finance'],
  },
  {
    key: 'apiAccess',
    label: 'Web Servis (API)',
    description: 'Dış sistemlerin API anahtarıyla bağlanması',
    requires: [],
  },
];

/** Labels of a module that is on and of one that it needs and lacks. */
export type ModuleDependencyViolation = { module: string; requires: string };

/** The first module, in catalog order, that is on while one that it needs is off. */
export function findModuleDependencyViolation(
  switches: Partial<CompanyModules>,
): ModuleDependencyViolation | null {
  for (const module of COMPANY_MODULES) {
    // An absent switch counts as off, here and among the requirements. An empty object therefore
    // passes, while `{ accounting: true }` alone is reported as lacking `finance`, so a partial
    // change has to be merged into the stored switches first.
    if (!switches[module.key]) continue;
    const missing = module.requires.find((key) => !switches[key]);
    // When nothing is missing, `missing` is undefined, no entry matches it and the loop goes on. A
    // required key needs its own catalog entry for the same reason: without one its absence would
    // not be reported.
    const required = COMPANY_MODULES.find(({ key }) => key === missing);
    if (required) return { module: module.label, requires: required.label };
  }
  return null;
}
