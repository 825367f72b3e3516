/*
 * Describes the bodies of the account requests, from registration and sign-in through second
 * factor, profile and invitations to deletion, and tells a second-factor challenge apart from
 * other sign-in answers. The shared e-mail, phone and strong password rules come from the common
 * schemas, while tokens only have to be non-empty. The exported request types are the input side
 * of their schemas, so a form may hold text that parsing will still trim or rewrite.
 */
import { turkishUpperCase } from '@/lib';
import { emailSchema, strongPasswordSchema, trPhoneSchema } from './common';
import { withoutSpaces } from './common/identifiers';
import { id, schema } from './common/schema';
import { z } from './common/zod';

/** Passwords and tokens are taken as they come, blanks around them included. */
const secret = () => z.string().min(1);
/**
 * Trimming comes before the length check, so a name of blanks alone is refused.
 */
const trimmedName = () => z.string().trim().min(1);

export const registerRequestSchema = schema(() =>
  z.object({
    email: emailSchema,
    password: strongPasswordSchema,
    firstName: trimmedName(),
    lastName: trimmedName(),
    organizationName: z.string().trim().min(2),
  }),
);
export type RegisterRequest = z.input<typeof registerRequestSchema>;

/**
 * Sign-in asks only for a non-empty password: the strong rule here would lock out an invited user
 * whose password is "abcdefgh".
 */
export const loginRequestSchema = schema(() => z.object({ email: emailSchema, password: secret() }));
export type LoginRequest = z.input<typeof loginRequestSchema>;

export const forgotPasswordRequestSchema = schema(() => z.object({ email: emailSchema }));
export type ForgotPasswordRequest = z.input<typeof forgotPasswordRequestSchema>;

export const resetPasswordRequestSchema = schema(() =>
  z.object({ token: secret(), password: strongPasswordSchema }),
);
export type ResetPasswordRequest = z.input<typeof resetPasswordRequestSchema>;

export const verifyEmailRequestSchema = schema(() => z.object({ token: secret() }));
export type VerifyEmailRequest = z.input<typeof verifyEmailRequestSchema>;

/**
 * An absent token passes, but an empty one is refused.
 */
export const refreshRequestSchema = schema(() => z.object({ refreshToken: secret().optional() }));
export type RefreshRequest = z.input<typeof refreshRequestSchema>;

/** Six digits from the authenticator, or a recovery code of two groups of five. */
export const twoFactorCodeSchema = schema(() =>
  z
    .string()
    .overwrite((text) => withoutSpaces(text).toUpperCase())
    .regex(/^(\d{6}|[A-Z0-9]{5}-?[A-Z0-9]{5})$/, 'Geçersiz doğrulama kodu.'),
);

export const loginTwoFactorRequestSchema = schema(() =>
  z.object({ challengeToken: secret(), code: twoFactorCodeSchema }),
);
export type LoginTwoFactorRequest = z.input<typeof loginTwoFactorRequestSchema>;

/** Only the authenticator can switch the second factor on: there are no recovery codes yet. */
export const enableTwoFactorRequestSchema = schema(() =>
  z.object({
    code: z
      .string()
      .overwrite(withoutSpaces)
      .regex(/^\d{6}$/, 'Kod 6 haneli olmalıdır.'),
  }),
);
export type EnableTwoFactorRequest = z.input<typeof enableTwoFactorRequestSchema>;

/**
 * Takes a recovery code as well as six digits, so the factor can be switched off without the
 * authenticator.
 */
export const disableTwoFactorRequestSchema = schema(() =>
  z.object({ password: secret(), code: twoFactorCodeSchema }),
);
export type DisableTwoFactorRequest = z.input<typeof disableTwoFactorRequestSchema>;

export const regenerateRecoveryCodesRequestSchema = schema(() => z.object({ code: twoFactorCodeSchema }));
export type RegenerateRecoveryCodesRequest = z.input<typeof regenerateRecoveryCodesRequestSchema>;

/**
 * An absent field passes and stays absent, yet a name that is sent must still hold more than
 * blanks.
 */
export const updateProfileRequestSchema = schema(() =>
  z.object({
    firstName: trimmedName().optional(),
    lastName: trimmedName().optional(),
    phone: trPhoneSchema.optional(),
    locale: z.enum(['tr', 'en']).optional(),
    timezone: z.string().trim().optional(),
  }),
);
export type UpdateProfileRequest = z.input<typeof updateProfileRequestSchema>;

export const inviteUserRequestSchema = schema(() =>
  z.object({ email: emailSchema, roleId: id(), companyId: id().optional() }),
);
export type InviteUserRequest = z.input<typeof inviteUserRequestSchema>;

/**
 * The password needs eight characters of any kind, which is looser than at registration or reset.
 * It isn't trimmed, so blanks count towards the eight.
 */
export const acceptInvitationRequestSchema = schema(() =>
  z.object({
    token: secret(),
    password: z.string().min(8),
    firstName: trimmedName(),
    lastName: trimmedName(),
  }),
);
export type AcceptInvitationRequest = z.input<typeof acceptInvitationRequestSchema>;

/**
 * The last word has a dotted capital İ. Both the comparison and the message below use this
 * constant, so what the user is told to type is what gets checked.
 */
export const ACCOUNT_DELETION_PHRASE = 'HESABIMI SİL';

export const ACCOUNT_DELETION_EFFECTS: readonly string[] = [
  'Adınız, e-postanız, telefonunuz ve profil fotoğrafınız kalıcı olarak silinir; e-posta adresinizle bir daha giriş yapılamaz.',
  'Tüm cihazlardaki oturumlarınız kapatılır, bildirim kayıtlarınız ve kişisel tercihleriniz silinir.',
  'Üyesi olduğunuz şirketlerden çıkarılırsınız.',
  'Şirkete ait ticari kayıtlar (fatura, stok, cari hareket vb.) şirketin yasal saklama yükümlülüğü nedeniyle şirkette kalır; bu kayıtlarda adınızın yerine “Silinmiş kullanıcı” görünür.',
];

/**
 * Turkish capitals are needed for the comparison: the plain `toUpperCase` turns "sil" into "SIL",
 * which would never equal "SİL". The capitals serve the check only, so " hesabımı sil " comes out
 * of parsing trimmed but still in small letters.
 */
export const deleteAccountRequestSchema = schema(() =>
  z.object({
    password: z.string().min(1, 'Şifrenizi girin.'),
    confirmation: z
      .string()
      .trim()
      .refine(
        (text) => turkishUpperCase(text) === ACCOUNT_DELETION_PHRASE,
        `Onay için "${ACCOUNT_DELETION_PHRASE}" yazın.`,
      ),
  }),
);
export type DeleteAccountRequest = z.input<typeof deleteAccountRequestSchema>;

/** What a sign-in answers when the account asks for a second factor. */
export type TwoFactorChallenge = { twoFactorRequired: true; challengeToken: string };

/**
 * Compares with `true` itself, so the text "true" or a missing flag leaves the answer an ordinary
 * one.
 */
export const isTwoFactorChallenge = (answer: object): answer is TwoFactorChallenge =>
  'twoFactorRequired' in answer && answer.twoFactorRequired === true;
