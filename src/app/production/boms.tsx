/*
 * Lists the recipes page by page with a search, and opens one at a time for its figures, for
 * editing or for deletion. Three states each hold the record behind one sheet, and moving from the
 * figures to another sheet clears the first state before the next is set. The list holds
 * summaries, which are enough for showing and deleting; editing loads the full recipe first.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePaginatedQuery, usePermissions } from '@/data';
import { BomSheet } from '@/features/production/bom-sheet';
import { type Bom, type BomSummary, productionApi } from '@/features/production/production-api';
import {
  BottomSheet,
  Button,
  ConfirmAction,
  joinTexts,
  KeyValues,
  money,
  PagedList,
  qty,
  RecordCard,
  StatusBadge,
  useAction,
} from '@/ui';

export default function BomsScreen() {
  const mayManage = usePermissions().can(Permission.PRODUCTION_MANAGE);
  const [search, setSearch] = useState('');
  // The query is built from the search text, so a new text means another list, not a filter over
  // the rows already loaded.
  const boms = usePaginatedQuery(productionApi.bomList(search));
  // Undefined means a closed sheet, here and in the two states below. The difference matters most
  // for the edited recipe, where null also opens a sheet, so its check compares with undefined
  // instead of testing for truth.
  const [shown, setShown] = useState<BomSummary>();
  const [deleted, setDeleted] = useState<BomSummary>();
  /** Null for a new one. */
  const [edited, setEdited] = useState<Bom | null>();
  const { run } = useAction();

  // Fetches the recipe fresh, so that editing starts from the current record and not from a cached
  // one. The result decides what follows: a recipe opens the sheet, and none leads to a refresh of
  // the list.
  const edit = async ({ id }: BomSummary) => {
    // The figures close before the wait begins, so the buttons of that sheet can't be pressed
    // again during the load.
    setShown(undefined);
    const bom = await run('open', () => productionApi.bom(id).fetch({ fresh: true }), {
      fallback: 'Reçete açılamadı.',
    });
    if (bom) setEdited(bom);
    // A colleague may have deleted it.
    else boms.refresh();
  };

  return (
    <PagedList
      query={boms}
      search={{
        label: 'Ara',
        placeholder: 'Reçete adı, mamul kodu veya adı',
        value: search,
        onSearch: setSearch,
      }}
      empty={{
        title: 'Reçete yok',
        description: 'Mamulün hangi bileşenlerden, ne miktarda üretildiğini tanımlayın.',
      }}
      footer={mayManage && <Button label="Yeni reçete" onPress={() => setEdited(null)} />}
      sheet={
        <>
          {shown && (
            <BomFigures
              bom={shown}
              mayManage={mayManage}
              onEdit={() => edit(shown)}
              onDelete={() => {
                // The summary moves from one state to the other in a single press. Clearing the
                // state does not change the variable captured by this handler, so the next line
                // still passes the recipe on.
                setShown(undefined);
                setDeleted(shown);
              }}
              onClose={() => setShown(undefined)}
            />
          )}
          {edited !== undefined && <BomSheet bom={edited} onClose={() => setEdited(undefined)} />}
          <ConfirmAction
            visible={deleted !== undefined}
            title={`“${deleted?.name}” silinsin mi?`}
            description="Geçmiş iş emirleri etkilenmez."
            confirmLabel="Sil"
            destructive
            action={() => productionApi.deleteBom(deleted?.id ?? '')}
            fallback="Reçete silinemedi."
            onClose={() => setDeleted(undefined)}
          />
        </>
      }
      testID="boms"
    >
      {(bom) => <BomCard bom={bom} onPress={() => setShown(bom)} />}
    </PagedList>
  );
}

function BomCard({ bom, onPress }: { bom: BomSummary; onPress: () => void }) {
  const { name, isActive, product, outputQuantity, lineCount, estimatedUnitCost } = bom;
  return (
    <RecordCard
      title={name}
      badge={!isActive && <StatusBadge label="Pasif" tone="neutral" />}
      lines={[
        joinTexts(product.code, product.name),
        joinTexts(
          `çıktı ${qty(outputQuantity, product.unitCode)}`,
          `${lineCount} bileşen`,
          `birim maliyet ${money(estimatedUnitCost)}`,
        ),
      ]}
      onPress={onPress}
    />
  );
}

type BomFiguresProps = {
  bom: BomSummary;
  mayManage: boolean;
  onEdit: () => void;
  onDelete: () => void;
  onClose: () => void;
};

/**
 * Works from the summary alone and loads nothing. Without the permission the whole footer is
 * absent; an inactive recipe loses just the button that opens an order and can still be edited or
 * deleted.
 */
function BomFigures({ bom, mayManage, onEdit, onDelete, onClose }: BomFiguresProps) {
  const router = useRouter();
  const { id, name, isActive, product, outputQuantity, lineCount, estimatedUnitCost } = bom;
  const openOrder = () => {
    // Closes first because this screen can stay mounted beneath the pushed one, and the sheet
    // would then still be open on the way back.
    onClose();
    // The screen for a new order reads bomId from the address and offers that recipe as its first
    // choice.
    router.push(`/production/new?bomId=${id}`);
  };
  return (
    <BottomSheet
      visible
      title={name}
      onClose={onClose}
      footer={
        mayManage && (
          <>
            {isActive && <Button label="İş emri aç" onPress={openOrder} />}
            <Button label="Düzenle" variant="secondary" onPress={onEdit} />
            <Button label="Sil" variant="quietDanger" onPress={onDelete} />
          </>
        )
      }
    >
      <KeyValues
        values={{
          Mamul: joinTexts(product.code, product.name),
          Çıktı: qty(outputQuantity, product.unitCode),
          Bileşen: lineCount,
          'Tahmini birim maliyet': money(estimatedUnitCost),
        }}
      />
    </BottomSheet>
  );
}
