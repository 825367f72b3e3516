/*
 * Shows one grouped product with its variants as cards, and lets those with the right permission
 * price a variant, switch it on or off, or add new ones. The route component hands the record and
 * its query down to GroupedDetail, which builds the actions of each card and keeps the state of
 * the two sheets. VariantCard only displays: it gets its data and its finished actions as props. A
 * change goes out through groupedProducts under the id of the group, with the id of the variant
 * beside it.
 */
import { useState } from 'react';
import {
  type GroupedProduct,
  type GroupedVariant,
  groupedProducts,
  Permission,
  type QueryResult,
  usePermissions,
} from '@/data';
import { type DecimalString, variantLabel } from '@/domain';
import { NewVariantsSheet, useNewVariants } from '@/features/inventory/catalog/new-variants-sheet';
import { optionsText } from '@/features/inventory/catalog/variant-options';
import { VariantPriceSheet } from '@/features/inventory/catalog/variant-price-sheet';
import { useMayViewCosts } from '@/features/inventory/products/use-may-view-costs';
import { VatNote } from '@/features/inventory/products/vat-note';
import { useGoods } from '@/features/inventory/use-goods';
import { sum } from '@/lib';
import {
  type Actions,
  Button,
  GroupedList,
  Highlight,
  joinTexts,
  KeyValue,
  Panel,
  qty,
  RecordCard,
  RecordHead,
  RecordRoute,
  RefreshError,
  StatusBadge,
  useAction,
} from '@/ui';

export default function GroupedDetailScreen() {
  return (
    <RecordRoute read={groupedProducts.get}>
      {(group, query) => <GroupedDetail group={group} query={query} />}
    </RecordRoute>
  );
}

type GroupedDetailProps = { group: GroupedProduct; query: QueryResult<GroupedProduct> };

function GroupedDetail({ group, query }: GroupedDetailProps) {
  const { id, code, name, unitCode, defaultSalePrice, options, variants } = group;
  const { priceText } = useGoods(id);
  const { can } = usePermissions();
  const mayPrice = can(Permission.PRODUCT_MANAGE_PRICE);
  // A group without options gets no add button, even for somebody who may update products.
  const mayAdd = can(Permission.PRODUCT_UPDATE) && options.length > 0;
  const { busy, run } = useAction();
  // Only the id is kept, and the variant is looked up in the current record on each render. The
  // price sheet thus works with refreshed data, and it goes away if the variant is no longer in
  // the record.
  const [pricedId, setPricedId] = useState<string>();
  const priced = variants.find((variant) => variant.id === pricedId);
  const [adding, setAdding] = useState(false);
  // Called here and not inside the sheet, which is mounted only while adding: state that this hook
  // holds isn't lost when the sheet closes.
  const newVariants = useNewVariants(group);

  // The variant's id is also the key of the running action. actionsOf compares busy with it, so
  // only the card being changed shows that it is working.
  const setActive = (variant: GroupedVariant, isActive: boolean) =>
    run(variant.id, () => groupedProducts.updateVariant(id, variant.id, { isActive }), {
      fallback: 'Güncellenemedi.',
    });
  // A missing permission leaves false in the list in place of an action. The default variant can
  // be priced but not switched off or on.
  const actionsOf = (variant: GroupedVariant): Actions => [
    mayPrice && { label: 'Fiyat', onPress: () => setPricedId(variant.id) },
    mayPrice &&
      !variant.isDefault && {
        label: variant.isActive ? 'Pasifleştir' : 'Etkinleştir',
        busy: busy === variant.id,
        onPress: () => setActive(variant, !variant.isActive),
      },
  ];
  // Quantities come as text, so they are converted before they are added: '2.5' and '3' give 5.5,
  // where + on the texts would join them.
  const total = sum(variants.map(({ onHand }) => Number(onHand)));
  return (
    <>
      <GroupedList
        refreshing={query.refreshing}
        onRefresh={query.refresh}
        head={<RecordHead title={name} subtitle={code} />}
        header={
          <>
            {query.error && <RefreshError message={query.error} onRetry={query.refresh} />}
            <Panel>
              <KeyValue label="Özellikler" value={optionsText(options) || '—'} />
              <KeyValue label="Toplam stok" value={qty(total, unitCode)} emphasize />
              {defaultSalePrice && <KeyValue label="Ana satış fiyatı" value={priceText(defaultSalePrice)} />}
              <VatNote />
            </Panel>
          </>
        }
        cards
        groups={[{ key: 'variants', title: `Varyantlar (${variants.length})`, rows: variants }]}
        footer={mayAdd && <Button label="Yeni değer / varyant ekle" onPress={() => setAdding(true)} />}
      >
        {(variant) => (
          <VariantCard variant={variant} group={group} priceText={priceText} actions={actionsOf(variant)} />
        )}
      </GroupedList>
      {priced && <VariantPriceSheet productId={id} variant={priced} onClose={() => setPricedId(undefined)} />}
      {adding && <NewVariantsSheet group={group} form={newVariants} onClose={() => setAdding(false)} />}
    </>
  );
}

type VariantCardProps = {
  variant: GroupedVariant;
  group: GroupedProduct;
  priceText: (price: DecimalString) => string;
  actions: Actions;
};

function VariantCard({ variant, group, priceText, actions }: VariantCardProps) {
  const { options, warehouses, unitCode } = group;
  const { isDefault, attributes, sku, barcode, salePrice, purchasePrice, onHand, byWarehouse, isActive } =
    variant;
  const mayViewCosts = useMayViewCosts();
  // Goes by the order of the group's warehouses and leaves out those without an entry for this
  // variant. The test is for undefined, so a warehouse with an entry of zero is still named. With
  // no entry at all, the card says 'Stok yok'.
  const places = warehouses.flatMap(({ id, name }) =>
    byWarehouse[id] === undefined ? [] : `${name}: ${qty(byWarehouse[id])}`,
  );
  // A variant without a price of its own is shown as following the group's price.
  const ownPrice = (price?: string) => (price ? priceText(price) : 'ana fiyat');
  return (
    <RecordCard
      title={isDefault ? 'Genel (varyantsız)' : variantLabel(attributes, options)}
      amount={
        Number(onHand) > 0 ? qty(onHand, unitCode) : <Highlight error>{qty(onHand, unitCode)}</Highlight>
      }
      badge={<StatusBadge label={isActive ? 'Aktif' : 'Pasif'} tone={isActive ? 'success' : 'neutral'} />}
      lines={[
        joinTexts(sku, barcode),
        joinTexts(`Satış ${ownPrice(salePrice)}`, mayViewCosts && `alış ${ownPrice(purchasePrice)}`),
        joinTexts(...places) || 'Stok yok',
      ]}
      dimmed={!isActive}
      actions={actions}
    />
  );
}
