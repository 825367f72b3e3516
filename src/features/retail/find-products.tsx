/*
 * Finds products for the till in two ways, by a scanned code and by typed text. findScanned asks
 * for a fresh answer without retries and either returns a product or throws a ScanRefusal naming
 * the code. FoundProducts asks only once the text is long enough and has settled, then lists the
 * matches for onPick.
 */
import { askForCode, nameOfCode } from '@/business/barcode-resolution';
import { useQuery } from '@/data';
import { ScanRefusal } from '@/devices/use-scans';
import { joinTexts, LinkRow, Muted, money, qty, RefreshError, useDebounced } from '@/ui';
import { lineKey } from './cart';
import { type RetailProduct, retail } from './retail-api';

/** The product of a code that the till has read. */
export async function findScanned(code: string): Promise<RetailProduct> {
  const found = await askForCode(
    code,
    (reading) => retail.barcode(reading).fetch({ fresh: true, maxRetries: 0 }),
    (products) => products.length > 0,
  );
  // No answer counts as an empty list, and of several products the first is taken.
  const [product] = found ?? [];
  if (product) return product;
  throw new ScanRefusal({ tone: 'warning', text: `“${nameOfCode(code)}” bulunamadı.` });
}

const SHORTEST_SEARCH = 2;

type FoundProductsProps = { search: string; onPick: (product: RetailProduct) => void };

/** The products that a search finds, each a press away from the cart. */
export function FoundProducts({ search, onPick }: FoundProductsProps) {
  // While the two texts differ somebody is still typing, so nothing is asked and no rows of an
  // older text can be pressed.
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
