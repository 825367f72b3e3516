/*
 * Validates what a new user tells about the company during onboarding. The range and goal
 * constants supply both the types and the values that the profile schema accepts, so a choice is
 * changed in one list. The request schema wraps the profile and fills in an empty one when it is
 * left out.
 */
import { schema } from './common/schema';
import { optionalText } from './common/texts';
import { z } from './common/zod';

export const EMPLOYEE_RANGES = ['1-5', '6-20', '21-50', '51-200', '200+'] as const;
export type EmployeeRange = (typeof EMPLOYEE_RANGES)[number];

export type OnboardingGoalKey =
  'currentAccounts' | 'inventory' | 'sales' | 'finance' | 'vehicles' | 'reporting';

/**
 * The annotation keeps out unknown keys but does not demand all of them: a key added to the union
 * alone is still refused by the profile schema, which reads this list.
 */
export const ONBOARDING_GOALS: readonly { key: OnboardingGoalKey; label: string }[] = [
  { key: 'currentAccounts', label: 'Cari hesap ve bakiye takibi' },
  { key: 'inventory', label: 'Stok ve depo yönetimi' },
  { key: 'sales', label: 'Teklif, sipariş ve fatura' },
  { key: 'finance', label: 'Kasa, tahsilat ve ödemeler' },
  { key: 'vehicles', label: 'Servis araçları ve saha stoku' },
  { key: 'reporting', label: 'Raporlar ve yönetici özeti' },
];

/**
 * The cap on goals equals the length of the list, 6 now. It counts entries, not distinct goals, so
 * a repeated goal passes while seven entries fail.
 */
export const onboardingProfileSchema = schema(() =>
  z.object({
    sector: optionalText(100),
    employeeRange: z.enum(EMPLOYEE_RANGES).optional(),
    city: optionalText(60),
    phone: optionalText(30),
    goals: z
      .array(z.enum(ONBOARDING_GOALS.map(({ key }) => key)))
      .max(ONBOARDING_GOALS.length)
      .optional(),
    referral: optionalText(100),
  }),
);
export type OnboardingProfile = z.infer<typeof onboardingProfileSchema>;

export const completeOnboardingRequestSchema = schema(() =>
  z.object({ profile: onboardingProfileSchema.default({}) }),
);
/**
 * The input type, so callers may omit `profile`; the default replaces undefined only, and null is
 * refused.
 */
export type CompleteOnboardingRequest = z.input<typeof completeOnboardingRequestSchema>;
