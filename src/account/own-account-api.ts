import { apiPath, createQueries, createWrites } from '@/data';
import type {
  DisableTwoFactorRequest,
  EnableTwoFactorRequest,
  RegenerateRecoveryCodesRequest,
  UpdateProfileRequest,
} from '@/domain';

export type Profile = { firstName: string; lastName: string; phone?: string; email: string };

/** A place where the user is signed in. */
export type ActiveSession = { id: string; platform: string; ip?: string; isCurrent: boolean };

export type TwoFactorStatus = { enabled: boolean; recoveryCodesRemaining?: number };

/** What an authenticator app needs to know: as a link, as a picture of that link, and to be typed. */
export type TwoFactorSetup = { otpauthUrl: string; qrDataUrl: string; secret: string };

type RecoveryCodes = { recoveryCodes: string[] };

const options = { skipTenantHeaders: true };

const { get } = createQueries('own-account:');
const { post, patch, remove } = createWrites('own-account:');

/** The signed-in user's own account, the same in every company. */
export const ownAccountApi = {
  profile: () => get<Profile>('users/me', { ...options, staleMs: 0 }),
  updateProfile: (request: UpdateProfileRequest) =>
    // Lists of all areas tell who did what.
    patch<void>('users/me', request, { ...options, changes: [''] }),

  sessions: () => get<ActiveSession[]>('sessions', { ...options, staleMs: 0 }),
  endSession: (id: string) => remove<void>(apiPath`sessions/${id}`, options),

  twoFactorStatus: () => get<TwoFactorStatus>('auth/2fa', { ...options, staleMs: 0 }),
  startTwoFactorSetup: () => post<TwoFactorSetup>('auth/2fa/setup', {}, options),
  enableTwoFactor: (request: EnableTwoFactorRequest) =>
    post<RecoveryCodes>('auth/2fa/enable', request, options),
  renewRecoveryCodes: (request: RegenerateRecoveryCodesRequest) =>
    post<RecoveryCodes>('auth/2fa/recovery-codes', request, options),
  disableTwoFactor: (request: DisableTwoFactorRequest) => post<void>('auth/2fa/disable', request, options),
};
