import { useRouter } from 'expo-router';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import { useEffect, useRef, useState } from 'react';
import {
  generateRequestId,
  isOutcomeUnknown,
  isRefusal,
  keepOpenWrites,
  type QueryResult,
  useQuery,
} from '@/data';
import { type ScrollView, StyleSheet, View } from '@/design-system';
import { BarcodeScannerSheet } from '@/devices/barcode-scanner-sheet';
import { useScannerDevices } from '@/devices/scanner-store';
import {
  type CartLine,
  changeCart,
  dueFor,
  lineKey,
  NO_PAYMENT,
  type PaymentChoice,
  paymentOf,
  saleRequest,
  settle,
} from '@/features/retail/cart';
import { CartRow } from '@/features/retail/cart-row';
import { PaymentSheet } from '@/features/retail/payment-sheet';
import {
  type RetailProduct,
  type RetailSale,
  type RetailSettings,
  retail,
} from '@/features/retail/retail-api';
import { useDiscounts } from '@/features/retail/use-discounts';
import { usePriceCheck } from '@/features/retail/use-price-check';
import { useScans } from '@/features/retail/use-scans';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  EmptyState,
  IconButton,
  joinTexts,
  kitStyles,
  LinkRow,
  ListGroup,
  LoadingSkeleton,
  Muted,
  money,
  Notice,
  pullToRefresh,
  qty,
  RefreshError,
  Screen,
  SearchField,
  SectionTitle,
  s,
  theme,
  useDebounced,
  useFormGuard,
  useLocalAction,
} from '@/ui';

export default function RetailPosScreen() {
  const settings = useQuery(retail.settings());
  const openSettings = useWayTo()('/retail/settings');
  // A later attempt must not take the cart away.
  if (!settings.data && !settings.error) {
    return (
      <Screen>
        <LoadingSkeleton />
      </Screen>
    );
  }
  if (settings.data?.ready === false) {
    return (
      <Screen {...pullToRefresh(settings)}>
        <Notice tone="warning">
          Kasa hazır değil: perakende ayarlarında satış deposu ve nakit kasası seçilmelidir.
        </Notice>
        {openSettings && <Button label="Perakende Ayarlarını aç" onPress={openSettings} />}
      </Screen>
    );
  }
  return <Till settings={settings} />;
}

/** Sells without the settings too, but for cash alone. */
function Till({ settings }: { settings: QueryResult<RetailSettings> }) {
  const router = useRouter();
  const [cart, setCart] = useState<readonly CartLine[]>([]);
  const [cartId, setCartId] = useState(generateRequestId);
  const [search, setSearch] = useState('');
  const [isPaying, setPaying] = useState(false);
  const [payment, setPayment] = useState<PaymentChoice>(NO_PAYMENT);
  const [lastSale, setLastSale] = useState<RetailSale>();
  // Nobody knows whether the cart has been sold: a changed one would be sold beside it.
  const [isUnclear, setUnclear] = useState(false);
  useEffect(() => (isUnclear ? keepOpenWrites() : undefined), [isUnclear]);
  useFormGuard({ dirty: cart.length > 0, locked: isUnclear });
  const action = useLocalAction();
  const scroll = useRef<ScrollView>(null);
  const { active: scanner } = useScannerDevices();
  const { discount, names, pending, askAgain } = useDiscounts(cart);
  const prices = usePriceCheck(cart, setCart);
  const due = dueFor(cart, discount);

  const change = (product: RetailProduct, by: number) => setCart((last) => changeCart(last, product, by));
  const add = (product: RetailProduct) => {
    if (cart.length === 0) {
      setCartId(generateRequestId());
      setPayment(NO_PAYMENT);
    }
    change(product, 1);
  };
  const pick = (product: RetailProduct) => {
    add(product);
    setSearch('');
  };
  const scans = useScans(add);
  /** What a scanner types into the search goes straight into the cart, and leaves room for the next code. */
  const enter = () => {
    const text = search.trim();
    if (!CODE.test(text)) return;
    setSearch('');
    scans.scan(text);
  };
  const find = (text: string) => {
    setSearch(text);
    // What is found stands above the cart.
    scroll.current?.scrollTo({ y: 0, animated: false });
  };
  const beginPayment = () => {
    scans.cover();
    setPaying(true);
    if (!isUnclear) void prices.check();
  };
  const endPayment = () => {
    setPaying(false);
    // The next goods go on through a scanner. A camera would read again what still lies before it.
    if (isUnclear || scanner.inputMode !== 'hardware') scans.close();
  };
  const pay = async () => {
    const request = saleRequest(cart, settle(due, paymentOf(payment, due)), !askAgain);
    const sell = () =>
      retail.sell(request, cartId).catch((error: unknown) => {
        setUnclear((last) => isOutcomeUnknown(error) || (last && !isRefusal(error)));
        if (isRefusal(error)) void prices.check();
        throw error;
      });
    const sale = await action.run('sell', sell, {
      fallback: 'Satış tamamlanamadı.',
    });
    if (!sale) return;
    setLastSale(sale);
    scans.say({ tone: 'success', text: describeSale(sale) });
    scans.cover();
    setUnclear(false);
    setCart([]);
    setPayment(NO_PAYMENT);
    endPayment();
  };

  const toPayment = cart.length > 0 && (
    <Button label={`Ödeme al · ${money(due)}`} size="large" onPress={beginPayment} />
  );
  return (
    <Screen
      footer={
        toPayment || (
          <Button label="Gün sonu raporu" variant="secondary" onPress={() => router.push('/retail/daily')} />
        )
      }
      scrollRef={scroll}
      stickyChild={lastSale ? 1 : 0}
    >
      {lastSale && <Notice tone="success">{describeSale(lastSale)}</Notice>}
      {isUnclear ? (
        <Notice tone="warning">
          Sonuç belli olana kadar sepet değiştirilemez. Satışı yeniden tamamlayın: ikinci kez kaydedilmez.
        </Notice>
      ) : (
        <View style={styles.search}>
          <SearchField
            label="Ürün ara"
            placeholder="Kod veya ad"
            maxLength={100}
            value={search}
            onChange={find}
            blurOnSubmit={false}
            onSubmitEditing={enter}
            style={kitStyles.flex}
          />
          <IconButton label="Barkod tara" icon={ScanBarcode} primary onPress={scans.open} />
        </View>
      )}
      {!scans.sheet.visible && scans.missed.length > 0 && (
        <Notice tone="warning">{joinTexts(...scans.missed.map(({ text }) => text))}</Notice>
      )}
      <Found search={isUnclear ? '' : search.trim()} onPick={pick} />
      <SectionTitle>{`Sepet (${cart.length})`}</SectionTitle>
      {discount > 0 && <Notice tone="success">{`Kampanya indirimi −${money(discount)} · ${names}`}</Notice>}
      {cart.length === 0 && <EmptyState title="Sepet boş" />}
      <ListGroup iconInset={false} style={isUnclear && kitStyles.locked}>
        {cart.map((line) => (
          <CartRow key={lineKey(line.product)} line={line} onChange={change} />
        ))}
      </ListGroup>

      <BarcodeScannerSheet {...scans.sheet} title="Ürün okut" covered={isPaying} footer={toPayment} />
      <PaymentSheet
        visible={isPaying}
        due={due}
        notices={[...prices.warnings.map((text) => ({ tone: 'warning' as const, text })), ...scans.missed]}
        askForDiscount={askAgain}
        choice={payment}
        onChange={setPayment}
        pending={pending || scans.busy || prices.busy}
        settings={settings}
        action={action}
        onClose={endPayment}
        onPay={pay}
      />
    </Screen>
  );
}

const describeSale = ({ documentNumber, total, changeAmount }: RetailSale) =>
  joinTexts(
    `${documentNumber} kaydedildi`,
    money(total),
    Number(changeAmount) > 0 && `para üstü ${money(changeAmount)}`,
  );

/** A barcode, or the code of a product, rather than a word or a measure. */
const CODE = /^(?=.*\d)\S{8,}$/;
const SHORTEST_SEARCH = 2;

/** The products that a search finds, each a press away from the cart. */
function Found({ search, onPick }: { search: string; onPick: (product: RetailProduct) => void }) {
  const settled = useDebounced(search, 250);
  const isAsked = search.length >= SHORTEST_SEARCH && search === settled;
  const { data, error, refresh } = useQuery(isAsked ? retail.find(search) : null);
  if (!isAsked) return null;
  if (error) return <RefreshError message={error} onRetry={refresh} />;
  if (data?.length === 0) return <Muted>Eşleşen ürün yok.</Muted>;
  return data?.map((product) => {
    const { name, code, priceGross, available } = product;
    return (
      <LinkRow
        key={lineKey(product)}
        title={joinTexts(name, money(priceGross))}
        subtitle={joinTexts(code, available != null && `stok ${qty(available)}`)}
        onPress={() => onPick(product)}
      />
    );
  });
}

const styles = StyleSheet.create({
  search: {
    alignItems: 'center',
    backgroundColor: theme.background,
    flexDirection: 'row',
    gap: s.sm,
    // Reaches to the edges, so that nothing shows beside it while the cart scrolls under it.
    marginHorizontal: -s.lg,
    paddingHorizontal: s.lg,
    paddingVertical: s.xs,
  },
});
