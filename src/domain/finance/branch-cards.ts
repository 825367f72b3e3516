/*
 * Rules for the request bodies that create and change a branch card. The update rule is derived
 * from the create rule, so a field added or tightened there changes in both.
 */
import { partialOf, schema } from '../core/common/schema';
import { clearableEmail, clearableText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { cardCode, clearableId } from './field-rules';

export const branchCardRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2, 'Şube adı en az 2 karakter olmalıdır.').max(150),
    code: cardCode(),
    isHeadquarters: z.boolean().optional(),
    city: clearableText(100),
    district: clearableText(100),
    addressLine1: clearableText(255),
    phone: clearableText(32),
    email: clearableEmail(),
    managerUserId: clearableId(),
    isActive: z.boolean().optional(),
    notes: clearableText(1000),
  }),
);
export type BranchCardRequest = z.input<typeof branchCardRequestSchema>;

/**
 * A partial change: `{ phone: '' }` parses to `{ phone: null }`, which clears the phone, while a
 * field that was left out stays out and is not turned into null.
 */
export const updateBranchCardRequestSchema = schema(() => partialOf(branchCardRequestSchema));
export type UpdateBranchCardRequest = z.input<typeof updateBranchCardRequestSchema>;
