/*
 * Edits a recipe: the product it makes, the quantity that comes out, and the component lines with
 * their wastage. Stored records are turned into form values by toValues and lineOf, and back into
 * a request by toRequest, after which create or update drops the field that its call doesn't take.
 * Picked products pass isUsable first, and the two pick handlers together keep the product out of
 * its own lines and each component to one line.
 */
import { LineList } from '@/business/lines/line-list';
import { addLine, bindLines, lineErrors } from '@/business/lines/lines';
import { ProductButton } from '@/business/product-buttons';
import { type PickedQuantity, type ProductPick, pickedQuantity } from '@/business/use-barcode-lookup';
import { createBomRequestSchema, type DecimalString, updateBomRequestSchema } from '@/domain';
import { schema } from '@/domain/core/common/schema';
import {
  DecimalField,
  FieldRow,
  FormSheet,
  joinTexts,
  KeyValue,
  percent,
  qty,
  RateField,
  SectionTitle,
  TextField,
  Toggle,
  useEditForm,
} from '@/ui';
import { type Bom, type BomLine, type ProductCard, productionApi } from './production-api';

/**
 * A component line as the form holds it. The label is there for display only and is left out of
 * the request.
 */
type LineDraft = PickedQuantity & {
  /** That of the component, of which a recipe has each only once. */
  key: string;
  componentProductId: string;
  label: string;
  /**
   * May be empty while it is edited; toRequest then sends "0".
   */
  wastageRate: DecimalString;
  /** Has no field here, and goes back as it came. */
  note?: string | null;
};

type Values = {
  product: Pick<ProductCard, 'id' | 'code' | 'name'> | null;
  name: string;
  outputQuantity: DecimalString;
  notes: string;
  isActive: boolean;
  lines: readonly LineDraft[];
};

/**
 * The active flag is set here but has no toggle on a new recipe, and create leaves it out of the
 * request.
 */
const newBom: Values = {
  product: null,
  name: '',
  outputQuantity: '1',
  notes: '',
  isActive: true,
  lines: [],
};

/** "1.000000" as people write it. */
const plain = (quantity: DecimalString) => String(Number(quantity));

const lineOf = ({ component, quantity, wastageRate, note }: BomLine): LineDraft => ({
  key: component.id,
  componentProductId: component.id,
  label: `${joinTexts(component.code, component.name)} (${component.unitCode})`,
  quantity: plain(quantity),
  wastageRate: plain(wastageRate),
  note,
});

/** A new recipe has a product, a stored one may be out of use. */
const bomSchema = schema(() =>
  createBomRequestSchema.extend({ isActive: updateBomRequestSchema.shape.isActive }),
);

type BomSheetProps = {
  /** Null for a new one. */
  bom: Bom | null;
  onClose: () => void;
};

export function BomSheet({ bom, onClose }: BomSheetProps) {
  const form = useEditForm({
    record: bom,
    query: bom && productionApi.bom(bom.id),
    initialValues: newBom,
    // Cutting the trailing zeros matters beyond looks: a stored rate such as "5.000000" has more
    // than two decimals as text and would fail the check in validate, while "5" passes.
    toValues: ({ outputQuantity, lines }) => ({
      outputQuantity: plain(outputQuantity),
      lines: lines.map(lineOf),
    }),
    schema: bomSchema,
    // A condition that doesn't hold yields false in place of a message. For the rates, three
    // digits after the point are too many: "2.505" is refused, "2.50" and "2.5" pass.
    validate: ({ product, lines }) => ({
      product: !product && 'Üretilecek ürünü (mamul) seçin.',
      lines: lines.length === 0 && 'En az bir bileşen ekleyin.',
      ...lineErrors(
        lines,
        'wastageRate',
        ({ wastageRate }) => /\.\d{3}/.test(wastageRate) && 'En çok iki ondalık basamak girin.',
      ),
    }),
    // Flattens the form: the picked product becomes its id, and the rest of a line, including a
    // note that no field shows, travels on unchanged.
    toRequest: ({ product, lines, ...values }) => ({
      ...values,
      productId: product?.id ?? '',
      lines: lines.map(({ label: _, wastageRate, ...line }) => ({
        ...line,
        wastageRate: wastageRate || '0',
      })),
    }),
    create: ({ isActive: _, ...request }) => productionApi.createBom(request),
    // The product of a stored recipe is fixed, so its id is not sent; the button that picks a
    // product is likewise shown only for a new recipe.
    update: ({ productId: _, ...request }, { id }) => productionApi.updateBom(id, request),
    success: 'Reçete kaydedildi.',
    fallback: 'Reçete kaydedilemedi.',
  });
  const { product } = form.values;
  const lines = bindLines(form, 'lines');

  /** Orders couldn't tell which batch or piece they take. */
  const isUsable = ({ product: { code, isLotTracked, isSerialTracked } }: ProductPick) => {
    const isTracked = isLotTracked || isSerialTracked;
    // A usable pick also clears the message that an earlier one left. Both pick handlers stop on
    // false, so a refused product changes none of the values.
    form.setError(isTracked ? `${code} lot/seri takipli; üretimde kullanılamaz.` : null);
    return !isTracked;
  };
  // The suggested name fills a blank field only: picking "Kek" gives "Kek reçetesi", and changing
  // the product afterwards keeps that name. A component that equals the new product is taken out
  // of the lines here, since pickComponent could only check against the product chosen at its
  // time.
  const pickProduct = (pick: ProductPick) => {
    if (!isUsable(pick)) return;
    const { id, code, name } = pick.product;
    form.setValues((values) => ({
      product: { id, code, name },
      name: values.name.trim() ? values.name : `${name} reçetesi`,
      // Nothing is made of itself.
      lines: values.lines.filter(({ componentProductId }) => componentProductId !== id),
    }));
  };
  // Picking the product itself, or a component that already has a line, does nothing: no second
  // line appears and the quantity isn't added to the first. The component's id serves as the
  // line's key, which relies on this.
  const pickComponent = (pick: ProductPick) => {
    if (!isUsable(pick)) return;
    const { id, code, name } = pick.product;
    if (id === product?.id || lines.lines.some(({ componentProductId }) => componentProductId === id)) return;
    lines.updateLines(
      addLine({
        key: id,
        componentProductId: id,
        label: joinTexts(code, name),
        ...pickedQuantity(pick),
        wastageRate: '0',
      }),
    );
  };

  return (
    <FormSheet
      title={form.record ? 'Reçeteyi düzenle' : 'Yeni reçete'}
      form={form}
      onClose={onClose}
      saveLabel={bom ? 'Kaydet' : 'Reçete oluştur'}
    >
      {product && <KeyValue label="Mamul" value={joinTexts(product.code, product.name)} emphasize />}
      {!bom && (
        <ProductButton
          label={product ? 'Mamulü değiştir' : 'Mamul seç (üretilecek ürün)'}
          title="Mamul seç"
          onPick={pickProduct}
        />
      )}
      <TextField label="Reçete adı" required maxLength={200} {...form.field('name')} />
      <DecimalField
        label="Bu reçeteyle üretilen miktar"
        required
        selectTextOnFocus
        {...form.field('outputQuantity')}
      />
      <SectionTitle>{`Bileşenler (${lines.lines.length})`}</SectionTitle>
      <LineList
        {...lines}
        summary={({ label, quantity, wastageRate }) => ({
          title: label,
          detail: Number(wastageRate) > 0 ? `Fire ${percent(wastageRate)}` : undefined,
          value: qty(quantity),
        })}
        removeText="Bileşeni kaldır"
      >
        {({ quantityHint }, { field }) => (
          <FieldRow>
            <DecimalField label="Miktar" hint={quantityHint} selectTextOnFocus {...field('quantity')} />
            <RateField label="Fire %" selectTextOnFocus {...field('wastageRate')} />
          </FieldRow>
        )}
      </LineList>
      <ProductButton label="Bileşen ekle" title="Bileşen seç" onPick={pickComponent} />
      <TextField label="Notlar" multiline maxLength={2000} {...form.field('notes')} />
      {bom && <Toggle label="Aktif (pasif reçeteyle iş emri açılamaz)" {...form.field('isActive')} />}
    </FormSheet>
  );
}
