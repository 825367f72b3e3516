/*
 * Shows a product's own prices in its own currency and, below them, the price lists as links to
 * their screens. The two halves have separate sources: the prices come with the product, while the
 * lists are queried here.
 */
import { inventory, type ProductRecord, usePriceLevelNames, useQuery } from '@/data';
import { useWayTo } from '@/shell/screens/can-open';
import { joinTexts, KeyValue, ListGroup, ListItem, money, Panel, QueryView, SectionTitle } from '@/ui';
import { useMayViewCosts } from './use-may-view-costs';
import { VatNote } from './vat-note';

/** What the product costs, and the lists that may give it other prices. */
export function PricesSection({ product }: { product: ProductRecord }) {
  const { currency, defaultSalePrice, salePrice2, salePrice3, defaultPurchasePrice } = product;
  // The three sale prices are labelled by these names, in the order of defaultSalePrice,
  // salePrice2 and salePrice3. The further two get a row only when they are set.
  const [first, second, third] = usePriceLevelNames();
  // This hides the purchase price from whoever may not view costs; the sale prices are shown
  // regardless.
  const mayViewCosts = useMayViewCosts();
  // The query takes no product, so the section offers the same lists for each one, whether or not
  // the product has a price in them.
  const lists = useQuery(inventory.priceLists.list());
  const wayTo = useWayTo();
  return (
    <>
      <Panel>
        <KeyValue label={`Satış · ${first}`} value={money(defaultSalePrice, currency)} />
        {salePrice2 && <KeyValue label={second} value={money(salePrice2, currency)} />}
        {salePrice3 && <KeyValue label={third} value={money(salePrice3, currency)} />}
        {mayViewCosts && <KeyValue label="Varsayılan alış" value={money(defaultPurchasePrice, currency)} />}
        <VatNote />
      </Panel>
      <SectionTitle>Fiyat listeleri</SectionTitle>
      <QueryView query={lists} empty={{ title: 'Fiyat listesi yok' }}>
        {(rows) => (
          <ListGroup iconInset={false}>
            {rows.map((list) => (
              <ListItem
                key={list.id}
                title={list.name}
                subtitle={joinTexts(list.type === 'SALES' ? 'Satış' : 'Alış', list.currency)}
                onPress={wayTo(`/inventory/price-lists/${list.id}`)}
              />
            ))}
          </ListGroup>
        )}
      </QueryView>
    </>
  );
}
