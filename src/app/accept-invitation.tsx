/*
 * Lets an invited person set a name and password, using the token from the link. Without a token
 * there is only an error notice and no form. After success the form leads to the login page.
 */
import { useLocalSearchParams } from 'expo-router';
import { accountApi, uncheckedSchema } from '@/account/account-api';
import { hasStoredSession, useAuth } from '@/data';
import type { AcceptInvitationRequest } from '@/domain';
import { FormScreen, Notice, Screen, TextField, useForm } from '@/ui';

export default function AcceptInvitationScreen() {
  const { token } = useLocalSearchParams<{ token?: string }>();
  if (!token) {
    return (
      <Screen>
        <Notice tone="error">Geçersiz veya eksik davet bağlantısı.</Notice>
      </Screen>
    );
  }
  // The form is a component of its own, so its hooks run only with a token that is present and not
  // empty.
  return <NewMember token={token} />;
}

function NewMember({ token }: { token: string }) {
  const { logout } = useAuth();
  const form = useForm({
    initialValues: { firstName: '', lastName: '', password: '' },
    // The token isn't a field of the form; it joins the typed values only here.
    toRequest: (values) => ({ token, ...values }),
    schema: uncheckedSchema<AcceptInvitationRequest>(),
    // Logging out comes after the acceptance, so a refused invitation leaves the present session
    // alone. A failed logout is swallowed, since by then the invitation is already accepted.
    async submit(request) {
      await accountApi.acceptInvitation(request);
      // Whoever else is signed in on this phone: the new member must not go on in that name.
      if (await hasStoredSession()) await logout().catch(() => {});
    },
    fallback: 'Davet kabul edilemedi.',
  });
  return (
    <FormScreen form={form} redirectTo={() => '/login?after=invitation'} saveLabel="Hesabı Etkinleştir">
      <TextField label="Ad" required autoComplete="given-name" {...form.field('firstName')} />
      <TextField label="Soyad" required autoComplete="family-name" {...form.field('lastName')} />
      <TextField
        label="Şifre"
        required
        secureTextEntry
        autoComplete="new-password"
        {...form.field('password')}
      />
    </FormScreen>
  );
}
