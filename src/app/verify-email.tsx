/*
 * Confirms an e-mail address with the token from the link's query and then offers the way to the
 * login page. The outcome stays undefined while the request runs, which shows the skeleton;
 * afterwards it holds an error text, or null for success.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useEffect, useState } from 'react';
import { accountApi } from '@/account/account-api';
import { describeError } from '@/data';
import { Button, LoadingSkeleton, Notice, Screen } from '@/ui';

export default function VerifyEmailScreen() {
  const { token = '' } = useLocalSearchParams<{ token?: string }>();
  // The key remounts the component for another token, so the outcome of an earlier link isn't
  // shown for it.
  return <Verification key={token} token={token} />;
}

type Outcome = { error: string | null };

function Verification({ token }: { token: string }) {
  const router = useRouter();
  // Without a token the error stands from the first render, and the effect sends nothing.
  const [outcome, setOutcome] = useState<Outcome | undefined>(
    token ? undefined : { error: 'Geçersiz veya eksik bağlantı.' },
  );

  useEffect(() => {
    if (!token) return;
    accountApi.verifyEmail({ token }).then(
      () => setOutcome({ error: null }),
      (failure) => setOutcome({ error: describeError(failure, 'Doğrulama başarısız oldu.') }),
    );
  }, [token]);

  if (!outcome) {
    return (
      <Screen>
        <LoadingSkeleton rows={2} />
      </Screen>
    );
  }
  return (
    <Screen>
      {outcome.error ? (
        <Notice tone="error">{outcome.error}</Notice>
      ) : (
        <Notice tone="success">E-posta adresiniz doğrulandı. Giriş yapabilirsiniz.</Notice>
      )}
      <Button label="Giriş sayfasına git" onPress={() => router.dismissTo('/login')} />
    </Screen>
  );
}
