/*
 * Registers an account with its organization and then tells the user how to go on. The public
 * configuration can put a notice in place of the form. Otherwise the form stays until it reports
 * an outcome, which the screen keeps in state to swap the form for the closing page. That outcome
 * comes from the answer to the registration and, if no e-mail has to be verified, from a login
 * tried at once with the same credentials.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { accountApi, uncheckedSchema } from '@/account/account-api';
import { LegalConsentText } from '@/account/legal-links';
import { mobileEnv, useAuth, useQuery } from '@/data';
import { Linking, Text } from '@/design-system';
import type { RegisterRequest } from '@/domain';
import {
  Button,
  FormScreen,
  kitStyles,
  Notice,
  Screen,
  SectionTitle,
  TextField,
  Toggle,
  useForm,
  useResetTo,
} from '@/ui';

/**
 * All three outcomes mean that the account exists. They differ in what the user still has to do
 * before working with it.
 */
type Outcome = 'verify-email' | 'signed-in' | 'sign-in-needed';

const openDemoRequest = () => Linking.openURL(`${mobileEnv.siteUrl}/demo-talebi`);

export default function RegisterScreen() {
  const { data: config } = useQuery(accountApi.publicConfig());
  const [outcome, setOutcome] = useState<Outcome>();

  // Only a configuration that is there and says no closes the form. As long as config is
  // undefined, the form is shown.
  if (config && !config.registrationEnabled) return <SignUpClosed />;
  return outcome ? <SignUpDone outcome={outcome} /> : <SignUpForm onDone={setOutcome} />;
}

function SignUpForm({ onDone }: { onDone: (outcome: Outcome) => void }) {
  const router = useRouter();
  const { login } = useAuth();
  const [consent, setConsent] = useState(false);

  // A rejected registration is passed on to the form, whose fallback says that no account was
  // created. A failed login must not take that way, because the account exists by then and
  // submitting again would register it a second time. It therefore becomes 'sign-in-needed', as
  // does every login status other than 'authenticated'.
  const signUp = async (request: RegisterRequest): Promise<Outcome> => {
    const { emailVerificationRequired } = await accountApi.register(request);
    if (emailVerificationRequired) return 'verify-email';
    const { email, password } = request;
    return login({ email, password }).then(
      ({ status }) => (status === 'authenticated' ? 'signed-in' : 'sign-in-needed'),
      () => 'sign-in-needed',
    );
  };
  const form = useForm({
    initialValues: { organizationName: '', firstName: '', lastName: '', email: '', password: '' },
    schema: uncheckedSchema<RegisterRequest>(),
    // Reporting the outcome makes the parent render the closing page instead of this form, so it
    // has to wait until both the registration and the login attempt are over.
    submit: async (request) => onDone(await signUp(request)),
    fallback: 'Kayıt oluşturulamadı.',
  });

  return (
    <FormScreen form={form} stayOpen saveLabel="Hesap Oluştur" canSave={consent}>
      <TextField
        label="Şirket / Organizasyon Adı"
        required
        autoComplete="organization"
        {...form.field('organizationName')}
      />
      <TextField label="Ad" required autoComplete="given-name" {...form.field('firstName')} />
      <TextField label="Soyad" required autoComplete="family-name" {...form.field('lastName')} />
      <TextField
        label="E-posta"
        required
        autoCapitalize="none"
        autoComplete="email"
        autoCorrect={false}
        inputMode="email"
        {...form.field('email')}
      />
      <TextField
        label="Şifre"
        required
        secureTextEntry
        autoComplete="new-password"
        hint="En az 8 karakter; büyük harf, küçük harf ve rakam içermeli."
        {...form.field('password')}
      />
      <Toggle label="Yasal metinleri kabul ediyorum" value={consent} onChange={setConsent} />
      <LegalConsentText />
      <Button
        label="Zaten hesabınız var mı? Giriş yapın"
        variant="secondary"
        onPress={() => router.dismissTo('/login')}
      />
    </FormScreen>
  );
}

/**
 * The Record type makes the compiler ask for a text as soon as another outcome is added.
 */
const nextSteps: Record<Outcome, string> = {
  'signed-in': 'Giriş yaptınız. Şirketinizi tanımlayarak hemen kullanmaya başlayabilirsiniz.',
  'verify-email':
    'E-posta adresinize bir doğrulama bağlantısı gönderdik. Doğruladıktan sonra giriş yapabilirsiniz.',
  'sign-in-needed': 'Hesabınız hazır. E-posta ve şifrenizle giriş yapabilirsiniz.',
};

/**
 * Only 'signed-in' leads straight to creating a company. The other two outcomes still need a
 * login, so they get the way to the login page and the demo request.
 */
function SignUpDone({ outcome }: { outcome: Outcome }) {
  const router = useRouter();
  const startAt = useResetTo();

  const createCompany = () => {
    // The choice of a company lies below the wizard, as for everybody who creates one.
    startAt('/select-company');
    // The push has to come second, as it lays the wizard on top of the page that was just made the
    // start.
    router.push('/onboarding');
  };

  return (
    <Screen>
      <SectionTitle>Hesabınız oluşturuldu</SectionTitle>
      <Text style={kitStyles.body}>{nextSteps[outcome]}</Text>
      {outcome === 'signed-in' ? (
        <Button label="Şirketimi tanımla" onPress={createCompany} />
      ) : (
        <>
          <Button label="Giriş sayfasına git" onPress={() => router.dismissTo('/login')} />
          <Button label="Demo sürümünü kullan" variant="secondary" onPress={openDemoRequest} />
        </>
      )}
    </Screen>
  );
}

function SignUpClosed() {
  const router = useRouter();
  return (
    <Screen>
      <Notice>
        Bu ortamda yeni hesap oluşturma şu an kapalıdır. Kelvora’yı denemek için demo talep edin; hesabınız
        ekibimiz tarafından açılır.
      </Notice>
      <Button label="Demo talep et" onPress={openDemoRequest} />
      <Button label="Giriş sayfasına dön" variant="secondary" onPress={() => router.dismissTo('/login')} />
    </Screen>
  );
}
