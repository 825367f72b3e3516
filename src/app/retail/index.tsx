/*
 * Runs the till: goods reach the cart by search, hardware scanner or camera, and the payment sheet
 * turns the cart into a sale. The amount due is worked out on each render from the cart and its
 * discount. While a sale is being sent or its result is unclear, the cart must stay as it is, so
 * scanned goods go to the next one. Once a sale is recorded, its notice is shown, the cart is
 * ended and the payment sheet closes.
 */
import { useRouter } from 'expo-router';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import { useRef, useState } from 'react';
import { MissedScans } from '@/business/missed-scans';
import { isRefusal, type QueryResult, useQuery } from '@/data';
import { type ScrollView, StyleSheet, View } from '@/design-system';
import { BarcodeScannerSheet, type ScanMessage } from '@/devices/barcode-scanner-sheet';
import { ScanArea } from '@/devices/scan-area';
import { useScannerDevices } from '@/devices/scanner-store';
import { useScans } from '@/devices/use-scans';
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
import { FoundProducts, findScanned } from '@/features/retail/find-products';
import { PaymentSheet } from '@/features/retail/payment-sheet';
import {
  type RetailProduct,
  type RetailSale,
  type RetailSettings,
  retail,
} from '@/features/retail/retail-api';
import { useCarts } from '@/features/retail/use-carts';
import { useDiscounts } from '@/features/retail/use-discounts';
import { usePriceCheck } from '@/features/retail/use-price-check';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  EmptyState,
  IconButton,
  joinTexts,
  kitStyles,
  ListGroup,
  LoadingSkeleton,
  money,
  Notice,
  pullToRefresh,
  Screen,
  SearchField,
  SectionTitle,
  s,
  theme,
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
  // Only an explicit false stops the till. If the settings could not be read, data is undefined
  // and selling goes on below with what it can do without them.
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
  const action = useLocalAction();
  // While isUnclear holds, nobody knows whether the last attempt was recorded. The search is then
  // hidden, the cart and the form guard are locked, and the sale has to be completed again.
  const { id: cartId, cart, next, isUnclear, setCart, addToNext, sell, end } = useCarts(action.busy !== null);
  const [search, setSearch] = useState('');
  const [isScanning, setScanning] = useState(false);
  const [isPaying, setPaying] = useState(false);
  /** What was scanned while the customer already pays. */
  const [late, setLate] = useState<readonly string[]>([]);
  // The choice is stored with the id of its cart. As soon as another cart is current, the ids
  // differ and payment falls back to NO_PAYMENT, without any reset that could be forgotten.
  const [{ paidId, ...paid }, setPaid] = useState<{ paidId: string; choice: PaymentChoice }>(NOT_PAID);
  const payment = paidId === cartId ? paid.choice : NO_PAYMENT;
  const setPayment = (choice: PaymentChoice) => setPaid({ paidId: cartId, choice });
  const [lastSale, setLastSale] = useState<RetailSale>();
  useFormGuard({ dirty: cart.length > 0, locked: isUnclear });
  const scroll = useRef<ScrollView>(null);
  const { active: scanner } = useScannerDevices();
  const { discount, names, pending, askAgain } = useDiscounts(cart);
  const prices = usePriceCheck(cart, setCart);
  const due = dueFor(cart, discount);

  // Builds on the last cart instead of the rendered one, so two quick scans of a product both
  // count: a quantity of 1 becomes 3, not 2.
  const change = (product: RetailProduct, by: number) => setCart((last) => changeCart(last, product, by));
  const pick = (product: RetailProduct) => {
    change(product, 1);
    setSearch('');
  };
  // Takes a product found by a scan and returns the message for the user. The first branch has to
  // come before any change, because the request being sent was built from the current cart, and a
  // product added now would not be part of that sale.
  const takeScanned = (product: RetailProduct): ScanMessage => {
    const { name } = product;
    if (isUnclear || action.busy) {
      addToNext(product);
      return { tone: 'success', text: `${name} sonraki sepete eklendi.` };
    }
    change(product, 1);
    // The due used in here is still the one from before this product, as the changed cart takes
    // effect with the next render. If 100 was charged to the card and goods for 20 follow,
    // paymentOf gets the 100 while the sheet goes on to show 120, given no discount.
    if (isPaying) {
      setLate((last) => [...last, name]);
      // The card was charged with what was due by then.
      if (payment === 'BY_CARD') setPayment(paymentOf(payment, due));
    }
    return { tone: 'success', text: `${name} eklendi.` };
  };
  const scans = useScans({ find: findScanned, take: takeScanned });
  const find = (text: string) => {
    setSearch(text);
    // What is found stands above the cart.
    scroll.current?.scrollTo({ y: 0, animated: false });
  };
  // Clearing late makes the notice name only goods added during this payment. The price check can
  // change the cart through setCart, so it is left out while the cart is locked.
  const beginPayment = () => {
    setLate([]);
    setPaying(true);
    if (!isUnclear) void prices.check();
  };
  // The scanner sheet stays open for the next customer only with a hardware scanner and a clear
  // result.
  const endPayment = () => {
    setPaying(false);
    // The next goods go on through a scanner. A camera would read again what still lies before it.
    if (isUnclear || scanner.inputMode !== 'hardware') setScanning(false);
  };
  const pay = async () => {
    // The request is fixed before the sale starts, from the cart, the amount due and the payment
    // of this moment, so later scans cannot alter it.
    const request = saleRequest(cart, settle(due, paymentOf(payment, due)), !askAgain);
    const sellOnce = () =>
      sell(request).catch((error: unknown) => {
        // A refusal may come from prices that have changed, so they are checked again. The error
        // is thrown on in any case, because action.run could not report the failure otherwise.
        if (isRefusal(error)) void prices.check();
        throw error;
      });
    const sale = await action.run('sell', sellOnce, {
      fallback: 'Satış tamamlanamadı.',
      // The next customer is waiting.
      movesOn: true,
    });
    // Without a sale nothing below runs, so the cart, the payment choice and the open sheet remain
    // for another attempt.
    if (!sale) return;
    setLastSale(sale);
    scans.say({ tone: 'success', text: describeSale(sale) });
    end();
    endPayment();
  };

  // An empty cart makes this false. The screen then offers the report of the day in its footer,
  // and the scanner sheet shows no payment button.
  const toPayment = cart.length > 0 && (
    <Button label={`Ödeme al · ${money(due)}`} size="large" onPress={beginPayment} />
  );
  // The same element goes to the screen and to both sheets, since an open sheet lies over the
  // screen and would hide the missed scans there.
  const missed = <MissedScans {...scans} />;
  // The scan area stops listening while a sheet is open, because both sheets pass scans to the
  // same handler themselves. The sticky child is the search row or the warning in its place: it
  // moves from index 0 to 1 once the notice of the last sale stands above it.
  return (
    <>
      <ScanArea onScan={scans.scan} listens={!isScanning && !isPaying}>
        <Screen
          footer={
            toPayment || (
              <Button
                label="Gün sonu raporu"
                variant="secondary"
                onPress={() => router.push('/retail/daily')}
              />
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
                style={kitStyles.flex}
              />
              <IconButton label="Barkod tara" icon={ScanBarcode} primary onPress={() => setScanning(true)} />
            </View>
          )}
          {missed}
          <FoundProducts search={isUnclear ? '' : search.trim()} onPick={pick} />
          <SectionTitle>{`Sepet (${cart.length})`}</SectionTitle>
          {discount > 0 && (
            <Notice tone="success">{`Kampanya indirimi −${money(discount)} · ${names}`}</Notice>
          )}
          {cart.length === 0 && <EmptyState title="Sepet boş" />}
          <ListGroup iconInset={false} style={isUnclear && kitStyles.locked}>
            {cart.map((line) => (
              <CartRow key={lineKey(line.product)} line={line} onChange={change} />
            ))}
          </ListGroup>
          {next.length > 0 && <Notice>{describeNext(next)}</Notice>}
        </Screen>
      </ScanArea>

      <BarcodeScannerSheet
        visible={isScanning}
        title="Ürün okut"
        onClose={() => setScanning(false)}
        onCode={scans.scan}
        many
        message={scans.message}
        busy={scans.busy}
        covered={isPaying}
        footer={
          <>
            {missed}
            {toPayment}
          </>
        }
      />
      <PaymentSheet
        visible={isPaying}
        due={due}
        notices={[
          ...prices.warnings,
          ...(late.length > 0
            ? [`Ödeme sırasında eklendi: ${late.join(', ')}. Yeni tutar ${money(due)}.`]
            : []),
          ...(next.length > 0 ? [describeNext(next)] : []),
        ]}
        missed={missed}
        onScan={scans.scan}
        askForDiscount={askAgain}
        choice={payment}
        onChange={setPayment}
        pending={pending || scans.busy || prices.busy}
        settings={settings}
        action={action}
        onClose={endPayment}
        onPay={pay}
      />
    </>
  );
}

/**
 * Stands for a till on which no payment was chosen yet.
 */
const NOT_PAID = { paidId: '', choice: NO_PAYMENT };

/**
 * Used on the screen and in the payment sheet, so that goods set aside for the next cart are named
 * the same way in both.
 */
const describeNext = (next: readonly CartLine[]) =>
  `Sonraki sepette: ${next.map(({ product, quantity }) => `${product.name} (${quantity})`).join(', ')}`;

/**
 * The change is compared as a number, so an amount such as '0.00' counts as none and is left out
 * of the text.
 */
const describeSale = ({ documentNumber, total, changeAmount }: RetailSale) =>
  joinTexts(
    `${documentNumber} kaydedildi`,
    money(total),
    Number(changeAmount) > 0 && `para üstü ${money(changeAmount)}`,
  );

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
