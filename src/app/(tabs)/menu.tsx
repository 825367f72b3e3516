/*
 * Draws the menu tab: the user's profile card above grouped rows that lead to account, app,
 * administration and stock definition screens, with sign-out and the version at the end. Fixed
 * rows are written out with `Way`, while the administration and stock rows come from menu
 * catalogues that are filtered first. Permissions, company modules and the operator check are read
 * once at the top and decide which rows appear.
 */
import Constants from 'expo-constants';
import { type Href, useRouter } from 'expo-router';
import Bell from 'lucide-react-native/icons/bell';
import Building from 'lucide-react-native/icons/building';
import CircleUser from 'lucide-react-native/icons/circle-user';
import Crown from 'lucide-react-native/icons/crown';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import LogOut from 'lucide-react-native/icons/log-out';
import Palette from 'lucide-react-native/icons/palette';
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import Sparkles from 'lucide-react-native/icons/sparkles';
import Users from 'lucide-react-native/icons/users';
import { Permission, useAuth, useCompanyModules, usePermissions } from '@/data';
import { StyleSheet, View } from '@/design-system';
import { INVENTORY_DEFINITIONS } from '@/shell/menu/catalog/inventory';
import { ADMIN_MENU_ITEMS } from '@/shell/menu/catalog/settings';
import { visibleAdminItems, visibleItems } from '@/shell/menu/menu-item';
import { MissingRights } from '@/shell/menu/menu-list';
import { MenuRow } from '@/shell/menu/menu-row';
import { ProfileCard } from '@/shell/menu/profile-card';
import { PoweredBy } from '@/shell/navigation/powered-by';
import { useCanOpen } from '@/shell/screens/can-open';
import { roomForSetupFab } from '@/shell/setup-fab';
import { useOperatorCheck } from '@/shell/use-operator-check';
import { useSignOut } from '@/shell/use-sign-out';
import { ListGroup, ListItem, type ListItemProps, Muted, Screen, s } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

export default function MenuScreen() {
  const { user } = useAuth();
  const signOut = useSignOut();
  // The same object serves the set-up row and both catalogue filters, so they judge by the same
  // permissions.
  const permissions = usePermissions();
  const canOpen = useCanOpen();
  const modules = useCompanyModules();
  // Compared with `true` because the data is undefined until the check has answered; the operator
  // row stays out until then, and also if the check gives no answer.
  const isOperator = useOperatorCheck().data === true;

  // Rows are gated in different ways: the account list asks whether its route can be opened, the
  // set-up wizard asks for one permission, administration rows depend on permissions and modules,
  // and stock definitions on permissions alone. A new catalogue entry needs no change here,
  // whereas a new fixed row needs its own condition if not everyone may see it. These conditions
  // settle what is listed, not what a route lets in. Without a user the card is left out and the
  // rest still draws. A dash stands in for the version where the app config isn't available.
  return (
    <Screen contentStyle={roomForSetupFab}>
      {user && <ProfileCard user={user} />}
      <MissingRights />

      <ListGroup title="Hesap">
        <Way to="/profile" title="Profil" subtitle="Ad, iletişim, fotoğraf" icon={CircleUser} tone="blue" />
        <Way to="/notifications" title="Bildirimler" icon={Bell} tone="red" />
        <Way
          to="/security"
          title="Güvenlik"
          subtitle="Şifre, oturumlar, biyometrik giriş"
          icon={ShieldCheck}
          tone="green"
        />
        <Way
          to="/preferences"
          title="Görünüm ve Kişiselleştirme"
          subtitle="Menü düzeni, çalışma profili"
          icon={Palette}
          tone="violet"
        />
      </ListGroup>

      <ListGroup title="Uygulama">
        <Way
          to="/training"
          title="Eğitim Modu"
          subtitle="Sistemi adım adım öğrenin"
          icon={GraduationCap}
          tone="amber"
        />
        <Way
          to="/apps"
          title="Tüm Ekranlar"
          subtitle="Bütün modüller bölüm bölüm"
          icon={LayoutGrid}
          tone="red"
        />
        {canOpen('/current-accounts') && (
          <Way to="/current-accounts" title="Cari Listesi" icon={Users} tone="blue" />
        )}
        <Way to="/select-company" title="Şirket Değiştir" icon={Building} tone="slate" />
        {permissions.can(Permission.SETTINGS_UPDATE) && (
          <Way
            to="/setup"
            title="Kurulum sihirbazı"
            subtitle="Logo, yazı tipi, ilk kayıtlar"
            icon={Sparkles}
            tone="red"
          />
        )}
      </ListGroup>

      <ListGroup title="Yönetim">
        {visibleAdminItems(ADMIN_MENU_ITEMS, permissions, modules).map((item) => (
          <MenuRow key={item.key} item={item} />
        ))}
        {isOperator && <Way to="/platform" title="Süper Yönetici Paneli" icon={Crown} tone="amber" />}
      </ListGroup>

      <ListGroup title="Stok Tanımları">
        {visibleItems(INVENTORY_DEFINITIONS, permissions).map((item) => (
          <MenuRow key={item.key} item={item} />
        ))}
      </ListGroup>

      <ListGroup>
        <ListItem title="Çıkış Yap" icon={LogOut} destructive onPress={signOut} />
      </ListGroup>

      <View style={styles.foot}>
        <PoweredBy />
        <Muted>Sürüm {Constants.expoConfig?.version ?? '—'}</Muted>
      </View>
    </Screen>
  );
}

/**
 * The props are narrowed to what a row shows, so a caller can't pass an `onPress` that would
 * compete with the navigation.
 */
function Way({ to, ...row }: Pick<ListItemProps, 'title' | 'subtitle' | 'icon' | 'tone'> & { to: Href }) {
  const router = useRouter();
  // `push` leaves the menu underneath, so that going back returns to it.
  return <ListItem {...row} onPress={() => router.push(to)} />;
}

/**
 * Centres the footer's two lines under the groups, which otherwise take the full width.
 */
const styles = StyleSheet.create({
  foot: { alignItems: 'center', gap: s.xs, paddingTop: s.sm },
});
