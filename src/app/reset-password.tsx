/*
 * Sets a new password with the token from the address. Without a token there is only an error
 * notice; with one, the form sends token and password together and then leads to the login page.
 * Saving stays disabled while the password is empty.
 */
import { useLocalSearchParams } from 'expo-router';
import { accountApi, uncheckedSchema } from '@/account/account-api';
import type { ResetPasswordRequest } from '@/domain';
import { FormScreen, Notice, Screen, TextField, useForm } from '@/ui';

export default function ResetPasswordScreen() {
  const { token } = useLocalSearchParams<{ token?: string }>();
  if (!token) {
    return (
      <Screen>
        <Notice tone="error">Geçersiz veya eksik bağlantı.</Notice>
      </Screen>
    );
  }
  return <NewPassword token={token} />;
}

function NewPassword({ token }: { token: string }) {
  const form = useForm({
    initialValues: { password: '' },
    // The token is no form value: it joins the password only when the request is built.
    toRequest: ({ password }) => ({ token, password }),
    schema: uncheckedSchema<ResetPasswordRequest>(),
    submit: accountApi.resetPassword,
    fallback: 'Şifre sıfırlanamadı.',
  });
  return (
    <FormScreen
      form={form}
      redirectTo={() => '/login?after=password'}
      saveLabel="Şifreyi Güncelle"
      canSave={form.values.password !== ''}
    >
      <TextField
        label="Yeni şifre"
        required
        secureTextEntry
        autoComplete="new-password"
        {...form.field('password')}
      />
    </FormScreen>
  );
}
