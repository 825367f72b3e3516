/** What the operators of the service ask for: customer organizations and their users. */

import { paginationQuerySchema } from './common';
import { labelled } from './common/open-table';
import { schema } from './common/schema';
import { z } from './common/zod';

/**
 * The paging fields are spread in, so both lists page by the same rules; a status other than these
 * two is refused.
 */
export const platformOrganizationListQuerySchema = schema(() =>
  z.object({ ...paginationQuerySchema.shape, status: z.enum(['active', 'suspended']).optional() }),
);
export type PlatformOrganizationListQuery = z.input<typeof platformOrganizationListQuerySchema>;

/**
 * The flag is required and goes both ways: true suspends, false lifts it. An empty body is
 * refused.
 */
export const updatePlatformOrganizationRequestSchema = schema(() => z.object({ suspended: z.boolean() }));
export type UpdatePlatformOrganizationRequest = z.input<typeof updatePlatformOrganizationRequestSchema>;

export const USER_STATUS_LABELS = labelled({
  ACTIVE: 'Aktif',
  PENDING_VERIFICATION: 'Doğrulama bekliyor',
  DISABLED: 'Kilitli',
});

export type UserStatus = keyof typeof USER_STATUS_LABELS;

/**
 * The statuses repeat the keys of USER_STATUS_LABELS by hand. A status added there has to be added
 * here too, or filtering by it fails validation.
 */
export const platformUserListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    status: z.enum(['ACTIVE', 'PENDING_VERIFICATION', 'DISABLED']).optional(),
  }),
);
/**
 * The input type describes what a caller sends, before parsing fills in or converts anything.
 */
export type PlatformUserListQuery = z.input<typeof platformUserListQuerySchema>;

export const updatePlatformUserRequestSchema = schema(() => z.object({ locked: z.boolean() }));
export type UpdatePlatformUserRequest = z.input<typeof updatePlatformUserRequestSchema>;
