/*
 * Lets the signed-in user edit name and phone, shows the e-mail as fixed text and offers deletion
 * of the account. The loaded profile fills the form; saving sends the changes to the account API
 * and then updates the user held by `useAuth`.
 */
import { uncheckedSchema } from '@/account/account-api';
import { DeleteAccountPanel } from '@/account/delete-account-panel';
import { ownAccountApi } from '@/account/own-account-api';
import { useAuth, useQuery } from '@/data';
import type { UpdateProfileRequest } from '@/domain';
import { Button, FormError, Panel, QueryView, Screen, TextField, useForm } from '@/ui';

export default function ProfileScreen() {
  const { updateUser } = useAuth();
  const profile = useQuery(ownAccountApi.profile());
  // Empty names stand in until the profile has loaded; the save button waits for the data too, so
  // these blanks cannot be saved over real names. The stored `phone` is kept for `toRequest`:
  // clearing a stored number still sends the empty text, while an account without one leaves the
  // key out.
  const { firstName = '', lastName = '', phone } = profile.data ?? {};
  const form = useForm({
    initialValues: { firstName, lastName, phone: phone ?? '' },
    schema: uncheckedSchema<UpdateProfileRequest>(),
    // An account may go without a phone, but an empty one is refused.
    toRequest: ({ phone: typed, ...names }) => (typed || phone ? { ...names, phone: typed } : names),
    // The order matters: if the update fails, the await throws and the signed-in user keeps the
    // old name.
    submit: async (request) => {
      await ownAccountApi.updateProfile(request);
      const { firstName, lastName } = request;
      updateUser({ firstName, lastName });
    },
    pending: 'Profil kaydediliyor',
    success: 'Profil güncellendi.',
    fallback: 'Güncellenemedi.',
  });

  return (
    <Screen
      footer={
        profile.data && (
          <>
            <FormError form={form} />
            <Button label="Kaydet" loading={form.busy} onPress={form.save} />
          </>
        )
      }
      testID="profile"
    >
      <QueryView query={profile} loadingLabel="Profil hazırlanıyor">
        {({ email }) => (
          <>
            <Panel>
              <TextField label="Ad" autoComplete="given-name" {...form.field('firstName')} />
              <TextField label="Soyad" autoComplete="family-name" {...form.field('lastName')} />
              <TextField label="Telefon" autoComplete="tel" inputMode="tel" {...form.field('phone')} />
              <TextField label="E-posta" editable={false} value={email} />
            </Panel>
            <DeleteAccountPanel />
          </>
        )}
      </QueryView>
    </Screen>
  );
}
