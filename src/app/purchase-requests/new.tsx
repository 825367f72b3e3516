/*
 * Builds the form for a new purchase request, whose lines come either from product cards or from
 * free text. Both ways go through `newLine` and `addLine` into the same list, where quantity and
 * estimated price are edited. Text typed but not yet added stops the save, and a saved request is
 * opened at once.
 */
import { LineList } from '@/business/lines/line-list';
import { addLine, bindLines, newLineKey } from '@/business/lines/lines';
import { ProductButton } from '@/business/product-buttons';
import { type PickedQuantity, pickedQuantity } from '@/business/use-barcode-lookup';
import { View } from '@/design-system';
import {
  createPurchaseRequestSchema,
  type DecimalString,
  PURCHASE_REQUEST_PRIORITY_LABELS,
  type PurchaseRequestPriority,
} from '@/domain';
import { purchaseRequests } from '@/features/purchase-requests/purchase-requests-api';
import {
  AmountField,
  Button,
  ChoiceField,
  DateField,
  DecimalField,
  FieldMessage,
  FieldRow,
  FormScreen,
  kitStyles,
  money,
  qty,
  SectionTitle,
  TextField,
  useForm,
} from '@/ui';

/**
 * `description` is present on both sorts of line, so the list is titled by it and needs no product
 * lookup.
 */
type Line = PickedQuantity & {
  key: string;
  /** Absent, like its unit, for what has no product card. */
  productId?: string;
  unitId?: string;
  description: string;
  estimatedUnitPrice: DecimalString;
};

/**
 * The order of the spread sets the rules: defaults first, then what the caller knows, and the key
 * last, so that a passed key cannot bring a duplicate into the list. A free line given just a
 * description starts with quantity '1' and no price.
 */
const newLine = (wanted: Pick<Line, 'description'> & Partial<Line>): Line => ({
  quantity: '1',
  estimatedUnitPrice: '',
  ...wanted,
  key: newLineKey(),
});

type Values = {
  lines: readonly Line[];
  /** What is typed for a further line, until it is added. */
  freeLine: string;
  neededBy: string;
  priority: PurchaseRequestPriority;
  note: string;
};

const initialValues: Values = { lines: [], freeLine: '', neededBy: '', priority: 'NORMAL', note: '' };

export default function NewPurchaseRequestScreen() {
  const form = useForm({
    initialValues,
    schema: createPurchaseRequestSchema,
    // `freeLine` exists for the screen alone and is left out of the request. The lines are copied
    // because the form holds them as a readonly array.
    toRequest: ({ lines, freeLine: _, ...request }) => ({ ...request, lines: [...lines] }),
    // Without this check, a typed item that was not added would be lost silently, as `toRequest`
    // drops it. Mere spaces trim to nothing and do not stop the save.
    validate: ({ freeLine }) => ({
      freeLine: freeLine.trim() && 'Kalemi “Ekle” ile listeye alın veya silin.',
    }),
    submit: purchaseRequests.create,
    success: 'Talep onaya gönderildi.',
    fallback: 'Talep gönderilemedi.',
  });
  const lines = bindLines(form, 'lines');
  // Trimmed once for both the button's `disabled` state and the added line, so " kalem " is added
  // as "kalem".
  const description = form.values.freeLine.trim();
  /** Adds something that no product card stands for. */
  const addFreeLine = () => {
    // The button is disabled for empty text, but submitting from the keyboard gets here without
    // it.
    if (!description) return;
    lines.updateLines(addLine(newLine({ description })));
    // Takes the latest values through a function. Spreading the `form.values` of this render would
    // put back the list from before the line was added.
    form.setValues((values) => ({ ...values, freeLine: '' }));
  };
  // The summary shows "quantity × price" when there is an estimate and the quantity alone when the
  // price is empty. An error about the list as a whole stands directly below it, as it belongs to
  // no single field.
  return (
    <FormScreen
      // A request is short, and is left without a question.
      form={{ ...form, dirty: false }}
      saveLabel="Onaya gönder"
      redirectTo={({ id }) => `/purchase-requests/${id}`}
    >
      <LineList
        {...lines}
        summary={({ description, quantity, estimatedUnitPrice }, position) => ({
          title: `${position}. ${description}`,
          value: estimatedUnitPrice ? `${qty(quantity)} × ${money(estimatedUnitPrice)}` : qty(quantity),
        })}
        removeLabel={(_, position) => `${position}. kalemi sil`}
      >
        {({ quantityHint }, { field }) => (
          <FieldRow>
            <DecimalField label="Miktar" hint={quantityHint} selectTextOnFocus {...field('quantity')} />
            <AmountField label="Tahmini fiyat (₺)" {...field('estimatedUnitPrice')} />
          </FieldRow>
        )}
      </LineList>
      <FieldMessage error={form.errorOf('lines')} />
      <ProductButton
        label="Stoktan ürün ekle"
        many
        stockedOnly={false}
        onPick={(pick) => {
          const { id, baseUnitId, name } = pick.product;
          // The product's name is copied as the description, and the line is counted in the base
          // unit. What `pickedQuantity` returns is spread last and goes ahead of the defaults in
          // `newLine`.
          const wanted = { productId: id, unitId: baseUnitId, description: name, ...pickedQuantity(pick) };
          lines.updateLines(addLine(newLine(wanted)));
        }}
      />
      <View style={[kitStyles.row, { alignItems: 'flex-end' }]}>
        <View style={kitStyles.flex}>
          <TextField
            label="Kartı olmayan kalem (ör. kırtasiye)"
            maxLength={500}
            {...form.field('freeLine')}
            onSubmitEditing={addFreeLine}
          />
        </View>
        <Button label="Ekle" variant="secondary" disabled={!description} onPress={addFreeLine} />
      </View>

      <SectionTitle>Ayrıntılar</SectionTitle>
      <DateField label="Ne zamana lazım? (isteğe bağlı)" {...form.field('neededBy')} />
      <ChoiceField label="Öncelik" labels={PURCHASE_REQUEST_PRIORITY_LABELS} {...form.field('priority')} />
      <TextField label="Açıklama (neden gerekli?)" multiline maxLength={1000} {...form.field('note')} />
    </FormScreen>
  );
}
