/*
 * Draws the second step of signing in, where the user types an app code or a recovery code for the
 * challenge that the first step left. The parent holds which kind is asked for, and `kinds`
 * supplies the texts, the keyboard and the clean-up for it. Typed text runs through `changeCode`
 * into the state, and `verify` sends it along with the challenge token. A success calls
 * `onVerified`; a failure empties the field for another try.
 */
import { useState } from 'react';
import { useAuth } from '@/data';
import { StyleSheet, TextInput } from '@/design-system';
import { plainLetters } from '@/lib';
import { Button, kitStyles, Notice, theme, useLocalAction } from '@/ui';
import { withServiceWordsAlone } from './sign-in-failure';
import { SignInFrame, TextLink } from './sign-in-frame';

export type CodeKind = 'app' | 'recovery';

/**
 * The two entries name each other in `otherKind`, which is what the switch link passes on. `as
 * const` keeps those names as literals, so that they fit `CodeKind`.
 */
const kinds = {
  app: {
    subtitle: 'Doğrulayıcı uygulamadaki 6 haneli kodu girin.',
    placeholder: '000000',
    keyboard: 'number-pad',
    otherKind: 'recovery',
    otherLabel: 'Kurtarma kodu kullan',
    // Non-digits go before the cut, so a pasted "123 456" keeps all six digits.
    clean: (text: string) => text.replace(/\D/g, '').slice(0, 6),
  },
  recovery: {
    subtitle: 'Kurulumda kaydettiğiniz kurtarma kodlarından birini girin.',
    placeholder: 'XXXXX-XXXXX',
    keyboard: 'default',
    otherKind: 'app',
    otherLabel: 'Uygulama kodunu kullan',
    // The 11 characters are two groups of five and their hyphen, as in the placeholder.
    clean: (text: string) => plainLetters(text).toUpperCase().slice(0, 11),
  },
} as const;

type TwoFactorStepProps = {
  challengeToken: string;
  kind: CodeKind;
  onKindChange: (kind: CodeKind) => void;
  onVerified: () => void;
  onBack: () => void;
};

/** Asks for the second factor: a code from the user's app, or one of the recovery codes. */
export function TwoFactorStep({
  challengeToken,
  kind,
  onKindChange,
  onVerified,
  onBack,
}: TwoFactorStepProps) {
  const { completeTwoFactor } = useAuth();
  const { error, setError, busy, run } = useLocalAction();
  const [code, setCode] = useState('');
  const { subtitle, placeholder, keyboard, otherKind, otherLabel, clean } = kinds[kind];

  const verify = async (typed: string) => {
    // `typed` is a parameter because the `code` state still holds the previous text when
    // `changeCode` calls this.
    const complete = () => withServiceWordsAlone(completeTwoFactor(challengeToken, typed.trim()));
    // The call's own result is replaced by `true`, so that a success can be told from a failed run
    // whatever the service answers.
    const verified = await run('verify', () => complete().then(() => true), {
      pending: null,
      fallback: 'Kod doğrulanamadı.',
    });
    if (verified) onVerified();
    else setCode('');
  };

  const changeCode = (text: string) => {
    const next = clean(text);
    setCode(next);
    // The sixth digit of an app code sends it without the button. The `busy` check keeps a further
    // change from starting a second request while one runs. Recovery codes wait for the button.
    if (kind === 'app' && next.length === 6 && busy === null) verify(next);
  };

  // `key={kind}` makes a new input when the kind changes, so that it takes the focus again with
  // the right keyboard. The switch also clears the code and the error, since both belong to the
  // kind just left.
  return (
    <SignInFrame title="İki adımlı doğrulama" subtitle={subtitle}>
      <TextInput
        key={kind}
        aria-label="Doğrulama kodu"
        autoFocus
        autoCapitalize="characters"
        autoComplete="one-time-code"
        autoCorrect={false}
        keyboardType={keyboard}
        onChangeText={changeCode}
        placeholder={placeholder}
        placeholderTextColor={theme.textSecondary}
        style={[kitStyles.input, styles.code]}
        value={code}
      />
      {error && <Notice tone="error">{error}</Notice>}
      <Button label="Doğrula ve Giriş Yap" loading={busy !== null} onPress={() => verify(code)} />
      <TextLink
        label={otherLabel}
        onPress={() => {
          onKindChange(otherKind);
          setCode('');
          setError(null);
        }}
      />
      <TextLink label="← Geri" tone="quiet" onPress={onBack} />
    </SignInFrame>
  );
}

const styles = StyleSheet.create({
  code: { fontSize: 24, fontWeight: 700, letterSpacing: 6, minHeight: 60, textAlign: 'center' },
});
