import {
  AppError,
  acceptInvitationRequestSchema,
  forgotPasswordRequestSchema,
  registerRequestSchema,
  resetPasswordRequestSchema,
  verifyEmailRequestSchema,
} from '@/domain';
import type { ServiceRecords } from '../records';
import type { RequestContext } from '../request';
import { allowAnyone, get, post } from '../route';
import type { Stored } from '../store';
import type { User } from './auth';
import type { Membership } from './tenants';

export type SignUpRules = { registrationEnabled: boolean; emailVerificationRequired: boolean };

/** A mail is known by its link, an address within the app. */
export type Mail = { to: string; subject: string; link: string };

/** What a mailed link is good for, once. Its id is the token, known to none but the reader of the mail. */
export type MailedLink = { screen: 'verify-email' | 'reset-password' | 'accept-invitation'; userId: string };

const subjects: Record<MailedLink['screen'], string> = {
  'verify-email': 'E-posta adresinizi doğrulayın',
  'reset-password': 'Şifrenizi sıfırlayın',
  'accept-invitation': 'Kelvora’ya davet edildiniz',
};

function mailLink(service: ServiceRecords, screen: MailedLink['screen'], { id, email }: Stored<User>) {
  const token = service.mailedLinks.create({ screen, userId: id }).id;
  service.send({ to: email, subject: subjects[screen], link: `/${screen}?token=${token}` });
}

function redeem({ mailedLinks, users }: ServiceRecords, screen: MailedLink['screen'], token: string) {
  const link = mailedLinks.find(token);
  if (link?.screen !== screen) {
    throw new AppError('TOKEN_INVALID', 'Bağlantı geçersiz, süresi dolmuş ya da daha önce kullanılmış.');
  }
  mailedLinks.delete(token);
  return users.get(link.userId);
}

const userWith = ({ users }: ServiceRecords, email: string) =>
  users.all().find((user) => user.email === email.toLowerCase());

export const newUser = { twoFactorEnabled: false, isPlatformAdmin: false };

/** Makes somebody a member who chooses a password, and gives a name, by the link in the mail. */
export function invite(service: ServiceRecords, email: string, membership: Omit<Membership, 'userId'>) {
  const user = service.users.create({
    ...newUser,
    email,
    firstName: '',
    lastName: '',
    status: 'PENDING_VERIFICATION',
  });
  service.memberships.create({ ...membership, userId: user.id });
  mailLink(service, 'accept-invitation', user);
}

/** Somebody without an account, who may repeat a request: its answer tells nothing about anybody. */
const newcomer = ({ operations }: RequestContext) => ({ operations });

export const signUpRoutes = [
  get('public-config', allowAnyone, ({ service }) => ({
    registrationEnabled: service.signUp.registrationEnabled,
  })),
  post('auth/register', newcomer, ({ service, body }) => {
    const { registrationEnabled, emailVerificationRequired } = service.signUp;
    if (!registrationEnabled) throw new AppError('FORBIDDEN', 'Yeni hesap oluşturma kapalı.', 403);
    const { email, password, firstName, lastName, organizationName } = body(registerRequestSchema);
    if (userWith(service, email)) {
      throw new AppError('ALREADY_EXISTS', 'Bu e-posta adresiyle açılmış bir hesap var.', 409);
    }
    const user = service.users.create({
      ...newUser,
      email: email.toLowerCase(),
      firstName,
      lastName,
      status: emailVerificationRequired ? 'PENDING_VERIFICATION' : 'ACTIVE',
    });
    service.auth.setPassword([user.id], password);
    service.organizations.create({ name: organizationName, ownerId: user.id });
    if (emailVerificationRequired) mailLink(service, 'verify-email', user);
    return { emailVerificationRequired };
  }),
  post('auth/verify-email', allowAnyone, ({ service, body }) => {
    const user = redeem(service, 'verify-email', body(verifyEmailRequestSchema).token);
    service.users.update(user.id, { status: 'ACTIVE' });
  }),
  post('auth/forgot-password', allowAnyone, ({ service, body }) => {
    const user = userWith(service, body(forgotPasswordRequestSchema).email);
    if (!user || user.status === 'DISABLED') return;
    // Whoever was invited has no name yet, and no password to forget.
    mailLink(service, user.firstName ? 'reset-password' : 'accept-invitation', user);
  }),
  post('auth/reset-password', allowAnyone, ({ service, body }) => {
    const { token, password } = body(resetPasswordRequestSchema);
    const user = redeem(service, 'reset-password', token);
    service.auth.setPassword([user.id], password);
    service.auth.endAll(user.id);
    // The mail has reached its owner, be the one sent after the sign-up lost.
    if (user.status === 'PENDING_VERIFICATION') service.users.update(user.id, { status: 'ACTIVE' });
  }),
  post('invitations/accept', newcomer, ({ service, body }) => {
    const { token, password, firstName, lastName } = body(acceptInvitationRequestSchema);
    const user = redeem(service, 'accept-invitation', token);
    service.users.update(user.id, { firstName, lastName, status: 'ACTIVE' });
    service.auth.setPassword([user.id], password);
  }),
];
