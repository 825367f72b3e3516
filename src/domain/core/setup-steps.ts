/*
 * Defines the steps of a company's first set-up and validates changes to its state. The step list
 * is the single source: its literal keys give the key type and the enum schema, and that schema in
 * turn limits which step a request can acknowledge. Groups and modules tie each step to a heading
 * and, for some, to a company module.
 */
import { schema } from './common/schema';
import { z } from './common/zod';
import type { CompanyModuleKey } from './company-modules';

/**
 * The keys are the permitted groups: SetupGroup is derived from them, and a step naming another
 * group does not compile.
 */
export const SETUP_GROUP_LABELS = {
  company: 'Şirket',
  brand: 'Marka ve görünüm',
  data: 'İlk kayıtlar',
} as const;

export type SetupGroup = keyof typeof SETUP_GROUP_LABELS;

/** The steps of a company's first set-up. */
export const SETUP_STEPS = [
  {
    key: 'company',
    group: 'company',
    label: 'Şirket bilgileri',
    description: 'Unvan, vergi numarası ve vergi dairesi; belgelerde kullanılır.',
    optional: false,
    module: null,
  },
  {
    key: 'logo',
    group: 'brand',
    label: 'Logolar',
    description: 'Yatay logo menüde ve belgelerde, kare simge daraltılmış menüde ve mobilde görünür.',
    optional: false,
    module: null,
  },
  {
    key: 'brand',
    group: 'brand',
    label: 'Ad, slogan ve renk',
    description: 'Panelde görünen ad, kısa slogan ve butonlardaki vurgu rengi.',
    optional: false,
    module: null,
  },
  {
    key: 'typography',
    group: 'brand',
    label: 'Yazı tipi ve boyutu',
    description: 'Gövde ve başlık yazı tipi, yazı büyüklüğü.',
    optional: false,
    module: null,
  },
  {
    key: 'layout',
    group: 'brand',
    label: 'Menü ve yerleşim',
    description: 'Menünün konumu ve rengi, köşe stili, içerik genişliği.',
    optional: true,
    module: null,
  },
  {
    key: 'modules',
    group: 'company',
    label: 'Kullanılacak modüller',
    description: 'Kullanmadığınız modülleri kapatın; menü sadeleşir.',
    optional: false,
    module: null,
  },
  {
    key: 'warehouse',
    group: 'data',
    label: 'İlk depo',
    description: 'Stok hareketleri için en az bir depo.',
    optional: false,
    module: 'inventory',
  },
  {
    key: 'cashAccount',
    group: 'data',
    label: 'Kasa veya banka hesabı',
    description: 'Tahsilat ve ödemeler için en az bir kasa/banka hesabı.',
    optional: false,
    module: 'finance',
  },
  {
    key: 'currentAccount',
    group: 'data',
    label: 'İlk cari hesap',
    description: 'Müşteri veya tedarikçi kartı.',
    optional: false,
    module: 'currentAccounts',
  },
  {
    key: 'product',
    group: 'data',
    label: 'İlk ürün',
    description: 'Ürün veya hizmet kartı.',
    optional: false,
    module: 'inventory',
  },
  {
    key: 'team',
    group: 'data',
    label: 'Ekip arkadaşı davet et',
    description: 'Çalışanlarınızı davet edin, rollerini belirleyin.',
    optional: true,
    module: null,
  },
  {
    key: 'numbering',
    group: 'company',
    label: 'Belge numaraları',
    description: 'Cari, fatura ve stok belgelerinin önek ve hane sayısı.',
    optional: true,
    module: null,
  },
] as const satisfies readonly {
  /**
   * `satisfies` checks every step against this shape without widening it, so `key` stays a union
   * of literals such as 'logo' | 'layout'. An annotation would turn SetupStepKey into plain
   * string. Duplicate keys are not caught here.
   */
  key: string;
  group: SetupGroup;
  label: string;
  description: string;
  optional: boolean;
  /**
   * The module a step belongs to, or null when it is tied to none: 'warehouse' names 'inventory',
   * while 'team' has null.
   */
  module: CompanyModuleKey | null;
}[];

export type SetupStepDef = (typeof SETUP_STEPS)[number];
export type SetupStepKey = SetupStepDef['key'];

/**
 * Built from the step list, so a new step is accepted without an edit here, and a renamed key
 * makes requests with the old one fail.
 */
export const setupStepKeySchema = schema(() => z.enum(SETUP_STEPS.map(({ key }) => key)));

/**
 * Both fields are optional on their own, so the refinement has to refuse a request with neither.
 * It compares with undefined because `dismissed: false` is a valid change. Unknown fields do not
 * count: an object holding nothing else is refused as well.
 */
export const updateSetupRequestSchema = schema(() =>
  z
    .object({
      /** Shrinks the floating set-up button; false brings it back. */
      dismissed: z.boolean().optional(),
      /** Counts a step as done without a change of data. */
      acknowledge: setupStepKeySchema.optional(),
    })
    .refine(
      ({ dismissed, acknowledge }) => dismissed !== undefined || acknowledge !== undefined,
      'Değişiklik yok.',
    ),
);
export type UpdateSetupRequest = z.input<typeof updateSetupRequestSchema>;
