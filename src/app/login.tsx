/*
 * Signs a user in by e-mail and password, with a second step when the account asks for a code. The
 * screen holds the state of both steps: a challenge token switches it from the password form to
 * the code step, and clearing the token switches it back. Either way in ends at the choice of
 * company, with the navigation reset.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { CredentialInput } from '@/account/credential-input';
import { LegalLinks } from '@/account/legal-links';
import { withServiceWordsAlone } from '@/account/sign-in-failure';
import { SignInFrame, TextLink } from '@/account/sign-in-frame';
import { type CodeKind, TwoFactorStep } from '@/account/two-factor-step';
import { useAuth } from '@/data';
import { Button, Notice, useLocalAction, useResetTo } from '@/ui';

/** What has led here, and with what to go on. */
const AFTER = new Map([
  ['password', 'Şifreniz güncellendi. Yeni şifrenizle giriş yapın.'],
  ['invitation', 'Hesabınız etkinleşti. E-posta adresiniz ve şifrenizle giriş yapın.'],
]);

export default function LoginScreen() {
  const router = useRouter();
  const { login } = useAuth();
  const { after = '' } = useLocalSearchParams<{ after?: string }>();
  // Only the two known keys give a message; any other value, or none, leaves `done` undefined and
  // shows no notice.
  const done = AFTER.get(after);
  const startAt = useResetTo();
  const { error, setError, busy, run } = useLocalAction();
  const [identifier, setIdentifier] = useState('');
  const [password, setPassword] = useState('');
  // Null means that the password form is showing.
  const [challengeToken, setChallengeToken] = useState<string | null>(null);
  // Kept here and not in the code step, so the chosen kind survives going back and signing in
  // again.
  const [codeKind, setCodeKind] = useState<CodeKind>('app');

  // Another user's screens may still lie below.
  const enter = () => startAt('/select-company');

  // Checks the address before any request is made. The identifier is trimmed, the password is sent
  // exactly as typed.
  const signIn = async () => {
    const email = identifier.trim();
    if (!email.includes('@')) {
      setError('Giriş için e-posta adresinizi yazın.');
      return;
    }
    const result = await run('sign-in', () => withServiceWordsAlone(login({ email, password })), {
      pending: null,
      fallback: 'Giriş yapılamadı.',
    });
    // Without a result nothing moves on and the form stays as it is, with what was typed.
    if (result?.status === 'two-factor') setChallengeToken(result.challengeToken);
    else if (result) enter();
  };

  // Stands below the hooks, since React needs them called in the same order whichever step is
  // shown.
  if (challengeToken !== null) {
    return (
      <TwoFactorStep
        challengeToken={challengeToken}
        kind={codeKind}
        onKindChange={setCodeKind}
        onVerified={enter}
        onBack={() => {
          // Drops the token to return to the form. The password is emptied but the e-mail stays,
          // so only the password has to be typed again.
          setChallengeToken(null);
          setPassword('');
        }}
      />
    );
  }

  // An error takes the place of the success notice, so the two are never seen together.
  return (
    <SignInFrame product="Kelvora" title="Hoş geldiniz" subtitle="E-posta veya kullanıcı adı ile devam edin">
      <CredentialInput
        placeholder="E-posta veya kullanıcı adı"
        autoComplete="username"
        inputMode="email"
        value={identifier}
        onChangeText={setIdentifier}
      />
      <CredentialInput
        placeholder="Şifre"
        autoComplete="current-password"
        secureTextEntry
        value={password}
        onChangeText={setPassword}
      />
      {error ? <Notice tone="error">{error}</Notice> : done && <Notice tone="success">{done}</Notice>}
      <Button label="Giriş Yap" loading={busy !== null} onPress={signIn} />
      <TextLink label="Şifremi unuttum" onPress={() => router.push('/forgot-password')} />
      <TextLink label="Hesabınız yok mu? Hesap oluşturun" onPress={() => router.push('/register')} />
      <TextLink
        label="🎓 Eğitim modu: sistemi adım adım tanıyın"
        tone="strong"
        onPress={() => router.push('/training')}
      />
      <LegalLinks />
    </SignInFrame>
  );
}
