/*
 * Gathers the account's two-factor and biometric cards above a list of its active sessions. The
 * sessions come from one query, and each row gets a callback that ends its own session through the
 * shared action runner. The row decides whether that callback can be reached.
 */
import { BiometricLockCard } from '@/account/biometric-lock-card';
import { type ActiveSession, ownAccountApi } from '@/account/own-account-api';
import { TwoFactorCard } from '@/account/two-factor-card';
import { useQuery } from '@/data';
import { StyleSheet, Text, View } from '@/design-system';
import { kitStyles, ListGroup, Muted, QueryView, Screen, SectionTitle, s, TextButton, useAction } from '@/ui';

export default function SecurityScreen() {
  const sessions = useQuery(ownAccountApi.sessions());
  const { run } = useAction();

  // The session's id doubles as the key of the run, which tells the action for one row from that
  // for another. A failure has its own fallback text.
  const end = ({ id }: ActiveSession) =>
    run(id, () => ownAccountApi.endSession(id), { fallback: 'Oturum sonlandırılamadı.' });

  return (
    <Screen testID="security">
      <TwoFactorCard />
      <BiometricLockCard />
      <SectionTitle>Aktif Oturumlar</SectionTitle>
      <QueryView query={sessions} empty={{ title: 'Aktif oturum yok' }}>
        {(list) => (
          <ListGroup iconInset={false}>
            {list.map((session) => (
              <SessionRow key={session.id} session={session} onEnd={() => end(session)} />
            ))}
          </ListGroup>
        )}
      </QueryView>
    </Screen>
  );
}

type SessionRowProps = { session: ActiveSession; onEnd: () => void };

/**
 * The current session is marked as this device and gets no button, so it can't be ended from this
 * list. A session without an address shows a text in its place.
 */
function SessionRow({ session: { platform, ip, isCurrent }, onEnd }: SessionRowProps) {
  return (
    <View style={[kitStyles.row, styles.session]}>
      <View style={kitStyles.flex}>
        <Text style={kitStyles.linkTitle}>{isCurrent ? `${platform} (bu cihaz)` : platform}</Text>
        <Muted>{ip ?? 'IP bilinmiyor'}</Muted>
      </View>
      {!isCurrent && (
        <TextButton label="Sonlandır" aria-label={`${platform} oturumunu sonlandır`} onPress={onEnd} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // The button brings its own room at the right.
  session: { minHeight: 60, paddingLeft: s.lg, paddingVertical: s.sm },
});
