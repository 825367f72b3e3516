import { useRouter } from 'expo-router';
import { useTenant } from '@/data';
import { usePlatformAdmin } from '@/shell/use-platform-admin';
import { Button, EmptyState, ErrorState, LinkRow, LoadingSkeleton, Screen, useResetTo } from '@/ui';

export default function SelectCompanyScreen() {
  const router = useRouter();
  const startAt = useResetTo();
  const { options, loading, error, reload, selectCompany } = useTenant();
  const isOperator = usePlatformAdmin() === true;

  const choose = async (organizationId: string, companyId: string) => {
    await selectCompany(organizationId, companyId);
    // The start leads to fresh tabs; those of the company before would still show its figures.
    startAt('/');
  };

  const companies = (options?.organizations ?? []).flatMap((organization) =>
    organization.companies.map((company) => ({ company, organization })),
  );
  const createCompany = () => router.push('/onboarding');

  if (loading && companies.length === 0) {
    return (
      <Screen>
        <LoadingSkeleton label="Şirketleriniz hazırlanıyor" />
      </Screen>
    );
  }
  if (!options && error) {
    return (
      <Screen>
        <ErrorState message={error} onRetry={() => reload().catch(() => {})} />
      </Screen>
    );
  }
  return (
    <Screen>
      {companies.length === 0 ? (
        <>
          <EmptyState
            title="Henüz bir şirketiniz yok"
            description="Kısa kurulum rehberiyle ilk şirketinizi oluşturun."
          />
          <Button label="Şirket Oluştur" onPress={createCompany} />
        </>
      ) : (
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
      )}
      {isOperator && (
        <Button label="Süper Yönetici Paneli" variant="secondary" onPress={() => router.push('/platform')} />
      )}
    </Screen>
  );
}
