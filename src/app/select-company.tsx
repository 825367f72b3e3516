/*
 * Lets the user pick the company to work in, or start creating one, and offers signing out. The
 * list flattens the tenant's organizations into companies, and choosing one selects it before the
 * app is reset to its start. Operators also get a way to the platform panel.
 */
import { useRouter } from 'expo-router';
import { useTenant } from '@/data';
import { useOperatorCheck } from '@/shell/use-operator-check';
import { useSignOut } from '@/shell/use-sign-out';
import { Button, EmptyState, ErrorState, LinkRow, LoadingSkeleton, Screen, useResetTo } from '@/ui';

export default function SelectCompanyScreen() {
  const router = useRouter();
  const signOut = useSignOut();
  // Compared with true so that the button stays hidden until the check has answered, not just when
  // the answer is no.
  const isOperator = useOperatorCheck().data === true;
  return (
    <Screen>
      <Companies />
      {isOperator && (
        <Button label="Süper Yönetici Paneli" variant="secondary" onPress={() => router.push('/platform')} />
      )}
      <Button label="Çıkış Yap" variant="secondary" onPress={signOut} />
    </Screen>
  );
}

function Companies() {
  const router = useRouter();
  const startAt = useResetTo();
  const { options, loading, error, reload, selectCompany } = useTenant();

  // The order matters: the start may open only after the selection is done, or its tabs could load
  // for the previous company.
  const choose = async (organizationId: string, companyId: string) => {
    await selectCompany(organizationId, companyId);
    // The start leads to fresh tabs; those of the company before would still show its figures.
    startAt('/');
  };

  // Each company keeps its organization beside it, since selecting needs both ids. Two
  // organizations with two and one companies give three rows.
  const companies = (options?.organizations ?? []).flatMap((organization) =>
    organization.companies.map((company) => ({ company, organization })),
  );
  const createCompany = () => router.push('/onboarding');

  // The skeleton shows only with nothing to list, so a reload keeps the companies on screen. An
  // error likewise takes over only when there are no options at all.
  if (loading && companies.length === 0) return <LoadingSkeleton label="Şirketleriniz hazırlanıyor" />;
  if (!options && error) return <ErrorState message={error} onRetry={() => reload().catch(() => {})} />;
  if (companies.length === 0) {
    return (
      <>
        <EmptyState
          title="Henüz bir şirketiniz yok"
          description="Kısa kurulum rehberiyle ilk şirketinizi oluşturun."
        />
        <Button label="Şirket Oluştur" onPress={createCompany} />
      </>
    );
  }
  return (
    <>
      {companies.map(({ company, organization }) => (
        <LinkRow
          key={company.id}
          title={company.name}
          subtitle={organization.name}
          onPress={() => choose(organization.id, company.id)}
        />
      ))}
      <Button label="Yeni şirket oluştur" variant="secondary" onPress={createCompany} />
    </>
  );
}
