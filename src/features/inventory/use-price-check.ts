/*
 * Looks up the price behind a code and keeps a newest-first list of the products found. Each
 * lookup takes the next number from a ref; ask turns an answer or a failure into an Outcome. The
 * number then decides whether that outcome may change what is shown, while a found product joins
 * the list either way.
 */
import { useRef, useState } from 'react';
import { askForCode } from '@/business/barcode-resolution';
import { describeError, inventory, type PriceCheckProduct, type PriceCheckResult } from '@/data';
import { playFeedback } from '@/devices/scan-feedback';

type Outcome = { result?: PriceCheckResult; error: string | null };

const RECENT_PRODUCTS = 30;

async function ask(barcode: string): Promise<Outcome> {
  try {
    const result = await askForCode(
      barcode,
      (reading) => inventory.products.checkPrice({ barcode: reading }).fetch(),
      ({ outcome }) => outcome !== 'NOT_FOUND',
    );
    return { result, error: result ? null : 'Bu kod bir barkod için çok uzun.' };
  } catch (error) {
    return { error: describeError(error, 'Fiyat sorgulanamadı.') };
  }
}

type Found = { request: number; product: PriceCheckProduct };

/** Looks up prices, and keeps the products that were found for as long as the screen is open. */
export function usePriceCheck() {
  const [error, setError] = useState<string | null>(null);
  const [busy, setBusy] = useState(false);
  const [result, setResult] = useState<PriceCheckResult>();
  const [found, setFound] = useState<readonly Found[]>([]);
  const newest = useRef(0);

  /** Tells whether the code led to a product. The newest one is shown, whichever answer comes last. */
  const lookUp = async (barcode: string): Promise<boolean> => {
    newest.current += 1;
    const request = newest.current;
    setBusy(true);
    setError(null);
    const outcome = await ask(barcode);
    const product = outcome.result?.product;
    // If lookup 2 starts while 1 is under way, the answer to 1 leaves busy, result and error
    // alone, as they belong to 2.
    if (request === newest.current) {
      setBusy(false);
      setResult(outcome.result);
      setError(outcome.error);
    }
    if (!product) return false;
    playFeedback('success');
    // Sorted by request because answers can overtake each other: when 2 lands before 1, the list
    // still reads 2, 1. A product found again moves up instead of standing there twice.
    setFound((last) =>
      [{ request, product }, ...last.filter((other) => other.product.id !== product.id)]
        .sort((a, b) => b.request - a.request)
        .slice(0, RECENT_PRODUCTS),
    );
    return true;
  };
  const products = found.map(({ product }) => product);
  return { lookUp, busy, result, products, error, clearError: () => setError(null) };
}
