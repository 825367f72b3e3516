/*
 * Draws the hub where barcode work starts: a large scan button above a list of tiles. TILES is
 * filtered on each render by the user's permissions and by whether the tile's route may be opened,
 * and what remains is drawn in the order of the array. A tile with an href pushes that route,
 * while one without opens the same barcode lookup as the button. Once the lookup yields a product,
 * its callback pushes the detail page of that product.
 */
import { type Href, useRouter } from 'expo-router';
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import Barcode from 'lucide-react-native/icons/barcode';
import ClipboardCheck from 'lucide-react-native/icons/clipboard-check';
import PackageSearch from 'lucide-react-native/icons/package-search';
import Printer from 'lucide-react-native/icons/printer';
import ScanLine from 'lucide-react-native/icons/scan-line';
import Tag from 'lucide-react-native/icons/tag';
import Truck from 'lucide-react-native/icons/truck';
import { useBarcodeLookup } from '@/business/use-barcode-lookup';
import { type PermissionKey, usePermissions } from '@/data';
import { Pressable, StyleSheet, Text, useAccent } from '@/design-system';
import { useCanOpen } from '@/shell/screens/can-open';
import { roomForSetupFab } from '@/shell/setup-fab';
import { fontSize, type IconTone, type IconType, ListGroup, ListItem, Screen, s, theme } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

type Tile = {
  /**
   * Becomes the React key of the row, so it must be unique within TILES; nothing else looks a tile
   * up by it.
   */
  key: string;
  icon: IconType;
  tone: IconTone;
  title: string;
  subtitle: string;
  /** The key that the user must hold beside what the screen itself asks for. */
  permission?: PermissionKey;
  /** Without one the tile scans. */
  href?: Href;
};

/**
 * The order here is the order on screen. A tile may name a permission, an href or both:
 * "find-product" has no href and so scans, while "thermal" has both and needs both checks to pass.
 */
const TILES: readonly Tile[] = [
  {
    key: 'price-check',
    icon: Tag,
    tone: 'red',
    title: 'Fiyat Sor',
    subtitle: 'Barkod okut; fiyat, stok ve termal etiket',
    href: '/inventory/price-check',
  },
  {
    key: 'find-product',
    icon: PackageSearch,
    tone: 'blue',
    title: 'Ürün bul',
    subtitle: 'Barkod veya QR ile ürün detayına git',
    permission: 'product.view',
  },
  {
    key: 'movement',
    icon: ArrowLeftRight,
    tone: 'green',
    title: 'Stok hareketi',
    subtitle: 'Giriş, çıkış veya düzeltme kaydı',
    href: '/inventory/movements/new',
  },
  {
    key: 'count',
    icon: ClipboardCheck,
    tone: 'amber',
    title: 'Depo sayımı',
    subtitle: 'Sayım oturumları ve barkodlu sayım',
    href: '/inventory/counts',
  },
  {
    key: 'vehicle-check',
    icon: Truck,
    tone: 'teal',
    title: 'Araç stok kontrolü',
    subtitle: 'Araç sayım oturumu başlat veya devam et',
    href: '/inventory/vehicle-stock-control',
  },
  {
    key: 'transfer',
    icon: Truck,
    tone: 'violet',
    title: 'Transfer',
    subtitle: 'Depolar arası yeni transfer',
    href: '/inventory/transfers/new',
  },
  {
    key: 'scanner-devices',
    icon: Barcode,
    tone: 'slate',
    title: 'Okuyucu cihazlar',
    subtitle: 'El terminali, Bluetooth/USB okuyucu veya kamera; kurulum ve test',
    href: '/inventory/scanner-devices',
  },
  {
    key: 'thermal',
    icon: Printer,
    tone: 'slate',
    title: 'Termal yazıcı',
    subtitle: 'Etiket ölçüsü, yazı boyutu ve yazıcı seçimi',
    permission: 'product.view',
    href: '/inventory/thermal-settings',
  },
];

export default function ScanHubScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  // Button and tile share this one lookup, so a product found through either ends on the same
  // detail route.
  const lookup = useBarcodeLookup(({ product }) => router.push(`/inventory/products/${product.id}`));
  const canOpen = useCanOpen();
  // A missing permission or href counts as passed, so each check binds only the tiles that name
  // it. The "movement" tile, for instance, rests on canOpen alone. String() suits the plain text
  // routes in TILES; an object href would turn into "[object Object]" and match no path.
  const tiles = TILES.filter(
    ({ permission, href }) => (!permission || can(permission)) && (!href || canOpen(String(href))),
  );
  // In the tile map, permission and href are taken out before the rest is spread, so that ListItem
  // gets only what it draws. A field added to Tile will reach ListItem too unless it is taken out
  // there. The lookup's sheet has to be rendered here, as the hook only returns it.
  return (
    <Screen contentStyle={roomForSetupFab}>
      <ScanButton onPress={lookup.open} />
      <ListGroup title="Barkodlu işlemler">
        {tiles.map(({ key, permission: _, href, ...tile }) => (
          <ListItem key={key} onPress={() => (href ? router.push(href) : lookup.open())} {...tile} />
        ))}
      </ListGroup>
      {lookup.sheet}
    </Screen>
  );
}

function ScanButton({ onPress }: { onPress: () => void }) {
  const { fill } = useAccent();
  // The style is a function so that the press state can dim the button to 0.85; the accent fill
  // comes at render time and therefore can't sit in the static styles.
  return (
    <Pressable
      role="button"
      aria-label="Barkod tara"
      onPress={onPress}
      style={({ pressed }) => [styles.scan, { backgroundColor: fill }, pressed && { opacity: 0.85 }]}
    >
      <ScanLine size={56} color={theme.textOnBrand} strokeWidth={1.75} />
      <Text style={styles.title}>Barkod tara</Text>
      <Text style={styles.hint}>Kamerayı barkoda veya QR koda tutun; ürün kartı açılır.</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  scan: {
    alignItems: 'center',
    borderRadius: 20,
    gap: s.sm,
    padding: s.xl,
  },
  title: { color: theme.textOnBrand, fontSize: fontSize.xl, fontWeight: 800 },
  hint: { color: theme.textOnBrand, fontSize: fontSize.sm, textAlign: 'center' },
});
