/*
 * Edits a fixed asset or enters a new one, and shows beneath the fields how its cost would be
 * written off year by year. The form's values feed both the request and the preview, so the plan
 * follows the typing before anything is saved. Choosing a class can change the useful life as
 * well, and with it the plan.
 */
import { useCardOptions } from '@/data';
import {
  buildDepreciationSchedule,
  FIXED_ASSET_CATEGORY_PRESETS,
  FIXED_ASSET_METHOD_LABELS,
  type FixedAssetMethod,
  fixedAssetRequestSchema,
} from '@/domain';
import {
  AmountField,
  CodeField,
  DateField,
  FormSheet,
  joinTexts,
  Muted,
  money,
  PickerField,
  Strong,
  TextField,
  Toggle,
  useEditForm,
  useToday,
  WholeNumberField,
} from '@/ui';
import { type FixedAssetDetail, fixedAssets } from './assets-and-loans-api';
import { useNextCode } from './use-next-code';

/**
 * The empty form. The sheet replaces code and acquisitionDate when it opens. supplierAccountId and
 * warrantyUntil have no field in the sheet, yet belong to the values that are sent with a save.
 */
const newAsset = {
  code: '',
  name: '',
  category: '',
  brandModel: '',
  serialNumber: '',
  location: '',
  branchId: '',
  departmentId: '',
  employeeId: '',
  supplierAccountId: '',
  acquisitionDate: '',
  cost: '',
  invoiceNumber: '',
  usefulLifeYears: 5,
  method: 'STRAIGHT_LINE' as FixedAssetMethod,
  salvageValue: '0',
  prorateFirstYear: false,
  warrantyUntil: '',
  notes: '',
};

/**
 * Derived from the empty form, so a field added there reaches the preview too.
 */
type Values = typeof newAsset;

/**
 * The name is the stored value as well as the label, which is why chooseCategory can find the
 * class by its name.
 */
const categories = FIXED_ASSET_CATEGORY_PRESETS.map(({ name, years }) => ({
  value: name,
  label: name,
  description: `${years} yıl`,
}));

/** Null for a new one. */
type FixedAssetSheetProps = { asset: FixedAssetDetail | null; onClose: () => void };

export function FixedAssetSheet({ asset, onClose }: FixedAssetSheetProps) {
  // Asked for only when there is no asset, since an existing one has its code.
  const nextCode = useNextCode(asset ? null : fixedAssets.nextCode());
  const { branches, departments, employees } = useCardOptions(['branches', 'departments', 'employees']);
  // With an asset given, its full record is queried by id. Without one, the values start from
  // newAsset with the next code and today's date.
  const form = useEditForm({
    record: asset,
    query: asset && fixedAssets.get(asset.id),
    initialValues: { ...newAsset, code: nextCode, acquisitionDate: useToday() },
    choices: {
      category: categories,
      branchId: branches,
      departmentId: departments,
      employeeId: employees,
    },
    schema: fixedAssetRequestSchema,
    // An emptied salvage value is sent as '0'; the other values go out as they are.
    toRequest: ({ salvageValue, ...values }) => ({ ...values, salvageValue: salvageValue || '0' }),
    create: fixedAssets.create,
    update: (request, { id }) => fixedAssets.update(id, request),
    fallback: 'Demirbaş kaydedilemedi.',
  });

  /** A new asset takes over how long things of its class are used. */
  const chooseCategory = (category: string | null) => {
    // Finds nothing when the class was cleared or isn't among the presets; the useful life then
    // stays as it was.
    const preset = FIXED_ASSET_CATEGORY_PRESETS.find(({ name }) => name === category);
    // The life is overwritten for a new asset alone, even if it was typed before. Changing the
    // class of a saved asset must not shift its depreciation unasked.
    form.setValues({
      category: category ?? '',
      ...(preset && !asset && { usefulLifeYears: preset.years }),
    });
  };
  return (
    <FormSheet
      title={form.record ? `${form.record.code} · ${form.record.name}` : 'Yeni demirbaş'}
      form={form}
      onClose={onClose}
    >
      <CodeField label="Demirbaş kodu" required maxLength={30} {...form.field('code')} />
      <TextField label="Adı" required maxLength={200} {...form.field('name')} />
      <PickerField
        label="Sınıf"
        placeholder="Seçin"
        allowClear
        searchable
        {...form.choice('category')}
        onChange={chooseCategory}
      />
      <TextField label="Marka / model" maxLength={150} {...form.field('brandModel')} />
      <TextField label="Seri no" maxLength={100} {...form.field('serialNumber')} />
      <TextField label="Bulunduğu yer" maxLength={150} {...form.field('location')} />
      <PickerField label="Şube" placeholder="Seçilmedi" allowClear {...form.choice('branchId')} />
      <PickerField label="Departman" placeholder="Seçilmedi" allowClear {...form.choice('departmentId')} />
      <PickerField
        label="Zimmetli personel"
        placeholder="Zimmet yok"
        allowClear
        searchable
        {...form.choice('employeeId')}
      />
      <DateField label="Edinim tarihi" required {...form.field('acquisitionDate')} />
      <AmountField label="Maliyet (KDV hariç, ₺)" required {...form.field('cost')} />
      <TextField label="Fatura no" maxLength={40} {...form.field('invoiceNumber')} />
      <WholeNumberField label="Faydalı ömür (yıl)" required {...form.field('usefulLifeYears')} />
      <PickerField label="Amortisman yöntemi" labels={FIXED_ASSET_METHOD_LABELS} {...form.field('method')} />
      <AmountField label="Hurda değeri (₺)" {...form.field('salvageValue')} />
      <Toggle
        label="Kıst amortisman"
        hint="İlk yıl edinim ayından itibaren ay oranında"
        {...form.field('prorateFirstYear')}
      />
      <TextField label="Notlar" multiline maxLength={1000} {...form.field('notes')} />
      <DepreciationPreview values={form.values} />
    </FormSheet>
  );
}

/**
 * Calculates from unsaved values, so it has to cope with fields that are half filled.
 */
function DepreciationPreview({ values }: { values: Values }) {
  // An empty text becomes 0 and an unreadable one NaN. Neither is above 0, so the preview stays
  // hidden until there is a cost.
  const cost = Number(values.cost);
  const salvageValue = Number(values.salvageValue);
  // An empty salvage value passes as 0. The date is checked for its form alone, as in 2030-05-01.
  const isComplete =
    cost > 0 &&
    salvageValue >= 0 &&
    values.usefulLifeYears >= 1 &&
    /^\d{4}-\d{2}-\d{2}$/.test(values.acquisitionDate);
  if (!isComplete) return null;
  // The converted numbers come after the spread, because they have to replace the texts of the
  // same names.
  const schedule = buildDepreciationSchedule({ ...values, cost, salvageValue });
  return (
    <>
      <Strong>Amortisman önizlemesi</Strong>
      <Muted>
        {joinTexts(
          ...schedule.map(
            ({ year, months, depreciation }) => `${yearText(year, months)}: ${money(depreciation)}`,
          ),
        )}
      </Muted>
    </>
  );
}

/** Names a year of a schedule, and how much of it counts. */
export const yearText = (year: number, months: number) =>
  months < 12 ? `${year} (${months} ay)` : `${year}`;
