/*
 * Collects two warehouses, a date, optional texts and draft lines, and sends them as one new stock
 * transfer. The pickers, the line editor and the text fields all write into a single form state.
 * On saving, `validate` supplies the messages, `toRequest` shapes the request, and the returned id
 * leads to the detail route.
 */
import { bindLines } from '@/business/lines/lines';
import { inventory, useWarehouses, warehouseOptions } from '@/data';
import { createStockTransferRequestSchema } from '@/domain';
import { type DraftLine, lineProblems, movedGoods } from '@/features/inventory/stock/draft-line';
import { DraftLines } from '@/features/inventory/stock/draft-lines';
import {
  BAD_DATE,
  DateField,
  FieldRow,
  FormScreen,
  isIsoDate,
  PickerField,
  TextField,
  useForm,
  useToday,
} from '@/ui';

type Values = {
  sourceWarehouseId: string;
  destinationWarehouseId: string;
  transferDate: string;
  externalReference: string;
  description: string;
  lines: readonly DraftLine[];
};

const MISSING = 'Kaynak ve hedef depoyu seçin.';

/**
 * One shared array, so each render hands the form the same empty list and not a new reference.
 */
const NO_LINES: readonly DraftLine[] = [];

export default function NewTransferScreen() {
  const warehouses = useWarehouses();
  // Both pickers get the same list, so the source can be picked again as the destination;
  // `validate` has to catch that.
  const options = warehouseOptions(warehouses.data);
  const initialValues: Values = {
    sourceWarehouseId: '',
    destinationWarehouseId: '',
    transferDate: useToday(),
    externalReference: '',
    description: '',
    lines: NO_LINES,
  };
  const form = useForm({
    initialValues,
    choices: { sourceWarehouseId: options, destinationWarehouseId: options },
    schema: createStockTransferRequestSchema,
    // A false entry means the field has no problem. The destination is tested for being empty
    // before it is compared: with both warehouses empty each shows MISSING, while 'a' and 'a'
    // gives a message on the destination alone.
    validate: ({ sourceWarehouseId: source, destinationWarehouseId: destination, transferDate, lines }) => ({
      sourceWarehouseId: !source && MISSING,
      destinationWarehouseId: destination
        ? destination === source && 'Kaynak ve hedef depo aynı olamaz.'
        : MISSING,
      transferDate: !isIsoDate(transferDate) && BAD_DATE,
      ...lineProblems(lines),
    }),
    // Only the draft lines change shape, each through `movedGoods`; the other values go into the
    // request as they were entered.
    toRequest: ({ lines, ...transfer }) => ({ ...transfer, lines: lines.map(movedGoods) }),
    submit: inventory.transfers.create,
    success: 'Transfer kaydedildi.',
    fallback: 'Transfer kaydedilemedi. Yeniden deneyin.',
  });

  // `dirty` must come after the spread, or the form's own flag would win. With 0 lines the form
  // counts as untouched even if warehouses and texts are filled in; the first line makes it dirty.
  return (
    <FormScreen
      // Warehouses and texts alone are soon entered again.
      form={{ ...form, dirty: form.values.lines.length > 0 }}
      saveLabel="Transferi kaydet"
      confirm={{
        title: 'Transferi kaydet',
        description: 'Mallar kaynak depodan çıkar ve hedef depoya girer.',
      }}
      redirectTo={({ id }) => `/inventory/transfers/${id}`}
      testID="transfer-form"
    >
      <PickerField label="Kaynak depo" required source={warehouses} {...form.choice('sourceWarehouseId')} />
      <PickerField
        label="Hedef depo"
        required
        source={warehouses}
        {...form.choice('destinationWarehouseId')}
      />
      <DraftLines lines={bindLines(form, 'lines')} warehouseId={form.values.sourceWarehouseId} />
      <FieldRow>
        <DateField label="Tarih" {...form.field('transferDate')} />
        <TextField label="Referans" maxLength={60} {...form.field('externalReference')} />
      </FieldRow>
      <TextField label="Açıklama" multiline maxLength={1000} {...form.field('description')} />
    </FormScreen>
  );
}
