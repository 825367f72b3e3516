import { type GroupedProduct, groupedProducts } from '@/data';
import { addGroupedVariantsRequestSchema, type VariantOption, variantLabel } from '@/domain';
import { type Form, FormSheet, Muted, TextField, Toggle, useForm } from '@/ui';
import { combinationKey, combineVariants, splitValues, TOO_MANY_COMBINATIONS } from './variant-options';

type Values = {
  /** New values as somebody types them, by option. */
  typed: Readonly<Record<string, string>>;
  /** The combinations to add; one stays ticked while the values no longer give it. */
  ticked: readonly string[];
};

/** The options with further values, by the option's name. */
const withValues = (
  options: readonly VariantOption[],
  added: (name: string) => readonly string[] | undefined,
) => options.map(({ name, values }) => ({ name, values: [...new Set([...values, ...(added(name) ?? [])])] }));

/** The product's options with the typed values, and what these give beyond the variants that there are. */
function combine({ code, options: current, variants }: GroupedProduct, { typed, ticked }: Values) {
  const options = withValues(current, (name) => splitValues(typed[name] ?? ''));
  const known = new Set(
    variants.filter(({ isDefault }) => !isDefault).map(({ attributes }) => combinationKey(attributes)),
  );
  const candidates = combineVariants(
    code,
    options,
    known,
    variants.map(({ sku }) => sku),
  );
  return { options, candidates, chosen: candidates?.filter(({ key }) => ticked.includes(key)) ?? [] };
}

const nothingNew: Values = { typed: {}, ticked: [] };

/** Holds the new variants of a product for as long as its page is open. */
export const useNewVariants = (group: GroupedProduct) =>
  useForm({
    initialValues: nothingNew,
    schema: addGroupedVariantsRequestSchema,
    toRequest(values) {
      const { options, chosen } = combine(group, values);
      return { options, variants: chosen.map(({ attributes, sku }) => ({ attributes, sku })) };
    },
    async submit(request) {
      // The service takes the options whole, and somebody else may have added values meanwhile.
      const { options } = await groupedProducts.get(group.id).fetch({ fresh: true });
      const valuesOf = (name: string) => request.options.find((option) => option.name === name)?.values;
      await groupedProducts.addVariants(group.id, { ...request, options: withValues(options, valuesOf) });
      return request.variants.length;
    },
    clearOnSave: true,
    success: (count) => `${count} varyant eklendi.`,
    fallback: 'Varyant eklenemedi.',
  });

type NewVariantsSheetProps = { group: GroupedProduct; form: Form<Values>; onClose: () => void };

export function NewVariantsSheet({ group, form, onClose }: NewVariantsSheetProps) {
  const { typed, ticked } = form.values;
  const { options, candidates, chosen } = combine(group, form.values);
  const tick = (key: string, isTicked: boolean) =>
    form.setValues({ ticked: isTicked ? [...ticked, key] : ticked.filter((other) => other !== key) });
  return (
    <FormSheet
      title="Varyant ekle"
      // The page keeps what was entered, so closing the sheet loses nothing.
      form={{ ...form, dirty: false }}
      saveLabel={`Seçilenleri ekle (${chosen.length})`}
      canSave={chosen.length > 0}
      onClose={onClose}
    >
      {group.options.map(({ name, values }) => (
        <TextField
          key={name}
          label={`Yeni ${name} değerleri (mevcut: ${values.join(', ')})`}
          placeholder="Virgülle ayırın"
          value={typed[name] ?? ''}
          onChange={(text) => form.setValues({ typed: { ...typed, [name]: text } })}
        />
      ))}
      {!candidates && <Muted>{TOO_MANY_COMBINATIONS}</Muted>}
      {candidates?.length === 0 && <Muted>Eklenecek yeni kombinasyon yok.</Muted>}
      {candidates?.map(({ key, attributes, sku }) => (
        <Toggle
          key={key}
          label={`${variantLabel(attributes, options)} · ${sku}`}
          value={ticked.includes(key)}
          onChange={(isTicked) => tick(key, isTicked)}
        />
      ))}
    </FormSheet>
  );
}
