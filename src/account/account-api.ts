import { apiClient, createQueries, publicCall } from '@/data';
import type {
  AcceptInvitationRequest,
  ForgotPasswordRequest,
  RegisterRequest,
  ResetPasswordRequest,
  VerifyEmailRequest,
} from '@/domain';
import { z } from '@/domain/core/common/zod';

/** The calls of people who have no session: they are joining, or have lost their password. */
export const accountApi = {
  publicConfig: () =>
    createQueries('public:').get<{ registrationEnabled?: boolean }>('public-config', {
      ...publicCall,
      staleMs: 600_000,
    }),
  register: (request: RegisterRequest) =>
    apiClient.post<{ emailVerificationRequired?: boolean }>('auth/register', request, {
      ...publicCall,
      keyed: true,
    }),
  acceptInvitation: (request: AcceptInvitationRequest) =>
    apiClient.post<void>('invitations/accept', request, { ...publicCall, keyed: true }),
  verifyEmail: (request: VerifyEmailRequest) =>
    apiClient.post<void>('auth/verify-email', request, publicCall),
  forgotPassword: (request: ForgotPasswordRequest) =>
    apiClient.post<void>('auth/forgot-password', request, publicCall),
  resetPassword: (request: ResetPasswordRequest) =>
    apiClient.post<void>('auth/reset-password', request, publicCall),
};

/** For forms that go out just as they were typed: the service alone judges them. */
export const uncheckedSchema = <Request>() => z.custom<Request>();
