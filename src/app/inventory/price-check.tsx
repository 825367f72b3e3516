/*
 * Looks up the price of a product by scan or typed code and offers label printing for it. Three
 * inputs lead to the same lookUp: the scan area around the screen, the code entry field and the
 * camera sheet, which differs in closing itself after a hit. The hook's result then decides what
 * is drawn: the price panel when there is a product, otherwise the panel for a missing or
 * ambiguous code. Products gathered by the hook are listed below and can be printed together.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { nameOfCode, variantOnLabel } from '@/business/barcode-resolution';
import { Permission, type PriceCheckResult, usePermissions } from '@/data';
import { Keyboard, Text } from '@/design-system';
import { BarcodeScannerSheet } from '@/devices/barcode-scanner-sheet';
import { CodeEntry } from '@/devices/code-entry';
import { ScanArea } from '@/devices/scan-area';
import { formatLabelPrice } from '@/domain';
import { PriceCheckPanel } from '@/features/inventory/price-check-panel';
import { usePriceCheck } from '@/features/inventory/use-price-check';
import { usePriceLabels } from '@/features/inventory/use-price-labels';
import {
  Button,
  kitStyles,
  ListGroup,
  ListItem,
  Notice,
  Panel,
  Screen,
  SectionTitle,
  TextButton,
} from '@/ui';

export default function PriceCheckScreen() {
  const router = useRouter();
  // The list below appears from two products on; with one or none the section is left out.
  const { lookUp, busy, result, products, error, clearError } = usePriceCheck();
  // Print and share take an array, so the panel wraps its single product while the section passes
  // the whole list. Both print buttons go through this one hook instance.
  const labels = usePriceLabels();
  // Also switches the surrounding ScanArea off while the sheet is open, so that showPrice and
  // showScanned do not both listen for codes.
  const [scanning, setScanning] = useState(false);

  // The sheet shows the same error as the screen, so an error from an earlier lookup is cleared
  // before the sheet opens.
  const scan = () => {
    clearError();
    setScanning(true);
  };
  const showPrice = (barcode: string) => {
    // The keyboard on the screen would cover the price.
    if (Keyboard.isVisible()) Keyboard.dismiss();
    return lookUp(barcode);
  };
  // The sheet closes only on a truthy answer. After a miss it stays open with the problem as its
  // message, and the user can scan again.
  const showScanned = async (scanned: string) => {
    const found = await lookUp(scanned);
    if (found) setScanning(false);
    return found;
  };

  const product = result?.product;
  // Stays falsy before the first lookup and after a hit, which leaves the sheet without a message.
  const notFound = result && !product && `"${nameOfCode(result.query)}" için ürün bulunamadı.`;
  // A failed lookup takes precedence over a code that matched nothing.
  const scanProblem = error ?? notFound;
  return (
    <ScanArea onScan={showPrice} listens={!scanning}>
      <Screen>
        <Button label="Kamera ile barkod tara" onPress={scan} testID="price-check-scan" />
        <CodeEntry
          label="Barkod veya ürün kodu"
          action="Fiyatı göster"
          onCode={showPrice}
          busy={busy}
          testID="price-check"
        />
        <BarcodeScannerSheet
          visible={scanning}
          title="Fiyat Sor"
          busy={busy}
          message={scanProblem ? { tone: 'error', text: scanProblem } : null}
          onCode={showScanned}
          onClose={() => setScanning(false)}
        />

        {error && <Notice tone="error">{error}</Notice>}
        {result && !product && <MissingProduct {...result} />}
        {product && (
          <PriceCheckPanel product={product}>
            <Button
              label="Termal etiket yazdır"
              loading={labels.busy}
              onPress={() => labels.print([product])}
              testID="price-check-print"
            />
            <Button
              label="Etiketi PDF olarak paylaş"
              variant="secondary"
              disabled={labels.busy}
              onPress={() => labels.share([product])}
            />
            <Button
              label="Ürün kartı"
              variant="secondary"
              onPress={() => router.push(`/inventory/products/${product.id}`)}
            />
          </PriceCheckPanel>
        )}
        {products.length > 1 && (
          <>
            <SectionTitle
              action={<TextButton label="Tümünü yazdır" onPress={() => labels.print(products)} />}
            >{`Okutulanlar (${products.length})`}</SectionTitle>
            <ListGroup iconInset={false}>
              {products.map(({ id, name, salePriceGross, currency }) => (
                <ListItem key={id} title={name} value={formatLabelPrice(salePriceGross, currency) || '—'} />
              ))}
            </ListGroup>
          </>
        )}
        <TextButton
          label="Termal yazıcı ve etiket ayarları ›"
          onPress={() => router.push('/inventory/thermal-settings')}
        />
      </Screen>
    </ScanArea>
  );
}

/**
 * An ambiguous code gets its own text and no button, since it already belongs to products.
 * Creating one is offered only if the outcome is NOT_FOUND, variantOnLabel finds nothing in the
 * query and the user may create products; the code then travels as the barcode parameter to the
 * new product form.
 */
function MissingProduct({ outcome, query }: PriceCheckResult) {
  const router = useRouter();
  const { can } = usePermissions();
  return (
    <Panel testID="price-check-missing">
      <Text style={kitStyles.strong}>
        {outcome === 'AMBIGUOUS'
          ? 'Bu barkod birden fazla ürüne bağlı.'
          : `“${nameOfCode(query)}” için ürün bulunamadı.`}
      </Text>
      {outcome === 'NOT_FOUND' && !variantOnLabel(query) && can(Permission.PRODUCT_CREATE) && (
        <Button
          label="Bu barkodla ürün ekle"
          onPress={() => router.push({ pathname: '/inventory/products/new', params: { barcode: query } })}
          testID="price-check-create"
        />
      )}
    </Panel>
  );
}
