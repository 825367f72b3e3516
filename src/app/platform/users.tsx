/*
 * Lists platform users and lets an operator lock or unlock them or issue a temporary password. A
 * card's action stores the user and the wanted change, which mounts the matching question. Lock
 * and unlock end with the request, while an issued password travels back up to the screen and is
 * shown above the list until it is closed.
 */
import { useState } from 'react';
import { ShownOnce } from '@/business/shown-once';
import { usePaginatedQuery } from '@/data';
import { USER_STATUS_LABELS, type UserStatus } from '@/domain';
import { type PlatformUser, platformApi } from '@/features/platform/platform-api';
import {
  ConfirmAction,
  date,
  dateTime,
  EnumBadge,
  FilterChips,
  joinTexts,
  Muted,
  PagedList,
  RecordCard,
  SectionTitle,
  StatusBadge,
} from '@/ui';

/**
 * `as const` keeps the tones as literal types instead of widening them to `string`.
 */
const STATUS_TONES = { ACTIVE: 'success', PENDING_VERIFICATION: 'info', DISABLED: 'error' } as const;

type Change = 'lock' | 'unlock' | 'password';

/**
 * The e-mail is stored with the password, so the notice can still say whose it is after the
 * question has gone.
 */
type Password = { email: string; password: string };

export default function PlatformUsersScreen() {
  const [search, setSearch] = useState('');
  const [status, setStatus] = useState<UserStatus | null>(null);
  // User and change are set together, so the question never has one without the other.
  const [asked, setAsked] = useState<{ user: PlatformUser; change: Change }>();
  // Lives no longer than the screen: nothing else may know it.
  const [password, setPassword] = useState<Password>();
  // An empty search and a null status both become `undefined`, which leaves them out as filters.
  const users = usePaginatedQuery(
    platformApi.users({ search: search || undefined, status: status ?? undefined }),
  );
  return (
    <PagedList
      query={users}
      head={
        password && (
          <ShownOnce secret={password.password} onClose={() => setPassword(undefined)}>
            <SectionTitle>Geçici şifre oluşturuldu</SectionTitle>
            <Muted>{`${password.email} için yeni şifre. Bu şifre bir daha gösterilmez.`}</Muted>
          </ShownOnce>
        )
      }
      search={{ label: 'Ara', placeholder: 'Ad veya e-posta', value: search, onSearch: setSearch }}
      header={<FilterChips label="Durum" labels={USER_STATUS_LABELS} value={status} onChange={setStatus} />}
      filtered={status !== null}
      empty={{ title: 'Kullanıcı bulunamadı' }}
      sheet={asked && <Question {...asked} onPassword={setPassword} onClose={() => setAsked(undefined)} />}
      testID="platform-users"
    >
      {(user) => <UserCard user={user} onAsk={(change) => setAsked({ user, change })} />}
    </PagedList>
  );
}

type UserCardProps = { user: PlatformUser; onAsk: (change: Change) => void };

/**
 * Platform admins get no actions, so they cannot be locked or given a password from here. Of the
 * others, `DISABLED` alone offers unlocking; a user still pending verification can be locked.
 * Without a name the title is the e-mail, and the first line is dropped so that it does not appear
 * twice.
 */
function UserCard({ user, onAsk }: UserCardProps) {
  const { name, email, status, isPlatformAdmin, organizations, lastLoginAt, createdAt } = user;
  return (
    <RecordCard
      title={name || email}
      badge={<EnumBadge value={status} labels={USER_STATUS_LABELS} tones={STATUS_TONES} />}
      lines={[
        name && email,
        `Firma: ${organizations.map((organization) => organization.name).join(', ') || '—'}`,
        joinTexts(`Son giriş: ${lastLoginAt ? dateTime(lastLoginAt) : '—'}`, `Kayıt: ${date(createdAt)}`),
        isPlatformAdmin && <StatusBadge key="operator" label="Süper yönetici" tone="info" />,
      ]}
      actions={
        isPlatformAdmin
          ? []
          : [
              { label: 'Geçici şifre', onPress: () => onAsk('password') },
              status === 'DISABLED'
                ? { label: 'Kilidi aç', onPress: () => onAsk('unlock') }
                : { label: 'Kilitle', onPress: () => onAsk('lock') },
            ]
      }
    />
  );
}

type QuestionProps = {
  user: PlatformUser;
  change: Change;
  onPassword: (password: Password) => void;
  onClose: () => void;
};

function Question({ user: { id, email }, change, onPassword, onClose }: QuestionProps) {
  // Being mounted is what opens the question, so `visible` is constant; unmounting happens through
  // `onClose`.
  const sheet = { visible: true, onClose };
  // Handled apart because this action returns something the screen needs: `onDone` takes the
  // temporary password from the result and passes it up with the e-mail.
  if (change === 'password') {
    return (
      <ConfirmAction
        {...sheet}
        title={`${email} için geçici şifre oluşturulsun mu?`}
        description="Mevcut şifre geçersiz olur ve açık oturumlar kapatılır. Yeni şifre yalnız bir kez gösterilir; kullanıcıya siz iletirsiniz."
        confirmLabel="Geçici şifre oluştur"
        destructive
        action={() => platformApi.issuePassword(id)}
        onDone={({ temporaryPassword }) => onPassword({ email, password: temporaryPassword })}
      />
    );
  }
  // Past the early return the change is "lock" or "unlock", so one comparison picks the texts and
  // the same comparison gives `locked` below: true for "lock", false for "unlock".
  const question =
    change === 'lock'
      ? {
          title: `${email} kilitlensin mi?`,
          description: 'Kullanıcı giriş yapamaz ve açık oturumları hemen kapatılır. Verileri silinmez.',
          confirmLabel: 'Kilitle',
          destructive: true,
        }
      : {
          title: `${email} kilidi açılsın mı?`,
          description: 'Kullanıcı mevcut şifresiyle yeniden giriş yapabilir.',
          confirmLabel: 'Kilidi aç',
        };
  return (
    <ConfirmAction
      {...sheet}
      {...question}
      action={() => platformApi.updateUser(id, { locked: change === 'lock' })}
    />
  );
}
