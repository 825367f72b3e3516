/*
 * Holds the constants and permission presets for API keys, and the schema that a request for a new
 * key has to pass. The presets are plain data that the schema doesn't consult, so a request may
 * list other permissions than theirs.
 */
import { isoDateSchema } from './common';
import { schema } from './common/schema';
import { z } from './common/zod';

/** The header in which outside software presents its key. */
export const API_KEY_HEADER = 'x-api-key';

/** How every issued key begins. */
export const API_KEY_PREFIX = 'klv_';

/** Ready sets of permissions for the usual kinds of outside software. */
export const API_KEY_PRESETS = [
  {
    key: 'catalog',
    label: 'Ürün ve stok okuma (e-ticaret sitesi, pazaryeri aracısı)',
    permissions: ['product.view', 'warehouse.view', 'warehouse.viewStock', 'stock.movementView'],
  },
  {
    key: 'orders',
    label: 'Sipariş ve fatura yazma',
    permissions: [
      'currentAccount.view',
      'currentAccount.create',
      'sales.view',
      'sales.manage',
      'ecommerce.view',
      'ecommerce.manage',
    ],
  },
  {
    key: 'accounts',
    label: 'Cari ve bakiye okuma',
    permissions: ['currentAccount.view', 'currentAccount.viewBalance', 'currentAccount.viewStatement'],
  },
  {
    key: 'accounting',
    label: 'Muhasebe raporları (mali müşavir)',
    permissions: ['accounting.view', 'financeReport.view', 'sales.view', 'purchase.view', 'cash.view'],
  },
] as const satisfies readonly { key: string; label: string; permissions: readonly string[] }[];

/**
 * Texts are trimmed before they are measured, so a name of one letter and two spaces fails the
 * minimum of 2. Permissions are checked here only by length and number, and the expiry may be null
 * or absent.
 */
export const createApiKeyRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2, 'Anahtar adı en az 2 karakter olmalıdır.').max(120),
    permissions: z.array(z.string().trim().min(3).max(80)).min(1, 'En az bir yetki seçilmelidir.').max(200),
    expiresAt: isoDateSchema.nullish(),
  }),
);
export type CreateApiKeyRequest = z.input<typeof createApiKeyRequestSchema>;
