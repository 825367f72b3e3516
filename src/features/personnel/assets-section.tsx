/*
 * Shows the items handed to an employee and lets those with PERSONNEL_MANAGE hand over another or
 * take one back. The items come with the employee that the parent passes in, so nothing is loaded
 * here, and a change shows once the parent passes a newer record. Taking back runs straight from a
 * card, while handing over goes through AssetSheet, which exists only while it is open.
 */
import { useState } from 'react';
import { Permission, usePermissions } from '@/data';
import { ASSET_CATEGORIES, createEmployeeAssetRequestSchema } from '@/domain';
import {
  DateField,
  date,
  FormSheet,
  joinTexts,
  Muted,
  PickerField,
  RecordCard,
  SectionTitle,
  TextButton,
  TextField,
  useAction,
  useForm,
  useToday,
} from '@/ui';
import { type EmployeeAsset, type EmployeeDetail, personnelApi } from './personnel-api';

/** What the company has handed to an employee. */
export function AssetsSection({ employee }: { employee: EmployeeDetail }) {
  const { id: employeeId, assets } = employee;
  const mayManage = usePermissions().can(Permission.PERSONNEL_MANAGE);
  const { run, busy } = useAction();
  const [isAdding, setAdding] = useState(false);
  const today = useToday();
  // The day of return isn't asked for; it is today. The key holds the item's id so that only the
  // card whose button was pressed shows as busy, and it must stay the same text that the card
  // compares with.
  const takeBack = ({ id }: EmployeeAsset) =>
    run(`return ${id}`, () => personnelApi.returnAsset(id, { returnedAt: today }));

  return (
    <>
      <SectionTitle action={mayManage && <TextButton label="Zimmet ver" onPress={() => setAdding(true)} />}>
        Zimmetler
      </SectionTitle>
      {assets.length === 0 && <Muted>Zimmet yok.</Muted>}
      {assets.map((asset) => {
        // returnedAt decides three things: a returned item is dimmed, shows its day of return and
        // can't be taken back again. The serial number is tested before it is put into a text, or
        // a missing one would read "SN undefined".
        const { id, name, category, serialNumber, assignedAt, returnedAt } = asset;
        return (
          <RecordCard
            key={id}
            title={name}
            lines={[
              joinTexts(category, serialNumber && `SN ${serialNumber}`),
              joinTexts(`teslim ${date(assignedAt)}`, returnedAt && `iade ${date(returnedAt)}`),
            ]}
            dimmed={Boolean(returnedAt)}
            small
            actions={[
              mayManage &&
                !returnedAt && {
                  label: 'İade al',
                  busy: busy === `return ${id}`,
                  onPress: () => takeBack(asset),
                },
            ]}
          />
        );
      })}
      {isAdding && <AssetSheet employeeId={employeeId} onClose={() => setAdding(false)} />}
    </>
  );
}

/**
 * Value and label are the same, so the request carries the category's name itself. Being outside
 * the component, the array is the same one on each render.
 */
const CATEGORIES = ASSET_CATEGORIES.map((name) => ({ value: name, label: name }));

type SheetProps = { employeeId: string; onClose: () => void };

/**
 * The employee's id isn't part of the form's values; it goes into the path of the request when the
 * form is submitted. A name is all that has to be typed, since the date starts as today.
 */
function AssetSheet({ employeeId, onClose }: SheetProps) {
  const form = useForm({
    initialValues: { name: '', category: '', serialNumber: '', assignedAt: useToday() },
    choices: { category: CATEGORIES },
    schema: createEmployeeAssetRequestSchema,
    submit: (asset) => personnelApi.addAsset(employeeId, asset),
  });
  return (
    <FormSheet title="Zimmet ver" form={form} canSave={form.values.name.trim() !== ''} onClose={onClose}>
      <TextField label="Zimmet" required maxLength={200} {...form.field('name')} />
      <PickerField label="Kategori" allowClear {...form.choice('category')} />
      <TextField label="Seri no / plaka" maxLength={100} {...form.field('serialNumber')} />
      <DateField label="Teslim tarihi" required {...form.field('assignedAt')} />
    </FormSheet>
  );
}
