/*
 * Shows the legal links and, behind a first button, a form that has the server delete the account
 * and then signs out. The password and the typed phrase make up one request, which is both what
 * the schema checks and what is posted.
 */
import { useState } from 'react';
import { apiClient, useAuth } from '@/data';
import { Text } from '@/design-system';
import {
  ACCOUNT_DELETION_EFFECTS,
  ACCOUNT_DELETION_PHRASE,
  type DeleteAccountRequest,
  deleteAccountRequestSchema,
} from '@/domain';
import { Button, kitStyles, Notice, Panel, SectionTitle, TextField, theme, useLocalAction } from '@/ui';
import { LegalLinks } from './legal-links';

/** Lets the user delete the account for good. */
export function DeleteAccountPanel() {
  const { logout } = useAuth();
  const { busy, error, run } = useLocalAction();
  const [open, setOpen] = useState(false);
  const [password, setPassword] = useState('');
  const [confirmation, setConfirmation] = useState('');
  // Built anew on each render, so the check that enables the button and the body that is sent see
  // the same values.
  const request: DeleteAccountRequest = { password, confirmation };

  // The order matters: a rejected request leaves before `logout`, so the user is still signed in
  // and can try again.
  const deleteAccount = async () => {
    // The account is the same in every company, so the request names none.
    await apiClient.post('users/me/delete', request, { skipTenantHeaders: true });
    // The account is gone, whatever becomes of the sign-out.
    await logout().catch(() => {});
  };

  // The last button needs a request that the schema accepts, and `busy` is null while nothing
  // runs. A failure shows above it, with the fields still filled in.
  return (
    <Panel>
      <SectionTitle>Gizlilik ve hesap</SectionTitle>
      <LegalLinks include={['privacy', 'kvkk', 'terms', 'deletion']} />
      {open ? (
        <>
          <Text style={[kitStyles.strong, { color: theme.error }]}>
            Hesabınız kalıcı olarak silinecek. Bu işlem geri alınamaz.
          </Text>
          {ACCOUNT_DELETION_EFFECTS.map((effect) => (
            <Text key={effect} style={kitStyles.body}>
              • {effect}
            </Text>
          ))}
          <TextField
            label="Şifreniz"
            secureTextEntry
            autoComplete="current-password"
            value={password}
            onChange={setPassword}
          />
          <TextField
            label={`Onay için “${ACCOUNT_DELETION_PHRASE}” yazın`}
            autoCapitalize="characters"
            autoCorrect={false}
            value={confirmation}
            onChange={setConfirmation}
          />
          {error && <Notice tone="error">{error}</Notice>}
          <Button
            label="Hesabımı kalıcı olarak sil"
            variant="danger"
            loading={busy !== null}
            disabled={!deleteAccountRequestSchema.safeParse(request).success}
            onPress={() => run('delete', deleteAccount, { fallback: 'Hesap silinemedi.' })}
          />
          <Button label="Vazgeç" variant="secondary" onPress={() => setOpen(false)} />
        </>
      ) : (
        <Button label="Hesabımı sil" variant="quietDanger" onPress={() => setOpen(true)} />
      )}
    </Panel>
  );
}
