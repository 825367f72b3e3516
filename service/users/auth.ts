import { createHmac, randomBytes, randomUUID, scryptSync, timingSafeEqual } from 'node:crypto';
import { AppError, loginRequestSchema, loginTwoFactorRequestSchema, refreshRequestSchema } from '@/domain';
import type { ServiceRecords } from '../records';
import { allowAnyone, get, post, requireUser } from '../route';
import { now, type Stored } from '../store';

export type User = {
  /** In lower case. */
  email: string;
  firstName: string;
  lastName: string;
  phone?: string;
  status: 'ACTIVE' | 'PENDING_VERIFICATION' | 'DISABLED';
  /** What an operator's lock gives back when it opens. */
  statusBeforeLock?: User['status'];
  lastLoginAt?: string;
  twoFactorEnabled: boolean;
  isPlatformAdmin: boolean;
};

/** Where somebody has signed in. */
type Client = { platform: string; ip?: string };

type Session = Client & {
  id: string;
  userId: string;
  refreshToken: string;
  /** The refresh token before, for somebody whom the answer with the present one hasn't reached. */
  last?: { refreshToken: string; renewedAt: number };
};

const lastTokenMs = 60_000;

/** The code that this service takes from every authenticator. */
const twoFactorCode = '246810';

const token = () => randomBytes(32).toString('base64url');
const recoveryCode = () => randomBytes(5).toString('hex').toUpperCase().replace(/.{5}/, '$&-');
const encoded = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
const refusal = (message: string) => new AppError('INVALID_CREDENTIALS', message, 401);

/** Less work than a service with real users would ask for, since every test starts and signs in anew. */
const hashed = (password: string, salt: Buffer) => scryptSync(password, salt, 32, { cost: 1024 });

/** Compares without telling by the time it takes how much was right. */
const same = (a: Buffer, b: Buffer) => a.length === b.length && timingSafeEqual(a, b);

/** Passwords and open sessions, kept apart from the users so that no answer can hold them. */
export class Auth {
  private readonly passwords = new Map<string, { salt: Buffer; hash: Buffer }>();
  private readonly sessions = new Map<string, Session>();
  private readonly challenges = new Map<string, string>();
  private readonly recoveryCodes = new Map<string, Set<string>>();
  private key = randomBytes(32);

  constructor(private readonly accessTokenSeconds: number) {}

  setPassword(userIds: string[], password: string) {
    const salt = randomBytes(16);
    const hash = hashed(password, salt);
    for (const userId of userIds) this.passwords.set(userId, { salt, hash });
  }

  hasPassword(userId: string, password: string): boolean {
    const stored = this.passwords.get(userId);
    return stored !== undefined && same(stored.hash, hashed(password, stored.salt));
  }

  begin(userId: string, client: Client = { platform: 'Mobil uygulama' }) {
    return this.issue({ ...client, id: randomUUID(), userId, refreshToken: token() });
  }

  sessionsOf(userId: string): Session[] {
    return [...this.sessions.values()].filter((session) => session.userId === userId);
  }

  /** Each refresh token brings the next one, and for another minute the same one again. */
  renew(refreshToken: string | undefined) {
    const sessions = [...this.sessions.values()];
    const session = sessions.find((open) => open.refreshToken === refreshToken);
    if (session) {
      const last = { refreshToken: session.refreshToken, renewedAt: Date.now() };
      return this.issue({ ...session, refreshToken: token(), last });
    }
    const renewed = sessions.find(
      ({ last }) => last && last.refreshToken === refreshToken && Date.now() - last.renewedAt < lastTokenMs,
    );
    if (!renewed) throw new AppError('TOKEN_INVALID', 'Oturum sona erdi. Yeniden giriş yapın.', 401);
    return this.issue(renewed);
  }

  end(sessionId: string) {
    this.sessions.delete(sessionId);
  }

  /** Signs the user out everywhere. */
  endAll(userId: string) {
    for (const { id } of this.sessionsOf(userId)) this.end(id);
  }

  session(accessToken: string): Session {
    const [header, payload = '', signature = ''] = accessToken.split('.');
    if (!same(Buffer.from(signature), Buffer.from(this.sign(`${header}.${payload}`)))) {
      throw new AppError('TOKEN_INVALID', 'Oturum geçersiz.', 401);
    }
    const { sid, exp }: { sid: string; exp: number } = JSON.parse(
      Buffer.from(payload, 'base64url').toString(),
    );
    const session = this.sessions.get(sid);
    if (!session || exp * 1000 <= Date.now())
      throw new AppError('TOKEN_EXPIRED', 'Oturum süresi doldu.', 401);
    return session;
  }

  /** From now on no access token given before is good; the refresh tokens are. */
  expireAccessTokens() {
    this.key = randomBytes(32);
  }

  challenge(userId: string): string {
    const challenge = token();
    this.challenges.set(challenge, userId);
    return challenge;
  }

  /** Answers the user who proved the second factor. */
  answer(challenge: string, code: string): string {
    const userId = this.challenges.get(challenge);
    if (!userId) throw refusal('Doğrulama süresi doldu. Yeniden giriş yapın.');
    if (!this.provesSecondFactor(userId, code)) throw refusal('Doğrulama kodu hatalı.');
    this.challenges.delete(challenge);
    return userId;
  }

  /** Takes the authenticator's code, and each recovery code once. */
  provesSecondFactor(userId: string, code: string): boolean {
    if (code === twoFactorCode) return true;
    const written = code.includes('-') ? code : code.replace(/.{5}/, '$&-');
    return this.recoveryCodes.get(userId)?.delete(written) ?? false;
  }

  /** Those given before are no good from now on. */
  renewRecoveryCodes(userId: string): string[] {
    const codes = Array.from({ length: 10 }, recoveryCode);
    this.recoveryCodes.set(userId, new Set(codes));
    return codes;
  }

  recoveryCodesLeft(userId: string): number {
    return this.recoveryCodes.get(userId)?.size ?? 0;
  }

  private issue(session: Session) {
    this.sessions.set(session.id, session);
    const exp = Math.floor(Date.now() / 1000) + this.accessTokenSeconds;
    const content = `${encoded({ alg: 'HS256', typ: 'JWT' })}.${encoded({ sub: session.userId, sid: session.id, exp })}`;
    return { accessToken: `${content}.${this.sign(content)}`, refreshToken: session.refreshToken };
  }

  private sign(content: string): string {
    return createHmac('sha256', this.key).update(content).digest('base64url');
  }
}

function welcome({ auth, users }: ServiceRecords, { id }: Stored<User>) {
  const user = users.update(id, { lastLoginAt: now().toISOString() });
  return { user, tokens: auth.begin(id) };
}

export const authRoutes = [
  post('auth/login', allowAnyone, ({ service, body }) => {
    const { email, password } = body(loginRequestSchema);
    const user = service.users.all().find((known) => known.email === email.toLowerCase());
    if (!user || !service.auth.hasPassword(user.id, password)) throw refusal('E-posta veya şifre hatalı.');
    if (user.status === 'DISABLED') throw new AppError('ACCOUNT_LOCKED', 'Hesabınız kilitli.', 403);
    if (user.status === 'PENDING_VERIFICATION') {
      throw new AppError('EMAIL_NOT_VERIFIED', 'Giriş yapmadan önce e-posta adresinizi doğrulayın.', 403);
    }
    if (!user.twoFactorEnabled) return welcome(service, user);
    return { twoFactorRequired: true, challengeToken: service.auth.challenge(user.id) };
  }),
  post('auth/login/2fa', allowAnyone, ({ service, body }) => {
    const { challengeToken, code } = body(loginTwoFactorRequestSchema);
    return welcome(service, service.users.get(service.auth.answer(challengeToken, code)));
  }),
  post('auth/refresh', allowAnyone, ({ service, body }) =>
    service.auth.renew(body(refreshRequestSchema).refreshToken),
  ),
  post('auth/logout', requireUser, ({ service, sessionId }) => service.auth.end(sessionId)),
  get('platform/me', requireUser, ({ user }) => ({ isPlatformAdmin: user.isPlatformAdmin })),
];
