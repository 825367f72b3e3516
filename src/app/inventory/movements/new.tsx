/*
 * Takes a manual stock movement and books it through the inventory data layer. The screen first
 * loads the product named in the route, if there is one, and then mounts the form with that
 * product's line already drafted; without a product the form opens with no lines. Draft lines live
 * among the form values, so they are checked together with the header and are turned into request
 * lines only in toRequest. After saving, the route goes to the detail page of the new movement.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { defaultVariantOf } from '@/business/barcode-resolution';
import { bindLines } from '@/business/lines/lines';
import { inventory, type ProductRecord, useQuery, useWarehouses, warehouseOptions } from '@/data';
import { createManualStockMovementRequestSchema } from '@/domain';
import {
  type DraftLine,
  lineFromPick,
  lineProblems,
  movedGoods,
} from '@/features/inventory/stock/draft-line';
import { DraftLines } from '@/features/inventory/stock/draft-lines';
import {
  BAD_DATE,
  DateField,
  FieldRow,
  FormScreen,
  isIsoDate,
  PickerField,
  QueryScreen,
  TextField,
  useForm,
  useToday,
} from '@/ui';

const TYPES = {
  MANUAL_IN: 'Giriş',
  MANUAL_OUT: 'Çıkış',
  OPENING: 'Açılış',
  RETURN_IN: 'İade giriş',
  RETURN_OUT: 'İade çıkış',
};

type Values = {
  type: keyof typeof TYPES;
  warehouseId: string;
  documentDate: string;
  externalReference: string;
  description: string;
  lines: readonly DraftLine[];
};

/** Stands for the warehouse until one is chosen: the form asks for it once, and not at every line. */
const NOWHERE = '00000000-0000-0000-0000-000000000000';

export default function NewMovementScreen() {
  const { productId } = useLocalSearchParams<{ productId?: string }>();
  // Hooks must run on every render, so without a productId the query is given null instead of
  // being skipped; the early return follows it.
  const product = useQuery(productId ? inventory.products.get(productId) : null);
  if (!productId) return <MovementForm />;
  return (
    <QueryScreen query={product} ownScreen={false}>
      {(data) => <MovementForm key={data.id} product={data} />}
    </QueryScreen>
  );
}

/** The line of the product from whose card the user comes. */
function firstLines(product: ProductRecord | undefined): readonly DraftLine[] {
  // Gives one line or none: a missing product, a type other than STOCKED or a falsy variant all
  // end in an empty list.
  const variant = product?.type === 'STOCKED' && defaultVariantOf(product);
  return variant ? [lineFromPick({ product, variantId: variant.id })] : [];
}

function MovementForm({ product }: { product?: ProductRecord }) {
  // The initialiser runs once per mount, so a later render does not build the line anew. The key
  // on MovementForm remounts it when the product id changes, which is what brings in the other
  // product's line.
  const [lines] = useState(() => firstLines(product));
  const warehouses = useWarehouses();
  const initialValues: Values = {
    type: 'MANUAL_IN',
    warehouseId: '',
    documentDate: useToday(),
    externalReference: '',
    description: '',
    lines,
  };
  const form = useForm({
    initialValues,
    choices: { warehouseId: warehouseOptions(warehouses.data) },
    schema: createManualStockMovementRequestSchema,
    // A passed check yields false and a failed one its message; lineProblems adds its own entries
    // for the lines.
    validate: ({ warehouseId, documentDate, lines }) => ({
      warehouseId: !warehouseId && 'Depo seçin.',
      documentDate: !isIsoDate(documentDate) && BAD_DATE,
      ...lineProblems(lines),
    }),
    // The warehouse is taken out of the header and written on each line: two lines with warehouse
    // W give two request lines that both carry W. The remaining header values pass through
    // unchanged.
    toRequest: ({ warehouseId, lines, ...movement }) => ({
      ...movement,
      lines: lines.map((line) => ({
        ...movedGoods(line),
        warehouseId: warehouseId || NOWHERE,
        expiryDate: line.expiryDate,
        unitCost: line.unitCost,
        note: line.note,
      })),
    }),
    submit: (request) => inventory.movements.create(request),
    success: 'Hareket kaydedildi.',
    fallback: 'Hareket kaydedilemedi. Yeniden deneyin.',
  });
  // Used below to lower the form's dirty flag: no lines and a description of three blanks trims to
  // '' and counts as nothing to keep.
  const { values, dirty } = form;
  // A type, a warehouse or a day alone is soon chosen again.
  const isWorthKeeping =
    values.lines.length > 0 || `${values.externalReference}${values.description}`.trim() !== '';

  return (
    <FormScreen
      form={{ ...form, dirty: dirty && isWorthKeeping }}
      saveLabel="Hareketi kaydet"
      confirm={{
        title: 'Stok hareketini kaydet',
        description: `${values.lines.length} satır stoğa işlenecek.`,
      }}
      redirectTo={({ id }) => `/inventory/movements/${id}`}
      testID="movement-form"
    >
      <FieldRow>
        <PickerField label="Hareket türü" required labels={TYPES} {...form.field('type')} />
        <DateField label="Tarih" required {...form.field('documentDate')} />
      </FieldRow>
      <PickerField label="Depo" required source={warehouses} {...form.choice('warehouseId')} />
      <DraftLines lines={bindLines(form, 'lines')} warehouseId={values.warehouseId} isReceipt />
      <TextField label="Referans" maxLength={60} {...form.field('externalReference')} />
      <TextField label="Açıklama" multiline maxLength={1000} {...form.field('description')} />
    </FormScreen>
  );
}
