/*
 * Creates or edits a quality plan: which product it covers, at which moments goods are checked,
 * how large the sample is and what the criteria are. `toValues` turns a stored plan into texts for
 * the fields, and `toRequest` turns the fields back into what the server takes, dropping criteria
 * without a name. In between, the criteria are edited as keyed lines through `bindLines`, and the
 * same `limitsOf` that words an inspection's verdicts sums them up.
 */
import { LineList } from '@/business/lines/line-list';
import { addLine, bindLines, newLineKey, storedLines } from '@/business/lines/lines';
import { ProductButton } from '@/business/product-buttons';
import { entryOf } from '@/data';
import {
  type DecimalString,
  QUALITY_CRITERION_KIND_LABELS,
  QUALITY_TRIGGER_LABELS,
  type QualityCriterionKind,
  type QualityTrigger,
  qualityPlanUpsertSchema,
} from '@/domain';
import {
  BAD_NUMBER,
  Button,
  ChoiceField,
  DecimalField,
  FieldRow,
  FormSheet,
  joinTexts,
  MultiChoiceField,
  NOT_A_NUMBER,
  RateField,
  SectionTitle,
  TextField,
  Toggle,
  useEditForm,
} from '@/ui';
import { limitsOf } from './inspection-facts';
import { type QualityPlan, quality } from './quality-api';

type CriterionLine = {
  key: string;
  name: string;
  kind: QualityCriterionKind;
  unit: string;
  /**
   * An empty text means no lower limit, and likewise for `max`; `toValues` fills in a missing
   * limit this way.
   */
  min: DecimalString;
  max: DecimalString;
};

type Values = {
  name: string;
  /** None for a general plan. */
  productId: { id: string; label: string } | null;
  triggers: readonly QualityTrigger[];
  samplePercent: DecimalString;
  active: boolean;
  criteria: readonly CriterionLine[];
};

/**
 * Serves as the first line of a new plan and as the pattern for added ones. Added lines replace
 * the key by `newLineKey()`, since two lines with the key `0` couldn't be told apart.
 */
const emptyCriterion: CriterionLine = { key: '0', name: '', kind: 'MEASURE', unit: '', min: '', max: '' };

const initialValues: Values = {
  name: '',
  productId: null,
  triggers: ['RECEIPT'],
  samplePercent: '10',
  active: true,
  criteria: [emptyCriterion],
};

/**
 * Converts just the values that the form holds in another shape. Going through `Number` drops
 * trailing zeros, so `12.50` shows as `12.5`. The key of each line is left to `storedLines`.
 */
const toValues = ({ productId, productCode, productName, samplePercent, criteria }: QualityPlan) => ({
  productId: productId ? { id: productId, label: joinTexts(productCode, productName) } : null,
  samplePercent: String(Number(samplePercent)),
  criteria: storedLines(
    criteria.map(({ name, kind, unit, min, max }) => ({
      name,
      kind,
      unit: unit ?? '',
      min: min ?? '',
      max: max ?? '',
    })),
    ({ name }) => name,
  ),
});

/**
 * The list, `canSave` and `toRequest` share this test, so a line that counts as blank on screen is
 * the same one that isn't sent. A name made of spaces counts as none.
 */
const hasName = ({ name }: { name: string }) => name.trim() !== '';

/**
 * A criterion can be given limits as a measure and then be turned into a check; its fields are
 * hidden by then, so the limits are cleared here. An empty sample rate is sent as 0, and no
 * product as null, which makes the plan a general one.
 */
const toRequest = ({ productId: product, triggers, samplePercent, criteria, ...plan }: Values) => ({
  ...plan,
  productId: product?.id ?? null,
  triggers: [...triggers],
  samplePercent: samplePercent || 0,
  criteria: criteria
    .filter(hasName)
    .map((criterion) => (criterion.kind === 'MEASURE' ? criterion : { ...criterion, min: null, max: null })),
});

type PlanSheetProps = { plan: QualityPlan | null; onClose: () => void };

/** Says what is inspected of a product or of all of them, and when. */
export function PlanSheet({ plan, onClose }: PlanSheetProps) {
  // A null `plan` means a new one, which has no stored entry to read, hence the guard on `query`.
  const form = useEditForm({
    record: plan,
    query: plan && entryOf(quality.plans(), plan.id),
    initialValues,
    toValues,
    schema: qualityPlanUpsertSchema,
    toRequest,
    // `toRequest` lets the mark for an unreadable number through, as it isn't empty, so it is
    // turned into an error of the field here. Otherwise the value is false, meaning no error.
    validate: ({ samplePercent }) => ({ samplePercent: samplePercent === NOT_A_NUMBER && BAD_NUMBER }),
    create: quality.createPlan,
    // The id comes from the record, as `Values` has none.
    update: (request, { id }) => quality.updatePlan(id, request),
    success: 'Plan kaydedildi.',
    fallback: 'Plan kaydedilemedi.',
  });
  // Used twice: spread into the list for editing, and for `updateLines` when a criterion is added.
  const lines = bindLines(form, 'criteria');
  // These decide on `canSave`. The name is measured without its outer spaces, so " A " counts one
  // character and is too short; one named criterion is enough, whatever blank lines stand beside
  // it.
  const { name, productId: product, triggers, criteria } = form.values;
  return (
    <FormSheet
      title={plan?.name ?? 'Yeni plan'}
      form={form}
      canSave={name.trim().length >= 2 && triggers.length > 0 && criteria.some(hasName)}
      onClose={onClose}
    >
      <TextField label="Plan adı" required maxLength={120} {...form.field('name')} />
      <ProductButton
        label={product ? `Ürün: ${product.label}` : 'Genel plan (ürün seçmek için dokunun)'}
        onPick={({ product: { id, code, name } }) =>
          form.setValues({ productId: { id, label: `${code} · ${name}` } })
        }
      />
      {product && (
        <Button
          label="Genel plan yap"
          variant="secondary"
          onPress={() => form.setValues({ productId: null })}
        />
      )}
      <MultiChoiceField label="Kontrol anı" labels={QUALITY_TRIGGER_LABELS} {...form.field('triggers')} />
      <RateField label="Numune oranı (%)" selectTextOnFocus {...form.field('samplePercent')} />
      <Toggle label="Etkin" {...form.field('active')} />

      <SectionTitle>Kriterler</SectionTitle>
      <LineList
        {...lines}
        summary={(criterion) => ({ title: criterion.name, detail: limitsOf(criterion) })}
        heading={(_, position) => `${position}. kriter`}
        isBlank={(criterion) => !hasName(criterion)}
        minLines={1}
        removeText="Kriteri kaldır"
      >
        {({ kind }, { field, position }) => (
          <>
            <TextField label={`Kriter ${position}`} maxLength={100} {...field('name')} />
            <ChoiceField label="Kriter türü" labels={QUALITY_CRITERION_KIND_LABELS} {...field('kind')} />
            {kind === 'MEASURE' && (
              <FieldRow>
                <DecimalField label="Alt" signed {...field('min')} />
                <DecimalField label="Üst" signed {...field('max')} />
                <TextField label="Birim" maxLength={20} {...field('unit')} />
              </FieldRow>
            )}
          </>
        )}
      </LineList>
      <Button
        label="Kriter ekle"
        variant="secondary"
        onPress={() => lines.updateLines(addLine({ ...emptyCriterion, key: newLineKey() }))}
      />
    </FormSheet>
  );
}
