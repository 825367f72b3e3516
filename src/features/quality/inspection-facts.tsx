/*
 * Shows what is known of an inspection in the same way wherever it is opened, be it for deciding
 * or for reading. The head, the facts and the verdict on a criterion are separate pieces that the
 * screens put together, and the verdict words its limits by `limitsOf`, as the plan's criteria do.
 */
import { QUALITY_INSPECTION_STATUS_LABELS, QUALITY_TRIGGER_LABELS, type QualityCriterion } from '@/domain';
import { date, EnumBadge, joinTexts, KeyValue, KeyValues, Panel, qty } from '@/ui';
import { INSPECTION_TONES, type Inspection } from './quality-api';

/** What stays in sight of an inspection. */
export const headOf = ({ number, productCode, status }: Inspection) => ({
  title: joinTexts(number, productCode),
  badge: <EnumBadge value={status} labels={QUALITY_INSPECTION_STATUS_LABELS} tones={INSPECTION_TONES} />,
});

export function InspectionFacts({ inspection }: { inspection: Inspection }) {
  const { productName, trigger, sourceNumber, supplierName, warehouseName, quantity, unitCode } = inspection;
  const { sampleSize, planName, createdAt } = inspection;
  return (
    <Panel>
      <KeyValues
        values={{
          Ürün: productName,
          Kaynak: joinTexts(QUALITY_TRIGGER_LABELS[trigger], sourceNumber),
          Tedarikçi: supplierName,
          Depo: warehouseName,
        }}
      />
      <KeyValue label="Miktar" value={qty(quantity, unitCode)} emphasize />
      <KeyValues
        values={{
          Numune: sampleSize && qty(sampleSize),
          Plan: planName || 'Plansız',
          Açılış: date(createdAt),
        }}
      />
    </Panel>
  );
}

/** What a result has to be, such as "≥ 140 · ≤ 145 cm". */
export function limitsOf({ kind, min, max, unit }: QualityCriterion) {
  // A check has no limits to show. For a measure, a limit of `'0'` is a non-empty string and still
  // shows, while an empty one drops out. Without a unit the trim takes away the space left at the
  // end.
  if (kind === 'CHECK') return 'Uygun / uygunsuz';
  return `${joinTexts(min && `≥ ${qty(min)}`, max && `≤ ${qty(max)}`)} ${unit ?? ''}`.trim();
}

/**
 * Null and undefined mean not judged yet and show a dash, so a failure is told by `=== false` and
 * not by being falsy.
 */
type VerdictProps = { criterion: QualityCriterion; passed: boolean | null | undefined };

/** Whether a criterion is met, as far as anybody knows. */
export const Verdict = ({ criterion, passed }: VerdictProps) => (
  <KeyValue
    label={`${criterion.name} (${limitsOf(criterion)})`}
    value={passed ? 'Uygun' : passed === false ? 'Uygunsuz' : '—'}
    emphasize={passed === false}
  />
);
