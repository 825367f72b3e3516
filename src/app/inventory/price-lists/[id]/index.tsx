/*
 * Shows a price list with its items and lets permitted users add goods, edit prices and apply a
 * percentage change to the items. The route loads the list, a cost check decides whether it may be
 * seen, and the detail part then queries the items itself. Price sheet and percentage change are
 * separate hooks fed with the same list; while a change is previewed, editing and adding give way
 * to the apply button. Checking the effective price is open to users without the price permission
 * as well.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { ProductButton, ScanButton } from '@/business/product-buttons';
import {
  inventory,
  Permission,
  type PriceList,
  type PriceListItem,
  type QueryResult,
  usePermissions,
  useQuery,
  useUnits,
} from '@/data';
import { describeList } from '@/features/inventory/pricing/price-list-texts';
import { usePercentChange } from '@/features/inventory/pricing/use-percent-change';
import { usePriceSheet } from '@/features/inventory/pricing/use-price-sheet';
import { useMayViewCosts } from '@/features/inventory/products/use-may-view-costs';
import { useGoods } from '@/features/inventory/use-goods';
import {
  AccessDenied,
  Button,
  ButtonRow,
  DecimalField,
  FieldRow,
  GroupedList,
  joinTexts,
  money,
  Panel,
  QueryView,
  qty,
  RateField,
  RecordCard,
  RecordHead,
  RecordRoute,
  StatusBadge,
  useAction,
} from '@/ui';

/**
 * Lists of type SALES open for anyone who reaches this route. Other types reveal costs and need
 * the right to view them, or AccessDenied takes their place.
 */
export default function PriceListDetailScreen() {
  const mayViewCosts = useMayViewCosts();
  return (
    <RecordRoute read={inventory.priceLists.get}>
      {(list, query) =>
        list.type === 'SALES' || mayViewCosts ? (
          <PriceListDetail list={list} query={query} />
        ) : (
          <AccessDenied />
        )
      }
    </RecordRoute>
  );
}

type PriceListDetailProps = { list: PriceList; query: QueryResult<PriceList> };

function PriceListDetail({ list, query }: PriceListDetailProps) {
  const { id, name, type, currency, isActive } = list;
  const router = useRouter();
  const mayManage = usePermissions().can(Permission.PRODUCT_MANAGE_PRICE);
  const items = useQuery(inventory.priceLists.listItems(id));
  const units = useUnits().data;
  // Kept as the text typed in the field. Cleared to '', it counts as '1' in the price check.
  const [quantity, setQuantity] = useState('1');
  // Works on the loaded items. While isPreviewed holds, a card shows the old and the new price and
  // gets no edit handler, so a single price cannot be changed in the middle of a preview.
  const change = usePercentChange(id, items.data);
  // The sheet element has to stay rendered in the header, as add, scan and edit come from the same
  // hook and rely on it for their input.
  const { add, scan, edit, sheet } = usePriceSheet(list);
  // The price check runs under the item's id, so comparing busy with that id marks just the one
  // card whose check is under way.
  const { busy, run } = useAction();

  // Gives undefined until the units are loaded, and also for an id that is not among them.
  const unitName = (unitId: string) => units?.find((unit) => unit.id === unitId)?.name;
  /** Says which price applies to the goods, be it of this list or not. */
  const checkPrice = ({ id, productId, productVariantId }: PriceListItem) =>
    run(
      id,
      () =>
        inventory.priceLists
          .effectivePrice({
            productId,
            productVariantId: productVariantId ?? undefined,
            type,
            quantity: quantity || '1',
          })
          .fetch(),
      {
        // A falsy price means that none applies. The answer may come from another source than this
        // list, so its own currency goes first and the list's currency only fills the gap.
        success: ({ price, currency: own, source }) =>
          price ? joinTexts(`${money(price, own ?? currency)} + KDV`, source) : 'Etkin fiyat yok',
        fallback: 'Etkin fiyat alınamadı.',
      },
    );
  // List and items are two queries; refreshing one alone could leave the head and the rows at
  // different states.
  const refresh = () => {
    query.refresh();
    items.refresh();
  };

  return (
    <GroupedList
      head={
        <RecordHead
          title={name}
          subtitle={describeList(list)}
          badge={<StatusBadge label={isActive ? 'Aktif' : 'Pasif'} tone={isActive ? 'success' : undefined} />}
        />
      }
      refreshing={items.refreshing}
      onRefresh={refresh}
      header={
        <>
          <Panel>
            <FieldRow>
              <DecimalField label="Kontrol miktarı" value={quantity} onChange={setQuantity} />
              {mayManage && <RateField label="Toplu yüzde" signed {...change.field} />}
            </FieldRow>
            {mayManage && (
              <ButtonRow>
                <Button label="Artış önizle" variant="secondary" onPress={() => change.preview('increase')} />
                <Button
                  label="İndirim önizle"
                  variant="secondary"
                  onPress={() => change.preview('decrease')}
                />
              </ButtonRow>
            )}
          </Panel>
          <QueryView query={items} empty={{ title: 'Listede ürün yok' }}>
            {() => null}
          </QueryView>
          {sheet}
        </>
      }
      groups={[{ key: 'items', rows: items.data ?? [] }]}
      cards
      footer={
        mayManage &&
        (change.isPreviewed ? (
          <Button label="Önizlemeyi uygula" loading={change.busy} onPress={change.apply} />
        ) : (
          <ButtonRow>
            <Button
              label="Düzenle"
              variant="secondary"
              onPress={() => router.push(`/inventory/price-lists/${id}/edit`)}
            />
            <ProductButton label="Ürün ekle" stockedOnly={false} onPick={add} />
            <ScanButton label="Barkodla ekle" onPick={scan} />
          </ButtonRow>
        ))
      }
      testID="price-list"
    >
      {(item) => (
        <PriceCard
          item={item}
          amount={[item.price, change.newPriceOf(item)]
            .flatMap((price) => (price === undefined ? [] : money(price, currency)))
            .join(' → ')}
          unitName={unitName(item.unitId)}
          checking={busy === item.id}
          onCheck={() => checkPrice(item)}
          onEdit={mayManage && !change.isPreviewed ? (name) => edit(item, name) : undefined}
        />
      )}
    </GroupedList>
  );
}

/**
 * The amount arrives already formatted: one price normally, or old and new joined by an arrow in a
 * preview, so 100 raised to 110 shows both figures. An item without a new price keeps the single
 * one. A missing onEdit makes the card not pressable.
 */
type PriceCardProps = {
  item: PriceListItem;
  amount: string;
  unitName?: string;
  checking: boolean;
  onCheck: () => void;
  onEdit?: (name: string) => void;
};

/**
 * A component of its own because useGoods is a hook and must run once per row, not inside the
 * render callback. The name it finds is handed back through onEdit, as the parent does not have
 * it.
 */
function PriceCard({ item, amount, unitName, checking, onCheck, onEdit }: PriceCardProps) {
  const { productId, productVariantId, minQuantity, isActive } = item;
  const { name, code } = useGoods(productId, productVariantId);
  return (
    <RecordCard
      title={name}
      amount={amount}
      lines={[joinTexts(code, `Min ${qty(minQuantity, unitName)}`)]}
      dimmed={!isActive}
      small
      onPress={onEdit && (() => onEdit(name))}
      actions={[{ label: 'Etkin fiyat', busy: checking, onPress: onCheck }]}
    />
  );
}
