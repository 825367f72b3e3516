/*
 * Sends product labels to the printer or out as a PDF. Both ways run through handOver and differ
 * only in the function they pass, so they share the thermal settings, company name, date and busy
 * state.
 */
import { type PriceCheckProduct, useSelectedCompany, useUserPreferences } from '@/data';
import { printLabels, shareLabelsPdf } from '@/devices/label-printing';
import { date, useAction, useToday } from '@/ui';

/** Puts the prices of products on labels, as the user has set them up. */
export function usePriceLabels() {
  const { busy, run } = useAction();
  const { thermal } = useUserPreferences().preferences.printSettings;
  const company = useSelectedCompany();
  const today = useToday();

  const handOver = (send: typeof printLabels, products: readonly PriceCheckProduct[]) =>
    run(
      'labels',
      () => {
        // The sale prices are passed on as price and priceGross, beside all the fields that the
        // product already has.
        const items = products.map((product) => ({
          ...product,
          price: product.salePrice,
          priceGross: product.salePriceGross,
        }));
        return send(items, thermal, { companyName: company?.name, date: date(today) });
      },
      { fallback: 'Etiket yazdırılamadı.' },
    );
  return {
    busy: busy === 'labels',
    print: (products: readonly PriceCheckProduct[]) => handOver(printLabels, products),
    share: (products: readonly PriceCheckProduct[]) => handOver(shareLabelsPdf, products),
  };
}
