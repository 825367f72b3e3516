/*
 * Asks for a password reset link and then replaces the form with one neutral answer. Failures that
 * say nothing about the address are shown as errors and leave the form open.
 */
import { useState } from 'react';
import { accountApi } from '@/account/account-api';
import { CredentialInput } from '@/account/credential-input';
import { isServerError, isUnreachableError } from '@/data';
import { Text } from '@/design-system';
import { Button, kitStyles, Notice, Screen, useLocalAction } from '@/ui';

/** A refusal reads like a success: whether an address has an account is nobody's business. */
async function askForLink(email: string): Promise<true> {
  try {
    await accountApi.forgotPassword({ email });
  } catch (failure) {
    // An unreachable service or a server error must be rethrown, or the user would wait for a mail
    // that was not requested. Other failures end here and come out as true.
    if (isUnreachableError(failure) || isServerError(failure)) throw failure;
  }
  return true;
}

export default function ForgotPasswordScreen() {
  const { busy, error, run } = useLocalAction();
  const [email, setEmail] = useState('');
  const [answered, setAnswered] = useState(false);

  const send = async () => {
    const fallback = 'Bağlantı gönderilemedi. Yeniden deneyin.';
    // Relies on askForLink giving true: with no return value a success would look like a failed
    // run.
    if (await run('send', () => askForLink(email), { fallback })) setAnswered(true);
  };

  if (answered) {
    return (
      <Screen>
        <Text style={kitStyles.body}>
          E-posta adresiniz sistemde kayıtlıysa, şifre sıfırlama bağlantısı gönderildi.
        </Text>
      </Screen>
    );
  }
  return (
    <Screen>
      <CredentialInput
        placeholder="E-posta"
        autoComplete="email"
        inputMode="email"
        value={email}
        onChangeText={setEmail}
      />
      {error && <Notice tone="error">{error}</Notice>}
      <Button label="Bağlantı Gönder" loading={busy !== null} onPress={send} />
    </Screen>
  );
}
