/*
 * Shows a warehouse's locations as an indented tree and, for whoever may manage them, the forms
 * that add and change them. The `locations` passed in stay a flat list: `visibleRows` orders it
 * and leaves out what lies below a closed row. Pressing Düzenle stores an id in `selectedId`, and
 * that one state decides which forms appear: with a selection, the edit form and one for a child;
 * without it, the form for a root. Saving the edit clears the selection.
 */
import { useContext, useEffect, useEffectEvent, useState } from 'react';
import {
  entryOf,
  inventory,
  Permission,
  partOf,
  toOptions,
  usePermissions,
  type WarehouseLocation,
} from '@/data';
import { createWarehouseLocationRequestSchema, updateWarehouseLocationRequestSchema } from '@/domain';
import { inTreeOrder, withoutBranch } from '@/lib';
import {
  Button,
  CodeField,
  EmptyState,
  FieldRow,
  FormPanel,
  PickerField,
  qty,
  RecordCard,
  ScrollToSectionContext,
  SearchField,
  TextField,
  useEditForm,
  useForm,
} from '@/ui';
import { isFoundBy } from './search';

const parentOf = ({ parentLocationId }: WarehouseLocation) => parentLocationId;

type LocationTreeProps = { warehouseId: string; locations: readonly WarehouseLocation[] };

/** The places of a warehouse below each other. Whoever may manage them adds, renames and moves them here. */
export function LocationTree({ warehouseId, locations }: LocationTreeProps) {
  const mayManage = usePermissions().can(Permission.WAREHOUSE_MANAGE);
  const [search, setSearch] = useState('');
  const [expanded, setExpanded] = useState<Readonly<Record<string, boolean>>>({});
  const [selectedId, setSelectedId] = useState<string>();
  const selected = locations.find(({ id }) => id === selectedId);
  // Created here and not in `AddLocation`, which is mounted at two different places, so the typed
  // values outlast the change from one to the other.
  const newLocation = useNewLocation(warehouseId, selected?.id);

  // A stored `false` must win over the default, hence `??`. A root (depth 0) starts open and
  // closes at the first press; a row at depth 1 starts closed.
  const isExpanded = (id: string, depth: number) => expanded[id] ?? depth === 0;
  const rows = visibleRows(locations, isFoundBy(search), isExpanded);
  return (
    <>
      {selected && (
        <>
          <EditLocation
            key={selected.id}
            warehouseId={warehouseId}
            location={selected}
            locations={locations}
            onSaved={() => setSelectedId(undefined)}
          />
          <AddLocation title="Alt lokasyon" saveLabel="Alt lokasyon ekle" form={newLocation} />
        </>
      )}
      <SearchField label="Lokasyon ara" value={search} onChange={setSearch} />
      {rows.length === 0 && <EmptyState title="Lokasyon yok" />}
      {rows.map(({ row: { id, code, name, isActive, netQuantity }, depth }) => (
        <RecordCard
          key={id}
          title={`${code} — ${name}${isActive ? '' : ' (pasif)'}`}
          name={`${code} ${name}`}
          lines={[`Net miktar ${qty(netQuantity)}`]}
          indent={depth}
          expanded={isExpanded(id, depth)}
          onPress={() => setExpanded({ ...expanded, [id]: !isExpanded(id, depth) })}
          small
          actions={[mayManage && { label: 'Düzenle', onPress: () => setSelectedId(id) }]}
        />
      ))}
      {mayManage && !selected && <AddLocation title="Kök lokasyon" saveLabel="Ekle" form={newLocation} />}
    </>
  );
}

/** The tree as it stands open. The search picks among the topmost locations, whose branches stay whole. */
function visibleRows(
  locations: readonly WarehouseLocation[],
  isFound: (location: WarehouseLocation) => boolean,
  isExpanded: (id: string, depth: number) => boolean,
) {
  // Depth of the last row that hides what is below it, or infinity if none does. It carries over
  // from row to row, so the filter relies on `inTreeOrder` placing each branch right after its
  // top.
  let closedAt = Number.POSITIVE_INFINITY;
  return inTreeOrder(locations, parentOf).filter(({ row, depth }) => {
    if (depth > closedAt) return false;
    const isShown = depth > 0 || isFound(row);
    // With HAM at depth 0 open and HAM-1 at depth 1 closed, this becomes 1: HAM-1-ALT at depth 2
    // is dropped, and the next row at depth 1 or 0 is judged afresh. A root that the search misses
    // sets 0 and takes its whole branch with it.
    closedAt = isShown && isExpanded(row.id, depth) ? Number.POSITIVE_INFINITY : depth;
    return isShown;
  });
}

/** A new location below this one, or at the top. What was typed stays when another one is chosen. */
const useNewLocation = (warehouseId: string, parentLocationId: string | null = null) =>
  useForm({
    initialValues: { code: '', name: '' },
    schema: createWarehouseLocationRequestSchema,
    // The parent comes from the selection, not from a field; null makes a root.
    toRequest: (location) => ({ ...location, parentLocationId }),
    submit: (request) => inventory.warehouses.createLocation(warehouseId, request),
    clearOnSave: true,
    success: 'Lokasyon eklendi.',
    fallback: 'Alt lokasyon eklenemedi.',
  });

type AddLocationProps = { title: string; saveLabel: string; form: ReturnType<typeof useNewLocation> };

function AddLocation({ form, ...panel }: AddLocationProps) {
  const { code, name } = form.values;
  return (
    <FormPanel {...panel} form={form} canSave={code.trim() !== '' && name.trim() !== ''}>
      <FieldRow>
        <CodeField label="Kod" maxLength={30} {...form.field('code')} />
        <TextField label="Ad" maxLength={100} {...form.field('name')} />
      </FieldRow>
    </FormPanel>
  );
}

type EditLocationProps = LocationTreeProps & { location: WarehouseLocation; onSaved: () => void };

/**
 * Keyed by the location's id where it is used, so another choice mounts a new form instead of
 * carrying the edits over.
 */
function EditLocation({ warehouseId, location, locations, onSaved }: EditLocationProps) {
  const { id, code } = location;
  // The location may have been chosen far below.
  const showStart = useEffectEvent(useContext(ScrollToSectionContext));
  // Runs once for each mount, thus once for each chosen location. The effect event keeps the
  // scroll function out of the dependencies, so a new one from the context does not scroll again.
  useEffect(() => showStart(), []);

  // A location placed below itself or its own descendants would form a loop, so that branch is not
  // offered.
  const parents = withoutBranch(id, locations, parentOf);
  const form = useEditForm({
    record: location,
    query: entryOf(
      partOf(inventory.warehouses.get(warehouseId), ({ locations }) => locations),
      id,
    ),
    initialValues: { name: '', parentLocationId: '', isActive: true },
    choices: { parentLocationId: toOptions(parents, (parent) => `${parent.code} — ${parent.name}`) },
    schema: updateWarehouseLocationRequestSchema,
    submit: (request) => inventory.warehouses.updateLocation(warehouseId, id, request),
    success: 'Lokasyon kaydedildi.',
    fallback: 'Lokasyon güncellenemedi. Döngü veya başka depo üst lokasyonu reddedilir.',
  });
  // Taken from the form and not from `location`, so the label follows an unsaved press; Kaydet
  // sends the change.
  const { isActive } = form.values;
  return (
    <FormPanel title={`Lokasyon düzenle · ${code}`} form={form} saveLabel="Kaydet" onSaved={onSaved}>
      <TextField label="Ad" required maxLength={100} {...form.field('name')} />
      <PickerField label="Üst lokasyon" placeholder="Kök" allowClear {...form.choice('parentLocationId')} />
      <Button
        label={isActive ? 'Pasifleştir' : 'Aktifleştir'}
        variant="secondary"
        onPress={() => form.setValues({ isActive: !isActive })}
      />
    </FormPanel>
  );
}
