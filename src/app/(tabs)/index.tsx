import { router } from 'expo-router';
import { useAuth } from '@/data';
import { Button, Screen, SectionTitle, useCompanyBrand } from '@/ui';

export default function HomeScreen() {
  const { logout } = useAuth();
  const { name } = useCompanyBrand();
  return (
    <Screen>
      <SectionTitle>{name}</SectionTitle>
      <Button label="Şirket değiştir" variant="secondary" onPress={() => router.push('/select-company')} />
      <Button label="Çıkış Yap" onPress={() => logout().catch(() => {})} />
    </Screen>
  );
}
