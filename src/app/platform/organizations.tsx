/*
 * Lists customer organizations with search and an access filter, and lets access be suspended or
 * reopened. Tapping a card's action stores that organization in state, which mounts the question;
 * closing it clears the state. `suspendedAt` drives the badge, the action label, the question's
 * wording and the value sent, so these agree with one another.
 */
import { useState } from 'react';
import { usePaginatedQuery } from '@/data';
import { type PlatformOrganization, platformApi } from '@/features/platform/platform-api';
import { ConfirmAction, date, FilterChips, joinTexts, PagedList, RecordCard, StatusBadge } from '@/ui';

/**
 * The keys double as the filter values sent as `status`, and the labels are reused by the badges.
 */
const ACCESS_LABELS = { active: 'Aktif', suspended: 'Askıda' };

export default function PlatformOrganizationsScreen() {
  const [search, setSearch] = useState('');
  const [access, setAccess] = useState<keyof typeof ACCESS_LABELS | null>(null);
  // Holds the whole organization rather than its id, because the question needs its name and
  // current access state.
  const [changing, setChanging] = useState<PlatformOrganization>();
  const organizations = usePaginatedQuery(
    platformApi.organizations({ search: search || undefined, status: access ?? undefined }),
  );
  return (
    <PagedList
      query={organizations}
      search={{
        label: 'Ara',
        placeholder: 'Firma adı veya sahip e-postası',
        value: search,
        onSearch: setSearch,
      }}
      header={<FilterChips label="Erişim" labels={ACCESS_LABELS} value={access} onChange={setAccess} />}
      filtered={access !== null}
      empty={{ title: 'Firma bulunamadı', description: 'Kayıt olan firmalar burada listelenir.' }}
      sheet={changing && <AccessQuestion organization={changing} onClose={() => setChanging(undefined)} />}
      testID="platform-organizations"
    >
      {(organization) => (
        <OrganizationCard organization={organization} onChange={() => setChanging(organization)} />
      )}
    </PagedList>
  );
}

type OrganizationCardProps = { organization: PlatformOrganization; onChange: () => void };

/**
 * An operator organization gets `false` in place of an action, so its access cannot be changed
 * from this card. For others both labels lead to the same `onChange`; which way it goes is worked
 * out in the question.
 */
function OrganizationCard({ organization, onChange }: OrganizationCardProps) {
  const { name, isOperator, suspendedAt, owners, companyCount, userCount, createdAt } = organization;
  return (
    <RecordCard
      title={name}
      badge={<AccessBadge {...organization} />}
      lines={[
        `Sahip: ${owners.map(({ email }) => email).join(', ') || '—'}`,
        joinTexts(`Şirket / kullanıcı: ${companyCount} / ${userCount}`, `Kayıt: ${date(createdAt)}`),
      ]}
      actions={[
        !isOperator &&
          (suspendedAt
            ? { label: 'Erişimi aç', onPress: onChange }
            : { label: 'Askıya al', onPress: onChange }),
      ]}
    />
  );
}

/**
 * The order matters: an operator is shown as such before suspension is looked at, so it never gets
 * the suspended or active badge.
 */
function AccessBadge({ isOperator, suspendedAt }: PlatformOrganization) {
  if (isOperator) return <StatusBadge label="Olmar Software" tone="info" />;
  if (suspendedAt) return <StatusBadge label={ACCESS_LABELS.suspended} tone="error" />;
  return <StatusBadge label={ACCESS_LABELS.active} tone="success" />;
}

type AccessQuestionProps = { organization: PlatformOrganization; onClose: () => void };

/**
 * Mounted just while an organization is chosen, hence the constant `visible`. The request sends
 * the opposite of the present state: with `suspendedAt` null it sends `suspended: true`, with a
 * date it sends `false`. Suspending is the branch marked destructive.
 */
function AccessQuestion({ organization: { id, name, suspendedAt }, onClose }: AccessQuestionProps) {
  const question = suspendedAt
    ? {
        title: `${name} erişimi açılsın mı?`,
        description: 'Firmanın kullanıcıları yeniden uygulamayı kullanabilir.',
        confirmLabel: 'Erişimi aç',
      }
    : {
        title: `${name} askıya alınsın mı?`,
        description:
          'Firmanın tüm kullanıcıları uygulamayı kullanamaz; verileri silinmez. İstediğiniz zaman erişimi yeniden açabilirsiniz.',
        confirmLabel: 'Askıya al',
        destructive: true,
      };
  return (
    <ConfirmAction
      visible
      {...question}
      action={() => platformApi.updateOrganization(id, { suspended: !suspendedAt })}
      onClose={onClose}
    />
  );
}
