/*
 * Serves the signed-in user's own account: profile, deletion, sessions and two-factor sign-in. The
 * handlers take the user from `requireUser` and not from a parameter, so a request can only name
 * things within that user's own account. Deleting the account and turning the second factor off
 * ask for the password first; enabling, disabling and renewing recovery codes ask for a code.
 * These proofs throw, so they must stand before the writes they protect.
 */
import { randomBytes } from 'node:crypto';
import { renderSVG } from 'uqr';
import {
  deleteAccountRequestSchema,
  disableTwoFactorRequestSchema,
  enableTwoFactorRequestSchema,
  regenerateRecoveryCodesRequestSchema,
  updateProfileRequestSchema,
} from '@/domain';
import { conflict, invalid } from '../http';
import type { RequestContext } from '../request';
import { get, patch, post, remove, requireUser } from '../route';
import { notFound } from '../store';

/**
 * What a handler gets after `requireUser`: the request context joined with what that guard
 * returns, among it `user`.
 */
type UserContext = RequestContext & ReturnType<typeof requireUser>;

/**
 * The Base32 alphabet, which authenticator apps expect for the secret in an `otpauth` URL.
 */
const alphabet = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567';
/**
 * 256 is a multiple of 32, so `byte % 32` favours no letter: each one comes from exactly 8 byte
 * values. An alphabet of another length could skew this. The 32 letters carry 5 bits each, 160
 * bits in all.
 */
const authenticatorKey = () => Array.from(randomBytes(32), (byte) => alphabet[byte % 32]).join('');

/**
 * Returns nothing on success; callers rely on the throw to stop them.
 */
function provePassword({ service, user }: UserContext, password: string) {
  if (!service.auth.hasPassword(user.id, password)) throw invalid('Şifre hatalı.');
}

function proveSecondFactor({ service, user }: UserContext, code: string) {
  if (!service.auth.provesSecondFactor(user.id, code)) throw invalid('Doğrulama kodu hatalı.');
}

/** What users see and change of their own account, in whichever company they are. */
export const ownAccountRoutes = [
  get('users/me', requireUser, ({ user }) => user),
  patch('users/me', requireUser, ({ service, user, body }) =>
    service.users.update(user.id, body(updateProfileRequestSchema)),
  ),
  post('users/me/delete', requireUser, (context) => {
    const { service, user, body } = context;
    // Stands before the first deletion, so a wrong password leaves the account untouched.
    provePassword(context, body(deleteAccountRequestSchema).password);
    for (const collection of [
      service.memberships,
      service.preferences,
      service.devices,
      service.notifications,
    ]) {
      // These collections share a `userId` field, which is what lets one loop clean them up.
      for (const { id, userId } of collection.all()) if (userId === user.id) collection.delete(id);
    }
    // The companies' records still name the user.
    const nobody = { email: '', firstName: 'Silinmiş', lastName: 'kullanıcı', phone: undefined };
    service.users.update(user.id, nobody);
    service.auth.endAll(user.id);
  }),

  get('sessions', requireUser, ({ service, user, sessionId }) =>
    service.auth
      .sessionsOf(user.id)
      .map(({ id, platform, ip }) => ({ id, platform, ip, isCurrent: id === sessionId })),
  ),
  remove('sessions/:id', requireUser, ({ service, user, param }) => {
    // Looked up among the user's own sessions, so the id of somebody else's is answered as not
    // found instead of being ended.
    const session = service.auth.sessionsOf(user.id).find(({ id }) => id === param('id'));
    if (!session) throw notFound();
    service.auth.end(session.id);
  }),

  get('auth/2fa', requireUser, ({ service, user }) => ({
    enabled: user.twoFactorEnabled,
    recoveryCodesRemaining: service.auth.recoveryCodesLeft(user.id),
  })),
  post('auth/2fa/setup', requireUser, ({ user }) => {
    // A user whose second factor is already on gets a conflict and no new key.
    if (user.twoFactorEnabled) throw conflict('İki adımlı giriş zaten açık.');
    const secret = authenticatorKey();
    // The address is encoded because characters such as `+` or `&` would otherwise change how the
    // URL is read.
    const otpauthUrl = `otpauth://totp/Kelvora:${encodeURIComponent(user.email)}?secret=${secret}&issuer=Kelvora`;
    // The SVG is percent-encoded, since a raw `#` would cut the data URL short.
    const qrDataUrl = `data:image/svg+xml,${encodeURIComponent(renderSVG(otpauthUrl))}`;
    return { otpauthUrl, qrDataUrl, secret };
  }),
  post('auth/2fa/enable', requireUser, (context) => {
    const { service, user, body } = context;
    // The flag is set only after a code was accepted, so nobody switches on a factor they can't
    // answer.
    proveSecondFactor(context, body(enableTwoFactorRequestSchema).code);
    service.users.update(user.id, { twoFactorEnabled: true });
    return { recoveryCodes: service.auth.renewRecoveryCodes(user.id) };
  }),
  post('auth/2fa/recovery-codes', requireUser, (context) => {
    proveSecondFactor(context, context.body(regenerateRecoveryCodesRequestSchema).code);
    return { recoveryCodes: context.service.auth.renewRecoveryCodes(context.user.id) };
  }),
  post('auth/2fa/disable', requireUser, (context) => {
    const { service, user, body } = context;
    // The body is parsed once for both proofs, and both must pass before the flag is cleared.
    const { password, code } = body(disableTwoFactorRequestSchema);
    provePassword(context, password);
    proveSecondFactor(context, code);
    service.users.update(user.id, { twoFactorEnabled: false });
  }),
];
