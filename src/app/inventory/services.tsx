/*
 * Lists the active cards that keep no stock, either services or expense items, and opens a sheet
 * to add or edit one. The chosen type steers the query, the label of the add button and the type
 * of a new card. Search goes to the service as part of the query, so it reaches cards that have
 * not been read yet. Adding and editing have separate rights, while pressing a card opens its
 * product page if wayTo gives a way there.
 */
import { useState } from 'react';
import {
  inventory,
  Permission,
  type ProductRecord,
  usePaginatedQuery,
  usePermissions,
  useUnits,
} from '@/data';
import {
  NewServiceCardSheet,
  ServiceCardSheet,
  type UnstockedType,
} from '@/features/inventory/catalog/service-card-sheet';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  ChoiceChips,
  Explanation,
  joinTexts,
  money,
  PagedList,
  RecordCard,
  StatusBadge,
  useAction,
} from '@/ui';

const listLabels: Record<UnstockedType, string> = { SERVICE: 'Hizmetler', NON_STOCKED: 'Masraf kalemleri' };

export default function ServicesExpensesScreen() {
  const { can } = usePermissions();
  const mayEdit = can(Permission.PRODUCT_UPDATE);
  const { busy, run } = useAction();
  const wayTo = useWayTo();
  const [type, setType] = useState<UnstockedType>('SERVICE');
  const [search, setSearch] = useState('');
  // Three states: undefined is closed, a null card is a new one, and a record is being edited.
  const [open, setOpen] = useState<{ card: ProductRecord | null }>();
  const close = () => setOpen(undefined);
  // Cards carry only a unit id. Until the units arrive this is undefined, and a card is drawn
  // without its unit name.
  const units = useUnits().data;
  const cards = usePaginatedQuery(
    inventory.products.list({
      type,
      status: 'ACTIVE',
      search: search || undefined,
      sortBy: 'name',
      pageSize: 100,
    }),
  );

  // The card is read again before editing, so the sheet doesn't start from the list's older copy.
  // The id is the action key, which marks only that card's button as busy.
  const edit = async (id: string) => {
    const card = await run(id, () => inventory.products.get(id).fetch({ fresh: true }), {
      pending: null,
      fallback: 'Kart açılamadı.',
    });
    // If the read brings no card, the sheet stays closed.
    if (card) setOpen({ card });
  };
  return (
    <PagedList
      query={cards}
      search={{ label: 'Ara', placeholder: 'Kod veya ad', value: search, onSearch: setSearch }}
      header={
        <>
          <ChoiceChips label="Kart türü" labels={listLabels} value={type} onChange={setType} />
          <Explanation>
            Faturada ürün gibi seçilir; fiyatı ve KDV’si gelir ama stok hareketi oluşmaz.
          </Explanation>
        </>
      }
      empty={{ title: 'Kart yok', description: 'Aşağıdaki düğmeyle ekleyin.' }}
      footer={
        can(Permission.PRODUCT_CREATE) && (
          <Button
            label={type === 'SERVICE' ? 'Yeni hizmet' : 'Yeni masraf kalemi'}
            onPress={() => setOpen({ card: null })}
          />
        )
      }
      sheet={
        open &&
        (open.card ? (
          <ServiceCardSheet card={open.card} onClose={close} />
        ) : (
          <NewServiceCardSheet type={type} onClose={close} />
        ))
      }
    >
      {({ id, code, name, type, baseUnitId, defaultSalePrice, currency }) => (
        <RecordCard
          title={joinTexts(code, name)}
          amount={defaultSalePrice && money(defaultSalePrice, currency)}
          badge={<StatusBadge label={type === 'SERVICE' ? 'Hizmet' : 'Masraf'} tone="info" />}
          lines={[
            joinTexts(units?.find((unit) => unit.id === baseUnitId)?.name, !defaultSalePrice && 'fiyat yok'),
          ]}
          onPress={wayTo(`/inventory/products/${id}`)}
          actions={[mayEdit && { label: 'Düzenle', busy: busy === id, onPress: () => edit(id) }]}
        />
      )}
    </PagedList>
  );
}
